/*
 * Changes the player's troop and recruits units for it. Troop changes are made locally in both
 * modes, and with a server the whole troop is then sent; recruiting with a server changes nothing
 * here and sends only unit types and counts. In stand-alone play, recruiting at rest uses
 * resources, while recruiting in battle or from the wounded uses coins, each at its own rate. The
 * battle path also obeys the count limit and cooldown in the current map's troop record.
 */
#include "playerdata/commands/logic_command.h"

#include "battle/units/input/unit_selector.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "maps/fight_components/troop_actions.h"
#include "maps/logic/map_logic_base.h"
#include "maps/scenes/scene_manager.h"
#include "online/protocol/player_state.pb.h"
#include "online/server/network_manager.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/command_support.h"
#include "playerdata/rules/economy.h"

PLATFORM_CLASS(LC_LogicCommand)

using namespace Command;

namespace {

void SendToGameServer(const char* kAddress, const char* kField, std::shared_ptr<google::protobuf::Message> kMessage) {
  // Without a network manager the message is dropped and the caller is not told.
  if (NW_NetworkManager* kNetwork = NW_NetworkManager::Instance())
    kNetwork->SendMessageToGameServer(kAddress, {std::make_shared<NW_Param_PB>(kField, std::move(kMessage), true)});
}

// Sends the complete saved troop rather than the single change, so each message stands by itself.
void SendTroop() {
  auto kTroop = std::make_shared<Protocol::MG_AssetTroop_Data>();
  Player().m_kAsset_Troop.SaveAssetToPB(*kTroop);
  SendToGameServer("update_troop", "troop", kTroop);
}

void SendRecruits(const char* kAddress, const LC_LogicCommand::UnitCounts& kUnits) {
  auto kList = std::make_shared<Protocol::ST_Vector2IntList_PB>();
  for (const auto& [iUnitTypeID, iCount] : kUnits) {
    // Each pair travels as x for the unit type and y for the count: three units of type 7 become x
    // 7, y 3.
    auto* kPair = kList->add_datalist();
    kPair->set_x(iUnitTypeID);
    kPair->set_y(iCount);
  }
  SendToGameServer(kAddress, "unitconfig", kList);
}

void ReportRecruit(int iUnitTypeID, int iCount) {
  Report("RecruitUnit", {{"UnitTypeID", iUnitTypeID}, {"Count", iCount}});
}

bool RecruitWithResources(int iUnitTypeID, int iCount) {
  // The report follows only a successful purchase, so refused ones are not counted.
  if (!LC_Helper::StandAlone_RecruitUnit_UseResource(iUnitTypeID, iCount)) return false;
  ReportRecruit(iUnitTypeID, iCount);
  return true;
}

}  // namespace

void LC_LogicCommand::Command_AddUnitToTroop(int iTroopGridIndexX, int iTroopGridIndexY, int iUnitTypeID) {
  LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  // The limit holds back only types that are not yet in the troop; a full troop still lets through
  // a type it already has.
  if (!kTroop.HaveUnitTypeID(iUnitTypeID) && kTroop.GetTroopCount() >= GD_UNIT_TROOP_MAX_COUNT) return;
  kTroop.AddUnitToTroop(iTroopGridIndexX, iTroopGridIndexY, iUnitTypeID);
  // This has to stand between the change and SendTroop, which saves the troop as it is at that
  // moment.
  kTroop.StandAlone_RecomputeMaxMC();
  if (!IsStandAlone()) SendTroop();
}

void LC_LogicCommand::Command_RemoveUnitFromTroop(int iUnitTypeID) {
  Player().m_kAsset_Troop.RemoveUnitFromTroop(iUnitTypeID);
  Player().m_kAsset_Troop.StandAlone_RecomputeMaxMC();
  if (!IsStandAlone()) SendTroop();
}

void LC_LogicCommand::Command_RecruitOneUnit_InRest(int iUnitTypeID) {
  if (!IsStandAlone()) return SendRecruits("recruit_units", {{iUnitTypeID, 1}});
  RecruitWithResources(iUnitTypeID, 1);
}

