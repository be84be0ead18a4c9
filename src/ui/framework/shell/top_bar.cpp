/*
 * Shows and hides the bar's five groups, keeps its counters current and receives the resources
 * that fly to it. A show type selects a chain of group steps; SetShowType plays them one after
 * another, each step returning the seconds the next one waits. Delayed switching goes through one
 * routine slot per group, so a newer order replaces a pending one. OnShow has to initialise the
 * entries before anything plays, since they learn their cash type there. Two timers polled in
 * frame drive the counters and the battery.
 */
#include "ui/framework/shell/top_bar.h"

#include "core/debug/debug.h"
#include "core/device/device_information.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/achivement_manager.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/gather_resource.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_manager.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Sys_TopBar)

namespace {

constexpr float GATHER_SECONDS = 2;  // after which what flew here counts as arrived
// Entries get their types by counting up from these two, so the entry lists must stand in the
// order of the enum. The third metal entry, for example, gets CT_LEAD + 2.
constexpr int FIRST_MAIN_CASH = CT_SALT, FIRST_METAL = CT_LEAD;

// Folded ones stay on for a while.
bool IsShown(const SceneObject& kCounter) { return kCounter.onInScene() && kCounter.scale().y > 0; }

}  // namespace

// ---- Showing

void UI_Sys_TopBar::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  // Must come before PlayAnimation below: it switches the groups off and resets the show type.
  // Otherwise a bar shown again with its old type would return early from SetShowType and play
  // nothing.
  _init();
  m_kTimer_Update.Init(1);
  m_kTimer_UpdateDeviceInfo.Init(5);
  _refreshCounters();
  _refreshBattery();
  PlayAnimation(AnimationName::UI_SHOW, 0.2f);
}

void UI_Sys_TopBar::_init() {
  m_kNativeGfx_MagicForceGather->stop(false);
  for (size_t i = 0; i < m_kCom_MainCashEntries.size(); ++i)
    m_kCom_MainCashEntries[i]->Init(FIRST_MAIN_CASH + static_cast<int>(i));
  for (size_t i = 0; i < m_kCom_7MetalCashEntries.size(); ++i)
    m_kCom_7MetalCashEntries[i]->Init(FIRST_METAL + static_cast<int>(i));
  m_kCom_CoinEntry->Init(CT_COIN);
  m_kCom_ChallengeCoinEntry->Init(CT_CHALLENGE_COIN);
  m_kCom_WorldMagicForceNotify->SetData({{LC_Asset_Notify::NT_WORLD_MAGIC_FORCE}});
  m_kCom_AchivementNotify->SetData({{LC_Asset_Notify::NT_ACHIVEMENT}});
  // A delay of 0 also stops switches still pending from an earlier showing.
  for (int i = 0; i < GROUPS; ++i) _switchGroup(static_cast<Group>(i), false, 0);
  m_eCurrentShowType = ST_NONE;
  m_kCom_DayTime->Init();
}

float UI_Sys_TopBar::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    UI_Helper::Tween_TextAnim_Shine(*m_kText_Decoration, 3, 0.1f, 2.5f);
    return SetShowType(ST_FUNC_AND_MAINCASH_AND_COIN, fDelay);
  }
  // The special names are counted in pairs, show before hide, in the order of Group. UI_SPECIAL_4
  // gives step 3: group 3 / 2 = 1 is MAINCASH, and the odd remainder means hide. Names outside the
  // ten return 0. This path leaves m_eCurrentShowType as it is.
  const int iStep = static_cast<int>(eAnimationName) - static_cast<int>(AnimationName::UI_SPECIAL_1);
  return iStep >= 0 && iStep < 2 * GROUPS ? _playGroup(static_cast<Group>(iStep / 2), iStep % 2 == 0, fDelay) : 0;
}

// ---- Groups

