// What the state machines of talks can do besides the actions that every graph knows. Settings are written in the
// template; "$Name" is a variable of the graph.
#include "core/pools/async_load_manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "presentation/render_helper.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/shell/talk.h"

using namespace platform;

namespace {

// ---- Talk control: of the screen that carries the graph, unless another object is named

class TalkAction : public GraphAction {
public:
  // May be none; the search for the screen then starts from the object that carries the graph.
  Ref<SceneObject> target;
  BOOST_DESCRIBE_CLASS(TalkAction, (GraphAction), (target), (), ())
protected:
  // Null when no talk screen is found above the starting object; the actions then finish without
  // doing anything.
  UI_Sys_Talk* Talk() const { return (target ? *target : graph().object()).findAbove<UI_Sys_Talk>(); }
};

class PM_UISys_Talk_TalkBubble_Prepare : public TalkAction {
public:
  int talkID = 0;
  void update() override {
    // Finished before the call, since TalkBubble_Prepare sends the machine an event that may take
    // it out of this very state. Unlike the other talk actions this one works in update, so the
    // event is not sent while the state is still being entered.
    finish();
    if (UI_Sys_Talk* kTalk = Talk()) kTalk->TalkBubble_Prepare(talkID);
  }
  BOOST_DESCRIBE_CLASS(PM_UISys_Talk_TalkBubble_Prepare, (TalkAction), (talkID), (), ())
};

class PM_UISys_Talk_TalkBubble : public TalkAction {
public:
  int talkID = 0;
  void entered() override {
    finish();
    UI_Sys_Talk* kTalk = Talk();
    if (!kTalk) return;
    if (talkID < 1) kTalk->SendEventToCurrentFSM("FastEndTalk");
    else kTalk->TalkBubble(talkID);
  }
  BOOST_DESCRIBE_CLASS(PM_UISys_Talk_TalkBubble, (TalkAction), (talkID), (), ())
};

class PM_UISys_Talk_HideAllBubble : public TalkAction {
public:
  void entered() override {
    finish();
    if (UI_Sys_Talk* kTalk = Talk()) kTalk->HideAllBubble();
  }
  BOOST_DESCRIBE_CLASS(PM_UISys_Talk_HideAllBubble, (TalkAction), (), (), ())
};

class PM_UISys_Talk_EndTalk : public TalkAction {
public:
  void entered() override {
    // TalkEnd can leave the screen within the call, when a delegate is set, and that deactivates
    // this machine. So the action is finished first and touches nothing of its own afterwards.
    finish();
    if (UI_Sys_Talk* kTalk = Talk()) kTalk->TalkEnd();
  }
  BOOST_DESCRIBE_CLASS(PM_UISys_Talk_EndTalk, (TalkAction), (), (), ())
};

// ---- Models in the interface

class PM_UIRDAnimator_Alloc : public GraphAction {
public:
  std::string m_kResName;
  Ref<SceneObject> m_kParentTransform;
  std::string m_kUIRDAnimator;  // the graph's variable that receives the model; may be none

  // Loading is asynchronous, and the action lasts until _onLoaded has the model in place. States
  // that need the model can therefore wait for this action to finish.
  void entered() override {
    if (!m_kResName.empty())
      m_iAsyncLoadTaskID = UT_AsyncLoadManager::Instance()->Enqueue(PT_MODEL, m_kResName, nullptr,
                                                                    [this](SceneObject* kModel) { _onLoaded(kModel); });
  }
  // The queued callback holds a bare this, so the task is withdrawn when the state is left;
  // otherwise a late model would be delivered to an action no longer running. The ID may also be
  // 0, or that of a task already done.
  void left() override { UT_AsyncLoadManager::Instance()->Dequeue(m_iAsyncLoadTaskID); }
  BOOST_DESCRIBE_CLASS(PM_UIRDAnimator_Alloc, (GraphAction), (m_kResName, m_kParentTransform, m_kUIRDAnimator), (), ())

private:
  void _onLoaded(SceneObject* kModel) {
    UI_RDAnimator* kAnimator = kModel ? kModel->find<UI_RDAnimator>() : nullptr;
    // A model without a UI_RDAnimator is of no use here and goes straight back to the pool, as
    // nothing else would hold it.
    if (!kAnimator) {
      if (kModel) UT_PrefabPoolManager::Instance()->Dealloc(PT_MODEL, kModel);
      return logMessage(LogKind::error, "Can't Alloc UI RDAnimator " + m_kResName);  // also while logging is off
    }
    kModel->placeUnder(m_kParentTransform);
    // Reset after the new parent is set, so that the local transform is relative to that parent.
    RD_Helper::ResetTransformLocal(*kModel);
    kAnimator->Init();
    // The variable is filled before finish(), so whatever follows in the graph finds the model
    // there.
    if (!m_kUIRDAnimator.empty()) graph().setObject(m_kUIRDAnimator, kModel);
    finish();
  }
  int m_iAsyncLoadTaskID = 0;
};

// Gives a model back to the pool in mid-talk, usually one that PM_UIRDAnimator_Alloc stored in a
// variable. An empty reference is passed over.
class PM_UIRDAnimator_Dealloc : public GraphAction {
public:
  Ref<SceneObject> m_kUIRDAnimator;
  void entered() override {
    finish();
    if (m_kUIRDAnimator) UT_PrefabPoolManager::Instance()->Dealloc(PT_MODEL, m_kUIRDAnimator);
  }
  BOOST_DESCRIBE_CLASS(PM_UIRDAnimator_Dealloc, (GraphAction), (m_kUIRDAnimator), (), ())
};

// The animation itself goes on after the action has finished.
class PM_PlayAnim_UIRDAnimator : public GraphAction {
public:
  Ref<SceneObject> m_kUIRDAnimator;
  AnimationName m_eAnimationName = AnimationName::NONE;
  bool m_bLoop = false;
  float m_fPlayTime = 0;  // seconds that the action lasts
  float m_fPlaySpeed = 1;

