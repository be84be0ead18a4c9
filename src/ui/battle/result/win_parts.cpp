/*
 * Fills the pieces of the won-fight page and plays their entrances. Init or SetData writes a
 * piece's values from the shown map logic, the player's records or the config tables, and
 * PlayAnimation then starts it after a delay. What PlayAnimation gives back differs: a star
 * returns a point in time with the delay included, while cash and loot cells return only the step
 * to the next one. Sounds and particles hang on the delayed start, so they come with the piece and
 * not with the call.
 */
#include "ui/battle/result/win_parts.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/fight_components/rate_conditions.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/battle/cash_emblem.h"
#include "ui/battle/note_pop.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/color_platte.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_FightResult_Star)
PLATFORM_CLASS(UI_Com_FightResult_Row)
PLATFORM_CLASS(UI_Com_FightResult_VictoryRateEntry)
PLATFORM_CLASS(UI_Com_FightResult_VictoryRewardAttributeEXP)
PLATFORM_CLASS(UI_Com_FightResult_VictoryRewardHeroEXP)
PLATFORM_CLASS(UI_Com_FightResult_VictoryRewardCash)
PLATFORM_CLASS(UI_Com_FightResult_PickRewardEntry)

namespace {

using Rate = LC_MapLogic_RateConditionBase;

constexpr int MOST_SOUND_COPIES = 3;

const char* LetterOf(Rate::RateType eRate) {
  switch (eRate) {
    case Rate::RT_C: return "C";
    case Rate::RT_B: return "B";
    case Rate::RT_A: return "A";
    case Rate::RT_S: return "S";
    // SetData turns RT_NONE into RT_C before it asks, so this text appears only for a value
    // outside the four grades.
    default: return "Error";
  }
}

}  // namespace

// ---- Stars and grades

void UI_Com_FightResult_Star::Init() {
  // Both waiting calls must go before the reset. One left from an earlier showing would otherwise
  // start its clip, or bring the tip back, on a star that has just been set to its default pose.
  m_kAppearing.kill();
  m_kFilling.kill();
  UI_Helper::SetActive(m_kNode_Tip, false);
  m_kSkeletonAnimation_Star->restart("default_pos", /*loops*/ false);
}

// Starts nothing at once: the clip waits for fDelay, and the result is the moment for the next
// star. With a delay of 1.0 the clip starts at 1.0 and 1.2 comes back. For any other animation the
// delay is returned unchanged, so a chain of stars neither gains nor loses time.
float UI_Com_FightResult_Star::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float STEP = 0.2f;
  if (eAnimationName == AnimationName::UI_SHOW) {
    UI_Helper::SetActive(m_kNode_Tip, false);
    m_kAppearing.kill();
    m_kAppearing = CallLater(*this, fDelay, [this] { m_kSkeletonAnimation_Star->restart("active", /*loops*/ false); });
    return fDelay + STEP;
  }
  if (eAnimationName != AnimationName::UI_SPECIAL_1) return fDelay;
  m_kFilling.kill();
  // Tip and sound sit in the same delayed call as the clip, so the three start together. The fill
  // has its own handle, so asking for it does not cancel an outline that still waits.
  m_kFilling = CallLater(*this, fDelay, [this] {
    m_kSkeletonAnimation_Star->restart("fill", /*loops*/ false);
    UI_Helper::SetActive(m_kNode_Tip, true);
    PlayEffectSound("UE_Star", MOST_SOUND_COPIES);
  });
  return fDelay + STEP;
}

float UI_Com_FightResult_Row::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PlayNotePop(m_kUINode, eAnimationName, fDelay);
}

void UI_Com_FightResult_VictoryRateEntry::SetData(const Rate& kCondition) {
  const UT_ColorPlatte& kColors = *UT_ColorPlatte::Instance();
  // The backs take their colour from the kind of condition, the letter below takes its own from
  // the grade reached.
  UI_Helper::SetImagesColor(m_kImages_Back, kColors.GetRateConditionColor(kCondition.GetConditionType()));
  m_kText_Descript->text = kCondition.GetDescript();
  // Who has reached no grade at all counts as C for the stars too.
  const Rate::RateType eRate = kCondition.GetRateType() == Rate::RT_NONE ? Rate::RT_C : kCondition.GetRateType();
  m_kText_Rate->text = LetterOf(eRate);
  m_kText_Rate->color = kColors.GetRateValueColor(eRate);
}

// ---- Experience

