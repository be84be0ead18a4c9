-- The arena, for a troop that has seen a few lands.
local Tutorial = require("Tutorial.lua")

return Tutorial.lesson {
  isUseful = function() return Tutorial.landsFreed() >= 2 end,
  guide = Tutorial.bat,
  opens = { "UISYS_CHALLENGE" },
  leads = function(guide)
    guide:say { "Too quiet around here? The arena never is." }
    guide:open()
    guide:enter(Tutorial.menuButton.challenge)
    guide:focus { "m_kPage_MainMenu/m_kMenuItemList_0", size = { 420, 480 } }
    guide:say { "Stand wave after wave and win tokens. The shop trades them for things that are hard to find.", from = "farRight" }
  end,
}
