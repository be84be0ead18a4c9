// Scanners fill their unit's filter map with the units around it. They run when the unit's tree asks, at most once in
// their interval, and only while one of their lists is short. They add to the lists; the tree empties them.
#pragma once

#include "battle/units/scanning/filter_map.h"
#include "core/shared/shared_rules.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <string>

class LC_Actor_Unit;

class LC_UnitScanner_Base : public platform::Component {
public:
  virtual void Init(LC_Actor_Unit* kOwner, LC_UnitFilterMap* kUnitFilterMap);
  virtual void UpdateScanner(double fCurrentTime) = 0;
  bool HaveFilterTarget() const;  // any list, even an empty one
  void SetAdditionScanDistance(float fDistance) { m_fAdditionScanDistance = fDistance; }

  // Only the enemy scanner listens to these.
  virtual void AddManulUnit(const LC_Actor_Unit&, bool /*bForce*/) {}  // the only target, while it can be struck
  virtual void ClearManulUnit() {}
  virtual void SetMainTargetUnit(const LC_Actor_Unit&) {}  // the target at any distance, beside those within reach
  // Whether the unit could strike a foe from where it stands. Barracks and the like do not count: they harm nobody.
  virtual bool HasFighterInReach() const { return false; }

  float m_fScanInterval = 1;

protected:
  virtual bool _needScan(double fCurrentTime) const;
  bool _beginScan(double fCurrentTime);  // false: none is due
  int _count(LC_UnitFilterMap::FilterType eType) const { return m_kUnitFilterMap->GetUnitIDCountByFilerType(eType); }

  LC_Actor_Unit* m_kOwnerUnit = nullptr;
  LC_UnitFilterMap* m_kUnitFilterMap = nullptr;
  double m_fLastScanTime = 0;
  float m_fAdditionScanDistance = 0;

  BOOST_DESCRIBE_CLASS(LC_UnitScanner_Base, (platform::Component),
                       (m_fScanInterval, SetAdditionScanDistance, AddManulUnit, ClearManulUnit, SetMainTargetUnit), (),
                       ())
};

// The scan of one side, nearest first, into its three lists. It takes only units whose avatar shows.
//
// The search stops at the sum of the three maxima, also of kinds that are off, and walks from west to east: a large
// corpse maximum is how a template gets the nearest of a crowd.
class LC_UnitScanner_Nearby : public LC_UnitScanner_Base {
public:
  float m_fMaxScanDistance = 10;
  bool m_bFixedDistance = false;  // a map cannot add to it
  bool m_bScanGroundUnit = false, m_bScanAirUnit = false, m_bScanCorpseUnit = false;
  int m_iMaxGroundUnitScanCount = 1, m_iMaxAirUnitScanCount = 1, m_iMaxCorpseUnitScanCount = 1;

protected:
  struct Lists {
    LC_UnitFilterMap::FilterType eGround, eAir, eCorpse;
  };
  explicit LC_UnitScanner_Nearby(Lists kLists) : m_kLists(kLists) {}
  bool _needScan(double fCurrentTime) const override;
  float _distance() const { return m_fMaxScanDistance + (m_bFixedDistance ? 0 : m_fAdditionScanDistance); }
  void _scan(bool bFoes, float fRadius, LC_Actor_Unit* kFirstCandidate);
  void _addUnit(const LC_Actor_Unit& kUnit);
  LC_Helper::FactionGroupType _group(bool bFoes) const;  // the other way round for a confused unit
  bool _accepts(const LC_Actor_Unit& kUnit) const;

  const Lists m_kLists;

private:
  BOOST_DESCRIBE_CLASS(LC_UnitScanner_Nearby, (LC_UnitScanner_Base),
                       (m_fMaxScanDistance, m_bFixedDistance, m_bScanGroundUnit, m_bScanAirUnit, m_bScanCorpseUnit,
                        m_iMaxGroundUnitScanCount, m_iMaxAirUnitScanCount, m_iMaxCorpseUnitScanCount),
                       (), ())
};

class LC_UnitScanner_NearbyEnemy : public LC_UnitScanner_Nearby {
public:
  LC_UnitScanner_NearbyEnemy();
  void Init(LC_Actor_Unit* kOwner, LC_UnitFilterMap* kUnitFilterMap) override;
  void UpdateScanner(double fCurrentTime) override;
  void AddManulUnit(const LC_Actor_Unit& kUnit, bool bForce) override;
  void ClearManulUnit() override { m_uiManulTargetUnitID = LC_Helper::INVALID_ID; }
  void SetMainTargetUnit(const LC_Actor_Unit& kUnit) override;
  bool HasFighterInReach() const override;

private:
  LC_Actor_Unit* _findTargetOrForget(uint32_t& uiUnitID) const;
  bool _strikes(LC_Helper::UnitMoveMode eMoveMode) const;
  bool _canGetAt(const LC_Actor_Unit& kFoe) const;
  bool _reaches(platform::Vec3 kFrom, const LC_Actor_Unit& kFoe) const;
  double _nextBlowTime() const;
  void _setOutForManulUnit();
  bool _wasStoppedOnHisWay() const;
  bool _mayTryAgain() const;
  bool _goesFor(const LC_Actor_Unit& kFoe, double& fSetOutTime) const;
  uint32_t m_uiManulTargetUnitID = LC_Helper::INVALID_ID, m_uiMainTargetUnitID = LC_Helper::INVALID_ID;
  double m_fManulSetOutTime = 0, m_fMainSetOutTime = 0;

  BOOST_DESCRIBE_CLASS(LC_UnitScanner_NearbyEnemy, (LC_UnitScanner_Nearby), (), (), ())
};

// The unit itself is among its friends.
class LC_UnitScanner_NearbyFriend : public LC_UnitScanner_Nearby {
public:
  LC_UnitScanner_NearbyFriend();
  void UpdateScanner(double fCurrentTime) override;

  BOOST_DESCRIBE_CLASS(LC_UnitScanner_NearbyFriend, (LC_UnitScanner_Nearby), (), (), ())
};

// Corpses that can be used, of both sides.
class LC_UnitScanner_NearbyCorpse : public LC_UnitScanner_Base {
public:
  void UpdateScanner(double fCurrentTime) override;

  float m_fMaxScanDistance = 10;
  bool m_bScanFriendCorpse = true, m_bScanEnemyCorpse = true;
  int m_iMaxCorpseUnitScanCount = 1;

private:
  bool _needScan(double fCurrentTime) const override;
  bool _isFull() const;

  BOOST_DESCRIBE_CLASS(LC_UnitScanner_NearbyCorpse, (LC_UnitScanner_Base),
                       (m_fMaxScanDistance, m_bScanFriendCorpse, m_bScanEnemyCorpse, m_iMaxCorpseUnitScanCount), (), ())
};

// Takes every living unit whose object has a tag for a foe on the ground.
class LC_UnitScanner_Debug : public LC_UnitScanner_Base {
public:
  void UpdateScanner(double fCurrentTime) override;

  std::string m_kDebugUnitTag;

private:
  bool _needScan(double fCurrentTime) const override;

  BOOST_DESCRIBE_CLASS(LC_UnitScanner_Debug, (LC_UnitScanner_Base), (m_kDebugUnitTag), (), ())
};
