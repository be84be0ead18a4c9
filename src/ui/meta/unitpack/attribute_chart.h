// The seven-sided chart of one of the player's unit types. Its rim is what five stars allow, the border inside it what
// the present stars allow, and the patch, where the template has one, what the unit has reached. Copy
// UI/Common/UnitPack/Chart.
#pragma once

#include "core/shared/protocol_enums.h"
#include "ui/framework/widgets/polygon.h"
#include "ui/meta/unitpack/attribute_widgets.h"

class UI_AttributeChart : public platform::Component {
public:
  // The attribute at each corner, and of each row beside the chart.
  static constexpr int SLOTS[] = {UAT_ATT_PHYSICS_MELEE, UAT_ATT_PHYSICS_RANGE, UAT_ATT_MAGIC, UAT_DEF_PHYSICS_MELEE,
                                  UAT_DEF_PHYSICS_RANGE, UAT_DEF_MAGIC,         UAT_MAX_HP};

  void Show(int iUnitTypeID);

  std::vector<platform::Ref<UI_Com_UnitPack_UnitAttribute_GraphEntry>> m_kComs_UnitAttribute_GraphEntry;
  platform::Ref<UI_Polygon> m_kCom_UnitAttributeGraphBorder_Ceil, m_kCom_UnitAttributeGraphBorder_StarCeil;
  platform::MayBeNone<UI_Polygon> m_kCom_UnitAttributeGraph_Attribute;
  BOOST_DESCRIBE_CLASS(UI_AttributeChart, (platform::Component),
                       (m_kComs_UnitAttribute_GraphEntry, m_kCom_UnitAttributeGraphBorder_Ceil,
                        m_kCom_UnitAttributeGraphBorder_StarCeil, m_kCom_UnitAttributeGraph_Attribute),
                       (), ())
};
