#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/fog/fog_of_war.h"
#include "battle/units/input/unit_selector.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data_lookup.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "skill_field.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <cmath>
#include <set>

using namespace platform;
using enum LC_Asset_Hero::SkillState;

namespace {

constexpr int rainOfEmbers = 1001, balm = 1002, callingCircle = 1003, lens = 1004;
constexpr int quicksilverSleep = 2001, ironDraught = 2002, sentryTower = 2003, foolsGold = 2004;

struct HeroField : SkillField {
  using SkillField::SkillField;

  static std::vector<int> everySkill() {
    std::vector<int> types;
    for (const auto& row : Tables().m_kCSVHeroSkillConfig)
      if (row._iSkillLevel == 0) types.push_back(row._iSkillTypeID);
    return types;
  }

  // As in a game that began when heroes had these skills.
  static void teach(LC_Asset_Hero::HeroEntry& hero) {
    for (int type : everySkill()) {
      if (heroWith(type) != hero.m_iHeroTypeID || hero.m_kHeroSkillEntries.contains(type)) continue;
      auto& skill = *hero.m_kHeroSkillEntries.set(type, std::make_shared<LC_Asset_Hero::HeroSkillEntry>());
      skill.m_iSkillTypeID = type;
      skill.m_iSkillLevel = 1;
    }
  }
  static int heroWith(int type) { return 10000 + type / 1000; }

  // A new fight, under the hero who has this skill.
  LC_Asset_Hero::HeroSkillEntry& lead(int type, int level = 1) {
    LC_Asset_Hero& heroes = Player().m_kAsset_Hero;
    heroes.SetFightHeroTypeID(heroWith(type));
    teach(*heroes.GetFightHeroEntry());
    LC_Asset_Hero::HeroSkillEntry& skill = *heroes.GetFightHeroEntry()->GetHeroSkillEntry(type);
    skill.m_iSkillLevel = level;
    skill.m_fSkillLeftCD = 0;
    heroes.ReloadHeroConfig(heroWith(type));
    manager().StartMapLogic();
    return skill;
  }
  static void pick(LC_Asset_Hero::HeroSkillEntry& skill) {
    skill.SetCurrentSkillState(SS_WAIT_USE);
    LC_UnitSelector::Instance()->m_kHeroSkillEntry = {skill.m_iSkillTypeID, true};
  }
  void cast(LC_Asset_Hero::HeroSkillEntry& skill, Vec3 point) {
    pick(skill);
    UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR);
    wait(1);
    finger.tap(Finger::over(point));
    wait(0.5f);
  }
  static LC_HeroSkillManager& manager() { return *LC_HeroSkillManager::Instance(); }
  static CellValues settingsOf(int type, int level) {
    return CellValues(LC_DBHelper::Instance().GetHeroSkillConfigEntry(type, level)->_kSkillLevelConfig);
  }
  // What each of its waves does.
  static int powerOf(int type, int level, const char* value) {
    const auto* effect = Tables().m_kCSVSkillEffectConfig.GetEntryPtr(settingsOf(type, level).Int("Effect"));
    return CellValues(effect->_kEffectConfig).Int(value);
  }
  static float energy() { return manager().FightHeroMagicEnergy(); }
};

