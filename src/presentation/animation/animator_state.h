// An animation of a visible. Two things run side by side: a clip of the visible's player, by itself in every frame, and
// the phase with its curves and events, only when the owner plays it (a unit does every 0.3 s).
//
// The first Play after a reset restarts the clip, also while its object is off. With the loop flag on it loops,
// otherwise its file decides.
#pragma once

#include "platform/ground/objects/reference.h"
#include "presentation/animation/animation_base.h"
#include "presentation/animation/animation_events.h"

namespace platform {
class ClipPlayer;
}

class RD_Animation_AnimatorState : public RD_WithAuthoredCurves<RD_AnimationBase> {
public:
  RD_Animation_AnimatorState() { m_eAnimationType = AT_ANIMATOR_STATE; }
  void Init(platform::SceneObject& kModelTransform) override;
  void ResetAnimationState() override;
  void ClearAnimationGfxWhenEnd() override;
  void Play(const RD_AnimationPlayConfig& kConfig) override;

  std::string m_kStateName;  // the clip
  std::vector<RD_AnimationData_1DCurve> m_kAnimationDataList_1D;
  std::vector<RD_Animation_Event_AttachGFX> m_kGfxEventList;
  std::vector<RD_Animation_Event_AttachAudio> m_kAudioEventList;
  BOOST_DESCRIBE_CLASS(RD_Animation_AnimatorState, (RD_AnimationBase),
                       (m_kStateName, m_kAnimationDataList_1D, m_kGfxEventList, m_kAudioEventList), (), ())

private:
  void _changePlaySpeed(float fPlaySpeed) override;
  void _beginRound();
  void _endRound(bool bLoop);
  void _playClip(bool bLoop);
  void _updateTranslate();
  void _updateScale();
  void _updateRotation();
  void _updateParameters();
  void _updateEvents();

  RD_Visible_Animator* m_kVisibleComponent = nullptr;  // which owns this
  platform::Ref<platform::ClipPlayer> m_kAnimatorComponent;
  RD_AnimationCurves m_kCurves;
  bool m_bClipStarted = false;
};
