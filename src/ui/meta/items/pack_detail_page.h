// The chosen item of the pack: what it is, and one of the two function panels.
#pragma once

#include "ui/framework/widgets/tab.h"
#include "ui/meta/items/pack_functions.h"

class UI_Page_ItemPack_ItemDetail : public UI_Watching {
public:
  enum ItemFunc : int { IF_DECOMPOSIET = 0, IF_EVOLVE = 2 };

  void SetData(int iItemTypeID);
  void Show();  // also in the middle of a hide
  void Hide();  // at once
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_SwitchItemFunc(int iItemFunc);
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  platform::Ref<platform::SceneObject> m_kUINode, m_kNode_NoChoice;  // one of the two shows
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kLabel_ItemName, m_kLabel_ItemDescript, m_kText_ItemCount;
  platform::Ref<UI_Com_ItemPack_ItemFunc_Decomposite> m_kItemFunc_DecompositeItem;
  platform::Ref<UI_Com_ItemPack_ItemFunc_Evolve> m_kItemFunc_EvolveItem;
  platform::Ref<UI_TabGroup> m_kFuncSwitchGroup;
  platform::Ref<UI_Tab> m_kTab_ItemFunc_Evolve;
  BOOST_DESCRIBE_CLASS(UI_Page_ItemPack_ItemDetail, (UI_Watching),
                       (m_kUINode, m_kNode_NoChoice, m_kEmblem, m_kLabel_ItemName, m_kLabel_ItemDescript,
                        m_kText_ItemCount, m_kItemFunc_DecompositeItem, m_kItemFunc_EvolveItem, m_kFuncSwitchGroup,
                        m_kTab_ItemFunc_Evolve, OnBtn_SwitchItemFunc),
                       (), ())

private:
  void _refreshUI() override;
  void _switchNode(bool bOn);
  void _showPanel(int iItemFunc);
  void _refreshCount();

  int m_iItemTypeID = 0, m_iItemType = 0;
  platform::MotionRef m_kHiding;
};
