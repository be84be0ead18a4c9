/*
 * Shows what the emulator has found out about one chosen unit type. Opening the page fills the
 * list of left types and chooses the first; each choice, also one made by pressing a cell,
 * rebuilds the match list, both enemy lists and the statistics. The matches are read from the
 * process and the grades from the emulator page, so both must exist before the page is shown or
 * hidden. The cells only display what they are handed and pass a press back to the page.
 */
#include "tools/skill_editor/result_page.h"

#include "platform/ground/description/class_registration.h"
#include "tools/common/tool_widgets.h"
#include "tools/skill_editor/emulator_page.h"
#include "tools/skill_editor/unit_texts.h"

using namespace platform;
using Emulator = LC_SkillEditor_EmulatorProcess;
using Match = Emulator::EmulatorResult;
using Page = UI_Page_SkillEditor_EmulatorResult;

PLATFORM_CLASS(UI_Page_SkillEditor_EmulatorResult)
PLATFORM_CLASS(UI_Com_SkillEditor_Emulator_UnitEntry)
PLATFORM_CLASS(UI_Com_SkillEditor_Emulator_ResultEntry)

namespace {

constexpr int NO_UNIT_TYPE = 0;
constexpr int CLOSE_SCORE = 2;  // beyond it one type beats the other

InkedText ResultWord(const Match& kMatch) {
  // An unfinished match still has score 0 and would otherwise read as a draw.
  if (!kMatch.m_bFinish) return {"等待"};  // waiting
  switch (kMatch.m_iFightScore) {
    case -4: return {"完败", {255, 56, 56}};   // routed
    case -3: return {"大败", {255, 56, 154}};  // heavy defeat
    case -2: return {"战败", {195, 56, 255}};  // defeat
    case -1: return {"险败", {104, 56, 255}};  // narrow defeat
    case 0: return {"平局"};                   // draw
    case 1: return {"惨胜", {155, 255, 79}};   // costly victory
    case 2: return {"战胜", {79, 255, 131}};   // victory
    case 3: return {"大胜", {79, 255, 226}};   // great victory
    case 4: return {"完胜", {0, 255, 255}};    // complete victory
    default: return {"错误", {255, 0, 255}};   // error: the time ran out
  }
}

// In full mode two types can meet twice, once on each side, and the same winner may come up both
// times.
void AddOnce(std::vector<int>& kList, int iUnitTypeID) {
  if (std::ranges::find(kList, iUnitTypeID) == kList.end()) kList.push_back(iUnitTypeID);
}

}  // namespace

void Page::Init(UI_Page_SkillEditor_Emulator& kUISys) { m_kUISys = kUISys; }

UI_Page_SkillEditor_Emulator& Page::EmulatorPage() const { return *m_kUISys; }

void Page::Show() {
  m_kUINode->switchTo(true);
  _loadUnitEntries();
  Emulator& kProcess = m_kUISys->Process();
  if (kProcess.m_eCurrentStateType == Emulator::PST_PLAY) kProcess.Pause();
}

void Page::Hide() {
  // No match has this type on its left as long as no real unit type uses the ID 0, so the match
  // list is emptied.
  _loadResultEntries(NO_UNIT_TYPE);
  m_kUINode->switchTo(false);
  Emulator& kProcess = m_kUISys->Process();
  if (kProcess.m_eCurrentStateType == Emulator::PST_PAUSE) kProcess.Play(kProcess.m_fPlaySpeed);
}

void Page::OnSelectUnitEntry(int iUnitTypeID) {
  // The tab is found by the ID that each cell gave it in SetData, so the unit list has to be
  // filled before a type is chosen.
  m_kTabGroup_UnitEntry->SetTabSelect(iUnitTypeID);
  _loadResultEntries(iUnitTypeID);
  _loadNatureAndRefrainEnemyEntries(iUnitTypeID);
  _refreshUnitStatic(iUnitTypeID);
}

void Page::_fillUnitGrid(SceneObject& kGrid, const std::vector<int>& kUnitTypeIDs) {
  RebuildCells(kGrid, *m_kPrefab_UnitEntry, kUnitTypeIDs,
               [this](auto& kCell, int iUnitTypeID) { kCell.SetData(*this, iUnitTypeID); });
}

void Page::_loadUnitEntries() {
  const std::vector<int> kTypeIDs = m_kUISys->Process().LeftUnitTypeIDs();
  _fillUnitGrid(*m_kGrid_UnitEntryList, kTypeIDs);
  if (!kTypeIDs.empty()) OnSelectUnitEntry(kTypeIDs.front());
}

void Page::_loadResultEntries(int iUnitTypeID) {
  const Emulator& kProcess = m_kUISys->Process();
  std::vector<Match> kMatches = kProcess.m_kEmulatorResultList;
  std::erase_if(kMatches, [=](const Match& kMatch) { return kMatch.m_aiUnitTypeIDs[0] != iUnitTypeID; });

  RebuildCells(*m_kGrid_ResultEntryList, *m_kPrefab_ResultEntry, kMatches, [&](auto& kCell, const Match& kMatch) {
    const int iOpponent = kMatch.m_aiUnitTypeIDs[1];
    // The mirror is looked up in the full plan, since the filtered copy has only matches with the
    // chosen type on the left. A type against itself would find the same match again, so it gets
    // none; in fast mode there is no mirror either.
    kCell.SetData(kMatch, iOpponent == iUnitTypeID ? nullptr : kProcess.FindResult(iOpponent, iUnitTypeID));
  });
}

