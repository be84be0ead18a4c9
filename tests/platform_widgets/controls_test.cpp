/*
 * Works the controls with a simulated finger and reads the outcome from a log that the listeners
 * write. Positions are in pixels, and an object placed at zero on the screen has its centre at
 * 667, 375, from which the numbers of the gestures follow. The second half is about a book of four
 * pages. There both the set of visible pages and the drawing order and width of their halves are
 * checked while a flip is running.
 */
#include "sample_screen.h"

#include "platform/ground/system/input.h"
#include "platform/widgets/page_book.h"

using namespace platform;

namespace {

struct Controls : WidgetTest {
  std::string log;
  // The listener keeps the bare pointer, so the text must outlive it, as literals do. It also
  // writes into the fixture and must not be called after the test.
  std::function<void()> note(const char* what) {
    return [this, what] { log += what; };
  }
};

TEST_F(Controls, buttonsCanShareTheirEvent) {
  SceneObject& real = make("Real", &screen, {-100, 0}, {50, 50});
  SceneObject& hand = make("Hand", &screen, {100, 0}, {50, 50});
  auto& realButton = real.add<PushButton>();
  auto& handButton = hand.add<PushButton>();
  realButton.clicked->add(note("open "));
  // From here both buttons hold the same event. What is added or removed through one of them holds
  // for the other.
  handButton.clicked = realButton.clicked;
  const ListenerId step = handButton.clicked->add(note("step "));
  finger.tap(real);
  finger.tap(hand);
  EXPECT_EQ(log, "open step open step ");
  log.clear();
  realButton.clicked->remove(step);
  finger.tap(real);
  EXPECT_EQ(log, "open ");
}

TEST_F(Controls, aButtonThatIsNotPressableStillTakesTheHit) {
  SceneObject& behind = make("Behind", &screen, {}, {200, 200});
  SceneObject& front = make("Front", &screen, {}, {50, 50});
  behind.add<PushButton>().clicked->add(note("behind "));
  auto& button = front.add<PushButton>();
  button.clicked->add(note("front "));
  // The button no longer clicks but still covers the one behind, which must stay silent.
  button.pressable = false;
  finger.tap(front);
  EXPECT_EQ(log, "");
  button.pressable = true;
  finger.tap(front);
  EXPECT_EQ(log, "front ");
}

TEST_F(Controls, aSliderTellsOnlyWhatThePlayerDoes) {
  SceneObject& object = make("Slider", &screen, {}, {300, 20});
  auto& slider = object.add<ValueSlider>();
  slider.high = 3;
  slider.changed.add([this](float value) { log += std::to_string(cut<int>(value)) + " "; });
  slider.value = 1;
  run.frames(2);
  EXPECT_EQ(log, "");
  // The slider is 300 wide, so its left end lies at 667 - 150 = 517 and each unit takes 100
  // pixels. 270 pixels from there are 2.7, which the listener cuts to 2.
  finger.press({517 + 270, 375});
  EXPECT_NEAR(slider.value, 2.7f, 0.001f);
  EXPECT_EQ(log, "2 ");
  // A finger beyond the right end gives the highest value and no more.
  finger.slideTo({1300, 375}, 1);
  finger.lift();
  EXPECT_EQ(slider.value, 3);
  slider.wholeSteps = true;
  // 1.7 is rounded to the nearest whole step.
  finger.tap({517 + 170, 375});
  EXPECT_EQ(slider.value, 2);
}

TEST_F(Controls, choosingRunsOnlyTheHandlerOfTheChosen) {
  SceneObject& first = make("First", &screen, {-100, 0}, {50, 50});
  SceneObject& second = make("Second", &screen, {100, 0}, {50, 50});
  auto& goOn = first.add<Choice>();
  auto& replay = second.add<Choice>();
  goOn.group = replay.group = "way";
  goOn.on = true;
  goOn.turnedOn.add(note("continue "));
  replay.turnedOn.add(note("replay "));
  finger.tap(second);
  // The second tap finds the choice already on. It must neither run the handler again nor turn the
  // choice off.
  finger.tap(second);
  EXPECT_EQ(log, "replay ");
  EXPECT_FALSE(goOn.on);
  EXPECT_TRUE(replay.on);
}

TEST_F(Controls, typingGoesToTheEntryThatWasTouched) {
  SceneObject& object = make("Entry", &screen, {}, {300, 30});
  auto& entry = object.add<TextEntry>();
  Input& input = single<Input>();
  // No entry has been touched yet, so this letter is lost.
  input.feedText("x");
  run.frames(1);
  finger.tap(object);
  input.feedText("addé");
  run.frames(1);
  // The three inputs arrive within one frame and must be handled in this order, or Backspace would
  // take a letter of the later text. It has to remove the whole accented letter, which is two
  // bytes in UTF-8, and Return adds nothing.
  input.feedKey(Key::Backspace, true);
  input.feedText("cash");
  input.feedKey(Key::Return, true);
  run.frames(1);
  EXPECT_EQ(entry.text, "addcash");
}

struct Books : Controls {
  SceneObject& object = make("Book", &screen, {}, {400, 300});
  // Built in place so that the pages and their halves exist before the PageBook is added to their
  // parent.
  PageBook& book = [this]() -> PageBook& {
    for (const char* name : {"Cover", "One", "Two", "Three"}) {
      SceneObject& page = make(name, &object, {}, {400, 300});
      for (const char* side : {"Left", "Right"}) make(side, &page, {}, {});
    }
    return object.add<PageBook>();
  }();
  std::string shown() const {
    std::string names;
    for (const SceneObject* page : object.children())
      if (page->on()) names += page->name;
    return names;
  }
  // In the order of drawing, with their widths in percent.
  std::string sides() const {
    std::string list;
    // Children are drawn in their order, so what comes later in the list lies on top.
    for (const SceneObject* page : object.children())
      for (const SceneObject* side : page->children())
        if (side->onInScene())
          list += page->name + " " + side->name + " " + std::to_string(std::lround(side->scale().x * 100)) + ", ";
    return list;
  }
};

TEST_F(Books, oneLeafTurnsOverTheTwoThatLieStill) {
  book.showPage(1);
  book.flip(0.75f);
  // A third of the flip is over. The leaf has turned 60 degrees, whose cosine is the half width of
  // One Right, and it is drawn last, over Two Right. At two thirds its back, Two Left, has the
  // same width and lies over One Left, so the two pages have changed places in the drawing order.
  run.frames(2, 0.125f);
  EXPECT_EQ(sides(), "Two Right 100, One Left 100, One Right 50, ");
  run.frames(2, 0.125f);
  EXPECT_EQ(sides(), "One Left 100, Two Left 50, Two Right 100, ");
  run.frames(3, 0.125f);
  EXPECT_EQ(sides(), "Two Left 100, Two Right 100, ");
}

TEST_F(Books, aFlipEndsOnTheNextPage) {
  EXPECT_EQ(shown(), "Cover");
  book.flip(1, note("done"));
  // Until the full second is over the book stays on the old page with both pages on. An eighth is
  // exact in binary, so the eighth frame ends the flip without a rounding error.
  run.frames(7, 0.125f);
  EXPECT_EQ(book.page(), 0);
  EXPECT_EQ(log, "");
  EXPECT_EQ(shown(), "CoverOne");
  run.frames(1, 0.125f);
  EXPECT_EQ(book.page(), 1);
  EXPECT_EQ(log, "done");

  book.flip(1, note("never"));
  run.frames(2, 0.125f);
  // Showing a page during a flip drops the flip together with its callback, even after the time it
  // would have taken.
  book.showPage(0);
  run.frames(10, 0.125f);
  EXPECT_EQ(book.page(), 0);
  EXPECT_EQ(shown(), "Cover");
  EXPECT_EQ(sides(), "Cover Left 100, Cover Right 100, ");
  EXPECT_EQ(log, "done");

  // This is the last page. A flip has nowhere to go and calls back without waiting for a frame.
  book.showPage(3);
  book.flip(1, note(" at once"));
  EXPECT_EQ(log, "done at once");
}

TEST_F(Books, aDragPastHalfTheWidthTurnsThePage) {
  SceneObject& button = make("Button", object.children()[0], {100, 0}, {50, 50});
  button.add<PushButton>().clicked->add(note("click"));
  // The press lands on the button, but the drag covers 367 of 400 pixels and turns the page, so no
  // click may follow.
  finger.drag({767, 375}, {400, 375});
  run.frames(30);
  EXPECT_EQ(book.page(), 1);
  EXPECT_EQ(log, "");
  // 117 pixels are less than half the width, and the page falls back.
  finger.drag({767, 375}, {650, 375});
  run.frames(30);
  EXPECT_EQ(book.page(), 1);
  finger.drag({500, 375}, {850, 375});
  run.frames(30);
  EXPECT_EQ(book.page(), 0);
}

}  // namespace
