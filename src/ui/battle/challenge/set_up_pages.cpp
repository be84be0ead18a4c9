/*
 * Lets the player fill a troop from a filtered list and pay a ticket to enter. The shared base
 * opens the slots, fills the list, finds a slot for a double-tapped unit and checks tickets and
 * troop after the dialog; _mode tells it which challenge's record and messages to use, and _enter
 * is where the two pages part. Slots are changed by command only, and the screen follows the
 * record. created sets up the candidate list before Show can refill it.
 */
#include "ui/battle/challenge/set_up_pages.h"

#include "maps/logic/battle_names.h"
#include "maps/scenes/scene_manager.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/formula_rules.h"
#include "ui/battle/challenge/challenge_modes.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_Challenge_SetUp)
PLATFORM_CLASS(UI_Page_Challenge_Endless)
PLATFORM_CLASS(UI_Page_Challenge_Push)

namespace {

// Filters 1 to 4 cover ranks 1 to 3, 4 to 6, 7 to 8, and 9 alone; another number falls back to
// rank 1.
std::vector<int> Candidates(int iFilerType) {
  switch (iFilerType) {
    case 1: return LC_Helper::DiscoveredUnits(1, 3);
    case 2: return LC_Helper::DiscoveredUnits(4, 6);
    case 3: return LC_Helper::DiscoveredUnits(7, 8);
    case 4: return LC_Helper::DiscoveredUnits(9, 9);
    default: return LC_Helper::DiscoveredUnits(1, 1);
  }
}

void Say(LC_MessageManager::MessageType eType, const char* kText) {
  LC_MessageManager::Instance()->PushMessage(eType, kText);
}

}  // namespace

// ---- What both share

void UI_Page_Challenge_SetUp::_open() {
  UI_Helper::SetActive(this, true);
  // A drag cut off by closing the page may have left the node visible, and a slot takes a visible
  // node for a unit being carried.
  UI_Helper::SetActive(m_kCom_FightUnitDraggingNode, false);
  for (int i = 0; i < std::ssize(m_kComs_FightUnitEntries); ++i)
    m_kComs_FightUnitEntries[i]->SetData(_mode(), *m_kCom_FightUnitDraggingNode, i);
}

void UI_Page_Challenge_SetUp::Hide() {
  // A page that is already off has nothing to clear, so Hide may be called twice.
  if (!object().on()) return;
  m_kCandidates.Clear();
  UI_Helper::SetActive(this, false);
}

void UI_Page_Challenge_SetUp::_filterCandidates(int iFilerType) {
  m_kCandidates.Refill(Candidates(iFilerType));
  m_kTabGroup_CandidateUnitFilter->SetTabSelect(iFilerType);
}

// Which gestures are the cell's and which the list's, its template says.
void UI_Page_Challenge_SetUp::_wireDrag(UI_Com_Challenge_CandidateUnitEntry& kCell) {
  // Needs the cell's unit type, so it comes after the cell's SetData.
  kCell.m_kDragFunc->Init(*m_kCom_FightUnitDraggingNode, kCell.UnitTypeID());
}

void UI_Page_Challenge_SetUp::_autoConfiguration(int iUnitTypeID) {
  const UI_ChallengeMode& kMode = _mode();
  // 0 stands for an empty slot, so it must not be sent as a unit to put in.
  if (iUnitTypeID < 1) return;
  if (kMode.Holds(iUnitTypeID)) return Say(LC_MessageManager::MT_WARNING, kMode.m_kSaysAlreadyIn);
  // With slots 0 and 1 filled and 2 empty, the unit goes to 2. Being already in is asked first, so
  // a full troop that holds the unit gets that message and not the one about room.
  const int iSlot = kMode.FirstEmptySlot();
  if (iSlot < 0) return Say(LC_MessageManager::MT_WARNING, kMode.m_kSaysFull);
  kMode.m_kSetSlot(iSlot, iUnitTypeID);
}

void UI_Page_Challenge_SetUp::_askToEnter() {
  // The page may be gone when the player answers, so the callback holds a Ref and tests it before
  // use.
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_DIALOG, "This will cost your 1 ticket", nullptr,
                                             [kPage = Ref<UI_Page_Challenge_SetUp>(this)] {
                                               if (kPage) kPage->_onConfirm();
                                             });
}

