/*
 * Keeps the game's screens, from loading through showing and hiding to unloading, and writes
 * screenshots to files. Init has to run first: it makes one entry for each row of kScreens, and
 * the later calls find their screen there by type. The component in an entry is the shared state:
 * null means not loaded, and a hidden screen keeps its component until it is unloaded. Objects
 * come from the prefab pool and go back to it. A screenshot runs as a routine over several frames
 * and reports through its callback.
 */
#include "ui/framework/ui_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "maps/world/world_manager.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/files.h"
#include "platform/picture/camera.h"
#include "platform/widgets/widget_rect.h"
#include "presentation/render_helper.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Manager)
PLATFORM_ENUM(UIType)

namespace {

// Ties a screen's type to the name under which the pool finds its prefab.
struct Screen {
  UIType eType;
  std::string_view kTemplate;
};

// Every walk over the screens goes in this order. The loading screen is not among them: the scene switcher holds it.
constexpr Screen kScreens[] = {{UI_SYSTEM_CONSOLE, "UI_Sys_Console"},
                               {UI_SYSTEM_UNITMONITOR, "UI_Sys_UnitMonitor"},
                               {UI_SYSTEM_LOGIN, "UI_Sys_Login"},
                               {UI_SYSTEM_TOPBAR, "UI_Sys_TopBar"},
                               {UI_SYSTEM_MAINMENU, "UI_Sys_MainMenu"},
                               {UI_SYSTEM_TROOP, "UI_Sys_Troop"},
                               {UI_SYSTEM_UNITPACK, "UI_Sys_UnitPack"},
                               {UI_SYSTEM_ITEMPACK, "UI_Sys_ItemPack"},
                               {UI_SYSTEM_PICKPACK, "UI_Sys_PickPack"},
                               {UI_SYSTEM_UNITLAB, "UI_Sys_UnitLab"},
                               {UI_SYSTEM_FIGHTTROOP, "UI_Sys_FightTroop"},
                               {UI_SYSTEM_RADERMAP, "UI_Sys_RaderMap"},
                               {UI_SYSTEM_MAPLOGIC, "UI_Sys_MapLogic"},
                               {UI_SYSTEM_FIGHTCONFIRM, "UI_Sys_FightConfirm"},
                               {UI_SYSTEM_FIGHTRESULT, "UI_Sys_FightResult"},
                               {UI_SYSTEM_NOTIFY, "UI_Sys_Notify"},
                               {UI_SYSTEM_ITEMLAB, "UI_Sys_ItemLab"},
                               {UI_SYSTEM_TALK, "UI_Sys_Talk"},
                               {UI_SYSTEM_NETSTATE, "UI_Sys_NetState"},
                               {UI_SYSTEM_SKETCHBOOK, "UI_Sys_SketchBook"},
                               {UI_SYSTEM_REWARD_FORMULA, "UI_Sys_RewardFormula"},
                               {UI_SYSTEM_REWARDLIST, "UI_Sys_RewardList"},
                               {UI_SYSTEM_MARKET, "UI_Sys_Market"},
                               {UI_SYSTEM_SECRETSHOP, "UI_Sys_SecretShop"},
                               {UI_SYSTEM_MINIGAME_SACRIFICE, "UI_Sys_MiniGame_Sacrifice"},
                               {UI_SYSTEM_MINIGAME_DICE, "UI_Sys_MiniGame_Dice"},
                               {UI_SYSTEM_MINIGAME_SLOTMACHINE, "UI_Sys_MiniGame_SlotMachine"},
                               {UI_SYSTEM_FIGHTHERO, "UI_Sys_FightHero"},
                               {UI_SYSTEM_RESPAWN, "UI_Sys_Respawn"},
                               {UI_SYSTEM_HERO, "UI_Sys_Hero"},
                               {UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR, "UI_Sys_FightHeroSkillExecutor"},
                               {UI_SYSTEM_UNITBUBBLE, "UI_Sys_UnitBubble"},
                               {UI_SYSTEM_MESSAGE, "UI_Sys_Message"},
                               {UI_SYSTEM_SETTING, "UI_Sys_Setting"},
                               {UI_SYSTEM_RANK, "UI_Sys_Rank"},
                               {UI_SYSTEM_CHAT, "UI_Sys_Chat"},
                               {UI_SYSTEM_ADVERTISEMENT, "UI_Sys_Advertisement"},
                               {UI_SYSTEM_TUTORIAL, "UI_Sys_Tutorial"},
                               {UI_SYSTEM_GAMESTATUS, "UI_Sys_GameStatus"},
                               {UI_SYSTEM_ACHIVEMENT, "UI_Sys_Achivement"},
                               {UI_SYSTEM_CHALLENGE, "UI_Sys_Challenge"},
                               {UI_SYSTEM_MFO_DEBUG, "UI_Sys_MFODebug"},
                               {UI_SYSTEM_DUNGEON, "UI_Sys_Dungeon"},
                               {UI_SYSTEM_RECRUIT_CONFIRM, "UI_Sys_RecruitConfirm"}};

}  // namespace

