/*
 * Builds the small scenes that tests of skills need: units spawned at a share of their attributes,
 * a box that blocks lines, and skill requests made by hand. A request carries target IDs and
 * locations, and expires 20 after the run's present time. What is on scene is counted in two
 * places, among the top level objects and under the effects node.
 */
#include "skill_field.h"

#include "maps/world/world_manager.h"
#include "platform/battlefield/collider.h"
#include "platform/picture/camera.h"

using namespace platform;

LC_Actor_Unit& SkillField::still(int type, LC_Helper::FactionType faction, Vec3 place, int rate) {
  LC_Helper::UnitSpawnConfig settings = config(type, faction);
  settings.m_iManul_AttributeRate = rate;
  return spawnStill(type, settings, place);
}

void SkillField::raiseWall(Vec3 middle) {
  SceneObject& wall = makeObject("Wall");
  wall.layer = RD_Helper::SL_STATIC_OBSTACLES;
  // With its centre raised by 0.5, a cube of edge 1 stands on the ground at middle instead of
  // being half sunk in it.
  wall.setPosition(middle + Vec3{0, 0.5f, 0});
  // The object is off while its collider gets its shape, so that it enters the scene complete.
  wall.switchTo(false);
  wall.add<Collider>().shape = ColliderShape::Box;
  wall.switchTo(true);
}

std::shared_ptr<LC_SkillPendingEntry> SkillField::request(StateType state, const UnitList& targets) {
  const auto entry = std::make_shared<LC_SkillPendingEntry>();
  entry->m_eSkillStateType = state;
  entry->m_fExpireTime = now() + 20;
  for (const LC_Actor_Unit* target : targets) {
    entry->AddSkillTargetUnitID(target->m_uiID);
    entry->AddSkillTargetLocation(target->Position());
  }
  return entry;
}

std::shared_ptr<LC_SkillPendingEntry> SkillField::request(StateType state, Vec3 point) {
  // The empty list adds neither IDs nor locations, so the point is the request's only location.
  const auto entry = request(state, UnitList{});
  entry->AddSkillTargetLocation(point);
  return entry;
}

int SkillField::shown(std::string_view name) {
  const auto isNamedSo = [&](const SceneObject* object) { return object->on() && object->name.starts_with(name); };
  return static_cast<int>(std::ranges::count_if(topLevelObjects(0), isNamedSo) +
                          std::ranges::count_if(RD_Helper::GfxNode()->children(), isNamedSo));
}
