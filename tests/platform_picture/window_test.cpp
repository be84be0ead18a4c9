/*
 * Checks a real SDL window: its size and density, its waiting for the screen, and the way from SDL
 * events to Input. WindowRun opens the window and runs one frame before a test begins. The helpers
 * build events, the tests push them into SDL's queue, and the next frame turns them into touches,
 * keys and text. SDL counts y from the top and Input from the bottom, so expected places are
 * turned over.
 */
#include "harness/test_run.h"
#include "platform/ground/system/input.h"
#include "platform/picture/display.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>
#include <gtest/gtest.h>

using namespace platform;

namespace {

struct WindowRun : TestRun {
  WindowRun() : TestRun({.show = Show::Window}) { frames(1); }
};

TEST(Window, suitsItsScreen) {
  const struct {
    Vec2 screen;
    float width;
  } cases[] = {
    {{1024, 768}, 0.9f * 1024},  {{1366, 720}, 0.9f * 720 / 750 * 1334},   {{1920, 1040}, 1334},
    {{3840, 2100}, 0.7f * 3840}, {{3840, 1000}, 0.9f * 1000 / 750 * 1334},
  };
  for (const auto& [screen, width] : cases) {
    const Vec2 size = Display::windowSizeOn(screen);
    EXPECT_NEAR(size.x, width, 0.5f);
    EXPECT_NEAR(size.x / size.y, 1334 / 750.0f, 0.001f) << "it has the surface's form";
  }
  const WindowRun run;
  EXPECT_NEAR(display().surfaceOnWindow().width, 0.9f * 1024, 1) << "a window of the test's screen";
}

TEST(Window, showsColoursAsGivenWhateverTheDriverTakesThemFor) {
  WindowRun run;
  // With this switch on, OpenGL would convert colours as it writes them to an sRGB surface, and
  // they would come out lighter.
  EXPECT_FALSE(glIsEnabled(GL_FRAMEBUFFER_SRGB_EXT));
}

TEST(Window, isFilledWithWholePixelsByACard) {
  WindowRun run;
  const struct {
    int width, height;
    // Window size over surface size, for example 1920 / 1334 = 1.44. It stays at 1 for a smaller
    // window and stops at 2, though 3840 / 1334 would be 2.88.
    Vec2 byCard;
  } cases[] = {{1000, 1000, {1, 1}},
               {1334, 750, {1, 1}},
               {1920, 1080, {1920 / 1334.0f, 1080 / 750.0f}},
               {2688, 1511, {2688 / 1334.0f, 1511 / 750.0f}},  // as it opens on a screen of 3840
               {3840, 2160, {2, 2}}};
  for (const bool byCard : {false, true}) {
    display().setDrawnByCard(byCard);
    for (const auto& each : cases) {
      const Vec2 before = display().density();
      SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), each.width, each.height);
      run.frames(1);
      // A new size counts only once it has lasted: the first frame keeps the old density and the
      // second takes the new one.
      EXPECT_EQ(display().density(), before) << "the player still pulls at the window";
      run.frames(1);
      EXPECT_EQ(display().density(), (byCard ? each.byCard : Vec2{1, 1})) << each.width;
    }
  }
}

// At a share of the window's size, from its upper left.
SDL_Event moved(float x, float y) {
  SDL_Event event{.type = SDL_MOUSEMOTION};
  // Mouse events carry whole window pixels, so the share is cut to an integer. That is why the
  // tests compare places with a tolerance.
  event.motion.x = cut<int>(x * display().surfaceOnWindow().width);
  event.motion.y = cut<int>(y * display().surfaceOnWindow().height);
  return event;
}
SDL_Event button(uint32_t type, uint8_t which) {
  // A button event brings its own position, which is set here to the same place as the mouse move
  // in the steps below.
  const SDL_Event place = moved(0.25f, 0.25f);
  SDL_Event event{.type = type};
  event.button.button = which;
  event.button.x = place.motion.x;
  event.button.y = place.motion.y;
  return event;
}
SDL_Event wheel(float turned) {
  SDL_Event event{.type = SDL_MOUSEWHEEL};
  event.wheel.preciseY = turned;
  return event;
}
SDL_Event finger(uint32_t type, float x, float y) {
  SDL_Event event{.type = type};
  // SDL gives finger positions as shares of the window from 0 to 1, so nothing is multiplied here.
  event.tfinger.x = x;
  event.tfinger.y = y;
  return event;
}
SDL_Event key(uint32_t type, SDL_Scancode place, SDL_Keycode letter) {
  SDL_Event event{.type = type};
  event.key.keysym.scancode = place;
  event.key.keysym.sym = letter;
  return event;
}
SDL_Event typed(const char* text) {
  SDL_Event event{.type = SDL_TEXTINPUT};
  // The event holds a small fixed array. SDL_strlcpy cuts a longer text and always ends it with a
  // zero.
  SDL_strlcpy(event.text.text, text, sizeof event.text.text);
  return event;
}
SDL_Event windowEvent(uint8_t what) {
  SDL_Event event{.type = SDL_WINDOWEVENT};
  event.window.event = what;
  return event;
}

