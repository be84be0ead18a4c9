/*
 * Looks after what appears at a unit's head: the bubbles in which it talks by itself, and the
 * title for its buffs. _initTalking sets the clocks, and _updateTalking then lets a line through
 * only if a row of tests passes. The title is borrowed from a pool, hung beside the head node and
 * given back by DestroyBuffTitleUI.
 */
#include "battle/units/actor/actor.h"

#include "battle/units/actor/unit_look.h"
#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/random.h"
#include "platform/picture/camera.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/models/visible.h"
#include "ui/battle/bubbles/unit_bubbles.h"
#include "ui/battle/tips/buff_title.h"
#include "ui/framework/ui_manager.h"

using namespace platform;
using namespace LC_Helper;

namespace {

constexpr float QUIET_TIME = 60, BUBBLE_LIFE = 5;  // seconds
constexpr float SCREEN_MARGIN = 200;               // pixels

// A fresh draw each time keeps units that came together from checking in step.
float TimeToNextTalkCheck() { return lookRandom().real(5, 15); }

bool IsWellOnScreen(Vec3 kPosition) {
  const Camera* kCamera = mainCamera();
  if (!kCamera) return false;
  const Vec3 kPoint = kCamera->toScreen(kPosition);
  // With an interface 1920 wide, x must lie from 200 to 1720.
  return kPoint.x >= SCREEN_MARGIN && kPoint.x <= interfaceSize.x - SCREEN_MARGIN && kPoint.y >= SCREEN_MARGIN &&
         kPoint.y <= interfaceSize.y - SCREEN_MARGIN;
}

// Whoever is outside the friend group gets the enemy lines, neutrals too. The result refers into
// the row, so the row must outlive it.
const std::string& LinesOfTheHour(const CF_UnitTalkConfig::DataEntry& kRow, FactionType eFactionType) {
  const bool bDay = IsDayLight(Player().m_kAsset_WorldArea.m_uiWorldDayTime);
  if (IsInFactionGroup(eFactionType, FGT_FRIEND))
    return bDay ? kRow._kFriendTalkContent_DayLight : kRow._kFriendTalkContent_DayDark;
  return bDay ? kRow._kEnemyTalkContent_DayLight : kRow._kEnemyTalkContent_DayDark;
}

}  // namespace

SceneObject* LC_Actor_Unit::_headNode() const {
  const RD_VisibleBase* kVisible = GetVisibleData();
  return kVisible ? kVisible->GetHeadNode() : nullptr;
}

Vec3 LC_Actor_Unit::GetHeadPosition() const {
  const SceneObject* kHead = _headNode();
  // Without a model or head node the unit's own position serves, so callers need no test.
  return kHead ? kHead->worldPosition() : Position();
}

void LC_Actor_Unit::_initTalking() {
  // This only forgets the title and does not return it to the pool, so an existing one must be
  // destroyed first.
  m_kUnitBuffTitle = nullptr;
  m_fLastAutoTalkTime = UT_TimeManager::ProcessTime();
  // Despite its name, this holds the time of the next check: started at 100 with a draw of 7, the
  // unit first checks at 107.
  m_fLastUpdateAutoTalkTime = m_fLastAutoTalkTime + TimeToNextTalkCheck();
}

void LC_Actor_Unit::_updateTalking(double fCurrentTime) {
  if (!m_bCanAutoTalk || fCurrentTime < m_fLastUpdateAutoTalkTime) return;
  // Set before the tests, so that a failed one costs a whole wait and is not tried again in the
  // next frame.
  m_fLastUpdateAutoTalkTime = fCurrentTime + TimeToNextTalkCheck();
  if (fCurrentTime < m_fLastAutoTalkTime + QUIET_TIME || Dead() || !IsLookShown(*this) || !IsWellOnScreen(Position()))
    return;
  auto* kBubbles = LoadedScreen<UI_Sys_UnitBubble>(UI_SYSTEM_UNITBUBBLE);
  if (!kBubbles || !kBubbles->CanShowBubble(m_iUnitTypeID)) return;

  const auto* kRow = Tables().m_kCSVUnitTalkConfig.NeedEntry(m_iUnitTypeID, "Can't find unit talk config ");
  if (!kRow) return;
  const std::vector<std::string> kLines = UT_Helper::ParseStringList(LinesOfTheHour(*kRow, m_eFactionType), ';');
  // The draw below needs at least one line to index.
  if (kLines.empty()) return;
  kBubbles->ShowBubble(m_uiID, kLines[lookRandom().whole(0, static_cast<int>(kLines.size()))], BUBBLE_LIFE);
}

// ---- The buff title

void LC_Actor_Unit::CreateBuffTitleUI() {
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  // The head is asked for first, so that nothing is taken from the pool that could not be placed.
  m_kUnitBuffTitle =
    _headNode() ? kPools->AllocComponent<UI_Com_UnitBuffTitle>(PT_UI, "UI_Com_UnitBuffTitle") : nullptr;
  if (!m_kUnitBuffTitle) return GS_Debug::LogError("Can't load BuffTitle UI");
  m_kUnitBuffTitle->OnShow();
  m_kUnitBuffTitle->Init(m_uiID);
  m_kUnitBuffTitle->object().layer = RD_Helper::SL_UI;
  PlaceBuffTitleUI();
}

void LC_Actor_Unit::PlaceBuffTitleUI() {
  const SceneObject* kHead = _headNode();
  if (!m_kUnitBuffTitle || !kHead) return;
  SceneObject& kTitle = m_kUnitBuffTitle->object();
  // From here on the title and the head share a parent, so the head's position() can be copied as
  // it stands. The reset must come before that copy.
  kTitle.placeUnder(kHead->parent());
  RD_Helper::ResetTransformLocal(kTitle);
  kTitle.setPosition(kHead->position());
}

void LC_Actor_Unit::DestroyBuffTitleUI() {
  if (!m_kUnitBuffTitle) return;
  m_kUnitBuffTitle->OnHide();
  UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &m_kUnitBuffTitle->object());
  // Forgotten once returned, so that a second call does nothing and PlaceBuffTitleUI leaves the
  // pooled object alone.
  m_kUnitBuffTitle = nullptr;
}
