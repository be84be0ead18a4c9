/*
 * Decides which state a land is in and makes the scene follow. UpdateLogic polls a semaphore and a
 * timer, _computeStateType derives the state from records and tables, and _setStateType passes it
 * on to the panel, the nodes, the badges and the materials. Day and night looks are refreshed
 * beside that, since the hour moves on without a change of state. Init has to run first, because
 * it binds the semaphore to the land's id and starts the timer.
 */
#include "maps/world/world_area.h"

#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/scenery/inhabitants.h"
#include "ui/framework/ui_manager.h"
#include "ui/meta/worldarea/area_panel.h"

#include <map>

using namespace platform;

PLATFORM_CLASS(LC_WorldArea)
PLATFORM_CLASS(LC_WorldArea_State)

namespace {

constexpr float SECONDS_BETWEEN_REFRESHES = 1;
constexpr Color GREY_LOCKED{0.6f, 0.6f, 0.6f, 1}, GREY_OPEN{1, 1, 1, 1}, GREY_RISEN{1, 0.5f, 0.5f, 1};
constexpr Color NO_COLOR{0, 0, 0, 1};

const LC_Asset_WorldArea& OwnedWorld() { return Player().m_kAsset_WorldArea; }

}  // namespace

UI_Page_WorldArea* LC_WorldArea::UICom_WorldArea() const { return m_kUI_WorldArea; }

void LC_WorldArea::Init() {
  m_kSemaphore = LC_Semaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, m_iWorldAreaID);
  m_kTimer_Update.Init(SECONDS_BETWEEN_REFRESHES);
  // Without a table row the label keeps the text it has.
  if (const auto* kRow = Tables().m_kCSVWorldAreaConfig.GetEntryPtr(m_iWorldAreaID)) m_kText_Name->text = kRow->_kName;
  for (LC_WorldArea_State* kLook : {m_kVisibleNode_IDLE, m_kVisibleNode_IDLE_DayLight, m_kVisibleNode_IDLE_DayDark})
    kLook->Init();
  // Forced, because the state may already be ST_NONE, and panel and nodes must be reset all the
  // same. As _computeStateType never yields ST_NONE, the next successful update counts as a change
  // and builds everything up again.
  _setStateType(ST_NONE, /*bForce=*/true);
}

// Gives back the panel and the inhabitants. The state value itself stays until the next Init
// resets it.
void LC_WorldArea::UnInit() {
  _unloadUICom();
  for (LC_WorldArea_State* kLook : {m_kVisibleNode_IDLE, m_kVisibleNode_IDLE_DayLight, m_kVisibleNode_IDLE_DayDark})
    kLook->UnInit();
}

void LC_WorldArea::UpdateLogic(bool bForce) {
  // Both are asked before the early return, so neither check is skipped because of the other.
  const bool bChanged = m_kSemaphore.Check();
  const bool bDue = m_kTimer_Update.IsExpire();
  if (!bForce && !bChanged && !bDue) return;
  const std::optional<StateType> eStateType = _computeStateType();
  // Without a difficulty row the land keeps showing what it showed before.
  if (!eStateType) return;
  // A marked record forces the refresh even when the state is the same, since the panel may have
  // other things to show. A timer that merely ran out acts only on a different state.
  _setStateType(*eStateType, bForce || bChanged);

  const bool bDay = LC_Helper::IsDayLight(OwnedWorld().m_uiWorldDayTime);
  m_kVisibleNode_IDLE_DayLight->UpdateWorldAreaState(m_eCurrentStateType, bDay);
  m_kVisibleNode_IDLE_DayDark->UpdateWorldAreaState(m_eCurrentStateType, !bDay);
}

std::optional<LC_WorldArea::StateType> LC_WorldArea::_computeStateType() const {
  const auto* kRow =
    Tables().m_kCSVStoryDifficultConfig.NeedEntry(m_iWorldAreaID, "Can't Find Story Difficult Config ");
  if (!kRow) return std::nullopt;
  // Ownership is decided first; the magic force matters only for lands that the player does not
  // have. With a need of 100, a force of 99 gives ST_LOCK and 100 gives ST_CANUNLOCK.
  if (const auto kOwned = OwnedWorld().GetAreaEntry(m_iWorldAreaID)) return kOwned->m_bIsRebel ? ST_REBEL : ST_IDLE;
  return OwnedWorld().WorldMagicForce() < kRow->_iNeedMagicForce ? ST_LOCK : ST_CANUNLOCK;
}

void LC_WorldArea::_setStateType(StateType eStateType, bool bForce) {
  // Comes before the early return, so a panel that could not be loaded is tried again at the next
  // refresh.
  if (eStateType == ST_NONE || eStateType == ST_LOCK) _unloadUICom();
  else _initUICom();
  if (!bForce && eStateType == m_eCurrentStateType) return;

  // Must be set before _updateNotifies, which reads the field and takes no argument.
  m_eCurrentStateType = eStateType;
  if (m_kUI_WorldArea) m_kUI_WorldArea->UpdateWorldAreaStateType(eStateType, bForce);
  m_kNode_Locked->switchTo(eStateType == ST_LOCK);
  m_kVisibleNode_IDLE->UpdateWorldAreaState(eStateType, eStateType == ST_IDLE);
  _updateNotifies();
  switch (eStateType) {
    case ST_LOCK: return _showGrey(GREY_LOCKED);
    case ST_CANUNLOCK: return _showGrey(GREY_OPEN);
    case ST_REBEL: return _showGrey(GREY_RISEN);
    case ST_IDLE: return _showOwnMaterials();
    // The materials stay as they are; the next real state replaces them.
    case ST_NONE: return;
  }
}

