// How much of a figure shows in the thick of a battle, from the distance with which it opens. The fullest moment of
// each battle is kept as a picture.
#include "core/helpers/math_helper.h"
#include "maps_battles/battle_list.h"
#include "presentation/models/figure.h"
#include "still.h"

#include <cstdio>

using namespace LC_Helper;

namespace {

struct Figure {
  const LC_Actor_Unit* unit;
  Card* card;
  int number;  // from 1
  int shown = 0, whole = 0, rows = 0;

  float share() const { return static_cast<float>(shown) / static_cast<float>(whole); }
  bool isFoe() const { return IsInFactionGroup(unit->FactionType(), FGT_ENEMY); }
};

// Not the buildings: who besieges one stands before it.
std::vector<Figure> FiguresInView() {
  std::vector<Figure> kFigures;
  for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    if (!kUnit->IsSeen() || kUnit->Dead() || kUnit->MoveSpeed_Walk() == 0) continue;
    if (Card* kCard = FigureOf(kUnit->object()))
      kFigures.push_back({kUnit, kCard, static_cast<int>(kFigures.size()) + 1});
  }
  return kFigures;
}

// Each figure has two inks of its own. A mixture of others at an edge may look like one of them, but not like both.
Color InkOf(const Figure& kFigure, bool bSecond) {
  constexpr int INKS = 211, SECOND = 89, SHADES = 6;
  const int i = kFigure.number * (bSecond ? SECOND : 1) % INKS;
  const auto Shade = [](int iShade) { return static_cast<float>(iShade % SHADES) / (SHADES - 1); };
  return {Shade(i), Shade(i / SHADES), Shade(i / SHADES / SHADES), 0};
}

// The picture of the moment, but with the figures as plain shapes.
Image Draw(const std::vector<Figure*>& kFigures, bool bSecond) {
  std::vector<MaterialRef> kOwn;
  for (const Figure* kFigure : kFigures) {
    kOwn.push_back(kFigure->card->materials[0]);
    kFigure->card->materials[0] = kOwn.back()->copy();
    kFigure->card->materials[0]->set("_TintColor", Color{0, 0, 0, 1});
    kFigure->card->materials[0]->set("_AdditionColor", InkOf(*kFigure, bSecond));
  }
  Image kStill = TakeStill();
  for (size_t i = 0; i < kFigures.size(); ++i) kFigures[i]->card->materials[0] = kOwn[i];
  return kStill;
}

std::vector<std::vector<Vec2>> PixelsOf(const std::vector<Figure*>& kFigures) {
  const Image kFirst = Draw(kFigures, /*bSecond=*/false), kSecond = Draw(kFigures, /*bSecond=*/true);
  std::vector<std::vector<Vec2>> kPixels(kFigures.size());
  const auto IsNear = [](Color8 kShown, Color kInk) {
    constexpr int TOLERANCE = 25;
    const Color8 kWanted = toColor8(kInk);
    return std::abs(kShown.r - kWanted.r) < TOLERANCE && std::abs(kShown.g - kWanted.g) < TOLERANCE &&
           std::abs(kShown.b - kWanted.b) < TOLERANCE;
  };
  for (int y = 0; y < STILL_HEIGHT; ++y)
    for (int x = 0; x < STILL_WIDTH; ++x) {
      if (kFirst.at(x, y) == kSecond.at(x, y)) continue;
      for (size_t i = 0; i < kFigures.size(); ++i)
        if (IsNear(kFirst.at(x, y), InkOf(*kFigures[i], false)) && IsNear(kSecond.at(x, y), InkOf(*kFigures[i], true)))
          kPixels[i].emplace_back(static_cast<float>(x), static_cast<float>(y));
    }
  return kPixels;
}

// Those who stand so far apart that none covers another, taken from the others.
std::vector<Figure*> TakeSomeApart(std::vector<Figure*>& kOthers) {
  std::vector<Figure*> kApart;
  std::erase_if(kOthers, [&](Figure* kFigure) {
    const bool bClear = std::ranges::all_of(kApart, [&](const Figure* kOther) {
      const float fReach = kFigure->unit->Height() + kOther->unit->Height();
      return length(kOther->unit->Position() - kFigure->unit->Position()) > fReach;
    });
    if (bClear) kApart.push_back(kFigure);
    return bClear;
  });
  return kApart;
}

// Each in the crowd, behind all that is drawn before it, and then alone.
std::vector<Figure> Measured() {
  std::vector<Figure> kFigures = FiguresInView();
  std::vector<Figure*> kAll;
  for (Figure& kFigure : kFigures) kAll.push_back(&kFigure);
  const auto kShown = PixelsOf(kAll);
  for (size_t i = 0; i < kAll.size(); ++i) kAll[i]->shown = static_cast<int>(kShown[i].size());

  const WithoutUnits kNobody;
  while (!kAll.empty()) {
    const std::vector<Figure*> kApart = TakeSomeApart(kAll);
    for (Figure* kFigure : kApart) kFigure->card->enable(true);
    const auto kWhole = PixelsOf(kApart);
    for (size_t i = 0; i < kApart.size(); ++i) {
      kApart[i]->card->enable(false);
      kApart[i]->whole = static_cast<int>(kWhole[i].size());
      if (!kWhole[i].empty()) kApart[i]->rows = static_cast<int>(kWhole[i].back().y - kWhole[i].front().y) + 1;
    }
  }
  std::erase_if(kFigures, [](const Figure& kFigure) { return kFigure.whole == 0; });
  return kFigures;
}

