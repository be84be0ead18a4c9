// A screen with every kind of widget, looked at and played.
#include "harness/finger.h"
#include "harness/folders.h"
#include "harness/pictures.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/input.h"
#include "platform/picture/camera.h"
#include "platform/picture/sprite.h"
#include "platform/picture/target.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/scroll_pane.h"
#include "ui/framework/widgets/tab.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

using namespace platform;

namespace {

// Each name serves three times: as the name of the cell, in the path of its sprite and, with a
// capital, as its label.
constexpr const char* wares[] = {"salt", "sulfur", "mercury", "fire", "water", "air", "earth", "gold", "silver"};

// The root of the sample. It fills the list when created and opens the first tab on the first
// frame. Wares and slots look for it above themselves and share its ghost, so that a slot can tell
// whether a ware is being dragged out.
class SampleScreen : public Component {
public:
  Ref<Label> result, heatText;
  Ref<Picture> heat, filled;
  Ref<WidgetRect> ghost;
  Ref<ScrollPane> list;
  void OnHeat(float value) {
    heatText->text = "Heat " + std::to_string(cut<int>(value));
    heat->fill = value / 10;
  }
  void OnQuickly() { result->text = "It boils"; }
  void OnTab(int iTab) { object().findBelow<UI_TabGroup>().front()->SetTabSelect(iTab); }
  void OnBrew();
  void firstFrame() override { OnTab(0); }
  void created() override;
  // Raised with each drop that a slot accepts, and read by OnBrew.
  int slotsFilled = 0;
  BOOST_DESCRIBE_CLASS(SampleScreen, (Component),
                       (result, heatText, heat, filled, ghost, OnHeat, OnQuickly, OnTab, OnBrew), (), ())
};

// A cell of the list: sideways it is dragged out, otherwise the list scrolls.
class SampleWare : public Component, public PointerTaker {
public:
  Ref<Picture> icon;
  Ref<Label> label;
  unsigned kinds() const override { return PointerEvent::BeginDrag | PointerEvent::Drag | PointerEvent::EndDrag; }
  void pointer(PointerEvent::Kind kind, PointerEvent& event) override {
    // A ware has to hang below both a SampleScreen and a ScrollPane.
    auto& screen = *object().findAbove<SampleScreen>();
    auto& list = *object().findAbove<ScrollPane>();
    if (kind == PointerEvent::BeginDrag) {
      // The first movement decides for the whole drag. Straight up is 0 degrees and stays with the
      // list, straight sideways is 90 and pulls the ware out; 45 and 135 themselves still scroll.
      const float angle = angleBetween(event.movement, {0, 1});
      m_mine = angle > 45 && angle < 135;
      screen.ghost->object().switchTo(m_mine);
      screen.ghost->object().find<Picture>()->sprite = icon->sprite;
      // The list rests while a ware is out; EndDrag turns it on again.
      if (m_mine) list.enable(false);
    }
    // A drag that is not ours goes to the list complete, with its begin and end as well as the
    // moves between.
    if (!m_mine) return handOn(list, kind, event);
    followPointer(screen.ghost->object(), object(), event);
    if (kind != PointerEvent::EndDrag) return;
    screen.ghost->object().switchTo(false);
    list.enable(true);
  }
  BOOST_DESCRIBE_CLASS(SampleWare, (Component), (icon, label), (), ())
private:
  bool m_mine = false;
};

class SampleSlot : public Component, public PointerTaker {
public:
  Ref<Picture> icon;
  unsigned kinds() const override { return PointerEvent::Drop; }
  void pointer(PointerEvent::Kind, PointerEvent& event) override {
    auto& screen = *object().findAbove<SampleScreen>();
    // The ghost is on during a sideways drag alone, so a scroll that ends over the slot fills
    // nothing. This also needs Drop to come before EndDrag, where the ware switches the ghost off.
    if (!screen.ghost->object().on()) return;
    icon->sprite = event.dragged->find<SampleWare>()->icon->sprite;
    icon->object().switchTo(true);
    ++screen.slotsFilled;
    screen.result->text = "The circle holds " + icon->sprite->name;
  }
  BOOST_DESCRIBE_CLASS(SampleSlot, (Component), (icon), (), ())
};

void SampleScreen::OnBrew() {
  result->text = object().findBelow<TextEntry>().front()->text + " of " + std::to_string(slotsFilled);
}

void SampleScreen::created() {
  ScrollPane& list = *object().findBelow<ScrollPane>().front();
  for (const char* name : wares) {
    SceneObject& cell = *copyObject(*load<ObjectTemplate>("Sample/Ware"), &list.content->object());
    // The path to a cell ends in this name, as in content/sulfur.
    cell.name = name;
    auto& ware = *cell.find<SampleWare>();
    ware.icon->sprite = load<Sprite>(std::string("Sample/Wares/") + name);
    // name + 1 skips the first letter: salt becomes S and alt.
    ware.label->text = std::string(1, static_cast<char>(std::toupper(name[0]))) + (name + 1);
  }
}

PLATFORM_CLASS(SampleScreen)
PLATFORM_CLASS(SampleWare)
PLATFORM_CLASS(SampleSlot)

std::map<std::string, std::string> sampleFiles() {
  std::map<std::string, std::string> files;
  // Reads one level of the folder and puts each file under Sample/, the prefix that the load calls
  // use.
  for (const auto& entry : std::filesystem::directory_iterator(sourceFolder() / "tests/platform_widgets/sample"))
    files["Sample/" + entry.path().filename().string()] = *readText(entry.path());
  return files;
}

struct Sample {
  explicit Sample(Show show) : run({.files = sampleFiles(), .wholeGame = true, .show = show}) {
    copyObject(*load<ObjectTemplate>("Sample/Sample"));
    // Gives firstFrame its turn before a test touches anything.
    run.frames(2);
  }
  void keepPicture(const std::string& name) {
    // Lets play run the same way with and without a picture.
    if (run.run().settings().show != Show::Nothing) ::keepPicture(name);
  }
  // The path must exist, since what is found is dereferenced at once.
  SceneObject& at(const std::string& path) { return *run.find("Sample/Panel/" + path); }
  std::string result() { return run.find<Label>("Sample/Panel/result")->text; }
  TestRun run;
  Finger finger{run};
};

// Drags a substance into the circle, throws the list, sets the heat, names the brew and reads what comes of it.
void play(Sample& sample) {
  Finger& finger = sample.finger;
  auto& list = *sample.at("Wares").find<ScrollPane>();
  finger.press(Finger::middleOf(sample.at("Wares/viewport/content/sulfur")));
  // Sideways out of the list, so the ware takes the drag: the ghost appears and the list rests.
  finger.slideTo({400, 480}, 2);
  EXPECT_TRUE(sample.run.find("Sample/ghost")->on());
  EXPECT_FALSE(list.enabled());
  sample.keepPicture("widgets_drag");
  finger.slideTo(Finger::middleOf(sample.at("Circle/Slot_0")), 4);
  finger.lift();
  EXPECT_EQ(sample.result(), "The circle holds sulfur");
  EXPECT_FALSE(sample.run.find("Sample/ghost")->on());
  EXPECT_TRUE(list.enabled());

  finger.press({250, 200});
  // Upright this time, so the drag goes to the list and the ghost stays off.
  finger.slideTo({250, 350}, 5);
  finger.lift();
  const float thrown = list.content->place.y;
  sample.run.frames(10);
  EXPECT_GT(list.content->place.y, thrown + 20);  // it glides on
  EXPECT_FALSE(sample.run.find("Sample/ghost")->on());

  // The tab serves here as a place along the track, the one where the heat is 7. Selecting it is
  // left to the tap below.
  finger.drag(sample.at("Settings/heatSlider/track/handle"), sample.at("Settings/Tabs/Tab_1"));
  EXPECT_EQ(sample.at("Settings/heatText").find<Label>()->text, "Heat 7");
  finger.tap(sample.at("Settings/Tabs/Tab_1"));
  EXPECT_EQ(sample.at("Settings/Tabs/Tab_1").find<UI_Tab>()->State(), UI_Helper::TS_SELECT);
  finger.tap(sample.at("Settings/Quickly"));
  EXPECT_EQ(sample.result(), "It boils");
  finger.tap(sample.at("Settings/Buttons/Empty"));  // not pressable

  finger.tap(sample.at("Settings/entry"));
  // Backspace removes the entry's last letter and s takes its place. The frame after it lets the
  // entry take in both before Brew reads the text.
  single<Input>().feedKey(Key::Backspace, true);
  single<Input>().feedText("s");
  sample.run.frames(1);
  finger.tap(sample.at("Settings/Buttons/Brew"));
  EXPECT_EQ(sample.result(), "Aqua regis of 1");
}

TEST(SampleScreenTest, isPlayedOnTheScreen) {
  Sample sample(Show::Offscreen);
  makeInterfaceCamera();
  sample.run.frames(2);
  sample.keepPicture("widgets");
  play(sample);
  sample.keepPicture("widgets_played");
  EXPECT_THAT(sample.run.errors(), testing::IsEmpty());
}

TEST(SampleScreenTest, isPlayedWithoutAPicture) {
  Sample sample(Show::Nothing);
  play(sample);
  EXPECT_THAT(sample.run.errors(), testing::IsEmpty());
}

}  // namespace
