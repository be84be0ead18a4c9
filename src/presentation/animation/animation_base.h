// An animation is one named, timed piece of what a visible or an effect does. Its phase runs from 0 to 1 on the process
// clock, and only when its owner plays it.
//
// The owner calls Init once for each use of the model, ResetAnimationState when the animation becomes the current one,
// Play at each of its updates, and ClearAnimationGfxWhenEnd when another one takes its place.
#pragma once

#include "presentation/animation/animation_curves.h"
#include "presentation/models/animation_name.h"

namespace platform {
class SceneObject;
}

// How its owner plays the current animation.
struct RD_AnimationPlayConfig {
  void ReUse() { *this = {}; }

  float m_fPlaySpeed = 1;
  bool m_bPlayLoop = false;
  platform::Vec3 m_kTranslateScale{1, 1, 1};
};

class RD_AnimationBase : public RD_AnimationDataComposite {
public:
  enum AnimationType : int { AT_ANIMATION_CLIP, AT_ANIMATOR_STATE, AT_GFX_CONTROL, AT_MAX_COUNT };
  BOOST_DESCRIBE_NESTED_ENUM(AnimationType, AT_ANIMATION_CLIP, AT_ANIMATOR_STATE, AT_GFX_CONTROL, AT_MAX_COUNT)

  virtual void Init(platform::SceneObject& kModelTransform);
  virtual void ResetAnimationState();
  virtual void ClearAnimationGfxWhenEnd() {}
  virtual void Play(const RD_AnimationPlayConfig& kConfig);

  float GetPhase() const { return m_fPhase; }
  float GetPlaySpeed() const { return m_fPlaySpeed; }
  void SetPhase(float fPhase);  // for authoring: refused

  AnimationType m_eAnimationType = AT_MAX_COUNT;
  AnimationName m_eAnimationName = AnimationName::MAX_COUNT;
  float m_fAnimationLength = 0;  // seconds
  BOOST_DESCRIBE_CLASS(RD_AnimationBase, (), (m_eAnimationName, m_fAnimationLength), (), ())

protected:
  virtual void _changePlaySpeed(float fPlaySpeed) { m_fPlaySpeed = fPlaySpeed; }
  float UpdateTimeLine();  // moves the phase, also beyond 1; gives the seconds since the last time

  float m_fPhase = 0;
  float m_fPlaySpeed = 0;

private:
  float m_fInvLifeTime = 0;
  double m_fLastPlayTime = 0;  // 0: not started
};

// The animations that an owner can play, by name. It points into the owner's authored list.
class RD_AnimationMap {
public:
  // Initialises each animation. Of two with one name the first holds, and the complaint is logged with the name.
  template<class Animation>
  void Fill(std::vector<Animation>& kList, platform::SceneObject& kOwner, std::string_view kComplaint) {
    m_kEntries.clear();
    for (Animation& kAnimation : kList) _add(kAnimation, kOwner, kComplaint);
  }
  RD_AnimationBase* Find(AnimationName eName) const {
    for (const auto& [eEntryName, kAnimation] : m_kEntries)
      if (eEntryName == eName) return kAnimation;
    return nullptr;
  }
  int Count() const { return static_cast<int>(m_kEntries.size()); }

private:
  void _add(RD_AnimationBase& kAnimation, platform::SceneObject& kOwner, std::string_view kComplaint);

  std::vector<std::pair<AnimationName, RD_AnimationBase*>> m_kEntries;
};
