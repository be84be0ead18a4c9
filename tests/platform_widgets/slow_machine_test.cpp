// What the player's hand does comes to the same on every machine, however many of its moves fall into one frame.
#include "sample_screen.h"

#include "platform/ground/system/gestures.h"
#include "platform/ground/system/input.h"

using namespace platform;

namespace {

// One move of the hand, told to the run at its time. A mouse reports 125 times a second.
struct Move {
  float at;  // seconds
  std::function<void(Input&)> tell;
};
using Moves = std::vector<Move>;

constexpr Vec2 start{400, 300};

Move press(float at) {
  return {at, [](Input& input) { input.feedButton(Button::Left, true); }};
}
Move release(float at) {
  return {at, [](Input& input) { input.feedButton(Button::Left, false); }};
}
Move focusLost(float at) {
  return {at, [](Input& input) { input.loseFocus(); }};
}
// Tells the input that the next click will show only its release.
Move pressMissed(float at) {
  return {at, [](Input& input) { input.missNextPress(); }};
}
Moves slide(float from, float until, Vec2 way) {
  Moves moves;
  // 125 moves a second, cut to whole ones: from 0.01 to 0.07 is 7.5, so 7. The last share is 1,
  // which brings the hand to start + way whatever was cut off.
  const int steps = static_cast<int>((until - from) * 125);
  for (int i = 1; i <= steps; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(steps);
    moves.push_back({mix(from, until, share), [=](Input& input) { input.feedMouse(start + way * share); }});
  }
  return moves;
}
Moves joined(std::vector<Moves> parts) {
  Moves all;
  for (Moves& part : parts) all.insert(all.end(), part.begin(), part.end());
  // Stable, so that moves of the same time keep the order of their parts.
  std::stable_sort(all.begin(), all.end(), [](const Move& a, const Move& b) { return a.at < b.at; });
  return all;
}
Moves clicks(int count) {
  Moves moves;
  // A press every 0.13 s, each held for 0.06 s, so five clicks end at 0.58 s.
  for (float at = 0; count-- > 0; at += 0.13f) moves.insert(moves.end(), {press(at), release(at + 0.06f)});
  return moves;
}

struct Felt {
  int taps = 0, clicks = 0;  // on the field, and on widgets
  Vec2 dragged;
  bool operator==(const Felt&) const = default;
};
// GoogleTest finds this by its name and prints with it when a row fails.
void PrintTo(const Felt& felt, std::ostream* out) {
  *out << felt.taps << " taps, " << felt.clicks << " clicks, dragged by " << felt.dragged.x << ", " << felt.dragged.y;
}

// A run with one recorder over the whole screen. Taps and drags arrive as gestures, clicks as
// pointer events, and both add to felt. TestRun is the first base, so the run is up when the
// constructor asks for Gestures.
struct Sheet : TestRun, GestureListener {
  Felt felt;
  Sheet() {
    single<Gestures>().listen(*this);
    SceneObject& screen = WidgetTest::makeCanvas("Screen", 300);
    Recorder& recorder = WidgetTest::make("Sheet", &screen, {}, {1334, 750}).add<Recorder>();
    recorder.wanted = PointerEvent::Click | PointerEvent::BeginDrag;
    recorder.then = [this](PointerEvent::Kind kind, PointerEvent&) { felt.clicks += kind == PointerEvent::Click; };
  }
  void tap(Vec2) override { ++felt.taps; }
  void drag(GesturePhase, Vec2, Vec2 delta) override { felt.dragged += delta; }

  // Plays the moves at a frame rate and returns what was felt. They must be sorted by time and not
  // empty, as the last one sets the end.
  Felt feel(const Moves& moves, float framesPerSecond) {
    // The lengths differ but average 1, so the rate holds over five frames.
    constexpr float uneven[] = {1, 0.6f, 1.7f, 0.9f, 0.8f};
    Input& input = single<Input>();
    input.feedMouse(start);
    frames(1);
    float now = 0;
    auto next = moves.begin();
    for (int frame = 0; now < moves.back().at + 1; ++frame) {
      const float seconds = uneven[frame % 5] / framesPerSecond;
      // What falls before the frame's end is told together. At 10 frames a second the first frame
      // ends at 0.1 s, so a press at 0 and a release at 0.06 arrive in the same frame.
      for (now += seconds; next != moves.end() && next->at < now; ++next) next->tell(input);
      frames(1, seconds);
    }
    return felt;
  }
};

TEST(SlowMachine, FeelsWhatTheHandDid) {
  // In the last row the release at 1.3 s has neither a press nor a missed one before it and counts
  // for nothing: 1 tap, 1 click. The row above it has a press at 1.2 s and counts 2.
  const struct {
    const char* what;
    Moves moves;
    Felt felt;
  } cases[] = {
    {"five quick clicks", clicks(5), {5, 5, {}}},
    {"a flick", joined({{press(0)}, slide(0.01f, 0.07f, {90, -40}), {release(0.075f)}}), {0, 0, {90, -40}}},
    {"a long way", joined({{press(0)}, slide(0.02f, 0.4f, {300, 0}), {release(0.41f)}}), {0, 0, {300, 0}}},
    {"a drag after a rest", joined({{press(0)}, slide(0.8f, 1.1f, {0, 200}), {release(1.2f)}}), {0, 0, {0, 200}}},
    {"a click and a flick",
     joined({clicks(1), {press(0.1f)}, slide(0.11f, 0.15f, {60, 0}), {release(0.16f)}}),
     {1, 1, {60, 0}}},
    {"the focus goes in mid-drag, and the button comes up over the window",
     joined({{press(0)}, slide(0.02f, 0.4f, {300, 0}), {focusLost(0.6f), release(0.7f)}}),
     {0, 0, {300, 0}}},
    {"it comes up elsewhere: the next click has only its release",
     {press(0), focusLost(0.2f), pressMissed(0.9f), release(1), press(1.2f), release(1.3f)},
     {2, 2, {}}},
    {"and later the button is pressed beside the picture, which nobody tells",
     {press(0), focusLost(0.2f), pressMissed(0.9f), release(1), release(1.3f)},
     {1, 1, {}}},
  };
  for (const auto& row : cases)
    for (const float framesPerSecond : {10, 20, 45}) {
      SCOPED_TRACE(testing::Message() << row.what << " at " << framesPerSecond << " frames a second");
      // A fresh Sheet for each rate, because felt only adds up.
      EXPECT_EQ(Sheet().feel(row.moves, framesPerSecond), row.felt);
    }
}

}  // namespace
