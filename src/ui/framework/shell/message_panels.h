// The five panels of the message screen. A panel is visible exactly while its object is on, its fading out included.
// Toasts go by themselves three seconds after they were shown; the others wait for the player.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/motion/motion.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "playerdata/messages/message_manager.h"
#include "ui/framework/ui_base.h"

// The contract between the message screen and its panels: Init hides and resets, SetData fills and
// shows, and IsVisible tells whether a waiting message may come. Derived panels use _fadeIn and
// _fadeOut instead of switching the object themselves, because these also keep the show time and
// run Init at the end.
class UI_Com_Message_Base : public UI_Base {
public:
  using MessageEntry = LC_MessageManager::MessageEntry;
  // An override calls its parent's Init and then resets what it added. It runs at the start, after
  // each fade out, and when a dialog is answered or dropped, so it must bear being repeated.
  virtual void Init();  // hidden, with nothing to show
  // Each implementation also starts the show animation, so the caller has nothing more to do.
  virtual void SetData(const MessageEntry& kEntry) = 0;
  bool IsVisible() const override { return object().on(); }

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::WidgetRect> m_kRectTransform;  // what pops in
  BOOST_DESCRIBE_CLASS(UI_Com_Message_Base, (UI_Base), (m_kCanvasGroup, m_kRectTransform), (), ())
protected:
  platform::MotionRef _fadeIn(float fSeconds);   // from now on it is shown
  platform::MotionRef _fadeOut(float fSeconds);  // and then hidden
  float _secondsShown() const;
  static void _showIcon(platform::Picture& kIcon, const ContentVector& kContent);  // none: no icon
private:
  // Process time of the last _fadeIn, from which _secondsShown counts.
  double m_fShowTime = 0;
};

// Holds the timing that the toasts share. A derived toast supplies its content in SetData and its
// style in _look(), and hides without help as long as frame() runs.
class UI_Com_Message_Toast : public UI_Com_Message_Base {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(UI_Com_Message_Toast, (UI_Com_Message_Base), (), (), ())
protected:
  struct Look {
    // The fade time serves both ways, in and out. The pop time is used only for showing.
    float fFadeSeconds, fPopSeconds;
    const char* kSound;
    int iMaxPlayingCount;
  };
  // Asked anew at each PlayAnimation, so nothing is kept between calls.
  virtual Look _look() const = 0;

private:
  // True from the start of a fade out until the next show, also while the toast is hidden.
  bool m_bIsHiding = false;
};

class UI_Com_Message_InfoEntry : public UI_Com_Message_Toast {
public:
  void SetData(const MessageEntry& kEntry) override;
  platform::Ref<platform::Picture> m_kImage_MessageIcon;
  platform::Ref<platform::Label> m_kText_Content;
  BOOST_DESCRIBE_CLASS(UI_Com_Message_InfoEntry, (UI_Com_Message_Toast), (m_kImage_MessageIcon, m_kText_Content), (),
                       ())
protected:
  // In the order of Look: fade, pop, sound, and the count handed on to PlayEffectSound.
  Look _look() const override { return {0.3f, 0.5f, "UE_Tip_1", 1}; }
};

class UI_Com_Message_SystemEntry : public UI_Com_Message_Toast {
public:
  void SetData(const MessageEntry& kEntry) override;
  platform::Ref<platform::Label> m_kText_Content;
  BOOST_DESCRIBE_CLASS(UI_Com_Message_SystemEntry, (UI_Com_Message_Toast), (m_kText_Content), (), ())
protected:
  // Slower to fade and quicker to pop than the info toast, with the same sound.
  Look _look() const override { return {0.5f, 0.3f, "UE_Tip_1", 1}; }
};

// A toast by its timing, but the message screen does not let a second one replace it: each
// achievement waits until the one before has faded out.
class UI_Com_Message_Achivement_Complete : public UI_Com_Message_Toast {
public:
  void Init() override;
  void SetData(const MessageEntry& kEntry) override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  platform::Ref<platform::Picture> m_kImage_Back, m_kImage_Trophy;
  platform::Ref<platform::Label> m_kText_Name, m_kText_Desc;
  // Starts with the show and is stopped by Init, so it plays on during the fade out.
  platform::Ref<platform::Emitter> m_kGfx;
  BOOST_DESCRIBE_CLASS(UI_Com_Message_Achivement_Complete, (UI_Com_Message_Toast),
                       (m_kImage_Back, m_kImage_Trophy, m_kText_Name, m_kText_Desc, m_kGfx), (), ())
protected:
  Look _look() const override { return {0.5f, 0.5f, "UE_Tip_3", 3}; }
};

// "Title=Text", or a text alone.
class UI_Com_Message_DialogEntry : public UI_Com_Message_Base {
public:
  void Init() override;
  void SetData(const MessageEntry& kEntry) override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Cancel();
  void OnBtn_Confirm();

  // Switched off for a message without a title.
  platform::Ref<platform::WidgetRect> m_kRectTransform_Title;
  platform::Ref<platform::Picture> m_kImage_MessageIcon;
  platform::Ref<platform::Label> m_kText_Title, m_kText_Content;
  platform::Ref<platform::PushButton> m_kBtn_Cancel, m_kBtn_Confirm;
  BOOST_DESCRIBE_CLASS(UI_Com_Message_DialogEntry, (UI_Com_Message_Base),
                       (m_kRectTransform_Title, m_kImage_MessageIcon, m_kText_Title, m_kText_Content, m_kBtn_Cancel,
                        m_kBtn_Confirm, OnBtn_Cancel, OnBtn_Confirm),
                       (), ())
private:
  void _show(float fDelay);
  // Belongs to the dialog on show and is emptied by Init. It may be empty for a dialog that needs
  // no action.
  LC_MessageManager::MessageConfirm m_kCallBack_MessageConfirm;
};

// Has no frame() of its own, so no time limit ends it. It stays until OnBtn_Close, and later
// rewards wait in their queue meanwhile.
class UI_Com_Message_ImportantReward : public UI_Com_Message_Base {
public:
  void SetData(const MessageEntry& kEntry) override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Close();  // not within the first second

  platform::Ref<platform::WidgetRect> m_kRectTransform_BackGround, m_kRectTransform_Icon;
  platform::Ref<platform::Picture> m_kImage_Icon;
  platform::Ref<platform::Label> m_kText_Content;
  platform::Ref<platform::Emitter> m_kNativeGfx;
  BOOST_DESCRIBE_CLASS(UI_Com_Message_ImportantReward, (UI_Com_Message_Base),
                       (m_kRectTransform_BackGround, m_kRectTransform_Icon, m_kImage_Icon, m_kText_Content,
                        m_kNativeGfx, OnBtn_Close),
                       (), ())
private:
  void _show(float fDelay);
  // Set while the banner fades out, and cleared only by the next _show.
  bool m_bIsHiding = false;
};
