// A visual effect: the root of a template whose children carry layers. Layers have windows on the effect's time line;
// each named animation covers a stretch of that line and plays the layers that fall into it.
//
// A pooled effect comes from RD_Helper::AllocGfx and is handed to the registry, which plays it. One that is part of
// another template is driven by its owner: Init and Active, PlayAnimation at each update, Deactive in the end.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "presentation/animation/animation_base.h"
#include "presentation/animation/animation_events.h"
#include "presentation/effects/gfx_layer.h"

#include <span>

class RD_Animation_GfxControl : public RD_AnimationBase {
public:
  RD_Animation_GfxControl() { m_eAnimationType = AT_GFX_CONTROL; }
  void Init(platform::SceneObject& kModelTransform) override;
  void ResetAnimationState() override;  // switches its layers on, and all others off
  void Play(const RD_AnimationPlayConfig& kConfig) override;

  float m_fAnimationStartTime = 0;                                // on the effect's time line
  bool m_bAnimationLoop = false;                                  // not read: the play options say whether it loops
  std::vector<RD_Animation_Event_AttachAudio> m_kAudioEventList;  // never fired
  BOOST_DESCRIBE_CLASS(RD_Animation_GfxControl, (RD_AnimationBase),
                       (m_fAnimationStartTime, m_bAnimationLoop, m_kAudioEventList), (), ())

private:
  RD_Gfx* m_kGfxComponent = nullptr;  // which owns this
};

class RD_Gfx : public platform::Component {
public:
  enum GfxState : int { GS_INACTIVE, GS_ACTIVE };

  void Init();  // before each use
  void Active();
  void Deactive();
  void PlayAnimation(AnimationName eAnimationName, bool bForce = false);  // one step; the force changes nothing

  bool HaveAnimation(AnimationName eAnimationName) const { return GetAnimation(eAnimationName) != nullptr; }
  RD_AnimationBase* GetAnimation(AnimationName eAnimationName) const { return m_kAnimationMap.Find(eAnimationName); }
  GfxState State() const { return m_eGfxState; }
  AnimationName GetCurrentAnimationName() const { return m_eCurrentAnimationName; }

  // The ends of a link, in the world. Dummies beyond the list take its last place.
  void SetLinkDummyTransformData(std::span<const platform::Vec3> kPositions);
  void SetLinkDummyTransformData(std::string_view kDummyNodeName, platform::Vec3 kPosition);

  static bool IsLayerInTimeDuring(const RD_GfxLayerBase& kLayer, float fDuringStart, float fDuringEnd);

  // For authoring: refused.
  void AddAnimation(const RD_AnimationBase& kAnimation);
  void RemoveAnimation(AnimationName eAnimationName);
  std::vector<RD_GfxLayerBase*> GetAnimationActiveLayers(AnimationName eAnimationName) const;
  void SnapShot(float fSnapTime);

  std::vector<RD_Animation_GfxControl> m_kAnimationList;
  std::vector<platform::Ref<RD_GfxLayerBase>> m_kGfxLayers;
  std::vector<platform::Ref<platform::SceneObject>> m_kLinkDummys;
  RD_AnimationPlayConfig m_kAnimationPlayConfig;
  BOOST_DESCRIBE_CLASS(RD_Gfx, (platform::Component), (m_kAnimationList, m_kGfxLayers, m_kLinkDummys), (), ())

private:
  GfxState m_eGfxState = GS_INACTIVE;
  RD_AnimationMap m_kAnimationMap;
  AnimationName m_eCurrentAnimationName = AnimationName::NONE;
};
