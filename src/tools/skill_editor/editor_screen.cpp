/*
 * Keeps the choices of both sides, from which the two pages work: a rank that fills a list, a
 * selected unit type and two levels. A rank slider is compared with the rank of its list in each
 * frame, and a difference rebuilds the list. The cells report taps back to the screen, and the
 * current page decides what a tap means. Marks for the emulator live in the cells, while the
 * selection lives here and outlasts a rebuilt list.
 */
#include "tools/skill_editor/editor_screen.h"

#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "tools/common/tool_widgets.h"
#include "tools/skill_editor/editor_page.h"
#include "tools/skill_editor/emulator_page.h"
#include "tools/skill_editor/skill_editor_app.h"
#include "tools/skill_editor/unit_texts.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_SkillEditor)
PLATFORM_CLASS(UI_Com_SkillEditor_UnitEntry)
PLATFORM_CLASS(UI_Com_SkillEditor_Slider)

namespace {

constexpr float CELL_REFRESH_SECONDS = 0.5f;

const GameTable<CF_UnitConfig>& UnitTable() { return Tables().m_kCSVUnitConfig; }

// Rank, levels and slider labels share this conversion, so a label shows the number that is really
// used.
int WholeValue(const ValueSlider& kSlider) { return cut<int>(kSlider.value); }

std::vector<int> UnitTypesOfRank(int iRank) {
  // Rank 1 and above list the creatures of that rank. Below that, the rank in the rows is not
  // looked at.
  if (iRank >= 1) return LC_Helper::GetUnitTypeIDListByRaceAndRank(LC_Helper::URT_CREATURE_BEGIN, iRank);
  std::vector<int> kTypeIDs;
  for (const auto& kRow : UnitTable())
    if (!LC_Helper::IsRace_Creature(kRow._iRaceType)) kTypeIDs.push_back(kRow._iID);
  return kTypeIDs;
}

}  // namespace

void UI_SkillEditor::firstFrame() {
  if (!LC_DBManager::Instance()) return object().switchTo(false);  // the run ends
  // Both pages get their link to the screen before one of them is shown.
  m_kPage_Editor->Init(*this);
  m_kPage_Emulator->Init(*this);
  OnBtn_EditorType(ET_EDITOR);
  _preselect(SkillEditorAPP::Instance()->m_iDefaultUnitTypeID_Left, LEFT_SIDE);
  _preselect(SkillEditorAPP::Instance()->m_iDefaultUnitTypeID_Right, RIGHT_SIDE);
}

// Slider and list are set to the same rank, so the next frame sees no difference and does not
// rebuild. The selection comes last, because building the list selects the earlier type again. For
// a type without a row nothing happens here; the first frame then builds the list from the slider.
void UI_SkillEditor::_preselect(int iUnitTypeID, bool bLeft) {
  const auto* kRow = UnitTable().GetEntryPtr(iUnitTypeID);
  if (!kRow) return;
  _rankSlider(bLeft).value = static_cast<float>(kRow->_iRank);
  _initUnitRankList(kRow->_iRank, bLeft);
  OnSelectUnitEntry(iUnitTypeID, bLeft);
}

void UI_SkillEditor::frame() {
  // Before the first list the stored rank is -1, so a slider at 0 or more causes one to be built.
  // Moving from 2.1 to 2.4 does not, as the whole number stays the same.
  for (const bool bLeft : BOTH_SIDES)
    if (const int iRank = WholeValue(_rankSlider(bLeft)); iRank != GetUnitRank(bLeft)) _initUnitRankList(iRank, bLeft);
}

void UI_SkillEditor::OnBtn_EditorType(int iType) {
  // Any value other than ET_EDITOR opens the emulator page.
  _showEditorType(iType == ET_EDITOR ? ET_EDITOR : ET_EMULATOR);
  m_kEditorTypeTabGroup->SetTabSelect(iType);
}

void UI_SkillEditor::_showEditorType(EditorType eType) {
  // The cells read this to choose between selecting and marking, and to know whether to show
  // grades.
  m_eEditorType = eType;
  if (eType == ET_EMULATOR) {
    m_kPage_Editor->Hide();
    m_kPage_Emulator->Show();
  } else {
    m_kPage_Editor->Show();
    m_kPage_Emulator->Hide();
  }
}

void UI_SkillEditor::OnBtn_UnitMonitor() { UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_UNITMONITOR); }

// ---- The two sides

void UI_SkillEditor::_initUnitRankList(int iRank, bool bLeft) {
  (bLeft ? m_iUnitRank_Left : m_iUnitRank_Right) = iRank;
  RebuildCells(_grid(bLeft), *m_kPrefab_UnitEntry, UnitTypesOfRank(iRank),
               [&](UI_Com_SkillEditor_UnitEntry& kCell, int iUnitTypeID) { kCell.Init(*this, iUnitTypeID, bLeft); });
  // The new cells know nothing of the selection, so it is given to the tabs again. It stays valid
  // even if its type is not in the new list, and the spawn buttons go on using it.
  OnSelectUnitEntry(GetSelectUnitTypeID(bLeft), bLeft);
}

