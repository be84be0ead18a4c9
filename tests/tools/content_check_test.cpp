// The check of all content, tried on the game's own with faults put in.
#include "tools/content_check/content_check.h"

#include "harness/folders.h"
#include "harness/test_run.h"
#include "platform/ground/system/files.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Fault {
  std::string file, sound, broken;
};

// What the check says of the package with these faults; "here" stands for the line of the fault. The test expects every
// error, and compares them.
std::vector<std::string> FaultsOf(const std::vector<Fault>& kFaults) {
  TestSetup kSetup{.wholeGame = true};
  std::vector<std::pair<std::string, std::string>> kPlaces;
  for (const auto& [kFile, kSound, kBroken] : kFaults) {
    std::string& kText = kSetup.files[kFile];
    if (kText.empty()) kText = platform::readText(buildFolder() / "package" / kFile).value();
    const size_t iAt = kText.find(kSound);
    if (iAt == kText.npos) throw std::runtime_error(kFile + " has no " + kSound);
    const auto iLine = 1 + std::count(kText.begin(), kText.begin() + static_cast<std::ptrdiff_t>(iAt), '\n');
    kPlaces.emplace_back(kFile + ":" + std::to_string(iLine) + ":", kFile + ":here:");
    kText.replace(iAt, kSound.size(), kBroken);
  }
  TestRun run(kSetup);
  run.expectError("");
  const int iFaults = CheckContent(sourceFolder() / "content/tables");
  std::vector<std::string> kErrors = run.errors();
  EXPECT_EQ(iFaults, std::ssize(kErrors));
  for (std::string& kError : kErrors)
    for (const auto& [kPlace, kHere] : kPlaces)
      if (kError.starts_with(kPlace)) kError.replace(0, kPlace.size(), kHere);
  return kErrors;
}

TEST(ContentCheck, TellsADamagedFileOnceAndGoesNoFurther) {
  EXPECT_THAT(FaultsOf({{"Units/Creature.xml", "</LC_Actor_Unit>", "</LC_Actor>"},
                        {"LuaScript/Story_100004.lua", "destroy =", "destroy = ="},
                        {"Units/Unit_111001.xml", "Units/Creature", "Units/Nobody"}}),
              ElementsAre("Units/Creature.xml: line 10: Start-end tags mismatch",
                          testing::StartsWith("LuaScript/Story_100004.lua:here: ")));
}

TEST(ContentCheck, TellsOnceWhatIsMisspeltOrMissing) {
  EXPECT_THAT(
    FaultsOf({{"Units/Creature.xml", "walkSpeed=", "walkSped="},
              {"Units/Skills/Bolt.xml", "20010305 ", "20019999 "},
              {"Units/Unit_111002.xml", "<copy of=\"Units/Skills/Sling\"/>",
               "<copy of=\"Units/Skills/Sling\"><LC_Skill_Range_LockTarget m_eStateType=\"ST_SKILL_MANUL_1\"/></copy>"},
              {"Scenes/Scene_Area_Vault.xml", "VisibleUnitTypeID=\"202001\"", "VisibleUnitTypeID=\"202009\""},
              {"Scenes/Scene_Area_Wharf.xml", "Story_100005.lua", "Story_10005.lua"},
              {"Scenes/Scene_Area_Mine.xml", "Picket Diggers", "Diggers"},
              {"LuaScript/Story_100002.lua", "destroy =", "destory ="},
              {"LuaScript/Story_100004.lua", "\"EastTower\"", "\"EastTowr\""},
              {"LuaScript/Rebel.lua", "guard =", "gard ="},
              {"Talk/Talk_21.xml", "ID=\"21\"", "ID=\"12\""}}),
    ElementsAre(
      "Units/Creature.xml:here: Walker.walkSped: unknown field",
      "Units/Unit_111002.xml:here: LC_Skill_Range_LockTarget.m_eStateType: ST_SKILL_MANUL_1 is aimed at a place, and this "
      "class of skill at a unit",
      "Units/Skills/Bolt.xml:4: LC_Skill_Range_LockTarget.m_kConfig_TimeKeyList: 20019999 is no row of "
      "SkillEffectConfig.csv",
      "LuaScript/Rebel.lua:here: \"gard\" is no part of a plan: Battle.lua tells them all",
      "Scenes/Scene_Area_Mine.xml:5: LC_MapLogic_Story.m_kMFOArray: lacks Picket",
      "LuaScript/Story_100002.lua:here: \"destory\" is no part of a plan: Battle.lua tells them all",
      "LuaScript/Story_100004.lua:here: \"EastTowr\" is no map object that the battle lists",
      "Scenes/Scene_Area_Vault.xml:here: LC_MFOFunction_Visible_FixUnit.m_iConfig_VisibleUnitTypeID: 202009 is no unit "
      "of UnitConfig.csv",
      "Scenes/Scene_Area_Wharf.xml:here: LA_LuaComponent.m_kLuaFileName: there is no LuaScript/Story_10005.lua",
      "Talk/Talk_21.xml:2: a section is missing, or the ID is not that of the file's name"));
}

