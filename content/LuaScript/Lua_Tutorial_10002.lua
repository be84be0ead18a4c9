-- The way to the first battle: the troop, the land, the call to arms.
local Tutorial = require("Tutorial.lua")

local MILITIA, SALTMARSH_GATE = 111001, 100001
local GRID = "m_kPage_TroopGrid/m_kCom_ValidDropArea"

local function placeMilitia(guide)
  guide:say {
    "Your militia are waiting at the door. They brought their own tongs.",
    "Give them a place in your troop. A battle without one is a short battle.",
  }
  guide:open()
  guide:enter(Tutorial.menuButton.troop)
  guide:say { "Only those on the grid march with you. Follow my hand, and drag the militia there.", from = "farRight" }
  guide:drag {
    from = "UI_Com_Troop_UnitFormula|" .. MILITIA, onto = GRID .. "/m_kNode_ImageSlotGrid",
    ghost = "UI_Sys_Troop|/Ghost", area = GRID, value = MILITIA,
  }
  guide:wait(0.8)
  guide:say { "That is a troop. Now let us find it something to do.", from = "farRight" }
  guide:enter { "UI_Sys_Troop|/m_kNode_Close", size = { 84, 84 } }
end

local function callToBattle(guide)
  local land, call = Tutorial.land(SALTMARSH_GATE)
  guide:moveCameraTo(land)
  guide:focus(land)
  guide:say { "Saltmarsh Gate. All roads lead through it, and somebody has shut it. Let us knock.", from = "farLeft" }
  guide:click(call)
  guide:waitForTalk()
  guide:wait(1.5)
  guide:click { "m_kPage_Story/m_kBtn_Fight", size = { 270, 96 } }
end

return Tutorial.new {
  after = 10001,
  canStart = Tutorial.inMainMenu,
  opens = { "UISYS_TROOP" },
  leads = function(guide)
    local player = Tutorial.player()
    if player.m_kAsset_Troop:HaveUnitTypeID(MILITIA) then guide:open() else placeMilitia(guide) end
    if Tutorial.landsFreed() > 0 then return end
    if player.m_kAsset_Unit:GetUnitCount(MILITIA) > 0 then return callToBattle(guide) end
    guide:say { "A troop without soldiers is only a plan. Recruit some under Troop, then knock at Saltmarsh Gate." }
  end,
}
