-- Sunken Vault: the Colossus rises at the end of the nave when its wardens have fallen. Half of the side rooms, by chance,
-- hold guards and a chest.
local WARDENS = LC_Helper.UnitTagType.UTT_UNIT_ALLIANCE_1

return require("Battle.lua").story {
  destroy = { "Colossus" },
  variables = { NaveIsFree = 0 },
  density = { SideRooms = 0.5 },
  update = function(battle)
    if battle:areBeaten(WARDENS) then battle:set("NaveIsFree", 1) end
  end,
}
