/*
 * Fills the bubble that shows what a formula's prerequisite unit must reach: the emblem first,
 * then one row for each demanded property. Init hides the emblem and the rows before any lookup,
 * so an early return leaves a bubble with only what was found so far. The values are read once,
 * while it is being filled.
 */
#include "ui/meta/unitlab/requirement_tooltip.h"

#include "core/debug/debug.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/unit_values.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/value_texts.h"

using namespace platform;
using Bubble = UI_Com_Tooltip_UnitFormulaResearchRequirement;

PLATFORM_CLASS(UI_Com_Tooltip_UnitFormulaResearchRequirement)

void UI_Helper::ShowToolTip_UntFormulaResearchRequirement(Vec3 kPosition, int iUnitFormulaID) {
  OpenToolTip<Bubble>("UI_Com_Tooltip_UnitFormulaResearchRequirement", kPosition, iUnitFormulaID);
}

void Bubble::Init(Vec3 kPosition, int iUnitFormulaID) {
  // Nothing of its last user stays, whatever is missing below.
  UI_Com_TooltipBase::Init(kPosition);
  UI_Helper::SetActive(m_kEmblem, false);
  for (const auto& kRow : m_kNodes_PropertyRequirement) UI_Helper::SetActive(kRow, false);

  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iUnitFormulaID, "Can't find Formula Config ");
  if (!kFormula) return;
  const auto* kPrerequisite = Tables().m_kCSVUnitConfig.GetEntryPtr(kFormula->_iPreFormulaID);
  if (!kPrerequisite) return GS_Debug::LogError("Tooltip logic error ", iUnitFormulaID);
  UI_Helper::SetActive(m_kEmblem, true);
  m_kEmblem->Show(*kPrerequisite);

  // Without demands the emblem alone is shown.
  if (kFormula->_kPreUnitAttributeRequest == LC_Helper::INVALID_STRING) return;
  const UT_Helper::KeyValues kDemands = UT_Helper::ParseKeyValue(kFormula->_kPreUnitAttributeRequest);
  // One row has to stay spare: with four rows, three demands pass, while four are logged and none
  // of them is shown.
  if (kDemands.size() >= std::ssize(m_kNodes_PropertyRequirement))
    return GS_Debug::LogError("Tooltip logic error ", iUnitFormulaID);
  size_t iRow = 0;
  // Rows are filled from the top in the order of the parsed demands, and only the first value of a
  // key counts.
  for (const auto& [kProperty, kValues] : kDemands)
    _showDemand(iRow++, kPrerequisite->_iID, kProperty, UT_Math::ParseInt(kValues.front()));
}

void Bubble::_showDemand(size_t iRow, int iUnitTypeID, std::string_view kProperty, int iDemanded) {
  const int iReached = LC_Helper::GetUnitPropertyFromAssets(iUnitTypeID, kProperty);
  const std::string kReached = std::to_string(iReached);
  UI_Helper::SetActive(m_kNodes_PropertyRequirement[iRow], true);
  m_kImages_PropertyIcon[iRow]->sprite = UI_Helper::GetUnitPropertyIcon(kProperty);
  // Having 3 of 5 gives a red 3 followed by (5); 5 of 5 is already green, as only a smaller value
  // falls short.
  m_kTexts_PropertyValue[iRow]->text =
    (iReached < iDemanded ? UI_Text::Red(kReached) : "<color=#00FF00>" + kReached + "</color>") + "(" +
    std::to_string(iDemanded) + ")";
}
