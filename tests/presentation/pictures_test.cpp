// Figures, bars and effects as the battle camera sees them. The pictures are kept to be looked at; the tests make sure
// that each thing shows at all.
#include "harness/pictures.h"
#include "harness/stage_run.h"
#include "platform/picture/line.h"
#include "platform/picture/world.h"
#include "presentation/models/hp_bar.h"
#include "presentation/models/visible_animator.h"

#include <gtest/gtest.h>

using namespace platform;
using namespace LC_Helper;
using enum AnimationName;

namespace {

const std::map<std::string, std::string> FIELD = {{"Field.xml", R"(
  <object name="Field">
    <object name="Sun" angles="50 30 0"><Sun color="0.5 0.5 0.5"/></object>
    <copy of="Maps/Land" position="0 -0.5 0"><Ground size="30 30"><heights>
      0.5 0.5
      0.5 0.5
    </heights></Ground></copy>
  </object>)"},
                                                  {"Rise.xml", R"(
  <copy of="Maps/Land" name="Rise" position="0 -0.3 0"><Ground size="1.5 9"><heights>
    0.5 0.5
    0.5 0.5
  </heights></Ground></copy>)"}};

struct Studio : StageRun {
  Image empty;
  Studio() : StageRun(FIELD, Show::Offscreen) {
    world().ambient = {0.62f, 0.62f, 0.62f, 1};
    place("Field");
    empty = shoot(FARTHEST);
  }

  Image shoot(float distance) {
    lookAt({}, distance);
    frames(1, 0.031f);
    camera().enable(true);
    effects.Update();  // signs turn to the camera
    frames(1, 0.0001f);
    camera().enable(false);
    return capture({0, 0, 1334, 750});
  }
  // Gives the farthest.
  Image keep(const std::string& name) {
    keepPicture(name + "_near", shoot(NEAREST));
    const Image far = shoot(FARTHEST);
    keepPicture(name + "_far", far);
    return far;
  }
  int paintedAround(const Image& far, Vec3 point) const {
    const Vec3 middle = camera().toScreen(point);
    int painted = 0;
    for (int y = -30; y < 30; ++y)
      for (int x = -30; x < 30; ++x) {
        const int column = cut<int>(middle.x) + x, row = cut<int>(middle.y) + y;
        painted += far.at(column, row) != empty.at(column, row);
      }
    return painted;
  }

  static RD_Visible_Animator& stand(std::string_view model, Vec3 at, float heading = 90) {
    SceneObject& unit = makeObject("Unit");
    unit.setPose({at, fromAngles({0, heading, 0})});
    auto& visible = *place(model, &unit).find<RD_Visible_Animator>();
    visible.m_bAlwaysShowAnimation = true;
    visible.Init();
    return visible;
  }
  static void giveBar(RD_VisibleBase& figure, FactionType faction, UnitTagType tag, float share) {
    auto& bar = *place("Models/HPBar", figure.object().parent()).find<RD_UnitHPBar>();
    bar.Init(faction, tag);
    bar.SetHPPercent(share);
  }
};

constexpr int SHOWS = 40;  // pixels

TEST(Pictures, TheFigureInEachClip) {
  Studio studio;
  const AnimationName clips[] = {IDLE_1,   IDLE_2,   WALK_1,   BORN,       DEAD_1,      PUNCHDOWN_1,
                                 ATTACK_1, ATTACK_2, ATTACK_3, RUSH_START, RUSH_UPDATE, RUSH_END};
  // A row for each moment; the oldest stands in front.
  const float pauses[] = {0.3f, 0.1f, 0.1f, 0.07f};
  std::vector<Vec3> places;
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 12; ++column) {
      places.push_back({column * 0.72f - 4, 0, row * 1.6f - 2.8f});
      Studio::stand("Models/Figure", places.back()).PlayAnimation(clips[column], true);
    }
    studio.wait(pauses[row]);
  }
  const Image far = studio.keep("figure_clips");
  for (Vec3 place : places) EXPECT_GT(studio.paintedAround(far, place), SHOWS);
}

TEST(Pictures, FriendsAndFoesWithTheirBars) {
  Studio studio;
  for (int i = 0; i < 6; ++i) {
    const float share = 1 - i * 0.18f, z = i * 0.9f - 2.6f;
    Studio::giveBar(Studio::stand("Models/Figure", {-0.35f, 0, z}), FT_FRIEND_LOCAL, UTT_UNIT_TROOP, share);
    Studio::giveBar(Studio::stand("Models/Figure", {-2, 0, z * 1.2f}), FT_FRIEND_LOCAL, UTT_UNIT_REINFORCE, share);
    Studio::giveBar(Studio::stand("Models/Figure", {0.35f, 0, z}, -90), FT_ENEMY_LOCAL, UTT_UNIT_TROOP, share);
    Studio::stand("Models/Inhabitant_" + std::to_string(i + 1), {3, 0, z});
  }
  Studio::stand("Models/VisibleData_Common_Dead_Mini", {1.6f, 0, 0});
  EXPECT_GT(studio.paintedAround(studio.keep("figure_bars"), {1.6f, 0, 0}), SHOWS);
}

