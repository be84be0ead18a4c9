// The main component of a battle unit. Its template wires it to a state machine, a movement, a body, an avatar, target
// scanners and a behaviour tree; the actor holds who the unit is and what it carries: attributes, hit points, buffs,
// skill requests and the player's order.
//
// The registry takes a unit from the pool, begins its new life with Init and InitLogicData (not with ReUse, which
// nothing in the game calls), updates it about three times a second and gives it back. Whoever remembers a unit beyond
// a call keeps its id, for the object lives on as another unit.
#pragma once

#include "battle/skills/skill_enums.h"
#include "battle/units/actor/attributes.h"
#include "battle/units/actor/logic_object.h"
#include "battle/units/scanning/filter_map.h"
#include "core/states/state_types.h"
#include "platform/ground/basics/mathematics.h"
#include "presentation/audio/sound_cell.h"
#include "presentation/render_helper.h"

#include <memory>
#include <vector>

namespace platform {
class Body;
class TreeRunner;
}  // namespace platform
class LC_AICommand_UnitBase;
class LC_BuffBase;
class LC_Movement_Base;
class LC_Skill_Base;
class LC_SkillPendingEntry;
class LC_StateMachine_ActorBase;
class LC_UnitScanner_Base;
class RD_UnitHPBar;
class RD_VisibleEffectBase;
class UI_Com_UnitBuffTitle;
struct Revealer;

class LC_ActorBase : public LC_LogicObjectBase {
public:
  using StateType = LC_StateDefine::StateType;
  using SkillRequest = std::shared_ptr<LC_SkillPendingEntry>;  // shared with its producer, who may refill it

  void Init() override;
  void ReUse() override;
  void UpdateLogic() override;  // machine, movement and look; at most once a second for whom the player cannot see

  LC_Movement_Base* Movement() const;
  LC_StateMachine_ActorBase* StateMachine() const;
  platform::Body* RigidBody() const;
  platform::TreeRunner* AIRunner() const;
  StateType CurrentStateType() const;  // ST_NONE without a machine
  bool IsInSkill() const;              // an automatic or a manual one
  platform::Vec3 Position() const;     // in the world
  float MoveSpeed_Walk() const { return m_fMoveSpeed_Walk; }
  float MoveSpeed_Runk() const { return m_fMoveSpeed_Run; }
  bool InView() const { return m_bInView; }
  void SetInView(bool bInView) { m_bInView = bInView; }
  bool IsReveal() const { return m_bIsReveal; }
  bool IsSeen() const { return m_bInView && m_bIsReveal; }

  // Skills are the states of the machine that derive from LC_Skill_Base.
  bool HaveSkill(StateType eStateType) const;  // any state of that id
  LC_Skill_Base* GetSkill(StateType eStateType) const;
  virtual bool IsSkillInCD(StateType eStateType) const;
  virtual float GetSkillLeftCD(StateType eStateType) const;
  virtual void EnableBiggerMass(bool /*bEnable*/) {}

  // The queue of skill requests. Only its head is ever asked, so a ready request never passes a waiting one.
  virtual void AddPendingSkill(SkillRequest kEntry);
  void RemovePendingSkill(StateType eStateType);  // the first of that skill
  void ClearPendingSkill() { m_kPendingSkills.clear(); }
  int GetPendingSkillCount() const { return static_cast<int>(m_kPendingSkills.size()); }
  bool IsPendingSkill(StateType eStateType) const;
  void UpdatePendingSkillList();
  LC_SkillPendingEntry* GetExecuteSkillPendingEntry() const { return m_kExecuteSkillPendingEntry.get(); }

  platform::MayBeNone<LC_Movement_Base> m_kMovement;
  RD_Helper::ModelType m_eModelType = RD_Helper::VT_3D;
  bool m_bIsSelectable = false;  // a note for people
  platform::MayBeNone<platform::TreeRunner> m_kAIRunner;
  platform::MayBeNone<LC_StateMachine_ActorBase> m_kStateMachine;
  platform::MayBeNone<platform::Body> m_kRigidBody;

protected:
  LC_Skill_Base* _getSkillOrLog(StateType eStateType) const;
  bool m_bInView = true;
  bool m_bIsReveal = false;

private:
  void _forgetLastLife();
  bool _isStuckOnItsWay() const;
  bool _goesInVain(LC_SkillPendingEntry& kRequest, LC_Skill_Base& kSkill) const;

