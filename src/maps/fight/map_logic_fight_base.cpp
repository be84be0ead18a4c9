// A battle from its start to its end. What it notes about the troop stands in troop_bookkeeping.cpp, what enemies drop
// in drop_chests.cpp.
#include "maps/fight/map_logic_fight_base.h"

#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/skills/projectiles/projectile_manager.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "core/scripts/lua_component.h"
#include "maps/drops/drop_manager.h"
#include "maps/fight/unit_event.h"
#include "maps/fight_components/fight_action.h"
#include "maps/fight_components/fight_condition.h"
#include "maps/fight_components/rate_conditions.h"
#include "maps/objects/mfo.h"
#include "maps/scenes/scene_base.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

PLATFORM_CLASS(LC_MapLogic_FightBase)
PLATFORM_CLASS(LC_MapLogic_FightBase::SpawnConfigDataEntry)
PLATFORM_ENUM(LC_MapLogic_FightBase::FightResult)
PLATFORM_ENUM(LC_MapLogic_FightBase::SpawnConfigType)

namespace {

constexpr float SECONDS_UNTIL_RESULT = 3;
constexpr float SECONDS_BETWEEN_MORALE_BUFFS = 5;
constexpr UIType SCREENS_AT_START[] = {UI_SYSTEM_FIGHTTROOP, UI_SYSTEM_RADERMAP, UI_SYSTEM_MAPLOGIC,
                                       UI_SYSTEM_FIGHTHERO, UI_SYSTEM_UNITBUBBLE};
constexpr UIType SCREENS_AT_END[] = {UI_SYSTEM_FIGHTTROOP,  UI_SYSTEM_RADERMAP,  UI_SYSTEM_MAPLOGIC,
                                     UI_SYSTEM_FIGHTRESULT, UI_SYSTEM_FIGHTHERO, UI_SYSTEM_UNITBUBBLE,
                                     UI_SYSTEM_REWARDLIST};

void SetMusic(AD_BGMManager::BGMSceneType eMusic) {
  if (AD_BGMManager* kMusic = AD_BGMManager::Instance()) kMusic->SetBGMScene(eMusic);
}

void PlayEffect(UI_Page_MapLogic_Effect::EffectType eEffect) {
  if (const auto* kScreen = LoadedScreen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC))
    kScreen->m_kPage_Effect->PlayEffect(eEffect);
}

}  // namespace

LC_MapLogic_FightBase::LC_MapLogic_FightBase(const Rules& kRules) : m_kRules(kRules) {
  m_eMapLogicType = kRules.m_eKind;
}

LC_MapLogic_FightBase* LC_MapLogic_FightBase::Shown() {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  return kScenes ? dynamic_cast<LC_MapLogic_FightBase*>(kScenes->GetCurrentShowSceneMapLogic()) : nullptr;
}

// ---- Start and end

void LC_MapLogic_FightBase::InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) {
  LC_MapLogicBase::InitLogic(kSceneInfo);
  const bool bForAnArea = m_eMapLogicType == LC_Helper::MT_STORY || m_eMapLogicType == LC_Helper::MT_REBEL;
  m_iWorldAreaID = kSceneInfo.m_kVariableMap.GetInt(SceneKey::WORLD_AREA_ID, bForAnArea);
  m_eFightResult = FR_NONE;
  m_iVictoryRateStar = 0;
  m_bEnded = false;
  m_kSpawnConfigDataEntryList.clear();
  m_kLuaFunction_StartLogic = m_kLuaFunction_UpdateLogic = m_kLuaFunction_EndLogic = {};
  m_kTimer_UpdateMoraleEffect.Init(SECONDS_BETWEEN_MORALE_BUFFS);

  if (m_kSettingSource) _takeSettingOf(*m_kSettingSource);
  _initAllFightDecoration();
  if (!m_bEnableFOW) FogOfWar::CloseFogOfWar();
  _initSceneEffect(nullptr);
  if (UI_Manager* kScreens = UI_Manager::Instance())  // all on this slip is paid, thanked for or not
    kScreens->HideUISystem(UI_SYSTEM_REWARDLIST, /*bUnload=*/false);
  SetMusic(m_eBGMSceneType);
  LC_HeroSkillManager::Instance()->StartMapLogic();
  _setMapStage(MST_IDLE, /*bForce=*/true);
}

void LC_MapLogic_FightBase::StartLogic() {
  LC_MapLogicBase::StartLogic();
  _startAllFightDecoration();
  _hideTopBar();
  _showBattleScreens();
}

