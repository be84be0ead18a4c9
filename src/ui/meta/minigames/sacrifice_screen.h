// The altar, which turns one unit into a random share of what it cost. The row below it holds every type of which the
// player has at least one, in the order of the record.
#pragma once

#include "ui/framework/choice_list.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/counted_unit.h"
#include "ui/meta/minigames/sacrifice_drag.h"

// Comes from the pool as "UI_Com_Sacrifice_UnitEntry".
class UI_Com_Sacrifice_UnitEntry : public UI_CountedUnit {
public:
  void SetData(int iUnitTypeID) { _showUnit(iUnitTypeID, LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY); }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  BOOST_DESCRIBE_CLASS(UI_Com_Sacrifice_UnitEntry, (UI_CountedUnit), (m_kUINode), (), ())

private:
  int64_t _count() const override;
};

class UI_Sys_MiniGame_Sacrifice : public UI_PanelScreen {
public:
  void OnAddNewScrollRectItem(UI_Com_Sacrifice_UnitEntry& kCell, int iUnitTypeID);
  platform::Vec3 GetAltarPos() const { return m_kAltarNode->worldPosition(); }  // a screen point
  void PlayGatherResourceEffect(const ContentVector& kContent, platform::Vec3 kPosition);
  void created() override;
  void frame() override;

  platform::Ref<UI_LoopScrollRect> m_kUnitLoopScrollRect;
  platform::Ref<UI_Com_Sacrifice_UnitEntryDragNode> m_kCom_DragNode;
  platform::Ref<platform::SceneObject> m_kAltarNode;
  BOOST_DESCRIBE_CLASS(UI_Sys_MiniGame_Sacrifice, (UI_PanelScreen),
                       (m_kUnitLoopScrollRect, m_kCom_DragNode, m_kAltarNode), (), ())

protected:
  UI_ScreenPlan _plan() const override { return PanelPlan(UI_SYSTEM_MINIGAME_SACRIFICE, /*fStaysOpen=*/3); }
  void _initUI() override;
  void _clearUI() override { m_kList.Clear(); }

private:
  void _initUnitTypeList();

  UI_ChoiceList m_kList;
  UI_Watch m_kWatch;
};
