// The one gate through which the interface changes the player's data. A command takes plain ids and values and returns
// nothing: it checks the request, and then applies it here or, in a game with a server, sends it there. Only login,
// troop and recruiting work with a server; all others stop at their mode check.
//
// A command whose conditions are not met does nothing, without a word. Screens learn the outcome from change counters,
// game events and messages.
#pragma once

#include "core/shared/contents.h"

#include <boost/describe.hpp>
#include <memory>
#include <utility>
#include <vector>

class LC_LogicCommand {
public:
  using UnitCounts = std::vector<std::pair<int, int>>;  // unit type and count

  static void Command_LoginAccount();
  static void Command_AddUnitToTroop(int iTroopGridIndexX, int iTroopGridIndexY, int iUnitTypeID);
  static void Command_RemoveUnitFromTroop(int iUnitTypeID);
  static void Command_RecruitOneUnit_InRest(int iUnitTypeID);
  static void Command_RecruitOneUnit_InFight(int iUnitTypeID);
  static void Command_RecruitOnUnit_InCure(int iUnitTypeID);
  static void Command_RecruitAllUnits_InRest();
  static void Command_RecruitUnits(const UnitCounts& kUnits);

  static void Command_ResearchUnitFormula(int iUnitFormulaID, const std::vector<int>& kMidNodeSetList);
  static void Command_EvolveUnitFormula(int iEvolveFormulaID);
  static void Command_DecompositeItem(int iItemTypeID, int iDecompositeCount);
  static void Command_EvolveItem(int iItemTypeID);
  static void Command_CompositeItem(int iItemTypeID, const ContentList& kCompositeCost);  // 0: an experiment
  static void Command_EatItemToUnit(int iUnitTypeID, int iItemTypeID);

  static void Command_Market_BuyCash(int iCashType);
  static void Command_Market_SellCash(int iCashType);
  static void Command_MiniGame_SacrificeUnit(int iUnitTypeID);
  static void Command_MiniGame_Dice(int iBowlIndex);
  static void Command_MiniGame_SlotMachine();
  static void Command_RecvAdvertisementAward();

  static void Command_RecvWorldAreaAutoProductAll();
  static void Command_RecvWorldAreaAutoProduct(int iWorldAreaID);
  static void Command_SelectWorldAreaAutoProductContent(int iWorldAreaID, int iContentIndex);
  static void Command_RebelWordArea_AutoFight_Begin(int iWorldAreaID);
  static void Command_RebelWordArea_AutoFight_Cancel();
  static void Command_RebelWordArea_AutoFight_Accept();
  static void Command_HeroSkillLevelUp(int iHeroTypeID, int iHeroSkillTypeID, int iSkillLevel);
  static void Command_HeroSkillLevelReset(int iHeroTypeID, int iHeroSkillTypeID);
  static void Command_ChangeFightHero(int iHeroTypeID);

  static void Command_RefreshChallenge_ShopContentList();
  static void Command_BuyChallenge_ShopContent(int iIndex);
  static void Command_EnterChallenge_Endles();
  static void Command_RecordChallengePush_NewLevel(int iLevel);
  static void Command_EnterChallenge_Push();
  static void Command_SetChallengeEndless_FightUnitTypeID(int iIndex, int iUnitTypeID);
  static void Command_SetChallengePush_FightUnitTypeID(int iIndex, int iUnitTypeID);
  static void Command_ReceiveAchivementReward(int iAchivementID);

  BOOST_DESCRIBE_CLASS(LC_LogicCommand, (),
                       (Command_LoginAccount, Command_AddUnitToTroop, Command_RemoveUnitFromTroop,
                        Command_RecruitOneUnit_InRest, Command_RecruitOneUnit_InFight, Command_RecruitOnUnit_InCure,
                        Command_RecruitAllUnits_InRest, Command_ResearchUnitFormula, Command_EvolveUnitFormula,
                        Command_DecompositeItem, Command_EvolveItem, Command_CompositeItem, Command_EatItemToUnit,
                        Command_Market_BuyCash, Command_Market_SellCash, Command_MiniGame_SacrificeUnit,
                        Command_MiniGame_Dice, Command_MiniGame_SlotMachine, Command_RecvAdvertisementAward,
                        Command_RecvWorldAreaAutoProductAll, Command_RecvWorldAreaAutoProduct,
                        Command_SelectWorldAreaAutoProductContent, Command_RebelWordArea_AutoFight_Begin,
                        Command_RebelWordArea_AutoFight_Cancel, Command_RebelWordArea_AutoFight_Accept,
                        Command_HeroSkillLevelUp, Command_HeroSkillLevelReset, Command_ChangeFightHero,
                        Command_RefreshChallenge_ShopContentList, Command_BuyChallenge_ShopContent,
                        Command_EnterChallenge_Endles, Command_RecordChallengePush_NewLevel,
                        Command_EnterChallenge_Push, Command_SetChallengeEndless_FightUnitTypeID,
                        Command_SetChallengePush_FightUnitTypeID, Command_ReceiveAchivementReward),
                       (), ())
};
