/*
 * Lets the player drag metals into the slots of the magic circle and plays the circle's research
 * effects. A candidate's icon follows the pointer, a slot takes the drop and passes it on, and the
 * circle decides whether the metal goes in, which it allows only while the page is idle. Filling a
 * slot, clearing them all and ending a drag mark one shared semaphore. The candidates poll it and
 * then hide their icon or send it home, according to IsSetCash.
 */
#include "ui/meta/unitlab/research_circle.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/meta/unitlab/research_page.h"

#include <algorithm>

using namespace platform;
using Candidate = UI_Com_UnitLab_Research_CandidateCashEntry;
using Slot = UI_Com_UnitLab_Research_CashSlot;
using Circle = UI_Com_UnitLab_Research_MagicCircleBluePrint;
using Page = UI_Page_UnitLab_Research;

PLATFORM_CLASS(UI_Com_UnitLab_Research_CandidateCashEntry)
PLATFORM_CLASS(UI_Com_UnitLab_Research_CashSlot)
PLATFORM_CLASS(UI_Com_UnitLab_Research_MagicCircleBluePrint)

namespace {

constexpr float POLL_SECONDS = 0.2f, SLOT_STEP = 0.2f, FLIGHT_SECONDS = 0.5f;
constexpr Color WHITE{}, BLACK{0, 0, 0, 1};

void MarkCircle() { LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_UI_SYS_UNITLAB_MAGICCIRCLE); }

}  // namespace

// ---- A metal

void Candidate::Init(Page& kUISys, int iCashType) {
  m_kUISys = kUISys;
  m_iCashType = iCashType;
  // Stays false until a refresh compares the player's stock with the needed count, which SetData
  // brings.
  m_bCanDrag = false;
  m_kImage_CashIcon->sprite = UI_Helper::GetCashIcon(iCashType);
  m_kWatch_Cash.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, iCashType);
  m_kWatch_Circle.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_UI_SYS_UNITLAB_MAGICCIRCLE);
  m_kNativeGfx_Active->stop();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void Candidate::SetData(int iNeedCount) {
  m_iNeedCashCount = iNeedCount;
  _refreshUI();
}

void Candidate::frame() {
  if (m_kWatch_Cash.Changed()) _refreshUI();
  if (!m_kWatch_Circle.Changed()) return;
  // Asks the circle for its present contents, so it does not matter how many marks fell between
  // two polls.
  const bool bInSlot = m_kUISys->m_kMagicCircleBluePrint->IsSetCash(m_iCashType);
  PlayAnimation(bInSlot ? AnimationName::UI_SPECIAL_2 : AnimationName::UI_SPECIAL_1, 0);
}

void Candidate::_refreshUI() {
  // With 100 needed, a stock of 99 blacks the icon out and 100 frees it for dragging. The cast
  // fits the need to an unsigned type, so a negative need would turn into a huge one.
  m_bCanDrag = Player().m_kAsset_Cash.GetCash(m_iCashType) >= static_cast<uint64_t>(m_iNeedCashCount);
  m_kImage_CashIcon->color = m_bCanDrag ? WHITE : BLACK;
  UI_Helper::SetActive(m_kText_NotEnoughTip, !m_bCanDrag);
  if (m_bCanDrag) m_kNativeGfx_Active->play();
  else m_kNativeGfx_Active->stop();
}

float Candidate::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // The slot shows the metal now, so the icon here is hidden.
  if (eAnimationName == AnimationName::UI_SPECIAL_2) UI_Helper::SetActive(m_kUINode, false);
  if (eAnimationName != AnimationName::UI_SHOW && eAnimationName != AnimationName::UI_SPECIAL_1) return 0;
  UI_Helper::SetActive(m_kUINode, true);
  // A flight still under way would go on moving the icon after it was put in its place.
  killMotions(*m_kUINode);
  if (eAnimationName == AnimationName::UI_SHOW) m_kUINode->place = {};
  else placeTo(*m_kUINode, {0, 0}, FLIGHT_SECONDS).delay(fDelay).ease(Ease::OutElastic, 0.5f, -0.5f);
  return 0;
}

unsigned Candidate::kinds() const { return PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag; }

