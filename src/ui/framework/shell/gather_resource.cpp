/*
 * Sends icons from the pool along curved ways across the screen and gives them back when they
 * arrive. Send takes an icon from the pool, sets its content and way, and starts it a little after
 * the one before. PlayAnimation then builds the way from what the derived class supplies through
 * _flight and _pointAt, and _arrive runs at its end. SetData must come before PlayAnimation, which
 * reads the stored start and end.
 */
#include "ui/framework/shell/gather_resource.h"

#include "core/helpers/math_helper.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/vectors.pb.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/object_motions.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Com_GatherResource)
PLATFORM_CLASS(UI_Com_GatherResource_Common)
PLATFORM_CLASS(UI_Com_GatherResource_MagicForce)
PLATFORM_CLASS(UI_Com_GatherResource_UnitCorpse)

// ---- Sending

namespace {

constexpr int MOST_ICONS = 10;
constexpr float SECONDS_BETWEEN = 0.1f, SCATTER = 50;

// Icon i starts at fDelay + 0.1 * i seconds, so the tenth leaves 0.9 seconds after the first. A
// count of zero sends nothing and returns true. When the pool fails midway the result is false,
// but icons already sent fly on.
template<class Icon, class... Content>
bool Send(std::string_view kResName, int iCount, Vec3 kStart, Vec3 kEnd, float fDelay, const Content&... kContent) {
  for (int i = 0; i < iCount; ++i) {
    UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
    SceneObject* kObject = kPools->Alloc(PT_UI, kResName, nullptr, true);
    Icon* kIcon = kObject ? kObject->find<Icon>() : nullptr;
    if (!kIcon) {
      // An object without the wanted component goes straight back, or the pool would lose it.
      if (kObject) kPools->Dealloc(PT_UI, kObject);
      return false;
    }
    const Vec2 kAside = lookRandom().inDisc() * SCATTER;
    kIcon->SetData(kContent..., kStart + Vec3{kAside.x, kAside.y, 0}, kEnd);
    kIcon->PlayAnimation(AnimationName::UI_SHOW, fDelay + SECONDS_BETWEEN * static_cast<float>(i));
  }
  return true;
}

}  // namespace

bool SendGatheredContent(const ContentVector& kContent, Vec3 kStartPosition, Vec3 kEndPosition) {
  return Send<UI_Com_GatherResource_Common>("UI_Com_GatherResource_Common", std::min(CountOf(kContent), MOST_ICONS),
                                            kStartPosition, kEndPosition, 0, kContent);
}

bool SendMagicForce(int iCount, Vec3 kStartPosition, Vec3 kEndPosition, float fDelay) {
  return Send<UI_Com_GatherResource_MagicForce>("UI_Com_GatherResource_MagicForce", iCount, kStartPosition,
                                                kEndPosition, fDelay);
}

// ---- One icon

void UI_Com_GatherResource::_setWay(Vec3 kStartPosition, Vec3 kEndPosition) {
  m_kPosition_Start = kStartPosition;
  m_kPosition_End = kEndPosition;
  // Hidden until PlayAnimation shows it, so that it is not seen where its last use left it.
  UI_Helper::SetActive(m_kUINode, false);
}

void UI_Com_GatherResource::_returnToPool() { UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &object()); }