void LC_WorldArea::_updateNotifies() {
  const auto Set = [this](LC_Asset_Notify::NotifyType eNotifyType, bool bRaised) {
    if (bRaised) LC_Helper::PushNotify(eNotifyType, m_iWorldAreaID);
    else LC_Helper::PopNotify(eNotifyType, m_iWorldAreaID);
  };
  // This badge is taken down on each pass, whatever the state.
  LC_Helper::PopNotify(LC_Asset_Notify::NT_AUTOPRODUCT_FULL, m_iWorldAreaID);
  if (m_eCurrentStateType == ST_NONE) return;
  // Each badge is either raised or taken down, so none outlives its state. In ST_NONE both are
  // left alone until a state has been computed.
  Set(LC_Asset_Notify::NT_WORLDAREA_CANUNLOCK, m_eCurrentStateType == ST_CANUNLOCK);
  Set(LC_Asset_Notify::NT_WORLDAREA_REBEL, m_eCurrentStateType == ST_REBEL);
}

// ---- The panel

void LC_WorldArea::_initUICom() {
  // _setStateType calls this at every refresh, so a panel that is there must be kept.
  if (m_kUI_WorldArea) return;
  UI_Base* kLoaded = UI_Manager::Instance()->LoadUIComponent("UI_Page_WorldArea");
  m_kUI_WorldArea = dynamic_cast<UI_Page_WorldArea*>(kLoaded);
  // A component of another type is given back at once and the land goes on without a panel.
  if (!m_kUI_WorldArea) return UI_Manager::Instance()->UnLoadUIComponent(kLoaded);

  SceneObject& kPanel = m_kUI_WorldArea->object();
  const WidgetRect& kPlace = *m_kNode_WorldArea_State;
  kPanel.placeUnder(m_kUINode);
  if (WidgetRect* kRect = rectOf(kPanel)) {
    // Both anchors take the same value, the high anchor of the node that marks the panel's place.
    kRect->anchorLow = kRect->anchorHigh = kPlace.anchorHigh;
    kRect->extent = kPlace.extent;
  }
  kPanel.setPose({kPlace.object().position(), kPlace.object().rotation()});
  m_kUI_WorldArea->SetData(m_iWorldAreaID);
}

void LC_WorldArea::_unloadUICom() {
  if (m_kUI_WorldArea) UI_Manager::Instance()->UnLoadUIComponent(m_kUI_WorldArea);
  // Cleared so that the next _initUICom loads a new panel.
  m_kUI_WorldArea = nullptr;
}

// ---- Colours

// Only the renderers hold the grey copies: those that they let go are freed.
void LC_WorldArea::_showGrey(Color kGreyColor) {
  // The renderers must hold their own materials before these are saved. Otherwise grey copies
  // would be stored as the originals when one grey follows another, and the list would grow beyond
  // one entry per renderer.
  _showOwnMaterials();
  // From original to copy, so that a material shared by three renderers is copied once and stays
  // shared.
  std::map<MaterialRef, MaterialRef> kCopies;
  for (Drawable* kRenderer : m_akRendererArray) {
    // Saved even when a renderer has no materials, because the position in the list is the only
    // link back to it.
    m_kAreaOrignalMaterials.push_back(kRenderer->materials);
    for (MaterialRef& kSlot : kRenderer->materials) {
      if (!kSlot) continue;
      MaterialRef& kCopy = kCopies[kSlot];
      // The lookup above inserts an empty entry at the first sight of a material; only then is a
      // copy made.
      if (!kCopy) kCopy = kSlot->copy();
      kCopy->set("_Color", NO_COLOR);
      kCopy->set("_GreyColor", kGreyColor);
      kSlot = kCopy;
    }
  }
}

void LC_WorldArea::_showOwnMaterials() {
  // Goes by the saved lists, so it does nothing when the land is not grey. The renderer array must
  // not be reordered or shortened in between.
  for (size_t i = 0; i < m_kAreaOrignalMaterials.size(); ++i)
    m_akRendererArray[i]->materials = std::move(m_kAreaOrignalMaterials[i]);
  m_kAreaOrignalMaterials.clear();
}

// ---- One look

void LC_WorldArea_State::Init() {
  UnInit();  // walkers of the last showing still hold their models
  for (RD_WorldArea_Inhabitant* kInhabitant : m_kInhabitantAvatat) kInhabitant->Init();
}

void LC_WorldArea_State::UpdateWorldAreaState(LC_WorldArea::StateType eStateType, bool bVisible) {
  m_eWorldAreaState = eStateType;
  m_kMainNode->switchTo(bVisible);
  // Models are loaded only for a look that is on show in a loyal land. Hiding it does not release
  // them; that is left to UnInit.
  if (m_eWorldAreaState != LC_WorldArea::ST_IDLE || !bVisible) return;
  for (RD_WorldArea_Inhabitant* kInhabitant : m_kInhabitantAvatat)
    if (!kInhabitant->AvatarLoaded()) kInhabitant->LoadAvatar();
}

void LC_WorldArea_State::UnInit() {
  for (RD_WorldArea_Inhabitant* kInhabitant : m_kInhabitantAvatat) kInhabitant->UnInit();
  m_eWorldAreaState = LC_WorldArea::ST_NONE;
}
