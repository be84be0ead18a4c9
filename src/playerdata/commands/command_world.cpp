/*
 * Collects what world areas have produced, announces automatic fights against rebels, and changes
 * hero skills and the fight hero. The production and hero commands change the player's data in
 * place: an altered area entry is followed by a semaphore mark with its id, an altered skill by a
 * reload of its hero's configuration. The auto-fight commands change no data themselves and only
 * send events to the scene and the fight screen. Nothing here goes to a server.
 */
#include "playerdata/commands/logic_command.h"

#include "core/debug/debug.h"
#include "core/shared/semaphore.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "maps/logic/battle_names.h"
#include "maps/scenes/scene_manager.h"
#include "playerdata/commands/command_support.h"
#include "playerdata/messages/screen_calls.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"

using namespace Command;

namespace {

constexpr float CASH_HOLD_SECONDS = 5;  // until the flying rewards have reached the top bar

void MarkArea(int iWorldAreaID) {
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, iWorldAreaID);
}

void NotifySceneAndFightScreen(const LC_GameEvent& kEvent) {
  NotifyScene(kEvent);
  LC_ScreenCalls::Instance().NotifyGameEvent(UI_SYSTEM_FIGHTCONFIRM, kEvent, false);
}

// Cancel and accept differ only in the event they send. Both need the main map on screen, which is
// logged as an error if it fails, and an automatic fight that is still pending, which is not.
void EndAutoFight(LC_GameEvent::GameEventType eEvent) {
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  if (!kScenes || kScenes->GetCurrentShowSceneMapLogicType() != LC_Helper::MT_MAINMAP)
    return platform::logMessage(platform::LogKind::error, "MapLogic Error");
  if (!kScenes->IsAutoFightPending() || !IsStandAlone()) return;
  NotifySceneAndFightScreen(LC_GameEvent(eEvent));
}

// A set kSkill implies a set kHero, because the skill is looked up through the hero; callers
// therefore test only kSkill.
struct HeroSkill {
  LC_Asset_Hero::HeroEntry* kHero = nullptr;
  std::shared_ptr<LC_Asset_Hero::HeroSkillEntry> kSkill;  // none: nothing to change
};
HeroSkill FindHeroSkill(int iHeroTypeID, int iHeroSkillTypeID) {
  HeroSkill kFound{Player().m_kAsset_Hero.GetHeroEntry(iHeroTypeID), nullptr};
  if (!kFound.kHero) {
    GS_Debug::LogError("Can't find hero entry");
    return kFound;
  }
  kFound.kSkill = kFound.kHero->GetHeroSkillEntry(iHeroSkillTypeID);
  if (!kFound.kSkill) GS_Debug::LogError("Can't find hero skill entry");
  return kFound;
}

}  // namespace

void LC_LogicCommand::Command_RecvWorldAreaAutoProductAll() {
  std::vector<int> kAreas;
  // The ids are copied out first, so that the changes and events of each collection don't run
  // inside the loop over the area map. Rebel areas are left out.
  for (const auto& [iAreaID, kArea] : Player().m_kAsset_WorldArea.GetDataEntries())
    if (!kArea->m_bIsRebel) kAreas.push_back(iAreaID);
  for (int iAreaID : kAreas) Command_RecvWorldAreaAutoProduct(iAreaID);
}

void LC_LogicCommand::Command_RecvWorldAreaAutoProduct(int iWorldAreaID) {
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID);
  const uint64_t ulNow = Player().m_kAsset_WorldArea.m_ulWorldTotalTime;
  if (!kArea || kArea->m_ulLastAutoProductWorldTime > ulNow || !IsStandAlone()) return;
  // This comes before the product is worked out, so it happens even when too little is ready to
  // collect.
  LC_Helper::PopNotify(LC_Asset_Notify::NT_AUTOPRODUCT_FULL, iWorldAreaID);
  const auto* kRow = Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iWorldAreaID);
  if (!kRow) return;

  const ContentList kProducts = LC_Helper::ParseOptionalContents(kRow->_kAutoProduct_ContentList);
  if (kProducts.empty()) return;
  // An index outside the list falls back to the first product: with three products, 0 to 2 are
  // valid and 3 becomes 0. The correction is kept even if nothing is collected afterwards.
  if (kArea->m_iAutoProductContentIndex < 0 ||
      kArea->m_iAutoProductContentIndex >= static_cast<int>(kProducts.size())) {
    kArea->m_iAutoProductContentIndex = 0;
    MarkArea(iWorldAreaID);
  }
  const ContentVector kProduct = kProducts[kArea->m_iAutoProductContentIndex];
  const int iCount = LC_Helper::ComputeAutoProductCount(iWorldAreaID, kProduct);
  if (iCount < 1) return;  // the hours go on adding up
  // The count is computed from the product as configured and only then written into it, so the
  // reward and the event below carry the same amount.
  kProduct->set_w(iCount);
  LC_Helper::RewardVec4(kProduct);
  // Hours and time are reset only once the reward has been given; without the reset the same hours
  // would be paid again.
  kArea->m_iAutoProductHour = 0;
  kArea->m_ulLastAutoProductWorldTime = ulNow;
  MarkArea(iWorldAreaID);

  LC_GameEvent kEvent(LC_GameEvent::ET_RECV_WORLD_AREA_AUTOPRODUCT);
  kEvent.VariableMap().SetInt(SceneKey::WORLD_AREA_ID, iWorldAreaID);
  kEvent.VariableMap().SetVec4Int("Content", kProduct);
  NotifyScene(kEvent);
  LC_ScreenCalls::Instance().HoldTopBarCash(CASH_HOLD_SECONDS);
}

