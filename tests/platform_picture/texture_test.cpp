/*
 * Checks the data that pictures are made from: texture pixels, PNG bytes, atlases, text, meshes
 * and drawn icons. Nothing here asks for a device, so results are read back from memory. Loaded
 * pictures come from small XML and SVG files handed to the TestRun, and wrong input must be
 * refused while the earlier content stays.
 */
#include "platform/picture/texture.h"
#include "harness/test_run.h"
#include "platform/picture/glyphs.h"
#include "platform/picture/mesh.h"
#include "platform/picture/sprite.h"
#include "platform/picture/target.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(Texture, keepsEightBitsOfEachChannel) {
  TestRun run;
  const TextureRef texture = Texture::make(168, 168, Filter::Exact);
  std::vector<Color> pixels(168 * 168, Color{0, 0, 0, 1});
  pixels[0] = {0, 1, 0, 0.5f};
  pixels[167] = {2, -1, 0.25f, 1};
  ASSERT_TRUE(texture->write(pixels));
  // Channels are rounded to steps of 1/255 and held between 0 and 1: 0.5 * 255 = 127.5 becomes
  // 128, 0.25 becomes 64, 2 becomes 1 and -1 becomes 0.
  EXPECT_EQ(texture->read()[0], (Color{0, 1, 0, 128 / 255.0f}));
  EXPECT_EQ(texture->read()[167], (Color{1, 0, 64 / 255.0f, 1}));
  // The number of pixels must match the size. A refused write leaves the old pixels and logs one
  // error.
  EXPECT_FALSE(texture->write(std::vector<Color>(100)));
  EXPECT_EQ(texture->read()[0].g, 1);
  EXPECT_EQ(run.errors().size(), 1u);
}

TEST(Png, bringsBackWhatItTook) {
  Image image(5, 3);
  // The first pixel has alpha 0 but green 255, so the comparison also shows that colours under
  // full transparency survive.
  for (int i = 0; i < 15; ++i) image.pixels[i] = {uint8_t(i * 17), uint8_t(255 - i), uint8_t(i), uint8_t(i * 10)};
  const auto bytes = encodePng(image);
  const auto back = decodePng(bytes);
  ASSERT_TRUE(back);
  EXPECT_EQ(back->width, 5);
  EXPECT_EQ(back->pixels, image.pixels);
  // Without alpha the last pixel, which had 14 * 10 = 140, comes back as 255.
  const auto opaque = decodePng(encodePng(image, false));
  EXPECT_EQ(opaque->at(4, 2), (Color8{image.at(4, 2).r, image.at(4, 2).g, image.at(4, 2).b, 255}));
  EXPECT_FALSE(decodePng(std::span(bytes).first(bytes.size() / 2)));
  EXPECT_FALSE(decodePng({}));
  EXPECT_TRUE(encodePng(Image{}).empty());
}