float UI_Com_GatherResource::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  constexpr float SECONDS_TO_ALLOW = 3;
  const Flight kFlight = _flight();
  const Vec3 kLifted = m_kPosition_Start + Vec3{0, kFlight.m_fLift, 0};
  std::vector<Vec3> kWay{m_kPosition_Start, kLifted};
  // t runs 0.01, 0.06 and so on to 0.96, which gives 20 points. With the start, the lifted point
  // and the end the way has 23.
  for (float t = 0.01f; t < 1; t += 0.05f) kWay.push_back(_pointAt(t, kLifted, m_kPosition_End));
  kWay.push_back(m_kPosition_End);

  SceneObject& kNode = m_kUINode->object();
  UI_Helper::SetActive(m_kUINode, true);
  killMotions(kNode);
  kNode.setWorldPosition(m_kPosition_Start);
  // From nothing, since the icon is active at once but grows only after fDelay.
  kNode.setScale({});
  scaleTo(kNode, 1, kFlight.m_fGrowSeconds).delay(fDelay).ease(kFlight.m_eGrowEase);
  alongPath(kNode, std::move(kWay), Space::World, kFlight.m_fSeconds)
    .delay(fDelay)
    .ease(Ease::InCubic)
    .whenDone([this] { _arrive(); });
  // A fixed allowance, longer than the flights of 1 or 2 seconds; fDelay is not added.
  return SECONDS_TO_ALLOW;
}

// ---- Cash and items

void UI_Com_GatherResource_Common::SetData(const ContentVector& kContent, Vec3 kStartPosition, Vec3 kEndPosition) {
  m_kImage_ResourceIcon->sprite = UI_Helper::GetVecTypeIcon(kContent);
  _setWay(kStartPosition, kEndPosition);
}

UI_Com_GatherResource::Flight UI_Com_GatherResource_Common::_flight() const { return {1, 50, 0.1f, Ease::OutQuad}; }

Vec3 UI_Com_GatherResource_Common::_pointAt(float t, Vec3 kFrom, Vec3 kTo) const {
  // The two inner points lean to opposite sides, which bends the way like an S. For a way of (0,
  // 100, 0) they lie at (20, 30, 0) and (-20, 70, 0) from kFrom.
  const Vec3 kWay = kTo - kFrom, kAside{0.2f * length(kWay), 0, 0};
  return UT_Math::CalculateBezierPoint(t, kFrom, kFrom + kWay * 0.3f + kAside, kFrom + kWay * 0.7f - kAside, kTo);
}

void UI_Com_GatherResource_Common::_arrive() {
  _returnToPool();
  PlayEffectSound("UE_Gather_Resource", /*iMostCopies=*/10);
}

// ---- Magic force and units. Their way swings wide: the point that bends it hangs on the screen's corner.

namespace {

Vec3 PointOnSwing(float t, Vec3 kFrom, Vec3 kTo, float fAside) {
  // A way of (300, 400, 0) is 500 long, so fAside = -0.02 gives the bending point (140, 350, 0),
  // wherever kFrom lies.
  const Vec3 kWay = kTo - kFrom;
  return UT_Math::CalculateBezierPoint(t, kFrom, kWay * 0.5f + Vec3{fAside * length(kWay), 150, 0}, kTo);
}

}  // namespace

UI_Com_GatherResource::Flight UI_Com_GatherResource_MagicForce::_flight() const { return {2, 0, 0.2f, Ease::OutBack}; }

Vec3 UI_Com_GatherResource_MagicForce::_pointAt(float t, Vec3 kFrom, Vec3 kTo) const {
  return PointOnSwing(t, kFrom, kTo, -0.02f);
}

void UI_Com_GatherResource_MagicForce::_arrive() {
  PlayEffectSound("UE_MagicForce_Add", /*iMostCopies=*/3);
  _returnToPool();
}

void UI_Com_GatherResource_UnitCorpse::SetData(const ContentVector& kContent, Vec3 kStartPosition, Vec3 kEndPosition) {
  m_kImage_UnitIcon->sprite = UI_Helper::GetVecTypeIcon(kContent);
  _setWay(kStartPosition, kEndPosition);
}

// There is no _arrive of its own, so this icon lands without a sound.
UI_Com_GatherResource::Flight UI_Com_GatherResource_UnitCorpse::_flight() const { return {2, 50, 0.2f, Ease::OutBack}; }

Vec3 UI_Com_GatherResource_UnitCorpse::_pointAt(float t, Vec3 kFrom, Vec3 kTo) const {
  return PointOnSwing(t, kFrom, kTo, 0.05f);
}