float UI_Sys_TopBar::SetShowType(ShowType eShowType, float fAnimDelayTime) {
  struct Step {
    Group eGroup;
    bool bShow;
  };
  constexpr bool SHOW = true, HIDE = false;
  // One row per ShowType, in the order of that enum. Every row names all five groups once, so the
  // result doesn't depend on what stood before, and hides come ahead of shows to make room first.
  static constexpr Step CHAINS[][GROUPS] = {
    {{FUNC, HIDE}, {MAINCASH, HIDE}, {SUBCASH, HIDE}, {COIN, HIDE}, {CHALLENGECOIN, HIDE}},
    {{CHALLENGECOIN, HIDE}, {SUBCASH, HIDE}, {FUNC, SHOW}, {MAINCASH, SHOW}, {COIN, SHOW}},
    {{CHALLENGECOIN, HIDE}, {SUBCASH, HIDE}, {FUNC, HIDE}, {MAINCASH, SHOW}, {COIN, SHOW}},
    {{CHALLENGECOIN, HIDE}, {FUNC, HIDE}, {MAINCASH, SHOW}, {SUBCASH, SHOW}, {COIN, SHOW}},
    {{FUNC, HIDE}, {MAINCASH, HIDE}, {COIN, HIDE}, {CHALLENGECOIN, HIDE}, {SUBCASH, SHOW}},
    {{FUNC, HIDE}, {MAINCASH, HIDE}, {CHALLENGECOIN, HIDE}, {SUBCASH, SHOW}, {COIN, SHOW}},
    {{FUNC, HIDE}, {MAINCASH, HIDE}, {SUBCASH, HIDE}, {COIN, SHOW}, {CHALLENGECOIN, SHOW}}};
  const auto known = [](ShowType eType) { return eType >= 0 && eType < static_cast<int>(std::size(CHAINS)); };

  if (eShowType == m_eCurrentShowType) return 0;
  // Settling the old chain also stops its delayed switches. _playGroup decides by whether a node
  // is on; a group still waiting to go off would count as shown, be skipped, and then vanish under
  // the new type.
  if (known(m_eCurrentShowType))  // what the last one began is over at once
    for (const Step& kStep : CHAINS[m_eCurrentShowType]) _switchGroup(kStep.eGroup, kStep.bShow, 0);
  m_eCurrentShowType = eShowType;
  if (!known(eShowType)) return 0;
  float fAt = fAnimDelayTime;
  // Groups already in the wanted state add no time. From ST_NONE to ST_FUNC_AND_MAINCASH_AND_COIN
  // with a delay of 0.2 and three main cash entries, the function group starts at 0.2, cash at 0.6
  // and coin at 0.75; the sum reaches 1.05 and 0.85 is returned.
  for (const Step& kStep : CHAINS[eShowType]) fAt += _playGroup(kStep.eGroup, kStep.bShow, fAt);
  return fAt - fAnimDelayTime;
}

// Without a manager or a loaded bar there is nothing to wait for, hence 0.
float UI_Helper::PlayUITopBarShowTypeAnim(int eShowType, float fDelay) {
  const UI_Manager* kScreens = UI_Manager::Instance();
  auto* kBar = kScreens ? kScreens->GetUISystem<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR) : nullptr;
  return kBar ? kBar->SetShowType(static_cast<UI_Sys_TopBar::ShowType>(eShowType), fDelay) : 0;
}

SceneObject& UI_Sys_TopBar::_nodeOf(Group eGroup) const {
  // Indexed by Group, so the order here must follow that enum.
  const Ref<WidgetRect>* const kNodes[] = {&m_kNode_Func, &m_kNode_MainCash, &m_kNode_SubCash, &m_kNode_Coin,
                                           &m_kNode_ChallengeCoin};
  return (*kNodes[eGroup])->object();
}

void UI_Sys_TopBar::_switchGroup(Group eGroup, bool bOn, float fDelay) {
  // Stopping comes first for immediate switches too; a hide still waiting would otherwise turn the
  // group off after it has been shown again.
  m_kGroupSwitches[eGroup].stop();
  if (fDelay > 0) m_kGroupSwitches[eGroup] = start(*this, _switchLater(eGroup, bOn, fDelay));
  else UI_Helper::SetActive(_nodeOf(eGroup), bOn);
}