void LC_MapLogic_FightBase::EndLogic() {
  if (std::exchange(m_bEnded, true)) return;
  LC_MapLogicBase::EndLogic();
  _clearTroopRecords();
  LC_HeroSkillManager::Instance()->EndMapLogic();
  LC_ActorManager_Unit::Instance()->DestroyAllUnit();
  LC_DropManager::Instance()->DestroyAllDrop();
  if (LC_ProjectileManager* kProjectiles = LC_ProjectileManager::Instance()) kProjectiles->DestroyAllProjectile();
  SetMusic(AD_BGMManager::BST_NONE);
  if (UI_Manager* kScreens = UI_Manager::Instance())
    for (UIType eScreen : SCREENS_AT_END) kScreens->HideUISystem(eScreen, /*bUnload=*/false);
  _callScript(m_kLuaFunction_EndLogic);
}

void LC_MapLogic_FightBase::_takeSettingOf(const LC_MapLogic_FightBase& kOther) {
  static_cast<SceneLighting&>(*this) = kOther;
  m_kRotation_SunLight = kOther.m_kRotation_SunLight;
  m_bEnableFOW = kOther.m_bEnableFOW;
  m_kColor_FOWLight = kOther.m_kColor_FOWLight;
  m_fIntensity_FOWLight = kOther.m_fIntensity_FOWLight;
  m_eBGMSceneType = kOther.m_eBGMSceneType;
  m_fCameraRot = kOther.m_fCameraRot;
  m_iCameraFOV = kOther.m_iCameraFOV;
}

void LC_MapLogic_FightBase::_initSceneEffect(LC_SceneBase* kScene) {
  if (!kScene && LC_SceneManager::Instance()) kScene = LC_SceneManager::Instance()->GetCurrentShowScene();
  if (!kScene) return GS_Debug::LogError("Can't find scene");
  Apply(kScene->m_kSunLight);
  platform::world().set("g_ColorFOWLight", m_kColor_FOWLight);
  platform::world().set("g_FOWLightAmount", m_fIntensity_FOWLight);
  if (kScene->m_kSunLight) kScene->m_kSunLight->object().setRotation(platform::fromAngles(m_kRotation_SunLight));
}

void LC_MapLogic_FightBase::_showBattleScreens() {
  for (UIType eScreen : SCREENS_AT_START)
    if (eScreen != UI_SYSTEM_RADERMAP || m_kRules.m_bRadar) _showScreen(eScreen);
}

void LC_MapLogic_FightBase::_showScreen(UIType eScreen) {
  if (UI_Manager* kScreens = UI_Manager::Instance()) kScreens->ShowUISystem(eScreen);
}

void LC_MapLogic_FightBase::_hideTopBar() {
  UI_Helper::PlayUITopBarShowTypeAnim(UI_Sys_TopBar::ST_NONE, 0);
  // The main map has brought out day and magic force as it left, whatever the bar's type; they would lie under the
  // brief.
  UI_Helper::PlayUISystemAnimation(UI_SYSTEM_TOPBAR, AnimationName::UI_SPECIAL_2, 0);
}

// ---- The script and what it is offered

void LC_MapLogic_FightBase::_startScript() {
  if (!m_kLuaComponent) return;
  m_kLuaComponent->InitLuaScript();
  const platform::ScriptTable& kScript = m_kLuaComponent->GetLuaScriptTable();
  if (!kScript) return;
  kScript.set("HostSelf", this);
  m_kLuaFunction_StartLogic = kScript.get("StartLogic").function();
  m_kLuaFunction_UpdateLogic = kScript.get("UpdateLogic").function();
  m_kLuaFunction_EndLogic = kScript.get("EndLogic").function();
  _callScript(kScript.get("InitLogic").function());
}

// It is authored, but was not loaded or has been dropped.
bool LC_MapLogic_FightBase::_isOutOfOrder() const { return m_kLuaComponent && !m_kLuaComponent->GetLuaScriptTable(); }

// A script that fails while it sets the battle up is dropped: it has left goals and enemies half made.
void LC_MapLogic_FightBase::_callScript(const platform::ScriptFunction& kFunction) {
  if (!kFunction || !m_kLuaComponent || _isOutOfOrder()) return;
  const bool bSetsUp = m_eCurrentMapStageType < MST_FIGHT;
  if (m_kLuaComponent->CallLuaFunction(kFunction).failed() && bSetsUp) m_kLuaComponent->destroyed();
}

