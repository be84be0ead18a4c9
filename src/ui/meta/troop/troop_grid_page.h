// The left page of the troop screen: who stands where, and the button that fills all their ranks. It follows the
// troop's record.
#pragma once

#include "platform/motion/emitter.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/meta/troop/troop_drop_areas.h"
#include "ui/meta/troop/troop_slot.h"

class UI_Page_Troop_TroopGrid : public UI_Watching {
public:
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_RecruitAll();

  platform::Ref<UI_Com_Troop_UnitFormulaDragNode> m_kDraggingNode;
  platform::Ref<UI_Com_Troop_ValidDropArea> m_kCom_ValidDropArea;
  platform::Ref<platform::WidgetRect> m_kNode_TroopSlotGrid;
  platform::Ref<platform::Label> m_kLabel_TroopCount;
  platform::Ref<platform::SceneObject> m_kNode_Empty, m_kNode_HowToChange;  // what to do, without and with a troop
  platform::Ref<UI_Com_CustomButton> m_kBtn_RecruitAll;
  platform::Ref<platform::Emitter> m_kNativeGfx_RecruitAll;
  BOOST_DESCRIBE_CLASS(UI_Page_Troop_TroopGrid, (UI_Watching),
                       (m_kDraggingNode, m_kCom_ValidDropArea, m_kNode_TroopSlotGrid, m_kLabel_TroopCount,
                        m_kNode_Empty, m_kNode_HowToChange, m_kBtn_RecruitAll, m_kNativeGfx_RecruitAll,
                        OnBtn_RecruitAll),
                       (), ())

private:
  void _refreshUI() override;
  void _addSlot(int iUnitTypeID, LC_Asset_Troop::Cell kAnchor);

  UI_PooledCells<UI_Com_Troop_TroopSlot> m_kComs_TroopSlotList;
  bool m_bCanRecruitAll = false;
};