Routine UI_Sys_TopBar::_switchLater(Group eGroup, bool bOn, float fDelay) {
  co_await seconds(fDelay);
  UI_Helper::SetActive(_nodeOf(eGroup), bOn);
}

float UI_Sys_TopBar::_playGroup(Group eGroup, bool bShow, float fDelay) {
  if (_nodeOf(eGroup).on() == bShow) return 0;
  // A group must be on before its parts can be seen moving, so showing switches it here. Hiding is
  // left to the play methods, which switch it off some time after the folding has begun.
  if (bShow) _switchGroup(eGroup, true, fDelay);
  switch (eGroup) {
    case FUNC: return _playFunc(bShow, fDelay);
    case MAINCASH:
    case SUBCASH: return _playEntries(eGroup, bShow, fDelay);
    default: return _playCoin(eGroup, bShow, fDelay);
  }
}

float UI_Sys_TopBar::_playFunc(bool bShow, float fDelay) {
  constexpr float POP_SECONDS = 0.3f, BETWEEN = 0.1f;
  constexpr auto NOTE = UI_SFXHelper::SET_UI_NOTE_SHOW_1;
  // The clock leads and the two counters follow once its 0.2 seconds have passed. With a delay of
  // 1, showing starts the clock at 1, the achievements at 1.2 and the magic force at 1.3. Hiding
  // takes the two counters in reverse order.
  const float fDayTime = m_kCom_DayTime->PlayAnimation(bShow ? AnimationName::UI_SHOW : AnimationName::UI_HIDE, fDelay);
  const float fNext = fDelay + fDayTime;
  if (bShow) {
    PlayPops({{0, m_kNode_Achivement, POP_SECONDS, NOTE}, {BETWEEN, m_kNode_WorldMagicForce, POP_SECONDS, NOTE}},
             fNext);
  } else {
    UI_Helper::Tween_ScaleYAnim_Default(m_kNode_WorldMagicForce, true, POP_SECONDS, fNext);
    UI_Helper::Tween_ScaleYAnim_Default(m_kNode_Achivement, true, POP_SECONDS, fNext + BETWEEN);
    _switchGroup(FUNC, false, fNext + 2 * BETWEEN);
  }
  return fDayTime + 2 * BETWEEN;
}

float UI_Sys_TopBar::_playEntries(Group eGroup, bool bShow, float fDelay) {
  constexpr float BETWEEN = 0.05f;
  const auto& kEntries = eGroup == MAINCASH ? m_kCom_MainCashEntries : m_kCom_7MetalCashEntries;
  // Only the staggered starts count as length, so the next group in a chain begins while the last
  // entries are still moving.
  const float fLength = BETWEEN * static_cast<float>(kEntries.size());
  if (bShow) {
    float fAt = fDelay;
    // The exchange hands over the present time and then advances it, so the first entry starts
    // without extra wait: 1, 1.05 and 1.1 for three entries and a delay of 1.
    for (const auto& kEntry : kEntries)
      kEntry->PlayAnimation(AnimationName::UI_SHOW, std::exchange(fAt, fAt + BETWEEN));
  } else {
    float fAt = fDelay;
    // Runs from the last entry to the first, and the time advances before use: with the same
    // numbers the last entry folds at 1.05 and the first at 1.15.
    for (size_t i = kEntries.size(); i-- > 0;) kEntries[i]->PlayAnimation(AnimationName::UI_HIDE, fAt += BETWEEN);
    // The extra time lets the last fold, which takes half a second, finish before the node goes
    // off. For three main cash entries and a delay of 1 that is 1 + 0.15 + 1.1 = 2.25.
    _switchGroup(eGroup, false, fDelay + fLength + (eGroup == MAINCASH ? 1.1f : 2.5f));
  }
  return fLength;
}

float UI_Sys_TopBar::_playCoin(Group eGroup, bool bShow, float fDelay) {
  constexpr float POP_SECONDS = 0.5f, LENGTH = 0.3f;
  const auto& kEntry = eGroup == COIN ? m_kCom_CoinEntry : m_kCom_ChallengeCoinEntry;
  // The flag asks for folding away rather than popping up. The returned length is shorter than the
  // motion, so a following step overlaps it.
  UI_Helper::Tween_ScaleYAnim_Default(kEntry, !bShow, POP_SECONDS, fDelay);
  if (!bShow) _switchGroup(eGroup, false, fDelay + (eGroup == COIN ? 0.3f : 0.4f));
  return LENGTH;
}

