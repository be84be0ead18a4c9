/*
 * Turns the buttons of the page into calls on the editor application, and shows the manual skill
 * of the selected units. The choices of type and levels are not kept here: each button asks the
 * screen for them at the moment of the tap, so Init must have linked the screen first. The page
 * itself holds only the two AI switches. In each frame it finds a selected unit with the manual
 * skill and hands its type to the skill button, which then follows the cooldown by itself.
 */
#include "tools/skill_editor/editor_page.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "tools/skill_editor/editor_screen.h"
#include "tools/skill_editor/skill_editor_app.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_SkillEditor_Editor)
PLATFORM_CLASS(UI_Com_SkillEditor_ManulSkill)

namespace {

constexpr auto MANUAL_SKILL = LC_StateDefine::ST_SKILL_MANUL_1;
constexpr float SKILL_REFRESH_SECONDS = 0.1f;
// The start value for the search of the shortest cooldown. It remains when no living unit of the
// type is selected, and being above 0 it blocks the button.
constexpr float NEVER_READY = 99999;

SkillEditorAPP& App() { return *SkillEditorAPP::Instance(); }

const CF_UnitConfig::DataEntry* UnitRow(int iUnitTypeID) { return Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID); }

SpriteRef FaceOfAI(bool bOn) {
  return UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", bOn ? "emotion_angry" : "emotion_disappoint");
}

}  // namespace

void UI_Page_SkillEditor_Editor::Init(UI_SkillEditor& kUISys) { m_kUISys = kUISys; }

void UI_Page_SkillEditor_Editor::Show() {
  m_kUINode->switchTo(true);
  // Off until the next frame has looked at the selection.
  m_kNode_SelectUnitFuncs->switchTo(false);
}

void UI_Page_SkillEditor_Editor::Hide() { m_kUINode->switchTo(false); }

void UI_Page_SkillEditor_Editor::frame() {
  if (!m_kUINode->on()) return;
  m_kImage_AI_Left->sprite = FaceOfAI(m_bAISwitch_Left);
  m_kImage_AI_Right->sprite = FaceOfAI(m_bAISwitch_Right);
  _refreshSelectUnitFuncs();
}

void UI_Page_SkillEditor_Editor::_refreshSelectUnitFuncs() {
  const LC_UnitSelector& kSelector = *LC_UnitSelector::Instance();
  m_kNode_SelectUnitFuncs->switchTo(kSelector.HaveSelectUnit());

  const auto kUnits = kSelector.LivingSelectUnits();
  // The first living unit with the skill decides the type. If types 5, 7 and 8 are selected and
  // only 7 and 8 have it, the button works for 7.
  const auto kSkilled = std::ranges::find_if(kUnits, [](auto* kUnit) { return kUnit->HaveSkill(MANUAL_SKILL); });
  UI_Helper::SetActive(m_kBtn_ManulSkill, kSkilled != kUnits.end());
  if (kSkilled != kUnits.end()) m_kBtn_ManulSkill->SetData((*kSkilled)->m_iUnitTypeID);
}

// ---- The buttons of a side

void UI_Page_SkillEditor_Editor::OnBtn_SpawnUnit(bool bLeft) {
  const auto* kRow = UnitRow(m_kUISys->GetSelectUnitTypeID(bLeft));
  // No row means that nothing usable is selected on this side, so the tap does nothing.
  if (!kRow) return;
  const int iLevel = m_kUISys->GetUnitAttributeLevel(bLeft);
  // Creatures have their own spawn call; whatever else the table holds goes through the one for
  // buildings and bosses.
  if (LC_Helper::IsRace_Creature(kRow->_iRaceType)) App().SpawnUnit(kRow->_iID, bLeft, iLevel);
  else App().SpawnBuildingAndBoss(kRow->_iID, bLeft, iLevel);
  _applyAISwitch(bLeft);
}

void UI_Page_SkillEditor_Editor::OnBtn_SpawnTroop(bool bLeft) {
  const auto* kRow = UnitRow(m_kUISys->GetSelectUnitTypeID(bLeft));
  if (!kRow || !LC_Helper::IsRace_Creature(kRow->_iRaceType)) return;
  App().SpawnTroop(kRow->_iID, bLeft, m_kUISys->GetUnitAttributeLevel(bLeft), m_kUISys->GetUnitCapacityLevel(bLeft));
  _applyAISwitch(bLeft);
}

void UI_Page_SkillEditor_Editor::OnBtn_SwitchUnitAI(bool bLeft) {
  // _aiSwitch returns a reference, so this changes the member of that side.
  _aiSwitch(bLeft) = !_aiSwitch(bLeft);
  _applyAISwitch(bLeft);
}

void UI_Page_SkillEditor_Editor::_applyAISwitch(bool bLeft) { App().SwitchUnitAI(bLeft, _aiSwitch(bLeft)); }

void UI_Page_SkillEditor_Editor::OnBtn_ClearUnit(bool bLeft) { App().ClearUnits(bLeft); }

void UI_Page_SkillEditor_Editor::OnBtn_AddCorpse(bool bLeft) {
  if (const auto* kRow = UnitRow(m_kUISys->GetSelectUnitTypeID(bLeft))) App().AddCorpse(kRow->_iID, bLeft);
}

void UI_Page_SkillEditor_Editor::OnBnt_ActiveBuff(bool bLeft) {
  App().ActiveBuff(UT_Math::ParseInt((bLeft ? m_kInput_BuffTypeID_Left : m_kInput_BuffTypeID_Right)->text), bLeft);
}

// ---- The manual skill

void UI_Com_SkillEditor_ManulSkill::SetData(int iUnitTypeID) {
  // The page calls this in each frame. Without the early return the timer would be set up again
  // each time, and the config cell read again.
  if (iUnitTypeID == m_iUnitTypeID) return;
  // Stored before the row is looked up, so a type without a row is reported once and not in each
  // frame.
  m_iUnitTypeID = iUnitTypeID;
  m_kTimer_Update.Init(SKILL_REFRESH_SECONDS);
  const auto* kRow = UnitRow(iUnitTypeID);
  if (!kRow) return logMessage(LogKind::error, "Can't find unit config " + toText(iUnitTypeID));
  // The full cooldown, against which the picture measures the time left.
  m_fSkillCDTotalTime = CellValues(kRow->_kManulSkillConfig_1).Float("CD");
}

void UI_Com_SkillEditor_ManulSkill::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  // Starts high and takes the minimum over the units of this type. With 3 and 0.5 seconds left the
  // result is 0.5: one ready unit is enough.
  m_fSkillCDLeftTime = NEVER_READY;
  for (const LC_Actor_Unit* kUnit : LC_UnitSelector::Instance()->LivingSelectUnits())
    if (kUnit->m_iUnitTypeID == m_iUnitTypeID)
      m_fSkillCDLeftTime = std::min(m_fSkillCDLeftTime, kUnit->GetSkillLeftCD(MANUAL_SKILL));
  m_kImage_SkillCD->fill = FillOf(m_fSkillCDLeftTime, m_fSkillCDTotalTime);
}

void UI_Com_SkillEditor_ManulSkill::OnBtn_Skill() {
  // This is the value of the last refresh, not a new reading. The order names only type and skill;
  // the selector passes it on to the units.
  if (m_fSkillCDLeftTime > 0) return;
  LC_UnitSelector::Instance()->OnManulPendingSkillToSelectUnits(m_iUnitTypeID, MANUAL_SKILL);
}
