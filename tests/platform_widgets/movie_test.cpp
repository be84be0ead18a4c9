/*
 * Plays small films that the tests write themselves and checks when the routine ends and what it
 * reports in MovieEnd. The length of a film and the frames run since its start decide what is
 * expected, as film time is real time. In the tests of the ending, the variable for the result
 * starts with a value other than the expected one, so a result that is never written is noticed.
 */
#include "platform/widgets/movie.h"
#include "harness/finger.h"
#include "harness/test_run.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "platform/picture/film.h"
#include "platform/picture/target.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/widget_rect.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

// Has nothing of its own; a routine is started on a component, and this is the one.
class Cinema : public Component {
  BOOST_DESCRIBE_CLASS(Cinema, (Component), (), (), ())
};
PLATFORM_CLASS(Cinema)

// Green pictures, 64 x 48.
void writeFilm(const TestRun& run, float seconds) {
  constexpr int picturesInASecond = 20;
  FilmWriter film((run.folder / "package" / "Green.mp4").string(), 64, 48, picturesInASecond);
  // The loop writes 20 pictures for each second, so half a second gives ten.
  for (int i = 0; i < seconds * picturesInASecond; ++i) film.add(Image(64, 48, {0, 200, 0, 255}));
  film.finish(std::vector<int16_t>(filmSoundRate));
}

// The routine keeps the address of the result, which must therefore live until the film is over.
RoutineRef startFilm(const char* path, bool tapEnds, MovieEnd& end) {
  return start(makeObject("Cinema").add<Cinema>(), playMovie(path, 1, tapEnds, &end));
}

}  // namespace

TEST(Movie, isOverAtOnceWithoutAPicture) {
  TestRun run;
  MovieEnd end = MovieEnd::Failed;
  // With nothing shown, a film counts as played without regard to its file, so not even a missing
  // one is a failure.
  EXPECT_FALSE(startFilm("Missing.mp4", false, end).running());
  EXPECT_EQ(end, MovieEnd::Played);
}

TEST(Movie, playsInRealTimeInTheMiddleOfABlackScreen) {
  TestRun run({.show = Show::Offscreen});
  writeFilm(run, 0.5f);
  setGameSpeed(0);
  MovieEnd end = MovieEnd::Failed;
  const RoutineRef film = startFilm("Green.mp4", false, end);
  // 0.4 of 0.5 seconds have passed, and after two more frames 0.6, although the game stands still.
  run.frames(4, 0.1f);
  EXPECT_TRUE(film.running());
  // Encoding changes colours slightly, so the green is not compared exactly.
  EXPECT_GT(capture({667, 375, 1, 1}).at(0, 0).g, 150);
  // 47 pixels left of the centre is outside a film 64 wide, so the film is not stretched over the
  // screen.
  EXPECT_EQ(capture({620, 375, 1, 1}).at(0, 0), (Color8{0, 0, 0, 255}));
  run.frames(2, 0.1f);
  EXPECT_FALSE(film.running());
  EXPECT_EQ(end, MovieEnd::Played);
}

TEST(Movie, endsByATapWhereThatIsWanted) {
  TestRun run({.show = Show::Offscreen});
  writeFilm(run, 2);
  Finger finger(run);
  MovieEnd end = MovieEnd::Played, patient = MovieEnd::Failed;
  // Both films run at once, and the same taps must end only the one that allows it.
  const RoutineRef skipped = startFilm("Green.mp4", true, end), seen = startFilm("Green.mp4", false, patient);
  run.frames(4, 0.1f);
  // A tap this early is ignored, as it may be the second half of the double click that began the
  // film.
  finger.tap({100, 100});
  EXPECT_TRUE(skipped.running()) << "a double click began it";
  run.frames(2, 0.1f);
  finger.tap({100, 100});
  EXPECT_FALSE(skipped.running());
  EXPECT_EQ(end, MovieEnd::Skipped);
  EXPECT_TRUE(seen.running());
}

TEST(Movie, keepsTheTapThatEndsItFromTheButtonBeneath) {
  TestRun run({.show = Show::Offscreen});
  writeFilm(run, 2);
  SceneObject& button = makeObject("Button");
  button.add<WidgetRect>().extent = {100, 100};
  button.add<PushButton>();
  int clicks = 0;
  button.find<PushButton>()->clicked->add([&] { ++clicks; });
  Finger finger(run);
  // This tap proves that the button works, so its later silence is due to the film.
  finger.tap(button);
  EXPECT_EQ(clicks, 1);

  MovieEnd end = MovieEnd::Played;
  // The returned reference is dropped, and the film plays on without it.
  startFilm("Green.mp4", true, end);
  // Long enough for a tap to count.
  run.frames(6, 0.1f);
  finger.tap(button);
  EXPECT_EQ(end, MovieEnd::Skipped);
  EXPECT_EQ(clicks, 1);
  finger.tap(button);
  EXPECT_EQ(clicks, 2);
}

TEST(Movie, thatCannotBeReadFailsWithOneError) {
  TestRun run({.files = {{"Broken.mp4", "no film"}}, .show = Show::Offscreen});
  for (const char* path : {"Missing.mp4", "Broken.mp4"}) {
    // The log is emptied for each file, so every failure must bring its own single error.
    run.forgetLog();
    MovieEnd end = MovieEnd::Played;
    EXPECT_FALSE(startFilm(path, false, end).running());
    EXPECT_EQ(end, MovieEnd::Failed);
    EXPECT_EQ(run.errors().size(), 1u);
  }
}