LC_MapLogic_FightBase::SpawnConfigRef LC_MapLogic_FightBase::GetSpawnConfigDataEntry(SpawnConfigType eType,
                                                                                     bool bCreate) {
  const auto kFound = m_kSpawnConfigDataEntryList.find(eType);
  if (kFound != m_kSpawnConfigDataEntryList.end()) return kFound->second;
  if (!bCreate) return nullptr;
  return m_kSpawnConfigDataEntryList[eType] = std::make_shared<SpawnConfigDataEntry>();
}

void LC_MapLogic_FightBase::NotifyMFOEvent(const std::string& kEvent) {
  if (std::ranges::find(m_kConfig_MFOEventList, kEvent) == m_kConfig_MFOEventList.end())
    return GS_Debug::LogError("MFO Event is not set");
  for (const auto& kObject : m_kMFOArray) {
    if (GS_Debug::DebugModel()) kObject->Debug_RecordRecvEvent(kEvent);
    kObject->NotifyMFOEvent(kEvent);
  }
}

// ---- The components

void LC_MapLogic_FightBase::_initAllFightDecoration() {
  // A broken scene has left gaps, and has said so when it was read.
  std::erase(m_kFightActions, nullptr);
  std::erase(m_kFightConditions, nullptr);
  std::erase(m_kRateConditions, nullptr);
  std::erase(m_kMFOArray, nullptr);

  for (const auto& kAction : m_kFightActions) kAction->InitAction(this);
  for (const auto& kCondition : m_kFightConditions) kCondition->InitCondition(this);
  for (const auto& kCondition : m_kRateConditions) kCondition->InitCondition(this);
  for (const auto& kObject : m_kMFOArray) kObject->ReUse();
}

void LC_MapLogic_FightBase::_startAllFightDecoration() {
  for (const auto& kAction : m_kFightActions) kAction->StartAction();
  for (const auto& kCondition : m_kFightConditions) kCondition->StartCondition();
  for (const auto& kCondition : m_kRateConditions) kCondition->StartCondition();
}

void LC_MapLogic_FightBase::_updateAllFightDecoration() {
  for (const auto& kAction : m_kFightActions) kAction->UpdateAction();
  for (const auto& kCondition : m_kFightConditions) kCondition->UpdateCondition();
}

void LC_MapLogic_FightBase::_endAllFightDecoration() {
  for (const auto& kAction : m_kFightActions) kAction->EndAction();
  for (const auto& kCondition : m_kFightConditions) kCondition->EndCondition();
  for (const auto& kCondition : m_kRateConditions) kCondition->EndCondition();
}

// ---- From stage to stage

void LC_MapLogic_FightBase::_setMapStage(MapStageType eStage, bool bForce) {
  if (eStage == m_eCurrentMapStageType && !bForce) return;
  m_eCurrentMapStageType = eStage;
  m_fCurrentMapStageStartTime = UT_TimeManager::ProcessTime();
  switch (eStage) {
    case MST_IDLE: return _enterIdle();
    case MST_FIGHT_START: return _enterFightStart();
    case MST_FIGHT: return;
    case MST_FIGHT_END: return _enterFightEnd();
    case MST_END:
      _emptySpawnQueue();
      LC_ActorManager_Unit::Instance()->DestroyAllUnit();
      return _enterEnd();
  }
}

bool LC_MapLogic_FightBase::_stageLastedOver(float fSeconds) const {
  return UT_TimeManager::ProcessTime() > m_fCurrentMapStageStartTime + fSeconds;
}

void LC_MapLogic_FightBase::_enterIdle() {
  _initDropChestConfig();
  _initUnitTroopRecordEntries();
}

void LC_MapLogic_FightBase::_enterFightStart() {
  _callScript(m_kLuaFunction_StartLogic);
  if (m_kRules.m_bStartEffect) PlayEffect(UI_Page_MapLogic_Effect::ET_FIGHT_START);
}

void LC_MapLogic_FightBase::_enterFightEnd() {
  _endAllFightDecoration();
  _computeVictoryRateStar();
  PlayEffect(m_eFightResult == FR_WIN ? UI_Page_MapLogic_Effect::ET_FIGHT_WIN : UI_Page_MapLogic_Effect::ET_FIGHT_LOSE);
}

void LC_MapLogic_FightBase::_enterEnd() { _showScreen(UI_SYSTEM_FIGHTRESULT); }

void LC_MapLogic_FightBase::UpdateLogic() {
  if (m_bEnded) return;
  switch (m_eCurrentMapStageType) {
    case MST_FIGHT_START:
      if (_stageLastedOver(m_kRules.m_fStartDelay)) _setMapStage(MST_FIGHT);
      break;
    case MST_FIGHT: _updateFightStage(); break;
    case MST_FIGHT_END:
      if (_stageLastedOver(SECONDS_UNTIL_RESULT)) _settle();
      break;
    default: break;
  }
}

