/*
 * Shows speech bubbles that follow units on the screen, and takes them down again. ShowBubble
 * reuses the unit's bubble or takes one from the pool, and SetData starts it afresh. From then on
 * the bubble places itself each frame and only raises a flag when it should go; the layer's own
 * frame gives flagged bubbles back. CanShowBubble reads the times that ShowBubble writes, so
 * callers must ask it first if the pauses are to hold.
 */
#include "ui/battle/bubbles/unit_bubbles.h"

#include "battle/units/actor/unit_look.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/widgets/tooltip.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_UnitBubble_Bubble)
PLATFORM_CLASS(UI_Sys_UnitBubble)

namespace {

constexpr float GAP_OF_ALL = 10, GAP_OF_TYPE = 30, USUAL_LIFE = 10;  // seconds

double Now() { return UT_TimeManager::ProcessTime(); }

}  // namespace

void UI_Helper::ShowUnitBubble(uint32_t uiUnitID, const std::string& kTalkContent) {
  // Without a loaded layer the request is dropped.
  if (auto* kLayer = LoadedScreen<UI_Sys_UnitBubble>(UI_SYSTEM_UNITBUBBLE))
    kLayer->ShowBubble(uiUnitID, kTalkContent, USUAL_LIFE);
}

// ---- A bubble

void UI_Com_UnitBubble_Bubble::SetData(uint32_t uiUnitID, const std::string& kContent, float fBubbleExsitTime) {
  m_uiUnitID = uiUnitID;
  m_fBubbleExistTime = fBubbleExsitTime;
  m_fBubbleStartTime = Now();
  // Pooled bubbles carry the state of their last use. The flag and the side are reset before
  // _place, which may raise the one and reads the other.
  m_bCanDeleteBubble = false;
  _turn(false);
  _place();
  UI_Com_TalkBubble::SetData(kContent);
}

void UI_Com_UnitBubble_Bubble::frame() {
  if (Now() >= m_fBubbleStartTime + m_fBubbleExistTime) m_bCanDeleteBubble = true;
  _place();
  if (!m_bCanDeleteBubble) UI_Com_TalkBubble::frame();
}

void UI_Com_UnitBubble_Bubble::_place() {
  const LC_Actor_Unit* kUnit = FindLivingUnit(m_uiUnitID);
  if (!kUnit || !IsLookShown(*kUnit)) {
    // The flag stays up even if the unit is seen again; only SetData lowers it.
    m_bCanDeleteBubble = true;
    return;
  }
  const Camera& kCamera = *LC_WorldManager::Instance()->m_kGameCamera->m_kCameraComponent;
  const Vec3 kHead = kCamera.toScreen(kUnit->GetHeadPosition());
  m_kRectTransform->place = kHead;

  // Once turned it stays so while there is room, or it would flutter at the border.
  const float fWidth = m_kRectTransform->size().x, fFieldWidth = rectOf(*object().parent())->size().x;
  // With a width of 200 in a field of 1000, it turns left once the head is beyond 800, and turns
  // back only when the head is at 200 or less.
  const bool bToTheLeft = m_bIsToTheLeft ? kHead.x > fWidth : kHead.x + fWidth > fFieldWidth;
  if (bToTheLeft != m_bIsToTheLeft) _turn(bToTheLeft);
}

void UI_Com_UnitBubble_Bubble::_turn(bool bToTheLeft) {
  m_bIsToTheLeft = bToTheLeft;
  SetBubbleTail(*object().find<Picture>(), {bToTheLeft ? 1.0f : 0.0f, 0});
}

// ---- The layer

void UI_Sys_UnitBubble::OnShow() {
  UI_Base::OnShow();
  m_kTimer_Update.Init(0.2f);
  // Counts as a bubble just shown, so CanShowBubble refuses everybody for the first ten seconds.
  m_fLastShowBubbleTime = Now();
  m_kUnitTypeTalkTimeMap.clear();
  m_kBubbleList.Clear();
}

void UI_Sys_UnitBubble::_tidyUp() { m_kBubbleList.Clear(); }

void UI_Sys_UnitBubble::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  // Backwards, because giving a bubble back takes it out of the list being walked.
  for (size_t i = m_kBubbleList.size(); i-- > 0;)
    if (m_kBubbleList[i]->CanDeleteBubble()) m_kBubbleList.GiveBack(*m_kBubbleList[i]);
}

// If a type speaks at 100, nobody may at 105, other types may from 110, and that type again from
// 130.
bool UI_Sys_UnitBubble::CanShowBubble(int iUnitTypeID) const {
  if (Now() < m_fLastShowBubbleTime + GAP_OF_ALL) return false;
  const auto kLastOfType = m_kUnitTypeTalkTimeMap.find(iUnitTypeID);
  return kLastOfType == m_kUnitTypeTalkTimeMap.end() || Now() >= kLastOfType->second + GAP_OF_TYPE;
}

void UI_Sys_UnitBubble::ShowBubble(uint32_t uiUnitID, const std::string& kContent, float fBubbleExsitTime) {
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(uiUnitID);
  if (!kUnit) return;
  UI_Com_UnitBubble_Bubble* kBubble = _findBubble(uiUnitID);
  if (!kBubble) kBubble = _createBubble();
  if (!kBubble) return;

  kBubble->SetData(uiUnitID, kContent, fBubbleExsitTime);
  // Reached only once a bubble is up, so a failed request uses up no pause.
  m_fLastShowBubbleTime = Now();
  m_kUnitTypeTalkTimeMap[kUnit->m_iUnitTypeID] = Now();
}

UI_Com_UnitBubble_Bubble* UI_Sys_UnitBubble::_findBubble(uint32_t uiUnitID) const {
  for (UI_Com_UnitBubble_Bubble* kBubble : m_kBubbleList)
    if (kBubble->UnitID() == uiUnitID) return kBubble;
  return nullptr;
}

UI_Com_UnitBubble_Bubble* UI_Sys_UnitBubble::_createBubble() {
  auto* kBubble = m_kBubbleList.Take("UI_Com_UnitBubble_Bubble", m_kUINode, "Can't Find Bubble Com");
  if (!kBubble) GS_Debug::LogError("Can't Create Bubble");
  return kBubble;
}
