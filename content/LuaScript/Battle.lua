-- What the scripts of all battles have in common. A battle's own script gives a plan, of which every part is optional:
--
--   local Battle = require("Battle.lua")
--   return Battle.story {
--     destroy = { "WestTent", "EastTent" },     -- map objects, by name, that count as the enemy's buildings; a circle falls when taken
--     guard = { "Stone" },                      -- and as the player's
--     waves = { { "West" }, { "West", "East" }, -- the events of each wave
--               first = 5, every = 35,          -- seconds
--               firstMustFall = true },         -- the second wave waits until the first is beaten
--     escort = { needed = 1, tries = 3, event = "NextApprentice", goal = "Portal" },
--     rescue = 3,                               -- apprentices; a Counter counts them
--     awaits = { "Ambush" },                    -- not all enemies are dead before these objects have woken
--     lastEnemiesAt = 200,                      -- nor before this second of the fight
--     variables = { Seals = 0 },                -- of the battle's own counters and conditions
--     density = { SideRooms = 0.5 },            -- the chance of a group's random members
--     init = function(battle) end,              -- before the objects; likewise start, update and finish, after them
--   }
--
-- All map objects that the battle lists are driven from here; a member of a group by its group.
local Battle = {}
Battle.__index = Battle

-- The same for the content check, which asks whether the map objects and events that a plan names are there.
Battle.PARTS = {
  destroy = { "object" }, guard = { "object" }, awaits = { "object" },
  waves = { { "event" }, first = "", every = "", firstMustFall = "" },
  escort = { needed = "", tries = "", event = "event", goal = "object" },
  rescue = "", lastEnemiesAt = "", variables = "", density = "shares of objects",
  army = "", init = "", start = "", update = "", finish = "",
}

Battle.APPRENTICE = 201001
Battle.ARMY = { "SCT_UNIT_MINOR", "SCT_UNIT_NORMAL", "SCT_UNIT_ELITE" }
Battle.BUILDINGS = { "SCT_BUILDING_NORMAL" }
local LIKE_THE_ELITE = { "SCT_BUILDING_NORMAL", "SCT_UNIT_BOSS", "SCT_UNIT_FUNCNPC" }

local SECONDS_TO_SPAWN = 2.5       -- from an object's waking until its units are queued
local SECONDS_TO_BEAT_WAVES = 60   -- after that, a few stragglers no longer hold the battle up
local SECONDS_BETWEEN_ESCORTS = 3
local SECONDS_BETWEEN_REMINDERS = 1

local RACES = 6
local ANY = -1
local State = LC_MFO.StateType
local Faction, Tag = LC_Helper.FactionType, LC_Helper.UnitTagType

