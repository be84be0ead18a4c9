/*
 * Checks how materials keep shader properties, how drawables share or copy them, and how they are
 * read from XML. Each test opens a TestRun first, because the files, the error log and the
 * numbering of materials go with the run. A material is shared from card to copied card until
 * ownMaterial() gives one card a copy of its own.
 */
#include "platform/picture/material.h"
#include "harness/test_run.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(Material, keepsWhatItsShaderKnows) {
  TestRun run;
  const MaterialRef material = Material::make("Effect");
  EXPECT_TRUE(material->has("_DiffuseColor"));
  EXPECT_EQ(material->getVec4("_UVSpeed"), (Vec4{0, 0, 1, 1}));
  material->set("_DiffuseColor", Color{1, 0, 0, 0.5f});
  EXPECT_EQ(material->getColor("_DiffuseColor"), (Color{1, 0, 0, 0.5f}));
  material->set("_TintColor", Color{1, 0, 0, 1});
  EXPECT_FALSE(material->has("_TintColor"));
  EXPECT_EQ(material->getColor("_TintColor"), (Color{0, 0, 0, 0}));
  EXPECT_EQ(Material::make("Nothing"), nullptr);
  // The calls above name both an unknown property and an unknown shader, yet just one error is
  // logged in all.
  EXPECT_EQ(run.errors().size(), 1u);
  EXPECT_TRUE(shaderExists("C3/UI_TextShine"));
  EXPECT_FALSE(shaderExists("Hidden/FogBlur"));
}

TEST(Material, copiesHaveIdsOfTheirOwnAndFreeThemselves) {
  TestRun run;
  const MaterialRef material = Material::make("Figure");
  material->name = "Area";
  EXPECT_EQ(material->id(), 1);
  const MaterialRef copy = material->copy();
  EXPECT_EQ(copy->name, "Area");
  EXPECT_NE(copy->id(), material->id());

  SceneObject& object = makeObject("Effect");
  Card& card = object.add<Card>();
  card.materials = {material};
  Card* second = copyObject(object)->find<Card>();
  EXPECT_EQ(second->materials[0]->id(), material->id());
  // The first call puts a copy in the place of the shared material and later calls return that
  // same copy. The copied card keeps the shared one.
  const MaterialRef own = card.ownMaterial();
  EXPECT_NE(own, material);
  EXPECT_EQ(card.ownMaterial(), own);
  EXPECT_EQ(second->materials[0], material);
  EXPECT_EQ(card.ownMaterial(3), nullptr);

  const int living = Material::living();
  for (int i = 0; i < 1000; ++i) {  // as pooled effects do at each use
    card.materials = {material};
    card.ownMaterial();
  }
  // Setting the list anew drops the card's previous copy. After 1000 rounds the card's newest copy
  // and the one in own are left, one more than before the loop.
  EXPECT_EQ(Material::living(), living + 1) << "besides the copy held here";
}

TEST(Material, isReadFromItsFile) {
  TestRun run(
    {.files = {{"Flame.xml",
                "<material shader='Effect' blend='Additive' texture='Glow' repeat='true' _DiffuseColor='1 0.5 0 1'/>"},
               {"Glow.xml", "<texture plate='glow' size='32'/>"},
               {"Odd.xml", "<material shader='Efect'/>"}}});
  const MaterialRef flame = load<Material>("Flame");
  ASSERT_TRUE(flame);
  EXPECT_EQ(flame->name, "Flame");
  EXPECT_EQ(flame->blend, Blend::Additive);
  EXPECT_TRUE(flame->repeats());
  EXPECT_EQ(flame->getColor("_DiffuseColor"), (Color{1, 0.5f, 0, 1}));
  // The texture attribute fills _MainTex, and 32 is the size given in Glow.xml.
  EXPECT_EQ(flame->getTexture("_MainTex")->width(), 32);
  EXPECT_FALSE(load<Material>("Odd"));
  EXPECT_TRUE(run.logged("There is no shader"));
}