UI_Manager* UI_Manager::Instance() { return FindManager<UI_Manager>(); }

void UI_Manager::Init() {
  // Call this while no screen is loaded: clearing drops the entries without OnUnLoad and without
  // giving the objects back to the pool. No other function here adds or removes entries, so a
  // pointer from _findEntry holds until the next Init.
  m_kUISystem_ActiveMap.clear();
  for (const Screen& kScreen : kScreens) m_kUISystem_ActiveMap.push_back({kScreen.eType, kScreen.kTemplate, nullptr});
}

// An unknown type is logged and gives null, which the callers treat as nothing to do.
UISystem_ActiveEntry* UI_Manager::_findEntry(UIType eUIType) {
  for (UISystem_ActiveEntry& kEntry : m_kUISystem_ActiveMap)
    if (kEntry.m_eUIType == eUIType) return &kEntry;
  GS_Debug::LogError("Can't Find UISystem Config");
  return nullptr;
}

const UISystem_ActiveEntry* UI_Manager::_findEntry(UIType eUIType) const {
  // Borrows the other overload so that the search exists once; the cast is harmless because the
  // search changes no entry.
  return const_cast<UI_Manager*>(this)->_findEntry(eUIType);
}

// ---- Screens. A callback may show, hide and unload any of them, the one that is being visited included.

void UI_Manager::UpdateLogic() {
  const double fNow = UT_TimeManager::ProcessTime();
  // The component is read afresh at each step, so one unloaded by an earlier OnUpdate is passed
  // over, and one loaded further down the list still gets its update in this pass. Loaded screens
  // are updated while hidden too.
  for (size_t i = 0; i < m_kUISystem_ActiveMap.size(); ++i)
    if (UI_Base* kUI = m_kUISystem_ActiveMap[i].m_kUIComponent.get()) kUI->OnUpdate(fNow);
}

bool UI_Manager::ShowUISystem(UIType eUIType) {
  UISystem_ActiveEntry* kEntry = _findEntry(eUIType);
  if (!kEntry) return false;
  // Only the first call loads; on a screen that is already loaded just OnShow runs again. A failed
  // load leaves the entry empty, so the next call tries once more.
  if (!kEntry->m_kUIComponent) {
    UI_Base* kLoaded = LoadUIComponent(kEntry->m_kUIResName);
    if (!kLoaded) return false;
    // Stored before OnShow, so that GetUISystem already finds the screen from there. During
    // OnLoad, which has run by now, it does not yet.
    kEntry->m_kUIComponent = kLoaded;
    const LC_WorldManager* kWorld = LC_WorldManager::Instance();
    kLoaded->object().placeUnder(kWorld ? kWorld->m_kUINode.get() : nullptr);
    // Comes after the new parent is set, since local values count from the parent.
    RD_Helper::ResetTransformLocal(kLoaded->object());
  }
  kEntry->m_kUIComponent->OnShow();
  return true;
}

void UI_Manager::HideUISystem(UIType eUIType, bool bUnload) {
  UISystem_ActiveEntry* kEntry = _findEntry(eUIType);
  if (!kEntry || !kEntry->m_kUIComponent) return;
  kEntry->m_kUIComponent->OnHide();
  // OnHide may have unloaded the screen itself, hence the second look at the component.
  if (bUnload && kEntry->m_kUIComponent) UnLoadUISystem(eUIType);
}

void UI_Manager::UnLoadUISystem(UIType eUIType) {
  UISystem_ActiveEntry* kEntry = _findEntry(eUIType);
  if (!kEntry || !kEntry->m_kUIComponent) return;
  UnLoadUIComponent(kEntry->m_kUIComponent);
  // Cleared last, so OnUnLoad can still find the screen through GetUISystem. Afterwards the next
  // ShowUISystem loads it anew.
  kEntry->m_kUIComponent = nullptr;
}

void UI_Manager::HideAllUISystem(bool bUnLoad) {
  // The console stays as it is. Screens that are not loaded are skipped inside HideUISystem, so
  // nothing is loaded just to be hidden.
  for (const Screen& kScreen : kScreens)
    if (kScreen.eType != UI_SYSTEM_CONSOLE) HideUISystem(kScreen.eType, bUnLoad);
}