void UI_Com_FightResult_VictoryRewardAttributeEXP::Init() {
  // With no map logic on show the label keeps the text it had.
  if (const auto* kLogic = ShownMapLogic()) m_kText_AttributeEXP->text = toText(kLogic->VictoryRewardAttributeEXP());
}

void UI_Com_FightResult_VictoryRewardHeroEXP::Init() {
  const LC_AssetManager& kPlayer = *LC_AssetManager::Instance();
  const int iHeroTypeID = kPlayer.m_kAsset_Hero.FightHeroTypeID();
  const bool bKnown =
    iHeroTypeID > 0 && kPlayer.m_kAsset_Tutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO);
  // Set in both directions, so a row that was switched off for want of a hero comes back when Init
  // runs again with one. It needs a hero id above 0 and the tutorial switch.
  UI_Helper::SetActive(this, bKnown);
  const auto* kLogic = ShownMapLogic();
  if (!bKnown || !kLogic) return;
  const auto* kHero = Tables().m_kCSVHeroConfig.GetEntryPtr(iHeroTypeID);
  if (!kHero) return logMessage(LogKind::error, "Can't find hero config " + toText(iHeroTypeID));
  m_kEmblem->Show(*kHero);
  m_kText_HeroEXP->text = toText(kLogic->VictoryRewardHeroEXP());
}

// ---- Cash

void UI_Com_FightResult_VictoryRewardCash::SetData(const ContentVector& kReward) {
  // Content of another kind is logged and changes nothing, not even whether the cell is on.
  if (KindOf(kReward) != VT_CASH) return GS_Debug::LogError("Victory Reward error");
  UI_Helper::SetActive(this, true);
  m_kImage_CashIcon->sprite = UI_Helper::GetCashIcon(TypeOf(kReward));
  m_kText_CashCount->text = toText(CountOf(kReward));
  // Kept still until the entrance begins; PlayAnimation starts it.
  m_kNativeGfx_Active->stop();
}

float UI_Com_FightResult_VictoryRewardCash::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  UI_Helper::Tween_ScaleAnim_Default(m_kUINode, false, 0.3f, fDelay).whenStarted([this] {
    // The tween starts only after the delay, and the cell may have been switched off by then; in
    // that case no particles are played.
    if (object().on()) m_kNativeGfx_Active->play();
  });
  return 0.1f;
}

// ---- Loot

void UI_Com_FightResult_PickRewardEntry::SetData(const ContentVector& kReward) {
  const int iKind = KindOf(kReward), iTypeID = TypeOf(kReward);
  m_kText_Count->text = toText(CountOf(kReward));
  // Set for each reward, since cells are pooled and this one may have shown another kind before.
  // Only cash goes without race and rank.
  ShowRaceAndRank(*m_kEmblem, iKind != VT_CASH);
  if (m_kNativeGfx) m_kNativeGfx->stop();

  // The kind decides which table the type id is looked up in, so it has to be settled first. A
  // kind that is neither item, unit nor cash still gets a picture of its own through
  // ShowUnfitContent.
  if (iKind == VT_ITEM) _showThing(Tables().m_kCSVItemConfig.GetEntryPtr(iTypeID), "Can't find item config ", iTypeID);
  else if (iKind == VT_UNIT)
    _showThing(Tables().m_kCSVUnitConfig.GetEntryPtr(iTypeID), "Can't find unit config ", iTypeID);
  else if (iKind == VT_CASH) ShowCash(*m_kEmblem, iTypeID);
  else ShowUnfitContent(*m_kEmblem, iKind, iTypeID);
}

// The body can stay in this file because SetData above is its only caller, with item and unit
// rows. A missing row is logged with its id, and the emblem is left as it was.
template<class Row>
void UI_Com_FightResult_PickRewardEntry::_showThing(const Row* kRow, const char* kFault, int iTypeID) {
  if (!kRow) return GS_Debug::LogError(kFault, iTypeID);
  m_kEmblem->Show(*kRow);
  m_kEmblem->m_kText_Name->text = kRow->_kAliasName;
}

// Here the step equals the full length, so loot cells do not overlap: if the caller adds the steps
// up from 0, they start at 0, 0.2 and 0.4. Other animations take no time.
float UI_Com_FightResult_PickRewardEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float SECONDS = 0.2f;
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  UI_Helper::Tween_ScaleXAnim_Default(m_kRectTransform, false, SECONDS, fDelay).whenStarted([this] {
    PlayEffectSound("UE_Sold", MOST_SOUND_COPIES);
    if (m_kNativeGfx) m_kNativeGfx->play();
  });
  return SECONDS;
}
