/*
 * Lists the offers in cells and keeps the two price buttons in step with the player's record. The
 * page and each cell poll their own watch in frame(): the page's rebuilds the list, a cell's
 * redraws that cell alone. A tap on a cell goes to the page, which stores the chosen index in the
 * list and works out the prices again. Buying and renewing send a logic command and then read the
 * record anew; the offers are not changed here.
 */
#include "ui/battle/challenge/shop_page.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "ui/battle/cash_emblem.h"
#include "ui/battle/content_indices.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Challenge_ShopEntry)
PLATFORM_CLASS(UI_Page_Challenge_Shop)

namespace {

constexpr Color WHITE{}, RED{1, 0, 0, 1}, GOLD{1, 0.7647059f, 0, 1};

const LC_Asset_Challenge& Challenge() { return Player().m_kAsset_Challenge; }

// One comparison decides both the colour and the button, so a red price and a disabled button go
// together. A price equal to the cash is affordable: with 50 in hand, 50 is shown in kAffordable
// and enabled, 51 is red and disabled.
void ShowPrice(Label& kLabel, UI_Com_CustomButton& kButton, uint64_t ulPrice, int iCashType, Color kAffordable) {
  const bool bAffordable = Player().m_kAsset_Cash.GetCash(iCashType) >= ulPrice;
  kLabel.text = toText(ulPrice);
  kLabel.color = bAffordable ? kAffordable : RED;
  kButton.SetButtonEnable(bAffordable);
}

}  // namespace

// ---- One offer

void UI_Com_Challenge_ShopEntry::SetData(UI_Page_Challenge_Shop& kUISys, int iIndex) {
  m_kUISys = kUISys;
  m_iIndex = iIndex;
  object().name = "UI_Com_Challenge_ShopEntry|" + toText(iIndex);
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_CHALLENGE_SHOP_ENTRY, iIndex);
  // An effect left running by an earlier use of the cell would otherwise play over the new offer.
  m_kNativeGfx_Buy->stop();
  _refreshUI();
}

// A new day's offers may be fewer; the page is about to drop this cell then.
void UI_Com_Challenge_ShopEntry::frame() {
  if (!m_kWatch.Changed() || !Challenge().GetChallenge_ShopContent(m_iIndex)) return;
  _refreshUI();
  // Only a watched change plays the effect; the first fill in SetData stays quiet.
  m_kNativeGfx_Buy->play();
}

void UI_Com_Challenge_ShopEntry::_refreshUI() {
  const ContentVector kOffer = Challenge().GetChallenge_ShopContent(m_iIndex);
  if (!kOffer) return GS_Debug::LogError("Can't find Shop Content ", m_iIndex);
  m_kText_Count->text = toText(CountOf(kOffer));
  // A count of 0 still shows the emblem and the "0", with the sold-out node on top of the usual
  // content.
  UI_Helper::SetActive(m_kNode_SoldOut, CountOf(kOffer) < 1);

  const int iKind = KindOf(kOffer), iTypeID = TypeOf(kOffer);
  // Set both ways at each refresh, because the same emblem may have shown cash before and must get
  // these parts back.
  ShowRaceAndRank(*m_kEmblem, iKind != VT_CASH);
  if (iKind == VT_CASH) return ShowCash(*m_kEmblem, iTypeID);
  if (iKind != VT_UNIT && iKind != VT_ITEM) return ShowUnfitContent(*m_kEmblem, iKind, iTypeID);
  // Units and items share this lookup: for both, the type ID is the key of the formula row.
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iTypeID, "Can't find formula config ");
  if (!kFormula) return;
  m_kEmblem->Show(*kFormula);
}

float UI_Com_Challenge_ShopEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float SECONDS = 0.2f;
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, SECONDS).delay(fDelay);
  UI_Helper::Tween_ScaleAnim_Default(m_kRectTransform, false, SECONDS, fDelay);
  // The result is the length without fDelay, unlike the page's PlayAnimation, which adds it.
  return SECONDS;
}

