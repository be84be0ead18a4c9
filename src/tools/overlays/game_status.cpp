/*
 * Copies readings of the status manager and the player's troop into labels, at intervals of a
 * tenth of a second. The panel has two resting places on the Y axis, and the edge button moves it
 * from one to the other. No field records where it is: PlayAnimation switches one of two nodes on,
 * and OnBtn_Edge reads that back.
 */
#include "tools/overlays/game_status.h"

#include "core/device/game_status_manager.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/value_texts.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_GameStatus)

namespace {
constexpr float REFRESH_SECONDS = 0.1f, SLIDE_SECONDS = 0.5f;
constexpr float HALF_HEIGHT = 96.7f;
}  // namespace

void UI_Sys_GameStatus::OnShow() {
  UI_Base::OnShow();
  m_kText_FPS->text.clear();
  m_kTimer_Update.Init(REFRESH_SECONDS);
  PlayAnimation(AnimationName::UI_MAXIMIZE, 0);
}

float UI_Sys_GameStatus::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  const bool bMinimize = eAnimationName == AnimationName::UI_MINIMIZE;
  // Other animations move nothing here.
  if (!bMinimize && eAnimationName != AnimationName::UI_MAXIMIZE) return fDelay;

  UI_Helper::SetActive(m_kNode_Maximize, bMinimize);
  UI_Helper::SetActive(m_kNode_Minimize, !bMinimize);
  // A second tap within the half second finds the first slide still running. It is stopped, or two
  // motions would pull the same Y to opposite ends.
  killMotions(m_kUINode->object());
  placeAxisTo(*m_kUINode, Axis::Y, bMinimize ? HALF_HEIGHT : -HALF_HEIGHT, SLIDE_SECONDS);
  return fDelay;
}

void UI_Sys_GameStatus::OnBtn_Edge() {
  // The maximize node is on only while the panel is minimized, so finding it on means that the
  // panel has to come back.
  PlayAnimation(m_kNode_Maximize->object().on() ? AnimationName::UI_MAXIMIZE : AnimationName::UI_MINIMIZE, 0);
}

void UI_Sys_GameStatus::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  const UT_GameStatusManager& kStatus = *UT_GameStatusManager::Instance();
  m_kText_FPS->text = toText(kStatus.CurrentFPS());
  m_kText_Memory_Mono->text = toText(kStatus.CurrentMemory_Managed()) + "M";
  m_kText_Memory_Total->text = toText(kStatus.CurrentMemory_Total()) + "M";
  m_kText_Memory_Unused->text = toText(kStatus.CurrentMemory_Unused()) + "M";
  m_kText_UnitCount->text = toText(kStatus.CurrentMiscInfo_UnitCount());
  const LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  m_kText_MaxMC->text = UI_Text::OutOf(kTroop.GetCurrentMC(), kTroop.GetMaxMC());
}