UnitList Near(UnitList kUnits, Vec3 kPlace, float fReach) {
  std::erase_if(kUnits, [&](const LC_Actor_Unit* kUnit) {
    return UT_Math::ComputeLineLengthXY(kUnit->Position(), kPlace) >= fReach;
  });
  return kUnits;
}

// Those of the troop who have a foe within a step or two.
UnitList Engaged() {
  UnitList kTroop = FightRun::troop();
  std::erase_if(kTroop, [kFoes = FightRun::foes()](const LC_Actor_Unit* kUnit) {
    return Near(kFoes, kUnit->Position(), 1.5f).empty();
  });
  return kTroop;
}

Vec3 MiddleOf(const UnitList& kUnits) {
  Vec3 kSum;
  for (const LC_Actor_Unit* kUnit : kUnits) kSum += kUnit->Position();
  return kSum / static_cast<float>(kUnits.size());
}

float Median(std::vector<float> kValues) {
  std::ranges::sort(kValues);
  return kValues.empty() ? 0 : kValues[kValues.size() / 2];
}

struct Melee {
  std::string battle;
  std::vector<Trained> troop;
};

struct Sizes {
  std::vector<float> troop, foes;  // the share of each that shows
  std::map<int, int> heights;      // in pixels, of the tallest of each type of the troop: one may lie on the ground
};

// Two looks at the crowd, while a good part of the troop fights several foes.
Sizes LookAt(const Melee& kMelee) {
  constexpr int MOST_SECONDS = 200, LOOKS = 2, SECONDS_BETWEEN_LOOKS = 10;
  constexpr size_t SEVERAL = 3;
  constexpr float CROWD = 5;
  const std::vector<ListedBattle> kBattles = AllBattles();
  const ListedBattle& kBattle = *std::ranges::find(kBattles, kMelee.battle, &ListedBattle::name);
  FightRun run(Show::Offscreen);
  run.raiseTroop(kMelee.troop);
  run.enter(kBattle.fight);
  run.closeBrief();

  Sizes kSizes;
  Commander kCommander(run, kBattle.orders);
  size_t iFullest = 0;
  for (int iSecond = 0, iNextLook = 0, iLooks = 0; iSecond < MOST_SECONDS && iLooks < LOOKS; ++iSecond) {
    kCommander.think();
    run.wait(1);
    const UnitList kEngaged = Engaged();
    if (iSecond < iNextLook || kEngaged.empty() || kEngaged.size() < FightRun::troop().size() / 4) continue;
    const Vec3 kMiddle = MiddleOf(kEngaged);
    const size_t iFoes = Near(FightRun::foes(), kMiddle, CROWD).size();
    if (iFoes < SEVERAL) continue;
    iNextLook = iSecond + SECONDS_BETWEEN_LOOKS;
    ++iLooks;

    run.lookAt({kMiddle.x, kMiddle.z}, "Melee");
    const size_t iFullness = kEngaged.size() * iFoes;
    if (iFullness >= iFullest) keepPicture("Melee_" + kMelee.battle);
    iFullest = std::max(iFullest, iFullness);
    for (const Figure& kFigure : Measured()) {
      (kFigure.isFoe() ? kSizes.foes : kSizes.troop).push_back(kFigure.share());
      if (kFigure.isFoe()) continue;
      int& iTallest = kSizes.heights[kFigure.unit->m_iUnitTypeID];
      iTallest = std::max(iTallest, kFigure.rows);
    }
  }
  return kSizes;
}

}  // namespace

// With the troops that the simulated campaign had there.
TEST(AFigureInAMelee, ShowsByMoreThanTwoThirds) {
  const std::vector<Melee> kMelees{
    {"LanternHill", {{111001, 12, 1, 8}, {111203, 10, 1, 4}, {112001, 12, 1, 1}, {111002, 12, 1, 6}}},
    {"WhisperBazaar",
     {{111102, 14, 3, 16},
      {113203, 11, 2, 20},
      {114102, 15, 4, 16},
      {111203, 11, 2, 20},
      {112102, 12, 1, 14},
      {111205, 8, 1, 1}}},
    {"AthanorKeep",
     {{114104, 12, 3, 17},
      {111205, 10, 3, 20},
      {114102, 16, 5, 20},
      {111208, 7, 2, 1},
      {111102, 15, 4, 20},
      {113203, 13, 4, 20}}},
  };
  constexpr float ENOUGH = 0.7f;
  constexpr int LOWEST = 30;
  std::vector<float> kFoes;  // too few in each
  for (const Melee& kMelee : kMelees) {
    const Sizes kSizes = LookAt(kMelee);
    kFoes.insert(kFoes.end(), kSizes.foes.begin(), kSizes.foes.end());
    std::printf("%s: %.2f of the median of %zu figures shows, %.2f of its %zu foes\n", kMelee.battle.c_str(),
                Median(kSizes.troop), kSizes.troop.size(), Median(kSizes.foes), kSizes.foes.size());
    EXPECT_GE(Median(kSizes.troop), ENOUGH) << kMelee.battle;
    for (const auto& [iType, iHeight] : kSizes.heights) EXPECT_GE(iHeight, LOWEST) << iType << " in " << kMelee.battle;
  }
  EXPECT_GE(Median(kFoes), ENOUGH);
}
