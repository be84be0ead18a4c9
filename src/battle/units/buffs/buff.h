// What lasts on a unit for a while. The manager makes a buff of a table row's kind; the unit that carries it starts,
// updates and ends it. A buff that has run out says so, and is removed at the unit's next update.
#pragma once

#include "core/tables/unit_tables.h"

#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class LC_Actor_Unit;

class LC_BuffBase {
public:
  using Row = CF_BuffConfig::DataEntry;

  virtual ~LC_BuffBase() = default;
  virtual bool InitLogic(const Row& kRow);  // false: the row's parameters are faulty
  virtual bool CanActiveBuff(const LC_Actor_Unit& /*kBuffOwner*/, uint32_t /*uiAttacherUnitID*/) const { return true; }
  virtual void StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime);
  virtual void UpdateLogic(LC_Actor_Unit& kBuffOwner, double fCurrentTime);
  virtual void EndLogic(LC_Actor_Unit& kBuffOwner);
  void AddBuffLifeTime(float fLifeTime);  // from now on, when that is longer than what is left

  int BuffTypeID() const { return m_iID; }
  int BuffLevel() const { return m_iConfig_BuffLevel; }
  int BuffType() const { return m_iConfig_BuffType; }
  const std::string& BuffIconPath() const { return m_kConfig_BuffIconPath; }
  bool CanDelete() const { return m_bCanDelete; }
  float TotalLifeTime() const { return m_fTotalLifeTime; }  // negative: endless
  double StartLifeTime() const { return m_fStartLifeTime; }

private:
  void _initGfx(const std::string& kGfxConfig);
  void _attachGfx(const LC_Actor_Unit& kBuffOwner);

  int m_iID = 0, m_iConfig_BuffLevel = 0, m_iConfig_BuffType = 0;
  std::string m_kConfig_BuffIconPath, m_kConfig_GfxResName, m_kConfig_GfxBindNode;
  int m_iConfig_GfxLifeTime = 0;
  uint32_t m_uiAttacherUnitID = 0;
  float m_fTotalLifeTime = 0;
  double m_fStartLifeTime = 0;
  int m_iActiveGfxID = 0;
  bool m_bCanDelete = false;
};

// It keeps the buffs that it has made, and hands out again those that nobody else holds.
class LC_BuffManager {
public:
  static LC_BuffManager* Instance();
  std::shared_ptr<LC_BuffBase> CreateBuff(int iBuffTypeID);  // ready to be started; none, and a line in the log

private:
  std::unordered_map<int, std::vector<std::shared_ptr<LC_BuffBase>>> m_kMadeBuffs;  // by type
};
