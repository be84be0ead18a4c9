// The bubble at the lock of a formula: what its prerequisite has reached, and in brackets what is demanded of it. It
// shows the values of the moment in which it opened.
#pragma once

#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/tooltip.h"

class UI_Com_Tooltip_UnitFormulaResearchRequirement : public UI_Com_TooltipBase {
public:
  void Init(platform::Vec3 kPosition, int iUnitFormulaID);

  platform::Ref<UI_Emblem> m_kEmblem;  // of the prerequisite
  // One of each for a row; there is one row more than a formula may have demands.
  std::vector<platform::Ref<platform::SceneObject>> m_kNodes_PropertyRequirement;
  std::vector<platform::Ref<platform::Picture>> m_kImages_PropertyIcon;
  std::vector<platform::Ref<platform::Label>> m_kTexts_PropertyValue;
  BOOST_DESCRIBE_CLASS(UI_Com_Tooltip_UnitFormulaResearchRequirement, (UI_Com_TooltipBase),
                       (m_kEmblem, m_kNodes_PropertyRequirement, m_kImages_PropertyIcon, m_kTexts_PropertyValue), (),
                       ())

private:
  void _showDemand(size_t iRow, int iUnitTypeID, std::string_view kProperty, int iDemanded);
};