TEST(Atlas, namesItsSpritesExactly) {
  TestRun run({.files = {{"UI/Test.xml", R"(<atlas size="32">
    <sprite name="SketchBack_Fantanstic" glyph="♔" plate="round"/>
    <sprite name="panel" plate="panel" width="64" height="48" border="12"/>
    <sprite name="odd" plat="round"/>
    <sprite name="lost" glyph="𓀀𝒳"/>
  </atlas>)"}}});
  const AtlasRef atlas = load<Atlas>("UI/Test");
  ASSERT_TRUE(atlas);
  // A misspelt attribute is logged, but the atlas and its other sprites still load.
  EXPECT_TRUE(run.logged("odd: unknown attribute plat"));
  const SpriteRef panel = load<Sprite>("UI/Test/panel");
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->pixels.size(), (Vec2{64, 48}));
  EXPECT_EQ(panel->border.left, 12);
  EXPECT_TRUE(load<Sprite>("UI/Test/SketchBack_Fantanstic"));
  // Sprites are found only by the exact spelling in the file, even where that is an odd one.
  EXPECT_FALSE(load<Sprite>("UI/Test/SketchBack_Fantastic"));
  EXPECT_FALSE(load<Sprite>("UI/Missing/panel"));
  EXPECT_FALSE(load<Atlas>("UI/Missing"));
}

TEST(Capture, givesABlackPictureWithoutADevice) {
  TestRun run;
  const Image image = capture({0, 0, 1334, 750});
  EXPECT_EQ(image.width, 1334);
  // Without a device the picture still has the size asked for and is opaque black, so callers need
  // no special case.
  EXPECT_EQ(image.at(1333, 749), (Color8{0, 0, 0, 255}));
}

TEST(Text, isMeasuredFromTheFont) {
  TestRun run;
  const TextStyle style{.size = 20};
  const float word = textWidth("Vextrum", style);
  EXPECT_GT(word, 50);
  EXPECT_LT(word, 90);
  EXPECT_NEAR(textWidth("VextrumVextrum", style), 2 * word, 2);
  EXPECT_LT(textWidth("AV", style), textWidth("A", style) + textWidth("V", style))
    << "letters are set closer where they fit";
  EXPECT_EQ(textWidth("", style), 0);

  std::vector<ShapedGlyph> glyphs;
  shapeText("a🜔א", style, glyphs);
  ASSERT_EQ(glyphs.size(), 3u);
  // textStart counts bytes of UTF-8: the letter takes 1 and the sign after it 4, so the third
  // glyph starts at 5.
  EXPECT_EQ(glyphs[1].textStart, 1);
  EXPECT_EQ(glyphs[2].textStart, 5);
  // Glyph 0 is the one a font shows for a missing character.
  for (const ShapedGlyph& glyph : glyphs) EXPECT_NE(glyph.glyph, 0u) << "a font has each of them";

  const auto doubleF = [&](const char* text) {
    glyphs.clear();
    shapeText(text, {.italic = true}, glyphs);
    // The second glyph is the first f in both words. It must not change because the word ends soon
    // after.
    return glyphs.at(1).glyph;
  };
  EXPECT_EQ(doubleF("off the grid"), doubleF("offer")) << "that of a word's end is too bold";
}

TEST(Mesh, refusesWhatDoesNotFit) {
  TestRun run;
  const MeshRef mesh = Mesh::make();
  const std::vector<Vec3> points{{0, 0, 0}, {1, 0, 0}, {0, 2, 0}};
  EXPECT_TRUE(mesh->set(points, {}, {}, std::vector{0, 1, 2}));
  EXPECT_EQ(mesh->bounds().high, (Vec3{1, 2, 0}));
  // Three points allow the indices 0 to 2, and the indices must come in threes. Each refused call
  // leaves the mesh with its earlier triangle.
  EXPECT_FALSE(mesh->set(points, {}, {}, std::vector{0, 1, 3}));
  EXPECT_FALSE(mesh->set(points, {}, {}, std::vector{0, 1}));
  EXPECT_FALSE(mesh->movePoints(std::vector<Vec3>(2)));
  EXPECT_EQ(mesh->triangles().size(), 3u);
  EXPECT_TRUE(mesh->movePoints(std::vector<Vec3>{{0, 0, 0}, {5, 0, 0}, {0, 2, 0}}));
  // Moving points has to renew the bounds as well.
  EXPECT_EQ(mesh->bounds().high.x, 5);
  EXPECT_FLOAT_EQ(Mesh::sphere()->bounds().high.y, 0.5f);
}

// A wedge with its right angle at the lower left, in a small part of its square.
TEST(Icons, FillTheirRoomTurnAndFlipAndShowALetterWhereTheyAreMissing) {
  const struct {
    const char* attributes;
    bool lowerLeft, lowerRight, upperRight;
  } cases[] = {{"icon='wedge'", true, true, false},
               {"icon='wedge' flip='true'", true, true, true},
               {"icon='wedge' turn='180'", false, true, true}};
  const auto drawn = [](const std::string& attributes) {
    // The wedge fills only part of its square, so it reaches the corners of the texture only if it
    // is enlarged to fit.
    TestRun run({.files = {{"Icons/wedge.svg", "<path d='M64 64v128h128v-16L80 64z'/>"},
                           {"Mark.xml", "<texture size='64' " + attributes + "/>"}}});
    return load<Texture>("Mark")->read();
  };
  for (const auto& [attributes, lowerLeft, lowerRight, upperRight] : cases) {
    // Rows count from the bottom, so 5 * 64 + 5 is near the lower left corner and 58 * 64 + 58
    // near the upper right. Flipping moves the right angle to the lower right; half a turn moves
    // it to the upper right and empties the lower left.
    const std::vector<Color> pixels = drawn(attributes);
    EXPECT_EQ(pixels[5 * 64 + 5].a > 0.9f, lowerLeft) << attributes;
    EXPECT_EQ(pixels[5 * 64 + 58].a > 0.9f, lowerRight) << attributes;
    EXPECT_EQ(pixels[58 * 64 + 58].a > 0.9f, upperRight) << attributes;
  }
  // An icon without a file gives the same picture as the capital first letter of its name.
  EXPECT_EQ(drawn("icon='pikeman'"), drawn("glyph='P'"));
}

// A broad slope, and on it a small red mark that is written first.
TEST(Scenery, HasABorderOfTheColoursOfItsLargestMark) {
  const auto drawn = [](const std::string& plate, const std::string& marks) {
    TestRun run({.files = {{"Icons/wedge.svg", "<path d='M64 64v128h128v-16L80 64z'/>"},
                           {"Mark.xml", "<texture size='96' plate='" + plate + "'>" + marks + "</texture>"}}});
    return load<Texture>("Mark")->read();
  };
  // The small red mark comes first and the large blue one second, so a border that took the
  // colours of the first mark would be caught.
  const std::string marks = "<mark icon='wedge' glyphSize='0.1' shift='-0.2 -0.2' ink='#FF0000' wash='#FF0000'/>"
                            "<mark icon='wedge' ink='#0000FF' wash='#2020FF'/>";
  const auto count = [](const std::vector<Color>& pixels, auto fits) {
    // Counts only nearly opaque pixels, which leaves out soft edges.
    return std::ranges::count_if(pixels, [&](Color c) { return c.a > 0.9f && fits(c); });
  };
  const auto isWhite = [](Color c) { return std::min({c.r, c.g, c.b}) > 0.7f; };
  const auto isBlue = [](Color c) { return c.b > 2 * c.r; };
  const std::vector<Color> figure = drawn("figure", marks), scenery = drawn("scenery", marks);
  // The figure has a white border. The scenery has none, and its border adds to the blue pixels
  // instead.
  EXPECT_GT(count(figure, isWhite), 500);
  EXPECT_EQ(count(scenery, isWhite), 0);
  EXPECT_GT(count(scenery, isBlue), count(figure, isBlue) + 100);
  // With no mark there is no colour to take, and nothing opaque is drawn.
  EXPECT_EQ(count(drawn("scenery", ""), [](Color) { return true; }), 0);
}