  float m_fMoveSpeed_Walk = 0, m_fMoveSpeed_Run = 0;
  std::vector<LC_Skill_Base*> m_kSkills;  // of the machine, found at Init: the tree asks for them in every frame
  std::vector<SkillRequest> m_kPendingSkills;
  SkillRequest m_kExecuteSkillPendingEntry;  // of the skill that was started last
  double m_fLastUpdateLogicTime = 0;

  BOOST_DESCRIBE_CLASS(LC_ActorBase, (LC_LogicObjectBase),
                       (m_kMovement, m_bIsSelectable, m_kAIRunner, m_kStateMachine, m_kRigidBody, CurrentStateType,
                        IsInSkill, Position, InView, IsReveal, HaveSkill, ClearPendingSkill),
                       (), ())
};

class LC_Actor_Unit : public LC_ActorBase {
public:
  using BuffList = std::vector<std::shared_ptr<LC_BuffBase>>;  // in the order of their starts, one for each type

  // Life in the registry (unit.cpp)
  void Init() override;
  virtual void InitLogicData();  // what the unit table says
  virtual void InitVisibleData();
  virtual void UnInitVisibleData();
  void StartBorn();
  void UpdateLogic() override;
  void EnableFOWRevealer(float fRevealerRadius);  // only the player's own units see
  void DisableFOWRevealer();
  void contactBegan(platform::Collider& kOther) override;
  void destroyed() override;

  // Who it is
  LC_Helper::FactionType FactionType() const { return m_eFactionType; }
  void SetFactionType(LC_Helper::FactionType eFactionType) { m_eFactionType = eFactionType; }  // never once registered
  LC_Helper::UnitTagType TagType() const { return m_eTagType; }
  void SetTagType(LC_Helper::UnitTagType eTagType);
  int Race() const { return m_iRace; }
  LC_Helper::UnitMoveMode ConfigMoveMode() const { return m_eMoveMode; }
  LC_Helper::UnitMoveMode MoveMode() const;  // on the ground while a burrower uses a skill or a flyer cannot fly
  virtual bool CanSelect() const;

  // Its body
  float Height() const { return m_fHeight; }
  float Radius() const { return m_fRadius; }
  float FixedMass() const { return m_fMass; }
  float DynamicMass() const;
  void EnableBiggerMass(bool bEnable) override;
  void PunchDown(platform::Vec3 kForce);  // nothing for a unit without the state
  void PunchBack(platform::Vec3 kForce);

  // Attributes (unit_attributes.cpp). Each builder drops all sources, and none touches the hit points.
  int GetUnitAttribute(UnitAttributeType eType) const { return m_kAttributeMap.GetAttributeFinalValue(eType); }
  LC_ActorAttribute_Map& AttributeMap() { return m_kAttributeMap; }
  int AttributeLevel() const { return m_iAttributeLevel; }
  int AttributeBaseRate() const { return m_iAttributeBaseRate; }
  void InitAttributeFromAssets();
  void InitAttributeFromManulAttributeRate(int iAttributeRate);
  void InitAttributeFromManulRankAndAttributeRate(int iRank, int iAttributeRate);
  void InitAttributeFromOtherUnit(const LC_Actor_Unit& kOtherUnit);
  void InitAttributeBaseRate(int iAttributeRate);  // adds to earlier rates

  // Hit points, death and the corpse (unit_hit_points.cpp). The source of a damage is written before the hit points.
  int HP() const { return m_iHP; }
  void SetHP(int iHP);  // below 1 it kills, above 0 it revives
  void FullHP();
  bool Dead() const { return m_bIsDead; }
  uint32_t LastDamageSrcUnitID() const { return m_uiLastDamageSrcUnitID; }
  void SetLastDamageSrcUnitID(uint32_t uiUnitID) { m_uiLastDamageSrcUnitID = uiUnitID; }
  int LastDamageSrcUnitTypeID() const { return m_iLastDamageSrcUnitTypeID; }
  void SetLastDamageSrcUnitTypeID(int iUnitTypeID) { m_iLastDamageSrcUnitTypeID = iUnitTypeID; }
  float LifeTime() const { return m_fLifeTime; }  // 0: no limit
  void SetLifeTime(float fLifeTime) { m_fLifeTime = fLifeTime; }
  float CorpseRemainTime() const { return m_fCorpseRemainTime; }
  void SetCorpseRemainTime(float fTime) { m_fCorpseRemainTime = fTime; }
  bool CanDeleteCorpse(double fCurrentTime) const;
  bool CanUseCorpse() const;
  void DeleteCorpse();  // at the registry's next tick
  RD_UnitHPBar* HPBarUI() const;