void LC_LogicCommand::Command_SelectWorldAreaAutoProductContent(int iWorldAreaID, int iContentIndex) {
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID);
  if (!kArea) return;
  PlayEffectSound("UE_Research_CashSet", 3);
  if (!IsStandAlone()) return;
  // The collection must come before the switch, so that finished work is paid in the old product.
  // If less than one unit was ready, the hours stay and count towards the new one. The new index
  // is not checked here; the next collection corrects one that is out of range.
  Command_RecvWorldAreaAutoProduct(iWorldAreaID);
  kArea->m_iAutoProductContentIndex = iContentIndex;
  MarkArea(iWorldAreaID);
}

void LC_LogicCommand::Command_RebelWordArea_AutoFight_Begin(int iWorldAreaID) {
  const auto kArea = Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID);
  if (!kArea || !kArea->m_bIsRebel) return;
  const int iDifficultID = kArea->m_iRebelDifficultConfigID;
  // The difficulty id goes into the event, so it must exist in the table before anyone is told to
  // start.
  if (!Tables().m_kCSVRebelDifficultConfig.ContainsID(iDifficultID))
    return GS_Debug::LogError("can't find rebel difficult config ", iDifficultID);
  if (!IsStandAlone()) return;
  LC_GameEvent kEvent(LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_BEGIN);
  kEvent.VariableMap().SetInt(SceneKey::WORLD_AREA_ID, iWorldAreaID);
  kEvent.VariableMap().SetInt(EventKey::REBEL_DIFFICULTY, iDifficultID);
  NotifySceneAndFightScreen(kEvent);
}

void LC_LogicCommand::Command_RebelWordArea_AutoFight_Cancel() {
  EndAutoFight(LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_CANCEL);
}

void LC_LogicCommand::Command_RebelWordArea_AutoFight_Accept() {
  EndAutoFight(LC_GameEvent::ET_WORLD_AREA_AUTOFIGHT_ACCEPT);
}

void LC_LogicCommand::Command_HeroSkillLevelUp(int iHeroTypeID, int iHeroSkillTypeID, int iSkillLevel) {
  const auto [kHero, kSkill] = FindHeroSkill(iHeroTypeID, iHeroSkillTypeID);
  // The caller names the level it wants, and only the next one is accepted: at level 3 only 4
  // passes, so repeating the same request cannot raise the skill twice.
  if (!kSkill || kSkill->m_iSkillLevel >= LC_Helper::HERO_MAX_LEVEL || iSkillLevel != kSkill->m_iSkillLevel + 1) return;
  const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(iHeroSkillTypeID, iSkillLevel);
  // The magic force must cover what the hero already uses plus this level's cost: with 10 in total
  // and 7 used, a cost of 3 passes and 4 is refused.
  if (!kRow || Player().m_kAsset_WorldArea.WorldMagicForce() < kHero->m_iUsedMagicForce + kRow->_iLevelUpCost) return;
  if (!IsStandAlone()) return;
  ++kSkill->m_iSkillLevel;
  // The reload has to follow the level change, or it would work from the old level.
  Player().m_kAsset_Hero.ReloadHeroConfig(iHeroTypeID);
  PlayEffectSound("UE_Capacity_LevelUp", 1);
}

void LC_LogicCommand::Command_HeroSkillLevelReset(int iHeroTypeID, int iHeroSkillTypeID) {
  const auto [kHero, kSkill] = FindHeroSkill(iHeroTypeID, iHeroSkillTypeID);
  if (!kSkill || !IsStandAlone()) return;
  // A reset goes back to level 1, not 0, so the next level-up must ask for 2.
  kSkill->m_iSkillLevel = 1;
  Player().m_kAsset_Hero.ReloadHeroConfig(iHeroTypeID);
}

void LC_LogicCommand::Command_ChangeFightHero(int iHeroTypeID) {
  LC_Asset_Hero& kHeroes = Player().m_kAsset_Hero;
  // Choosing the hero who already fights ends here, without a write or a sound.
  if (iHeroTypeID == kHeroes.FightHeroTypeID() || !kHeroes.HaveHero(iHeroTypeID) || !IsStandAlone()) return;
  kHeroes.SetFightHeroTypeID(iHeroTypeID);
  PlayEffectSound("UE_ChangeFightHero", 1);
}
