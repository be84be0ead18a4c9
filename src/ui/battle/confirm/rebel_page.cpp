/*
 * Shows three enemy unit types of a rising area and lets the player fight by hand or
 * automatically. Show reads the area's record once; from then on frame() polls for soldiers, for
 * units to recruit and for the end of the rising, which closes the screen. A fight by hand is
 * described as a scene and loaded, while an automatic one only sends a command and leaves the
 * turning of pages to the screen's events.
 */
#include "ui/battle/confirm/rebel_page.h"

#include "core/debug/debug.h"
#include "core/main/game_main.h"
#include "core/tables/game_data.h"
#include "maps/logic/battle_names.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_FightConfirm_Rebel)

namespace {

bool IsDebugVersion() { return GameMain::Instance()->m_bDebugVersion; }

}  // namespace

// False for an area without an entry too, so after a true result Show may use the entry without
// testing it.
bool UI_Page_FightConfirm_Rebel::_isRising() const {
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(m_iWorldAreaID);
  return kArea && kArea->m_bIsRebel;
}

void UI_Page_FightConfirm_Rebel::Show(int iWorldAreaID) {
  _open(iWorldAreaID);
  // Made anew for each area, so that frame() reacts to changes of this one and not of the area
  // shown before.
  m_kSemaphore = LC_Semaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, iWorldAreaID);
  // Off until frame() finds soldiers. If a check below fails, Show returns before the entrance is
  // played.
  m_kBtn_Fight->SetButtonEnable(false);
  if (!_isRising()) return GS_Debug::LogError("UI Logic Error");
  if (!Tables().m_kCSVWorldAreaConfig.ContainsID(iWorldAreaID))
    return GS_Debug::LogError("can't find worldarea config ", iWorldAreaID);

  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID);
  // The order is reversed: the first tag gets unit type 3 and the last gets 1. An ID of 0 shows as
  // unknown.
  m_kEnemyTroop_Tag1->SetData(kArea->m_iRebelRandomUnitTypeID_3);
  m_kEnemyTroop_Tag2->SetData(kArea->m_iRebelRandomUnitTypeID_2);
  m_kEnemyTroop_Tag3->SetData(kArea->m_iRebelRandomUnitTypeID_1);
  if (!Tables().m_kCSVRebelDifficultConfig.ContainsID(kArea->m_iRebelDifficultConfigID))
    return GS_Debug::LogError("can't find rebel difficult config ", kArea->m_iRebelDifficultConfigID);

  m_kBtn_AutoFight->SetButtonEnable(true);
  UI_Helper::SetActive(m_kNode_Debug, IsDebugVersion() && kArea->m_iRebelRetryCount == 0);
  PlayAnimation(AnimationName::UI_SHOW, SHOW_DELAY);
}

void UI_Page_FightConfirm_Rebel::Hide() { UI_Helper::SetActive(m_kUINode, false); }

float UI_Page_FightConfirm_Rebel::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  float fAdded = _popTroopCells(fDelay);
  for (const auto& kTag : {m_kEnemyTroop_Tag1, m_kEnemyTroop_Tag2, m_kEnemyTroop_Tag3})
    fAdded += kTag->PlayAnimation(AnimationName::UI_SHOW, fDelay + fAdded);
  // The buttons follow the troop cells and the tags. If those add 0.6 to a delay of 0.5, the
  // buttons start at 1.1, 1.2 and 1.3, and the function returns 0.9, which leaves fDelay out.
  PlayPops({{0, m_kBtn_RecruitAll, POP_SECONDS},
            {POP_STEP, m_kBtn_AutoFight, POP_SECONDS},
            {2 * POP_STEP, m_kBtn_Fight, POP_SECONDS, {}, PopKind::Whole}},
           fDelay + fAdded);
  return fAdded + 3 * POP_STEP;
}

void UI_Page_FightConfirm_Rebel::frame() {
  if (!IsShow() || !m_kTimer_Update.IsExpire()) return;
  // This only ever switches the button on. Should the troop be empty again later, OnBtn_Fight
  // still stops with a warning.
  if (!m_kBtn_Fight->ButtonEnable() && _hasSoldiers()) m_kBtn_Fight->SetButtonEnable(true);
  _refreshRecruitButton();
  // The record is read again only after the semaphore reports a change of the area.
  if (m_kSemaphore.Check() && !_isRising()) UI_Manager::Instance()->HideUISystem(UI_SYSTEM_FIGHTCONFIRM, false);
}

// ---- The player's choice

LC_SceneManager::SceneInfoRef UI_Page_FightConfirm_Rebel::_describeRebelBattle() const {
  auto kBattle = _describeBattle(LC_Helper::MT_REBEL);
  // Passes on two results: none, whose error is logged already, and a battle for an area that is
  // rising. Only a battle without a rising goes on to the error below.
  if (!kBattle || _isRising()) return kBattle;
  GS_Debug::LogError("UI Logic Error");
  return nullptr;
}

void UI_Page_FightConfirm_Rebel::OnBtn_Fight() {
  PlayEffectSound("UE_AICommand_Attack");
  const auto kBattle = _describeRebelBattle();
  // The description is tested first, so a broken area does not also bring the warning about
  // soldiers.
  if (kBattle && _hasSoldiersOrWarn()) _startBattle(kBattle);
}

void UI_Page_FightConfirm_Rebel::OnBtn_AutoFight() {
  // Begun on a closing screen, its result could be neither accepted nor cancelled.
  if (UI_Manager::Instance()->GetUISystem(UI_SYSTEM_FIGHTCONFIRM)->IsPlayAnimation()) return;
  LC_LogicCommand::Command_RebelWordArea_AutoFight_Begin(m_iWorldAreaID);
}

// Starts the same battle with the logic and the difficulty forced through two more scene
// variables. It does not ask for soldiers, so it also works with an empty troop.
void UI_Page_FightConfirm_Rebel::OnBtn_DebugFight(int iRebelLogicIndex) {
  if (!IsDebugVersion()) return;
  const auto kBattle = _describeRebelBattle();
  if (!kBattle) return;
  kBattle->m_kVariableMap.SetInt(SceneKey::DEBUG_REBEL_LOGIC, iRebelLogicIndex);
  kBattle->m_kVariableMap.SetInt(SceneKey::DEBUG_REBEL_DIFFICULTY, cut<int>(m_kSlider_Debug_DifficultID->value));
  _startBattle(kBattle);
}

void UI_Page_FightConfirm_Rebel::OnSlider_DebugDifficultID() {
  if (!IsDebugVersion()) return;
  const int iDifficultID = cut<int>(m_kSlider_Debug_DifficultID->value);
  const auto* kRow = Tables().m_kCSVRebelDifficultConfig.GetEntryPtr(iDifficultID);
  // An ID without a row still shows its number, followed by "Error", so the slider can pass over
  // gaps in the table.
  m_kText_Debug_DifficultID->text = toText(iDifficultID) + " MC: " + (kRow ? toText(kRow->_iStandardMC) : "Error");
}
