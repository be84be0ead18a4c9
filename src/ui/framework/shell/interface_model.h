// A model that stands in the interface. It updates its visible itself, in every frame. The visible sits on a child, so
// that screens may place and turn the model.
#pragma once

#include "platform/ground/objects/component.h"
#include "presentation/models/animation_name.h"
#include "presentation/models/avatar.h"
#include "presentation/models/pooled_model.h"

class RD_Visible_Animator;

class UI_RDAnimator : public platform::Component {
public:
  void Init();  // as it was authored
  // From the beginning. Without a loop it holds its last moment, unless its clip loops by itself.
  void PlayAnimation(AnimationName eAnimationName, bool bLoop, float fPlaySpeed);
  void frame() override;

  platform::Ref<RD_Visible_Animator> m_kVisibleData;
  BOOST_DESCRIBE_CLASS(UI_RDAnimator, (platform::Component), (m_kVisibleData), (), ())
};

// A pooled model in a screen, which sets the name, creates it when it opens and destroys it when it closes. The model
// arrives some frames later, and updates itself.
class RD_Avatar_UIModel : public RD_Avatar_Base {
public:
  RD_VisibleBase* GetVisibleData() const override;
  void CreateVisibleData(LC_Helper::FactionType = LC_Helper::FT_FRIEND_LOCAL) override;  // of no side
  void DestoryVisibleData() override;

  std::string m_kVisibleResName;
  platform::Ref<platform::SceneObject> m_kVisibleRoot;
  platform::Ref<UI_RDAnimator> m_kUIModel;  // once it has arrived
  BOOST_DESCRIBE_CLASS(RD_Avatar_UIModel, (RD_Avatar_Base), (m_kVisibleResName, m_kVisibleRoot), (), ())

private:
  void _onLoad(platform::SceneObject* kModel);

  RD_PooledModel m_kModel;
};
