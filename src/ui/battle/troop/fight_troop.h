// The troop panel of a battle: a tag for each unit type, and the commands beside them. Its list of troop keys tells who
// is selected, unless that is somebody without a tag. Whoever changes the list marks ST_UI_SYS_FIGHTROOP_UNITTAG; the
// panel then makes the selector's units anew from it, and the tags show it.
#pragma once

#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "ui/framework/ui_base.h"

#include <memory>
#include <vector>

namespace platform {
class Canvas;
}
class UI_Page_FightTroop_ChallengePushTroopList;
class UI_Page_FightTroop_Command;
class UI_Page_FightTroop_DefaultTroopList;

class UI_Sys_FightTroop : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  const std::vector<int>& CanSelectTroopUnitTypeIDList() const { return m_kCanSelectTroopUnitTypeIDList; }
  const std::vector<int>& SelectTroopUnitTypeIDList() const { return *m_kSelectTroopUnitTypeIDList; }
  bool IsSelectTroop(int iTroopUnitTypeID) const;
  std::vector<int> AllTroopKeys() const;  // those who can be selected, and the reinforcements

  // The usual changes of the list, each with its mark.
  void SelectTroops(std::vector<int> kKeys);
  void AddSelectTroop(int iTroopUnitTypeID);
  void RemoveSelectTroop(int iTroopUnitTypeID);
  static void FocusSelection();  // the camera jumps there
  // To somebody without a tag, such as an escorted apprentice. The list is empty then, without a mark.
  void LeaveSelection();

  // While the mode is on, a tap on a tag moves its type into this marshal group, or out of it.
  bool IsMarshalConfigMode() const { return m_bInMarshalConfigMode; }
  void SetIsMarshalConfigMode(bool bOn) { m_bInMarshalConfigMode = bOn; }
  int CurrentConfigMarshalType() const { return m_iCurrentConfigMarshalType; }
  void SetCurrentConfigMarshalType(int iMarshalType) { m_iCurrentConfigMarshalType = iMarshalType; }

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<UI_Page_FightTroop_DefaultTroopList> m_kPage_DefaultTroopList;
  platform::Ref<UI_Page_FightTroop_ChallengePushTroopList> m_kPage_ChallengePushTroopList;
  platform::Ref<UI_Page_FightTroop_Command> m_kPage_Command;
  platform::Ref<platform::SceneObject> m_kNode_AimHint;  // while a skill of the soldiers waits for its place

private:
  void _tidyUp() override;
  void _fillCanSelectList();
  void _selectAtOnce();
  void _renewCanSelectList();
  void _rebuildUnitSelection();
  void _addUnitsOfSelectedTroops();

  std::vector<int> m_kCanSelectTroopUnitTypeIDList;
  std::shared_ptr<std::vector<int>> m_kSelectTroopUnitTypeIDList = std::make_shared<std::vector<int>>();
  bool m_bInMarshalConfigMode = false;
  int m_iCurrentConfigMarshalType = 0;
  UT_Timer m_kTimer_Update;
  LC_Semaphore m_kSemaphore_RecruitInFight{LC_SemaphoreManager::ST_RECRUIT_IN_FIGHT};
  LC_Semaphore m_kSemaphore_UnitTag{LC_SemaphoreManager::ST_UI_SYS_FIGHTROOP_UNITTAG};
  LC_Semaphore m_kSemaphore_UnitFocusCenter{LC_SemaphoreManager::ST_UI_SYS_FIGHTTROO_FOCUS_CENTER};
  LC_Semaphore m_kSemaphore_TroopRecordContent{LC_SemaphoreManager::ST_MAPLOGIC_TROOPRECORD_CONTENT};

  BOOST_DESCRIBE_CLASS(UI_Sys_FightTroop, (UI_Base),
                       (m_kCanvas, m_kPage_DefaultTroopList, m_kPage_ChallengePushTroopList, m_kPage_Command,
                        m_kNode_AimHint),
                       (), ())
};
