/*
 * Announces a formula on one of two cards inside a pop-up that fades in. OnShow hides both cards
 * and starts the fade; Init then picks the card by the formula's type, fills it and starts its
 * entry, and a further Init swaps cards without a new fade. The card's entry is a set of motions
 * started together with different delays, so their order lies in the numbers and not in the calls.
 */
#include "ui/meta/unitpack/reward_formula.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_RewardFormula)
PLATFORM_CLASS(UI_Sys_RewardFormula)

namespace {

constexpr float FADE_SECONDS = 1, STAYS_SECONDS = 2;
constexpr float SPIN_SECONDS = 0.5f, SLAP_SECONDS = 0.1f;
constexpr UI_CellPop RACE_POP{PopKind::Upright, 0.3f};

}  // namespace

// ---- A card

void UI_Page_RewardFormula::Show() { UI_Helper::SetActive(m_kUINode, true); }

void UI_Page_RewardFormula::Hide() {
  EndMotionsAndFades(this);
  // Ends the shine that _initUI starts on the tip.
  UI_Helper::Tween_TextAnim_Shine_Stop(*m_kTip);
  UI_Helper::SetActive(m_kUINode, false);
}

void UI_Page_RewardFormula::SetData(const CF_FormulaConfig::DataEntry& kFormula) {
  _initUI(kFormula);
  // The card waits as long as the pop-up takes to fade in, so that its spin isn't lost while the
  // pop-up is still faint.
  PlayAnimation(AnimationName::UI_SHOW, FADE_SECONDS);
}

void UI_Page_RewardFormula::_initUI(const CF_FormulaConfig::DataEntry& kFormula) {
  // An item's race is its element; a unit has that of the circle which evolves it.
  int iElement = kFormula._iFormulaRaceType;
  if (kFormula._iFormulaType == LC_Asset_Formula::FT_UNIT) {
    const auto* kCircle =
      Tables().m_kCSVItemConfig.NeedEntry(kFormula._iMagicCircleItemTypeID, "Can't find item config ");
    if (!kCircle) return;
    iElement = kCircle->_iRaceType;
  }
  m_kImage_MagicCircle->sprite = UI_Helper::GetMagicCirlceIcon(iElement);
  UI_Helper::Tween_TextAnim_Shine(*m_kTip, 3, 0.05f, 0.2f);
  m_kNode_Formula->Show(kFormula);
  // Has to follow Show, which fills the body that is concealed here.
  if (!Player().m_kAsset_Formula.IsDiscoverFormula(kFormula._iID)) m_kNode_Formula->Conceal();
}

float UI_Page_RewardFormula::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  // With the delay of 1 second from SetData, the body spins from 1.0 to 1.5, the race plate pops
  // from 1.5 to 1.8, and the sticker flies from 1.6 to 1.7, when the tip appears.
  _spinIn(fDelay);
  RACE_POP.Show(m_kNode_Formula->m_kImage_RaceBack, fDelay + SPIN_SECONDS);
  _slapSticker(fDelay + 0.6f);
  return 0;
}

void UI_Page_RewardFormula::_spinIn(float fDelay) {
  // Whole turns end at the angle where they began, so the card comes to rest upright.
  constexpr Vec3 kTwoTurns{0, 0, -720};
  SceneObject& kBody = m_kNode_Formula->object();
  // A new formula may arrive in mid-spin, so scale and angle start afresh. Scale 0 also keeps the
  // body unseen during the delay.
  killMotions(kBody);
  kBody.setScale({0, 0, 0});
  kBody.setRotation({});
  scaleTo(kBody, 1, SPIN_SECONDS).delay(fDelay).ease(Ease::OutBack);
  turnTo(kBody, kTwoTurns, SPIN_SECONDS).delay(fDelay).ease(Ease::OutSine);
}

// The tip shows when the sticker has landed.
void UI_Page_RewardFormula::_slapSticker(float fDelay) {
  constexpr Vec3 kInHand{278.7f, 29, 0}, kInHandScale{1.3f, 1.3f, 1.3f};
  constexpr Vec2 kOnCard{203.5f, -37};
  WidgetRect& kSticker = *m_kRectTransform_StickTap;
  UI_Helper::SetActive(m_kTip, false);
  // Hidden until its motion starts; otherwise it would hang beside the card, enlarged, for the
  // whole delay.
  UI_Helper::SetActive(kSticker, false);
  killMotions(kSticker);
  kSticker.place = kInHand;
  kSticker.object().setScale(kInHandScale);
  scaleTo(kSticker, 1, SLAP_SECONDS).delay(fDelay);
  MotionRef kSlap = placeTo(kSticker, kOnCard, SLAP_SECONDS).delay(fDelay);
  // The capture refers to the widget itself and not to a local copy, so it still holds after this
  // function has returned.
  kSlap.whenStarted([&kSticker] { UI_Helper::SetActive(kSticker, true); });
  kSlap.whenDone([this] { UI_Helper::SetActive(m_kTip, true); });
}

// ---- The pop-up

void UI_Sys_RewardFormula::OnShow() {
  UI_Base::OnShow();
  _tidyUp();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_RewardFormula::_tidyUp() { _hidePages(); }

void UI_Sys_RewardFormula::_hidePages() {
  m_kPage_Item->Hide();
  m_kPage_Unit->Hide();
}

void UI_Sys_RewardFormula::Init(int iFormualID) {
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iFormualID, "Can't find formula config ");
  if (!kFormula) return;
  const int iType = kFormula->_iFormulaType;
  // Tested before the pages are hidden, so an unknown ID or another type leaves the card on show
  // untouched.
  if (iType != LC_Asset_Formula::FT_UNIT && iType != LC_Asset_Formula::FT_ITEM) return;
  _hidePages();
  UI_Page_RewardFormula& kCard = iType == LC_Asset_Formula::FT_UNIT ? *m_kPage_Unit : *m_kPage_Item;
  kCard.Show();
  kCard.SetData(*kFormula);
}

float UI_Sys_RewardFormula::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) FadeIn(*m_kCanvasGroup, FADE_SECONDS).delay(fDelay);
  if (eAnimationName == AnimationName::UI_HIDE) UI_Manager::Instance()->HideUISystem(UI_SYSTEM_REWARD_FORMULA, false);
  return 0;
}

void UI_Sys_RewardFormula::OnBtn_Close() {
  // For a pop-up shown at 10.0 seconds, a tap at 11.5 does nothing and one at 12.0 closes it.
  if (gameTime() >= m_fStartShowTime + STAYS_SECONDS) PlayAnimation(AnimationName::UI_HIDE, 0);
}
