// Something that a model does once when its owner is born or dies. The owner starts those of the fitting type.
#pragma once

#include "platform/ground/objects/scene_object.h"

class RD_VisibleBase;

class RD_VisibleEffectBase : public platform::Component {
public:
  enum EffectType : int { ET_BORN, ET_DEAD, ET_BEATTACK };
  BOOST_DESCRIBE_NESTED_ENUM(EffectType, ET_BORN, ET_DEAD, ET_BEATTACK)

  virtual void StartEffect(RD_VisibleBase* /*kVisibleData*/) {}  // the visible may be none

  EffectType m_eEffectType = ET_BORN;
  BOOST_DESCRIBE_CLASS(RD_VisibleEffectBase, (platform::Component), (m_eEffectType), (), ())
};

// For one second, at the visible's place.
class RD_VisibleEffect_PlayGfxOnce : public RD_VisibleEffectBase {
public:
  void StartEffect(RD_VisibleBase* kVisibleData) override;

  std::string m_kGfxResName;
  platform::Vec3 m_kGfxTranslate;
  float m_fGfxScale = 1;
  BOOST_DESCRIBE_CLASS(RD_VisibleEffect_PlayGfxOnce, (RD_VisibleEffectBase),
                       (m_kGfxResName, m_kGfxTranslate, m_fGfxScale), (), ())
};

// A node in both lists ends hidden.
class RD_VisibleEffect_ShowAndHideNode : public RD_VisibleEffectBase {
public:
  void StartEffect(RD_VisibleBase* kVisibleData) override;

  std::vector<platform::Ref<platform::SceneObject>> m_kShowNodes, m_kHideNodes;
  BOOST_DESCRIBE_CLASS(RD_VisibleEffect_ShowAndHideNode, (RD_VisibleEffectBase), (m_kShowNodes, m_kHideNodes), (), ())
};
