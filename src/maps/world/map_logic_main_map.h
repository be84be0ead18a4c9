// The map logic of the world map.
#pragma once

#include "maps/logic/map_logic_base.h"

class LC_MapLogic_MainMap : public LC_MapLogicBase {
public:
  LC_MapLogic_MainMap() { m_eMapLogicType = LC_Helper::MT_MAINMAP; }
  void StartLogic() override;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_MainMap, (LC_MapLogicBase), (), (), ())
};
