// Frame rate, memory, units and the troop's MC, on a panel that slides up out of sight. A debug version shows it with
// the main map.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/widgets/label.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"

class UI_Sys_GameStatus : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;
  void OnBtn_Edge();

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::WidgetRect> m_kNode_Maximize, m_kNode_Minimize;  // the one shown says what the edge will do
  platform::Ref<platform::Label> m_kText_FPS, m_kText_Memory_Mono, m_kText_Memory_Total, m_kText_Memory_Unused;
  platform::Ref<platform::Label> m_kText_UnitCount, m_kText_MaxMC;

  BOOST_DESCRIBE_CLASS(UI_Sys_GameStatus, (UI_Base),
                       (m_kUINode, m_kNode_Maximize, m_kNode_Minimize, m_kText_FPS, m_kText_Memory_Mono,
                        m_kText_Memory_Total, m_kText_Memory_Unused, m_kText_UnitCount, m_kText_MaxMC, OnBtn_Edge),
                       (), ())

private:
  UT_Timer m_kTimer_Update;
};
