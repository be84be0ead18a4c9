// The flat test field with a map logic that only keeps troop records, and the panels of a battle over it.
#pragma once

#include "battle/units/input/unit_selector.h"
#include "core/shared/semaphore.h"
#include "harness/battle_run.h"
#include "maps/fight/challenges.h"
#include "maps/world/world_manager.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>

struct PanelsRun : BattleRun {
  LC_AssetManager& player = *LC_AssetManager::Instance();
  LC_UnitSelector& selector = *LC_UnitSelector::Instance();
  RD_Camera& camera = *LC_WorldManager::Instance()->m_kGameCamera;
  LC_MapLogicBase* logic = nullptr;

  explicit PanelsRun(LC_Helper::MapLogicType kind = LC_Helper::MT_STORY, platform::Show show = platform::Show::Nothing)
    : BattleRun({.show = show, .minds = false}) {
    platform::SceneObject& field = *find("Field");
    logic =
      kind == LC_Helper::MT_CHALLENGE_PUSH ? &field.add<LC_MapLogic_Challenge_Push>() : &field.add<LC_MapLogicBase>();
    logic->m_eMapLogicType = kind;
  }

  // A record, and so many units in a row of their own.
  std::vector<LC_Actor_Unit*> enlist(int type, int count, int most) {
    struct Records : LC_MapLogicBase {
      using LC_MapLogicBase::_addTroopRecord;
    };
    const float z = static_cast<float>(logic->GetAllTroopRecordUnitTypeIDList().size()) * 0.8f - 2;
    (logic->*&Records::_addTroopRecord)({.m_iUnitTypeID = type,
                                         .m_eStateType = LC_TroopRecordEntry::ST_ACTIVE,
                                         .m_iCurrentCount = count,
                                         .m_iMaxCount = most});
    std::vector<LC_Actor_Unit*> units;
    for (int i = 0; i < count; ++i) units.push_back(&spawnFriend(type, {-3 + 0.7f * static_cast<float>(i), 0, z}));
    return units;
  }
  void setCount(int type, int count) {
    logic->GetTroopRecordEntry(type)->m_iCurrentCount = count;
    LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_MAPLOGIC_TROOPRECORD_ENTRY, type);
    wait(0.15f);
  }
  LC_Actor_Unit& reinforce(int type, platform::Vec3 place) {
    LC_Helper::UnitSpawnConfig helper = config(type, LC_Helper::FT_FRIEND_LOCAL);
    helper.m_eTagType = LC_Helper::UTT_UNIT_REINFORCE;
    return spawn(type, helper, place);
  }

  template<class Screen> Screen& show(UIType type, float seconds = 2.5f) {
    EXPECT_TRUE(UI_Manager::Instance()->ShowUISystem(type));
    wait(seconds);
    return *UI_Manager::Instance()->GetUISystem<Screen>(type);
  }
  // Slowly enough for every poll, and for no double tap.
  template<class Place> void tap(const Place& place) {
    finger.tap(place);
    wait(1.1f);
  }
};
