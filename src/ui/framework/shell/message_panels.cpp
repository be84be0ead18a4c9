/*
 * Fills the message panels and runs their way in and out. SetData writes the content and ends in
 * PlayAnimation with UI_SHOW, which switches the object on and notes the time through _fadeIn.
 * Hiding goes through _fadeOut, whose end calls Init, so a panel counts as visible until its fade
 * is over. Toasts start that hiding from frame(), the banner from its close button, and the
 * dialog's buttons call Init directly.
 */
#include "ui/framework/shell/message_panels.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/time_manager.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Message_Base)
PLATFORM_CLASS(UI_Com_Message_Toast)
PLATFORM_CLASS(UI_Com_Message_InfoEntry)
PLATFORM_CLASS(UI_Com_Message_SystemEntry)
PLATFORM_CLASS(UI_Com_Message_Achivement_Complete)
PLATFORM_CLASS(UI_Com_Message_DialogEntry)
PLATFORM_CLASS(UI_Com_Message_ImportantReward)

namespace {

constexpr float TOAST_SECONDS = 3, SECONDS_BEFORE_CLOSE = 1;

}  // namespace

// ---- What they share

void UI_Com_Message_Base::Init() {
  // A fade still running would go on changing the group after the panel was reset.
  killMotions(*m_kCanvasGroup);
  UI_Helper::SetActive(this, false);
}

MotionRef UI_Com_Message_Base::_fadeIn(float fSeconds) {
  UI_Helper::SetActive(this, true);
  // Taken at the call, so the seconds shown include the fade in and any delay given to the
  // motions.
  m_fShowTime = UT_TimeManager::ProcessTime();
  return FadeIn(*m_kCanvasGroup, fSeconds);
}

MotionRef UI_Com_Message_Base::_fadeOut(float fSeconds) {
  // Init is virtual: when the fade ends, the achievement panel also stops its effect, and the
  // dialog also drops its callback and its lock.
  return FadeOut(*m_kCanvasGroup, fSeconds).whenDone([this] { Init(); });
}

float UI_Com_Message_Base::_secondsShown() const { return UT_TimeManager::ProcessTime() - m_fShowTime; }

void UI_Com_Message_Base::_showIcon(Picture& kIcon, const ContentVector& kContent) {
  UI_Helper::SetActive(kIcon, kContent != nullptr);
  if (kContent) kIcon.sprite = UI_Helper::GetVecTypeIcon(kContent);
}

// ---- Toasts

float UI_Com_Message_Toast::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  const Look kLook = _look();
  if (eAnimationName == AnimationName::UI_SHOW) {
    // If this stayed true after an earlier hide, frame() would never send the toast away again.
    m_bIsHiding = false;
    _fadeIn(kLook.fFadeSeconds);
    PlayEffectSound(kLook.kSound, kLook.iMaxPlayingCount);
    // The delay holds back only this pop. The fade and the sound begin at once.
    UI_Helper::Tween_ScaleAnim_Default(m_kRectTransform, false, kLook.fPopSeconds, fDelay);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    // Keeps frame() from starting a new fade in each frame while this one runs.
    m_bIsHiding = true;
    _fadeOut(kLook.fFadeSeconds);
  }
  return 0;
}

