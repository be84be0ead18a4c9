// The hero screen, played with the finger.
#include "harness/map_screens.h"

#include "core/tables/cell_text.h"
#include "harness/tables.h"
#include "playerdata/commands/logic_command.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/shell/message.h"
#include "ui/meta/hero/hero_screen.h"
#include "ui/meta/hero/leading_hero.h"

using Slot = UI_Com_Hero_HeroSkillLevelSlot;

namespace {

// Plays the hero screen with the finger and compares its widgets with the player data behind them.
// The fixture writes its own EXP thresholds and skill costs into the tables, so the expected
// numbers can be worked out by hand. train sets magic force, EXP and skill level in the player
// data, and open fetches the two pages. slots and ring read those pages, so open has to come
// before them, while train may come on either side of it.
constexpr int MAGISTRA = 10001, BROTHER = 10002;

int FirstSkillOf(int iHero) {
  // front() needs at least one entry, so this is not for a hero whose skill list is empty.
  return UT_Helper::ParseIntList(Tables().m_kCSVHeroConfig.GetEntryPtr(iHero)->_kSkillTypeIDs).front();
}

struct Hero : testing::Test {
  MapScreenRun game;
  LC_AssetManager& player = MapScreenRun::player();
  UI_Page_Hero_HeroDetail* hero = nullptr;
  UI_Page_Hero_SkillDetail* skill = nullptr;