void UI_SkillEditor::OnSelectUnitEntry(int iUnitTypeID, bool bLeft) {
  (bLeft ? m_iSelectUnitTypeID_Left : m_iSelectUnitTypeID_Right) = iUnitTypeID;
  (bLeft ? m_kUnitTabGroup_Left : m_kUnitTabGroup_Right)->SetTabSelect(iUnitTypeID);
}

int UI_SkillEditor::GetUnitAttributeLevel(bool bLeft) const {
  return WholeValue(bLeft ? *m_kSlider_AttributeLevel_Left : *m_kSlider_AttributeLevel_Right);
}

int UI_SkillEditor::GetUnitCapacityLevel(bool bLeft) const {
  return WholeValue(bLeft ? *m_kSlider_CapacityLevel_Left : *m_kSlider_CapacityLevel_Right);
}

std::vector<UI_Com_SkillEditor_UnitEntry*> UI_SkillEditor::GetAllUnitEntry(bool bLeft) const {
  // Collected from the grid at each call. The pointers are good only until the list is built
  // again.
  return _grid(bLeft).findBelow<UI_Com_SkillEditor_UnitEntry>();
}

ValueSlider& UI_SkillEditor::_rankSlider(bool bLeft) const {
  return bLeft ? *m_kSlider_UnitRank_Left : *m_kSlider_UnitRank_Right;
}

SceneObject& UI_SkillEditor::_grid(bool bLeft) const {
  return bLeft ? *m_kGrid_UnitList_Left : *m_kGrid_UnitList_Right;
}

// ---- A cell

void UI_Com_SkillEditor_UnitEntry::Init(UI_SkillEditor& kUISys, int iUnitTypeID, bool bLeftUnit) {
  m_kUISys = kUISys;
  m_iUnitTypeID = iUnitTypeID;
  m_bLeftUnit = bLeftUnit;
  // A cell starts marked, so a new list takes part in the emulation as a whole until some are
  // tapped.
  m_bCanEmulate = true;
  const auto* kRow = UnitTable().GetEntryPtr(iUnitTypeID);
  // Emblem, tab and timer are not set up for an unknown type.
  if (!kRow) return logMessage(LogKind::error, "Can't Find Unit Config " + toText(iUnitTypeID));

  // Only buildings have their icons in the editor's atlas. Other types that are no creatures use
  // the character icons too.
  const char* kAtlas = LC_Helper::IsRace_Building(kRow->_iRaceType) ? "EditorUI" : "CharIcon";
  const SpriteRef kIcon = UI_SpriteManager::Instance()->LoadAtlasSprite(kAtlas, kRow->_kIconPath);
  m_kEmblem->Show(SubjectOf(*kRow, kIcon));
  m_kText_EmulatorEvaluate->text.clear();
  // SetTabSelect is given unit type IDs, so the tab must carry the same number to be found.
  object().find<UI_Tab>()->m_iIdentifyID = iUnitTypeID;
  m_kTimer_Update.Init(CELL_REFRESH_SECONDS);
}

void UI_Com_SkillEditor_UnitEntry::OnBtn_Select() {
  if (m_kUISys->GetEditorType() == UI_SkillEditor::ET_EDITOR)
    return m_kUISys->OnSelectUnitEntry(m_iUnitTypeID, m_bLeftUnit);
  // Marks cannot change during a run.
  if (m_kUISys->m_kPage_Emulator->Process().IsRunning()) return;
  m_bCanEmulate = !m_bCanEmulate;
  // Shows the new mark at once instead of up to half a second later.
  _refresh();
}

void UI_Com_SkillEditor_UnitEntry::frame() {
  if (m_kTimer_Update.IsExpire()) _refresh();
}

// The mark is shown only on the emulator page, though its value is kept while the editor page is
// open. The grade text is not touched there.
void UI_Com_SkillEditor_UnitEntry::_refresh() {
  const bool bEmulating = m_kUISys->GetEditorType() == UI_SkillEditor::ET_EMULATOR;
  UI_Helper::SetActive(m_kImage_EmulateFlag, bEmulating && m_bCanEmulate);
  if (bEmulating) m_kUISys->m_kPage_Emulator->ShowGrade(m_iUnitTypeID, *m_kText_EmulatorEvaluate);
}

// With the prefix "Rank " and the slider at 3 the label reads "Rank 3".
void UI_Com_SkillEditor_Slider::frame() { m_kSliderLab->text = m_kLabPrefix + toText(WholeValue(*m_kSliderCom)); }
