-- Saltmarsh Gate: three camps in a row, and nobody attacks first.
local MILITIA, MILITIA_OF_A_TROOP = 111001, 12

-- Nothing brings any income before this land is free. So whoever knocks here can always pay for one more try.
local function keepEnoughForAnotherTroop()
  local purse = LC_AssetManager.Instance().m_kAsset_Cash
  local cost = LC_DBManager.Instance().m_kCSVFormulaConfig:GetEntryPtr(MILITIA)._kCompositeCost
  for cashText, priceText in cost:gmatch("%d+ (%d+) %d+ (%d+)") do
    local cash = tonumber(cashText)
    local missing = tonumber(priceText) * MILITIA_OF_A_TROOP - purse:GetCash(cash)
    if missing > 0 then purse:AddCash(cash, missing) end
  end
end

return require("Battle.lua").story { init = keepEnoughForAnotherTroop }
