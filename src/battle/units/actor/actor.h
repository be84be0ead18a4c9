// The logic components of a battle unit: what every actor has, and the unit itself.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/component.h"

class LC_ActorBase : public platform::Component {
public:
  BOOST_DESCRIBE_CLASS(LC_ActorBase, (platform::Component), (), (), ())
};

class LC_Actor_Unit : public LC_ActorBase {
public:
  LC_Helper::FactionType FactionType() const { return m_eFactionType; }
  float Radius() const { return m_fRadius; }

  LC_Helper::FactionType m_eFactionType = LC_Helper::FT_FRIEND_LOCAL;
  float m_fRadius = 0;

  BOOST_DESCRIBE_CLASS(LC_Actor_Unit, (LC_ActorBase), (m_eFactionType, m_fRadius), (), ())
};
