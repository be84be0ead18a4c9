// What a battle notes about the player's troop: who stands on the field, who has died and killed, and how that moves
// morale.
#include "battle/units/actor/actor.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/fight/unit_census.h"
#include "maps/fight/unit_event.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"

using namespace LC_Helper;

namespace {

constexpr int RECRUIT_SECONDS_PER_RANK = 2;
// A kill brings the same gain whatever was killed, while a loss weighs with the rank of the dead:
// one unit of rank 3 costs 6 points, as much as six kills bring.
constexpr int MORALE_PER_KILL = 1, MORALE_PER_DEAD_RANK = -2;
constexpr float FOR_EVER = -1;

// The values go to the units as buff ids, so they must match the buffs meant. MB_NONE stands for
// no buff and is not activated.
enum MoraleBuff : int { MB_NONE = 0, MB_LOW = 500001, MB_LOWEST = 500002, MB_HIGH = 500011, MB_HIGHEST = 500012 };

// Splits the morale range into fifths, with the middle one neutral. With a maximum of 100, FIFTH
// is 20: 20 gives MB_LOWEST, 40 MB_LOW, 41 to 59 MB_NONE, 60 MB_HIGH and 80 MB_HIGHEST. The outer
// limit is tested before the inner one on both sides, or the inner would swallow it.
MoraleBuff BuffOfMorale(int iMorale) {
  constexpr int FIFTH = UNIT_MORALE_MAX_VALUE / 5;
  if (iMorale <= FIFTH) return MB_LOWEST;
  if (iMorale <= 2 * FIFTH) return MB_LOW;
  if (iMorale >= 4 * FIFTH) return MB_HIGHEST;
  return iMorale >= 3 * FIFTH ? MB_HIGH : MB_NONE;
}

}  // namespace

// ---- Records

void LC_MapLogic_FightBase::_initUnitTroopRecordEntries() {
  // Records of an earlier run must go first. A type without a row in the unit table gets no
  // record, and a rank of 3 gives a recruiting time of 6.
  _clearTroopRecords();
  std::vector<int> kTroop;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTroop);
  for (int iUnitTypeID : kTroop)
    if (const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't find unit config "))
      _addTroopRecord({.m_iUnitTypeID = iUnitTypeID,
                       .m_iMaxCount = static_cast<int>(Player().m_kAsset_Unit.GetUnitCount(iUnitTypeID)),
                       .m_iRecruitInFightCD = RECRUIT_SECONDS_PER_RANK * kRow->_iRank});
}

void LC_MapLogic_FightBase::AddTroopKillRecord(int iUnitTypeID, int iKilledUnitTypeID, int iCount) {
  // The killer's type comes unchecked from the event and need not belong to the troop, so a
  // missing record is passed over.
  const auto kRecord = GetTroopRecordEntry(iUnitTypeID);
  if (!kRecord) return;
  kRecord->m_kKillRecord[iKilledUnitTypeID] += iCount;
  kRecord->m_iKillInAction += iCount;
}

void LC_MapLogic_FightBase::AddTroopDeadRecord(int iUnitTypeID, int iCount) {
  if (const auto kRecord = _needTroopRecord(iUnitTypeID)) kRecord->m_iDeadInAction += iCount;
}

void LC_MapLogic_FightBase::AddTroopCanRespawnCount(int iUnitTypeID, int iCount) {
  if (const auto kRecord = _needTroopRecord(iUnitTypeID)) kRecord->m_iCanRespawnCount = iCount;
}

void LC_MapLogic_FightBase::SetTroopMoraleChange(int iUnitTypeID, int iChange) {
  if (const auto kRecord = _needTroopRecord(iUnitTypeID)) kRecord->m_iMoraleChange = iChange;
}

// Offers the dead of each type for respawn and notes how many were taken. If 5 died and 3 are
// taken, the record gets 3 and the pass stops there: later types are not offered, and their count
// stays as it was.
void LC_MapLogic_FightBase::_addDeadUnitToRespawn() {
  for (int iUnitTypeID : GetAllTroopRecordUnitTypeIDList()) {
    const int iDead = GetTroopRecordEntry(iUnitTypeID)->m_iDeadInAction;
    const int iTaken = Player().m_kAsset_Respawn.AddRespawnCount(iUnitTypeID, iDead);
    AddTroopCanRespawnCount(iUnitTypeID, iTaken);
    if (iTaken < iDead) return;
  }
}

// ---- Units that come and go

// Before the components hear of it.
void LC_MapLogic_FightBase::_keepBooksOn(const LC_GameEvent& kEvent) {
  const UnitEvent kUnit(kEvent);
  switch (kEvent.EventType()) {
    case LC_GameEvent::ET_RECRUIT_UNIT_IN_FIGHT:
      LC_LogicCommand::Command_RecruitOneUnit_InFight(kUnit.m_iUnitTypeID);
      break;
    case LC_GameEvent::ET_SPAWN_UNIT:
      if (kUnit.IsOfTroop()) _addTroopUnitCount(kUnit.m_iUnitTypeID, 1);
      break;
    case LC_GameEvent::ET_UNIT_DEAD:
      // This count has to fall before _onTroopUnitDead reads it, since that takes a count below 1
      // as the loss of the last unit of its type.
      if (kUnit.IsOfTroop()) _reduceTroopUnitCount(kUnit.m_iUnitTypeID, 1);
      if (kUnit.IsEnemy()) _dropChestWhenKillEnemy(kUnit.m_uiUnitID);
      break;
    default: break;
  }
}