TEST(HeroSkills, eachIsCastByATapAtItsLowestAndHighestLevel) {
  HeroField field({.show = Show::Offscreen, .fog = true});
  field.aimCamera({}, 40);
  for (const int level : {1, 10})
    for (int type : HeroField::everySkill()) {
      SCOPED_TRACE(std::to_string(type) + " at level " + std::to_string(level));
      CellValues settings = HeroField::settingsOf(type, level);
      const int count = settings.Int("Count");
      const float time = settings.Float("Time");
      field.units().DestroyAllUnit();
      LC_Actor_Unit& comrade = field.still(militia, friends, {-1, 0, 0}, 50000);
      LC_Actor_Unit& foe = field.still(militia, foes, {1, 0, 0}, 50000);
      LC_Actor_Unit& farFoe = field.still(militia, foes, {2.2f, 0, 0});
      field.settle();
      comrade.SetHP(10);
      const Vec3 mist{5, 0, 1.5f};
      field.cast(field.lead(type, level), type == lens ? mist : Vec3{});
      EXPECT_LT(field.energy(), 100);
      EXPECT_EQ(field.shown("Fx_HeroCast") > 0, type != lens);
      if (level == 10) field.look("hero_skill_" + std::to_string(type));

      const auto lasts = [&](const std::function<bool()>& holds) {
        field.wait(time - 1);
        EXPECT_TRUE(holds());
        EXPECT_TRUE(field.within(2, [&] { return !holds(); }));
      };
      switch (type) {
        case rainOfEmbers:
          field.wait(4);
          EXPECT_EQ(foe.HP(),
                    foe.GetUnitAttribute(UAT_MAX_HP) - count * HeroField::powerOf(type, level, "DamageValue"));
          EXPECT_EQ(field.isHurt(farFoe), level == 10);
          EXPECT_EQ(comrade.HP(), 10);
          break;
        case balm:
          field.wait(4);
          EXPECT_EQ(comrade.HP(), 10 + count * HeroField::powerOf(type, level, "RecoverHP"));
          break;
        case callingCircle:
        case sentryTower: {
          EXPECT_EQ(field.alive(LC_Helper::FGT_FRIEND), 1 + count);
          const LC_Actor_Unit& called = *field.everybody().back();
          EXPECT_EQ(called.m_iUnitTypeID, settings.Int("UnitTypeID"));
          EXPECT_EQ(called.LifeTime(), time);
          EXPECT_EQ(called.HP() > 300, level == 10);
          EXPECT_TRUE(field.within(10, [&] { return field.isHurt(foe) || field.isHurt(farFoe); }));
          break;
        }
        case lens: lasts([&] { return FogOfWar::IsPositionRevealedByFaction(mist, FogOfWar::PLAYER_FACTION); }); break;
        case quicksilverSleep: lasts([&] { return foe.HaveSkillBuffFlag(LC_SkillHelper::SBF_SLEEP); }); break;
        case ironDraught:
          lasts([&, buff = settings.Int("Buff")] { return comrade.GetBuff(buff) && !foe.GetBuff(buff); });
          break;
        case foolsGold: lasts([&] { return foe.HaveSkillBuffFlag(LC_SkillHelper::SBF_CHAOS); }); break;
      }
      field.wait(3);
    }
}

TEST(HeroSkills, costEnergyThatComesBackAndCoolDownHoweverSlowTheFrames) {
  for (const float frame : {1 / 45.0f, 1 / 12.0f, 0.25f}) {
    SCOPED_TRACE(frame);
    HeroField field;
    constexpr int cost = 15;
    auto& row = editable(LC_DBHelper::Instance().GetHeroSkillConfigEntry(rainOfEmbers, 1));
    row._iCostMagic = cost;
    row._iCD = 20;
    auto& embers = field.lead(rainOfEmbers);
    EXPECT_FALSE(field.manager().UseSkill(rainOfEmbers, {})) << "it was not picked";
    field.pick(embers);
    ASSERT_TRUE(field.manager().UseSkill(rainOfEmbers, {}));
    EXPECT_EQ(field.energy(), 100 - cost);

    const auto pass = [&](float seconds) { field.frames(static_cast<int>(std::lround(seconds / frame)), frame); };
    pass(19.5f);
    EXPECT_EQ(embers.CurrentSkillState(), SS_INCD);
    pass(1);
    EXPECT_EQ(embers.CurrentSkillState(), SS_IDLE);
    pass(static_cast<float>(2 * cost) - 21);
    EXPECT_LT(field.energy(), 100);
    pass(1);
    EXPECT_EQ(field.energy(), 100);

    // A pick ends with the aim; a want of energy outranks the cooldown.
    field.pick(embers);
    pass(0.5f);
    EXPECT_EQ(embers.CurrentSkillState(), SS_WAIT_USE);
    LC_UnitSelector::Instance()->m_kHeroSkillEntry.ReUse();
    pass(0.5f);
    EXPECT_EQ(embers.CurrentSkillState(), SS_IDLE);
    embers.m_iConfig_SkillCostMagic = 100;
    field.cast(embers, {});
    EXPECT_EQ(embers.CurrentSkillState(), SS_NOMAGIC);
  }
}

