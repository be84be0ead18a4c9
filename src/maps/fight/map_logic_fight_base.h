// What all battles have in common: five stages from the brief to the result screen, the map script, and the components
// that the scene lists. Actions do something, conditions decide the battle, rate conditions grade it, and map objects
// stand on the field, driven by the script alone.
//
// A kind of battle gives its Rules and adds to what happens on entering a stage. A battle is decided once: whatever
// would end it afterwards is ignored, and so is everything after EndLogic. It runs to its end without any screen.
#pragma once

#include "core/shared/game_event.h"
#include "core/shared/time_manager.h"
#include "core/shared/ui_type.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_lighting.h"
#include "platform/ground/scripts/scripts.h"
#include "presentation/audio/bgm_manager.h"

class LA_LuaComponent;
class LC_Actor_Unit;
class LC_FightActionBase;
class LC_FightConditionBase;
class LC_MapLogic_RateConditionBase;
class LC_MFO;
class LC_SceneBase;
struct UnitEvent;

class LC_MapLogic_FightBase : public LC_MapLogicBase, public SceneLighting {
public:
  enum FightResult : int { FR_NONE, FR_FAILURE, FR_WIN };
  enum MapStageType : int { MST_IDLE, MST_FIGHT_START, MST_FIGHT, MST_FIGHT_END, MST_END };
  enum SpawnConfigType : int {
    SCT_NONE = 0,
    SCT_BUILDING_BEGIN = 100,
    SCT_BUILDING_MINOR,
    SCT_BUILDING_NORMAL,
    SCT_BUILDING_ELITE,
    SCT_BUILDING_END = 199,
    SCT_UNIT_BEGIN = 200,
    SCT_UNIT_MINOR,
    SCT_UNIT_NORMAL,
    SCT_UNIT_ELITE,
    SCT_UNIT_DUMMY1,
    SCT_UNIT_DUMMY2,
    SCT_UNIT_DUMMY3,
    SCT_UNIT_DUMMY4,
    SCT_UNIT_BOSS,
    SCT_UNIT_FUNCNPC,
    SCT_UNIT_CUSTOM_1 = 250,
    SCT_UNIT_CUSTOM_2,
    SCT_UNIT_CUSTOM_3,
    SCT_UNIT_CUSTOM_4,
    SCT_UNIT_CUSTOM_5,
    SCT_UNIT_END = 299
  };
  BOOST_DESCRIBE_NESTED_ENUM(FightResult, FR_NONE, FR_FAILURE, FR_WIN)
  BOOST_DESCRIBE_NESTED_ENUM(SpawnConfigType, SCT_NONE, SCT_BUILDING_BEGIN, SCT_BUILDING_MINOR, SCT_BUILDING_NORMAL,
                             SCT_BUILDING_ELITE, SCT_BUILDING_END, SCT_UNIT_BEGIN, SCT_UNIT_MINOR, SCT_UNIT_NORMAL,
                             SCT_UNIT_ELITE, SCT_UNIT_DUMMY1, SCT_UNIT_DUMMY2, SCT_UNIT_DUMMY3, SCT_UNIT_DUMMY4,
                             SCT_UNIT_BOSS, SCT_UNIT_FUNCNPC, SCT_UNIT_CUSTOM_1, SCT_UNIT_CUSTOM_2, SCT_UNIT_CUSTOM_3,
                             SCT_UNIT_CUSTOM_4, SCT_UNIT_CUSTOM_5, SCT_UNIT_END)

  // One group of units, as the script describes it to the map objects that spawn it.
  struct SpawnConfigDataEntry {
    std::vector<int> m_kConfig_UnitTypeIDList;  // one of them for each spawner
    int m_iConfig_UnitAttributeRank = 0, m_iConfig_UnitAttributeRate = 0, m_iConfig_UnitCount = 0;
    void Add_ConfigUnitTypeID(int iUnitTypeID) { m_kConfig_UnitTypeIDList.push_back(iUnitTypeID); }
    BOOST_DESCRIBE_CLASS(SpawnConfigDataEntry, (),
                         (m_kConfig_UnitTypeIDList, m_iConfig_UnitAttributeRank, m_iConfig_UnitAttributeRate,
                          m_iConfig_UnitCount, Add_ConfigUnitTypeID),
                         (), ())
  };
  using SpawnConfigRef = std::shared_ptr<SpawnConfigDataEntry>;

