// The visible whose animations are clips of a player. Out of view it takes only forced requests and attaches nothing;
// to know of that, its object needs a drawable, usually a BoundsDrawable.
#pragma once

#include "presentation/animation/animator_state.h"
#include "presentation/models/visible.h"

class RD_Visible_Animator : public RD_VisibleBase {
public:
  bool InView() const override { return m_bInView; }
  void Init() override;
  bool HaveAnimation(AnimationName eName) const override { return GetAnimation(eName) != nullptr; }
  RD_AnimationBase* GetAnimation(AnimationName eName) const override { return m_kAnimationMap.Find(eName); }
  float GetAnimationLength(AnimationName eName) const override;
  void AddAnimation(const RD_AnimationBase&) override { RD_Helper::RefuseAuthoring(); }
  void RemoveAnimation(AnimationName) override { RD_Helper::RefuseAuthoring(); }
  void PlayAnimation(AnimationName eAnimationName, bool bForce) override;

  int AttachGfx(const RD_GfxManager::RD_GfxAttachedConfig& kConfig, RD_Gfx* kGfx = nullptr) override;
  void AttachSound(AD_AudioManager::AudioChannelType eChannelType, std::string_view kResName, float fVolume, int iLoop,
                   int iMaxPlayingCount);
  // The descendant of that name, for "root" the parent; failing that its own object.
  platform::SceneObject* GetDummyNode(std::string_view kName) override;
  platform::SceneObject* GetHeadNode() const override { return m_kDummyNode_Head; }

  void SetParameter_Float(std::string_view kParameter, float fValue);
  float GetParameter_Float(std::string_view kParameter) const;  // 0 when none was set
  platform::ClipPlayer* AnimatorComponent() const { return m_kAnimatorComponent; }

  void onSeen() override { m_bInView = true; }
  void onUnseen() override { m_bInView = false; }

  std::vector<RD_Animation_AnimatorState> m_kAnimationList_ActorState;
  platform::MayBeNone<platform::ClipPlayer> m_kAnimatorComponent;
  float m_fBaseScale = 1;  // times the scale curves
  BOOST_DESCRIBE_CLASS(RD_Visible_Animator, (RD_VisibleBase), (m_kAnimationList_ActorState, m_kAnimatorComponent), (),
                       ())

private:
  template<class T> using ByName = std::vector<std::pair<std::string, T>>;
  void _initAnimator();
  void _initHead();
  void _place(platform::SceneObject& kEffect, const RD_GfxManager::RD_GfxAttachedConfig& kConfig);

  ByName<platform::Ref<platform::SceneObject>> m_kDummyNode;
  ByName<float> m_kRunTimeParameterMap;
  platform::Ref<platform::SceneObject> m_kDummyNode_Head;
  bool m_bInView = false;
};
