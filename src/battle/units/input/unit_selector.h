// The player never steers a unit directly. The battle screens say which units are selected; the selector turns touches
// on the field into orders for them: a tap on a foe attacks, a tap on the ground moves, a long press holds. While a
// hero's skill or a unit's manual skill waits for its place, the tap releases that skill instead.
//
// It stands in "Managers/Services" and outlives the battles. The selection holds ids; units that are gone or dead
// leave it by themselves, one in each frame.
#pragma once

#include "core/states/state_types.h"
#include "platform/ground/objects/event.h"
#include "platform/ground/objects/scene_object.h"

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class LC_Actor_Unit;
class LC_AICommand_UnitBase;
class RD_ManulSkillTip_Base;

class LC_UnitSelector : public platform::Component {
public:
  using StateType = LC_StateDefine::StateType;
  using Event_DoubleClickOnUnit = platform::Event<uint32_t>;

  // Unit types of the troop, and one key for all reinforcements and function units.
  using TroopKeys = std::vector<int>;
  static constexpr int REINFORCE_KEY = -1;

  // The hero's skill that waits for its place.
  struct HeroSkillEntry {
    void ReUse() { *this = {}; }
    int HeroSkillTypeID() const { return m_iHeroSkillTypeID; }
    bool WaitSkillLocation() const { return m_bWaitSkillLocation; }

    int m_iHeroSkillTypeID = 0;  // 0: none
    bool m_bWaitSkillLocation = false;
    std::optional<platform::Vec3> m_kTappedPoint{};  // while the executor still comes in: it is cast there afterwards
  };

  // The manual skill of a unit type that waits for its place. Changes mark ST_UNITSELECTOR_SKILL_WAITPENDING.
  class UnitManulSkillEntry {
  public:
    static bool IsManulSkillState(StateType eStateType);
    void ReUse();
    bool Valide() const { return m_iUnitTypeID > 0; }
    int UnitTypeID() const { return m_iUnitTypeID; }
    void SetUnitTypeID(int iUnitTypeID);
    StateType SkillStateType() const { return m_eSkillStateType; }
    void SetSkillStateType(StateType eStateType);                 // only a manual skill's
    int ManulPendingType() const { return m_eManulPendingType; }  // an LC_Skill_Base::ManulPendingType
    void SetManulPendingType(int eManulPendingType);
    platform::Vec3 ManulTipCenter() const { return m_kManulTipCenter; }
    void SetManulTipCenter(platform::Vec3 kCenter) { m_kManulTipCenter = kCenter; }

  private:
    int m_iUnitTypeID = 0;
    StateType m_eSkillStateType = LC_StateDefine::ST_SKILL_MANUL_1;
    int m_eManulPendingType = 0;
    platform::Vec3 m_kManulTipCenter;
  };

  static LC_UnitSelector* Instance();  // none in a scene without one
  void frame() override;

  // The selection
  void AddSelectUnit(LC_Actor_Unit* kUnit);
  void ClearSelectUnits() { m_kSelectUnitIDs.clear(); }
  bool IsSelectUnit(uint32_t uiUnitID) const;
  bool HaveSelectUnit() const { return !m_kSelectUnitIDs.empty(); }
  const std::vector<uint32_t>& GetAllSelectUnitIDs() const { return m_kSelectUnitIDs; }
  std::vector<LC_Actor_Unit*> LivingSelectUnits() const;  // in the order of the selection
  void UpdateSelectionStatics();  // counts the types anew: whoever adds to the selection calls it at the end
  const std::map<int, int>& SelectUnitTypeMap() const { return m_kSelectUnitTypeMap; }
  // The screen goes on changing its list. Units that are spawned join the selection when it holds their key.
  void SetSelectTroopUnitTypeIDList(std::shared_ptr<const TroopKeys> kKeys);
  void OnSpawnUnit(LC_Actor_Unit& kUnit);

  // Its centre, and the camera
  platform::Vec3 GetSelectionCenterPos() const { return m_kSelectionCenter->worldPosition(); }
  void FocusSelectionCenter();
  bool FollowSelectionCenter() const;
  void SetFollowSelectionCenter(bool bIgnored);  // toggles