void UI_Manager::ShowAllUI() {
  // Loads whatever is not loaded yet, and goes on when one screen fails.
  for (const Screen& kScreen : kScreens) ShowUISystem(kScreen.eType);
}

bool UI_Manager::IsShowUISystem(UIType eUIType) const {
  const UI_Base* kUI = GetUISystem(eUIType);
  return kUI && kUI->IsVisible();
}

// Null has two meanings, a type without an entry or a screen that is not loaded; only the first is
// logged.
UI_Base* UI_Manager::GetUISystem(UIType eUIType) const {
  const UISystem_ActiveEntry* kEntry = _findEntry(eUIType);
  return kEntry ? kEntry->m_kUIComponent.get() : nullptr;
}

// The caller has to hand the result back through UnLoadUIComponent. OnLoad runs once for each
// load, not for each showing.
UI_Base* UI_Manager::LoadUIComponent(std::string_view kUIResName) {
  SceneObject* kObject = UT_PrefabPoolManager::Instance()->Alloc(PT_UI, kUIResName, nullptr, true);
  if (!kObject) {
    GS_Debug::LogError("Can't Load UI ", kUIResName);
    return nullptr;
  }
  UI_Base* kUI = kObject->find<UI_Base>();
  if (!kUI) {
    GS_Debug::LogError("UI not derived from UIBase ", kUIResName);
    UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, kObject);  // nobody else could give it back
    return nullptr;
  }
  kUI->OnLoad();
  return kUI;
}

void UI_Manager::UnLoadUIComponent(UI_Base* kUI) {
  if (!kUI) return;
  // Runs before the object returns to the pool, while the screen still has it to itself.
  kUI->OnUnLoad();
  UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &kUI->object());
}

// ---- Screenshots

void UI_Manager::TakeScreenShot(ScreenShotCallback kCallback) {
  TakeScreenShot({0, 0, interfaceSize.x, interfaceSize.y}, false, nullptr, std::move(kCallback));
}

void UI_Manager::TakeScreenShot(Camera* kCamera, ScreenShotCallback kCallback) {
  TakeScreenShot({0, 0, interfaceSize.x, interfaceSize.y}, true, kCamera, std::move(kCallback));
}

// kRTCamera counts only with bRenderTexture. If that is set but the camera is null, the picture is
// taken from the screen, just as without it.
void UI_Manager::TakeScreenShot(Rect kRect, bool bRenderTexture, Camera* kRTCamera, ScreenShotCallback kCallback) {
  const std::string kFolder = userFolder() + "/ScreenShot/";
  const std::string kStem = kFolder + UT_TimeManager::Instance()->GetClientTime("yyyy_MM_dd_HH_mm_ss");
  makeFolders(kFolder);
  std::string kPath = kStem + ".png";
  // The name is exact to the second, so if that file exists the next one ends in "_2", then "_3".
  for (int i = 2; fileExists(kPath); ++i) kPath = kStem + "_" + toText(i) + ".png";  // not the first of its second
  start(*this, _takeScreenShot(kPath, kRect, bRenderTexture ? kRTCamera : nullptr, std::move(kCallback)));
}

// The parameters are taken by value because the routine goes on after its caller has returned,
// when references could point to nothing.
Routine UI_Manager::_takeScreenShot(std::string kPath, Rect kRect, Ref<Camera> kCamera, ScreenShotCallback kCallback) {
  co_await endOfFrame();
  std::unique_ptr<Target> kTarget;
  if (kCamera) {
    // The target has the size of the rectangle, and the frame awaited after the draw lets the
    // camera finish before the pixels are read.
    kTarget = std::make_unique<Target>(cut<int>(kRect.width), cut<int>(kRect.height), 24);
    kCamera->drawOnceInto(*kTarget);
    co_await endOfFrame();
  }
  // Without a camera kTarget is null and the screen itself is captured.
  const Image kImage = capture(kRect, kTarget.get());
  // The pixels are in kImage by now, so the target need not live through the next wait. Encoding
  // then falls into another frame than the capture.
  kTarget.reset();
  co_await endOfFrame();
  const std::vector<uint8_t> kBytes = encodePng(kImage, false);
  // An empty result of the encoder counts as a failure, just like a file that cannot be written.
  if (!kBytes.empty() && writeFile(kPath, kBytes)) {
    GS_Debug::Log("Take screenshot success,save path:", kPath);
    if (kCallback) kCallback(kPath, kBytes);
    co_return;
  }
  GS_Debug::LogError("Can't write the screenshot ", kPath);
  // An empty path and no bytes tell the caller that it failed.
  if (kCallback) kCallback({}, {});
}
