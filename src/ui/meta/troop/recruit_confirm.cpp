/*
 * Shows a recruiting plan and answers with it. OpenRecruitConfirm first has the manager show the
 * dialog and only then hands over the types and the callback, because OnShow wipes both the plan
 * and the callbacks. Confirm passes the planned counts on and unloads at once, while Cancel lets
 * the sheet collapse and unloads when that motion ends. Both motions share m_bIsPlayAnimation,
 * which keeps one from starting during the other.
 */
#include "ui/meta/troop/recruit_confirm.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_RecruitUnitEntry)
PLATFORM_CLASS(UI_Sys_RecruitConfirm)

namespace {

constexpr float FADE_SECONDS = 0.3f;
constexpr UI_CellPop SHEET_POP{PopKind::Whole, 0.5f, {}, UI_SFXHelper::SET_UI_PAGE_HIDE_1};
constexpr UI_CellPop BUTTON_POP{PopKind::Upright, 0.3f};

void Unload() { UI_Manager::Instance()->UnLoadUISystem(UI_SYSTEM_RECRUIT_CONFIRM); }

}  // namespace

void OpenRecruitConfirm(int iUnitTypeID, std::function<void()> kAfterRecruiting) {
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_RECRUIT_CONFIRM);
  auto* kDialog = LoadedScreen<UI_Sys_RecruitConfirm>(UI_SYSTEM_RECRUIT_CONFIRM);
  if (!kDialog) return;
  // The lambda owns the caller's callback, so it can still run long after this function has
  // returned. The command goes out before the callback runs.
  const auto Recruit = [kAfter = std::move(kAfterRecruiting)](const LC_LogicCommand::UnitCounts& kUnits) {
    LC_LogicCommand::Command_RecruitUnits(kUnits);
    if (kAfter) kAfter();
  };
  kDialog->SetData(iUnitTypeID);
  kDialog->Register(Recruit, nullptr);
}

void UI_Com_RecruitUnitEntry::SetData(int iUnitTypeID, int iRecruitCount, int iRealCount) {
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kUnit) return;
  m_kEmblem->Show(*kUnit);
  // Red marks a type that has room but gets nothing: 0 of 5 is red, while 2 of 5 and 0 of 0 are
  // not.
  const bool bGoesWithout = iRecruitCount >= 1 && iRealCount < 1;
  const Color kColor = bGoesWithout ? UT_ColorPlatte::Instance()->Color_Common_LightRed : Color{};
  m_kRecruitCount->text = UI_Text::Colored(std::to_string(iRealCount), kColor) + "/" + std::to_string(iRecruitCount);
}

// ---- The plan

void UI_Sys_RecruitConfirm::SetData(int iUnitTypeID) {
  std::vector<int> kCandidates;
  if (iUnitTypeID >= 1) kCandidates.push_back(iUnitTypeID);
  else Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kCandidates);
  m_kPlan = PlanRecruiting(std::move(kCandidates));
  _refreshUI();
}

void UI_Sys_RecruitConfirm::Register(ConfirmCallback kConfirmCallback, std::function<void()> kCancelCallback) {
  m_kConfirmCallback = std::move(kConfirmCallback);
  m_kCancelCallback = std::move(kCancelCallback);
}

void UI_Sys_RecruitConfirm::_refreshUI() {
  FillCells(m_kRecruitUnitEntry, m_kPlan.m_kLines, [](UI_Com_RecruitUnitEntry& kRow, const RecruitPlan::Line& kLine) {
    kRow.SetData(kLine.m_iUnitTypeID, kLine.m_iRecruitCount, kLine.m_iRealCount);
  });
  FillCells(m_kCostComps, m_kPlan.m_kRealCostList,
            [](UI_Com_ResourceCost& kCell, const ContentVector& kCost) { kCell.SetData(kCost, /*bPlayAnim*/ false); });
  // The plan can have lines although none of them gets a unit, so the counts decide and not the
  // lines.
  const bool bCanRecruit = !m_kPlan.Counts().empty();
  m_kConfirmButton->SetButtonEnable(bCanRecruit);
  UI_Helper::SetActive(m_kNode_Nothing, !bCanRecruit);
}

// ---- The answer

void UI_Sys_RecruitConfirm::OnButtonConfirm() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  PlayEffectSound("UE_Recruit_All");
  // Calls a copy, so the function outlives the call even if that call leads to Register or
  // _tidyUp, which replace the member.
  if (const ConfirmCallback kConfirm = m_kConfirmCallback) kConfirm(m_kPlan.Counts());
  Unload();
}

void UI_Sys_RecruitConfirm::OnButtonCancel() {
  // PlayAnimation refuses to hide while another motion runs. Without this check the cancel
  // callback would run and the sheet would stay, and a second tap would run the callback twice.
  if (m_bIsPlayAnimation) return;
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  m_kConfirmButton->SetButtonEnable(false);  // it can still be hit while the sheet collapses
  if (const auto kCancel = m_kCancelCallback) kCancel();
  PlayAnimation(AnimationName::UI_HIDE, 0);
}

// ---- Coming and going

void UI_Sys_RecruitConfirm::OnShow() {
  UI_Base::OnShow();
  // Has to come before the show motion, since it ends all motions of the dialog and would end the
  // new one too.
  _tidyUp();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_RecruitConfirm::_tidyUp() {
  EndMotionsAndFades(this);
  ForgetAnimation();
  Register(nullptr, nullptr);
  m_kPlan = {};
}

float UI_Sys_RecruitConfirm::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (m_bIsPlayAnimation) return fDelay;
  if (eAnimationName == AnimationName::UI_SHOW) {
    m_bIsPlayAnimation = true;
    FadeIn(*m_kCanvasGroup, FADE_SECONDS).delay(fDelay).whenStarted([] {
      UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_NOTE_SHOW_1);
    });
    SHEET_POP.Show(m_kUINode, fDelay + 0.1f);
    BUTTON_POP.Show(m_kCancleButton, fDelay + 0.4f);
    // With no delay the sheet starts at 0.1 s, the cancel button at 0.4 s and this one at 0.5 s.
    // It pops for 0.3 s, so the flag is held until about 0.8 s, longer than the 0.6 s returned.
    BUTTON_POP.Show(m_kConfirmButton, fDelay + 0.5f).whenDone([this] { m_bIsPlayAnimation = false; });
    return 0.6f;
  }
  if (eAnimationName != AnimationName::UI_HIDE) return 0;
  // Nothing on this path clears the flag again, because the end of the collapse unloads the
  // dialog.
  m_bIsPlayAnimation = true;
  FadeOut(*m_kCanvasGroup, FADE_SECONDS).delay(fDelay);
  SHEET_POP.Hide(m_kUINode, fDelay).whenDone(Unload);
  return FADE_SECONDS;
}