TEST(Pictures, EachEffectAtThreeMoments) {
  const std::vector<std::string> sets[] = {
    {"FX_PickGround", "Fx_AICommand_Attack", "Fx_AICommand_Hold", "Fx_AICommand_Stop", "Fx_Cast",
     "FX_UnitSelector_Circle"},
    {"Fx_Hit_Blade", "Fx_Hit_Spark", "Fx_Hit_Heal", "Fx_Hit_Poison", "Fx_Dust", "Fx_Common_Buff"},
    {"Fx_DeadText_01", "Fx_DeadText_02", "Fx_DeadText_03", "Fx_DeadText_04", "Fx_DeadText_05", "Fx_DeadText_06",
     "Fx_DeadText_07"},
    {"Fx_HeroCast_1", "Fx_HeroCast_2"}};
  const float pauses[] = {0.3f, 0.1f, 0.05f};
  Studio studio;
  for (const auto& names : sets) {
    const float gap = 8.4f / static_cast<float>(names.size());
    const auto placeOf = [&](size_t column, int row) {
      return Vec3{(column + 0.5f) * gap - 4.2f, 0, row * 2.2f - 2.4f};
    };
    for (int row = 0; row < 3; ++row) {
      for (size_t column = 0; column < names.size(); ++column) {
        const bool isBuff = names[column] == "Fx_Common_Buff";
        const Vec3 place = placeOf(column, row);
        const Pose pose = isBuff ? Pose{place + Vec3{0, 0.7f, 0}, {}, {2, 2, 2}} : Pose{place, {}};
        EXPECT_GT(RD_Helper::ShowGfx(names[column], pose, 1), 0);
      }
      studio.wait(pauses[row]);
    }
    const Image far = studio.shoot(StageRun::FARTHEST);
    for (size_t column = 0; column < names.size(); ++column)
      EXPECT_GT(studio.paintedAround(far, placeOf(column, 1) + Vec3{0, 0.3f, 0}), SHOWS) << names[column];

    std::vector<SceneObject*> struck;
    for (size_t column = 0; column < names.size() && &names == &sets[1]; ++column)
      for (int row = 0; row < 3; ++row)
        struck.push_back(&Studio::stand("Models/Figure", placeOf(column, row)).object());
    studio.keep("effects_" + names[0]);
    for (SceneObject* figure : struck) destroy(*figure);
    studio.wait(1.2f);
  }
}

TEST(Pictures, ARiseOfTheGroundHidesNoGuide) {
  Studio studio;
  studio.place("Rise");
  const Image bare = studio.shoot(StageRun::NEAREST);
  Line& line = *studio.place("Logic/UnitManulSkillTip_StraightLine").findBelow<Line>().at(0);
  line.setCount(2);
  line.setPoint(0, {-3, 0, 0});
  line.setPoint(1, {3, 0, 0});
  studio.place("Logic/UnitManulSkillTip_Circle").setPosition({0, 0, -2});
  const Image guided = studio.shoot(StageRun::NEAREST);
  keepPicture("guides_over_a_rise", guided);
  for (const Vec3 place : {Vec3{}, {0, 0, -2}}) {
    const Vec3 at = studio.camera().toScreen(place);
    EXPECT_NE(guided.at(cut<int>(at.x), cut<int>(at.y)), bare.at(cut<int>(at.x), cut<int>(at.y))) << place.z;
  }
}

TEST(Pictures, ABeamAndTheHeroes) {
  Studio studio;
  RD_Gfx& beam = *studio.place("Effects/Common/Beam").find<RD_Gfx>();
  beam.Init();
  beam.Active();
  beam.SetLinkDummyTransformData(std::vector<Vec3>{{-3, 0.4f, -2.5f}, {3, 1, -2}});
  beam.PlayAnimation(GFX_1);
  studio.place("Models/UI_Hero_10001").setPosition({-2, 0, 0});
  studio.place("Models/UI_Hero_10002").setPosition({2, 0, 0});
  const Image far = studio.keep("beam_and_heroes");
  for (Vec3 place : {Vec3{0, 0.7f, -2.25f}, {-2, 1, 0}, {2, 1, 0}}) EXPECT_GT(studio.paintedAround(far, place), SHOWS);
}

}  // namespace