void UI_Com_Challenge_ShopEntry::OnBtn_Select() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  m_kUISys->OnSelectShopContent(m_iIndex);
}

// ---- The page

void UI_Page_Challenge_Shop::created() {
  m_kOffers.Init(*m_kShopContentLoopScrollRect, *this, &UI_Page_Challenge_Shop::OnAddNewScrollRectItem, 0.1f);
}

void UI_Page_Challenge_Shop::Show() {
  UI_Helper::SetActive(this, true);
  LC_Helper::PopNotify(LC_Asset_Notify::NT_CHALLENGE_SHOP);
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_CHALLENGE_SHOP_CONTENT);
  _listOffers();
  // Comes after the list is filled, and sets the prices as well, so Show needs no _refreshUI of
  // its own.
  OnSelectShopContent(0);
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Page_Challenge_Shop::Hide() {
  if (!object().on()) return;
  m_kOffers.Clear();
  UI_Helper::SetActive(this, false);
}

void UI_Page_Challenge_Shop::frame() {
  if (!m_kWatch.Changed()) return;
  // The list goes first, because _refreshUI asks it for the chosen index.
  _listOffers();
  _refreshUI();
}

void UI_Page_Challenge_Shop::_listOffers() { m_kOffers.Refill(IndicesOf(Challenge().GetChallenge_ShopContentList())); }

void UI_Page_Challenge_Shop::_refreshUI() {
  ShowPrice(*m_kText_RefreshPrice, *m_kBtn_Refresh, LC_Helper::ComputeChallengeRefreshPrice(), CT_COIN, GOLD);
  const ContentVector kOffer = Challenge().GetChallenge_ShopContent(m_kOffers.Chosen());
  // The renewal price above does not depend on the choice; an offer that is missing or has count 0
  // only disables buying.
  if (!kOffer || CountOf(kOffer) < 1) return m_kBtn_Buy->SetButtonEnable(false);
  ShowPrice(*m_kText_ContentPrice, *m_kBtn_Buy, LC_Helper::ComputeChallengeShopPrice(kOffer), CT_CHALLENGE_COIN, WHITE);
}

void UI_Page_Challenge_Shop::OnSelectShopContent(int iIndex) {
  m_kOffers.Choose(iIndex);
  _refreshUI();
}

void UI_Page_Challenge_Shop::OnBtn_Buy() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  LC_LogicCommand::Command_BuyChallenge_ShopContent(m_kOffers.Chosen());
  _refreshUI();
}

void UI_Page_Challenge_Shop::OnBtn_RefreshShopContent() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  LC_LogicCommand::Command_RefreshChallenge_ShopContentList();
  single<SpendingPause>().Begin();
  m_kWatch.TakeChanges();  // they come in once
  _listOffers();           // at once: no drag may bring back offers that are gone,
  _refreshUI();            // and the next tap must not pay a price that was never shown
}

// Starts the motions, marks the page busy and clears the mark when the pop ends. The returned time
// is shorter than the pop of 0.5 s: with no delay it is 0.3, so whatever is chained to it begins
// while the page still moves.
float UI_Page_Challenge_Shop::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr UI_CellPop POP{PopKind::Upright, 0.5f};
  if (eAnimationName == AnimationName::UI_SHOW) {
    UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_SHOW_1);
    FadeIn(*m_kCanvasGroup, POP.m_fLength);
    UI_Helper::SetActive(this, true);
    POP.Show(m_kUINode, fDelay).whenDone([this] { m_bIsPlayAnimation = false; });
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_HIDE_1);
    FadeOut(*m_kCanvasGroup, POP.m_fLength);
    POP.Hide(m_kUINode, fDelay).whenDone([this] {
      // Waits for the end of the pop, since Hide clears the cells and would empty the page while
      // it is still seen.
      Hide();
      m_bIsPlayAnimation = false;
    });
  } else {
    return fDelay;
  }
  m_bIsPlayAnimation = true;
  return fDelay + 0.3f;
}
