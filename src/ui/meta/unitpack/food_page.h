// The side page of the unit pack that lists the player's food. A piece is eaten by the button, by a double tap, or by
// dragging it onto the unit; a long press tells what it is. The list follows what comes and goes, and its first cell is
// the choice whenever the chosen food is used up.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/meta/unitpack/food_drag.h"

class UI_Page_UnitPack_ItemList;
class UI_Sys_UnitPack;

// Comes from the pool as "UI_Com_UnitPack_Item".
class UI_Com_UnitPack_Item : public UI_Watching {
public:
  void Init(UI_Page_UnitPack_ItemList& kUISys, int iItemTypeID);
  void RefreshUI(bool bPlayAnim);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  int ItemTypeID() const { return m_iItemTypeID; }
  bool IsInLongPress() const { return m_bOnLongPress; }  // until the finger leaves too early, or the tooltip closes
  void OnBtn_Select();
  void OnBtn_DoubleClick();
  void OnBtn_LongPress();

  bool m_bOnDraging = false;  // kept by its handle; also while the drag scrolls the list

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kLabel_ItemCount;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  platform::Ref<platform::Emitter> m_kNativeGfx_ItemReduce;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_Item, (UI_Watching),
                       (m_kCanvasGroup, m_kEmblem, m_kLabel_ItemCount, m_kCom_NewContentNotify, m_kNativeGfx_ItemReduce,
                        OnBtn_Select, OnBtn_DoubleClick, OnBtn_LongPress),
                       (), ())

private:
  void _refreshUI() override { RefreshUI(/*bPlayAnim*/ true); }
  platform::Ref<UI_Page_UnitPack_ItemList> m_kUISys;
  int m_iItemTypeID = 0;
  bool m_bOnLongPress = false;
};

class UI_Page_UnitPack_ItemList : public UI_Watching {
public:
  void Init(UI_Sys_UnitPack& kUISys);
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  int SelectItemTypeID() const { return m_kList.Chosen(); }  // 0: none
  const std::vector<int>& ListedIDs() const { return m_kList.IDs(); }
  void OnSelectItem(int iItemTypeID);
  void OnFastUseItem(int iItemTypeID);
  void OnAddNewScrollRectItem(UI_Com_UnitPack_Item& kCell, int iItemTypeID);
  void created() override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_LoopScrollRect> m_kItemLoopScrollRect;
  platform::Ref<UI_Com_UnitPack_ItemDragNode> m_kDraggingNode;
  platform::Ref<UI_Com_CustomButton> m_kBtn_EatFood;
  BOOST_DESCRIBE_CLASS(UI_Page_UnitPack_ItemList, (UI_Watching),
                       (m_kUINode, m_kItemLoopScrollRect, m_kDraggingNode, m_kBtn_EatFood), (), ())

private:
  void _refreshUI() override;
  void _initItemTypeIDList();
  platform::Ref<UI_Sys_UnitPack> m_kUISys;
  UI_ChoiceList m_kList;
  double m_fRanOutTime = -1;  // of the chosen food
};
