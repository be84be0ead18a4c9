/*
 * Lists the player's notifications as a column of badges and takes the camera to the land that a
 * pressed badge is about. _refreshUI empties the column and fills it again in the order of KINDS,
 * up to the limit. A badge is small at first, opens when pressed, and closes by itself after ten
 * seconds. All its movements share one node, so each ends the one before, and m_fRestX tells where
 * the badge belongs sideways. The column remembers whether it is minimised, so that badges added
 * meanwhile start out of the way.
 */
#include "ui/framework/shell/notify.h"

#include "core/debug/debug.h"
#include "maps/scenes/scene_manager.h"
#include "maps/world/map_logic_main_map.h"
#include "maps/world/world_area.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/camera/camera.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/meta/worldarea/area_panel.h"
#include "ui/meta/worldarea/area_production.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(UI_Com_Notify_Entry)
PLATFORM_CLASS(UI_Sys_Notify)

namespace {

constexpr float OPEN_SECONDS = 10, POP_SECONDS = 0.3f, SLIDE_SECONDS = 0.3f, AWAY = -300,
                SECONDS_BETWEEN_ENTRIES = 0.05f;

// In the order in which they are listed.
struct Kind {
  LC_Asset_Notify::NotifyType eType;
  const char* kText;
  WorldAreaFuncType ePlace;  // none: the land of its first parameter
};
// This table also decides what is listed at all: a notification of a kind that is missing here
// gets no badge. The merchant's land is searched by its function, while that of a rebel area comes
// from the notification's first parameter.
constexpr Kind KINDS[] = {{LC_Asset_Notify::NT_WORLDAREA_CANUNLOCK, "New area is unlock.", WFT_NONE},
                          {LC_Asset_Notify::NT_WORLDAREA_REBEL, "This area is rebel.", WFT_NONE},
                          {LC_Asset_Notify::NT_ADVERTISEMENT, "Movie is ready.", WFT_ADVERTISEMENT},
                          {LC_Asset_Notify::NT_MARKET, "A merchant is arrived.", WFT_MARKET},
                          {LC_Asset_Notify::NT_AUTOPRODUCT_FULL, "Warehouse is full.", WFT_NONE}};

const Kind* KindOf(LC_Asset_Notify::NotifyType eType) {
  for (const Kind& kKind : KINDS)
    if (kKind.eType == eType) return &kKind;
  return nullptr;
}

const LC_MapLogic_MainMap* ShownMainMap() {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  // Null as well when the scene on show is not the main map, since the cast then fails.
  return kScenes ? dynamic_cast<LC_MapLogic_MainMap*>(kScenes->GetCurrentShowSceneMapLogic()) : nullptr;
}

// The land that a notification is about. Logs when the shown scene has none such.
const LC_WorldArea* AreaOf(const Kind& kKind, int iWorldAreaID) {
  const LC_MapLogic_MainMap* kMap = ShownMainMap();
  if (kKind.ePlace != WFT_NONE) {
    const LC_WorldArea* kArea = kMap ? kMap->SearchWorldArea(kKind.ePlace) : nullptr;
    if (!kArea) GS_Debug::LogError("Can not found world are with func type:", enumText(kKind.ePlace));
    return kArea;
  }
  const LC_WorldArea* kArea = kMap ? kMap->GetWorldArea(iWorldAreaID) : nullptr;
  if (!kArea) GS_Debug::LogError("Can not found world are,area id:", iWorldAreaID);
  return kArea;
}

// Where the camera looks: at a full store its badge, otherwise the land's mark. None: it stays.
UI_Node PlaceOf(const Kind& kKind, const LC_WorldArea& kArea) {
  if (kKind.eType != LC_Asset_Notify::NT_AUTOPRODUCT_FULL) return kArea.m_kNode_WorldArea_State;
  const UI_Page_WorldArea* kPanel = kArea.UICom_WorldArea();
  // The land may have no panel, or a panel without production. The camera then stays where it is.
  if (!kPanel || !kPanel->m_kCom_AutoProduct) return nullptr;
  return kPanel->m_kCom_AutoProduct->m_kUINode3D;
}

}  // namespace

// ---- One badge

