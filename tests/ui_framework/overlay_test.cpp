// The interface over a battlefield: icons, rich text, a figure in front of a panel, plates in the world, a frozen view.
#include "harness/folders.h"
#include "harness/gallery.h"
#include "harness/pictures.h"
#include "ui_run.h"

#include "platform/widgets/canvas.h"
#include "ui/framework/widgets/polygon.h"

using namespace platform;

namespace {

// Builds the whole scene in its constructor, and the order matters: the templates are copied into
// the package folder before Make loads them, the sprite manager exists before icons are asked for,
// and the camera is there before the plates take its rotation.
struct Overlay : Gallery {
  SceneObject* kOverlay = nullptr;

  Overlay() : Gallery(Show::Offscreen) {
    makeFolders(folder / "package/Overlay");
    for (const auto& kFile : filesIn(sourceFolder() / "tests/ui_framework/overlay"))
      writeFile(folder / "package/Overlay" / kFile.filename(), *readText(kFile));
    makeObject("Managers").add<UI_SpriteManager>();
    makeInterfaceCamera();
    kOverlay = Make("Overlay", nullptr);
    FillPurse();
    FillUnit();
    FillSkills();
    AddPlates();
  }
  SceneObject* Make(const std::string& kName, SceneObject* kParent) {
    return copyObject(*load<ObjectTemplate>("Overlay/" + kName), kParent);
  }
  SceneObject* At(const std::string& kPath) { return find("Overlay/" + kPath); }
  void KeepPicture(const std::string& kName) {
    // Changes made just before the call get two frames to reach the screen before the picture is
    // kept.
    frames(2);
    keepPicture(kName);
  }

  void FillPurse() {
    // The amounts grow with the id, from 48,211 for cash 1 to 4,821,100 for cash 100, so short and
    // long numbers are both formatted. In the template the picture is the first child and the
    // label the second.
    const int kCash[] = {1, 2, 24, 27, 100};
    for (int iCash : kCash) {
      SceneObject& kCoin = *Make("Coin", At("Purse"));
      kCoin.children()[0]->find<Picture>()->sprite = UI_Helper::GetCashIcon(iCash);
      kCoin.children()[1]->find<Label>()->text = UI_Helper::FormatCashString(uint64_t(iCash) * 48'211);
    }
  }
  void FillUnit() {
    At("Unit/Flag")->find<Picture>()->sprite = UI_Helper::GetRaceFlagIcon(4);
    const std::vector<float> kValues = {0.9f, 0.5f, 0.8f, 0.45f, 0.7f, 0.6f, 0};
    // The chart and its rim are drawn without values as full hexagons, and the values go into a
    // third polygon with the same number of corners, so that the shapes lie over each other.
    At("Unit/Chart")->find<UI_Polygon>()->DrawPolygon(6);
    At("Unit/Chart/Rim")->find<UI_Polygon>()->DrawPolygon(6);
    At("Unit/Chart/Values")->find<UI_Polygon>()->DrawPolygon(6, kValues);
    for (int iAttribute : {0, 2, 6, 10}) {
      SceneObject& kRow = makeObject("Row", At("Unit/Attributes"));
      kRow.add<WidgetRect>().extent = {140, 36};
      SceneObject& kIcon = makeObject("Icon", &kRow);
      kIcon.add<WidgetRect>().extent = {32, 32};
      // The row is 140 wide. The icon covers -66 to -34 and the text -25 to 65, which leaves a gap
      // of 9 between them.
      rectOf(kIcon)->place.x = -50;
      kIcon.add<Picture>().sprite = UI_Helper::GetUnitAttributeIcon(iAttribute);
      SceneObject& kText = makeObject("Text", &kRow);
      kText.add<WidgetRect>().extent = {90, 32};
      rectOf(kText)->place.x = 20;
      auto& kLabel = kText.add<Label>();
      // Gives 120, 190, 330 and 470 for the four attributes.
      kLabel.text = std::to_string(120 + 35 * iAttribute);
      kLabel.color = *readHexColor("#3D2618");
      kLabel.align = Align::Left;
    }
  }
  void FillSkills() {
    float fCooldown = 0;
    for (int iSystem : {UI_SYSTEM_HERO, UI_SYSTEM_RESPAWN, UI_SYSTEM_CHALLENGE}) {
      SceneObject& kSkill = *Make("Skill", At("Skills"));
      kSkill.children()[0]->find<Picture>()->sprite = UI_Helper::GetUISystemIcon(iSystem);
      kSkill.children()[0]->find<Picture>()->color = ColorOf255(130, 42, 28);
      // The three skills show fills of 0, 0.35 and 0.7, as the value is raised after its use.
      kSkill.children()[1]->find<Picture>()->fill = fCooldown;
      fCooldown += 0.35f;
    }
  }
  void AddPlates() {
    // Every sixth figure gets a plate, and its bar shrinks with the index: full at 0, 0.82 at 6,
    // 0.64 at 12.
    for (size_t i = 0; i < figures.size(); i += 6) {
      SceneObject& kPlate = *Make("Plate", figures[i]);
      kPlate.setPosition({0, 2.5f, 0});
      // The plate hangs on its figure and would turn with it. Setting the world rotation makes it
      // face the way the camera does, whichever way the figure stands.
      kPlate.setWorldRotation(camera.object().worldRotation());
      kPlate.children()[0]->children()[0]->find<Picture>()->fill = 1 - static_cast<float>(i) * 0.03f;
      kPlate.children()[1]->find<Label>()->text = "Unit " + std::to_string(i);
    }
  }
};

TEST(InterfaceOverABattlefield, IsLookedAt) {
  Overlay kOverlay;
  UI_Helper::Tween_TextAnim_Shine(*kOverlay.At("Shine")->find<Label>(), 1, 0.2f, 0.5f);
  kOverlay.frames(12, 0.05f);
  kOverlay.KeepPicture("overlay");

  const TargetRef kStill = std::make_shared<Target>(1334, 750, 24);
  // The camera draws one frame into the target and is then switched off, so the texture keeps that
  // view. Switching it off before the frame would leave nothing to show. The picture is turned on
  // last, once it has its texture.
  kOverlay.camera.target = kStill;
  kOverlay.frames(1);
  kOverlay.camera.enable(false);
  kOverlay.At("Still")->find<TexturePicture>()->texture = kStill->texture();
  kOverlay.At("Still")->switchTo(true);
  kOverlay.KeepPicture("overlay_frozen");
  EXPECT_THAT(kOverlay.errors(), testing::IsEmpty());
}

}  // namespace
