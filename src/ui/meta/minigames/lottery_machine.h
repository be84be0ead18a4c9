// A machine of reels that start one after the other, speed up, slow down and stop, on given contents or on random ones.
//
// A reel is a column of at least three cells, slot 0 at the bottom. All of them move up by one slot in each step, and
// the top one comes in again below. With three cells the player sees slot 1, so cells change while they are in the
// others.
#pragma once

#include "core/shared/contents.h"
#include "platform/ground/objects/event.h"
#include "platform/widgets/label.h"
#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"

#include <functional>

class UI_Com_LotteryEntry_Item : public UI_Base {
public:
  using CompleteCallback = std::function<void(int iItemIndex, int iAnimationIndex)>;  // the cell, and the slot it left

  void Init(int iItemIndex, CompleteCallback kComplete);
  void Reset() { m_kSlotData = nullptr; }        // it goes on showing what it held
  void SetSlotData(const ContentVector& kVec4);  // none: blank
  void Run(float fDuration, float fDelay);       // up by its own height
  void Reposition(int iNewIndex, platform::Vec3 kNewPos);
  void UnInit();
  const ContentVector& SlotData() const { return m_kSlotData; }
  int Slot() const { return m_iAnimationIndex; }

  platform::Ref<platform::WidgetRect> m_kMainNode;
  platform::Ref<platform::Picture> m_kRankBackground, m_kIcon;
  platform::Ref<platform::Label> m_kNumber;
  BOOST_DESCRIBE_CLASS(UI_Com_LotteryEntry_Item, (UI_Base), (m_kMainNode, m_kRankBackground, m_kIcon, m_kNumber), (),
                       ())

private:
  int m_iItemIndex = -1, m_iAnimationIndex = -1;
  ContentVector m_kSlotData;
  CompleteCallback m_kCompleteCallback;
  float m_fHeight = 100;
};

// One reel.
class UI_Com_LotteryEntry : public UI_Base {
public:
  using CompleteEvent = platform::Event<int, ContentVector>;  // the reel's index, and what its cell 1 holds

  void Init(const ContentList& kSample);  // stands, with its cells as they were authored
  void Reset();
  void Run(float fDelay, const ContentVector& kResult = nullptr);  // none: it ends anywhere
  void UnInit();
  void frame() override;

  int m_iSlotIndex = -1;
  std::vector<platform::Ref<UI_Com_LotteryEntry_Item>> m_kSlotItem;
  platform::Curve m_kDeltaDurationCurve{{{0, 0.25f}, {0.65f, 0.005f}, {1, 1}}};  // seconds for a step, over the run
  float m_fDuration = 5;
  CompleteEvent m_kOnComplete;
  BOOST_DESCRIBE_CLASS(UI_Com_LotteryEntry, (UI_Base),
                       (m_iSlotIndex, m_kSlotItem, m_kDeltaDurationCurve, m_fDuration, m_kOnComplete), (), ())

private:
  void _slotItemComplete(int iItemIndex, int iAnimationIndex);
  void _stepOrStop();
  void _step(float fDelay);
  void _onComplete();
  UI_Com_LotteryEntry_Item& _cellThatLeft(int iSlot) const;
  int _slotAfter(int iSlot) const { return (iSlot + 1) % static_cast<int>(m_kSlotItem.size()); }
  ContentVector _randomSample() const;

  std::vector<platform::Vec3> m_kPosRecord;  // of the slots
  ContentList m_kSampleList;
  ContentVector m_kResutVec4;
  bool m_bRunning = false, m_bResultPlaced = false;
  size_t m_iMovingCells = 0;
  float m_fCurDuration = 0, m_fDelay = 0;
  double m_fStartTime = 0;
};

class UI_Com_LotteryMachine : public UI_Base {
public:
  using RunCompleteEvent = platform::Event<ContentList>;  // what each reel has reported

  void Init(const ContentList& kData);
  void UnInit();
  void Run(ContentList kResult = {});  // one content for each reel; ignored while it runs
  void Reset();
  void OnRunComplete(int iSlotIndex, ContentVector kFinallData);
  bool Running() const { return m_bRunning; }

  std::vector<platform::Ref<UI_Com_LotteryEntry>> m_kLottertEntry;
  float m_fAnimationInterval = 0.2f;
  RunCompleteEvent m_kOnComplete;
  BOOST_DESCRIBE_CLASS(UI_Com_LotteryMachine, (UI_Base),
                       (m_kLottertEntry, m_fAnimationInterval, m_kOnComplete, OnRunComplete), (), ())

private:
  bool m_bRunning = false;
  ContentList m_kResultList;
  size_t m_iFildCount = 0;  // reels that have stopped
};

void PaintPrize(const ContentVector& kPrize, platform::Picture& kIcon, platform::Picture& kBack);
