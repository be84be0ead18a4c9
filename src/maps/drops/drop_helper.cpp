/*
 * Turns a price into loot and loot into drops on the field. For the first, a row's lines are
 * shuffled, each gets a share of the price, and AddLine hands that share to AddCash or AddItem,
 * which report the value they really used. For the second, each content is split into counts, and
 * Throw makes a drop of each count through LC_DropManager. The two halves meet in the ContentList
 * that a caller fills with one and passes to the other.
 */
#include "maps/drops/drop_helper.h"

#include "core/debug/debug.h"
#include "core/helpers/lists.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "maps/drops/drop.h"
#include "maps/drops/drop_manager.h"
#include "platform/battlefield/body.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/objects/scene_object.h"
#include "playerdata/rules/economy.h"

#include <algorithm>

using namespace Protocol;

namespace {

// This limit holds for a whole call of DropContentInScene, not for each content.
constexpr int MOST_SINGLE_DROPS = 8;
constexpr platform::Vec3 THROW_FROM{0, 1, 0}, THROW_PUSH{1, 13, 1};
constexpr float DEGREES_BETWEEN_DROPS = 30;

// The two groups are drawn as ranges of enum values, so reordering the cash types in the protocol
// changes what can drop. An unknown name is logged and gives CT_NONE.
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
  // A share too small for one piece adds nothing and reports 0, so the caller keeps that money for
  // the lines that follow.
  if (iCount < 1) return 0;
  kResult.push_back(UT_Helper::NewVec4Int(VT_CASH, iCashType, 0, iCount));
  return fPrice * static_cast<float>(iCount);
}

float AddItem(float fShare, const std::vector<std::string>& kItemTypes, int iMinRank, int iMaxRank,
              ContentList& kResult) {
  std::vector<int> kTypes;
  for (const std::string& kType : kItemTypes) kTypes.push_back(UT_Math::ParseInt(kType));
  std::vector<const CF_ItemConfig::DataEntry*> kItems;
  for (const auto& kRow : Tables().m_kCSVItemConfig) {
    const bool bType = std::find(kTypes.begin(), kTypes.end(), kRow._iItemType) != kTypes.end();
    if (bType && kRow._iRank >= iMinRank && kRow._iRank <= iMaxRank) kItems.push_back(&kRow);
  }
  // After the shuffle the first row that the share can pay for wins, which gives affordable items
  // equal chances. With a share of 10 and shuffled prices 12, 8 and 5, the item at 8 is taken and
  // 8 is returned.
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
    // Just the first value of a key counts here, while ItemType below is used as a whole list.
    return kValues && !kValues->empty() ? kValues->front() : std::string();
  };
  const int iKind = UT_Math::ParseInt(Text("Type"));
  if (iKind == VT_CASH) return AddCash(fShare, Text("CashType"), kResult);
  if (iKind != VT_ITEM || !kSettings.find("ItemType")) return 0;
  return AddItem(fShare, *kSettings.find("ItemType"), UT_Math::ParseInt(Text("MinRank")),
                 UT_Math::ParseInt(Text("MaxRank")), kResult);
}

bool Throw(ContentVector kContent, platform::Vec3 kPosition, float fAngle) {
  LC_Drop* kDrop = LC_DropManager::Instance()->CreateDrop();
  if (!kDrop) return false;
  kDrop->object().setWorldPosition(kPosition + THROW_FROM);
  // This has to follow CreateDrop, whose Init clears the content, and it starts the drop's clock.
  kDrop->SetDropContent(std::move(kContent));
  // The turn about the vertical axis changes the direction but not the height: the upward part is
  // 13 times the random factor, so 13 to 26.
  const platform::Vec3 kPush = platform::fromAngles({0, fAngle, 0}) * THROW_PUSH * platform::gameRandom().real(1, 2);
  if (auto* kBody = kDrop->object().find<platform::Body>()) kBody->push(kPush, platform::Push::Impulse);
  return true;
}

// The counts of the drops into which a content falls apart.
std::vector<int> SplitCount(int iCount, int iFreeSingles) {
  // With 8 singles free, a count of 12 becomes eight ones and a 4, and a count of 5 becomes five
  // ones. With none free, 12 stays one drop. The free number can be below zero, because the drops
  // of a remainder are counted too.
  if (iFreeSingles < 1 || iCount <= 1) return {iCount};
  std::vector<int> kCounts(std::min(iCount, iFreeSingles), 1);
  if (iCount > iFreeSingles) kCounts.push_back(iCount - iFreeSingles);
  return kCounts;
}

}  // namespace

void LC_DropHelper::DropContentInScene(platform::Vec3 kPosition, const ContentList& kContents) {
  const float fFirstAngle = platform::gameRandom().real(0, 360);
  int iMade = 0;
  for (const ContentVector& kContent : kContents)
    for (int iCount : SplitCount(CountOf(kContent), MOST_SINGLE_DROPS - iMade)) {
      const float fAngle = fFirstAngle + DEGREES_BETWEEN_DROPS * static_cast<float>(iMade);
      // A failed throw doesn't raise iMade, so the next drop takes over its angle. Twelve drops at
      // 30 degrees close the circle, and a thirteenth flies in the direction of the first.
      if (Throw(UT_Helper::NewVec4Int(kContent->x(), kContent->y(), kContent->z(), iCount), kPosition, fAngle)) ++iMade;
    }
}

float LC_DropHelper::StandAlone_GenerateDropContent(int iDropID, float fPackagePrice, ContentList& kResult) {
  const auto* kRow = Tables().m_kCSVDropConfig.NeedEntry(iDropID, "Can't find drop config ");
  if (!kRow) return 0;
  std::vector<std::string> kLines = {kRow->_kContents1, kRow->_kContents2, kRow->_kContents3, kRow->_kContents4};
  // Cells without a line are taken out first, so the price is divided by the lines in use: with
  // two of four filled, 100 gives an even share of 50.
  std::erase(kLines, LC_Helper::INVALID_STRING);
  if (kLines.empty()) {
    GS_Debug::LogError("Can't Generate Drop Content ", iDropID);
    return 0;
  }
  // Written as a negation so that a price that is not a number is turned away as well as zero and
  // less.
  if (!(fPackagePrice > 0)) return 0;

  UT_Helper::ShuffleList(kLines);
  const float fEven = fPackagePrice / static_cast<float>(kLines.size());
  // For a price of 100 and four lines the even share is 25, and each line may draw from 15 to 35.
  const float fLow = fEven * 0.6f, fHigh = fEven * 1.4f;
  float fRemaining = fPackagePrice, fTotal = 0;
  for (const std::string& kLine : kLines) {
    const float fShare = std::min(fRemaining, platform::gameRandom().real(fLow, fHigh));
    const float fValue = AddLine(fShare, kLine, kResult);
    // What is subtracted is the value used, not the share. Money that a line couldn't spend stays
    // for later lines, but their shares are still capped at fHigh, so some may be left at the end.
    fRemaining -= fValue;
    fTotal += fValue;
    if (fRemaining <= 0.1f) break;
  }
  return fTotal;
}
