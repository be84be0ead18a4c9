-- The first rebellion: what has happened, and what to do about it.
local Tutorial = require("Tutorial.lua")

local SALTMARSH_GATE = 100001
local function lands() return Tutorial.player().m_kAsset_WorldArea end

local function risenLand()
  local land = SALTMARSH_GATE  -- the first; the others follow in a row
  while LC_DBManager.Instance().m_kCSVWorldAreaConfig:ContainsID(land) do
    local entry = lands():GetAreaEntry(land)
    if entry and entry.m_bIsRebel then return land end
    land = land + 1
  end
end

return Tutorial.new {
  canStart = function() return lands():GetRebelAreaCount() > 0 and Tutorial.inMainMenu() end,
  leads = function(guide)
    local land = risenLand()
    local loss = land == SALTMARSH_GATE and "nobody cures your wounded" or "its house stays shut"
    guide:show(Tutorial.land(land), {
      "Rebels have taken this land back! Now it makes nothing, and " .. loss .. ".",
      "Fill your ranks and win it again, with the black button on its sign. Then all is as it was.",
    })
  end,
}
