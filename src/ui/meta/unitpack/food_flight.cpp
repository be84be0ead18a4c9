/*
 * Plays the feeding scene and sends the eat command at its end. Show looks up both rows before it
 * touches a widget, then hands _fly a closure that eats and hides, which runs when the last motion
 * is done.
 */
#include "ui/meta/unitpack/food_flight.h"

#include "core/shared/shared_rules.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_UnitPack_UseItemToUnit)

void UI_Page_UnitPack_UseItemToUnit::Show(int iUnitTypeID, int iItemTypeID) {
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return;
  const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(iItemTypeID, "Can't Find Item Config ");
  if (!kItem) return;

  m_kEmblem_Unit->Show(*kUnit);
  if (m_kEmblem_Unit->m_kText_Name) m_kEmblem_Unit->m_kText_Name->text = kUnit->_kAliasName;
  m_kNode_Item->Show(*kItem);
  UI_Helper::SetActive(m_kNode_Item->m_kImage_RankBack, kItem->_iRank >= 1);
  UI_Helper::SetActive(this, true);
  // Runs about 1.5 seconds later, one for the flight and a half for the fade, so the IDs are
  // captured by value. An item that isn't food flies too but sends no command.
  _fly([=, this, bIsFood = kItem->_iItemType == LC_Helper::IT_FOOD] {
    if (bIsFood) LC_LogicCommand::Command_EatItemToUnit(iUnitTypeID, iItemTypeID);
    Hide();
  });
}

void UI_Page_UnitPack_UseItemToUnit::Hide() { UI_Helper::SetActive(this, false); }

void UI_Page_UnitPack_UseItemToUnit::_fly(std::function<void()> kOnArrival) {
  constexpr Vec2 kPortrait{-240, -144};
  constexpr float fFlightSeconds = 1, fFadeSeconds = 0.5f;
  WidgetRect& kFood = *rectOf(m_kNode_Item->object());
  FadeIn(*m_kCanvasGroup, fFadeSeconds);
  // The last scene left the food at the portrait with alpha 0, so its place and alpha are put back
  // before it flies again.
  killMotions(kFood);
  kFood.place = {};
  m_kCanvasGroup_Item->alpha = 1;
  MotionChain()
    .then(placeTo(kFood, kPortrait, fFlightSeconds))
    .then(fadeTo(*m_kCanvasGroup_Item, 0, fFadeSeconds))
    .whenDone(std::move(kOnArrival));
}
