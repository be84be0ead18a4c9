// Feeding as a little scene: the food flies to the unit's portrait and is eaten when it has faded there. No screen
// opens it.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/emblem.h"

class UI_Page_UnitPack_UseItemToUnit : public UI_Base {
public:
  void Show(int iUnitTypeID, int iItemTypeID);  // it hides itself after the meal
  void Hide();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup, m_kCanvasGroup_Item;
  platform::Ref<UI_Emblem> m_kEmblem_Unit;
  platform::Ref<UI_Emblem> m_kNode_Item;  // it flies
  BOOST_DESCRIBE_CLASS(UI_Page_UnitPack_UseItemToUnit, (UI_Base),
                       (m_kCanvasGroup, m_kCanvasGroup_Item, m_kEmblem_Unit, m_kNode_Item), (), ())

private:
  void _fly(std::function<void()> kOnArrival);
};
