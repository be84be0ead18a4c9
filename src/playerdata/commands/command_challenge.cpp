/*
 * Carries out the player's requests around challenges and achievement rewards: the challenge shop,
 * entering the two modes, their chosen units, the push record and claiming a reward. A handler
 * tests its conditions and IsStandAlone() before it writes to the player's data, so a refusal at
 * that point costs nothing. In the shop the currency goes first, then the stock changes and the
 * goods follow.
 */
#include "playerdata/commands/logic_command.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/semaphore.h"
#include "core/shared/shared_rules.h"
#include "core/shared/vectors.pb.h"
#include "maps/scenes/scene_manager.h"
#include "playerdata/commands/command_support.h"
#include "playerdata/rules/achivement_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"

using namespace Command;

void LC_LogicCommand::Command_RefreshChallenge_ShopContentList() {
  LC_Asset_Challenge& kChallenge = Player().m_kAsset_Challenge;
  // Worked out before the refresh count goes up, so this refresh is charged by the count of those
  // before it.
  const uint64_t ullPrice = LC_Helper::ComputeChallengeRefreshPrice();
  if (Player().m_kAsset_Cash.GetCash(CT_COIN) < ullPrice || !IsStandAlone()) return;
  Player().m_kAsset_Cash.ReduceCash(CT_COIN, ullPrice);
  ++kChallenge.m_iManulRefreshChallengeCount;
  kChallenge.StandAlone_RefreshChallengeShop();
  LC_Helper::PopNotify(LC_Asset_Notify::NT_CHALLENGE_SHOP);
}

void LC_LogicCommand::Command_BuyChallenge_ShopContent(int iIndex) {
  const ContentVector kOffer = Player().m_kAsset_Challenge.GetChallenge_ShopContent(iIndex);
  if (!kOffer || CountOf(kOffer) <= 0) return;
  const uint64_t ullPrice = LC_Helper::ComputeChallengeShopPrice(kOffer);
  if (Player().m_kAsset_Cash.GetCash(CT_CHALLENGE_COIN) < ullPrice || !IsStandAlone()) return;
  Player().m_kAsset_Cash.ReduceCash(CT_CHALLENGE_COIN, ullPrice);
  Player().m_kAsset_Challenge.ReduceChallenge_ShopContent(iIndex, 1);
  // One piece for each call: the stock falls by 1 and the reward has count 1, however many the
  // offer holds. Kind, type and z are taken over from the offer.
  LC_Helper::RewardVec4(UT_Helper::NewVec4Int(KindOf(kOffer), TypeOf(kOffer), kOffer->z(), 1));
  Report("BuyContentInChallengeShop", {{"ContentType", KindOf(kOffer)}, {"ContentSubType", TypeOf(kOffer)}});
}

void LC_LogicCommand::Command_EnterChallenge_Endles() {
  // The ticket is only looked at here; this handler opens the scene and leaves the number of
  // tickets alone.
  if (!IsStandAlone() || Player().m_kAsset_Challenge.m_iTicket_Endless <= 0) return;
  auto kScene = std::make_shared<LC_SceneManager::SceneInfo>();
  kScene->m_kSceneResName = "Scene_Challenge_Endless";
  if (LC_SceneManager* kScenes = LC_SceneManager::Instance()) kScenes->ShowScene(kScene);
}

void LC_LogicCommand::Command_RecordChallengePush_NewLevel(int iLevel) {
  // A level past the maximum is dropped, not cut down to it. The record only rises: with 7 stored,
  // 5 and 7 change nothing, and 8 is recorded if the maximum allows it.
  if (!IsStandAlone() || iLevel > LC_Helper::CHALLENGE_PUSH_MAX_LEVEL) return;
  LC_Asset_Challenge& kChallenge = Player().m_kAsset_Challenge;
  if (kChallenge.m_iChallengePush_MaxLevel < iLevel) kChallenge.RecordNewChallengePushLevel(iLevel);
}

void LC_LogicCommand::Command_EnterChallenge_Push() {
  LC_Asset_Challenge& kChallenge = Player().m_kAsset_Challenge;
  if (!IsStandAlone() || kChallenge.m_iTicket_Push < 1) return;
  // Has to come before the ticket is taken: a player who has reached the last level would
  // otherwise pay for an entry that is refused.
  if (kChallenge.m_iChallengePush_MaxLevel >= LC_Helper::CHALLENGE_PUSH_MAX_LEVEL) return;
  kChallenge.ReducePushTicket();
  // Unlike the endless mode, no scene is opened here; the semaphore is what tells others of the
  // entry.
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_CHALLENGE_ENTER_PUSH);
}

void LC_LogicCommand::Command_SetChallengeEndless_FightUnitTypeID(int iIndex, int iUnitTypeID) {
  LC_Asset_Challenge& kChallenge = Player().m_kAsset_Challenge;
  // Choosing the unit that already stands at this index writes nothing.
  if (kChallenge.GetChallengeEndless_FightUnitTypeID(iIndex) == iUnitTypeID || !IsStandAlone()) return;
  kChallenge.SetChallengeEndlss_FightUnitTypeID(iIndex, iUnitTypeID);
}

void LC_LogicCommand::Command_SetChallengePush_FightUnitTypeID(int iIndex, int iUnitTypeID) {
  LC_Asset_Challenge& kChallenge = Player().m_kAsset_Challenge;
  if (kChallenge.GetChallengePush_FightUnitTypeID(iIndex) == iUnitTypeID || !IsStandAlone()) return;
  kChallenge.SetChallengePush_FightUnitTypeID(iIndex, iUnitTypeID);
}

void LC_LogicCommand::Command_ReceiveAchivementReward(int iAchivementID) {
  const LC_Achivement_Base* kAchivement = LC_AchivementManager::Instance()->GetAchivement(iAchivementID);
  if (!kAchivement) return GS_Debug::LogError("Can't find achivement ", iAchivementID);
  if (kAchivement->GetStateType() != LC_Achivement_Base::ST_CAN_COMPLETE || !IsStandAlone()) return;
  // Completing may still fail after the state was checked; only a success is reported.
  if (!LC_AchivementManager::Instance()->StandAlone_CompleteAchivement(iAchivementID)) return;
  Report("CompleteArchivement", {{"AchivementID", iAchivementID}});
}
