#include "ui/battle/result/win_page.h"

#include "core/debug/debug.h"
#include "core/shared/vectors.pb.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/fight_components/rate_conditions.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_FightResult_Win)

namespace {

using Rate = LC_MapLogic_RateConditionBase;

// Empty for a kind that gets no row.
std::string_view RowTemplateOf(Rate::ConditionType eType) {
  switch (eType) {
    case Rate::CT_TIME: return "UI_Com_FightResult_VictoryRateEntry_Time";
    case Rate::CT_CASUALTY: return "UI_Com_FightResult_VictoryRateEntry_Casualty";
    case Rate::CT_GUARD_BUILDING: return "UI_Com_FightResult_VictoryRateEntry_GuardBuilding";
    case Rate::CT_GUARD_UNIT: return "UI_Com_FightResult_VictoryRateEntry_GuardUnit";
    case Rate::CT_TROOP_COUNT: return "UI_Com_FightResult_VictoryRateEntry_TroopCount";
    default: return {};
  }
}

// Of copies: merging writes the totals into the vectors, and those are the battle's.
ContentList MergedLoot(const LC_MapLogicBase& kLogic) {
  ContentList kCopies;
  for (const ContentList* kList : {&kLogic.PickedReward(), &kLogic.VictoryOtherReward()})
    for (const ContentVector& kReward : *kList)
      kCopies.push_back(std::make_shared<Protocol::ST_Vector4Int_PB>(*kReward));
  return UT_Helper::MergeVect4IntList(kCopies);
}

// Gives the time at which one more would come.
template<class Parts> float ShowInTurn(const Parts& kParts, float fAt, float fStep) {
  for (const auto& kPart : kParts) {
    kPart->PlayAnimation(AnimationName::UI_SHOW, fAt);
    fAt += fStep;
  }
  return fAt;
}

}  // namespace

void UI_Page_FightResult_Win::Show() {
  Hide();
  UI_Helper::SetActive(m_kUINode, true);
  const LC_MapLogicBase* kLogic = ShownMapLogic();
  if (!kLogic) return;
  _fillLoot(*kLogic);
  _fillCash(*kLogic);
  _fillGrades();
  m_kCom_VictoryRewardAttributeEXP->Init();
  m_kCom_VictoryRewardHeroEXP->Init();
  m_kNativeGfx_Victory->stop();
}

void UI_Page_FightResult_Win::Hide() {
  m_kCom_PickRewardList.Clear();
  m_kCom_VictoryList.Clear();
  // Or the sounds of what is still to come would play over the next page.
  EndMotions(this);
  for (const auto& kStar : m_kComs_VictoryStar) kStar->Init();
  UI_Helper::SetActive(m_kUINode, false);
}

void UI_Page_FightResult_Win::_fillLoot(const LC_MapLogicBase& kLogic) {
  for (const ContentVector& kReward : MergedLoot(kLogic))
    if (auto* kCell = m_kCom_PickRewardList.Take("UI_Com_FightResult_PickRewardEntry", m_kNode_PickRewardList))
      kCell->SetData(kReward);
  UI_Helper::ResetAnchorPosY(m_kNode_PickRewardList, 0);
  UI_Helper::SetActive(m_kNode_NoPickReward, m_kCom_PickRewardList.empty());
}

void UI_Page_FightResult_Win::_fillCash(const LC_MapLogicBase& kLogic) {
  for (const auto& kSlot : m_kComs_VictoryRewardCash) UI_Helper::SetActive(kSlot, false);
  const ContentList& kRewards = kLogic.VictoryBaseCashReward();
  for (size_t i = 0; i < kRewards.size(); ++i) {
    if (i < m_kComs_VictoryRewardCash.size()) m_kComs_VictoryRewardCash[i]->SetData(kRewards[i]);
    else GS_Debug::LogError("Error, Victory Reward is too many");
  }
}

void UI_Page_FightResult_Win::_fillGrades() {
  constexpr int STARS_OF_AUTO_FIGHT = 3;
  const auto* kBattle = LC_MapLogic_FightBase::Shown();
  m_iVictoryStarFillCount = kBattle ? kBattle->GetVictoryRateStar() : STARS_OF_AUTO_FIGHT;
  if (!kBattle) return;
  for (const auto& kCondition : kBattle->GetRateConditionList()) {
    const std::string_view kTemplate = RowTemplateOf(kCondition->GetConditionType());
    if (kTemplate.empty()) continue;
    if (auto* kRow = m_kCom_VictoryList.Take(kTemplate, m_kNode_RateConditionList)) kRow->SetData(*kCondition);
  }
}

float UI_Page_FightResult_Win::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float RIBBON_SECONDS = 1, SLOW = 0.2f, QUICK = 0.1f;
  if (eAnimationName != AnimationName::UI_SHOW) return fDelay;
  PlayEffectSound("UE_Fight_Win");
  m_kSkeletonAnimation_Ribbon->restart("victory", /*loops*/ false);
  m_kNativeGfx_Victory->play();

  float fAt = ShowInTurn(m_kComs_VictoryStar, fDelay + RIBBON_SECONDS + SLOW, SLOW);
  fAt = ShowInTurn(m_kCom_VictoryList, fAt, QUICK);
  fAt = ShowInTurn(m_kComs_VictoryRewardCash, fAt, SLOW);
  fAt += m_kCom_VictoryRewardAttributeEXP->PlayAnimation(AnimationName::UI_SHOW, fAt);
  fAt += m_kCom_VictoryRewardHeroEXP->PlayAnimation(AnimationName::UI_SHOW, fAt);
  for (int i = 0; i < m_iVictoryStarFillCount && i < std::ssize(m_kComs_VictoryStar); ++i)
    fAt = m_kComs_VictoryStar[i]->PlayAnimation(AnimationName::UI_SPECIAL_1, fAt);
  UI_Helper::Tween_ScaleYAnim_Default(m_kNode_PickReward, false, 0.3f, fAt);
  return ShowInTurn(m_kCom_PickRewardList, fAt + QUICK, QUICK);
}
