// The two rows of tags of the troop panel: the usual one, whose tags select, and that of the push challenge, whose tags
// buy. Both have a tag from the pool for each unit type that is on the field, and give them back when they are hidden.
#pragma once

#include "platform/widgets/layout.h"
#include "ui/battle/troop/troop_tags.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/loop_scroll_rect.h"

class UI_Sys_FightTroop;

class UI_Page_FightTroop_TroopList : public UI_Base {
public:
  void Init(UI_Sys_FightTroop& kUISys);
  virtual void Show();
  void Hide();
  virtual void RefreshUI();
  bool IsVisible() const override { return object().on(); }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  virtual void OnBtn_SelectTroop(int iTroopUnitTypeID);
  virtual void OnBtn_DoubleClickSelectTroop(int iTroopUnitTypeID) { OnBtn_SelectTroop(iTroopUnitTypeID); }
  void OnBtn_LongPressSelectTroop(int iTroopUnitTypeID);
  void OnRemoveScrollRectItem(platform::SceneObject& kNewItem);

  platform::Ref<platform::LineLayout> m_kGrid_TroopTagList;

protected:
  virtual std::string_view _tagTemplate() const { return {}; }
  virtual UI_Base* _fixedTag() const { return nullptr; }  // pops after the others

  platform::Ref<UI_Sys_FightTroop> m_kUISys;
  UI_PooledCells<UI_Com_FightTroop_TroopTag> m_kChildComList;

  BOOST_DESCRIBE_CLASS(UI_Page_FightTroop_TroopList, (UI_Base), (m_kGrid_TroopTagList, OnRemoveScrollRectItem), (), ())
};

class UI_Page_FightTroop_DefaultTroopList : public UI_Page_FightTroop_TroopList {
public:
  void Show() override;
  void RefreshUI() override;
  void frame() override;

  void OnBtn_SelectTroop(int iTroopUnitTypeID) override;
  void OnBtn_DoubleClickSelectTroop(int iTroopUnitTypeID) override;
  void OnBtn_SelectReinforce();
  void ShowSelection();  // on the tags

  platform::Ref<UI_Com_FightTroop_TroopTag_Reinforce> m_kCom_ReinforceUnitsTag;

private:
  std::string_view _tagTemplate() const override { return "UI_Com_FightTroop_TroopTag_Default"; }
  UI_Base* _fixedTag() const override { return m_kCom_ReinforceUnitsTag; }
  void _selectOnly(int iKey);
  void _toggleMarshalGroup(int iTroopUnitTypeID);

  UI_Watch m_kWatch;

  BOOST_DESCRIBE_CLASS(UI_Page_FightTroop_DefaultTroopList, (UI_Page_FightTroop_TroopList),
                       (m_kCom_ReinforceUnitsTag, OnBtn_SelectReinforce), (), ())
};

class UI_Page_FightTroop_ChallengePushTroopList : public UI_Page_FightTroop_TroopList {
public:
  void OnAddNewScrollRectItem(platform::SceneObject& kNewItem, int iItemIndex);

private:
  std::string_view _tagTemplate() const override { return "UI_Com_FightTroop_TroopTag_ChallengePush"; }

  UI_CellStagger m_kStagger;

  BOOST_DESCRIBE_CLASS(UI_Page_FightTroop_ChallengePushTroopList, (UI_Page_FightTroop_TroopList),
                       (OnAddNewScrollRectItem), (), ())
};
