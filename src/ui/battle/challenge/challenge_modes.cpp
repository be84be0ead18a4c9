/*
 * Describes the endless and the push challenge as two constants of one type, so that the same code
 * can serve both. Each holds pointers to the members of the player's challenge asset that give its
 * slots and tickets, along with its command, tag and messages. The methods read the player's data
 * through these pointers on each call and store nothing, so a changed slot shows at once.
 */
#include "ui/battle/challenge/challenge_modes.h"

#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"

const UI_ChallengeMode ENDLESS_CHALLENGE{.m_kUnitInSlot = &LC_Asset_Challenge::GetChallengeEndless_FightUnitTypeID,
                                         .m_kTickets = &LC_Asset_Challenge::m_iTicket_Endless,
                                         .m_kSetSlot = LC_LogicCommand::Command_SetChallengeEndless_FightUnitTypeID,
                                         .m_eSlotTag = LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENDLESS_ENTRY,
                                         .m_kSaysAlreadyIn = "This unit is already in endless challenge troop.",
                                         .m_kSaysFull = "Endless challenge troop is full.",
                                         .m_kSaysNoTicket = "You have no endless challenge ticket.",
                                         .m_kSaysNoUnits = "Please add you unit in endless challenge."};

const UI_ChallengeMode PUSH_CHALLENGE{.m_kUnitInSlot = &LC_Asset_Challenge::GetChallengePush_FightUnitTypeID,
                                      .m_kTickets = &LC_Asset_Challenge::m_iTicket_Push,
                                      .m_kSetSlot = LC_LogicCommand::Command_SetChallengePush_FightUnitTypeID,
                                      .m_eSlotTag = LC_SemaphoreManager::ST_ASSET_CHALLENGE_PUSH_FIGHTUNIT,
                                      .m_kSaysAlreadyIn = "This unit is already in push challenge troop.",
                                      .m_kSaysFull = "Push challenge troop is full.",
                                      .m_kSaysNoTicket = "You have no push challenge ticket.",
                                      .m_kSaysNoUnits = "Please add you unit in push challenge."};

// The parentheses are needed, as a call binds tighter than the .* operator.
int UI_ChallengeMode::UnitInSlot(int iIndex) const { return (Player().m_kAsset_Challenge.*m_kUnitInSlot)(iIndex); }

int UI_ChallengeMode::Tickets() const { return Player().m_kAsset_Challenge.*m_kTickets; }

// Meant for real unit types: an ID below 1 could match the value of an empty slot.
bool UI_ChallengeMode::Holds(int iUnitTypeID) const {
  for (int i = 0; i < FightSlots::COUNT; ++i)
    if (UnitInSlot(i) == iUnitTypeID) return true;
  return false;
}

bool UI_ChallengeMode::HasUnits() const {
  for (int i = 0; i < FightSlots::COUNT; ++i)
    if (UnitInSlot(i) >= 1) return true;
  return false;
}

// Slots may have gaps, and any value below 1 counts as empty: 111, 0, 222 gives 1. A full troop
// gives -1, which callers must test before using it as an index.
int UI_ChallengeMode::FirstEmptySlot() const {
  for (int i = 0; i < FightSlots::COUNT; ++i)
    if (UnitInSlot(i) < 1) return i;
  return -1;
}