void LC_LogicCommand::Command_RecruitUnits(const UnitCounts& kUnits) {
  // Without this, an empty list would go to the server as a message with no units.
  if (kUnits.empty()) return;
  if (!IsStandAlone()) return SendRecruits("recruit_units", kUnits);
  // Each entry is bought by itself, in list order. One that fails does not undo the earlier ones
  // or stop the later ones.
  for (const auto& [iUnitTypeID, iCount] : kUnits) RecruitWithResources(iUnitTypeID, iCount);
  Player().m_kAsset_Troop.StandAlone_RecomputeMaxMC();
}

void LC_LogicCommand::Command_RecruitAllUnits_InRest() {
  std::vector<int> kTypes;
  Player().m_kAsset_Troop.GetAllTroopUnitTypeIDList(kTypes);
  UnitCounts kUnits;
  // All counts are worked out before the first purchase. Types with nothing to recruit are left
  // out, and Command_RecruitUnits ignores a list that ends up empty.
  for (int iUnitTypeID : kTypes)
    if (const int iCount = LC_Helper::GetUnitCanRecruitCount(iUnitTypeID); iCount > 0)
      kUnits.emplace_back(iUnitTypeID, iCount);
  Command_RecruitUnits(kUnits);
}

void LC_LogicCommand::Command_RecruitOneUnit_InFight(int iUnitTypeID) {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  LC_MapLogicBase* kMapLogic = kScenes ? kScenes->GetCurrentShowSceneMapLogic() : nullptr;
  // A missing scene manager, map logic or record all end up as null here, so the next line needs
  // only one test. It also means that kScenes is not null further down.
  const auto kRecord = kMapLogic ? kMapLogic->GetTroopRecordEntry(iUnitTypeID) : nullptr;
  if (!kRecord || kRecord->m_iCurrentCount >= kRecord->m_iMaxCount) return;
  const double fNow = UT_TimeManager::ProcessTime();
  // With a last recruit at 100 and a cooldown of 30, requests are refused until the clock reaches
  // 130.
  if (fNow < kRecord->m_fLastRecruitInFightTime + static_cast<float>(kRecord->m_iRecruitInFightCD)) return;
  const LC_Helper::MapLogicType eType = kScenes->GetCurrentShowSceneMapLogicType();
  if (eType != LC_Helper::MT_STORY && eType != LC_Helper::MT_REBEL) return;
  if (!IsStandAlone()) return SendRecruits("recruit_units_in_fight", {{iUnitTypeID, 1}});

  if (!LC_Helper::StandAlone_RecruitUnit_UseCoin(iUnitTypeID, 1, LC_Helper::RECRUIT_COIN_RATE_IN_FIGHT)) return;
  Player().m_kAsset_Achivement.AddVariable("RecriutSoldierWithCoinCount", 1);
  if (const LC_UnitSelector* kSelector = LC_UnitSelector::Instance())
    SpawnBoughtUnit(iUnitTypeID, kSelector->GetSelectionCenterPos());
  // The cooldown starts only after the coins were taken, so a refused purchase does not cost the
  // player a wait.
  kRecord->m_fLastRecruitInFightTime = fNow;
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_RECRUIT_IN_FIGHT);
  ReportRecruit(iUnitTypeID, 1);
}

void LC_LogicCommand::Command_RecruitOnUnit_InCure(int iUnitTypeID) {
  const auto* kWounded = Player().m_kAsset_Respawn.GetDataEntry(iUnitTypeID);
  if (!kWounded || kWounded->m_iUnitCount < 1) return;
  if (!IsStandAlone()) return SendRecruits("recruit_units_in_cure", {{iUnitTypeID, 1}});
  if (!LC_Helper::StandAlone_RecruitUnit_UseCoin(iUnitTypeID, 1, LC_Helper::RECRUIT_COIN_RATE_IN_CURE)) return;
  // The wounded count drops only after the payment succeeded; otherwise a player short of coins
  // would lose the wounded unit for nothing.
  Player().m_kAsset_Respawn.ReduceRespawnCount(iUnitTypeID, 1);
  ReportRecruit(iUnitTypeID, 1);
}
