/*
 * Checks the helpers that screens share: texts for times and amounts, lookups of sprites and
 * colours, small animations, layout sums and interface sounds. Tests of plain text need no set-up,
 * while the others build a UIRun first, and those that go through the game's tables load them
 * next. Many lookups report a miss in the log instead of failing, so the tests read run.errors()
 * as well as the returned value. Animations are stepped by hand in frames of 0.1 s, which makes
 * their end states exact.
 */
#include "ui_run.h"

#include "core/helpers/scene_search.h"
#include "core/tables/game_data.h"
#include "platform/picture/material.h"
#include "platform/picture/target.h"
#include "platform/widgets/canvas.h"
#include "playerdata/records/asset_notify.h"

using namespace platform;

// The largest unit asked for takes up what is above it: 3725 s is 62:05 in minutes and seconds but
// 1:02:05 with hours, and 90000 s is 25:00:00 until days are asked for, then 1:01:00:00. In format
// 0 a leading zero is written "00" and any other leading number without padding, so 125 s gives
// 2:05, or 00:02:05 with hours. Format 1 puts a letter and a space after each number, the last one
// too.
TEST(Toolbox, FormatsTimes) {
  struct {
    uint64_t ulTime;
    int iFormat;
    bool bDay, bHour, bMinutes, bSeconds;
    const char* kText;
  } const kCases[] = {
    {0, 0, false, false, true, true, "00:00"},          {5, 0, false, false, true, true, "00:05"},
    {125, 0, false, false, true, true, "2:05"},         {3725, 0, false, false, true, true, "62:05"},
    {125, 0, false, true, true, true, "00:02:05"},      {3600, 0, false, true, true, true, "1:00:00"},
    {3725, 0, false, true, true, true, "1:02:05"},      {90000, 0, false, true, true, true, "25:00:00"},
    {3725, 0, false, true, true, false, "1:02"},        {90000, 0, true, true, true, true, "1:01:00:00"},
    {3725, 1, false, true, true, true, "1 H 2 M 5 S "}, {86400, 1, true, true, true, true, "1 D 0 H 0 M 0 S "}};
  for (const auto& k : kCases)
    EXPECT_EQ(UI_Helper::FormatTime(k.ulTime, k.iFormat, k.bDay, k.bHour, k.bMinutes, k.bSeconds), k.kText);
}

