/*
 * Fills the two challenge cards from the player's record and hands a tap on one up to the
 * challenge screen. Show starts the watch and fills the cards at once through _refreshUI. SetData
 * gives a card its page and map type, and its enter button goes by way of OnEnterChallenge to
 * ConfirmEntrtChallenge, so a card starts no battle itself.
 */
#include "ui/battle/challenge/menu_page.h"

#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/challenge/challenge.h"
#include "ui/framework/color_platte.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Challenge_MenuEntry)
PLATFORM_CLASS(UI_Page_Challenge_MainMenu)

// ---- One card

void UI_Com_Challenge_MenuEntry::SetData(UI_Page_Challenge_MainMenu& kUISys, LC_Helper::MapLogicType eMapLogicType) {
  m_kUISys = kUISys;
  m_eChallengeMapLogicType = eMapLogicType;
  const LC_Asset_Challenge& kRecord = Player().m_kAsset_Challenge;
  const bool bPush = eMapLogicType == LC_Helper::MT_CHALLENGE_PUSH;
  // A type that is neither challenge returns before the record is read, so both texts keep what
  // they had.
  if (!bPush && eMapLogicType != LC_Helper::MT_CHALLENGE_ENDLESS) {
    m_kText_LeftCount->color = Color{};
    return m_kBtn_Enter->SetButtonEnable(true);  // there are no tickets to lack
  }

  const int iTickets = bPush ? kRecord.m_iTicket_Push : kRecord.m_iTicket_Endless;
  m_kText_Record->text =
    bPush ? toText(kRecord.m_iChallengePush_MaxLevel) : toText(kRecord.m_ullChallengeEndless_MaxScore);
  m_kText_LeftCount->text = toText(iTickets);
  // With 0 tickets the count turns light red and the button is shut; from 1 on both are normal.
  m_kText_LeftCount->color = iTickets < 1 ? UT_ColorPlatte::Instance()->Color_Common_LightRed : Color{};
  m_kBtn_Enter->SetButtonEnable(iTickets >= 1);
}

float UI_Com_Challenge_MenuEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr UI_CellPop POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
  return POP.Play(m_kUINode, eAnimationName, fDelay) ? fDelay + 0.1f : fDelay;
}

void UI_Com_Challenge_MenuEntry::OnBtn_Enter() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  if (m_kUISys) m_kUISys->OnEnterChallenge(m_eChallengeMapLogicType);
}

// ---- The page

void UI_Page_Challenge_MainMenu::Show() {
  UI_Helper::SetActive(this, true);
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_CONTENT);
  _refreshUI();
}

void UI_Page_Challenge_MainMenu::_refreshUI() {
  m_kMenuItemList[ChallengaeIndex_Endless]->SetData(*this, LC_Helper::MT_CHALLENGE_ENDLESS);
  m_kMenuItemList[ChallengaeIndex_Push]->SetData(*this, LC_Helper::MT_CHALLENGE_PUSH);
}

void UI_Page_Challenge_MainMenu::Hide() { UI_Helper::SetActive(this, false); }

void UI_Page_Challenge_MainMenu::OnEnterChallenge(LC_Helper::MapLogicType eMapLogicType) {
  m_kSys_ChallengeUI->ConfirmEntrtChallenge(eMapLogicType);
}

float UI_Page_Challenge_MainMenu::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float STEP = 0.1f, HALF_STEP = 0.05f, SHOP_AWAY = -700, SHOP_IN_PLACE = -559.4f;
  switch (eAnimationName) {
    case AnimationName::UI_SHOW:
    case AnimationName::UI_HIDE: return _playOnEntries(eAnimationName, fDelay, STEP);
    case AnimationName::UI_MINIMIZE:
      _moveShopButton(SHOP_AWAY, fDelay);
      // The result is time added, not a point in time. With two cards and a delay of 1, they start
      // at 1.05 and 1.1, and 0.15 comes back.
      return HALF_STEP + _playOnEntries(eAnimationName, fDelay + HALF_STEP, HALF_STEP);
    case AnimationName::UI_MAXIMIZE:
      _moveShopButton(SHOP_IN_PLACE, fDelay);
      return HALF_STEP + _playOnEntries(eAnimationName, fDelay + HALF_STEP, STEP);
    default: return 0;
  }
}

float UI_Page_Challenge_MainMenu::_playOnEntries(AnimationName eAnimationName, float fDelay, float fStep) {
  float fAdded = 0;
  // What a card returns is dropped: the spacing is fStep alone, which lets UI_MINIMIZE run closer
  // together than UI_MAXIMIZE.
  for (const auto& kEntry : m_kMenuItemList) {
    kEntry->PlayAnimation(eAnimationName, fDelay + fAdded);
    fAdded += fStep;
  }
  return fAdded;
}

void UI_Page_Challenge_MainMenu::_moveShopButton(float fY, float fDelay) {
  // A move still under way would pull the button towards the other height at the same time.
  killMotions(*m_kShopButton);
  placeAxisTo(*m_kShopButton, Axis::Y, fY, 0.5f).delay(fDelay);
}
