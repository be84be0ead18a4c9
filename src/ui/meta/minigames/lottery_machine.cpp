/*
 * Runs a slot machine in three layers: the machine starts its reels one after another, a reel
 * moves its cells step by step, and a cell animates a single move. Each cell reports back to its
 * reel, and the last report of a step decides between another step and the stop. A stopped reel
 * fires m_kOnComplete, which has to reach the machine's OnRunComplete() once per reel. When all
 * reels have reported, the machine fires its own event with the collected contents.
 */
#include "ui/meta/minigames/lottery_machine.h"

#include "core/debug/debug.h"
#include "core/shared/vectors.pb.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Com_LotteryEntry_Item)
PLATFORM_CLASS(UI_Com_LotteryEntry)
PLATFORM_CLASS(UI_Com_LotteryMachine)

namespace {

constexpr int MIDDLE_SLOT = 1, UPPER_SLOT = 2;
constexpr size_t REPORTING_CELL = 1;

}  // namespace

void PaintPrize(const ContentVector& kPrize, Picture& kIcon, Picture& kBack) {
  kIcon.sprite = UI_Helper::GetVecTypeIcon(kPrize);
  kBack.color = UT_ColorPlatte::Instance()->GetVecTypeColor(kPrize);
}

// ---- A cell

void UI_Com_LotteryEntry_Item::Init(int iItemIndex, CompleteCallback kComplete) {
  // m_iItemIndex stays the cell's identity within the reel, while m_iAnimationIndex is the slot it
  // stands in and changes with each Reposition().
  m_iItemIndex = m_iAnimationIndex = iItemIndex;
  m_kCompleteCallback = std::move(kComplete);
  m_fHeight = m_kMainNode->size().y;
  Reset();
}

void UI_Com_LotteryEntry_Item::UnInit() { killMotions(*m_kMainNode); }

void UI_Com_LotteryEntry_Item::SetSlotData(const ContentVector& kVec4) {
  m_kSlotData = kVec4;
  for (const UI_Node kPart : {UI_Node(m_kRankBackground), UI_Node(m_kIcon), UI_Node(m_kNumber)})
    UI_Helper::SetActive(kPart, kVec4 != nullptr);
  if (!kVec4) return;
  PaintPrize(kVec4, *m_kIcon, *m_kRankBackground);
  m_kNumber->text = std::to_string(CountOf(kVec4));
}

void UI_Com_LotteryEntry_Item::Run(float fDuration, float fDelay) {
  // The target is relative to where the cell stands, so it must be back on its slot's place before
  // each run. Linear easing lets one step pass into the next without a visible halt.
  placeAxisTo(*m_kMainNode, Axis::Y, m_kMainNode->place.y + m_fHeight, fDuration)
    .delay(fDelay)
    .ease(Ease::Linear)
    .whenDone([this] { m_kCompleteCallback(m_iItemIndex, m_iAnimationIndex); });
}

void UI_Com_LotteryEntry_Item::Reposition(int iNewIndex, Vec3 kNewPos) {
  m_iAnimationIndex = iNewIndex;
  m_kMainNode->place = kNewPos;
}

// ---- A reel

// A run leaves the cells in other slots, so their places are read only the first time.
void UI_Com_LotteryEntry::Init(const ContentList& kSample) {
  if (m_kPosRecord.empty())
    for (const auto& kCell : m_kSlotItem) m_kPosRecord.push_back(kCell->m_kMainNode->place);
  m_kSampleList = kSample;
  // Motions still under way must end before the cells are put back, or they would carry them off
  // again.
  UnInit();
  Reset();
  for (int i = 0; i < std::ssize(m_kSlotItem); ++i) {
    UI_Com_LotteryEntry_Item& kCell = *m_kSlotItem[i];
    kCell.Init(i, [this](int iItemIndex, int iAnimationIndex) { _slotItemComplete(iItemIndex, iAnimationIndex); });
    kCell.Reposition(i, m_kPosRecord[i]);
    kCell.SetSlotData(_randomSample());
  }
}

void UI_Com_LotteryEntry::UnInit() {
  m_bRunning = false;
  for (const auto& kCell : m_kSlotItem) kCell->UnInit();
}

void UI_Com_LotteryEntry::Reset() {
  m_bRunning = m_bResultPlaced = false;
  // Run() makes its first step before frame() has read the curve, so after a reset that step takes
  // 0 seconds once the delay is over.
  m_fCurDuration = 0;
  m_kResutVec4 = nullptr;
  for (const auto& kCell : m_kSlotItem) kCell->Reset();
}

void UI_Com_LotteryEntry::Run(float fDelay, const ContentVector& kResult) {
  m_kResutVec4 = kResult;
  m_fDelay = fDelay;
  m_fStartTime = gameTime();
  m_bRunning = true;
  _step(fDelay);
}

