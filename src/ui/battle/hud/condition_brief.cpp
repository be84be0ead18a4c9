#include "ui/battle/hud/condition_brief.h"

#include "core/shared/game_event.h"
#include "maps/fight_components/fight_condition.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_MapLogic_FightConditionBrief_Entry)
PLATFORM_CLASS(UI_Page_MapLogic_FightConditionBrief)

namespace {

constexpr Vec2 CENTRE{0.5f, 0.5f}, UPPER_LEFT{0, 1}, CORNER_PLACE{91, -95};
constexpr float LETTERS = 24, CORNER_LETTERS = 30;  // those are read at the sheet's smaller scale
constexpr float CORNER_SCALE = 0.4f, MASK_SECONDS = 0.5f, SECONDS_BEFORE_CLOSE = 1;

}  // namespace

// ---- One condition

void UI_Com_MapLogic_FightConditionBrief_Entry::SetData(LC_FightConditionBase& kFightCondition) {
  m_kFightCondition = kFightCondition;
  m_kWatch.Start();
  m_kImage_BackGround->color = UT_ColorPlatte::Instance()->GetFightConditionColor(kFightCondition.GetConditionType());
  m_kImage_ConditionIcon->sprite = UI_Helper::GetFightConditionIcon(kFightCondition.GetConditionType());
  _refreshUI();
}

void UI_Com_MapLogic_FightConditionBrief_Entry::_tidyUp() {
  m_kTweenComplete = nullptr;
  m_kFightCondition = nullptr;
}

void UI_Com_MapLogic_FightConditionBrief_Entry::frame() {
  if (m_kWatch.Changed(m_kFightCondition.get())) _refreshUI();
}

void UI_Com_MapLogic_FightConditionBrief_Entry::_refreshUI() {
  if (!m_kFightCondition) return;
  const auto eStatus = m_kFightCondition->GetConditionStatus();
  UI_Helper::SetActive(m_kImage_StatusSuccess, eStatus == LC_FightConditionBase::CS_SUCCESS);
  UI_Helper::SetActive(m_kImage_StatusFailure, eStatus == LC_FightConditionBase::CS_FAILURE);
  m_kText_Descript->text = m_kFightCondition->GetBriefDescript();
}

float UI_Com_MapLogic_FightConditionBrief_Entry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, 0.1f).delay(fDelay).whenDone([this] {
    if (m_kTweenComplete) m_kTweenComplete();
  });
  return 0;
}

// ---- The sheet

void UI_Page_MapLogic_FightConditionBrief::Init(UI_Sys_MapLogic& kUISys) {
  m_kUISys = kUISys;
  _reset();
}

void UI_Page_MapLogic_FightConditionBrief::_reset() {
  m_kConditionBriefList.Clear();
  EndMotionsAndFades(this);
  m_bIsPlayAnimation = false;
}

void UI_Page_MapLogic_FightConditionBrief::SetData(int iDifficultLevel, const ConditionList& kFightConditionList) {
  m_kConditionBriefList.Clear();
  m_kDifficultyStars->Show(iDifficultLevel);
  for (const auto& kCondition : kFightConditionList)
    if (auto* kEntry = m_kConditionBriefList.Take("UI_Com_MapLogic_FightConditionBrief_Entry", m_kGrid_BriefList))
      kEntry->SetData(*kCondition);
}

void UI_Page_MapLogic_FightConditionBrief::Show() {
  UI_Helper::SetActive(this, true);
  m_fStartShowTime = UT_TimeManager::ProcessTime();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Page_MapLogic_FightConditionBrief::Hide() {
  _reset();
  UI_Helper::SetActive(this, false);
}

// ---- Its animations

float UI_Page_MapLogic_FightConditionBrief::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (m_bIsPlayAnimation) return fDelay;
  if (eAnimationName == AnimationName::UI_SHOW) return _open(fDelay);
  if (eAnimationName == AnimationName::UI_SPECIAL_1) _minimize();
  if (eAnimationName == AnimationName::UI_SPECIAL_2) _maximize(fDelay);
  return 0;
}

std::function<void()> UI_Page_MapLogic_FightConditionBrief::_setsBusy(bool bBusy) {
  return [this, bBusy] { m_bIsPlayAnimation = bBusy; };
}

void UI_Page_MapLogic_FightConditionBrief::_showLargeParts(bool bShow) {
  UI_Helper::SetActive(m_kImage_Mask, bShow);
  UI_Helper::SetActive(m_kBtn_Minimize, bShow);
}

void UI_Page_MapLogic_FightConditionBrief::_writeGoals(float fLetters) {
  for (const auto& kEntry : m_kConditionBriefList) kEntry->m_kText_Descript->size = fLetters;
}

void UI_Page_MapLogic_FightConditionBrief::_hideSmallParts() {
  UI_Helper::SetActive(m_kImage_StickTap, false);
  UI_Helper::SetActive(m_kBtn_GiveUp, false);
}