TEST(Toolbox, ShortensCashAndWritesRomanNumbers) {
  EXPECT_EQ(UI_Helper::FormatCashString(999'999), "999999");
  // The rest is cut off and not rounded: 1,999,999 is "1 M", not "2 M".
  EXPECT_EQ(UI_Helper::FormatCashString(1'999'999), "1 M");
  EXPECT_EQ(UI_Helper::FormatCashString(999'999'999'999), "999 B");
  EXPECT_EQ(UI_Helper::FormatCashString(1'000'000'000'000), "1 T");
  EXPECT_EQ(UI_Helper::GetRomanNum(9), "IX");
  // 0 and 11 have no numeral and give a marker instead of an empty text.
  EXPECT_EQ(UI_Helper::GetRomanNum(0), "?X?");
  EXPECT_EQ(UI_Helper::GetRomanNum(11), "?X?");
}

TEST(Toolbox, FindsASpriteAndAColourForEveryValue) {
  UIRun run;
  LC_DBManager::LoadDBAssetSync();
  const UT_ColorPlatte& kColors = *UT_ColorPlatte::Instance();
  const int kCash[] = {1, 2, 3, 21, 22, 23, 24, 25, 26, 27, 100, 200};
  for (int i : kCash)
    EXPECT_TRUE(UI_Helper::GetCashIcon(i) && UI_Helper::GetSymbolIcon(i) && kColors.GetCashColor(i).a);
  // These four values share one picture between the two lookups.
  for (int i : {11, 12, 13, 14}) EXPECT_EQ(UI_Helper::GetCashIcon(i), UI_Helper::GetSymbolIcon(i));
  for (int i : {1, 2, 3, 4, 5, 6}) EXPECT_TRUE(UI_Helper::GetRaceFlagIcon(i) && UI_Helper::GetRaceSkecthBack(i));
  for (int i : {1001, 1002, 1003, 1004}) EXPECT_TRUE(UI_Helper::GetRaceFlagIcon(i) && UI_Helper::GetMagicCirlceIcon(i));
  for (int i : {0, 1, 2, 3, 4, 5, 6, 10, 11, 21, 22, 23, 24, 99}) EXPECT_TRUE(UI_Helper::GetUnitAttributeIcon(i));
  for (int i : {6, 7, 8, 10, 18, 23, 24, 25, 26, 27, 28, 29, 32, 33, 34, 35, 38, 39, 42}) {
    EXPECT_TRUE(UI_Helper::GetUISystemIcon(i));
    // The colour is not compared here. The call is made for the sake of the log, which must still
    // be empty at the end of the lookups; the race and rank colours below are tried in the same
    // way.
    kColors.GetUISystemColor(i);
  }
  for (int i = 1; i <= 9; ++i) EXPECT_TRUE(UI_Helper::GetFightConditionIcon(i));
  for (int i : {100, 101, 302, 304, 305}) EXPECT_TRUE(UI_Helper::GetNotifyIcon(i));
  for (int i : {1, 2, 3}) EXPECT_TRUE(UI_Helper::GetAchivementTrophyIcon(i));
  for (int i : {1, 2, 3, 4, 5, 6, 1001, 1002, 1003, 1004}) kColors.GetRaceColor(i);
  for (int i = 1; i <= 10; ++i) kColors.GetRankColor(i);
  for (const char* kName : {"ATTRIBUTE_EXP", "CAPACITY_EXP", "MAX_HP"})
    EXPECT_TRUE(UI_Helper::GetUnitPropertyIcon(kName));
  // This is the check that finds a missing colour. The fallback for an unknown cash colour is
  // opaque black, so its alpha alone would not give it away.
  EXPECT_THAT(run.errors(), testing::IsEmpty());

  // The names pin down which sprite comes back, where the loops above ask just for some sprite.
  EXPECT_EQ(UI_Helper::GetEmotionIcon(100)->name, "emotion_angry");
  EXPECT_EQ(UI_Helper::GetEmotionIcon(101)->name, "emotion_sad");
  EXPECT_EQ(UI_Helper::GetEmotionIcon(500)->name, "emotion_bigsmile");
  EXPECT_EQ(UI_Helper::GetUnitPropertyIcon("MAX_HP")->name, "Attribute_MaxHP");
  EXPECT_EQ(kColors.GetRankColor(3), ColorOf255(89, 186, 81));
}

// A miss gives no sprite or a fallback colour, and the game goes on. Unknown cash, rank and fight
// condition colours turn opaque black, an unknown notify colour turns white.
TEST(Toolbox, TellsWhatHasNoSpriteOrColour) {
  UIRun run;
  run.expectError("Atlas");
  run.expectError("Can't Find Vec Icon");
  run.expectError("Unknow CashType");
  run.expectError("Unkonw");
  const UT_ColorPlatte& kColors = *UT_ColorPlatte::Instance();
  EXPECT_FALSE(UI_Helper::GetUISystemIcon(9));
  EXPECT_FALSE(UI_Helper::GetCashIcon(5));
  EXPECT_FALSE(UI_Helper::GetVecTypeIcon(7, 8));
  EXPECT_FALSE(UI_Helper::GetRaceFlagIcon(7));
  EXPECT_FALSE(UI_Helper::GetFightConditionIcon(10));
  EXPECT_EQ(kColors.GetCashColor(11), (Color{0, 0, 0, 1}));
  EXPECT_EQ(kColors.GetRankColor(11), (Color{0, 0, 0, 1}));
  EXPECT_EQ(kColors.GetFightConditionColor(0), (Color{0, 0, 0, 1}));
  EXPECT_EQ(kColors.GetNotifyColor(0), (Color{1, 1, 1, 1}));
  // The list is compared in the order of the calls. Nothing follows the message about rank 11, so
  // the last two colours fall back silently.
  EXPECT_THAT(run.errors(),
              testing::ElementsAre("Unkonw UISystem 9", "Unknow CashType", "Can't Find Vec Icon 7 8",
                                   "Can't Find Atlas's Sprite MainUI/", "Unkonw CashType 11", "Unkonw Item Rank 11"));
  // Empties the log, so that the next list holds just what the atlas lookups write.
  run.forgetLog();
  // Asking twice gives the same pair of messages twice: a failed load is not remembered, and the
  // second call tries again.
  for (int i = 0; i < 2; ++i) EXPECT_FALSE(UI_SpriteManager::Instance()->LoadAtlasSprite("Nowhere", "x"));
  EXPECT_THAT(run.errors(), testing::ElementsAre("Atlas Load Error Nowhere", "Can't Find Atlas Nowhere",
                                                 "Atlas Load Error Nowhere", "Can't Find Atlas Nowhere"));
}

TEST(Toolbox, GivesTheIconsOfContents) {
  UIRun run;
  LC_DBManager::LoadDBAssetSync();
  const auto& kFormulas = Tables().m_kCSVFormulaConfig;
  int iChecked = 0;
  for (const auto& kUnit : Tables().m_kCSVUnitConfig) {
    const int iID = kUnit._iID;
    const auto* kFormula = kFormulas.GetEntryPtr(iID);
    // Units without a formula, or with one of another type, are passed over, as no icon is
    // promised for them here.
    if (!kFormula || kFormula->_iFormulaType != 200) continue;
    EXPECT_TRUE(UI_Helper::GetVecTypeIcon(200, iID));
    EXPECT_EQ(UI_Helper::GetVecTypeIcon(2000, iID), UI_Helper::GetVecTypeIcon(200, iID));
    ++iChecked;
  }
  // Without this the test would pass with no unit checked at all.
  EXPECT_GT(iChecked, 0);
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}

TEST(Toolbox, PopsOpenAndCollapses) {
  UIRun run;
  SceneObject& kPanel = run.Make("<object name=\"Panel\"><WidgetRect/></object>");
  bool bDone = false;
  UI_Helper::Tween_ScaleYAnim_Default(kPanel, false, 0.5f, 0.2f).whenDone([&] { bDone = true; });
  // The call sets the starting scale itself, before any frame, so the panel is not seen at full
  // size first.
  EXPECT_EQ(kPanel.scale(), (Vec3{0.6f, 0, 1}));
  // 0.8 s outlast the 0.5 s and 0.2 s passed in; the second animation has no extra 0.2 s and is
  // over within 0.7 s.
  run.frames(8, 0.1f);
  EXPECT_TRUE(bDone);
  EXPECT_EQ(kPanel.scale(), (Vec3{1, 1, 1}));
  UI_Helper::Tween_ScaleXAnim_Default(kPanel, true, 0.5f, 0);
  run.frames(7, 0.1f);
  EXPECT_EQ(kPanel.scale(), (Vec3{0, 1, 1}));
}

TEST(Toolbox, SharesSmallStepsOfAllScreens) {
  UIRun run;
  SceneObject& kGrid = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <object name="Grid"><WidgetRect extent="10 50"/><CellGrid cell="40 50" spacing="10 0"/></object></object>)");
  SceneObject& kRow = *kGrid.children()[0];
  UI_Helper::ResetGridSize(*kRow.find<CellGrid>(), true, 3, 6);
  // Three cells of 40 with two gaps of 10 make 140, and the extra 6 gives 146. The row is then
  // moved by half its width, 73, which keeps its left edge at 0.
  EXPECT_EQ(rectOf(kRow)->size(), (Vec2{146, 50}));
  EXPECT_EQ(kRow.position(), (Vec3{73, 0, 0}));
  UI_Helper::ResetAnchorMinMax(kRow, {0, 0}, {0, 0});
  // New anchors must not move the row on the screen. Counted from the corner instead of the middle
  // (667, 375), its place (73, 0) becomes (740, 375).
  EXPECT_EQ(rectOf(kRow)->place, (Vec3{740, 375, 0}));

  // The same point is inside or outside depending on the flag, so callers have to pass the one
  // that fits their coordinates.
  EXPECT_TRUE(UI_Helper::IsInUICameraRect({-300, 100, 0}, false));
  EXPECT_FALSE(UI_Helper::IsInUICameraRect({-300, 100, 0}, true));
  // Null is allowed and does nothing.
  UI_Helper::SetActive(nullptr, true);
  UI_Helper::InitCameraSpaceUI(kGrid);
  EXPECT_EQ(kGrid.find<Canvas>()->camera(), run.find<Camera>("Camera"));
}

// Three clicks at once leave two voices playing. The third is dropped without an error, whereas a
// sound type that has no entry is reported by its name.
TEST(InterfaceSounds, ArePlayedAFewAtATime) {
  UIRun run;
  run.expectError("Unknow sfx effect type");
  for (int i = 0; i < 3; ++i) UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  int iPlaying = 0;
  for (const Voice* kVoice : run.find("AudioNode")->findBelow<Voice>()) iPlaying += kVoice->playing();
  EXPECT_EQ(iPlaying, 2);
  EXPECT_THAT(run.errors(), testing::IsEmpty());
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_PAGE_HIDE_2);
  EXPECT_THAT(run.errors(), testing::ElementsAre("Unknow sfx effect type SET_UI_PAGE_HIDE_2"));
}

TEST(Toolbox, DissolvesAPictureAndBringsItBack) {
  UIRun run({}, Show::Offscreen);
  SceneObject& kScreen = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <object name="Red"><WidgetRect extent="90 90"/><Picture color="1 0 0"/></object></object>)");
  Picture& kPicture = *kScreen.findBelow<Picture>().front();
  // With no material there is nothing to animate, and the tween that comes back is not running.
  EXPECT_FALSE(UI_Helper::Tween_UIDissolve(kPicture, 1, false).running()) << "it has no material";

  kPicture.material = Material::make("Dissolve");
  // Runs the given tenths of a second and returns the share of red pixels. The 80 x 80 cut-out is
  // centred on (667, 375) and so lies 5 pixels inside the edges of the 90 x 90 picture.
  const auto shareAfter = [&](int iTenths) {
    run.frames(iTenths, 0.1f);
    const Image kShown = capture({627, 335, 80, 80});
    const auto isRed = [](Color8 kPixel) { return kPixel.r > 250 && kPixel.g < 5; };
    return static_cast<float>(std::ranges::count_if(kShown.pixels, isRed)) / (80 * 80);
  };
  UI_Helper::Tween_UIDissolve(kPicture, 0.4f, false).ease(Ease::Linear);
  // Halfway through 0.4 s about half is left. The wide tolerance allows for the uneven pattern in
  // which the pixels go.
  EXPECT_NEAR(shareAfter(2), 0.5f, 0.3f);
  EXPECT_EQ(shareAfter(4), 0);
  UI_Helper::Tween_UIDissolve(kPicture, 0.2f, true);
  EXPECT_EQ(shareAfter(4), 1);
}

// The pivot is the middle of the left edge, so the rectangle starts at x = 667 + 100 = 767 and y =
// 375 - 20 = 355. The scale of 2 doesn't count: the size stays 90 x 40.
TEST(Toolbox, TellsWhereAWidgetsOwnRectangleStands) {
  UIRun run;
  SceneObject& kScreen = run.Make(R"(<object name="Screen"><WidgetRect/><Canvas/>
    <object name="Plate" scale="2 2 1"><WidgetRect place="100 0 0" pivot="0 0.5" extent="90 40"/></object></object>)");
  const Ref<WidgetRect> kPlate = rectOf(*kScreen.children().front());
  run.find("Camera")->setPosition({677, 375, 0});
  run.frames(1);
  EXPECT_EQ(UT_Extension::GetWorldRect(*kPlate), (Rect{767, 355, 90, 40}));
  // The camera stands at 677, 10 to the right of the middle, so on the screen the plate shifts
  // left from 767 to 757.
  EXPECT_NEAR(UT_Extension::GetScreenRect(*kPlate).x, 757, 0.01f);
  EXPECT_FALSE(UT_Helper::IsNull(kPlate));
  destroy(kScreen);
  // The Ref notices that its widget was destroyed; a plain reference would dangle here.
  EXPECT_TRUE(UT_Helper::IsNull(kPlate));
}