TEST(Window, tellsWhatMouseFingersAndKeysDo) {
  WindowRun run;
  const Input& input = single<Input>();
  const auto touched = [&](TouchPhase phase, Vec2 place) {
    // Exactly one touch may be there, so a mouse press that was also reported as a finger would
    // fail.
    return input.touches().size() == 1 && input.touches()[0].phase == phase &&
           distance(input.touches()[0].position, place) < 2;
  };
  // The share 0.25, 0.25 from the top is 0.25 * 1334 = 333.5 and 0.75 * 750 = 562.5 from the
  // bottom. The share 0.5, 0.9 is 667 and 75.
  const Vec2 upperLeft{333.5f, 562.5f}, low{667, 75};
  constexpr SDL_Keycode russianTse = 0x446;  // where others have the W
  const struct {
    const char* what;
    SDL_Event event;
    std::function<bool()> seen;
  } steps[] = {
    {"the mouse moves", moved(0.25f, 0.25f), [&] { return distance(input.pointer(), upperLeft) < 2; }},
    {"its left button", button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT),
     [&] { return touched(TouchPhase::Began, upperLeft); }},
    {"is released", button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT), [&] { return touched(TouchPhase::Ended, upperLeft); }},
    {"its right one", button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT), [&] { return input.held(Button::Right); }},
    {"the focus goes", windowEvent(SDL_WINDOWEVENT_FOCUS_LOST), [&] { return !input.held(Button::Right); }},
    {"and comes", windowEvent(SDL_WINDOWEVENT_FOCUS_GAINED), [&] { return input.touches().empty(); }},
    {"the wheel", wheel(-2), [&] { return input.wheel() == Vec2{0, -2}; }},
    {"a finger", finger(SDL_FINGERDOWN, 0.5f, 0.9f), [&] { return touched(TouchPhase::Began, low); }},
    {"moves", finger(SDL_FINGERMOTION, 0.25f, 0.25f), [&] { return touched(TouchPhase::Moved, upperLeft); }},
    {"lifts", finger(SDL_FINGERUP, 0.25f, 0.25f), [&] { return touched(TouchPhase::Ended, upperLeft); }},
    {"a key", key(SDL_KEYDOWN, SDL_SCANCODE_W, russianTse), [&] { return input.held(Key::W); }},
    {"comes up", key(SDL_KEYUP, SDL_SCANCODE_W, russianTse), [&] { return !input.held(Key::W); }},
    {"a key of the keypad", key(SDL_KEYDOWN, SDL_SCANCODE_KP_ENTER, SDLK_KP_ENTER),
     [&] { return input.held(Key::Enter); }},
    {"a text", typed("addcash"), [&] { return input.typed() == "addcash"; }},
    {"the mouse leaves", windowEvent(SDL_WINDOWEVENT_LEAVE), [&] { return !input.hovers(); }},
    {"the window is closed", {.type = SDL_QUIT}, [&] { return run.run().quitting(); }},
  };
  for (const auto& step : steps) {
    SDL_Event event = step.event;
    // SDL_PushEvent copies the event and returns 1 when it was queued, neither filtered out nor
    // failed.
    ASSERT_EQ(SDL_PushEvent(&event), 1);
    run.frames(1);
    EXPECT_TRUE(step.seen()) << step.what;
  }
}

TEST(Window, waitsForTheScreenOnlyWhileItIsPlayedIn) {
  WindowRun run;
  EXPECT_EQ(SDL_GL_GetSwapInterval(), 1);
  for (const bool played : {false, true}) {
    // Losing the focus comes first, so the interval has to go from 1 to 0 and then back to 1.
    SDL_Event event = windowEvent(played ? SDL_WINDOWEVENT_FOCUS_GAINED : SDL_WINDOWEVENT_FOCUS_LOST);
    ASSERT_EQ(SDL_PushEvent(&event), 1);
    run.frames(1);
    EXPECT_EQ(SDL_GL_GetSwapInterval(), played ? 1 : 0);
  }
}

TEST(Window, passesOverPressesOnTheBlackBars) {
  WindowRun run;
  const Input& input = single<Input>();
  const auto send = [&run](SDL_Event event) {
    ASSERT_EQ(SDL_PushEvent(&event), 1);
    run.frames(1);
  };
  const struct {
    int width, height, x, y;
    size_t touches;
    Vec2 pointer;
  } cases[] = {
    {1334, 950, 667, 95, 0, {667, 750}}, {1334, 950, 667, 105, 1, {667, 745}},   {1334, 950, 667, 845, 1, {667, 5}},
    {1334, 950, 667, 855, 0, {667, 0}},  {1534, 750, 95, 375, 0, {0, 375}},      {1534, 750, 1429, 375, 1, {1329, 375}},
    {1920, 1080, 960, 0, 1, {667, 750}}, {1920, 1080, 1919, 1079, 1, {1334, 0}},
  };
  for (const auto& [width, height, x, y, touches, pointer] : cases) {
    SCOPED_TRACE(testing::Message() << width << " x " << height << " at " << x << ", " << y);
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
    // One frame lets the surface take its place in the resized window before positions are sent.
    run.frames(1);
    SDL_Event mouse{.type = SDL_MOUSEBUTTONDOWN};
    mouse.button.button = SDL_BUTTON_LEFT;
    mouse.button.x = x;
    mouse.button.y = y;
    send(mouse);
    EXPECT_EQ(input.touches().size(), touches);
    EXPECT_LT(distance(input.pointer(), pointer), 1) << "it looks around all the same";
    mouse.type = SDL_MOUSEBUTTONUP;
    send(mouse);

    // A finger's share is of the whole window, bars included, so the same pixel must give the same
    // answer as the mouse.
    const Vec2 share{static_cast<float>(x) / static_cast<float>(width),
                     static_cast<float>(y) / static_cast<float>(height)};
    send(finger(SDL_FINGERDOWN, share.x, share.y));
    EXPECT_EQ(input.touches().size(), touches);
    send(finger(SDL_FINGERUP, share.x, share.y));
    // A lifted finger is still listed as ended in the frame that reports it. One more frame clears
    // it before the next case counts touches.
    run.frames(1);
  }
}

}  // namespace