local function numbersIn(cell)
  local numbers = {}
  for number in cell:gmatch("%d+") do numbers[#numbers + 1] = tonumber(number) end
  return numbers
end

-- ---- The army

local function configure(host, name, unitType, cell)
  local entry = host:GetSpawnConfigDataEntry(name, true)
  entry.m_kConfig_UnitTypeIDList = { unitType }
  entry.m_iConfig_UnitAttributeRank = tonumber(cell:match("Rank=(%d+)"))
  entry.m_iConfig_UnitAttributeRate = tonumber(cell:match("Rate=(%d+)"))
  entry.m_iConfig_UnitCount = tonumber(cell:match("Count=(%d+)"))
end

-- What spawners make from now on: three unit types with the three enemy columns of a row of any difficulty table.
function Battle:setArmy(types, row)
  local cells = { row._kUnitsConfig_Minor, row._kUnitsConfig_Normal, row._kUnitsConfig_Elite }
  for i, name in ipairs(Battle.ARMY) do configure(self.host, name, types[i], cells[i]) end
  for _, name in ipairs(LIKE_THE_ELITE) do configure(self.host, name, Battle.APPRENTICE, row._kUnitsConfig_Elite) end
end

-- Each of the army's three counts becomes what the function makes of it.
function Battle:changeCounts(change)
  for _, name in ipairs(Battle.ARMY) do
    local entry = self.host:GetSpawnConfigDataEntry(name, false)
    entry.m_iConfig_UnitCount = change(entry.m_iConfig_UnitCount)
  end
end

-- Makes what these spawn configurations bring stronger or weaker.
function Battle:scaleRates(names, factor)
  for _, name in ipairs(names) do
    local entry = self.host:GetSpawnConfigDataEntry(name, false)
    entry.m_iConfig_UnitAttributeRate = math.floor(entry.m_iConfig_UnitAttributeRate * factor)
  end
end

function Battle:eliteRank() return self.host:GetSpawnConfigDataEntry("SCT_UNIT_ELITE", false).m_iConfig_UnitAttributeRank end

-- In the challenges the races take turns.
function Battle.raceOfLevel(level) return (level - 1) % RACES + 1 end

local function walks(unit) return unit._iMoveMode ~= LC_Helper.UnitMoveMode.UMM_AIR end
local function fightsHandToHand(unit) return unit._fAttributeSPRation_ATT_MELEE > 0 end
local function isAnybody() return true end

local function drawType(race, highestRank, fits)
  local units = LC_DBManager.Instance().m_kCSVUnitConfig
  for rank = highestRank, 1, -1 do
    local fitting = {}
    for _, id in ipairs(LC_Helper.GetUnitTypeIDListByRaceAndRank(race, rank)) do
      if fits(units:GetEntryPtr(id)) then fitting[#fitting + 1] = id end
    end
    if #fitting > 0 then return fitting[LA_Helper.RandomInt(1, #fitting + 1)] end
  end
end

-- Three types of a race, each of the nearest rank not above what the row asks. The most numerous fights hand to
-- hand: so many throwers of fire would burn any troop.
function Battle.drawTypes(race, row, withFlyers)
  local types = {}
  for i, rank in ipairs(numbersIn(row._kUnitFormulaRank)) do
    local fits = i == 1 and fightsHandToHand or withFlyers and isAnybody or walks
    -- Some races begin above the first rank.
    repeat
      types[i] = drawType(race, rank, fits)
      rank = rank + 1
    until types[i] or rank > 9
  end
  return types
end

-- ---- Variables, objects and units

function Battle:get(name) return self.variables:GetInt(name, false) end
function Battle:set(name, value) self.variables:SetInt(name, value) end
function Battle:send(event) self.host:NotifyMFOEvent(event) end

function Battle:object(name)
  return self.objects[name] or error("the battle lists no map object named " .. name)
end

function Battle:objectsNamed(names)
  local objects = {}
  for i, name in ipairs(names or {}) do objects[i] = self:object(name) end
  return objects
end

-- For objects that the battle does not list, such as those of a dungeon's rooms. In the plan's init.
function Battle:drive(object) self.driven[#self.driven + 1] = object end

function Battle:secondsInState(object) return self.now - object:CurrentStateTypeStartTime() end

-- On the field or waiting to appear.
function Battle.countUnits(unitType, faction, tag)
  return LC_Helper.GetAllAliveUnitCountWithCondition(unitType or ANY, faction or ANY, ANY, tag or ANY)
end

-- Those who stand here from the start, by their tag.
function Battle:areBeaten(tag)
  return self.time >= SECONDS_TO_SPAWN and Battle.countUnits(ANY, Faction.FT_ENEMY_LOCAL, tag) == 0
end

local function findObjects(battle)
  local listed, members = battle.host.m_kMFOArray, {}
  local function add(object)
    local name = object:object().name
    if not battle.objects[name] then battle.standing[#battle.standing + 1] = object end
    battle.objects[name] = object
  end
  local function noteMembers(object)
    local group = object:object():findClass("LC_MFO_Group")
    if not group then return end
    for _, list in ipairs { group.m_kConfig_FixMFOList, group.m_kConfig_RandomMFOList } do
      for _, member in ipairs(list) do
        members[#members + 1] = member
        add(member)
        noteMembers(member)
      end
    end
  end
  local function isMember(object)
    for _, member in ipairs(members) do
      if member == object then return true end
    end
  end
  for _, object in ipairs(listed) do noteMembers(object) end
  for _, object in ipairs(listed) do
    add(object)
    if not isMember(object) then battle:drive(object) end
  end
end

-- The fall may decide the battle, which ends all updates. So what the object does at its end, such as leaving a chest, does
-- not wait for the next of its checks, one a second.
local function finish(object)
  for _, duty in ipairs(object.m_akAllFunctionList) do
    if duty.m_bConfig_StateSwitch_End and not duty:IsSwitchOn() then duty:ManulSwitchFunction(true) end
  end
end

-- battle.standing holds those that have not ended.
local function noteFalls(battle)
  for i = #battle.standing, 1, -1 do
    if battle.standing[i]:CurrentStateType() == State.ST_END then finish(table.remove(battle.standing, i)) end
  end
end

-- ---- Goals. Each sets the variables that its condition reads, and gives what keeps them up to date.

local function stateOfFall(object)
  return object:object():findClass("LC_MFOFunction_Occupy_ByPlayer") and State.ST_ACTIVED or State.ST_END
end

local function buildings(battle, names, side)
  local objects, fallen, leftCount = battle:objectsNamed(names), {}, side .. "Building_LeftCount"
  for i, object in ipairs(objects) do fallen[i] = stateOfFall(object) end
  battle:set(side .. "Building_TotalCount", #objects)
  battle:set(leftCount, #objects)
  return function()
    local left = 0
    for i, object in ipairs(objects) do
      if object:CurrentStateType() ~= fallen[i] then left = left + 1 end
    end
    battle:set(leftCount, left)
  end
end

local function waveUnitsLeft()
  for tag = Tag.UTT_UNIT_ALLIANCE_1, Tag.UTT_UNIT_ALLIANCE_5 do
    if Battle.countUnits(ANY, Faction.FT_ENEMY_LOCAL, tag) > 0 then return true end
  end
end

local function waves(battle, plan)
  local current, sentAt = 0, nil
  local function isOver()
    local since = battle.time - sentAt
    return since >= SECONDS_TO_BEAT_WAVES or (since >= SECONDS_TO_SPAWN and not waveUnitsLeft())
  end
  local function isNextDue()
    if current == 0 then return battle.time >= (plan.first or 0) end
    if current == 1 and plan.firstMustFall and waveUnitsLeft() then return false end
    if current < #plan then return battle.time >= sentAt + plan.every end
    return current == #plan and isOver()
  end
  battle:set("EnemyWave_TotalCount", #plan)
  battle:set("EnemyWave_CurrentCount", 0)
  battle.wavesToCome = true
  return function()
    if battle.paused or not isNextDue() then return end
    current, sentAt = current + 1, battle.time
    battle:set("EnemyWave_CurrentCount", current)
    for _, event in ipairs(plan[current] or {}) do battle:send(event) end
    battle.wavesToCome = current < #plan
  end
end

-- The first apprentice lingers for a moment. Later a blow or a crowd stops him, or an order that was meant for the troop,
-- and he would stand there for ever: he is sent on again and again.
local function guide(battle, goalName)
  local goal, apprentices, sendAt = battle:object(goalName):object(), LA_Helper.CreateHostUnitList(), SECONDS_BETWEEN_ESCORTS
  local units = LC_ActorManager_Unit.Instance()
  return function()
    if battle.time < sendAt then return end
    sendAt = battle.time + SECONDS_BETWEEN_REMINDERS
    units:GetUnitsByCondition(apprentices, Battle.APPRENTICE, Faction.FT_FRIEND_LOCAL, ANY, ANY, false)
    for i = 0, apprentices:Count() - 1 do
      apprentices:Get(i):ClearAICommand()
      apprentices:Get(i).m_kMovement:SetTargetLocation(goal:worldPosition())
    end
  end
end

-- The event must spawn one apprentice at once and lower the count of those who wait.
local function escort(battle, plan)
  local needed, lastSeenAt = plan.needed or 1, -SECONDS_BETWEEN_ESCORTS
  battle:set("GuardUnit_UnitTypeID", Battle.APPRENTICE)
  battle:set("EscortNPCToPortal_UnitTypeID", Battle.APPRENTICE)
  battle:set("EscortNPCToPortal_SuccessTotalCount", needed)
  battle:set("EscortNPCToPortal_SuccessCount", 0)
  battle:set("EscortNPCToPortal_WaitRescueNPCCount", plan.tries or needed)
  return function()
    if Battle.countUnits(Battle.APPRENTICE, Faction.FT_FRIEND_LOCAL) > 0 then lastSeenAt = battle.time end
    if battle.time < lastSeenAt + SECONDS_BETWEEN_ESCORTS then return end
    if battle:get("EscortNPCToPortal_SuccessCount") >= needed then return end
    if battle:get("EscortNPCToPortal_WaitRescueNPCCount") < 1 then return end
    lastSeenAt = battle.time
    battle:send(plan.event)
  end
end

local function rescue(battle, needed)
  battle:set("RescueNPCFromCage_UnitTypeID", Battle.APPRENTICE)
  battle:set("RescueNPCFromCage_SuccessTotalCount", needed)
  battle:set("RescueNPCFromCage_SuccessCount", 0)
end

-- Without this, all enemies would be dead before the first one stands.
local function enemiesToCome(battle, plan)
  local awaited, queue = battle:objectsNamed(plan.awaits), LC_UnitSpawnManager.Instance()
  local function areGroupsToCome()
    if battle.wavesToCome or battle.time < (plan.lastEnemiesAt or 0) then return true end
    if battle.now < battle.began + SECONDS_TO_SPAWN then return true end
    for _, object in ipairs(awaited) do
      local state = object:CurrentStateType()
      if state == State.ST_WAIT_ACTIVE then return true end
      if state ~= State.ST_NONE and battle:secondsInState(object) < SECONDS_TO_SPAWN then return true end
    end
  end
  battle:set("EnemyUnit_WaitSpawnCount", 1)
  return function()
    local queued = queue:GetWaitSpawnUnitCountWithCondition(ANY, Faction.FT_ENEMY_LOCAL, ANY, ANY)
    battle:set("EnemyUnit_WaitSpawnCount", areGroupsToCome() and math.max(queued, 1) or queued)
  end
end

local function setGoals(battle, plan)
  local keepers = {}
  if plan.destroy then keepers[#keepers + 1] = buildings(battle, plan.destroy, "Enemy") end
  if plan.guard then keepers[#keepers + 1] = buildings(battle, plan.guard, "My") end
  if plan.waves then keepers[#keepers + 1] = waves(battle, plan.waves) end
  if plan.escort then keepers[#keepers + 1] = escort(battle, plan.escort) end
  if plan.escort and plan.escort.goal then keepers[#keepers + 1] = guide(battle, plan.escort.goal) end
  if plan.rescue then rescue(battle, plan.rescue) end
  keepers[#keepers + 1] = enemiesToCome(battle, plan)
  for name, value in pairs(plan.variables or {}) do battle:set(name, value) end
  return keepers
end

-- ---- The script

-- battle.time counts the seconds of the fight. Tutorials don't stop the game, so it stands still while one is shown.
-- Those who stand here from the start appear all the same.
local function tick(battle)
  local now = battle.clock:GetProcessTime()
  battle.began = battle.began or now
  battle.paused = battle.screens and battle.screens:IsShowUISystem(UIType.UI_SYSTEM_TUTORIAL)
  if battle.now and not battle.paused then battle.time = battle.time + now - battle.now end
  battle.now = now
end

-- The plan's `army(battle)` gives three unit types and a row. A plan that depends on the host is a function of it.
function Battle.new(planOrMaker)
  local script = { Plan = planOrMaker }
  local battle, plan, keepers = nil, {}, {}

  function script.InitLogic(self)
    local host = self.HostSelf
    battle = setmetatable({
      script = self, host = host, variables = host:RuntimeVariables(), objects = {}, standing = {}, driven = {}, time = 0,
      clock = UT_TimeManager.Instance(), screens = UI_Manager.Instance(),
    }, Battle)
    -- Should the plan be broken, the battle is not won by that.
    battle:set("EnemyUnit_WaitSpawnCount", 1)
    plan = type(planOrMaker) == "function" and planOrMaker(host) or planOrMaker
    if plan.army then battle:setArmy(plan.army(battle)) end
    findObjects(battle)
    keepers = setGoals(battle, plan)
    for name, density in pairs(plan.density or {}) do battle:object(name):SetRandomMFODensity(density) end
    if plan.init then plan.init(battle) end
    for _, object in ipairs(battle.driven) do object:InitLogic() end
  end

  function script.StartLogic()
    for _, object in ipairs(battle.driven) do object:StartLogic() end
    if plan.start then plan.start(battle) end
  end

  function script.UpdateLogic()
    tick(battle)
    for _, object in ipairs(battle.driven) do object:UpdateLogic() end
    noteFalls(battle)
    if plan.update then plan.update(battle) end
    for _, keep in ipairs(keepers) do keep() end
  end

  function script.EndLogic()
    for _, object in ipairs(battle.driven) do object:EndLogic() end
    if plan.finish then plan.finish(battle) end
  end

  return script
end

-- The first lands bring hardly any income. So whoever sets out for one of them can always pay for one more try.
local MILITIA, MILITIA_OF_A_TROOP, LANDS_THAT_FEED_A_TROOP = 111001, 24, 4

local function keepEnoughForAnotherTroop()
  local player = LC_AssetManager.Instance()
  if player.m_kAsset_WorldArea:GetAreaEntryCount() >= LANDS_THAT_FEED_A_TROOP then return end
  local purse = player.m_kAsset_Cash
  local cost = LC_DBManager.Instance().m_kCSVFormulaConfig:GetEntryPtr(MILITIA)._kCompositeCost
  for cashText, priceText in cost:gmatch("%d+ (%d+) %d+ (%d+)") do
    local cash = tonumber(cashText)
    local missing = tonumber(priceText) * MILITIA_OF_A_TROOP - purse:GetCash(cash)
    if missing > 0 then purse:AddCash(cash, missing) end
  end
end

-- With the army of its area's row.
function Battle.story(plan)
  local init = plan.init
  function plan.init(battle)
    keepEnoughForAnotherTroop()
    if init then init(battle) end
  end
  function plan.army(battle)
    local row = LC_DBManager.Instance().m_kCSVStoryDifficultConfig:GetEntryPtr(battle.host:WorldAreaID())
    return numbersIn(row._kUnitTypeIDs), row
  end
  return Battle.new(plan)
end

return Battle