void UI_Page_Challenge_SetUp::_onConfirm() {
  // The dialog outlasts the page: a second one must not pay for the battle that the first has started.
  if (!object().onInScene()) return;
  const UI_ChallengeMode& kMode = _mode();
  // Tickets and troop are checked here, after the answer, because the record can change while the
  // dialog is open, and the push page's Ready asks without checking.
  if (kMode.Tickets() < 1) return Say(LC_MessageManager::MT_ERROR, kMode.m_kSaysNoTicket);
  if (!kMode.HasUnits()) return Say(LC_MessageManager::MT_ERROR, kMode.m_kSaysNoUnits);
  _enter();
}

// ---- Endless

const UI_ChallengeMode& UI_Page_Challenge_Endless::_mode() const { return ENDLESS_CHALLENGE; }

void UI_Page_Challenge_Endless::created() {
  m_kCandidates.Init(*m_kCandidateUnitLoopScrollRect, *this, &UI_Page_Challenge_Endless::OnAddNewScrollRectItem, 0.05f);
}

void UI_Page_Challenge_Endless::Show() {
  _open();
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_CONTENT);
  // Goes through the button's handler, so opening the page plays the click as well.
  OnBtn_FilterCandidateUnits(FIRST_FILTER);
  _refreshUI();
}

void UI_Page_Challenge_Endless::frame() {
  if (m_kWatch.Changed()) _refreshUI();
}

void UI_Page_Challenge_Endless::_refreshUI() {
  const int iTickets = _mode().Tickets();
  // The price stands before the stock: 3 tickets read 1/3, and with none the 1 of 1/0 is red.
  m_kText_TicketCount->text = UI_Text::RedIf(iTickets < 1, 1) + "/" + toText(iTickets);
  m_kBtn_Ready->SetButtonEnable(iTickets > 0 && _mode().HasUnits());
}

void UI_Page_Challenge_Endless::OnAddNewScrollRectItem(UI_Com_ChallengeEndless_CandidateUnitEntry& kCell,
                                                       int iUnitTypeID) {
  kCell.SetData(iUnitTypeID, [this](int iID) { _autoConfiguration(iID); }, [this](int iID) { _onSelect(iID); });
  // Cells are filled as the list adds them, so one that arrives after the choice has to be given
  // the selected look here.
  if (iUnitTypeID == m_kCandidates.Chosen()) kCell.PlayAnimation(AnimationName::UI_SPECIAL_1, 0);
  _wireDrag(kCell);
}

void UI_Page_Challenge_Endless::_onSelect(int iUnitTypeID) {
  // Stored before the cells are repainted: the loop reaches those that exist now, and later ones
  // ask Chosen.
  m_kCandidates.Choose(iUnitTypeID);
  for (auto* kCell : m_kCandidateUnitLoopScrollRect->object().findBelow<UI_Com_ChallengeEndless_CandidateUnitEntry>())
    kCell->PlayAnimation(kCell->UnitTypeID() == iUnitTypeID ? AnimationName::UI_SPECIAL_1 : AnimationName::UI_SPECIAL_2,
                         0);
}

void UI_Page_Challenge_Endless::OnBtn_FilterCandidateUnits(int iFilerType) {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  _filterCandidates(iFilerType);
}

void UI_Page_Challenge_Endless::OnBtn_Ready() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  _askToEnter();
}

void UI_Page_Challenge_Endless::_enter() {
  LC_LogicCommand::Command_EnterChallenge_Endles();
  // With a game server nothing has happened, and the player needs the screen to get back to the map.
  if (LC_SceneManager::Instance()->IsLoadingScene())
    UI_Manager::Instance()->HideUISystem(UI_SYSTEM_CHALLENGE, /*bUnload*/ true);
}

