// The commands beside the troop's tags: select all, none or a marshal group, hold, look at the selection, and the mode
// in which the groups are put together. The groups are the player's, and last from battle to battle.
#pragma once

#include "core/shared/time_manager.h"
#include "ui/framework/ui_base.h"

#include <vector>

namespace platform {
class Label;
class Picture;
class WidgetRect;
}  // namespace platform
class UI_Com_AnimationState;
class UI_Sys_FightTroop;
class UI_TabGroup;

// A pennant in the colour of a marshal group; nothing for none.
class UI_Com_FightTroop_MarshalTag : public UI_Base {
public:
  void SetData(int iMarshalType);
  void ShowEditing(bool bEditing);

  std::vector<platform::Ref<platform::Picture>> m_kImages_Tag;
  platform::Ref<UI_Com_AnimationState> m_kAnimationState;
  int m_iMarshalType = 0;

  BOOST_DESCRIBE_CLASS(UI_Com_FightTroop_MarshalTag, (UI_Base), (m_kImages_Tag, m_kAnimationState), (), ())
};

class UI_Page_FightTroop_Command : public UI_Base {
public:
  // The ids of its tabs.
  enum TroopSelectType : int { TST_ALL = 100, TST_MARSHAL_1 = 200, TST_MARSHAL_2, TST_MARSHAL_3, TST_NONE = 500 };

  void Init(UI_Sys_FightTroop& kUISys);
  void Show();
  void Hide();
  bool IsVisible() const override { return object().on(); }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void ClearTroopSelectType();  // the look of a selection that was made on the tags
  void frame() override;

  void OnBtn_BaseCommand_SelectAll();
  void OnBtn_BaseCommand_SelectNone();
  void OnBtn_BaseCommand_SelectMarshal(int iMarshalType);
  void OnDoubleClick(int iIndex);
  void OnBtn_SelectUnitCommand_Focus();
  void OnBtn_SelectUnitCommand_Hold();
  void OnBtn_MarshalConfigMode();

  platform::Ref<platform::WidgetRect> m_kUINode, m_kNode_SelectUnitCommand, m_kNode_SelectAll, m_kNode_SelectNone;
  std::vector<platform::Ref<UI_Com_FightTroop_MarshalTag>> m_kComs_FightTroopMarshalTag;  // by group
  platform::Ref<platform::Picture> m_kImage_ConfigMarshalModeTip;
  platform::Ref<UI_TabGroup> m_kTabGroup_SelectType;
  platform::Ref<platform::Label> m_kText_Decoration;

private:
  void _select(std::vector<int> kKeys, int iTab);
  void _showMode();
  void _showEditedGroup(int iMarshalType);

  platform::Ref<UI_Sys_FightTroop> m_kUISys;
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(UI_Page_FightTroop_Command, (UI_Base),
                       (m_kUINode, m_kNode_SelectUnitCommand, m_kNode_SelectAll, m_kNode_SelectNone,
                        m_kComs_FightTroopMarshalTag, m_kImage_ConfigMarshalModeTip, m_kTabGroup_SelectType,
                        m_kText_Decoration, OnBtn_BaseCommand_SelectAll, OnBtn_BaseCommand_SelectNone,
                        OnBtn_BaseCommand_SelectMarshal, OnDoubleClick, OnBtn_SelectUnitCommand_Focus,
                        OnBtn_SelectUnitCommand_Hold, OnBtn_MarshalConfigMode),
                       (), ())
};