void Candidate::pointer(PointerEvent::Kind eKind, PointerEvent& kEvent) {
  // Letting go marks the circle whatever happened before. If no slot took the metal, the next poll
  // finds it unset and the icon flies home.
  if (eKind == PointerEvent::EndDrag) return MarkCircle();
  const Page::StateType eState = m_kUISys->CurrentStateType();
  // Dragging is allowed in ST_CANT_RESEARCH too, but the circle takes metals only in ST_IDLE, so
  // in the former the icon comes back.
  if (m_bCanDrag && (eState == Page::ST_IDLE || eState == Page::ST_CANT_RESEARCH)) _setDraggedPosition(kEvent);
}

void Candidate::_setDraggedPosition(const PointerEvent& kEvent) {
  killMotions(*m_kUINode);  // it may be on its way home
  followPointer(m_kUINode->object(), object(), kEvent);
}

// ---- A slot

void Slot::Init(Circle& kUISys) {
  m_kUISys = kUISys;
  SetData(0);
  m_kNativeGfx_CashSlotSet->stop();
  m_kNativeGfx_CashSlotActive->stop();
}

void Slot::SetData(int iCashType) {
  constexpr int iMostCopies = 2;
  // Negative types are stored as 0, the mark of a free slot that the circle's queries go by.
  m_iCashType = std::max(iCashType, 0);
  UI_Helper::SetActive(m_kImage_CashIcon, m_iCashType > 0);
  if (m_iCashType == 0) {
    m_kImage_BackGround->color = BLACK;
    m_kNativeGfx_CashSlotLoop->stop();
    return;
  }
  m_kImage_CashIcon->sprite = UI_Helper::GetCashIcon(iCashType);
  m_kImage_BackGround->color = UT_ColorPlatte::Instance()->GetCashColor(iCashType);
  m_kNativeGfx_CashSlotSet->play();
  m_kNativeGfx_CashSlotLoop->play();
  PlayEffectSound("UE_Research_CashSet", iMostCopies);
}

void Slot::SetNeedCashCount(int iNeedCashCount) { m_kText_NeedCashCount->text = std::to_string(iNeedCashCount); }

void Slot::OnDrop(PointerEvent& kEvent) {
  const Candidate* kMetal = kEvent.dragged ? kEvent.dragged->find<Candidate>() : nullptr;
  if (!kMetal) return GS_Debug::LogError("Drop Error");
  // For a metal in short supply the icon does not move, but the drag itself is not refused, so the
  // check is needed here too.
  if (kMetal->CanDrag()) m_kUISys->OnSetCashToCashSlot(m_iConfig_SlotIndex, kMetal->CashType());
}

// Only the ignition is played, after the delay that the circle works out for the slot.
float Slot::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SPECIAL_1)
    CallLater(*this, fDelay, [this] { m_kNativeGfx_CashSlotActive->play(); });
  return 0;
}

// ---- The circle's metals

void Circle::Init(Page& kUISys) {
  m_kUISys = kUISys;
  for (const auto& kSlot : m_kComs_CashSlot) kSlot->Init(*this);
  _endWork();
  m_kNativeGfx_Research_MagicCircle_Active->stop();
  m_kNativeGfx_Research_Fail->stop();
  m_kNativeGfx_Research_Success->stop();
  m_kTimer_Update.Init(POLL_SECONDS);
}

void Circle::SetData(int iFormulaNodeCount, int iMagicCircleRaceType, int iNeedCashCount) {
  _endWork();  // of an attempt that was abandoned
  // Seven nodes with six slots give six. The range checks and loops below rely on this not passing
  // the number of slots.
  m_iFormulaMidNodeCount = std::min(iFormulaNodeCount, static_cast<int>(m_kComs_CashSlot.size()));
  m_iMagicCircleRaceType = iMagicCircleRaceType;
  m_kImage_MagicCircle->sprite = UI_Helper::GetMagicCirlceIcon(iMagicCircleRaceType);
  // Metals that are already set stay where they are; ClearAllCashSlotSet is what empties the
  // slots.
  for (int i = 0; i < std::ssize(m_kComs_CashSlot); ++i) {
    UI_Helper::SetActive(m_kComs_CashSlot[i], i < m_iFormulaMidNodeCount);
    m_kComs_CashSlot[i]->SetNeedCashCount(iNeedCashCount);
  }
}