  // Touches, in pixels of the screen, and the orders that they give (unit_selector_orders.cpp)
  std::vector<uint32_t> EnemiesUnder(platform::Vec2 kScreenPosition) const;  // those whom a tap there means
  void OnUnitDead(const LC_Actor_Unit& kUnit);                               // a tap may mean him for a moment yet
  // Who was under the finger when it came down is meant, though he has run on since.
  void OnTapGesture(platform::Vec2 kScreenPosition, const std::vector<uint32_t>& kPressedEnemyIDs = {});
  void OnDoubleTapGesture(platform::Vec2 kScreenPosition);
  void StartHoldUnits(platform::Vec2 kScreenPosition);
  void OnDragGesture(platform::Vec2 kScreenPosition);
  void EndHoldUnits();
  // The zero point stands for each unit's own place in a hold order, and for the centre as the effect's place.
  void OnAICommandToAllSelectUnit(const std::shared_ptr<LC_AICommand_UnitBase>& kAICommand,
                                  platform::Vec3 kGfxLocation);
  void CancelAimingAndHold();  // with the guides and the hold marker: when all units are destroyed

  // Skills that are aimed by hand (unit_selector_aiming.cpp)
  void OnManulPendingSkillToSelectUnits(int iUnitTypeID, StateType eSkillStateType);
  bool SomebodyAims() const { return m_kUnitManulSkillEntry.Valide() && _firstAimingUnit(); }
  void CancelExecuteHeroSkill();  // and puts its executor away
  void ResetSkillEntries();

  // The units' voices, each kind at most once in a second or two (unit_selector_voices.cpp)
  void PlayUnitSelectAudio(int iUnitTypeID);
  void PlayUnitTauntAudio(int iUnitTypeID);
  void PlayAllUnitSelectAudio();
  void PlayAllUnitsTauntAudio();
  void PlayAllUnitsMoveAudio();

  platform::Ref<platform::SceneObject> m_kSelectionCenter;
  platform::Ref<platform::SceneObject> m_kGfxRootNode;  // the hold point under the finger; carries the marker
  UnitManulSkillEntry m_kUnitManulSkillEntry;
  HeroSkillEntry m_kHeroSkillEntry;
  Event_DoubleClickOnUnit m_kEvent_DoubleClickOnUnit;

private:
  enum class Voice { Select, Taunt, Move };
  // As he stood when he fell: whoever was called up leaves no corpse, and others are knocked away.
  struct FallenEnemy {
    uint32_t m_uiID;
    platform::Vec3 m_kPlace;
    float m_fRadius, m_fHeight;
    double m_fMeantUntil;
  };
  static std::optional<platform::Vec3> _terrainAt(platform::Vec2 kScreenPosition);
  std::vector<uint32_t> _enemiesJustFallenAt(platform::Vec3 kPoint) const;
  bool _dropOneLostUnit();
  void _updateSelectionCenter();

  void _castHeroSkill();
  bool _pickEnemy(platform::Vec2 kScreenPosition, platform::Vec3 kPoint, const std::vector<uint32_t>& kPressedEnemyIDs);
  void _pickSkillTarget(platform::Vec3 kPoint);
  void _pickTerrain(platform::Vec3 kPoint);
  void _removeHoldMarker();

  void _beginAim(int iUnitTypeID, StateType eSkillStateType, int eAimingKind);
  bool _releaseAimedSkill(LC_Actor_Unit& kUnit, platform::Vec3 kPoint);
  static void _countUnitSkillUse();
  bool _aims(const LC_Actor_Unit& kUnit) const;  // is meant by the aim, and ready for it
  LC_Actor_Unit* _aimingUnit(uint32_t uiUnitID) const;
  LC_Actor_Unit* _firstAimingUnit() const;
  bool _aimIsOver() const;
  void _updateGuides();
  void _updateLineGuides();
  void _updateCircleGuide(const LC_Actor_Unit& kFirst);
  void _createGuide(uint32_t uiKey, uint32_t uiUnitID);
  void _destroyAllGuides();

  bool _playVoice(int iUnitTypeID, Voice eVoice) const;
  void _playVoicesOfSelection(Voice eVoice);

  std::vector<uint32_t> m_kSelectUnitIDs;
  std::vector<FallenEnemy> m_kFallenEnemies;  // of the last moment
  std::map<int, int> m_kSelectUnitTypeMap;
  std::shared_ptr<const TroopKeys> m_kSelectTroopUnitTypeIDList;
  int m_iSelectionGfxID = 0;                                                     // of the hold marker; 0: none
  std::map<uint32_t, platform::Ref<RD_ManulSkillTip_Base>> m_kManulSkillTipMap;  // by unit; the one circle under 0
  double m_fLastAimTime = 0;  // when a unit was last ready to follow the aim
  double m_fLastPlayUnitSelectAudioTime = 0, m_fLastPlayUnitTauntAudioTime = 0, m_fLastPlayUnitMoveAudioTime = 0;

  BOOST_DESCRIBE_CLASS(LC_UnitSelector, (platform::Component),
                       (m_kSelectionCenter, m_kGfxRootNode, m_kEvent_DoubleClickOnUnit, Instance,
                        CancelExecuteHeroSkill),
                       (), ())
};
