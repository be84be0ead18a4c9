// A projectile is a pooled object that a skill launches: a bullet, an arrow, a bomb, a beam or a trap. Its template
// says how it looks and flies, its launcher who shot it, at what, and which effects it brings to whom.
//
// It knows units only by their ids, so it flies on when its owner is gone, and then harms nobody. Once it needs
// deleting it does nothing more, and the manager returns it to the pool. ReUse and Init reset all that a kind keeps.
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class LC_Actor_Unit;

class LC_Projectile_Base : public platform::Component {
public:
  struct LogicData {
    void ReUse();

    uint32_t m_uiConfig_OwnerID = 0;
    float m_fConfig_MoveSpeed = 0;
    float m_fConfig_LifeTime = 0;  // 0 or less: no limit
    std::vector<uint32_t> m_kConfig_LockedTargetIDs;
    std::vector<platform::Vec3> m_kConfig_LockedLocations;
    std::vector<int> m_kConfig_SkillEffectIDs;
    std::vector<int> m_kConfig_UnitFilterIDs;  // without any, nobody can be hit
    float m_fRuntime_StartTime = 0;
  };

  virtual std::string_view GetDescript() const { return "投射物基类，不能直接使用"; }
  virtual bool NeedDelete() const { return m_bNeedDelete; }
  virtual void Init();
  virtual void ReUse();
  virtual void UpdateLogic(float fCurrentTime);
  virtual void OnLifeEnd() { m_bNeedDelete = true; }

  std::string m_kAbstract;  // a note for whoever reads the template
  LogicData m_kLogicData;

protected:
  bool m_bNeedDelete = false;

  BOOST_DESCRIBE_CLASS(LC_Projectile_Base, (platform::Component), (m_kAbstract), (), ())
};
