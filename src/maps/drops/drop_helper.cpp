#include "maps/drops/drop_helper.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/random.h"
#include "playerdata/rules/economy.h"

#include <algorithm>

using namespace Protocol;

namespace {

int PickCashType(std::string_view kCashType) {
  if (kCashType == "MainCash") return platform::gameRandom().whole(CT_SALT, CT_ACID + 1);
  if (kCashType == "SubCash") return platform::gameRandom().whole(CT_LEAD, CT_SILVER + 1);
  if (kCashType == "Coin") return CT_COIN;
  if (kCashType == "ChallengeCoin") return CT_CHALLENGE_COIN;
  GS_Debug::LogError("CashType error ", kCashType);
  return CT_NONE;
}

float AddCash(float fShare, std::string_view kCashType, ContentList& kResult) {
  const int iCashType = PickCashType(kCashType);
  const float fPrice = LC_Helper::GetVecTypePrice(VT_CASH, iCashType);
  const int iCount = LC_Helper::CountForValue(fShare, fPrice);
  if (iCount < 1) return 0;
  kResult.push_back(UT_Helper::NewVec4Int(VT_CASH, iCashType, 0, iCount));
  return fPrice * static_cast<float>(iCount);
}

float AddItem(float fShare, const std::vector<std::string>& kItemTypes, int iMinRank, int iMaxRank,
              ContentList& kResult) {
  std::vector<int> kTypes;
  for (const std::string& kType : kItemTypes) kTypes.push_back(UT_Math::ParseInt(kType));
  std::vector<const CF_ItemConfig::DataEntry*> kItems;
  for (const auto& kRow : LC_DBManager::Instance()->m_kCSVItemConfig) {
    const bool bType = std::find(kTypes.begin(), kTypes.end(), kRow._iItemType) != kTypes.end();
    if (bType && kRow._iRank >= iMinRank && kRow._iRank <= iMaxRank) kItems.push_back(&kRow);
  }
  UT_Helper::ShuffleList(kItems);
  const auto it = std::find_if(kItems.begin(), kItems.end(), [&](const auto* kRow) { return kRow->_fPrice <= fShare; });
  if (it == kItems.end()) return 0;
  kResult.push_back(UT_Helper::NewVec4Int(VT_ITEM, (*it)->_iID, 0, 1));
  return (*it)->_fPrice;
}

float AddLine(float fShare, const std::string& kLine, ContentList& kResult) {
  const UT_Helper::KeyValues kSettings = UT_Helper::ParseKeyValue(kLine);
  const auto Text = [&](const char* kKey) {
    const auto* kValues = kSettings.find(kKey);
    return kValues && !kValues->empty() ? kValues->front() : std::string();
  };
  const int iKind = UT_Math::ParseInt(Text("Type"));
  if (iKind == VT_CASH) return AddCash(fShare, Text("CashType"), kResult);
  if (iKind != VT_ITEM || !kSettings.find("ItemType")) return 0;
  return AddItem(fShare, *kSettings.find("ItemType"), UT_Math::ParseInt(Text("MinRank")),
                 UT_Math::ParseInt(Text("MaxRank")), kResult);
}

}  // namespace

float LC_DropHelper::StandAlone_GenerateDropContent(int iDropID, float fPackagePrice, ContentList& kResult) {
  const auto* kRow = LC_DBManager::Instance()->m_kCSVDropConfig.GetEntryPtr(iDropID);
  if (!kRow) {
    GS_Debug::LogError("Can't find drop config ", iDropID);
    return 0;
  }
  std::vector<std::string> kLines = {kRow->_kContents1, kRow->_kContents2, kRow->_kContents3, kRow->_kContents4};
  std::erase(kLines, LC_Helper::INVALID_STRING);
  if (kLines.empty()) {
    GS_Debug::LogError("Can't Generate Drop Content ", iDropID);
    return 0;
  }
  if (!(fPackagePrice > 0)) return 0;

  UT_Helper::ShuffleList(kLines);
  const float fEven = fPackagePrice / static_cast<float>(kLines.size());
  const float fLow = fEven * 0.6f, fHigh = fEven * 1.4f;
  float fRemaining = fPackagePrice, fTotal = 0;
  for (const std::string& kLine : kLines) {
    const float fShare = std::min(fRemaining, platform::gameRandom().real(fLow, fHigh));
    const float fValue = AddLine(fShare, kLine, kResult);
    fRemaining -= fValue;
    fTotal += fValue;
    if (fRemaining <= 0.1f) break;
  }
  return fTotal;
}
