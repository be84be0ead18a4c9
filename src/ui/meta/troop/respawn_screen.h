// Where those who fell in battle are cured for coins, one at a time. The list follows the record of the wounded, and
// chooses its first type whenever the chosen one is healed.
#pragma once

#include "platform/widgets/controls.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/map_screen.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/counted_unit.h"

class RD_Avatar_UIModel;
class UI_Sys_Respawn;

// Comes from the pool as "UI_Com_Respawn_UnitEntry".
class UI_Com_Respawn_UnitEntry : public UI_CountedUnit {
public:
  void SetData(UI_Sys_Respawn& kUISys, int iUnitTypeID);
  void OnBtn_Select();
  BOOST_DESCRIBE_CLASS(UI_Com_Respawn_UnitEntry, (UI_CountedUnit), (OnBtn_Select), (), ())

private:
  int64_t _count() const override;

  platform::Ref<UI_Sys_Respawn> m_kUISys;
};

class UI_Sys_Respawn : public UI_PanelScreen {
public:
  void OnBtn_Cure();
  void OnSelect_UnitEntry(int iUnitTypeID);
  void OnAddNewScrollRectItem(UI_Com_Respawn_UnitEntry& kCell, int iUnitTypeID) { kCell.SetData(*this, iUnitTypeID); }
  void created() override;
  void frame() override;

  platform::Ref<RD_Avatar_UIModel> m_kAvatar;
  platform::Ref<UI_LoopScrollRect> m_kUnitLoopScrollRect;
  platform::Ref<platform::PushButton> m_kBtn_Cure;
  platform::Ref<platform::Label> m_kText_CoinCost, m_kText_RespawnCount;
  BOOST_DESCRIBE_CLASS(UI_Sys_Respawn, (UI_PanelScreen),
                       (m_kAvatar, m_kUnitLoopScrollRect, m_kBtn_Cure, m_kText_CoinCost, m_kText_RespawnCount,
                        OnBtn_Cure),
                       (), ())

protected:
  UI_ScreenPlan _plan() const override { return PanelPlan(UI_SYSTEM_RESPAWN); }
  void _initUI() override;
  void _clearUI() override;

private:
  void _fillList();
  void _refreshPrice();
  void _turnModel();

  UI_ChoiceList m_kList;
  UI_Watch m_kWatch;
  platform::MotionRef m_kTurning;
};
