// How a widget learns that what it shows has changed: a timer, and watchers on the change counters of its records.
//
//   m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID);  // whenever it is filled
//
// What changed before a key was added is not reported. A watch that was never started reports nothing.
#pragma once

#include "core/shared/contents.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "ui/framework/ui_base.h"

#include <vector>

class UI_Watch {
public:
  UI_Watch& Start(float fInterval);  // seconds between two looks; forgets all keys
  UI_Watch& Add(LC_SemaphoreManager::SemaphoreTag eTag, int iID = 0);
  UI_Watch& AddOwned(const ContentList& kContents);  // what the player has of this cash, these units and items
  void Stop();

  bool Changed() { return IsDue() && TakeChanges(); }
  // The two halves, for those who also do something at every look.
  bool IsDue() { return m_bStarted && m_kTimer.IsExpire(); }
  bool TakeChanges();  // of all keys at once

private:
  std::vector<LC_Semaphore> m_kSemaphores;
  UT_Timer m_kTimer;
  bool m_bStarted = false;
};

// A widget that is drawn anew whenever its watch reports a change.
class UI_Watching : public UI_Base {
public:
  void frame() override {
    if (m_kWatch.Changed()) _refreshUI();
  }
  BOOST_DESCRIBE_CLASS(UI_Watching, (UI_Base), (), (), ())

protected:
  virtual void _refreshUI() = 0;
  UI_Watch m_kWatch;
};
