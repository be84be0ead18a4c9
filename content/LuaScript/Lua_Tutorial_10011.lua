-- Achievements. The first free land is one.
local Tutorial = require("Tutorial.lua")

return Tutorial.lesson {
  guide = Tutorial.bat,
  opens = { "UISYS_ACHIVEMENT" },
  leads = function(guide)
    guide:say { "People talk about you. I kept a list." }
    guide:open()
    guide:enter { "m_kNode_Func/m_kNode_Achivement", size = { 168, 72 } }
    guide:focus { "m_kPage_Achivement_Detail/m_kNode_Reward", size = { 764, 200 } }
    guide:say { "Each deed on it has a reward to receive here. Enough of them make your magic force grow.", from = "farLeft" }
  end,
}