  // What one kind of killed enemy may drop in the whole battle. All zero: nothing.
  struct DropChestConfig {
    float m_fConfig_DropPrice = 0, m_fConfig_DropRate = 0;
    int m_iConfig_DropRewardConfigID = 0, m_iConfig_DropRaceType = 0;
    float m_fLeftCanDropPrice = 0;
    double m_fLastDropTime = 0;                                                           // process time
    void InitConfig(const std::string& kConfig, int iDropRewardConfigID, int iRaceType);  // "Price=100;Rate=0.2"
    BOOST_DESCRIBE_CLASS(DropChestConfig, (),
                         (m_fConfig_DropPrice, m_fConfig_DropRate, m_iConfig_DropRewardConfigID, m_iConfig_DropRaceType,
                          m_fLeftCanDropPrice, InitConfig),
                         (), ())
  };

  static LC_MapLogic_FightBase* Shown();  // none when the scene on show plays no battle

  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;  // the kinds then start their script
  void StartLogic() override;
  void EndLogic() override;
  void UpdateLogic() override;
  void FinishBeforeEnd();  // of the game: a battle that is decided is also paid
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;
  int FightWorldAreaID() const override { return m_iWorldAreaID; }

  int WorldAreaID() const { return m_iWorldAreaID; }
  MapStageType CurrentMapStageType() const { return m_eCurrentMapStageType; }
  bool CanCheckFightCondition() const { return m_eCurrentMapStageType == MST_FIGHT; }
  FightResult GetFightResult() const { return m_eFightResult; }
  int GetVictoryRateStar() const { return m_iVictoryRateStar; }                      // 0 to 3, once it is decided
  LC_GameEvent::GameEventType ReadyEvent() const { return m_kRules.m_eReadyEvent; }  // ends the brief
  const std::vector<platform::Ref<LC_FightConditionBase>>& GetFightConditionList() const { return m_kFightConditions; }
  const std::vector<platform::Ref<LC_MapLogic_RateConditionBase>>& GetRateConditionList() const {
    return m_kRateConditions;
  }

  DropChestConfig& DropChestConfig_Boss() { return m_kDropChestConfig_Boss; }
  DropChestConfig& DropChestConfig_Creature() { return m_kDropChestConfig_Creature; }
  DropChestConfig& DropChestConfig_Building() { return m_kDropChestConfig_Building; }
  SpawnConfigRef GetSpawnConfigDataEntry(SpawnConfigType eType, bool bCreate);  // scripts may give its name
  void NotifyMFOEvent(const std::string& kEvent);  // to all listed map objects, if it is a listed event

  void AddTroopKillRecord(int iUnitTypeID, int iKilledUnitTypeID, int iCount);  // silent without a record
  void AddTroopDeadRecord(int iUnitTypeID, int iCount);
  void AddTroopCanRespawnCount(int iUnitTypeID, int iCount);  // sets it
  void SetTroopMoraleChange(int iUnitTypeID, int iChange);

  bool m_bEnableFOW = false;
  platform::Vec3 m_kRotation_SunLight;  // degrees
  platform::Color m_kColor_FOWLight;
  float m_fIntensity_FOWLight = 1;
  AD_BGMManager::BGMSceneType m_eBGMSceneType = AD_BGMManager::BST_NONE;
  platform::MayBeNone<LC_MapLogic_FightBase> m_kSettingSource;  // whose light, fog, music and camera it takes over
  std::vector<platform::Ref<LC_FightActionBase>> m_kFightActions;
  std::vector<platform::Ref<LC_FightConditionBase>> m_kFightConditions;
  std::vector<platform::Ref<LC_MapLogic_RateConditionBase>> m_kRateConditions;
  std::vector<platform::Ref<LC_MFO>> m_kMFOArray;
  std::vector<std::string> m_kConfig_MFOEventList;
  platform::MayBeNone<LA_LuaComponent> m_kLuaComponent;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_FightBase, (LC_MapLogicBase, SceneLighting),
                       (m_bEnableFOW, m_kRotation_SunLight, m_kColor_FOWLight, m_fIntensity_FOWLight, m_eBGMSceneType,
                        m_kSettingSource, m_kFightActions, m_kFightConditions, m_kRateConditions, m_kMFOArray,
                        m_kConfig_MFOEventList, m_kLuaComponent, WorldAreaID, CanCheckFightCondition, GetFightResult,
                        GetVictoryRateStar, GetFightConditionList, GetRateConditionList, DropChestConfig_Boss,
                        DropChestConfig_Creature, DropChestConfig_Building, GetSpawnConfigDataEntry, NotifyMFOEvent,
                        AddTroopKillRecord, AddTroopDeadRecord, AddTroopCanRespawnCount, SetTroopMoraleChange),
                       (), ())