void UI_Com_LotteryEntry::frame() {
  // Time counts from Run(), delay included. With the default 5 s, a reel delayed by 0.4 s starts
  // to move at 0.4 / 5 = 0.08 of the curve.
  if (m_bRunning) m_fCurDuration = m_kDeltaDurationCurve.at((gameTime() - m_fStartTime) / m_fDuration);
}

void UI_Com_LotteryEntry::_step(float fDelay) {
  // Set before any cell starts, because each completion counts it down.
  m_iMovingCells = m_kSlotItem.size();
  for (const auto& kCell : m_kSlotItem) kCell->Run(m_fCurDuration, fDelay);
}

void UI_Com_LotteryEntry::_slotItemComplete(int iItemIndex, int iAnimationIndex) {
  const int iNext = _slotAfter(iAnimationIndex);
  // Puts the cell exactly on the next slot's recorded place, so rounding can't add up over many
  // steps. With three cells, the one leaving slot 2 jumps to slot 0.
  m_kSlotItem[iItemIndex]->Reposition(iNext, m_kPosRecord[iNext]);
  // The next step waits until the last cell is in its slot, since _cellThatLeft() needs each slot
  // to be held by one cell.
  if (--m_iMovingCells == 0) _stepOrStop();
}

// A reel with a result takes it in and moves exactly once more, however late that may be.
void UI_Com_LotteryEntry::_stepOrStop() {
  const float fSecondsLeft = m_fStartTime + m_fDelay + m_fDuration - gameTime();
  if (m_kResutVec4 ? m_bResultPlaced : fSecondsLeft < 0) return _onComplete();
  // The result goes in once the time left fits into one step. With steps of 1 s, 1.2 s left brings
  // another random content and 0.8 s left brings the result.
  m_bResultPlaced = m_kResutVec4 && fSecondsLeft <= m_fCurDuration;
  // With three cells, the one that left slot 2 now waits in slot 0, and the final step lifts it
  // into the visible slot 1. Random content goes to the cell now in slot 2, which is out of sight
  // too.
  if (m_bResultPlaced) _cellThatLeft(UPPER_SLOT).SetSlotData(m_kResutVec4);
  else _cellThatLeft(MIDDLE_SLOT).SetSlotData(_randomSample());
  _step(0);
}

void UI_Com_LotteryEntry::_onComplete() {
  m_bRunning = false;
  m_kOnComplete.fire(m_iSlotIndex, m_kSlotItem[REPORTING_CELL]->SlotData());
}

UI_Com_LotteryEntry_Item& UI_Com_LotteryEntry::_cellThatLeft(int iSlot) const {
  // The search result is used unchecked. It holds because the cells start in slots 0, 1, 2 and so
  // on and all move on by one.
  return **std::ranges::find(m_kSlotItem, _slotAfter(iSlot), [](const auto& kCell) { return kCell->Slot(); });
}

ContentVector UI_Com_LotteryEntry::_randomSample() const {
  if (m_kSampleList.empty()) return nullptr;
  return m_kSampleList[lookRandom().whole(0, static_cast<int>(m_kSampleList.size()))];
}

// ---- The machine

void UI_Com_LotteryMachine::Init(const ContentList& kData) {
  for (const auto& kReel : m_kLottertEntry) kReel->Init(kData);
  m_bRunning = false;
}

void UI_Com_LotteryMachine::UnInit() {
  for (const auto& kReel : m_kLottertEntry) kReel->UnInit();
}

void UI_Com_LotteryMachine::Reset() {
  for (const auto& kReel : m_kLottertEntry) kReel->Reset();
}

void UI_Com_LotteryMachine::Run(ContentList kResult) {
  if (m_bRunning) return;
  Reset();
  m_kResultList = std::move(kResult);
  // Reels without a given content get null and stop on random contents, and surplus entries are
  // cut off.
  m_kResultList.resize(m_kLottertEntry.size());
  m_bRunning = true;
  m_iFildCount = 0;
  // Reel i waits i times the interval: with 0.2 s, the third starts at 0.4 s.
  for (size_t i = 0; i < m_kLottertEntry.size(); ++i)
    m_kLottertEntry[i]->Run(static_cast<float>(i) * m_fAnimationInterval, m_kResultList[i]);
}

void UI_Com_LotteryMachine::OnRunComplete(int iSlotIndex, ContentVector kFinallData) {
  GS_Debug::Log("Slot machine run completed,index:", iSlotIndex,
                "  Vec4:", UT_Helper::UnParseVec4Int(kFinallData ? *kFinallData : Protocol::ST_Vector4Int_PB{}));
  // Overwrites the wished content with the reported one. The index must be that of a reel: the
  // default m_iSlotIndex of -1 would make at() throw.
  m_kResultList.at(iSlotIndex) = std::move(kFinallData);
  if (++m_iFildCount < m_kLottertEntry.size()) return;
  m_kOnComplete.fire(m_kResultList);
  // Cleared after the event, so a Run() from inside a listener is ignored.
  m_bRunning = false;
}