float UI_Page_MapLogic_FightConditionBrief::_open(float fDelay) {
  constexpr float SHEET_WAITS = 1, SHEET_SECONDS = 0.5f, ENTRY_STEP = 0.1f;
  m_kPageShowType = PST_MAX;
  _writeGoals(LETTERS);
  _hideSmallParts();
  _showLargeParts(true);
  FadeIn(*m_kCanvasGroup_Mask, MASK_SECONDS).delay(fDelay).whenStarted([this] {
    m_bIsPlayAnimation = true;
    UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1);
  });

  WidgetRect& kSheet = *m_kRectTransform;
  killMotions(kSheet);
  kSheet.object().setScale({});
  kSheet.object().setRotation({});
  kSheet.anchorLow = kSheet.anchorHigh = CENTRE;
  kSheet.place = {};
  MotionRef kGrowth = scaleTo(kSheet, 1, SHEET_SECONDS).delay(SHEET_WAITS).ease(Ease::OutBack);

  // The opening is over with its last entry, or with the sheet when there is none.
  if (m_kConditionBriefList.empty()) kGrowth.whenDone(_setsBusy(false));
  else m_kConditionBriefList[m_kConditionBriefList.size() - 1]->m_kTweenComplete = _setsBusy(false);
  float fAt = fDelay + SHEET_WAITS + SHEET_SECONDS;
  for (const auto& kEntry : m_kConditionBriefList) {
    kEntry->PlayAnimation(AnimationName::UI_SHOW, fAt);
    fAt += ENTRY_STEP;
  }
  return SHEET_WAITS + SHEET_SECONDS;
}

MotionChain UI_Page_MapLogic_FightConditionBrief::_spinTo(Vec2 kAnchor, Vec2 kPlace, float fScale) {
  constexpr float SECONDS = 1;
  constexpr Vec3 THREE_TURNS{0, 0, 1080};
  WidgetRect& kSheet = *m_kRectTransform;
  UI_Helper::ResetAnchorMinMax(kSheet, kAnchor, kAnchor);
  MotionChain kSpin;
  kSpin.then(placeTo(kSheet, kPlace, SECONDS).ease(Ease::OutSine).whenStarted(_setsBusy(true)))
    .also(scaleTo(kSheet, fScale, SECONDS).ease(Ease::OutSine))
    .also(turnTo(kSheet, THREE_TURNS, SECONDS).ease(Ease::OutSine));
  return kSpin;
}

void UI_Page_MapLogic_FightConditionBrief::_minimize() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_HIDE_1);
  m_kPageShowType = PST_MIN;
  _showLargeParts(false);
  _writeGoals(CORNER_LETTERS);
  UI_Helper::SetActive(m_kBtn_GiveUp, true);
  SceneObject& kTapMark = m_kImage_StickTap->object();
  for (SceneObject* kPart : {&m_kBtn_GiveUp->object(), &kTapMark}) {
    killMotions(*kPart);
    kPart->setScale({});
  }
  _spinTo(UPPER_LEFT, CORNER_PLACE, CORNER_SCALE)
    .call([this] { UI_Helper::SetActive(m_kImage_StickTap, true); })
    .then(scaleTo(kTapMark, 1, 0.2f).ease(Ease::OutBack, 3))
    .call([this] { UI_Helper::Tween_ScaleYAnim_Default(m_kBtn_GiveUp, false, 0.3f, 0).whenDone(_setsBusy(false)); });
}

void UI_Page_MapLogic_FightConditionBrief::_maximize(float fDelay) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1);
  m_kPageShowType = PST_MAX;
  _writeGoals(LETTERS);
  _hideSmallParts();
  _spinTo(CENTRE, {}, 1).call([this, fDelay] {
    _showLargeParts(true);
    FadeIn(*m_kCanvasGroup_Mask, MASK_SECONDS).delay(fDelay).whenDone(_setsBusy(false));
  });
}

// ---- Its buttons

// Closed while it still opens, the sheet would stay large over the fight.
void UI_Page_MapLogic_FightConditionBrief::OnBtn_Mininize() {
  if (UT_TimeManager::ProcessTime() < m_fStartShowTime + SECONDS_BEFORE_CLOSE) return;
  if (IsMaxmize() && !IsPlayAnimation()) m_kUISys->MiniMizeConditionBrief();
}

void UI_Page_MapLogic_FightConditionBrief::OnBtn_Maximize() {
  if (!IsMaxmize()) m_kUISys->MaxMizeConditionBrief();
}

void UI_Page_MapLogic_FightConditionBrief::OnBtn_GiveUp() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_DIALOG, "Retreat=Do you want give up?", nullptr, [] {
    LC_SceneManager::Instance()->NotifyGameEvent(LC_GameEvent(LC_GameEvent::ET_FIGHT_GIVEUP));
  });
}
