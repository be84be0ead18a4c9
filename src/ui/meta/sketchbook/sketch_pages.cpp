/*
 * Lists the formulas of one race and shows the chosen one in detail. Show gathers the ids from the
 * formula table through _isListed, refills the scrolling list with them and chooses the first. The
 * list hands its cells back through OnAddNewScrollRectItem, and each cell looks up its own row to
 * draw and tint itself. A press on a cell returns to the page as OnSelectFormula, which marks the
 * choice and sets the detail. The creature page adds buttons for sharing.
 */
#include "ui/meta/sketchbook/sketch_pages.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "online/sign_in/platform_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_formula.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/widgets/tab.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_SketchBook_FormulaEntry)
PLATFORM_CLASS(UI_Com_SketchBook_FormulaEntry_Unit)
PLATFORM_CLASS(UI_Com_SketchBook_FormulaEntry_Item)
PLATFORM_CLASS(UI_Page_SketchBook_Sketch)
PLATFORM_CLASS(UI_Page_SketchBook_UnitSketch)
PLATFORM_CLASS(UI_Page_SketchBook_ItemSketch)

namespace {

constexpr float CELL_STEP = 0.1f;
constexpr UI_CellPop CELL_POP{PopKind::Upright, 0.2f};
constexpr Color UNDISCOVERED{159 / 255.0f, 159 / 255.0f, 159 / 255.0f, 1};
// A share of the grey above: 159/255 times 58/159 is 58/255, about 0.23.
constexpr float UNDISCOVERED_DIMMED = 58 / 159.0f;
constexpr int LOWEST_DISH_RANK = 2;  // below it is what failed experiments leave

const CF_UnitConfig::DataEntry* FindUnit(int iID) {
  return Tables().m_kCSVUnitConfig.NeedEntry(iID, "Can't Find Unit Config ");
}
const ItemRow* FindItem(int iID) { return FindItemRow(iID, "Can't Find Item Config "); }

}  // namespace

// ---- A cell

void UI_Com_SketchBook_FormulaEntry::SetData(UI_Page_SketchBook_Sketch& kUISys, int iFormulaID) {
  m_kUISys = kUISys;
  m_iFormulaID = iFormulaID;
  _initUI();
}

// The rank's colour is used for discovered formulas alone. An undiscovered one gets the same grey
// whatever its rank, so the list does not give the rank away.
void UI_Com_SketchBook_FormulaEntry::_tint(bool bIsDiscover, int iRank) {
  UI_Tab& kTab = *object().find<UI_Tab>();
  if (bIsDiscover) kTab.Tint(m_kEmblem->m_kImage_Back, UT_ColorPlatte::Instance()->GetRankColor(iRank));
  else kTab.Tint(m_kEmblem->m_kImage_Back, UNDISCOVERED, UNDISCOVERED_DIMMED);
}

// Returns 0 because a cell asks nobody to wait for it; the list is given CELL_STEP for the spacing
// between cells.
float UI_Com_SketchBook_FormulaEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) CELL_POP.Show(m_kUINode, fDelay);
  return 0;
}

void UI_Com_SketchBook_FormulaEntry::OnBtn_Select() {
  // A cell that has not been given its page yet ignores the press.
  if (m_kUISys) m_kUISys->OnSelectFormula(m_iFormulaID);
}

void UI_Com_SketchBook_FormulaEntry_Unit::_initUI() {
  if (const auto* kUnit = FindUnit(m_iFormulaID)) _tint(SketchEmblem(*m_kEmblem, *kUnit), kUnit->_iRank);
}

void UI_Com_SketchBook_FormulaEntry_Item::_initUI() {
  if (const auto* kItem = FindItem(m_iFormulaID)) _tint(SketchEmblem(*m_kEmblem, *kItem), kItem->_iRank);
}

// ---- A page

void UI_Page_SketchBook_Sketch::created() {
  // Binds the list to its scroll rect and to the method that fills a cell. This has to happen
  // before the first Show, which refills the list.
  m_kList.Init(*m_kFormulaLoopScrollRect, *this, &UI_Page_SketchBook_Sketch::OnAddNewScrollRectItem, CELL_STEP);
}