// ---- Counters

void UI_Sys_TopBar::frame() {
  if (m_kTimer_Update.IsExpire()) _refreshCounters();
  if (m_kTimer_UpdateDeviceInfo.IsExpire()) _refreshBattery();
}

void UI_Sys_TopBar::_refreshCounters() {
  const LC_Asset_Tutorial& kTutorial = Player().m_kAsset_Tutorial;
  // Both counters stay hidden until the tutorial has switched on the screen they open.
  UI_Helper::SetActive(m_kNode_WorldMagicForce, kTutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_HERO));
  UI_Helper::SetActive(m_kNode_Achivement, kTutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_ACHIVEMENT));

  const int iMagicForce = Player().m_kAsset_WorldArea.WorldMagicForce();
  const LC_Asset_Hero::HeroEntry* kHero = Player().m_kAsset_Hero.GetFightHeroEntry();
  // Shows what the fighting hero leaves over: with 12 in the world and 5 used it reads "7/12", and
  // without a hero "12/12".
  _showCounter(*m_kLabel_WorldMagicForce, m_kShownMagicForce,
               {iMagicForce - (kHero ? kHero->m_iUsedMagicForce : 0), iMagicForce});
  _showCounter(*m_kLabel_Achivement, m_kShownAchivements,
               {Player().m_kAsset_Achivement.GetCompleteAchivementCount(),
                LC_AchivementManager::Instance()->GetAchivementCount()});
  _refreshHero(kHero ? kHero->m_iHeroTypeID : 0);
}

void UI_Sys_TopBar::_showCounter(Label& kLabel, Counter& kShown, Counter kNow) {
  // Text is built only on a change. The counters start at -1, so the first real numbers do get
  // written.
  if (kNow.iPart == kShown.iPart && kNow.iWhole == kShown.iWhole) return;
  kShown = kNow;
  kLabel.text = toText(kNow.iPart) + "/" + toText(kNow.iWhole);
}

void UI_Sys_TopBar::_refreshHero(int iHeroTypeID) {
  if (iHeroTypeID == m_iShownHero) return;
  // Noted before the lookup, so a hero missing from the table is looked up once and not at each
  // refresh; the former picture then stays. The initial -1 lets even hero 0, meaning none, draw
  // its grey picture the first time.
  m_iShownHero = iHeroTypeID;
  if (iHeroTypeID == 0) {
    m_kImage_FightHeroBack->color = {0.5f, 0.5f, 0.5f, 1};
    m_kImage_FightHeroIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", "char_Unknow");
    return;
  }
  const auto* kHero = Tables().m_kCSVHeroConfig.NeedEntry(iHeroTypeID, "Error: Can't Find Hero Config ");
  if (!kHero) return;
  m_kImage_FightHeroBack->color = UT_ColorPlatte::Instance()->GetRankColor(kHero->_iRank);
  m_kImage_FightHeroIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", kHero->_kIconPath);
}

void UI_Sys_TopBar::_refreshBattery() {
  constexpr int CHARGING = 1;
  const UT_DeviceInformation& kDevice = *UT_DeviceInformation::Instance();
  const float fLevel = kDevice.BatteryLevel();
  // A negative level means there is no reading; the whole node is then hidden and the fill is just
  // set to full.
  UI_Helper::SetActive(m_kNode_Battery, fLevel >= 0);
  m_kBatteryFill->fill = fLevel < 0 ? 1 : fLevel;
  UI_Helper::SetActive(m_kBattertInCharge, kDevice.BatteryStatus() == CHARGING);
}

void UI_Sys_TopBar::OnBtn_WorldMagicForce() { _openFromMainMenu(UI_SYSTEM_HERO); }
void UI_Sys_TopBar::OnBtn_Achivement() { _openFromMainMenu(UI_SYSTEM_ACHIVEMENT); }