void UI_Com_Notify_Entry::SetData(std::shared_ptr<const LC_Asset_Notify::DataEntry> kDataEntry) {
  // Sharing the entry keeps it alive for a later press, even if the player's list has dropped it.
  // The parameter is empty after the move, so the type is read from the member.
  m_kDataEntry = std::move(kDataEntry);
  const auto eType = m_kDataEntry->m_eNotifyType;
  m_kImage_NotifyIcon_Simple->sprite = m_kImage_NotifyIcon_Detail->sprite = UI_Helper::GetNotifyIcon(eType);
  m_kImage_NotifyBg_Simple->color = m_kImage_NotifyBg_Detail->color = UT_ColorPlatte::Instance()->GetNotifyColor(eType);
  const Kind* kKind = KindOf(eType);
  m_kText_NotifyDescript->text = kKind ? kKind->kText : "";
  m_fRestX = 0;  // its last user may have slid it away
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

// Sets the resting place along with the position, otherwise the next _endMotions would bring the
// badge back into view.
void UI_Com_Notify_Entry::StayAway() { m_kRectTransform_UINode->place.x = m_fRestX = AWAY; }

// Only the two slides heed the delay. The other movements start at once.
float UI_Com_Notify_Entry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  switch (eAnimationName) {
    case AnimationName::UI_SHOW: _popIn(); break;
    case AnimationName::UI_MINIMIZE: _slideTo(AWAY, fDelay); break;
    case AnimationName::UI_MAXIMIZE: _slideTo(0, fDelay); break;
    case AnimationName::UI_SPECIAL_1: _open(); break;
    case AnimationName::UI_SPECIAL_2: _close(); break;
    default: break;
  }
  return 0;
}

void UI_Com_Notify_Entry::_showLook(bool bOpen) {
  UI_Helper::SetActive(m_kRectTransform_SimpleNode, !bOpen);
  UI_Helper::SetActive(m_kRectTransform_DetailNode, bOpen);
}

// The column makes room for the badge as it grows.
void UI_Com_Notify_Entry::_setHeight(float fHeight) {
  m_kRectTransform_UINode->extent.y = fHeight;
  rectOf(object())->extent.y = fHeight;
}

// A slide that is cut short ends where it was going.
void UI_Com_Notify_Entry::_endMotions() {
  // The scale and height stay as they were when the motion was cut, so each caller sets them
  // afresh.
  killMotions(*m_kRectTransform_UINode);
  m_kRectTransform_UINode->place.x = m_fRestX;
}

void UI_Com_Notify_Entry::_popIn() {
  // Zero means closed, for frame() as well as for _slideTo.
  m_fStartShowDetailTime = 0;
  _showLook(false);
  FadeIn(*m_kCanvasGroup, 0.2f);
  // Must come before the new motions are started on this node, or it would end them too.
  _endMotions();
  m_kRectTransform_UINode->object().setScale({});
  scaleTo(*m_kRectTransform_UINode, 1, POP_SECONDS).ease(Ease::OutElastic);
  // The range's x is the height at the start and its y the full height, reached in the same time
  // as the full scale.
  _setHeight(m_kSimpleNodeYRange.x);
  valueTo(
    *m_kRectTransform_UINode, [this] { return m_kRectTransform_UINode->extent.y; },
    [this](float fHeight) { _setHeight(fHeight); }, m_kSimpleNodeYRange.y, POP_SECONDS)
    .ease(Ease::OutElastic);
}

void UI_Com_Notify_Entry::_open() {
  // Starts the ten seconds, and marks the badge as open.
  m_fStartShowDetailTime = UT_TimeManager::ProcessTime();
  _showLook(true);
  FadeIn(*m_kCanvasGroup, POP_SECONDS);
  _endMotions();
  // The pop may have been cut while the badge was still growing, so the full height is set
  // outright.
  _setHeight(m_kSimpleNodeYRange.y);
  m_kRectTransform_UINode->object().setScale({0, 1, 1});
  scaleAxisTo(*m_kRectTransform_UINode, Axis::X, 1, POP_SECONDS).ease(Ease::OutElastic);
}

void UI_Com_Notify_Entry::_close() {
  // Cleared before the motion starts, or frame() would begin the closing again in each frame.
  m_fStartShowDetailTime = 0;
  _endMotions();
  m_kRectTransform_UINode->object().setScale({1, 1, 1});
  // The detailed look shrinks to no width, and only then does UI_SHOW bring in the small one.
  scaleAxisTo(*m_kRectTransform_UINode, Axis::X, 0, POP_SECONDS).ease(Ease::InOutBounce).whenDone([this] {
    PlayAnimation(AnimationName::UI_SHOW, 0);
  });
}