float UI_Page_Challenge_Endless::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float STEP = 0.1f;
  // The starts serve both directions. Showing begins the parts at 0, 0.1, 0.2 and 0.3 seconds
  // after the delay; hiding takes each start from the last one, so the candidates go first, at 0,
  // and m_kUINode last, at 0.3.
  const std::vector<UI_PopStep> kSteps{{0, m_kUINode, 0.2f},
                                       {STEP, m_kNode_MainUnits, 0.3f, UI_SFXHelper::SET_UI_PAGE_SHOW_1},
                                       {2 * STEP, m_kNode_DummyUnits, 0.3f, UI_SFXHelper::SET_UI_PAGE_SHOW_1},
                                       {3 * STEP, m_kNode_CandidateUnits, 0.3f, UI_SFXHelper::SET_UI_PAGE_SHOW_2}};
  if (eAnimationName == AnimationName::UI_SHOW) {
    PlayPops(kSteps, fDelay);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    for (const UI_PopStep& kStep : kSteps)
      UI_CellPop{PopKind::Upright, kStep.m_fLength}.Hide(kStep.m_kTarget,
                                                         fDelay + kSteps.back().m_fStart - kStep.m_fStart);
  } else {
    return fDelay;
  }
  return fDelay + 4 * STEP;
}

// ---- Push

const UI_ChallengeMode& UI_Page_Challenge_Push::_mode() const { return PUSH_CHALLENGE; }

void UI_Page_Challenge_Push::created() {
  m_kCandidates.Init(*m_kCandidateUnitLoopScrollRect, *this, &UI_Page_Challenge_Push::OnAddNewScrollRectItem, 0.1f);
}

void UI_Page_Challenge_Push::Show() {
  _open();
  _filterCandidates(FIRST_FILTER);
  // The slots begin folded away; UI_SPECIAL_1 brings them out.
  UI_Helper::SetActive(m_kNode_SelectFightUnits, false);
}

void UI_Page_Challenge_Push::OnAddNewScrollRectItem(UI_Com_ChallengePush_CandidateUnitEntry& kCell, int iUnitTypeID) {
  kCell.SetData(iUnitTypeID, [this](int iID) { _autoConfiguration(iID); });
  _wireDrag(kCell);
}

float UI_Page_Challenge_Push::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float SECONDS = 0.3f, OVERSHOOT = 0.5f;
  SceneObject& kSlots = *m_kNode_SelectFightUnits;
  if (eAnimationName == AnimationName::UI_SPECIAL_1) {
    UI_Helper::SetActive(kSlots, false);
    // A fold still running would otherwise reach its end later and switch the slots off again.
    killMotions(kSlots);
    kSlots.setScale({1, 0, 1});
    // They are switched on only when the motion starts, by which time they are flat, so they do
    // not flash at full height.
    scaleAxisTo(kSlots, Axis::Y, 1, SECONDS).ease(Ease::OutBack, OVERSHOOT).whenStarted([&kSlots] {
      UI_Helper::SetActive(kSlots, true);
    });
  } else if (eAnimationName == AnimationName::UI_SPECIAL_2) {
    killMotions(kSlots);
    kSlots.setScale({1, 1, 1});
    // Switched off at the end and not before, or the folding could not be seen.
    scaleAxisTo(kSlots, Axis::Y, 0, SECONDS).ease(Ease::InBack, OVERSHOOT).whenDone([&kSlots] {
      UI_Helper::SetActive(kSlots, false);
    });
  }
  return fDelay;
}

// The command only takes the ticket. The battle follows at once, or a page closed meanwhile would lose it.
void UI_Page_Challenge_Push::_enter() {
  // Made before the command, so that Check can tell whether the command took the ticket. If it did
  // not, no battle starts.
  LC_Semaphore kTicketTaken(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENTER_PUSH);
  LC_LogicCommand::Command_EnterChallenge_Push();
  if (kTicketTaken.Check()) _enterPush();
}

void UI_Page_Challenge_Push::_enterPush() {
  // Continuing with a best level of 12 starts level 13; replaying starts level 1. After the last
  // level the cap below gives that level again.
  const int iLevel = m_bContinuePlay ? Player().m_kAsset_Challenge.m_iChallengePush_MaxLevel + 1 : 1;
  auto kBattle = std::make_shared<LC_SceneManager::SceneInfo>();
  kBattle->m_kSceneResName = "Scene_Challenge_Push";
  kBattle->m_kVariableMap.SetInt(SceneKey::PUSH_LEVEL, std::min(iLevel, LC_Helper::CHALLENGE_PUSH_MAX_LEVEL));
  // Unloading takes this page's screen away, so the battle is fully described in a local
  // beforehand and no member is used from here on.
  UI_Manager::Instance()->UnLoadUISystem(UI_SYSTEM_CHALLENGE);
  LC_SceneManager::Instance()->ShowScene(kBattle);
}
