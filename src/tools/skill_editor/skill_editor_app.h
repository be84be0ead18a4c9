// The test bench for units and their skills: the root of "Scene_SkillEditor", and all that its screens do to the field.
//
// The left side is the player's faction, and what is spawned there is selected; the right side is the enemy's. Every
// unit fights at 40 % of its type's highest values: the attribute level changes nothing.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/scene_object.h"
#include "tools/common/tool_app.h"

#include <vector>

namespace LC_Helper {
struct UnitSpawnConfig;
}

// Arrays of two hold the left side first.
constexpr bool LEFT_SIDE = true, RIGHT_SIDE = false;
constexpr bool BOTH_SIDES[] = {LEFT_SIDE, RIGHT_SIDE};
constexpr size_t SideIndex(bool bLeft) { return bLeft ? 0 : 1; }
constexpr LC_Helper::FactionType FactionOfSide(bool bLeft) {
  return bLeft ? LC_Helper::FT_FRIEND_LOCAL : LC_Helper::FT_ENEMY_LOCAL;
}

class SkillEditorAPP : public ToolAPP {
public:
  static SkillEditorAPP* Instance();

  void SpawnUnit(int iUnitTypeID, bool bLeft, int iAttributeLevel);
  void SpawnBuildingAndBoss(int iUnitTypeID, bool bLeft, int iAttributeLevel);  // on the standard of rank 1
  // Gives how many the capacity level fields: 0 for one without a row.
  int SpawnTroop(int iUnitTypeID, bool bLeft, int iAttributeLevel, int iCapacityLevel);
  void AddCorpse(int iUnitTypeID, bool bLeft);

  // To a whole side, corpses included.
  void SwitchUnitAI(bool bLeft, bool bOpenAI);
  void ClearUnits(bool bLeft);
  void ActiveBuff(int iButtTypeID, bool bLeft);

  // To the living selected units.
  void Btn_SelectUnitFunc_PunchDown(int iSkillEffectID);
  void Btn_AICommand_Hold();

  void OnDoubleClickOnUnit(uint32_t uiUnitID);                                 // selects the left units around it
  void onEvent_SelectUnitsInCircle(const std::vector<uint32_t>& kUnitIDList);  // up to the first that is gone or dead

  int m_iDefaultUnitTypeID_Left = 0, m_iDefaultUnitTypeID_Right = 0;
  platform::Ref<platform::SceneObject> m_kRallyPoint_Left, m_kRallyPoint_Right;

  BOOST_DESCRIBE_CLASS(SkillEditorAPP, (ToolAPP),
                       (m_iDefaultUnitTypeID_Left, m_iDefaultUnitTypeID_Right, m_kRallyPoint_Left, m_kRallyPoint_Right,
                        Btn_SelectUnitFunc_PunchDown, Btn_AICommand_Hold, OnDoubleClickOnUnit),
                       (), ())

private:
  void _onStart() override;
  void _spawnOne(int iUnitTypeID, bool bLeft, const LC_Helper::UnitSpawnConfig& kConfig) const;
  platform::Vec3 _spawnPoint(bool bLeft) const;
};
