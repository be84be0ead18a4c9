-- Finding new units. The militia's first successor is within reach from the start.
local Tutorial = require("Tutorial.lua")

return Tutorial.lesson {
  opens = { "UISYS_UNITLAB" },
  leads = function(guide)
    guide:say { "Time for some real alchemy! Every creature hides the formula of a better one." }
    guide:open()
    guide:enter(Tutorial.menuButton.unitLab)
    guide:focus { "m_kRects_FormulaList_1", size = { 160, 360 } }
    guide:say {
      "Tap the one that glows, and lay metals on its circle. In the right order, it walks out of the furnace.",
      "If nobody does, you have still learned something. That is called research. A hint, this once: begin with copper.",
      from = "right",
    }
  end,
}
