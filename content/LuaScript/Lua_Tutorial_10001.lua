-- The first look at the world.
local Tutorial = require("Tutorial.lua")

return Tutorial.new {
  canStart = Tutorial.inWorld,
  opens = { "MAINWORLD_UI" },
  leads = function(guide)
    guide:say {
      "There you are! I was about to start without you.",
      "This is the world before anybody stirs it. Twelve lands, and we will free them all.",
    }
    guide:open { quietly = true }
    guide:focus { "UI_Sys_TopBar|/m_kNode_MainCash", size = { 550, 84 }, offset = { 254, 0 } }
    guide:say { "Above is what you own: salt, sulfur, acid and coins. Soldiers are made of such things." }
  end,
}
