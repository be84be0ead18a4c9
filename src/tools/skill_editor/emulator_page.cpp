/*
 * Turns button presses into calls on the match process and steps that process from the frame loop.
 * A play press builds a plan from the marked cells and opens an empty evaluation for each left
 * type in it. Each step then advances the process and refreshes the buttons, the state display,
 * the selected types and the open evaluations from the outcome. Init has to run first, because it
 * creates the process that Show, the handlers and the result page use.
 */
#include "tools/skill_editor/emulator_page.h"

#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "presentation/camera/camera.h"
#include "tools/skill_editor/editor_screen.h"
#include "tools/skill_editor/result_page.h"
#include "tools/skill_editor/skill_editor_app.h"
#include "tools/skill_editor/unit_texts.h"

using namespace platform;
using Emulator = LC_SkillEditor_EmulatorProcess;
using Page = UI_Page_SkillEditor_Emulator;

PLATFORM_CLASS(UI_Page_SkillEditor_Emulator)
PLATFORM_CLASS(UI_Com_SkillEditor_EmulatorState)

namespace {

constexpr float STEP_SECONDS = 1;
constexpr int SPEED_STEP = 2, TOO_FAST = 11;
constexpr InkedText MODE_FAST{"FAST", {0, 255, 86}}, MODE_FULL{"FULL", {0, 213, 255}};

// The share is points won over the most points possible: 10 points from 4 counted fights give 10 /
// 16 = 0.625, an A. If every fight timed out the best score is 0, so the divisor is raised to 1
// and the grade is D.
InkedText GradeOf(const Page::UnitEmulateEvaluate& kEvaluate) {
  const float fShare =
    static_cast<float>(kEvaluate.m_iWinScore) / static_cast<float>(std::max(1, kEvaluate.BestScore()));
  if (fShare >= 0.8f) return {"S", {255, 97, 11}};
  if (fShare >= 0.6f) return {"A", {255, 11, 255}};
  if (fShare >= 0.4f) return {"B", {11, 73, 255}};
  if (fShare >= 0.2f) return {"C", {11, 255, 13}};
  return {"D", {201, 201, 201}};
}

std::string StateText(const Emulator& kProcess) {
  switch (kProcess.m_eCurrentStateType) {
    case Emulator::PST_NONE: return "Wait Start";
    case Emulator::PST_PAUSE: return "Pause";
    case Emulator::PST_FINISH: return "Finish";
    case Emulator::PST_PLAY: break;
  }
  return "Running (" + UI_Text::OutOf(kProcess.GetFinishResultCount(), std::ssize(kProcess.m_kEmulatorResultList)) +
         ")";
}

}  // namespace

void Page::Init(UI_SkillEditor& kUISys) {
  m_kUISys = kUISys;
  m_kEmulatorProcess.emplace();
  m_kPage_Result->Init(*this);
  m_kTimer_Update.Init(STEP_SECONDS);
}

void Page::Show() {
  m_kUINode->switchTo(true);
  // Hiding the result page resumes a paused run and so gives the game its speed back. Stopping
  // leaves the speed alone, so in the other order a paused game would stay frozen.
  m_kPage_Result->Hide();
  OnBtn_Stop();
}

void Page::Hide() { m_kUINode->switchTo(false); }

void Page::frame() {
  if (!m_kTimer_Update.IsExpire() || m_kUISys->GetEditorType() != UI_SkillEditor::ET_EMULATOR) return;
  // The step comes first so that the refreshes below already show a match that it started or
  // ended.
  Process().UpdateLogic();
  _updateControlButtons();
  m_kCom_EmulatorState->SetData(Process());
  _selectRunningTypes();
  // An empty rank marks an evaluation as open. Once all matches of the type are over the rank is
  // filled, and the evaluation is not computed again.
  for (auto& [iUnitTypeID, kEvaluate] : m_kUnitEmulatorEvaluateMap)
    if (kEvaluate.m_kEvaluateRank.empty()) _updateUnitEvaluate(kEvaluate);
}

void Page::_selectRunningTypes() {
  const Emulator::EmulatorResult* kMatch = Process().m_kRunningResult;
  for (const bool bLeft : BOTH_SIDES) {
    // Between matches both sides fall back to type 0.
    const int iUnitTypeID = kMatch ? kMatch->m_aiUnitTypeIDs[SideIndex(bLeft)] : 0;
    if (iUnitTypeID != m_kUISys->GetSelectUnitTypeID(bLeft)) m_kUISys->OnSelectUnitEntry(iUnitTypeID, bLeft);
  }
}

// ---- Controls

void Page::OnBtn_Stop() {
  Process().Stop();
  m_kUnitEmulatorEvaluateMap.clear();
  _updateControlButtons();
}

void Page::OnBtn_Play() {
  const UI_SkillEditor& kScreen = *m_kUISys;
  Process().Init(_markedUnitTypeIDs(LEFT_SIDE), _markedUnitTypeIDs(RIGHT_SIDE),
                 {kScreen.GetUnitAttributeLevel(LEFT_SIDE), kScreen.GetUnitAttributeLevel(RIGHT_SIDE)},
                 {kScreen.GetUnitCapacityLevel(LEFT_SIDE), kScreen.GetUnitCapacityLevel(RIGHT_SIDE)});
  Process().Play(/*fPlaySpeed=*/1);

  // Only types on the left of a planned match get an entry. Marking 1, 2 and 3 on both sides in
  // fast mode plans 1-2, 1-3 and 2-3, so type 3 has no grade.
  m_kUnitEmulatorEvaluateMap.clear();
  for (const int iUnitTypeID : Process().LeftUnitTypeIDs())
    m_kUnitEmulatorEvaluateMap[iUnitTypeID].m_iUnitTypeID = iUnitTypeID;
  _updateControlButtons();
}

