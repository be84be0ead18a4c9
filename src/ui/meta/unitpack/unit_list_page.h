// The page of the unit pack that lists the unit types which the player has discovered, by bands of ranks or those of
// the troop. After each change of the filter the first cell that is filled is the choice.
#pragma once

#include "platform/widgets/canvas.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/framework/widgets/star_effect.h"
#include "ui/framework/widgets/tab.h"

class UI_Sys_UnitPack;

// Comes from the pool as "UI_Com_UnitPack_UnitFormula".
class UI_Com_UnitPack_UnitFormula : public UI_Watching {
public:
  using OnSelectFormula = std::function<void(int iFormulaID)>;
  void Init(const CF_FormulaConfig::DataEntry& kFormula, OnSelectFormula kDelegate);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Formula();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<UI_StarEffect> m_kStarEffect_Capacity;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_UnitFormula, (UI_Watching),
                       (m_kCanvasGroup, m_kEmblem, m_kStarEffect_Capacity, m_kCom_NewContentNotify, OnBtn_Formula), (),
                       ())

private:
  void _refreshUI() override;
  int m_iFormulaID = 0;
  OnSelectFormula m_kDeleage_OnSelectFormula;
};

class UI_Page_UnitPack_UnitFormulaList : public platform::Component {
public:
  enum UnitFilterType : int { UFT_IN_TROOP, UFT_RANK_1_3, UFT_RANK_4_6, UFT_RANK_7_8, UFT_RANK_9 };

  void Init(UI_Sys_UnitPack& kUISys);
  void Show() { OnBtn_FilterFormulaRank(UFT_RANK_1_3); }
  void Hide() { m_kList.Clear(); }
  int SelectFormulaID() const { return m_kList.Chosen(); }  // 0: none
  const std::vector<int>& ListedIDs() const { return m_kList.IDs(); }
  void OnBtn_FilterFormulaRank(int iFilterType);  // an empty troop is refused
  void OnAddNewScrollRectItem_UnitFormula(UI_Com_UnitPack_UnitFormula& kCell, int iFormulaID);
  void created() override;

  platform::Ref<UI_LoopScrollRect> m_kUnitFormulaLoopScrollRect;
  platform::Ref<UI_TabGroup> m_kTabGroup_FormulaRankFilter;
  BOOST_DESCRIBE_CLASS(UI_Page_UnitPack_UnitFormulaList, (platform::Component),
                       (m_kUnitFormulaLoopScrollRect, m_kTabGroup_FormulaRankFilter, OnBtn_FilterFormulaRank), (), ())

private:
  void _deleage_OnSelectFormula(int iFormulaID);
  platform::Ref<UI_Sys_UnitPack> m_kUISys_UnitPack;
  UI_ChoiceList m_kList;
};