  Hero() {
    // The place in the list gives the level: 450 EXP passes 0, 100 and 300 but not 600, so the
    // hero is at level 3.
    editable(Tables().m_kCSVHeroConfig.GetEntryPtr(MAGISTRA))._kEXPConfig =
      "0|100|300|600|1000|1600|2500|4000|6500|10000";
    // Level 1 is free, level 2 costs 2, level 3 costs 4 and so on up to 18, which makes 90 for all
    // ten.
    for (int iLevel = 1; iLevel <= 10; ++iLevel)
      editable(FindHeroSkill(FirstSkillOf(MAGISTRA), iLevel))._iLevelUpCost = 2 * (iLevel - 1);
  }
  void open() {
    auto& kScreen = game.open<UI_Sys_Hero>(UI_SYSTEM_HERO);
    hero = kScreen.m_kPage_HeroDetail;
    skill = kScreen.m_kPage_SkillDetail;
  }
  void tap(UI_Node kWidget) {
    game.finger.tap(*kWidget.Get());
    game.wait(1.2f);
  }
  void train(uint32_t uiEXP, int iMagicForce, int iSkillLevel) {
    editable(Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(100001))._iGiveMagicForce = iMagicForce;
    // The entry is added only once, as train runs several times in one test; the recomputing below
    // then takes in the changed force.
    if (!player.m_kAsset_WorldArea.GetAreaEntry(100001)) player.m_kAsset_WorldArea.AddAreaEntry(100001);
    player.m_kAsset_WorldArea.RecomputeWorldStatus();
    auto& kHero = *player.m_kAsset_Hero.GetFightHeroEntry();
    kHero.SetHeroEXP(uiEXP);
    // The fighting hero has to be MAGISTRA here, since her skill is looked up in its entry.
    kHero.GetHeroSkillEntry(FirstSkillOf(MAGISTRA))->m_iSkillLevel = iSkillLevel;
    player.m_kAsset_Hero.ReloadHeroConfig(MAGISTRA);
  }
  std::string slots() const {  // reached, can be bought, too dear, locked
    std::string kStates;
    // The state serves as an index, so the order of the signs must follow the state values 1 to 4.
    for (const auto& kSlot : skill->m_kComs_HeroSkillLevelSlot) kStates += "?*+$-"[kSlot->State()];
    return kStates;
  }
  static size_t heroes() { return static_cast<size_t>(Tables().m_kCSVHeroConfig.Count()); }
  std::vector<UI_Com_Hero_HeroSelectorEntry*> ring() const {
    return hero->object().findBelow<UI_Com_Hero_HeroSelectorEntry>();
  }
};

TEST_F(Hero, TheNextLevelNeedsTheHerosLevelAndFreeMagicForce) {
  open();
  const struct {
    uint32_t uiEXP;
    int iMagicForce, iSkillLevel;
    // At skill level 2, 2 points are spent and level 3 costs 4: a force of 6 leaves just enough, 5
    // leaves only 3. With 100 EXP the hero is at level 2, so level 3 stays locked.
    const char* kSlots;
  } kCases[] = {{450, 10, 2, "**+-------"}, {450, 6, 2, "**+-------"},     {450, 5, 2, "**$-------"},
                {100, 10, 2, "**--------"}, {10000, 90, 10, "**********"}, {10000, 90, 1, "*+--------"}};
  for (const auto& [uiEXP, iMagicForce, iSkillLevel, kSlots] : kCases) {
    train(uiEXP, iMagicForce, iSkillLevel);
    skill->SetData(FirstSkillOf(MAGISTRA));
    EXPECT_EQ(slots(), kSlots) << uiEXP << " " << iMagicForce;
  }
}

TEST_F(Hero, ALevelIsBoughtInItsBubbleAndAResetFreesItsForce) {
  train(450, 10, 2);
  open();
  EXPECT_EQ(hero->m_kEmblem->m_kText_Level->text, "Lv.3");
  // 450 of 600, counted from zero and not from the 300 where level 3 began.
  EXPECT_FLOAT_EQ(hero->m_kImageFill_HeroEXP->fill, 0.75f);
  EXPECT_EQ(hero->m_kText_WorldMagicForce->text, "8/10");

  // Slots count from 0, so this is level 4, which a level 3 hero cannot buy: the bubble opens
  // without its button.
  tap(skill->m_kComs_HeroSkillLevelSlot[3]);
  auto* kBubble = findFirst<UI_Com_Tooltip_HeroSkillLevelUp>();
  ASSERT_TRUE(kBubble);
  EXPECT_FALSE(kBubble->m_kBtn_SkillLevelUp->live());
  EXPECT_THAT(kBubble->m_kText_SkillLevelDescript->text, testing::HasSubstr(".\n"));
  tap(hero->m_kNode_WorldMagicForce);

  tap(skill->m_kComs_HeroSkillLevelSlot[2]);
  game.doubleTap(Finger::middleOf(findFirst<UI_Com_Tooltip_HeroSkillLevelUp>()->m_kBtn_SkillLevelUp->object()));
  game.wait(1);
  EXPECT_EQ(slots(), "***-------");
  // Level 3 took 4 of the 8 free points, once, in spite of the double tap.
  EXPECT_EQ(hero->m_kText_WorldMagicForce->text, "4/10");
  EXPECT_TRUE(skill->m_kComs_HeroSkillLevelLine[1]->m_kImage_LineFill->live());
  EXPECT_FALSE(skill->m_kComs_HeroSkillLevelLine[2]->m_kImage_LineFill->live());

  tap(game.below(skill->object(), "Btn_Reset"));
  tap(game.screen<UI_Sys_Message>(UI_SYSTEM_MESSAGE)->m_kCom_DialogEntry->m_kBtn_Confirm);
  // Level 1 costs nothing, so a reset to it frees all 10 points.
  EXPECT_EQ(slots(), "*+--------");
  EXPECT_EQ(hero->m_kText_WorldMagicForce->text, "10/10");
}

TEST_F(Hero, NewMagicForceIsNewsUntilTheScreenOpens) {
  const auto IsNews = [&] { return player.m_kAsset_Notify.HaveNotify({LC_Asset_Notify::NT_WORLD_MAGIC_FORCE}); };
  EXPECT_FALSE(IsNews());
  player.m_kAsset_WorldArea.AddAreaEntry(100001);
  EXPECT_TRUE(IsNews());
  open();
  EXPECT_FALSE(IsNews());
}

TEST_F(Hero, AnotherHeroIsPickedFromTheRing) {
  open();
  tap(hero->m_kEmblem);
  ASSERT_EQ(ring().size(), heroes());
  tap(ring()[1]);
  EXPECT_EQ(LeadingHero::TypeID(), BROTHER);
  EXPECT_EQ(hero->m_kEmblem->m_kText_Name->text, Tables().m_kCSVHeroConfig.GetEntryPtr(BROTHER)->_kName);
  EXPECT_EQ(skill->m_kText_SkillBaseDescript->text, FindHeroSkill(FirstSkillOf(BROTHER), 0)->_kDescript);
  EXPECT_TRUE(hero->m_kAvatar->GetVisibleData());
  EXPECT_TRUE(ring().empty());
}

TEST_F(Hero, AHeroWhoIsNotOwnedIsASilhouetteAndOneWithoutSkillsHasNoPage) {
  // Emptied and refilled with MAGISTRA alone, so that the second hero in the ring is not owned.
  player.m_kAsset_Hero.ReUse();
  player.m_kAsset_Hero.AddHero(MAGISTRA);
  editable(Tables().m_kCSVHeroConfig.GetEntryPtr(MAGISTRA))._kSkillTypeIDs = "xx";
  open();
  EXPECT_FALSE(skill->m_kUINode->on());
  tap(hero->m_kEmblem);
  EXPECT_EQ(ring().at(1)->m_kEmblem->m_kText_Level->text, "???");
  tap(ring()[1]);
  EXPECT_EQ(ring().size(), heroes()) << "it takes no tap";
  // A tap beside the ring closes it without a choice.
  game.finger.tap({1200, 100});
  game.wait(1);
  EXPECT_TRUE(ring().empty());
}

}  // namespace
