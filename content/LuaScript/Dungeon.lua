-- The dungeon: every room but the first has its share of the enemy, and what is picked up is paid after a win.
local Battle = require("Battle.lua")

local ARMIES = 2
local LARGEST_SHARE = 0.3  -- of an army, in one room
local ROOMS_AT_FULL_STRENGTH = 4  -- more rooms wear a troop down with towers, barracks and guards from next door
local DENSITY = 0.5
local FEW_ENEMIES, SECONDS_UNTIL_ALL_STAND = 5, 10

local function fillChests(host, row)
  local reward, race = row._iRewardConfigID, host:RaceType()
  host:DropChestConfig_Creature():InitConfig(row._kCreatureDropConfig, reward, race)
  host:DropChestConfig_Building():InitConfig(row._kBuildingDropConfig, reward, race)
  host:DropChestConfig_Boss():InitConfig(row._kBuildingDropConfig, reward, race)
end

local unpaid  -- the host, until it has paid

local function payLoot()
  if not unpaid or unpaid:GetFightResult() ~= LC_MapLogic_FightBase.FightResult.FR_WIN then return end
  unpaid:GrantPickedReward()
  unpaid = nil
end

-- The troop has the room where it starts to itself.
local function enemysRooms(battle)
  local start = battle.host:object():findClass("LC_FightAction_SpawnMyTroop_Default").m_kSpawnCenter
  local rooms, others = battle.script.EX_MFO_Enemy.value, {}
  for _, room in ipairs(rooms) do
    if #rooms == 1 or room:object():parent() ~= start:parent() then others[#others + 1] = room end
  end
  return others
end

-- Without a radar, the last few would have to be sought room by room.
local function liftFogFromTheLast(battle)
  if battle.isFogLifted or battle.time < SECONDS_UNTIL_ALL_STAND then return end
  battle.isFogLifted = Battle.countUnits(nil, LC_Helper.FactionType.FT_ENEMY_LOCAL) <= FEW_ENEMIES
  if battle.isFogLifted then FogOfWar.CloseFogOfWar() end
end

local script = Battle.new {
  init = function(battle)
    local host, rooms = battle.host, enemysRooms(battle)
    local row = LC_DBManager.Instance().m_kCSVDungeonDifficultConfig:GetEntryPtr(host:DungeonDifficultConfigID())
    local share = math.min(ARMIES / #rooms, LARGEST_SHARE)
    battle:setArmy(Battle.drawTypes(host:RaceType(), row, false), row)
    battle:changeCounts(function(count) return math.floor(count * share + 0.5) end)
    local strength = math.min(1, (ROOMS_AT_FULL_STRENGTH / #rooms) ^ 0.7)
    battle:scaleRates(Battle.ARMY, strength)
    battle:scaleRates(Battle.BUILDINGS, strength)
    fillChests(host, row)
    unpaid = host
    for _, room in ipairs(rooms) do
      room:SetRandomMFODensity(DENSITY)
      battle:drive(room)
    end
  end,

  update = liftFogFromTheLast,
  finish = payLoot,
}
script.EX_MFO_Enemy = {}

-- As soon as the result shows the loot: the player may quit the game on that screen.
local screens = UI_Manager.Instance()
function script.Update()
  if screens and screens:IsShowUISystem(UIType.UI_SYSTEM_FIGHTRESULT) then payLoot() end
end

return script
