/*
 * Runs the book itself: its opening show, its chapter tabs and the race tips that lead on to the
 * sketch pages. Init puts the book on its cover and fills tabs and tips; PlayAnimation then keeps
 * it busy until the cover has turned, and OnSelect_Nav ignores calls in that time. Afterwards tabs
 * and pages follow each other: a tab turns the book, and frame() selects the tab of a page turned
 * by hand. m_iSelectNavType holds the chapter last selected and tells frame() whether there is
 * anything to do.
 */
#include "ui/meta/sketchbook/book_page.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/sketchbook/sketch_book.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Com_SketchBook_SketchTip)
PLATFORM_CLASS(UI_Com_SketchBook_SketchTip_Unit)
PLATFORM_CLASS(UI_Com_SketchBook_SketchTip_Item)
PLATFORM_CLASS(UI_Page_SketchBook_Book)
PLATFORM_CLASS(UI_Com_SketchBook_Nav)

namespace {

constexpr Color WHITE{}, GREY{0.5f, 0.5f, 0.5f, 1}, DARK_GREY{0.2f, 0.2f, 0.2f, 1};
constexpr int CHAPTERS = 3, NO_CHAPTER = -1, COVER = 0;
constexpr float FADES_IN_AT = 0.3f, FADE_SECONDS = 0.3f, FLIPS_AT = 0.9f, FLIP_SECONDS = 1, REPORTED_SECONDS = 0.8f;

UI_Sys_SketchBook* Screen() { return LoadedScreen<UI_Sys_SketchBook>(UI_SYSTEM_SKETCHBOOK); }

}  // namespace

// ---- The tips

void UI_Com_SketchBook_SketchTip::Init(const UI_Page_SketchBook_Sketch& kPage) {
  const std::vector<int> kIDs = kPage.FormulasOf(m_eRaceType);
  const auto iDiscovered =
    std::ranges::count_if(kIDs, [](int iID) { return Player().m_kAsset_Formula.IsDiscoverFormula(iID); });
  m_kImage_RaceIcon->sprite = UI_Helper::GetRaceFlagIcon(m_eRaceType);
  m_kText_FormulaCount->text = UI_Text::OutOf(iDiscovered, std::ssize(kIDs));
  m_kBtn_Click->pressable = iDiscovered > 0;
  _tint(iDiscovered > 0, UT_ColorPlatte::Instance()->GetRaceColor(m_eRaceType));
}

void UI_Com_SketchBook_SketchTip_Unit::_tint(bool bKnown, Color kRace) {
  m_kImage_RaceIcon->color = bKnown ? kRace : GREY;
}

void UI_Com_SketchBook_SketchTip_Unit::OnBtn_Select() {
  if (!Screen()) return;
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  Screen()->ShowPage_UnitSketch(m_eRaceType);
}

// The back carries the race's colour here and the icon goes white on top of it, whereas a unit tip
// colours the icon itself.
void UI_Com_SketchBook_SketchTip_Item::_tint(bool bKnown, Color kRace) {
  m_kImage_Back->color = bKnown ? kRace : DARK_GREY;
  m_kImage_RaceIcon->color = bKnown ? WHITE : GREY;
}

void UI_Com_SketchBook_SketchTip_Item::OnBtn_Select() {
  if (Screen()) Screen()->ShowPage_ItemSketch(m_eRaceType);
}

// ---- The tabs

void UI_Com_SketchBook_Nav::SetData(UI_Page_SketchBook_Book& kUISys, UI_Page_SketchBook_Book::NavType eNavType) {
  m_kUISys = kUISys;
  m_eNavType = eNavType;
  UI_Tab& kTab = *object().find<UI_Tab>();
  // The same number that OnSelect_Nav passes to the tab group.
  kTab.m_iIdentifyID = eNavType;
  kTab.SetTabSelect(false);
}

void UI_Com_SketchBook_Nav::OnBtn_Nav() {
  if (m_kUISys) m_kUISys->OnSelect_Nav(m_eNavType);
}

// ---- The book

void UI_Page_SketchBook_Book::Init(const UI_Page_SketchBook_Sketch& kUnits, const UI_Page_SketchBook_Sketch& kItems) {
  // A show that was cut short would leave the busy flag set, and the tabs would then be ignored.
  _stopAnimation();
  m_iSelectNavType = NO_CHAPTER;
  m_kCom_BookPro->showPage(COVER);
  m_kNativeGfx_Show->stop();
  // The chapters 0 to 2 index this vector. With any other size the tips are not filled either.
  if (m_kComs_Nav.size() != CHAPTERS) return GS_Debug::LogError("Nav Count Error");
  for (const NavType eChapter : {NT_KNOWLEDGE, NT_CREATURE, NT_ITEM}) m_kComs_Nav[eChapter]->SetData(*this, eChapter);
  for (const auto& kTip : m_kComs_SketchTip_Unit) kTip->Init(kUnits);
  for (const auto& kTip : m_kComs_SketchTip_Item) kTip->Init(kItems);
}

float UI_Page_SketchBook_Book::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  ForgetAnimation();
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  // Without a delay, the effect starts at 0 s, the fade runs from 0.3 to 0.6 s and the cover turns
  // from 0.9 to 1.9 s. The flag falls only when the flip reports its end, well after the 0.8 s
  // that the caller is told.
  m_bIsPlayAnimation = true;
  CallLater(*this, fDelay, [this] {
    m_kNativeGfx_Show->play();
    PlayEffectSound("UE_SketchBook_Show");
  });
  FadeIn(*m_kCanvasGroup, FADE_SECONDS).delay(fDelay + FADES_IN_AT);
  CallLater(*this, fDelay + FLIPS_AT, [this] { m_kCom_BookPro->flip(FLIP_SECONDS, [this] { _stopAnimation(); }); });
  return REPORTED_SECONDS;
}

void UI_Page_SketchBook_Book::OnSelect_Nav(int iNavType) {
  if (m_bIsPlayAnimation) return;
  // Stored so that frame() finds no difference afterwards; otherwise it would select the tab and
  // play the click again and again.
  m_iSelectNavType = iNavType;
  m_kCom_BookPro->showPage(iNavType >= 0 && iNavType < CHAPTERS ? iNavType + 1 : COVER);
  m_kTabGroup_Nav->SetTabSelect(iNavType);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
}

// The tabs follow the pages that the player turns, but never take the next one out of the hand.
void UI_Page_SketchBook_Book::frame() {
  if (!m_kTimer_Update.IsExpire() || m_kCom_BookPro->flipping()) return;
  // The cover, page 0, gives -1, which is NO_CHAPTER, so a closed book counts as in step with no
  // tab selected. Page 2 gives 1, NT_CREATURE.
  const int iChapter = m_kCom_BookPro->page() - 1;
  // During the show OnSelect_Nav returns before it stores the chapter, so the difference remains
  // and is tried again on a later update.
  if (iChapter != m_iSelectNavType) OnSelect_Nav(iChapter);
}