// The loot of the last kills still lies on the field.
void LC_MapLogic_FightBase::_settle() {
  LC_DropManager::Instance()->PickAllDrop();
  _setMapStage(MST_END);
}

void LC_MapLogic_FightBase::FinishBeforeEnd() {
  if (m_eCurrentMapStageType != MST_FIGHT_END || m_bEnded) return;
  _settle();
  EndLogic();
}

void LC_MapLogic_FightBase::_updateFightStage() {
  // Without its script no enemy comes, and the goals would be met at once. Only a retreat ends such a battle.
  if (_isOutOfOrder()) return;
  _callScript(m_kLuaFunction_UpdateLogic);
  if (m_eFightResult != FR_NONE || !_stageLastedOver(m_kRules.m_fCheckDelay)) return;
  _updateFight();
  if (m_eFightResult != FR_NONE || !m_kRules.m_bMoraleBuffs || !m_kTimer_UpdateMoraleEffect.IsExpire()) return;
  for (int iUnitTypeID : GetAllTroopRecordUnitTypeIDList()) _updateUnitMoraleEffect(iUnitTypeID);
}

void LC_MapLogic_FightBase::_updateFight() {
  _updateAllFightDecoration();
  _checkMainTargets();
}

// ---- The result

void LC_MapLogic_FightBase::_checkMainTargets() {
  bool bHeld = false, bFailed = false;
  for (const auto& kCondition : m_kFightConditions) {
    if (!kCondition->IsMainTarget()) continue;
    bHeld |= kCondition->GetConditionStatus() == LC_FightConditionBase::CS_HOLD;
    bFailed |= kCondition->GetConditionStatus() == LC_FightConditionBase::CS_FAILURE;
  }
  if (!bHeld && !bFailed) {
    if (_endFight(FR_WIN)) _onWinByConditions();
    return;
  }
  const bool bTroopGone = !m_kRules.m_bChallenge && Player().m_kAsset_Troop.GetUnitCountInTroop() == 0;
  if (bFailed || bTroopGone) _endFight(FR_FAILURE);
}

bool LC_MapLogic_FightBase::_endFight(FightResult eResult) {
  if (m_eFightResult != FR_NONE) return false;
  m_eFightResult = eResult;
  _setMapStage(MST_FIGHT_END);
  return true;
}

void LC_MapLogic_FightBase::_computeVictoryRateStar() {
  using Rate = LC_MapLogic_RateConditionBase;
  m_iVictoryRateStar = 0;
  if (m_eFightResult != FR_WIN) return;
  Rate::RateType eWorst = Rate::RT_S;
  for (const auto& kCondition : m_kRateConditions) eWorst = std::min(eWorst, kCondition->GetRateType());
  m_iVictoryRateStar = eWorst == Rate::RT_S ? 3 : eWorst >= Rate::RT_B ? 2 : 1;
}

// ---- Game events

void LC_MapLogic_FightBase::NotifyGameEvent(const LC_GameEvent& kEvent) {
  if (m_bEnded) return;
  _keepBooksOn(kEvent);
  for (const auto& kAction : m_kFightActions) kAction->NotifyGameEvent(kEvent);
  for (const auto& kCondition : m_kFightConditions) kCondition->NotifyGameEvent(kEvent);
  for (const auto& kCondition : m_kRateConditions) kCondition->NotifyGameEvent(kEvent);

  const LC_GameEvent::GameEventType eType = kEvent.EventType();
  if (eType == m_kRules.m_eReadyEvent) _onReady();
  else if (eType == LC_GameEvent::ET_UNIT_DEAD) _onUnitDead(UnitEvent(kEvent));
  else if (eType == LC_GameEvent::ET_FIGHT_GIVEUP && m_eFightResult == FR_NONE) _giveUp();
  else if (eType == LC_GameEvent::ET_FIGHT_DEBUG_WIN && !m_kRules.m_bChallenge) _endFight(FR_WIN);
}

void LC_MapLogic_FightBase::_onReady() {
  if (m_eCurrentMapStageType == MST_IDLE) _setMapStage(MST_FIGHT_START);
  else if (m_kRules.m_bChallenge) GS_Debug::LogError("MapLogic Error");
}

void LC_MapLogic_FightBase::_giveUp() { _endFight(m_kRules.m_bChallenge ? FR_WIN : FR_FAILURE); }