// It may come in the middle of another movement, which is then over.
void UI_Com_Notify_Entry::_slideTo(float fX, float fDelay) {
  // Doesn't use _endMotions, which would make the badge jump to its resting place. The slide
  // starts from where the badge is now.
  killMotions(*m_kRectTransform_UINode);
  // A closing that is cut here never reaches its last step, so the look is chosen from the time:
  // zero gives the small one.
  _showLook(m_fStartShowDetailTime > 0);
  _setHeight(m_kSimpleNodeYRange.y);
  m_kRectTransform_UINode->object().setScale({1, 1, 1});
  // Set at the start of the slide, so that a movement that cuts it short puts the badge at its
  // goal.
  m_fRestX = fX;
  placeAxisTo(*m_kRectTransform_UINode, Axis::X, fX, SLIDE_SECONDS).delay(fDelay).ease(Ease::OutQuart);
}

void UI_Com_Notify_Entry::frame() {
  // Opened at second 100, the badge closes in the first frame after 110.
  if (m_fStartShowDetailTime > 0 && UT_TimeManager::ProcessTime() > m_fStartShowDetailTime + OPEN_SECONDS)
    PlayAnimation(AnimationName::UI_SPECIAL_2, 0);
}

// The first press both opens the badge and moves the camera. Further presses on the open badge
// move the camera again, but do not prolong its ten seconds.
void UI_Com_Notify_Entry::OnBtn_SimpleNode() {
  PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
  OnBtn_DetailNode();
}

void UI_Com_Notify_Entry::OnBtn_DetailNode() {
  const Kind* kKind = m_kDataEntry ? KindOf(m_kDataEntry->m_eNotifyType) : nullptr;
  if (!kKind) return;
  const LC_WorldArea* kArea = AreaOf(*kKind, m_kDataEntry->m_iNotifyParameter_1);
  if (!kArea) return;
  if (const UI_Node kPlace = PlaceOf(*kKind, *kArea))
    LC_WorldManager::Instance()->m_kGameCamera->JumpTo(kPlace->worldPosition());
}

// ---- The column

void UI_Sys_Notify::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCavnas);
  m_kWatch.Start(0.5f).Add(LC_SemaphoreManager::ST_ASSET_NOTIFY_CONTENT);
  // Reset before the column is filled, or _addEntry would put the new badges out of view.
  m_bMinimized = false;
  _refreshUI();
}

void UI_Sys_Notify::_refreshUI() {
  m_kComs_EntryList.Clear();
  // Counts over all kinds together, so the kinds at the top of the table come first when space is
  // short. With a limit of 3, two unlocked areas and two rebel ones, the second rebel one is left
  // out.
  int iCount = 0;
  for (const Kind& kKind : KINDS)
    for (const auto& kDataEntry : Player().m_kAsset_Notify.GetNotifyListByType(kKind.eType))
      if (iCount++ < m_iMaxShowNotifyCount) _addEntry(kDataEntry);
}

void UI_Sys_Notify::_addEntry(const std::shared_ptr<LC_Asset_Notify::DataEntry>& kDataEntry) {
  UI_Com_Notify_Entry* kEntry = m_kComs_EntryList.Take("UI_Com_Notify_Entry", m_kLayout_NotifyList);
  if (!kEntry) return;
  kEntry->SetData(kDataEntry);
  // Has to follow SetData, which sets the resting place to 0. The badge then stays out until the
  // column is maximised.
  if (m_bMinimized) kEntry->StayAway();
}

float UI_Sys_Notify::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_MINIMIZE && eAnimationName != AnimationName::UI_MAXIMIZE) return 0;
  m_bMinimized = eAnimationName == AnimationName::UI_MINIMIZE;
  float fAdded = 0;
  for (const auto& kEntry : m_kComs_EntryList) {
    // The badges follow each other 0.05 seconds apart. Four of them start at 0, 0.05, 0.1 and 0.15
    // after the delay, and the result is 0.2. It covers the starts only, as each slide takes 0.3
    // seconds more. An empty column gives 0.
    kEntry->PlayAnimation(eAnimationName, fDelay + fAdded);
    fAdded += SECONDS_BETWEEN_ENTRIES;
  }
  return fAdded;
}
