// What units and drops have in common: an id under which their manager knows them, and an avatar that gives them
// their look.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/component.h"

class RD_Avatar_Base;
class RD_VisibleBase;

class LC_LogicObjectBase : public platform::Component {
public:
  virtual void Init() {}
  virtual void ReUse() { m_uiID = LC_Helper::INVALID_ID; }
  virtual void UpdateLogic() {}

  RD_Avatar_Base* GetAvatar() const;
  RD_VisibleBase* GetVisibleData() const;  // the one in use, shown or not; none without an avatar

  LC_Helper::LogicObjectType m_eLogicObjectType{};
  uint32_t m_uiID = LC_Helper::INVALID_ID;
  platform::MayBeNone<RD_Avatar_Base> m_kAvatar;

  BOOST_DESCRIBE_CLASS(LC_LogicObjectBase, (platform::Component), (m_uiID, m_kAvatar), (), ())
};