  void entered() override {
    m_fStartPlayTime = UT_TimeManager::ProcessTime();
    if (UI_RDAnimator* kAnimator = m_kUIRDAnimator ? m_kUIRDAnimator->find<UI_RDAnimator>() : nullptr)
      kAnimator->PlayAnimation(m_eAnimationName, m_bLoop, m_fPlaySpeed);
    // With no play time the graph moves on at once. Otherwise update holds it: entered at 10.0
    // with a play time of 2, the action finishes at the first update after 12.0. The wait is the
    // same if no animator was found.
    if (m_fPlayTime <= 0) finish();
  }
  void update() override {
    if (UT_TimeManager::ProcessTime() > m_fStartPlayTime + m_fPlayTime) finish();
  }
  BOOST_DESCRIBE_CLASS(PM_PlayAnim_UIRDAnimator, (GraphAction),
                       (m_kUIRDAnimator, m_eAnimationName, m_bLoop, m_fPlayTime, m_fPlaySpeed), (), ())
private:
  double m_fStartPlayTime = 0;
};

class PM_PlayAnim_UIRDAnimator_ByString : public PM_PlayAnim_UIRDAnimator {
public:
  std::string m_kAnimationName;
  void entered() override {
    // The name is translated on each entry, before the base class plays it, and overwrites
    // whatever m_eAnimationName held. An unknown name becomes NONE.
    m_eAnimationName = enumValue<AnimationName>(m_kAnimationName).value_or(AnimationName::NONE);
    PM_PlayAnim_UIRDAnimator::entered();
  }
  BOOST_DESCRIBE_CLASS(PM_PlayAnim_UIRDAnimator_ByString, (PM_PlayAnim_UIRDAnimator), (m_kAnimationName), (), ())
};

class PM_Transform_Align : public GraphAction {
public:
  Ref<SceneObject> m_kMovedObject, m_kTargetObject;
  void entered() override {
    finish();
    if (!m_kMovedObject || !m_kTargetObject) return;
    // World values are copied because the two objects may have different parents. This happens
    // once, on entry: the moved object doesn't follow the target later, and its scale is left
    // alone.
    m_kMovedObject->setWorldPosition(m_kTargetObject->worldPosition());
    m_kMovedObject->setWorldRotation(m_kTargetObject->worldRotation());
  }
  BOOST_DESCRIBE_CLASS(PM_Transform_Align, (GraphAction), (m_kMovedObject, m_kTargetObject), (), ())
};

PLATFORM_CLASS(TalkAction)
PLATFORM_CLASS(PM_UISys_Talk_TalkBubble_Prepare)
PLATFORM_CLASS(PM_UISys_Talk_TalkBubble)
PLATFORM_CLASS(PM_UISys_Talk_HideAllBubble)
PLATFORM_CLASS(PM_UISys_Talk_EndTalk)
PLATFORM_CLASS(PM_UIRDAnimator_Alloc)
PLATFORM_CLASS(PM_UIRDAnimator_Dealloc)
PLATFORM_CLASS(PM_PlayAnim_UIRDAnimator)
PLATFORM_CLASS(PM_PlayAnim_UIRDAnimator_ByString)
PLATFORM_CLASS(PM_Transform_Align)

}  // namespace
