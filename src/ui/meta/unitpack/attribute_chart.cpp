/*
 * Scales the unit's attributes and their present ceilings against the five-star ceiling of each
 * attribute, and draws the results as polygons that share the same corners.
 */
#include "ui/meta/unitpack/attribute_chart.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/unit_values.h"
#include "ui/framework/value_texts.h"

#include <algorithm>

PLATFORM_CLASS(UI_AttributeChart)

namespace {

constexpr int SIDES = static_cast<int>(std::size(UI_AttributeChart::SLOTS));
constexpr float LOCKED_RATE = 0.1f;
constexpr float INSIDE_THE_BORDER = 0.001f;

}  // namespace

void UI_AttributeChart::Show(int iUnitTypeID) {
  const int iStars = LC_Helper::GetUnitCapacityLevelFromAssets(iUnitTypeID);
  std::vector<float> kRates(SIDES + 1), kStarRates(SIDES + 1);
  for (size_t i = 0; i < SIDES; ++i) {
    const int iFullCeil = LC_Helper::GetUnitAttributeCeil(iUnitTypeID, LC_Helper::UNIT_CAPACITY_MAX_LEVEL, SLOTS[i]);
    if (i < m_kComs_UnitAttribute_GraphEntry.size()) m_kComs_UnitAttribute_GraphEntry[i]->SetData(SLOTS[i], iFullCeil);
    // A locked attribute keeps this small rate in both polygons, so its corner does not collapse
    // into the centre.
    kRates[i] = kStarRates[i] = LOCKED_RATE;
    if (iFullCeil < 1) continue;
    kStarRates[i] = FillOf(LC_Helper::GetUnitAttributeCeil(iUnitTypeID, iStars, SLOTS[i]), iFullCeil);
    kRates[i] = FillOf(LC_Helper::GetUnitAttributeFromAssets(iUnitTypeID, SLOTS[i]), iFullCeil);
    // Keeps the patch just inside the star border where the two would meet: with both at 0.6, the
    // patch is drawn at 0.599. The max stops it from going below 0.
    if (kRates[i] >= kStarRates[i]) kRates[i] = std::max(kStarRates[i] - INSIDE_THE_BORDER, 0.0f);
  }
  if (m_kCom_UnitAttributeGraph_Attribute) m_kCom_UnitAttributeGraph_Attribute->DrawPolygon(SIDES, std::move(kRates));
  m_kCom_UnitAttributeGraphBorder_StarCeil->DrawPolygon(SIDES, std::move(kStarRates));
  m_kCom_UnitAttributeGraphBorder_Ceil->DrawPolygon(SIDES);
}
