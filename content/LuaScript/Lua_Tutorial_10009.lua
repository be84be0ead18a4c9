-- Sorting items, once there are some.
local Tutorial = require("Tutorial.lua")

local Item = LC_Helper.ItemType

return Tutorial.lesson {
  isUseful = function() return Tutorial.holds(Item.IT_ELEMENT) or Tutorial.holds(Item.IT_FOOD) or Tutorial.holds(Item.IT_MAGIC_CIRCLE) end,
  opens = { "UISYS_ITEMPACK" },
  leads = function(guide)
    guide:say { "Your pockets rattle. Let's have a look." }
    guide:open()
    guide:enter(Tutorial.menuButton.itemPack)
    guide:focus { "UI_Sys_ItemPack|/m_kUINode/m_kPage_ItemDetail", size = { 760, 570 }, offset = { 0, -18 } }
    guide:say { "What you choose lies here. Take apart what you don't need, or turn three of a kind into something better.", from = "farLeft" }
  end,
}