void Page::OnBtn_SpeedUp() {
  const int iSpeed = cut<int>(gameSpeed()) + SPEED_STEP;
  Process().SetPlaySpeed(static_cast<float>(iSpeed >= TOO_FAST ? 1 : iSpeed));
  _updateControlButtons();
}

void Page::OnBtn_Pause() {
  // A pause sets the game speed to 0 but keeps m_fPlaySpeed, so the run resumes at the speed
  // chosen before.
  if (Process().m_eCurrentStateType == Emulator::PST_PAUSE) Process().Play(Process().m_fPlaySpeed);
  else Process().Pause();
  _updateControlButtons();
}

void Page::OnBtn_ShowResult() { m_kPage_Result->Show(); }

void Page::OnBtn_Home() { LC_WorldManager::Instance()->m_kGameCamera->JumpTo(Vec3{}); }

void Page::OnBtn_EmulatorMode() {
  Process().SetEmulatorMode(Process().EmulatorMode() == Emulator::EM_FULL ? Emulator::EM_FAST : Emulator::EM_FULL);
  _updateControlButtons();
}

void Page::_updateControlButtons() {
  const bool bPlaying = Process().m_eCurrentStateType == Emulator::PST_PLAY;
  m_kBtn_Stop->pressable = m_kBtn_SpeedUp->pressable = bPlaying;
  m_kBtn_Pause->pressable = Process().IsRunning();
  m_kBtn_Play->pressable = !Process().IsRunning();
  (Process().EmulatorMode() == Emulator::EM_FAST ? MODE_FAST : MODE_FULL).ShowOn(*m_kText_EmulatorMode);
  m_kText_Speed->text = std::string("x").append(std::to_string(cut<int>(Process().m_fPlaySpeed)));
}

// ---- Marks

std::vector<int> Page::_markedUnitTypeIDs(bool bLeft) const {
  std::vector<int> kTypeIDs;
  for (const auto* kCell : m_kUISys->GetAllUnitEntry(bLeft))
    if (kCell->m_bCanEmulate) kTypeIDs.push_back(kCell->m_iUnitTypeID);
  return kTypeIDs;
}

void Page::_markAll(bool bLeft, bool bMarked) {
  // This relies on OnBtn_Select to flip the mark, so cells that already have the wanted one must
  // be skipped.
  for (auto* kCell : m_kUISys->GetAllUnitEntry(bLeft))
    if (kCell->m_bCanEmulate != bMarked) kCell->OnBtn_Select();
}

// ---- Grades

const Page::UnitEmulateEvaluate* Page::GetUnitEvaluate(int iUnitTypeID) const {
  // The pointer leads into the map and is good only until a stop or a new play clears the entries.
  const auto kFound = m_kUnitEmulatorEvaluateMap.find(iUnitTypeID);
  return kFound == m_kUnitEmulatorEvaluateMap.end() ? nullptr : &kFound->second;
}

void Page::ShowGrade(int iUnitTypeID, Label& kText) const {
  const UnitEmulateEvaluate* kEvaluate = GetUnitEvaluate(iUnitTypeID);
  kText.text = kEvaluate ? kEvaluate->m_kEvaluateRank : "";
  if (kEvaluate) kText.color = kEvaluate->m_kEvaluateColor;
}

void Page::_updateUnitEvaluate(UnitEmulateEvaluate& kEvaluate) {
  // Every call goes through the whole plan again, so the counts restart from zero and only the
  // type ID is carried over.
  kEvaluate = {.m_iUnitTypeID = kEvaluate.m_iUnitTypeID};
  bool bReady = true;
  for (const Emulator::EmulatorResult& kMatch : Process().m_kEmulatorResultList) {
    if (kMatch.m_aiUnitTypeIDs[0] != kEvaluate.m_iUnitTypeID) continue;
    // A time-out counts as over here but is left out of the totals below. Scores of 4 and -2 plus
    // a time-out make 2 fights, 1 win and 4 of 8 points, a share of 0.5 and so a B.
    bReady = bReady && kMatch.m_bFinish;
    if (!kMatch.m_bFinish || kMatch.m_iFightScore == Emulator::EmulatorResult::TIME_OUT_SCORE) continue;
    ++kEvaluate.m_iTotalFightCount;
    if (kMatch.m_iFightScore < 1) continue;
    ++kEvaluate.m_iWinFightCount;
    kEvaluate.m_iWinScore += kMatch.m_iFightScore;
  }

  const InkedText kGrade = bReady ? GradeOf(kEvaluate) : InkedText{"", COLOR_OF_WAITING};
  kEvaluate.m_kEvaluateRank = kGrade.m_kText;
  kEvaluate.m_kEvaluateColor = toColor(kGrade.m_kColor);
}

// ---- The state display

void UI_Com_SkillEditor_EmulatorState::SetData(const Emulator& kProcess) {
  m_kText_EmulatorState->text = StateText(kProcess);
  const Emulator::EmulatorResult* kMatch = kProcess.m_kRunningResult;
  m_kNode_RunningResult->switchTo(kMatch != nullptr);
  if (!kMatch) return;
  for (size_t i = 0; i < kMatch->m_aiUnitTypeIDs.size(); ++i)
    if (ShowUnitType(*m_kEmblems_FightUnit[i], kMatch->m_aiUnitTypeIDs[i]))
      m_kTexts_FightUnitCount[i]->text = SurvivorsText(*kMatch, i);
}
