// The base of every screen, page and part of the interface: a component on the root of its object.
//
// Overrides of OnShow call the base first and then set up their content. What they begin and take, _tidyUp ends and
// gives back. A pooled object comes back with whatever its fields held.
#pragma once

#include "platform/ground/description/element.h"
#include "platform/ground/objects/scene_object.h"
#include "presentation/models/animation_name.h"

class LC_GameEvent;

class UI_Base : public platform::Component, public platform::ContentChecked {
public:
  double StartShowTime() const { return m_fStartShowTime; }
  virtual bool IsVisible() const { return m_bIsVisible; }
  virtual bool IsPlayAnimation() const { return m_bIsPlayAnimation; }
  virtual void OnLoad();    // taken from the pool
  virtual void OnUnLoad();  // about to go back there
  virtual void OnShow();
  virtual void OnHide();
  virtual void OnUpdate(double /*fCurrenTime*/) {}  // each frame, also while hidden; registered screens only
  // Plays it after the delay and gives the time that it adds, so that callers can chain.
  virtual float PlayAnimation(AnimationName /*eAnimationName*/, float /*fDelay*/) { return 0; }
  void ForgetAnimation();  // no longer busy; what it has put off with CallLater does not come
  virtual void NotifyGameEvent(const LC_GameEvent&) {}
  void checkContent(const platform::TellFault& Tell) const override;  // a screen's handlers all have their controls

  BOOST_DESCRIBE_CLASS(UI_Base, (platform::Component), (StartShowTime, IsVisible, IsPlayAnimation, PlayAnimation), (),
                       ())

protected:
  // Ends motions, gives back cells and models. It comes before each hide and unload, so also twice.
  virtual void _tidyUp() {}

  double m_fStartShowTime = 0, m_fStartHideTime = 0;
  bool m_bIsVisible = false;
  bool m_bIsPlayAnimation = false;  // set by screens around their own animations
};