  // Skills (unit_requests.cpp). Cooldowns shrink with the attack speed.
  bool IsSkillInCD(StateType eStateType) const override;  // also for a skill that it lacks
  float GetSkillLeftCD(StateType eStateType) const override;
  const LC_Skill_Base* GetReadySkill(StateType eStateType) const;  // none while it cools down or is asked for already
  void AddPendingSkill(SkillRequest kEntry) override;
  bool ManulPendingAttackSkill(const LC_Actor_Unit& kAttackTarget);  // false while the first skill cools down
  bool AutoUseManulSkill() const;                                    // never in the player's troop
  void SetAutoUseManulSkill(bool bAuto) { m_bAutoUseManualSkill = bAuto; }
  void PlayTauntAudio() const;

  // Buffs (unit_buffs.cpp). A negative life time is endless. The dead take none, and without force only creatures do.
  void ActiveBuff(int iBuffTypeID, uint32_t uiAttacherUnitID, float fTotalLifeTime, bool bForce);
  void DeactiveBuff(int iBuffTypeID);
  void ClearAllBuff();
  LC_BuffBase* GetBuff(int iBuffTypeID) const;
  const BuffList& BuffMap() const { return m_kBuffMap; }
  bool HaveSkillBuffFlag(LC_SkillHelper::SkillBuffFlag eFlag) const { return (m_uiSkillBuffFlags & eFlag) != 0; }
  void SetSkillBuffFlag(LC_SkillHelper::SkillBuffFlag eFlag, bool bOn);
  bool CanObey() const;  // neither stunned, nor asleep, nor in flight

  // Targets and the player's order
  LC_UnitFilterMap& UnitFilterMap() { return m_kUnitFilterMap; }
  const std::vector<platform::Ref<LC_UnitScanner_Base>>& GetUnitScannerList() const { return m_kUnitScannerList; }
  void UpdateUnitScanner(double fCurrentTime);
  bool HaveScannerTarget() const;
  bool HasFighterInReach() const;  // a foe whom it could strike from where it stands, and who strikes too
  void SetAICommand(std::shared_ptr<LC_AICommand_UnitBase> kCommand) { m_kCurrentAICommand = std::move(kCommand); }
  LC_AICommand_UnitBase* GetAICommand() const { return m_kCurrentAICommand.get(); }
  void ClearAICommand() { m_kCurrentAICommand.reset(); }

  // What stands over its head (unit_talk.cpp)
  bool CanAutoTalk() const { return m_bCanAutoTalk; }
  void SetCanAutoTalk(bool bCanTalk) { m_bCanAutoTalk = bCanTalk; }
  platform::Vec3 GetHeadPosition() const;
  void CreateBuffTitleUI();
  void PlaceBuffTitleUI();  // over the model in use, and hidden with it
  void DestroyBuffTitleUI();

  bool HasBody() const { return m_kRigidBody && m_kVisibleDataCollider; }  // not where its file is damaged

  int m_iUnitTypeID = 0;
  int m_iGridIndex = -1;  // the registry's cell; -1: none
  platform::Ref<platform::Collider> m_kVisibleDataCollider;
  std::vector<platform::Ref<LC_UnitScanner_Base>> m_kUnitScannerList;
  std::vector<platform::Ref<RD_VisibleEffectBase>> m_kVisbleEffectList;
  platform::MayBeNone<RD_UnitHPBar> m_kHPBarUI;

private:
  friend class LC_ActorManager_Unit;

