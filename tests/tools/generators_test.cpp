// The image generator and the table generator.
#include "core/debug/debug.h"
#include "harness/folders.h"
#include "harness/test_run.h"
#include "platform/ground/system/files.h"
#include "tools/generators/png_generate.h"
#include "tools/generators/unit_attribute_generator.h"

#include <gmock/gmock.h>

using namespace platform;
using testing::HasSubstr;

namespace {

// A piece of a larger texture, whose pixel x of the first row has a colour of its own.
SpriteRef Piece(int iWidth, int iHeight, Color8 kFill, int x = 0, std::optional<Color8> kSpot = {}) {
  Image kSheet(iWidth + 2, iHeight + 2, kFill);
  if (kSpot) kSheet.at(1 + x, 1) = *kSpot;
  const Rect kPixels{1, 1, float(iWidth), float(iHeight)};
  return std::make_shared<Sprite>(Sprite{"", Texture::make(std::move(kSheet)), kPixels, {}});
}

constexpr Color8 BASE{200, 10, 0, 255}, LINE{100, 20, 0, 255}, SUM{255, 30, 0, 255}, UNSEEN{9, 9, 9, 0};

struct ImageGenerator : testing::Test {
  TestRun run;
  PNGGenerate generator;
  const std::filesystem::path folder = run.folder / "user/Resources/Sprite/Generate";

  ImageGenerator() {
    GS_Debug::EnableLog(true);
    generator.m_kSprite_Base = Piece(10, 10, BASE);
    for (int i = 0; i < 10; ++i) generator.m_kSprite_Lines.push_back(Piece(10, 10, UNSEEN, i, LINE));
  }
};

TEST_F(ImageGenerator, AddsEveryPairOfLinesToTheBase) {
  ASSERT_TRUE(generator.GenerateImage());
  EXPECT_EQ(filesIn(folder).size(), 45u);
  EXPECT_EQ(run.logged("Indices Type 45"), 1);
  for (const auto& [kName, iFirst, iSecond] : {std::tuple{"00", 0, 1}, {"09", 1, 2}, {"44", 8, 9}}) {
    Image kExpected(10, 10, BASE);
    kExpected.at(iFirst, 0) = kExpected.at(iSecond, 0) = SUM;
    const auto kBytes = readBytes(folder / ("Image_02_" + std::string(kName) + ".png"));
    EXPECT_TRUE(decodePng(kBytes.value())->pixels == kExpected.pixels) << kName;
  }
}

TEST_F(ImageGenerator, RefusesPicturesThatDoNotFit) {
  generator.m_kSprite_Lines[9] = Piece(10, 9, LINE);
  EXPECT_FALSE(generator.GenerateImage());
  generator.m_kSprite_Lines.pop_back();
  EXPECT_FALSE(generator.GenerateImage());
  generator.m_kSprite_Base = Piece(4, 5, BASE);
  EXPECT_FALSE(generator.GenerateImage());
  EXPECT_THAT(run.errors(), testing::ElementsAre(HasSubstr("smaller"), HasSubstr("fewer"), HasSubstr("not square")));
  EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST(ImageGeneratorScene, DrawsItsSigilsAlsoWithoutAPictureDevice) {
  TestRun run({.scene = "Scene_ImageGenerator", .wholeGame = true});
  ASSERT_TRUE(run.framesUntil([&] { return run.run().quitting(); }));
  const auto kFiles = filesIn(run.folder / "user/Resources/Sprite/Generate");
  std::set<std::vector<uint8_t>> kDifferent;
  for (const auto& kFile : kFiles) kDifferent.insert(*readBytes(kFile));
  EXPECT_EQ(kDifferent.size(), 45u);
}

// A tool scene has pools and tables loaded.
TestSetup WithParameters(std::string_view kOld, std::string_view kNew) {
  std::string kText = *readText(sourceFolder() / "content/Data/UnitAttributeConfig.xml");
  for (size_t i; (i = kText.find(kOld)) != kText.npos;) kText.replace(i, kOld.size(), kNew);
  return {.scene = "Scene_BattleTest", .files = {{"Data/UnitAttributeConfig.xml", kText}}, .wholeGame = true};
}

TEST(TableGenerator, TellsOfAMissingSection) {
  TestRun run(WithParameters("UnitRankEXP", "Other"));
  run.frames(2);
  run.expectError("Unit Attribute Config File Error");
  EXPECT_FALSE(LC_UnitAttributeGenerator().Init());
  EXPECT_EQ(run.logged("Unit Attribute Config File Error"), 1);
}

TEST(TableGenerator, FollowsTheCurveOfTheCapacityExperience) {
  const std::pair<const char*, const char*> cases[] = {
    {R"(curve_n="2" curve_scale="1.0")", ",111001,2,76,"},   // 8 / 26 of 250
    {R"(curve_n="-2" curve_scale="0.5")", ",111001,2,0,"}};  // no number
  for (const auto& [kCurve, kRow] : cases) {
    TestRun run(WithParameters(R"(curve_n="1" curve_scale="1")", kCurve));
    run.frames(2);
    LC_UnitAttributeGenerator generator;
    ASSERT_TRUE(generator.Init() && generator.SaveCapacityLevelUpToFile(run.folder / "table.csv"));
    EXPECT_NE(readText(run.folder / "table.csv")->find(kRow), std::string::npos) << kCurve;
  }
}

}  // namespace