// A time-out counts as a victory of the left side.
void Page::_loadNatureAndRefrainEnemyEntries(int iUnitTypeID) {
  std::vector<int> kStronger, kWeaker;
  for (const Match& kMatch : m_kUISys->Process().m_kEmulatorResultList) {
    // Only scores of 3 and 4 in either direction pass, and the time-out score with them. A -3 with
    // the chosen type on the left puts its opponent among the stronger ones; the same score with
    // it on the right puts the opponent among the weaker.
    if (!kMatch.m_bFinish || std::abs(kMatch.m_iFightScore) <= CLOSE_SCORE) continue;
    const bool bLeftWon = kMatch.m_iFightScore > 0;
    const int iWinner = kMatch.m_aiUnitTypeIDs[bLeftWon ? 0 : 1], iLoser = kMatch.m_aiUnitTypeIDs[bLeftWon ? 1 : 0];
    if (iLoser == iUnitTypeID) AddOnce(kStronger, iWinner);
    if (iWinner == iUnitTypeID) AddOnce(kWeaker, iLoser);
  }
  _fillUnitGrid(*m_kGrid_NatureEnemyList, kStronger);
  _fillUnitGrid(*m_kGrid_RefrainEnemyList, kWeaker);
}

void Page::_refreshUnitStatic(int iUnitTypeID) {
  const auto* kEvaluate = m_kUISys->GetUnitEvaluate(iUnitTypeID);
  // A type that was marked only on the right has no evaluation, yet it can be chosen through the
  // enemy lists.
  if (!kEvaluate) {
    m_kText_Static_TotalFightCount->text = m_kText_Static_WinFightCount->text = "error";
    m_kText_Static_Score->text = m_kText_Static_Rank->text = "error";
    return;
  }
  m_kText_Static_TotalFightCount->text = std::to_string(kEvaluate->m_iTotalFightCount);
  m_kText_Static_WinFightCount->text = std::to_string(kEvaluate->m_iWinFightCount);
  m_kText_Static_Score->text = UI_Text::OutOf(kEvaluate->m_iWinScore, kEvaluate->BestScore());
  // The counts above already cover the finished matches, while the rank waits for the last one.
  if (kEvaluate->m_kEvaluateRank.empty()) InkedText{"Wait", COLOR_OF_WAITING}.ShowOn(*m_kText_Static_Rank);
  else m_kUISys->ShowGrade(iUnitTypeID, *m_kText_Static_Rank);
}

// ---- The cells

void UI_Com_SkillEditor_Emulator_UnitEntry::SetData(Page& kUISys, int iUnitTypeID) {
  m_kUISys = kUISys;
  m_iUnitTypeID = iUnitTypeID;
  // The page and the type are stored before this, so a press still works on a cell whose type
  // could not be shown.
  if (!ShowUnitType(*m_kEmblem, iUnitTypeID)) return;
  object().find<UI_Tab>()->m_iIdentifyID = iUnitTypeID;
  kUISys.EmulatorPage().ShowGrade(iUnitTypeID, *m_kText_EmulateEvaluate);
}

void UI_Com_SkillEditor_Emulator_UnitEntry::OnBtn_Select() {
  // A cell that was never given data has no page to tell.
  if (m_kUISys) m_kUISys->OnSelectUnitEntry(m_iUnitTypeID);
}

void UI_Com_SkillEditor_Emulator_ResultEntry::SetData(const Match& kResultTop, const Match* kResultBottom) {
  _computeResultText(&kResultTop, /*bTopResult=*/true);
  _computeResultText(kResultBottom, /*bTopResult=*/false);
  for (size_t i = 0; i < kResultTop.m_aiUnitTypeIDs.size(); ++i) {
    if (!ShowUnitType(*m_kEmblems_FightUnit[i], kResultTop.m_aiUnitTypeIDs[i])) continue;
    m_kTexts_FightUnitCount_Top[i]->text = SurvivorsText(kResultTop, i);
    // The mirror has its sides swapped, hence 1 - i: if 4 fights 9 in the top match, the first
    // column belongs to 4, which is at index 1 in the bottom one.
    m_kTexts_FightUnitCount_Bottom[i]->text = kResultBottom ? SurvivorsText(*kResultBottom, 1 - i) : "-";
  }
}

void UI_Com_SkillEditor_Emulator_ResultEntry::_computeResultText(const Match* kResult, bool bTopResult) {
  (kResult ? ResultWord(*kResult) : InkedText{"-"}).ShowOn(bTopResult ? *m_kResult_Top : *m_kResult_Bottom);
  Label& kTime = bTopResult ? *m_kText_FightTime_Top : *m_kText_FightTime_Bottom;
  // The start time is that of the fight by now, so a time-out shows a little over 180 s.
  kTime.text = kResult && kResult->m_bFinish ? FormatSeconds(kResult->m_fEndTime - kResult->m_fStartTime) : "-";
}
