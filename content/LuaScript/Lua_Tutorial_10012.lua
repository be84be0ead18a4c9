-- The sketch book, and the end of the lessons.
local Tutorial = require("Tutorial.lua")

local function isLast()
  for id = 10004, 10011 do
    if not Tutorial.isComplete(id) then return false end
  end
  return true
end

return Tutorial.lesson {
  isUseful = isLast,
  opens = { "UISYS_SKETCHBOOK" },  -- "UISYS_CHAT" belongs here once there is a community service behind that button
  leads = function(guide)
    guide:say { "So many formulas! Somebody should write them down. Somebody did." }
    guide:open { quietly = true }  -- the banner has no sign for the book
    guide:enter { "m_kCom_SketchBook/m_kUINode/Book", size = { 136, 140 }, offset = { 0, -12 } }
    guide:focus { "m_kPage_Book/m_kTabGroup_Nav", size = { 510, 96 } }
    guide:say {
      "These marks lead to all that you know, and show how much is still missing.",
      "That is all I can teach you. The rest you will have to find out. Mind the fumes.",
    }
  end,
}
