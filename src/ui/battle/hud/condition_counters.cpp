#include "ui/battle/hud/condition_counters.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/registry/unit_registry.h"
#include "core/shared/protocol_enums.h"
#include "maps/fight_components/fight_conditions.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_Time)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_KillAll)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_DestroyEnemyBuilding)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_GuardMyBuilding)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_EnemyWave)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_EscortNPCToPortal)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_RescueNPCFromCage)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_ChallengeBase)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_ChallengeEndless)
PLATFORM_CLASS(UI_Com_MapLogic_FightConditionDetail_ChallengePush)

namespace {

std::string RedOrGreen(bool bRed, const std::string& kText) {
  return bRed ? UI_Text::Red(kText) : UI_Text::Green(kText);
}

SpriteRef NPCIcon(int iUnitTypeID) {
  if (iUnitTypeID < 1) return UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", "char_Unknow");
  return UI_Helper::GetVecTypeIcon(VT_UNIT, iUnitTypeID);
}

}  // namespace

void UI_Com_MapLogic_FightConditionDetail_Time::_refreshUI() {
  const auto* kTime = _condition<LC_FightCondition_Time>();
  if (!kTime) return;
  const auto ulSeconds = static_cast<uint64_t>(kTime->LeftTime());
  const std::string kClock = UI_Helper::FormatTime(ulSeconds, /*showFormat*/ 0, /*showDay*/ false, /*showHour*/ false,
                                                   /*showMinus*/ true, /*showSec*/ true);
  m_kText_LeftTime->text = RedOrGreen(kTime->m_bFailWhenTimeZero, kClock);
}

void UI_Com_MapLogic_FightConditionDetail_KillAll::_refreshUI() {
  const auto* kKillAll = _condition<LC_FightCondition_KillAll>();
  if (!kKillAll) return;
  const bool bCounted = kKillAll->LeftKillCount() >= 0;
  m_kCondition_LeftKillCount->text = bCounted ? toText(kKillAll->LeftKillCount()) : "…";
}

void UI_Com_MapLogic_FightConditionDetail_DestroyEnemyBuilding::_refreshUI() {
  const auto* kDestroy = _condition<LC_FightCondition_DestroyEnemyBuilding>();
  if (!kDestroy) return;
  const int iTotal = kDestroy->EnemyBuilding_TotalCount(), iDestroyed = iTotal - kDestroy->EnemyBuilding_LeftCount();
  const bool bOpen = kDestroy->GetConditionStatus() != LC_FightConditionBase::CS_SUCCESS;
  m_kCondition_DestroyBuildingCount->text = RedOrGreen(bOpen, toText(iDestroyed)) + "/" + toText(iTotal);
}

void UI_Com_MapLogic_FightConditionDetail_GuardMyBuilding::_refreshUI() {
  const auto* kGuard = _condition<LC_FightCondition_GuardMyBuilding>();
  if (!kGuard) return;
  const int iLeft = kGuard->MyBuilding_LeftCount();
  m_kCondition_LeftBuildingCount->text =
    RedOrGreen(iLeft < 1, toText(iLeft)) + "/" + toText(kGuard->MyBuilding_TotalCount());
}

void UI_Com_MapLogic_FightConditionDetail_EnemyWave::_refreshUI() {
  const auto* kWaves = _condition<LC_FightCondition_EnemyWave>();
  if (!kWaves) return;
  const int iTotal = kWaves->TotalWaveCount(), iWave = std::min(kWaves->CurrentWaveCount(), iTotal);
  const char* kColor = kWaves->m_bFailWhenFinish ? "<color=red>" : "<color=#44ff44ff>";
  m_kText_Wave->text = kColor + toText(iWave) + "</color>/" + toText(iTotal);
}

void UI_Com_MapLogic_FightConditionDetail_EscortNPCToPortal::_refreshUI() {
  const auto* kEscort = _condition<LC_FightCondition_EscortNPCToPortal>();
  if (!kEscort) return;
  m_kImage_NPCIcon->sprite = NPCIcon(kEscort->EscortNPCUnitTypeID());
  m_kText->text = UI_Text::OutOf(kEscort->EscortSuccessCount(), kEscort->EscortSuccessTotalCount()) +
                  "<color=yellow>(" + toText(kEscort->NPCLeftCount()) + ")</color>";
}

void UI_Com_MapLogic_FightConditionDetail_EscortNPCToPortal::OnBtn_Select() {
  if (auto* kTroop = LoadedScreen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP)) kTroop->LeaveSelection();
  const auto* kEscort = _condition<LC_FightCondition_EscortNPCToPortal>();
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  if (!kEscort || !kSelector) return;
  kSelector->ClearSelectUnits();
  for (LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    const bool bOwnPeople =
      kUnit->FactionType() == LC_Helper::FT_FRIEND_LOCAL && kUnit->TagType() == LC_Helper::UTT_UNIT_FUNC;
    if (bOwnPeople && !kUnit->Dead() && kUnit->m_iUnitTypeID == kEscort->EscortNPCUnitTypeID())
      kSelector->AddSelectUnit(kUnit);
  }
  if (!kSelector->HaveSelectUnit()) return;
  kSelector->FocusSelectionCenter();
  kSelector->UpdateSelectionStatics();
}

void UI_Com_MapLogic_FightConditionDetail_RescueNPCFromCage::_refreshUI() {
  const auto* kRescue = _condition<LC_FightCondition_RescueNPCFromCage>();
  if (!kRescue) return;
  m_kImage_NPCIcon->sprite = NPCIcon(kRescue->RescueNPCUnitTypeID());
  m_kText->text = UI_Text::OutOf(kRescue->RescueSuccessCount(), kRescue->RescueSuccessTotalCount());
}

void UI_Com_MapLogic_FightConditionDetail_ChallengeEndless::_refreshUI() {
  const auto* kEndless = _condition<LC_FightCondition_ChallengeEndless>();
  if (!kEndless) return;
  m_kCondition_KillScore->text = toText(kEndless->KilLScore());
  if (m_kCoinCount) m_kCoinCount->text = toText(kEndless->RewardChallengeCoinCount());
}
