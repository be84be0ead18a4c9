// The challenges' shop: the player selects an offer and buys one piece of it for challenge coins, or pays coins for new
// offers. The prices come from the functions that the commands use.
#pragma once

#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/choice_list.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/emblem.h"

class UI_Page_Challenge_Shop;

// One cell of the list. It keeps just the index of its offer and looks the content up at each
// refresh, so it holds no copy that could grow stale. SetData must come first: the index, the
// watch and the page that a tap is passed to are all set there.
class UI_Com_Challenge_ShopEntry : public UI_Base {
public:
  void SetData(UI_Page_Challenge_Shop& kUISys, int iIndex);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;
  void OnBtn_Select();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SceneObject> m_kRectTransform, m_kNode_SoldOut;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_Count;
  platform::Ref<platform::Emitter> m_kNativeGfx_Buy;
  BOOST_DESCRIBE_CLASS(UI_Com_Challenge_ShopEntry, (UI_Base),
                       (m_kCanvasGroup, m_kRectTransform, m_kNode_SoldOut, m_kEmblem, m_kText_Count, m_kNativeGfx_Buy,
                        OnBtn_Select),
                       (), ())
private:
  // Redraws count, sold-out mark and emblem from the record; without an offer at the index it logs
  // an error and leaves the cell as it was.
  void _refreshUI();
  platform::Ref<UI_Page_Challenge_Shop> m_kUISys;
  int m_iIndex = 0;
  // Follows the entry at m_iIndex only; SetData starts it again for another index.
  UI_Watch m_kWatch;
};

// Holds the choice and both prices. Show starts the watch and fills the list, and Hide empties it
// again.
class UI_Page_Challenge_Shop : public UI_Base {
public:
  void Show();
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void created() override;
  void frame() override;

  // Called by the cells on a tap and by Show with 0.
  void OnSelectShopContent(int iIndex);
  void OnBtn_Buy();
  void OnBtn_RefreshShopContent();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_LoopScrollRect> m_kShopContentLoopScrollRect;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Buy, m_kBtn_Refresh;
  platform::Ref<platform::Label> m_kText_ContentPrice, m_kText_RefreshPrice;
  BOOST_DESCRIBE_CLASS(UI_Page_Challenge_Shop, (UI_Base),
                       (m_kCanvasGroup, m_kUINode, m_kShopContentLoopScrollRect, m_kBtn_Buy, m_kBtn_Refresh,
                        m_kText_ContentPrice, m_kText_RefreshPrice, OnBtn_Buy, OnBtn_RefreshShopContent),
                       (), ())
private:
  // Handed to m_kOffers in created(); it binds a cell of the list to its index and to this page.
  void OnAddNewScrollRectItem(UI_Com_Challenge_ShopEntry& kCell, int iIndex) { kCell.SetData(*this, iIndex); }
  void _listOffers();
  void _refreshUI();
  UI_ChoiceList m_kOffers;  // by their index; the choice outlasts new offers
  // Follows the list of offers as a whole, where the cells watch single entries.
  UI_Watch m_kWatch;
};
