/*
 * Answers whether a condition on a map object holds: a battle variable against a number, a unit in
 * an area, or the time spent in a state. CheckCondition asks the battle, the area or the object at
 * the moment of the call, so an answer can turn false again. The object comes in through ReUse,
 * which has to run first for the time condition to hold at all. Where the battle, the area or the
 * object is missing, the answer is false.
 */
#include "maps/objects/mfo_condition.h"

#include "battle/units/actor/actor.h"
#include "core/debug/debug.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_function.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/ground/area_shapes.h"

#include <cstdio>

PLATFORM_CLASS(LC_MFOCondition)
PLATFORM_CLASS(LC_MFOCondition_CheckIntVariable)
PLATFORM_CLASS(LC_MFOCondition_EnterArea)
PLATFORM_CLASS(LC_MFOCondition_InStateTime)

std::string LC_MFOCondition::Descript() const { return "触发条件基类 <color=red>不能实例化</color>"; }

// ---- A variable

std::string LC_MFOCondition_CheckIntVariable::Descript() const {
  // Indexed by CheckType, so the order must match the enumerators; a new one needs its sign here,
  // a wider range in bKnown and a case in CheckCondition.
  constexpr const char* OPERATORS[] = {"==", "<", ">", "!=", "<=", ">="};
  const bool bKnown = m_eConfig_CheckType >= CT_EQUAL && m_eConfig_CheckType <= CT_GREATER_OF_EQUAL;
  return "条件：检查变量<color=yellow>" + m_kConfig_Variable + (bKnown ? OPERATORS[m_eConfig_CheckType] : "error") +
         std::to_string(m_iConfig_VariableValue) + "</color>";
}

bool LC_MFOCondition_CheckIntVariable::CheckCondition() {
  LC_MapLogic_FightBase* kMapLogic = LC_MFOFunction::_getCurrentMapLogic();
  // Without a battle even a "not equal" check fails.
  if (!kMapLogic) return false;
  // A variable that is not there yet can already satisfy a check: as 0 it passes "less than 3" but
  // not "at least 1".
  const int iValue = kMapLogic->RuntimeVariables().GetInt(m_kConfig_Variable);
  switch (m_eConfig_CheckType) {
    case CT_EQUAL: return iValue == m_iConfig_VariableValue;
    case CT_LESS: return iValue < m_iConfig_VariableValue;
    case CT_GREATER: return iValue > m_iConfig_VariableValue;
    case CF_NOTEQUAL: return iValue != m_iConfig_VariableValue;
    case CT_LESS_OR_EQUAL: return iValue <= m_iConfig_VariableValue;
    case CT_GREATER_OF_EQUAL: return iValue >= m_iConfig_VariableValue;
  }
  return false;
}

// ---- An area

std::string LC_MFOCondition_EnterArea::Descript() const {
  if (!m_kConfig_Area) return "条件：<color=red>未配置区域</color>";
  std::string kSides;
  if (m_bConfig_FriendUnitCanTrigger) kSides += "友方";
  if (m_bConfig_EnemyUnitCanTrigger) kSides += "敌方";
  return "条件：<color=yellow>" + kSides + "</color>进入后有效";
}

void LC_MFOCondition_EnterArea::ReUse(LC_MFO* kMFO) {
  LC_MFOCondition::ReUse(kMFO);
  // Reported here once per ReUse, because CheckCondition itself stays silent and just answers
  // false.
  if (!m_kConfig_Area) GS_Debug::LogError("MFO Condition of ", object().name, " has no area");
}

// One side is enough. With both flags off the condition never holds.
bool LC_MFOCondition_EnterArea::CheckCondition() {
  return (m_bConfig_FriendUnitCanTrigger && _isEnteredBy(LC_Helper::FGT_FRIEND)) ||
         (m_bConfig_EnemyUnitCanTrigger && _isEnteredBy(LC_Helper::FGT_ENEMY));
}

bool LC_MFOCondition_EnterArea::_isEnteredBy(LC_Helper::FactionGroupType eGroup) {
  // The race is tested first, so a unit of any other race is passed over even when its tag
  // matches.
  const auto Counts = [this](const LC_Actor_Unit& kUnit) {
    const bool bWalks = LC_Helper::IsRace_Creature(kUnit.Race()) || kUnit.Race() == LC_Helper::URT_OTHER_CREATURE;
    return bWalks && (m_eSpecialUnitTagType == LC_Helper::UTT_UNIT_NONE || kUnit.TagType() == m_eSpecialUnitTagType);
  };
  return m_kConfig_Area && m_kAreaWatch.FindLiving(*m_kConfig_Area, eGroup, Counts);
}

// ---- The time in a state

std::string LC_MFOCondition_InStateTime::Descript() const {
  char kTime[64];
  // Rounded for display only: 1.26 is shown as 1.3, while the check uses the full value.
  std::snprintf(kTime, sizeof kTime, "%.1f", m_fConfig_StateTime);
  return "条件：MFO进入<color=yellow>" + LC_MFO::GetMFOStateTypeName(m_eConfig_StateType) +
         "</color><color=#ff00ffff> (" + kTime + ")</color>秒后有效";
}

// For a state entered at 100.0 and a time of 1, this holds from 101.0 until the object leaves the
// state. Entering the same state again by force restarts the wait.
bool LC_MFOCondition_InStateTime::CheckCondition() {
  return m_kMFO && m_kMFO->CurrentStateType() == m_eConfig_StateType &&
         UT_TimeManager::ProcessTime() >= m_kMFO->CurrentStateTypeStartTime() + m_fConfig_StateTime;
}
