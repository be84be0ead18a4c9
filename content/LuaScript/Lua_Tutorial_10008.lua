-- Making items, with the first element.
local Tutorial = require("Tutorial.lua")

return Tutorial.lesson {
  isUseful = function() return Tutorial.holds(LC_Helper.ItemType.IT_ELEMENT) end,
  opens = { "UISYS_ITEMLAB" },
  leads = function(guide)
    guide:say { "Battles leave elements behind, and hungry soldiers. So we cook." }
    guide:open()
    guide:enter(Tutorial.menuButton.itemLab)
    guide:focus { "m_kPage_Composite/m_kCom_ElementSlot", size = { 730, 300 }, offset = { 250, 4 } }
    guide:say {
      "One element here, two metals beside it, then Compose. It becomes a meal, or a magic circle.",
      "Or burnt mud. Everybody starts with burnt mud.",
      from = "farRight",
    }
  end,
}
