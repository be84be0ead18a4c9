-- Looking after units, with the first meal or magic circle.
local Tutorial = require("Tutorial.lua")

local Item = LC_Helper.ItemType

return Tutorial.lesson {
  isUseful = function() return Tutorial.holds(Item.IT_FOOD) or Tutorial.holds(Item.IT_MAGIC_CIRCLE) end,
  opens = { "UISYS_UNITPACK" },
  leads = function(guide)
    guide:say { "You have soldiers. It would be polite to know them, and wise to feed them." }
    guide:open()
    guide:enter(Tutorial.menuButton.unitPack)
    guide:focus { "m_kPage_UnitFormulaDetail/m_kUINode/m_kBtn_ShowItemList", size = { 590, 100 }, offset = { -158, 0 } }
    guide:say { "Feed one a meal, and all of its kind grow stronger, up to their limit. A magic circle lets them evolve beyond it." }
  end,
}
