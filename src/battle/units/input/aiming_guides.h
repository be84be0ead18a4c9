// What shows where a unit's manual skill would go while it waits for its place: a line from the unit to the pointer, or
// a circle of its reach. The selector takes them from the pool, moves them in every frame and gives them back.
#pragma once

#include "core/states/state_types.h"
#include "platform/ground/objects/scene_object.h"

#include <cstdint>
#include <optional>

namespace platform {
class Line;
}

class RD_ManulSkillTip_Base : public platform::Component {
public:
  virtual void Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType);
  virtual bool UpdateLogic(platform::Vec3 /*kInputPosition*/) { return false; }  // false: its unit is gone

protected:
  std::optional<platform::Vec3> _livingUnitPosition() const;
  uint32_t m_uiUnitID = 0;
  LC_StateDefine::StateType m_eSkillType{};

  BOOST_DESCRIBE_CLASS(RD_ManulSkillTip_Base, (platform::Component), (), (), ())
};

class RD_ManulSkillTip_StraightLine : public RD_ManulSkillTip_Base {
public:
  void Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) override;
  bool UpdateLogic(platform::Vec3 kInputPosition) override;

  platform::Ref<platform::Line> m_kLineRender;
  BOOST_DESCRIBE_CLASS(RD_ManulSkillTip_StraightLine, (RD_ManulSkillTip_Base), (m_kLineRender), (), ())
};

class RD_ManulSkillTip_ParabolaLine : public RD_ManulSkillTip_Base {
public:
  void Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) override;
  bool UpdateLogic(platform::Vec3 kInputPosition) override;

  platform::Ref<platform::Line> m_kLineRender;
  int m_iSmoothness = 5;  // points of the line, 4 at least
  BOOST_DESCRIBE_CLASS(RD_ManulSkillTip_ParabolaLine, (RD_ManulSkillTip_Base), (m_kLineRender, m_iSmoothness), (), ())
};

class RD_ManulSkillTip_Circle : public RD_ManulSkillTip_Base {
public:
  void Init(uint32_t uiUnitID, LC_StateDefine::StateType eSkillType) override;
  bool UpdateLogic(platform::Vec3 kInputPosition) override;  // it never asks to go

  platform::Ref<platform::SceneObject> m_kAreaMesh;  // of diameter 1 in its own x and y
  BOOST_DESCRIBE_CLASS(RD_ManulSkillTip_Circle, (RD_ManulSkillTip_Base), (m_kAreaMesh), (), ())
};