void UI_Sys_TopBar::_openFromMainMenu(UIType eScreen) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  const auto* kMenu = LoadedScreen<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  // The click sounds in any case, but the screen opens only while the main menu is loaded and
  // maximised.
  if (kMenu && kMenu->IsMaxmize()) UI_Manager::Instance()->ShowUISystem(eScreen);
}

// ---- Cash

template<class Do> void UI_Sys_TopBar::_forLockable(Do kDo) {
  kDo(*m_kCom_CoinEntry);
  for (const auto& kEntry : m_kCom_MainCashEntries) kDo(*kEntry);
  for (const auto& kEntry : m_kCom_7MetalCashEntries) kDo(*kEntry);
}

void UI_Sys_TopBar::LockAllCashSemaphore(float fLockTime) {
  _forLockable([fLockTime](UI_Com_TopBar_CashEntry& kEntry) { kEntry.LockSemaphore(fLockTime); });
}

void UI_Sys_TopBar::UnLockAllCashSemaphore() {
  _forLockable([](UI_Com_TopBar_CashEntry& kEntry) { kEntry.UnLockSemaphore(); });
}

// Doesn't look at the challenge coin: GetCashEntryWorldPos adds that case itself, and for
// PlayGatherResourceEffect it counts as not found. The lists are matched by the type given in
// Init.
const UI_Com_TopBar_CashEntry* UI_Sys_TopBar::_findEntry(int iCashType) const {
  if (iCashType == CT_COIN) return m_kCom_CoinEntry;
  for (const auto* kEntries : {&m_kCom_MainCashEntries, &m_kCom_7MetalCashEntries})
    for (const auto& kEntry : *kEntries)
      if (kEntry->CashType() == iCashType) return kEntry;
  return nullptr;
}

Vec3 UI_Sys_TopBar::GetCashEntryWorldPos(int iCashType) const {
  const UI_Com_TopBar_CashEntry* kEntry =
    iCashType == CT_CHALLENGE_COIN ? m_kCom_ChallengeCoinEntry.get() : _findEntry(iCashType);
  if (kEntry) return kEntry->object().worldPosition();
  GS_Debug::LogError("Error: Can't Find CashEntry");
  // After the logged error the caller gets the zero vector, which looks like any other position.
  return {};
}

// ---- What flies here, if the counter shows

void UI_Sys_TopBar::PlayGatherResourceEffect(const ContentVector& kContent, Vec3 kStartPosition) {
  const UI_Com_TopBar_CashEntry* kEntry = KindOf(kContent) == VT_CASH ? _findEntry(TypeOf(kContent)) : nullptr;
  if (!kEntry) return GS_Debug::LogError("Error: Only Cash valid");
  const SceneObject& kCounter = kEntry->object();
  // A counter out of sight gets no flight, yet the unlocking still starts, as the cash may have
  // been locked for it. When icons do fly, the amounts are released as they count as arrived. The
  // release covers all lockable entries, not just this one.
  if (!IsShown(kCounter) || SendGatheredContent(kContent, kStartPosition, kCounter.worldPosition()))
    start(*this, _unLockLater());
}

Routine UI_Sys_TopBar::_unLockLater() {
  co_await seconds(GATHER_SECONDS);
  UnLockAllCashSemaphore();
}

void UI_Sys_TopBar::PlayMagicForceEffect(int iMagicForceCount, Vec3 kStartPosition, float fDelay) {
  const SceneObject& kCounter = m_kNode_WorldMagicForce->object();
  // The burst is timed to the arrival: a delay of 0.5 sets it off after 2.5 seconds. Nothing is
  // locked for magic force, so a hidden counter needs no follow-up.
  if (IsShown(kCounter) && SendMagicForce(iMagicForceCount, kStartPosition, kCounter.worldPosition(), fDelay))
    start(*this, _burstLater(fDelay + GATHER_SECONDS));
}

Routine UI_Sys_TopBar::_burstLater(float fDelay) {
  co_await seconds(fDelay);
  m_kNativeGfx_MagicForceGather->play(false);
}