protected:
  // What sets a kind of battle apart. The defaults are those of a story battle.
  struct Rules {
    LC_Helper::MapLogicType m_eKind = LC_Helper::MT_NONE;
    LC_GameEvent::GameEventType m_eReadyEvent = LC_GameEvent::ET_MAPLOGIC_READY;
    float m_fStartDelay = 3;  // from the ready event to the fight
    float m_fCheckDelay = 3;  // from there until the components work; below 0: at once
    bool m_bStartEffect = false;
    // A challenge costs no units and needs no troop, giving it up is a win, and nobody wins it by a debug command.
    bool m_bChallenge = false;
    bool m_bMoraleBuffs = true;
    bool m_bCreaturesOnly = false;  // the deaths of buildings and bosses go into no record
    bool m_bRadar = true;
  };
  explicit LC_MapLogic_FightBase(const Rules& kRules);

  void _startScript();
  void _setMapStage(MapStageType eStage, bool bForce = false);
  bool _endFight(FightResult eResult);  // false: it was decided already
  bool _isOutOfOrder() const;           // its script is gone: it can only be left, and that costs nothing

  virtual void _enterIdle();        // drops and troop records
  virtual void _enterFightStart();  // the script starts
  virtual void _enterFightEnd();    // stars and fanfare
  virtual void _enterEnd();         // the field is empty: the kinds pay, this shows the result
  virtual void _updateFight();      // the components work, and the battle is judged
  virtual void _giveUp();
  virtual void _onWinByConditions() {}
  virtual void _onTroopUnitDead(int iUnitTypeID);
  virtual void _onEnemyDead(const UnitEvent& kDead);
  virtual void _initDropChestConfig();
  void _initUnitTroopRecordEntries() override;

  void _initSceneEffect(LC_SceneBase* kScene);  // none: the one on show
  void _startAllFightDecoration();
  void _updateAllFightDecoration();
  void _showBattleScreens();
  static void _showScreen(UIType eScreen);
  static void _hideTopBar();
  void _changeTroopMorale(int iChange);
  void _addDeadUnitToRespawn();

  int m_iWorldAreaID = 0;

private:
  void _takeSettingOf(const LC_MapLogic_FightBase& kOther);
  void _initAllFightDecoration();
  void _endAllFightDecoration();
  void _callScript(const platform::ScriptFunction& kFunction);
  void _updateFightStage();
  void _settle();
  void _checkMainTargets();
  void _computeVictoryRateStar();
  void _onReady();
  void _keepBooksOn(const LC_GameEvent& kEvent);
  void _onUnitDead(const UnitEvent& kDead);
  static void _changeMoraleWhenKillEnemy(int iUnitTypeID);
  static void _changeMoraleWhenUnitDead(int iUnitTypeID, int iDeadCount);
  void _updateUnitMoraleEffect(int iUnitTypeID);
  void _dropChestWhenKillEnemy(uint32_t uiUnitID);
  bool _stageLastedOver(float fSeconds) const;

  const Rules m_kRules;
  MapStageType m_eCurrentMapStageType = MST_IDLE;
  double m_fCurrentMapStageStartTime = 0;
  FightResult m_eFightResult = FR_NONE;
  int m_iVictoryRateStar = 0;
  bool m_bEnded = false;
  UT_Timer m_kTimer_UpdateMoraleEffect;
  std::vector<LC_Actor_Unit*> m_kUnitList;  // for the length of a pass
  std::map<SpawnConfigType, SpawnConfigRef> m_kSpawnConfigDataEntryList;
  DropChestConfig m_kDropChestConfig_Boss, m_kDropChestConfig_Creature, m_kDropChestConfig_Building;
  platform::ScriptFunction m_kLuaFunction_StartLogic, m_kLuaFunction_UpdateLogic, m_kLuaFunction_EndLogic;
};
