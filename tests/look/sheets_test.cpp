// Sheets of the game's pictures with their names, to be looked at. On each, no picture is like another.
#include "core/tables/game_data.h"
#include "harness/pictures.h"
#include "harness/test_run.h"
#include "platform/ground/basics/inks.h"
#include "platform/ground/system/files.h"
#include "platform/picture/sprite.h"
#include "platform/picture/target.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "platform/widgets/widget_rect.h"

#include <gtest/gtest.h>
#include <cstdlib>

using namespace platform;

namespace {

// The large and the small picture side by side take 144 of a cell's 148 points, and nine cells
// take 1332.
constexpr float large = 96, small = 48;
constexpr int columns = 9;
constexpr Vec2 cell{148, 107};

struct Entry {
  SpriteRef sprite;
  std::string name;
};

// Members are built in their order, so the run exists before the sheet object is made, and both
// before the constructor's body adds to them.
struct Sheets : testing::Test {
  TestRun run{{.wholeGame = true, .show = Show::Offscreen}};
  SceneObject& sheet = makeObject("Sheet");

  Sheets() {
    LC_DBManager::LoadDBAssetSync();
    Camera& camera = makeInterfaceCamera();
    camera.clears = CameraClears::Everything;
    camera.background = *inkNamed("parchment");
    sheet.add<WidgetRect>();
    sheet.add<Canvas>();
  }

  // Takes an area by its corner and size, but the widget is placed by its centre: {15, 15, 120,
  // 120} gives the place 75, 75 and the extent 120, 120.
  template<class Shown> Shown& add(Rect area) {
    SceneObject& object = makeObject("Entry", &sheet);
    WidgetRect& rect = object.add<WidgetRect>();
    rect.anchorLow = rect.anchorHigh = {0, 0};
    rect.place = {area.centre().x, area.centre().y, 0};
    rect.extent = {area.width, area.height};
    return object.add<Shown>();
  }

  // A pixel counts when its three channel differences add up to more than 60, so 20 in each is
  // still the same. The second image is read by the first one's indices and must be no smaller.
  static int differentPixels(const Image& a, const Image& b) {
    int count = 0;
    for (size_t i = 0; i < a.pixels.size(); ++i) {
      const Color8 p = a.pixels[i], q = b.pixels[i];
      count += std::abs(p.r - q.r) + std::abs(p.g - q.g) + std::abs(p.b - q.b) > 60;
    }
    return count;
  }