void Circle::OnSetCashToCashSlot(int iSlotIndex, int iCashType) {
  if (m_kUISys->CurrentStateType() != Page::ST_IDLE) return;
  if (iSlotIndex < 0 || iSlotIndex >= m_iFormulaMidNodeCount) return GS_Debug::LogError("Set Slot Error");
  // A metal may lie in one slot only. Moving type 4 from slot 0 to slot 2 empties slot 0 first;
  // dropping it on its own slot empties that and fills it again.
  for (const auto& kSlot : m_kComs_CashSlot)
    if (kSlot->CashType() == iCashType) kSlot->SetData(0);
  // Another metal that lay here is replaced, and its candidate brings the icon back after the
  // mark.
  m_kComs_CashSlot[iSlotIndex]->SetData(iCashType);
  MarkCircle();
}

// Meant for types above 0: a free slot holds 0, so asking for 0 finds any free slot.
bool Circle::IsSetCash(int iCashType) const {
  return std::ranges::any_of(m_kComs_CashSlot, [=](const auto& kSlot) { return kSlot->CashType() == iCashType; });
}

// Looks only at the slots in use. With none in use it is true, as all_of is for an empty range.
bool Circle::IsAllCashSlotSet() const {
  return std::all_of(m_kComs_CashSlot.begin(), m_kComs_CashSlot.begin() + m_iFormulaMidNodeCount,
                     [](const auto& kSlot) { return kSlot->CashType() > 0; });
}

// Gives the metals in slot order without the gaps: 3, empty, 5 becomes 3, 5.
std::vector<int> Circle::GetAllCashSet() const {
  std::vector<int> kMetals;
  for (const auto& kSlot : m_kComs_CashSlot)
    if (kSlot->CashType() > 0) kMetals.push_back(kSlot->CashType());
  return kMetals;
}

void Circle::ClearAllCashSlotSet() {
  for (const auto& kSlot : m_kComs_CashSlot) kSlot->SetData(0);
  MarkCircle();
}

// ---- The circle's looks

void Circle::frame() {
  // Until Init has handed over the page there is no state to ask for.
  if (!m_kUISys || !m_kTimer_Update.IsExpire()) return;
  Emitter& kGlow = *m_kNativeGfx_Research_MagicCircle_Active;
  if (m_kUISys->CurrentStateType() != Page::ST_IDLE) return kGlow.stop();
  // Without this the sound and the glow would start anew at each poll.
  if (kGlow.playing()) return;
  PlayEffectSound("UE_Research_Active");
  kGlow.play();
}

// Only the start of the work gives back a length to wait for; the two outcomes begin at once,
// ignore fDelay and return 0.
float Circle::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SPECIAL_1) return _startWork(fDelay);
  if (eAnimationName == AnimationName::UI_SPECIAL_2) _showOutcome("UE_Research_Fail", *m_kNativeGfx_Research_Fail);
  if (eAnimationName == AnimationName::UI_SPECIAL_3)
    _showOutcome("UE_Research_Success", *m_kNativeGfx_Research_Success);
  return 0;
}

// The slots catch fire one after the other, and then the whole circle does.
float Circle::_startWork(float fDelay) {
  PlayEffectSound("UE_Research_Working");
  float fAt = 0;
  for (int i = 0; i < std::ssize(m_kComs_CashSlot); ++i) {
    if (i < m_iFormulaMidNodeCount) m_kComs_CashSlot[i]->PlayAnimation(AnimationName::UI_SPECIAL_1, fDelay + fAt);
    // Hidden slots take up their time too, so the circle's own start does not depend on the
    // formula: with six slots it comes 1.2 seconds after the delay, even if only three of them
    // catch fire.
    fAt += SLOT_STEP;
  }
  CallLater(*this, fDelay + fAt, [this] {
    m_kNativeGfx_Research_MagicCircle_Active->stop();
    m_kNativeGfx_Research_MagicCircle_Loop->play();
    m_kNativeGfx_Research_MagicCirle_ElementLoop->Play(m_iMagicCircleRaceType);
  });
  return fAt;
}

void Circle::_endWork() {
  // Concerns the delayed start from _startWork: left waiting, it could switch the loops on after
  // they have been stopped here.
  ForgetAnimation();
  m_kNativeGfx_Research_MagicCircle_Loop->stop();
  m_kNativeGfx_Research_MagicCirle_ElementLoop->Stop();
}

void Circle::_showOutcome(const char* kSound, Emitter& kEffect) {
  PlayEffectSound(kSound);
  kEffect.play();
  // Stops the loops of the work but leaves the outcome's own effect playing.
  _endWork();
}