TEST(ContentCheck, TellsWhatWouldKeepABattleFromBeingWonOrWinItAtOnce) {
  EXPECT_THAT(
    FaultsOf({{"Scenes/Scene_Area_Wharf.xml", "m_kEvent=\"SetOut\"", "m_kEvent=\"SetOff\""},
              {"Scenes/Scene_Area_Bazaar.xml", "\"#rescue #limit", "\"#limit"},
              {"Maps/Field/Start.xml", "RallyPoints_2", "RallyPoints_7"},
              {"Scenes/Scene_Area_Citadel.xml", "\"Seals\" m_iConfig", "\"Sels\" m_iConfig"},
              {"Scenes/Scene_Area_Falls.xml", "#spawn #tell #loot", "#spawn #loot"},
              {"Scenes/Scene_Area_Ruins.xml", "m_kFightConditions=\"#guard", "m_kFightConditions=\"#gard"},
              {"Scenes/Scene_Area_Vault.xml", "m_kFightConditions=\"#destroy #limit\"", ""},
              {"Scenes/Scene_Area_Steppe.xml", "m_kFightActions=\"Start #lure\"", "m_kFightActions=\"#lure\""},
              {"LuaScript/Story_100002.lua", "destroy = {", "awaits = {"}}),
    ElementsAre(
      "Maps/Field/Start.xml:3: LC_FightAction_SpawnMyTroop_Default.m_kPlayerTroopRallyPoints: there is no "
      "\"m_kPlayerTroopRallyPoints_2\", so those after it are not read",
      "Scenes/Scene_Area_Bazaar.xml:5: \"LC_MapLogic_Story\" of Story lists no main target in m_kFightConditions that "
      "has to be met: it would be won at once",
      "Scenes/Scene_Area_Citadel.xml:here: \"Sels\" is no counter that the battle's script sets",
      "Scenes/Scene_Area_Falls.xml:here: LC_MFO_Single.m_akAllFunctionList: lacks the LC_MFOFunction_SendEvent",
      "Scenes/Scene_Area_Mine.xml:9: \"LC_FightCondition_DestroyEnemyBuilding\" waits for the part \"destroy\" of the "
      "script's plan",
      "Scenes/Scene_Area_Ruins.xml:5: LC_MapLogic_Story.m_kFightConditions: there is no component \"#gard\"",
      "Scenes/Scene_Area_Steppe.xml:5: \"LC_MapLogic_Story\" of Story lists no \"Start\" in m_kFightActions: no soldier "
      "would come",
      "Scenes/Scene_Area_Vault.xml:6: \"LC_MapLogic_Story\" of Story lists no main target in m_kFightConditions that has "
      "to be met: it would be won at once",
      "Scenes/Scene_Area_Wharf.xml:9: LC_MapLogic_Story.m_kConfig_MFOEventList: lacks \"SetOff\" of Apprentice"));
}

TEST(ContentCheck, TellsWhatWouldStandStillOnTheScreen) {
  EXPECT_THAT(
    FaultsOf({{"Models/Figure.xml", "Name=\"IDLE_2\" m_f", "Name=\"IDLE_9\" m_f"},
              {"Models/Figure.xml", "UE_FallDown", "UE_FellDown"},
              {"Models/Figure.xml", "Fx_Dust", "Fx_Dusk"},
              {"Projectiles/Projectile_Orb.xml", "\"UE_Burst_Magic", "\"UE_Burst_Majic"},
              {"Projectiles/Projectile_Pitch.xml", ">UE_Burst_Fire", ">UE_Burst_Fier"},
              {"Talk/Talk_22.xml", "event=\"RightSpeaks\"", "event=\"RightSpeeks\""},
              {"Talk/Talk_31.xml", "<line id=\"2\"", "<line id=\"1\""},
              {"Talk/Talk_32.xml", "<send id=\"1\"", "<send id=\"11\""},
              {"LuaScript/HeroSkill_1001.lua", "HeroSkill.waves", "HeroSkill.wave"},
              {"UI/UI_Com_AddResourceTip.xml", "<UI_Com_AddResourceTip", "<FadeGroup/><UI_Com_AddResourceTip"}}),
    testing::UnorderedElementsAre(
      "Models/Figure.xml:32: ClipPlayer.clips: lacks IDLE_9",
      "Models/Figure.xml:6: RD_Visible_Animator.m_kAnimationList_ActorState: there is no Sounds/Effects/UE_FellDown.ogg",
      "Models/Figure.xml:6: RD_Visible_Animator.m_kAnimationList_ActorState: there is no Effects/Fx_Dusk.xml",
      "Projectiles/Projectile_Orb.xml:here: LC_Projectile_TraceBomb.m_kExplosiveAudioResName: there is no "
      "Sounds/Effects/UE_Burst_Majic.ogg",
      "Projectiles/Projectile_Pitch.xml:here: LC_Projectile_ParabolaTrigger.m_kExplosiveAudioResNameList: there is no "
      "Sounds/Effects/UE_Burst_Fier.ogg",
      "Talk/Talk_22.xml:here: its state machine knows no event \"RightSpeeks\"",
      "Talk/Talk_31.xml:here: another line has this id", "Talk/Talk_32.xml:here: there is no line with this id",
      testing::StartsWith("LuaScript/HeroSkill_1001.lua:here: "),
      "UI/UI_Com_AddResourceTip.xml:here: FadeGroup.alpha: nothing fades without a WidgetRect on the same object"));
}

TEST(ContentCheck, TellsWhichTablesNobodyHasMadeAnew) {
  const std::string kAdvice = ": is out of date: the README tells how to make it anew";
  EXPECT_THAT(FaultsOf({{"Data/UnitAttributeConfig.xml", "level=\"20\" value=\"", "level=\"20\" value=\"1"}}),
              ElementsAre("UnitAttributeLevelUp.csv" + kAdvice));
}

}  // namespace