void LC_MapLogic_FightBase::_onUnitDead(const UnitEvent& kDead) {
  // This limits the records only; the chest drop in _keepBooksOn does not ask for a creature.
  if (m_kRules.m_bCreaturesOnly && !kDead.IsCreature()) return;
  if (kDead.IsOfTroop()) _onTroopUnitDead(kDead.m_iUnitTypeID);
  else if (kDead.IsEnemy()) _onEnemyDead(kDead);
}

void LC_MapLogic_FightBase::_onTroopUnitDead(int iUnitTypeID) {
  const auto kRecord = GetTroopRecordEntry(iUnitTypeID);
  if (kRecord && kRecord->m_iCurrentCount < 1)
    LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_INFO, "You troop is dismiss !",
                                               UT_Helper::NewVec4Int(VT_UNIT, iUnitTypeID, 0, 0));
  // A challenge still reports the lost troop above, but the owned units, the dead record, the
  // morale and the achievement stay untouched.
  if (m_kRules.m_bChallenge) return;
  Player().m_kAsset_Unit.ReduceUnitCount(iUnitTypeID, 1);
  AddTroopDeadRecord(iUnitTypeID, 1);
  _changeMoraleWhenUnitDead(iUnitTypeID, 1);
  Player().m_kAsset_Achivement.AddVariable("DeadUnitCount", 1);
}

void LC_MapLogic_FightBase::_onEnemyDead(const UnitEvent& kDead) {
  AddTroopKillRecord(kDead.m_iKillerTypeID, kDead.m_iUnitTypeID, 1);
  _changeMoraleWhenKillEnemy(kDead.m_iKillerTypeID);
  Player().m_kAsset_Achivement.AddVariable("KillEnemyCount", 1);
  // Besides the total, each type has its own counter: a killed type 42 counts under
  // "DestoryUnit42Count".
  Player().m_kAsset_Achivement.AddVariable("DestoryUnit" + std::to_string(kDead.m_iUnitTypeID) + "Count", 1);
}

// ---- Morale

void LC_MapLogic_FightBase::_changeMoraleWhenKillEnemy(int iUnitTypeID) {
  Player().m_kAsset_Unit.ChangeUnitMorale(iUnitTypeID, MORALE_PER_KILL);
}

void LC_MapLogic_FightBase::_changeMoraleWhenUnitDead(int iUnitTypeID, int iDeadCount) {
  // Two dead of rank 3 change the morale by 2 * 3 * -2 = -12. Without a table row there is no
  // rank, and the morale stays.
  if (const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't find unit config "))
    Player().m_kAsset_Unit.ChangeUnitMorale(iUnitTypeID, iDeadCount * kRow->_iRank * MORALE_PER_DEAD_RANK);
}

void LC_MapLogic_FightBase::_changeTroopMorale(int iChange) {
  for (int iUnitTypeID : GetAllTroopRecordUnitTypeIDList()) {
    // The record keeps only the change of the latest call, because it is set and not added up.
    SetTroopMoraleChange(iUnitTypeID, iChange);
    Player().m_kAsset_Unit.ChangeUnitMorale(iUnitTypeID, iChange);
  }
}

void LC_MapLogic_FightBase::_updateUnitMoraleEffect(int iUnitTypeID) {
  const LC_Asset_Units::DataEntry* kOwned = Player().m_kAsset_Unit.GetUnitEntry(iUnitTypeID);
  if (!kOwned || kOwned->m_uiUnitCount == 0) return;
  const MoraleBuff eBuff = BuffOfMorale(kOwned->m_iUnitMorale);
  const UnitCondition kOfType{.iUnitTypeID = iUnitTypeID, .iFactionType = FT_FRIEND_LOCAL, .iTagType = UTT_UNIT_TROOP};
  ListLivingUnits(kOfType, m_kUnitList);
  for (LC_Actor_Unit* kUnit : m_kUnitList) {
    // A unit that has the right buff already is left alone, so that repeated passes do not start
    // it anew.
    if (kUnit->GetBuff(eBuff)) continue;
    // All four go before the new one comes, so that a unit never carries two morale buffs; in the
    // neutral fifth it is left with none.
    for (MoraleBuff eOld : {MB_LOW, MB_LOWEST, MB_HIGH, MB_HIGHEST}) kUnit->DeactiveBuff(eOld);
    if (eBuff != MB_NONE) kUnit->ActiveBuff(eBuff, INVALID_ID, FOR_EVER, /*bForce=*/false);
  }
}