void UI_Com_Message_Toast::frame() {
  // The time counts from the last show, so a message that replaces another gets its full three
  // seconds. With a fade of 0.3 seconds an info toast is gone after about 3.3.
  if (!m_bIsHiding && _secondsShown() > TOAST_SECONDS) PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Com_Message_InfoEntry::SetData(const MessageEntry& kEntry) {
  m_kText_Content->text = kEntry.m_kMessageContent;
  _showIcon(*m_kImage_MessageIcon, kEntry.m_kMessageAppendContent);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Com_Message_SystemEntry::SetData(const MessageEntry& kEntry) {
  m_kText_Content->text = kEntry.m_kMessageContent;
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Com_Message_Achivement_Complete::Init() {
  UI_Com_Message_Toast::Init();
  m_kGfx->stop();
}

void UI_Com_Message_Achivement_Complete::SetData(const MessageEntry& kEntry) {
  // The achievement's id travels in the x of the appended content. Without content it is 0.
  const int iAchivementID = kEntry.m_kMessageAppendContent ? kEntry.m_kMessageAppendContent->x() : 0;
  if (const auto* kRow = Tables().m_kCSVAchivementConfig.GetEntryPtr(iAchivementID)) {
    m_kImage_Back->color = UT_ColorPlatte::Instance()->GetRankColor(kRow->_iRank);
    m_kImage_Trophy->sprite = UI_Helper::GetAchivementTrophyIcon(kRow->_iQuality);
    m_kText_Name->text = kRow->_kName;
    m_kText_Desc->text = kRow->_kDescript;
  } else {
    GS_Debug::LogError("Can't find achivement config ", iAchivementID);
  }
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_Message_Achivement_Complete::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  UI_Com_Message_Toast::PlayAnimation(eAnimationName, fDelay);
  // Played after the toast's part, which has switched the object on by then.
  if (eAnimationName == AnimationName::UI_SHOW) m_kGfx->play();
  return 0;
}

// ---- The dialog

void UI_Com_Message_DialogEntry::Init() {
  UI_Com_Message_Base::Init();
  // PlayAnimation refuses everything while this is set. Cancelling during the opening ends here
  // too, and without the reset the next dialog could not be shown.
  m_bIsPlayAnimation = false;
  m_kCallBack_MessageConfirm = nullptr;
}

void UI_Com_Message_DialogEntry::SetData(const MessageEntry& kEntry) {
  m_kCallBack_MessageConfirm = kEntry.m_kCallBack_MessageConfirm;
  // "Leave=Go back to the map?" gives the title "Leave" and the text after the sign. A message
  // without the sign is shown whole, and the title's node is switched off.
  const auto kPieces = UT_Helper::ParseStringList(kEntry.m_kMessageContent, '=');
  const bool bTitled = kPieces.size() > 1;
  UI_Helper::SetActive(m_kRectTransform_Title, bTitled);
  m_kText_Title->text = bTitled ? kPieces[0] : "";
  m_kText_Content->text = bTitled ? kPieces[1] : kEntry.m_kMessageContent;
  _showIcon(*m_kImage_MessageIcon, kEntry.m_kMessageAppendContent);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_Message_DialogEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // A show or hide that is asked for during another one is dropped, not queued.
  if (m_bIsPlayAnimation) return 0;
  if (eAnimationName == AnimationName::UI_SHOW) {
    _show(fDelay);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    m_bIsPlayAnimation = true;
    UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_HIDE_1);
    _fadeOut(0.5f);
  }
  return 0;
}

void UI_Com_Message_DialogEntry::_show(float fDelay) {
  m_bIsPlayAnimation = true;
  // Tied to the start of the motion, so that the sound waits for the delay as well.
  _fadeIn(0.5f).delay(fDelay).whenStarted([] { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1); });
  // Older motions are ended before the start position is set, or they would move the panel away
  // from it.
  killMotions(*m_kRectTransform);
  m_kRectTransform->place = {0, -60, 0};
  placeAxisTo(*m_kRectTransform, Axis::Y, 0, 0.1f).delay(fDelay).ease(Ease::OutSine);
  killMotions(*m_kRectTransform_Title);
  m_kRectTransform_Title->object().setScale({});
  // With no delay the fade takes the first 0.5 seconds, then the title and the cancel button
  // start, and the confirm button follows at 0.6.
  scaleTo(*m_kRectTransform_Title, 1, 0.1f).delay(fDelay + 0.5f).ease(Ease::OutBack);
  UI_Helper::Tween_ScaleYAnim_Default(m_kBtn_Cancel, false, 0.3f, fDelay + 0.5f);
  // The confirm button starts last, so the end of its tween is what releases the lock.
  UI_Helper::Tween_ScaleYAnim_Default(m_kBtn_Confirm, false, 0.3f, fDelay + 0.6f).whenDone([this] {
    m_bIsPlayAnimation = false;
  });
}

void UI_Com_Message_DialogEntry::OnBtn_Cancel() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  // Closes at once, without a fade, and so works even while the dialog is still opening.
  Init();
}

void UI_Com_Message_DialogEntry::OnBtn_Confirm() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  // The callback is copied before the call, because it may itself lead to Init, which empties the
  // member. A dialog without a callback just closes. Init comes afterwards, so a new dialog that
  // the callback pushes waits in the queue until this panel is free.
  if (const auto kConfirm = m_kCallBack_MessageConfirm) kConfirm();
  Init();
}

// ---- The banner of an important reward

void UI_Com_Message_ImportantReward::SetData(const MessageEntry& kEntry) {
  m_kText_Content->text = kEntry.m_kMessageContent;
  const ContentVector& kContent = kEntry.m_kMessageAppendContent;
  _showIcon(*m_kImage_Icon, kContent);
  // Only a game screen's icon is tinted. Any other content gets the default colour, so that the
  // tint of an earlier banner does not remain.
  m_kImage_Icon->color = kContent && KindOf(kContent) == VT_UI_SYSTEM
                           ? UT_ColorPlatte::Instance()->GetUISystemColor(TypeOf(kContent))
                           : Color{};
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_Message_ImportantReward::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    _show(fDelay);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    m_bIsHiding = true;
    _fadeOut(0.5f);
    m_kNativeGfx->stop();
  }
  return 0;
}

void UI_Com_Message_ImportantReward::_show(float fDelay) {
  m_bIsHiding = false;
  _fadeIn(0.5f);
  PlayEffectSound("UE_Tip_3", 1);
  // Puts the part at its start position right away, so it waits there during its delay instead of
  // showing at its old place.
  const auto Fly = [=](WidgetRect& kRect, float fFrom, float fTo, float fSeconds, float fWait, Ease eEase) {
    killMotions(kRect);
    kRect.place = {0, fFrom, 0};
    placeAxisTo(kRect, Axis::Y, fTo, fSeconds).delay(fDelay + fWait).ease(eEase);
  };
  Fly(*m_kRectTransform_BackGround, 600, 170, 0.2f, 0.3f, Ease::OutCubic);
  // The text comes last: it starts at 0.7 seconds and lands at 1.0, after the background at 0.3
  // and the icon at 0.5.
  Fly(*rectOf(m_kText_Content->object()), -2000, -125, 0.3f, 0.7f, Ease::OutSine);
  killMotions(*m_kRectTransform_Icon);
  m_kRectTransform_Icon->object().setScale({});
  scaleTo(*m_kRectTransform_Icon, 1, 0.2f).delay(fDelay + 0.5f).ease(Ease::OutBack);
  UI_Helper::Tween_TextAnim_Shine(*m_kText_Content, 3, 0.05f, 0.2f);
  // Stopped first, so that the effect starts anew.
  m_kNativeGfx->stop();
  m_kNativeGfx->play();
}

void UI_Com_Message_ImportantReward::OnBtn_Close() {
  // Without a delay, the first second is just the time until the text has landed. A press during
  // the fade out is ignored, so it can't start the fade again.
  if (!m_bIsHiding && _secondsShown() >= SECONDS_BEFORE_CLOSE) PlayAnimation(AnimationName::UI_HIDE, 0);
}
