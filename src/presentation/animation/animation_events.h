// What an animation sets off as its time passes: effects and sounds. An event fires once and is armed again when its
// animation begins anew. Times are seconds from the animation's start.
#pragma once

#include "presentation/animation/animation_curves.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/complaints.h"
#include "presentation/effects/gfx_manager.h"

class RD_Visible_Animator;

// For those who carry curves: these are changed in their files, never by the running game.
template<class Base> class RD_WithAuthoredCurves : public Base {
public:
  bool HaveAnimationData(std::string_view) const override {
    RD_Helper::RefuseAuthoring();
    return false;
  }
  RD_AnimationDataBase* GetAnimationData(std::string_view) override {
    RD_Helper::RefuseAuthoring();
    return nullptr;
  }
  void AddAnimationData(const RD_AnimationDataBase&) override { RD_Helper::RefuseAuthoring(); }
  void RemoveAnimationData(std::string_view) override { RD_Helper::RefuseAuthoring(); }
};

class RD_Animation_Event_Base : public RD_AnimationDataComposite {
public:
  virtual void Init() {}

  bool m_bIsTrigger = false;  // fired since it was last armed
  int m_iEventID = 0;
  float m_fTriggerStartTime = 0;
  float m_fTriggerLength = 1;
  BOOST_DESCRIBE_CLASS(RD_Animation_Event_Base, (), (m_iEventID, m_fTriggerStartTime, m_fTriggerLength), (), ())
};

// Fires only if the animation is played inside its window; a length of 0 keeps the window open to the end. The curves
// run over the window and give the effect's pose, which a bound effect goes on following.
class RD_Animation_Event_AttachGFX : public RD_WithAuthoredCurves<RD_Animation_Event_Base> {
public:
  void Init() override { m_kCurves.Sort(m_kAnimationDataList_1D); }
  void Update(float fTime, float fAnimationLength, RD_Visible_Animator& kVisible);
  void SetPlaySpeed(float fAnimationSpeed);
  void RemoveGfx();

  RD_GfxManager::RD_GfxAttachedConfig m_kAttachedConfig;
  std::vector<RD_AnimationData_1DCurve> m_kAnimationDataList_1D;
  bool m_bClearWhenAnimationEnd = false;
  int m_iGfxID = 0;  // of the fired effect in the registry; 0: none
  BOOST_DESCRIBE_CLASS(RD_Animation_Event_AttachGFX, (RD_Animation_Event_Base),
                       (m_kAttachedConfig, m_kAnimationDataList_1D, m_bClearWhenAnimationEnd), (), ())

private:
  RD_GfxManager::RD_GFXRegisterData* _firedGfx() const;

  RD_AnimationCurves m_kCurves;
};

// Plays one of its sounds, drawn at random.
class RD_Animation_Event_AttachAudio : public RD_Animation_Event_Base {
public:
  void Update(float fTime, RD_Visible_Animator& kVisible);

  std::vector<std::string> m_kAudioResNameList;
  AD_AudioManager::AudioChannelType m_eAudioChannelType = AD_AudioManager::ACT_SFX;
  bool m_bBind = false;
  int m_iMaxPlayingCount = 3;
  float m_fVolume = 1;
  int m_iLoopCount = 1;
  BOOST_DESCRIBE_CLASS(RD_Animation_Event_AttachAudio, (RD_Animation_Event_Base),
                       (m_kAudioResNameList, m_eAudioChannelType, m_bBind, m_iMaxPlayingCount, m_fVolume, m_iLoopCount),
                       (), ())
};
