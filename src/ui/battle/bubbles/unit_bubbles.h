// Speech bubbles over the heads of units. The layer owns them, one for each unit at most, and knows who may speak:
// anybody once in ten seconds, each type once in thirty. Callers ask; showing itself has no limit.
#pragma once

#include "core/shared/time_manager.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/shell/talk_bubble.h"

#include <unordered_map>

// Follows its unit on the screen, and asks to go when its time is up or the unit is dead, hidden or gone. Beside the
// map and the orders it speaks to the left.
class UI_Com_UnitBubble_Bubble : public UI_Com_TalkBubble {
public:
  void SetData(uint32_t uiUnitID, const std::string& kContent, float fBubbleExsitTime);
  uint32_t UnitID() const { return m_uiUnitID; }
  bool CanDeleteBubble() const { return m_bCanDeleteBubble; }
  void frame() override;

private:
  void _place();
  void _turn(bool bToTheLeft);

  uint32_t m_uiUnitID = 0;
  float m_fBubbleExistTime = 0;
  double m_fBubbleStartTime = 0;
  bool m_bCanDeleteBubble = false;
  bool m_bIsToTheLeft = false;

  BOOST_DESCRIBE_CLASS(UI_Com_UnitBubble_Bubble, (UI_Com_TalkBubble), (), (), ())
};

class UI_Sys_UnitBubble : public UI_Base {
public:
  void OnShow() override;
  void frame() override;

  bool CanShowBubble(int iUnitTypeID) const;
  void ShowBubble(uint32_t uiUnitID, const std::string& kContent, float fBubbleExsitTime);

  platform::Ref<platform::WidgetRect> m_kUINode;

private:
  void _tidyUp() override;
  UI_Com_UnitBubble_Bubble* _findBubble(uint32_t uiUnitID) const;
  UI_Com_UnitBubble_Bubble* _createBubble();

  UI_PooledCells<UI_Com_UnitBubble_Bubble> m_kBubbleList;
  UT_Timer m_kTimer_Update;
  double m_fLastShowBubbleTime = 0;
  std::unordered_map<int, float> m_kUnitTypeTalkTimeMap;

  BOOST_DESCRIBE_CLASS(UI_Sys_UnitBubble, (UI_Base), (m_kUINode), (), ())
};