  void _initBody();
  void _initSkillCD(StateType eStateType, const std::string& kSkillConfig);
  void _updateAICommand(double fCurrentTime);
  void _updateAvatarVisibility();
  void _punch(StateType eStateType, platform::Vec3 kForce);
  void _landAfterPunchDown();
  void StartVisibleEffect(int eEffectType);
  template<class Growing, class Fixed> void _buildBaseAttributes(Growing growing, Fixed fixed);
  void _onUnitDead();
  void _playDeadLook();
  void _playCommonDeadGfx();
  void _refreshHPBarVisibility();
  float _skillCDRate() const;
  void _updateAllBuffLogic(double fCurrentTime);
  platform::SceneObject* _headNode() const;  // none when the model has none
  void _initTalking();
  void _updateTalking(double fCurrentTime);

  LC_Actor_Unit* m_kNextInCell = nullptr;  // of the same faction group, by the registry
  LC_UnitFilterMap m_kUnitFilterMap;
  std::shared_ptr<Revealer> m_kFOWRevealer;
  SoundCell m_kTauntAduioResNameList, m_kDeadAduioResNameList;

  int m_iAttributeRank = 0, m_iAttributeLevel = 1, m_iAttributeBaseRate = 0;
  LC_ActorAttribute_AppendMap m_kBaseAppendMap;
  LC_ActorAttribute_Map m_kAttributeMap;
  BuffList m_kBuffMap, m_kBuffMap_CacheList;
  uint32_t m_uiSkillBuffFlags = 0;

  LC_Helper::UnitMoveMode m_eMoveMode = LC_Helper::UMM_NONE;
  int m_iRace = 0;
  float m_fHeight = 0, m_fRadius = 0, m_fMass = 0;
  LC_Helper::FactionType m_eFactionType = LC_Helper::FT_NEUTRAL_LOCAL;
  LC_Helper::UnitTagType m_eTagType = LC_Helper::UTT_UNIT_FUNC;

  int m_iHP = 0;
  bool m_bIsDead = false;
  double m_fSpawnTime = 0;
  float m_fLifeTime = 0, m_fCorpseRemainTime = 0;
  double m_fStartDeadTime = 0;  // below 0: the corpse is to go
  int m_iLastDamageSrcUnitTypeID = 0;
  uint32_t m_uiLastDamageSrcUnitID = LC_Helper::INVALID_ID;

  std::shared_ptr<LC_AICommand_UnitBase> m_kCurrentAICommand;
  bool m_bAutoUseManualSkill = true;
  SkillRequest m_kManulSkillPendingEntry;  // refilled for every attack order

  platform::Ref<UI_Com_UnitBuffTitle> m_kUnitBuffTitle;
  bool m_bCanAutoTalk = false;
  double m_fLastAutoTalkTime = 0, m_fLastUpdateAutoTalkTime = 0;

  BOOST_DESCRIBE_CLASS(LC_Actor_Unit, (LC_ActorBase),
                       (m_iUnitTypeID, m_kVisibleDataCollider, m_kUnitScannerList, m_kVisbleEffectList, m_kHPBarUI,
                        FactionType, TagType, Race, ConfigMoveMode, MoveMode, CanSelect, Height, Radius, FixedMass,
                        PunchDown, PunchBack, GetUnitAttribute, AttributeLevel, AttributeBaseRate, HP, SetHP, FullHP,
                        Dead, LastDamageSrcUnitID, SetLastDamageSrcUnitID, LastDamageSrcUnitTypeID,
                        SetLastDamageSrcUnitTypeID, LifeTime, SetLifeTime, CorpseRemainTime, SetCorpseRemainTime,
                        CanUseCorpse, DeleteCorpse, AutoUseManulSkill, SetAutoUseManulSkill, ActiveBuff, DeactiveBuff,
                        ClearAllBuff, HaveSkillBuffFlag, ClearAICommand, CanAutoTalk, SetCanAutoTalk, GetHeadPosition),
                       (), ())
};

// A unit with a solid model, whose animations move and turn the unit itself.
class LC_Actor_Unit_3D : public LC_Actor_Unit {
public:
  void InitVisibleData() override;

private:
  void _onAnimTranslate_3DModel(platform::Vec3 kTranslate, float fPhase);
  platform::Vec3 m_kLastAnimationTranslate;

  BOOST_DESCRIBE_CLASS(LC_Actor_Unit_3D, (LC_Actor_Unit), (), (), ())
};
