// What the two challenges differ in for the screen that sets them up: where their troop and tickets are kept, and what
// the player is told.
#pragma once

#include "core/shared/semaphore.h"
#include "playerdata/records/asset_challenge.h"

struct UI_ChallengeMode {
  int UnitInSlot(int iIndex) const;  // 0: none
  int Tickets() const;
  bool Holds(int iUnitTypeID) const;
  bool HasUnits() const;
  int FirstEmptySlot() const;  // -1: all are filled

  int (LC_Asset_Challenge::*m_kUnitInSlot)(int) const;
  int LC_Asset_Challenge::* m_kTickets;
  void (*m_kSetSlot)(int iIndex, int iUnitTypeID);  // the command
  LC_SemaphoreManager::SemaphoreTag m_eSlotTag;
  const char *m_kSaysAlreadyIn, *m_kSaysFull, *m_kSaysNoTicket, *m_kSaysNoUnits;
};

extern const UI_ChallengeMode ENDLESS_CHALLENGE, PUSH_CHALLENGE;
