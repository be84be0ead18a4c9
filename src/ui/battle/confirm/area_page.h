// What the story page and the rebel page share: the cells of the own troop, the two buttons below them, and the start
// of the area's battle.
#pragma once

#include "core/shared/time_manager.h"
#include "core/tables/economy_tables.h"
#include "maps/scenes/scene_manager.h"
#include "ui/battle/confirm/confirm_cells.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/custom_button.h"

class UI_Page_FightConfirm_Area : public UI_Base {
public:
  void BuildTroopCells(UI_Node kGrid);  // they stay until the screen gives them back
  bool IsShow() const { return m_kUINode->on(); }

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::SceneObject> m_kNode_NoTroop;  // says what to do about it
  platform::Ref<UI_Com_CustomButton> m_kBtn_RecruitAll, m_kBtn_Fight;
  UI_PooledCells<UI_Com_FightConfirm_MyTroopEntry> m_kCom_FightConfirmList;
  BOOST_DESCRIBE_CLASS(UI_Page_FightConfirm_Area, (UI_Base),
                       (m_kUINode, m_kNode_NoTroop, m_kBtn_RecruitAll, m_kBtn_Fight), (), ())

protected:
  static constexpr float POP_SECONDS = 0.3f, POP_STEP = 0.1f, SHOW_DELAY = 0.5f;

  void _open(int iWorldAreaID);
  float _popTroopCells(float fDelay);  // gives the time that they add
  void _refreshRecruitButton();
  static bool _hasSoldiers();
  static bool _hasSoldiersOrWarn();

  // None, with an error, for an area without a row.
  LC_SceneManager::SceneInfoRef _describeBattle(LC_Helper::MapLogicType eKind) const;
  static void _startBattle(LC_SceneManager::SceneInfoRef kBattle);

  int m_iWorldAreaID = 0;
  UT_Timer m_kTimer_Update;

private:
  std::vector<int> m_kAllTroopUnitTypeIDList;  // scratch
};