TEST(HeroSkills, thatAreRefusedCostNothingAndKeepWaiting) {
  HeroField field({.fog = true});
  field.still(militia, friends, {});
  field.settle();
  auto& sleep = field.lead(quicksilverSleep);
  field.pick(sleep);

  EXPECT_FALSE(field.manager().UseSkill(quicksilverSleep, {12, 0, 0}));
  const auto warning = LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_WARNING);
  ASSERT_TRUE(warning);
  EXPECT_EQ(warning->m_kMessageContent, "This skill can't used in mist");
  EXPECT_EQ(field.shown("Fx_HeroCast"), 0);

  EXPECT_FALSE(field.manager().UseSkill(quicksilverSleep, {})) << "no foe is there";
  EXPECT_EQ(field.shown("Fx_HeroCast"), 1);
  field.wait(1);
  EXPECT_EQ(field.energy(), 100);
  EXPECT_EQ(sleep.CurrentSkillState(), SS_WAIT_USE);
}

TEST(HeroSkills, areNotCastWhereTheyCanDoNothingAndSaySo) {
  HeroField field({.scenery = R"(<object name="Pond" layer="13" position="0 0 6" scale="4 1 4">
                                   <Collider shape="Box" trigger="true"/></object>)"});
  field.aimCamera({}, 60);
  constexpr int hydra = 202002, barracks = 200001;
  const Vec3 among{}, pond{0, 0, 6}, bank{0, 0, 3.8f};
  for (const auto side : {friends, foes})
    for (int type : {hydra, barracks}) field.still(type, side, {side == foes ? 0.5f : -0.5f, 0, 0});
  field.settle();
  const struct {
    int type;
    Vec3 point;
  } cases[] = {{quicksilverSleep, among}, {foolsGold, among},    {ironDraught, among}, {sentryTower, pond},
               {sentryTower, bank},       {callingCircle, pond}, {lens, among}};
  for (const auto& [type, point] : cases) {
    auto& skill = field.lead(type);
    field.pick(skill);
    EXPECT_FALSE(field.manager().UseSkill(type, point)) << type;
    EXPECT_TRUE(LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_WARNING)) << type;
    EXPECT_EQ(field.energy(), 100);
    EXPECT_EQ(skill.CurrentSkillState(), SS_WAIT_USE);
  }
  EXPECT_EQ(field.everybody().size(), 4u);
}

TEST(HeroSkills, foolsGoldTurnsFoesOnEachOtherButNoneOnItself) {
  HeroField field;
  UnitList crowd;
  for (float x : {-0.6f, 0.6f})
    for (float z : {-0.6f, 0.6f}) crowd.push_back(&field.spawnEnemy(militia, {x, 0, z}));
  field.settle();
  field.pick(field.lead(foolsGold, 10));
  ASSERT_TRUE(field.manager().UseSkill(foolsGold, {}));
  std::set<uint32_t> hurt;
  field.within(9, [&] {
    for (const LC_Actor_Unit* unit : crowd) {
      EXPECT_NE(unit->LastDamageSrcUnitID(), unit->m_uiID);
      if (unit->LastDamageSrcUnitID() != LC_Helper::INVALID_ID) hurt.insert(unit->m_uiID);
    }
    return hurt.size() == crowd.size();
  });
  EXPECT_EQ(hurt.size(), crowd.size());
}

// How many cells of the fog the lens opens is what counts of its radius.
TEST(HeroSkills, eachLevelThatIsPaidForBringsSomething) {
  HeroField field;
  const auto opened = [&](float radius) {
    int cells = 0;
    const int reach = static_cast<int>(radius);
    for (int x = -reach; x <= reach; ++x)
      for (int z = -reach; z <= reach; ++z) cells += std::sqrt(static_cast<float>(x * x + z * z)) <= radius;
    return cells;
  };
  for (const auto& row : Tables().m_kCSVHeroSkillConfig) {
    if (row._iLevelUpCost == 0) continue;
    const auto* below = LC_DBHelper::Instance().GetHeroSkillConfigEntry(row._iSkillTypeID, row._iSkillLevel - 1);
    CellValues now(row._kSkillLevelConfig), before(below->_kSkillLevelConfig);
    if (row._iSkillTypeID != lens) EXPECT_NE(row._kSkillLevelConfig, below->_kSkillLevelConfig) << row._iID;
    else
      EXPECT_TRUE(now.Float("Time") > before.Float("Time") ||
                  opened(now.Float("Radius")) > opened(before.Float("Radius")))
        << row._iID;
  }
}

