/*
 * Drives a pooled model shown in a screen. RD_Avatar_UIModel asks for the model by name, and when
 * it arrives _onLoad finds its UI_RDAnimator, initialises it and hangs the model under
 * m_kVisibleRoot. From then on UI_RDAnimator updates the visible in every frame and starts its
 * clips.
 */
#include "ui/framework/shell/interface_model.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/models/visible_animator.h"

using namespace platform;

PLATFORM_CLASS(UI_RDAnimator)
PLATFORM_CLASS(RD_Avatar_UIModel)

void UI_RDAnimator::Init() {
  if (!m_kVisibleData) return;
  m_kVisibleData->Init();
  m_kVisibleData->m_kAnimRotationCallBack = [this](Vec3 kAngles) {
    m_kVisibleData->object().setRotation(fromAngles(kAngles));
  };

  // The visible must know of the first clip too, or it would go on with the animation of the model's last use.
  ClipPlayer* kPlayer = m_kVisibleData->AnimatorComponent();
  if (!kPlayer) return;
  kPlayer->speed = 1;
  kPlayer->restart(kPlayer->firstState);
  // A first state whose name is no AnimationName has only the restart above.
  if (const auto eFirst = enumValue<AnimationName>(kPlayer->firstState)) PlayAnimation(*eFirst, false, 1);
}

void UI_RDAnimator::PlayAnimation(AnimationName eAnimationName, bool bLoop, float fPlaySpeed) {
  constexpr bool FORCED = true;
  if (!m_kVisibleData) return;
  m_kVisibleData->m_kAnimationPlayConfig = {.m_fPlaySpeed = fPlaySpeed, .m_bPlayLoop = bLoop};
  m_kVisibleData->PlayAnimation(eAnimationName, FORCED);
}

void UI_RDAnimator::frame() {
  if (m_kVisibleData) m_kVisibleData->UpdateRender();
}

// ---- From the pool

RD_VisibleBase* RD_Avatar_UIModel::GetVisibleData() const {
  return m_kUIModel ? m_kUIModel->m_kVisibleData.get() : nullptr;
}

void RD_Avatar_UIModel::CreateVisibleData(LC_Helper::FactionType) {
  // Lets go of an earlier model first, so that a second call does not keep two.
  DestoryVisibleData();
  m_kModel.Load(*this, m_kVisibleResName, [this](SceneObject* kModel) { _onLoad(kModel); });
}

void RD_Avatar_UIModel::_onLoad(SceneObject* kModel) {
  if (!kModel) return;
  m_kUIModel = kModel->find<UI_RDAnimator>();
  if (!m_kUIModel) {
    RD_Helper::LogErrorOnce("Can't Load UIModel ", m_kVisibleResName);
    // Without the component nothing here could animate the model, so it is given back rather than
    // shown.
    return m_kModel.Release();
  }
  m_kUIModel->Init();
  kModel->placeUnder(m_kVisibleRoot);
  RD_Helper::ResetTransformLocal(*kModel);
}

void RD_Avatar_UIModel::DestoryVisibleData() {
  // The reference goes first, so that GetVisibleData gives null once the model is released.
  m_kUIModel = nullptr;
  m_kModel.Release();
}
