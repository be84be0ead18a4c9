/*
 * Adds a clip player, named attachment nodes and a view check to the base visible. Init fills the
 * animation map from the authored list and empties what the last use kept. Effects and the head go
 * through one cache of nodes by name, while onSeen and onUnseen switch the flag that gates
 * animations and attaching.
 */
#include "presentation/models/visible_animator.h"

#include "core/helpers/scene_search.h"
#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/effects/gfx.h"

using namespace platform;

PLATFORM_CLASS(RD_Visible_Animator)

namespace {

constexpr std::string_view HEAD = "head", ROOT = "root";

// A linear search by the pair's first member. The pointer leads into the vector, so it must not be
// kept across an emplace_back or a clear.
template<class List> auto* FindByName(List& kList, std::string_view kName) {
  const auto kFound = std::ranges::find(kList, kName, &List::value_type::first);
  return kFound == kList.end() ? nullptr : &kFound->second;
}

}  // namespace

void RD_Visible_Animator::Init() {
  RD_VisibleBase::Init();
  _initAnimator();
  m_kAnimationMap.Fill(m_kAnimationList_ActorState, object(), "Visible Have Duplicate Animation ");
  // The node cache has to be emptied before _initHead, which puts the head into it.
  m_kDummyNode.clear();
  m_kRunTimeParameterMap.clear();
  m_fBaseScale = 1;
  _initHead();
  // Counts as seen from the start, so requests made before the first onSeen or onUnseen are not
  // dropped.
  m_bInView = true;
}

void RD_Visible_Animator::_initAnimator() {
  if (!m_kAnimatorComponent) {
    const std::vector<ClipPlayer*> kPlayers = object().findBelow<ClipPlayer>();
    if (!kPlayers.empty()) m_kAnimatorComponent = kPlayers.front();
    RD_Helper::LogErrorOnce("Animator need set ", object().name);
  }
  if (m_kAnimatorComponent) m_kAnimatorComponent->restsUnseen = !m_bAlwaysShowAnimation;
}

void RD_Visible_Animator::_initHead() {
  m_kDummyNode_Head = childByPath(object().children(), HEAD);
  // GetDummyNode falls back to its own object, so the name can be read here even without a parent.
  if (!m_kDummyNode_Head) return RD_Helper::LogErrorOnce("Actor Need Head Node ", GetDummyNode(ROOT)->name);
  m_kDummyNode_Head->setScale({1, 1, 1});
  m_kDummyNode.emplace_back(HEAD, m_kDummyNode_Head);
}

float RD_Visible_Animator::GetAnimationLength(AnimationName eName) const {
  const RD_AnimationBase* kAnimation = GetAnimation(eName);
  return kAnimation ? kAnimation->m_fAnimationLength : 0;
}

void RD_Visible_Animator::PlayAnimation(AnimationName eAnimationName, bool bForce) {
  if ((m_bInView || bForce) && HaveAnimation(eAnimationName)) RD_VisibleBase::PlayAnimation(eAnimationName, bForce);
}

void RD_Visible_Animator::SetParameter_Float(std::string_view kParameter, float fValue) {
  if (float* fKept = FindByName(m_kRunTimeParameterMap, kParameter)) *fKept = fValue;
  else m_kRunTimeParameterMap.emplace_back(kParameter, fValue);
  if (m_kAnimatorComponent) m_kAnimatorComponent->setFloat(kParameter, fValue);
}

float RD_Visible_Animator::GetParameter_Float(std::string_view kParameter) const {
  const float* fKept = FindByName(m_kRunTimeParameterMap, kParameter);
  return fKept ? *fKept : 0;
}

// ---- Attaching

SceneObject* RD_Visible_Animator::GetDummyNode(std::string_view kName) {
  // A kept reference that has become none also gives the own object. Names that were not found are
  // kept as well, so a child added later under such a name is not noticed until the next Init.
  if (const auto* kKept = FindByName(m_kDummyNode, kName)) return *kKept ? kKept->get() : &object();
  SceneObject* kNode = kName == ROOT ? object().parent() : UT_Helper::FindChildRecursive(object(), kName);
  if (!kNode) kNode = &object();
  m_kDummyNode.emplace_back(kName, kNode);
  return kNode;
}

int RD_Visible_Animator::AttachGfx(const RD_GfxManager::RD_GfxAttachedConfig& kConfig, RD_Gfx* kGfx) {
  if (!m_bInView) return 0;
  if (kGfx) {
    // The caller's effect is not registered here, hence no id; starting and ending it is left to
    // the caller.
    _place(kGfx->object(), kConfig);
    return 0;
  }
  RD_Gfx* kPooled = RD_Helper::AllocGfx(kConfig.m_kGfxResName);
  if (!kPooled) return 0;
  _place(kPooled->object(), kConfig);
  return RD_Helper::StartGfx(*kPooled, kConfig.m_eGfxAnimationName, kConfig.m_fGfxLifeTime, kConfig.m_fPlaySpeed);
}

void RD_Visible_Animator::_place(SceneObject& kEffect, const RD_GfxManager::RD_GfxAttachedConfig& kConfig) {
  SceneObject* kNode = GetDummyNode(kConfig.m_kDummyNodeName);
  const bool bBound = kConfig.HaveAttachMode(RD_Helper::AM_BIND);
  kEffect.placeUnder(bBound ? kNode : RD_Helper::GfxNode());

  // Decides whether the offset follows the node's turn. With the node at {5, 0, 0}, turned half
  // round the y axis, a translate of {0, 0, 2} leads to {5, 0, -2}; with neither AM_BIND nor
  // AM_ROTATE it leads to {5, 0, 2}.
  const Quat kRotation = bBound || kConfig.HaveAttachMode(RD_Helper::AM_ROTATE) ? kNode->worldRotation() : Quat{};
  // World values, so they are set only after the effect has its final parent.
  kEffect.setWorldPosition(kNode->worldPosition() + kRotation * kConfig.m_kTranslate);
  kEffect.setWorldRotation(kConfig.m_kRotate * kRotation);
  kEffect.setScale({kConfig.m_fScale, kConfig.m_fScale, kConfig.m_fScale});
}

void RD_Visible_Animator::AttachSound(AD_AudioManager::AudioChannelType eChannelType, std::string_view kResName,
                                      float fVolume, int iLoop, int iMaxPlayingCount) {
  AD_AudioManager::Instance()->Play3D(eChannelType, kResName, fVolume, iLoop, iMaxPlayingCount, nullptr,
                                      object().worldPosition(), LC_Helper::MAX_3D_AUDIO_DISTANCE);
}