TEST(HeroSkills, wavesEndWithTheFight) {
  HeroField field;
  LC_Actor_Unit& foe = field.still(militia, foes, {});
  field.pick(field.lead(rainOfEmbers, 10));
  field.manager().UseSkill(rainOfEmbers, {});
  field.manager().EndMapLogic();
  field.wait(2);
  EXPECT_EQ(foe.HP(), foe.GetUnitAttribute(UAT_MAX_HP) - HeroField::powerOf(rainOfEmbers, 10, "DamageValue"))
    << "one wave";
}

TEST(HeroSkills, theLensShowsAsFarAsItsTextSays) {
  HeroField field({.fog = true});
  constexpr int directions = 64;
  for (int level = 1; level <= 10; ++level) {
    field.pick(field.lead(lens, level));
    ASSERT_TRUE(field.manager().UseSkill(lens, {}));
    field.wait(1);
    float all = 0;
    for (int i = 0; i < directions; ++i) {
      const float angle = 2 * pi * static_cast<float>(i) / directions;
      const Vec3 way{std::cos(angle), 0, std::sin(angle)};
      float reach = 0;
      while (FogOfWar::IsPositionRevealedByFaction(way * reach, FogOfWar::PLAYER_FACTION)) reach += 0.02f;
      all += reach;
    }
    const std::string& text = LC_DBHelper::Instance().GetHeroSkillConfigEntry(lens, level)->_kDescript;
    constexpr std::string_view caption = "Radius ";
    const float told = std::stof(text.substr(text.find(caption) + caption.size()));
    EXPECT_NEAR(told, all / directions, 0.05f) << text;
  }
}

TEST(HeroSkills, theLensClosesWithTheFight) {
  HeroField field({.fog = true});
  field.pick(field.lead(lens, 10));
  field.manager().UseSkill(lens, {});
  field.wait(1);
  EXPECT_EQ(field.shown("HeroSkill_FOWEye"), 1);
  field.manager().EndMapLogic();
  field.frames(2);
  EXPECT_EQ(field.shown("HeroSkill_FOWEye"), 0);
}

TEST(HeroSkills, theLensIsRefusedWhereThereIsNoMist) {
  HeroField field;
  auto& skill = field.lead(lens);
  field.cast(skill, {});
  EXPECT_EQ(field.energy(), 100);
  EXPECT_EQ(skill.CurrentSkillState(), LC_Asset_Hero::SS_IDLE);
  EXPECT_FALSE(UI_Manager::Instance()->IsShowUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR));
  const auto message = LC_MessageManager::Instance()->PopMessage(LC_MessageManager::MT_WARNING);
  ASSERT_TRUE(message);
  EXPECT_EQ(message->m_kMessageContent, "There is no mist here");
}

TEST(HeroSkills, withABrokenScriptAreLoggedOnceAndCannotBeCast) {
  HeroField field({.files = {{"LuaScript/HeroSkill_1001.lua", "return 7"},
                             {"LuaScript/HeroSkill_1002.lua", "return {}"},
                             {"LuaScript/HeroSkill_1003.lua", "return { StartHeroSkill = function() return 1 end }"},
                             {"LuaScript/HeroSkill_1004.lua", R"(return { StartHeroSkill = function() return true end,
                                UpdateHeroSkill = function() error("cracked lens") end })"}}});
  field.expectError("Luafile need return local table");
  field.expectError("cracked lens");
  for (int type : {rainOfEmbers, balm, callingCircle, lens}) {
    field.forgetLog();
    auto& skill = field.lead(type);
    field.wait(1);
    field.pick(skill);
    EXPECT_FALSE(field.manager().UseSkill(type, {})) << type;
    EXPECT_EQ(field.energy(), 100);
    EXPECT_EQ(field.errors().size(), 2u);
  }
}

}  // namespace