  // Lays out and keeps the sheet, then compares the small pictures. A missing sprite ends it at
  // once, before anything is kept.
  void lookAt(const std::string& title, const std::vector<Entry>& entries) {
    std::vector<Rect> smallOnes;
    for (const auto& [sprite, name] : entries) {
      ASSERT_TRUE(sprite) << name;
      const int index = static_cast<int>(smallOnes.size());
      // Cells fill from the left and from the top, with y growing upwards: index 10 is column 1 of
      // row 1, at x = 148 and y = 750 - 214 = 536. The index is the count of small areas so far,
      // so each entry must add exactly one.
      const Vec2 corner{float(index % columns) * cell.x, 750 - float(index / columns + 1) * cell.y};
      smallOnes.push_back({corner.x + large, corner.y + 16, small, small});
      add<Picture>({corner.x, corner.y + 12, large, large}).sprite = sprite;
      add<Picture>(smallOnes.back()).sprite = sprite;
      Label& label = add<Label>({corner.x, corner.y, cell.x, 16});
      label.text = name;
      label.size = 14;
      label.color = *inkNamed("sepia");
    }
    run.frames(2);
    keepPicture(title);

    // Stands after the picture is kept, so that there is a sheet to look at even when the
    // comparison is skipped.
    if (!fileExists(run.run().settings().package / "Icons")) GTEST_SKIP() << "without the icons, marks are letters";

    std::vector<Image> shown;
    for (const Rect area : smallOnes) shown.push_back(capture(area));
    // Compares each pair once. The same sprite listed twice has no differing pixels and fails
    // here.
    for (size_t i = 0; i < shown.size(); ++i)
      for (size_t k = 0; k < i; ++k)
        EXPECT_GT(differentPixels(shown[i], shown[k]), 40) << entries[i].name << " and " << entries[k].name;
  }
};

// How much each column differs from the next, on the average of all rows.
std::vector<float> stepsAcross(const Image& image) {
  // Only green is compared. A seam through all rows keeps its full step, while grain averages out:
  // a step of 6 in 10 of 100 rows gives 0.6. An image of n columns yields n - 1 steps.
  std::vector<float> steps;
  for (int x = 0; x + 1 < image.width; ++x) {
    int sum = 0;
    for (int y = 0; y < image.height; ++y) sum += std::abs(image.at(x, y).g - image.at(x + 1, y).g);
    steps.push_back(static_cast<float>(sum) / static_cast<float>(image.height));
  }
  return steps;
}

// Swaps rows and columns, so that stepsAcross can also find seams that run from side to side.
Image turned(const Image& image) {
  Image other(image.height, image.width);
  for (int y = 0; y < image.height; ++y)
    for (int x = 0; x < image.width; ++x) other.at(y, x) = image.at(x, y);
  return other;
}

template<class Table> std::vector<Entry> rowsOf(const Table& table, const std::string& atlas) {
  std::vector<Entry> entries;
  for (const auto& row : table) entries.push_back({load<Sprite>(atlas + "/" + row._kIconPath), row._kName});
  return entries;
}

// Appends to what is there, so several calls can fill one sheet. An empty beginning matches every
// sprite of the atlas.
void addSprites(const std::string& atlas, std::string_view nameBegins, std::vector<Entry>& entries) {
  const AtlasRef sprites = load<Atlas>(atlas);
  for (const SpriteRef& sprite : sprites->sprites)
    if (sprite->name.starts_with(nameBegins)) entries.push_back({sprite, sprite->name});
}

TEST_F(Sheets, OfParchmentShowNoSeamAtAnySize) {
  constexpr float frame = 26, grain = 3;  // how wide the lines along the edges are, and the steps of bare paper
  // Its area is empty at first; each pass of the loop stretches this same panel to the next size.
  Picture& panel = add<Picture>({});
  panel.sprite = load<Sprite>("UI/Sprites/Common/panel");
  // Thirteen sizes, 120 to 720. The frame is cut off on both sides, since its lines would count as
  // steps: at 120, 68 points of bare paper remain.
  for (float size = 120; size <= 720; size += 50) {
    SCOPED_TRACE(size);
    const Rect area{15, 15, size, size};
    WidgetRect& rect = *rectOf(panel.object());
    rect.place = {area.centre().x, area.centre().y, 0};
    rect.extent = {size, size};
    run.frames(2);
    const Image paper = capture({area.x + frame, area.y + frame, size - 2 * frame, size - 2 * frame});
    EXPECT_LT(std::ranges::max(stepsAcross(paper)), grain);
    EXPECT_LT(std::ranges::max(stepsAcross(turned(paper))), grain);
  }
}

TEST_F(Sheets, OfUnits) {
  std::vector<Entry> entries = rowsOf(Tables().m_kCSVUnitConfig, "UI/Sprites/CharIcon");
  // These sprites are added beside those of the table. One that a row already shows would be on
  // the sheet twice and fail the comparison.
  addSprites("UI/Sprites/CharIcon", "Char_1000", entries);
  lookAt("sheet_units", entries);
}

TEST_F(Sheets, OfSkillsAndBuffs) {
  std::vector<Entry> entries;
  addSprites("UI/Sprites/SkillIcon", "", entries);
  addSprites("UI/Sprites/MiscIcon", "Buff_", entries);
  lookAt("sheet_skills", entries);
}

TEST_F(Sheets, OfItems) { lookAt("sheet_items", rowsOf(Tables().m_kCSVItemConfig, "UI/Sprites/ItemIcon")); }

TEST_F(Sheets, OfSpeakersAchievementsAndAttributes) {
  std::vector<Entry> entries;
  addSprites("UI/Sprites/Characters", "", entries);
  addSprites("UI/Sprites/Holders", "", entries);
  addSprites("UI/Sprites/SymbolIcon", "Achv_", entries);
  addSprites("UI/Sprites/MiscIcon", "Attribute_", entries);
  addSprites("UI/Sprites/MainUI", "icon_fightcondition_", entries);
  lookAt("sheet_others", entries);
}

}  // namespace