// The page is activated before the list is filled, and the list is filled before the choice, since
// the first id is taken from the new content.
void UI_Page_SketchBook_Sketch::Show(LC_Helper::UnitRaceType eRaceType) {
  UI_Helper::SetActive(m_kUINode, true);
  m_kList.Refill(FormulasOf(eRaceType));
  OnSelectFormula(m_kList.First());
}

// Ids come in the order of the formula table. Discovery is not asked here, so undiscovered
// formulas are listed too.
std::vector<int> UI_Page_SketchBook_Sketch::FormulasOf(int iRaceType) const {
  std::vector<int> kIDs;
  for (const auto& kFormula : Tables().m_kCSVFormulaConfig)
    if (_isListed(kFormula, iRaceType)) kIDs.push_back(kFormula._iID);
  return kIDs;
}

void UI_Page_SketchBook_Sketch::Hide() {
  m_kList.Clear();
  EndMotions(m_kCom_FormulaDetail);  // what has not come yet would still sound
  UI_Helper::SetActive(m_kUINode, false);
}

// The detail is activated before SetData, because SetData also plays its entrance. An id of 0 or
// less hides the detail instead.
void UI_Page_SketchBook_Sketch::OnSelectFormula(int iFormulaTypeID) {
  m_kList.Choose(iFormulaTypeID);
  UI_Helper::SetActive(m_kCom_FormulaDetail, iFormulaTypeID > 0);
  if (iFormulaTypeID > 0) m_kCom_FormulaDetail->SetData(iFormulaTypeID);
}

bool UI_Page_SketchBook_ItemSketch::_isListed(const CF_FormulaConfig::DataEntry& kFormula, int iRaceType) const {
  // The type is checked before the lookup. A formula shares its id with the row of what it makes,
  // so a creature's id must not be sought among the items.
  const auto* kItem = kFormula._iFormulaType == LC_Asset_Formula::FT_ITEM ? FindItem(kFormula._iID) : nullptr;
  // Items that are not food drop out, and so does food of low rank: a dish of rank 1 is left out,
  // one of rank 2 is listed.
  return kItem && kItem->_iRaceType == iRaceType && kItem->_iItemType == LC_Helper::IT_FOOD &&
         kItem->_iRank >= LOWEST_DISH_RANK;
}

bool UI_Page_SketchBook_UnitSketch::_isListed(const CF_FormulaConfig::DataEntry& kFormula, int iRaceType) const {
  // Same order as for dishes: type first, then the row. There is no limit on the rank here.
  const auto* kUnit = kFormula._iFormulaType == LC_Asset_Formula::FT_UNIT ? FindUnit(kFormula._iID) : nullptr;
  return kUnit && kUnit->_iRaceType == iRaceType;
}

// ---- Sharing

void UI_Page_SketchBook_UnitSketch::Show(LC_Helper::UnitRaceType eRaceType) {
  // Asked anew at each Show, before the shared part, so the buttons follow what the platform
  // manager says at that time.
  UI_Helper::SetActive(m_kShareButtonFB, SDK_PlatformManager::Instance()->FacebookShareEnable());
  UI_Helper::SetActive(m_kShareButtonTW, SDK_PlatformManager::Instance()->TwitterShareEnable());
  UI_Page_SketchBook_Sketch::Show(eRaceType);
}

void UI_Page_SketchBook_UnitSketch::OnButtonShare_Facebook() {
  // Without the service the player gets a warning and nothing is shared.
  if (!SDK_PlatformManager::Instance()->IsAvailable(SDK_Define::SPT_FACEBOOK))
    return LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING,
                                                      "Sharing is not available on this system");
  // The callbacks capture nothing of the page, so it does not matter whether it is still there
  // when the answer comes.
  const auto Succeeded = [] { GS_Debug::Log("Share Facebook Success."); };
  const auto Failed = [] { GS_Debug::Log("Share Facebook Failure."); };
  SDK_PlatformManager::Instance()->ShareLinkFacebook("SketchUnit", "Sketch Unit Success.", Succeeded, Failed);
}

void UI_Page_SketchBook_UnitSketch::OnButtonShare_Twitter() {
  const auto Succeeded = [] { GS_Debug::Log("Share Twitter Success."); };
  const auto Failed = [] { GS_Debug::Log("Share Twitter Failure,Error:"); };  // the service gives no reason
  SDK_PlatformManager::Instance()->ShareTwitter("SketchUnit", "", "", Succeeded, Failed, nullptr);
}
