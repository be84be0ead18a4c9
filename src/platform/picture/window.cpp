#include "platform/picture/window.h"

#include "platform/ground/system/input.h"
#include "platform/ground/system/singles.h"
#include "platform/picture/display.h"
#include "platform/picture/texture.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>
#include <link.h>
#include <malloc.h>

#include <algorithm>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>

namespace platform {

namespace {

// Keys that steer count by their place, whatever the layout writes on them.
std::optional<Key> keyOf(const SDL_Keysym& key) {
  switch (key.scancode) {
    case SDL_SCANCODE_W: return Key::W;
    case SDL_SCANCODE_A: return Key::A;
    case SDL_SCANCODE_S: return Key::S;
    case SDL_SCANCODE_D: return Key::D;
    default: break;
  }
  switch (key.sym) {
    case SDLK_RETURN: return Key::Return;
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_BACKSPACE: return Key::Backspace;
    default: return std::nullopt;
  }
}

std::optional<Button> buttonOf(int button) {
  switch (button) {
    case SDL_BUTTON_LEFT: return Button::Left;
    case SDL_BUTTON_MIDDLE: return Button::Middle;
    case SDL_BUTTON_RIGHT: return Button::Right;
    default: return std::nullopt;
  }
}

// Keeps the picture driver in memory until the process ends: the next run starts sooner, and leak checks still find
// what the driver holds.
void keepDriverLoaded() {
  dl_iterate_phdr(
    [](dl_phdr_info* library, size_t, void*) {
      if (*library->dlpi_name) dlopen(library->dlpi_name, RTLD_NOW | RTLD_NOLOAD | RTLD_NODELETE);
      return 0;
    },
    nullptr);
}

// Without a graphics card, the driver takes and frees tens of megabytes in every frame. Were they handed back to the
// system each time, a large battle would take half as long again.
void keepMemoryForDriver() {
  constexpr int kept = 128 * 1024 * 1024;
  mallopt(M_TRIM_THRESHOLD, kept);
}

Vec2 sizeInAWindow() {
  SDL_Rect room{};
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return surfaceSize;
  return Display::windowSizeOn({float(room.w), float(room.h)});
}

Vec2 windowSize(SDL_Window* window) {
  int width = 0, height = 0;
  SDL_GetWindowSize(window, &width, &height);
  return {float(width), float(height)};
}

// A picture changed while it shows would tear. In the background the game doesn't wait: of a window that nobody sees,
// some systems take one picture a second, and a battle would go on in slow motion.
void waitForScreen(bool waits) { SDL_GL_SetSwapInterval(waits ? 1 : 0); }

// The left button was released over another window. Of its next press the system thinks nothing new.
bool takesButtonForHeld() {
  return SDL_GetMouseState(nullptr, nullptr) & ~SDL_GetGlobalMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
}

}  // namespace

Window::Window(Show show) : m_visible(show == Show::Window) {
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // else each finger would count twice
  SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
  SDL_SetHint(SDL_HINT_VIDEODRIVER, m_visible ? "x11,wayland,KMSDRM" : "offscreen");  // a window is meant to be seen
  const auto fail = [&](const char* what) {
    const std::string reason = SDL_GetError();
    close();
    throw std::runtime_error(std::string(what) + ": " + reason);
  };
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("There is no display");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  const uint32_t seen = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI, unseen = SDL_WINDOW_HIDDEN;
  const Vec2 size = m_visible ? sizeInAWindow() : surfaceSize;
  m_window = SDL_CreateWindow("Vextrum World", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, cut<int>(size.x),
                              cut<int>(size.y), SDL_WINDOW_OPENGL | (m_visible ? seen : unseen));
  if (m_window) m_context = SDL_GL_CreateContext(m_window);  // some systems refuse even the window to an old card
  if (!m_context) fail("OpenGL ES 3 does not start, but with LIBGL_ALWAYS_SOFTWARE=1 the processor may draw");
  keepDriverLoaded();
  keepMemoryForDriver();
  waitForScreen(m_visible);
  if (m_visible) SDL_StartTextInput();
}

Window::~Window() { close(); }

void Window::close() {
  if (m_context) SDL_GL_DeleteContext(m_context);
  if (m_window) SDL_DestroyWindow(m_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// Full screen keeps the pointer, or it would slip onto a second screen at the edge where the player looks around.
// A window that was maximised comes back at its first size, and is maximised again. Since it still keeps the pointer
// while it shrinks, it pulls it to that very edge: so the pointer goes back to its place.
void Window::showFullScreen(bool full) {
  if (!m_visible) return;
  const uint32_t before = SDL_GetWindowFlags(m_window);
  if (full && !(before & SDL_WINDOW_FULLSCREEN)) m_wasMaximised = before & SDL_WINDOW_MAXIMIZED;
  int x = 0, y = 0;
  SDL_GetGlobalMouseState(&x, &y);
  SDL_SetWindowFullscreen(m_window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  if (!full && std::exchange(m_wasMaximised, false)) SDL_MaximizeWindow(m_window);
  SDL_SetWindowMouseGrab(m_window, full ? SDL_TRUE : SDL_FALSE);
  if (!full) SDL_WarpMouseGlobal(x, y);
}

void Window::showIcon(const Texture& icon) {
  const int width = icon.width(), height = icon.height();
  const std::vector<Color> colors = icon.read();
  Image fromTop(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) fromTop.at(x, height - 1 - y) = toColor8(colors[size_t(y) * width + x]);
  SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(fromTop.pixels.data(), width, height, 32,
                                                                  width * int(sizeof(Color8)), SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(m_window, surface);
  SDL_FreeSurface(surface);
}

void Window::showPicture() { SDL_GL_SwapWindow(m_window); }

void Window::readEvents() {
  Input& input = single<Input>();
  SDL_PumpEvents();  // the pointer's first place in a window that has just grown comes together with its new size
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(m_window, &width, &height);
  display().setWindowSize(width, height);
  const Vec2 size = windowSize(m_window), pixels{width / size.x, height / size.y};
  const auto point = [&](float x, float y) { return display().surfacePoint(Vec2{x, y} * pixels); };
  const auto shows = [&](float x, float y) { return display().shows(Vec2{x, y} * pixels); };
  for (SDL_Event event; SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_LASTEVENT) > 0;) {
    switch (event.type) {
      case SDL_QUIT: Run::current()->quit(); break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_LEAVE) input.losePointer();
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
          input.loseFocus();
          waitForScreen(false);
        }
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
          if (takesButtonForHeld()) input.missNextPress();
          waitForScreen(true);
        }
        break;
      case SDL_MOUSEMOTION: input.feedMouse(point(event.motion.x, event.motion.y)); break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        input.feedMouse(point(event.button.x, event.button.y));
        if (event.type == SDL_MOUSEBUTTONDOWN && !shows(event.button.x, event.button.y)) break;
        if (const auto button = buttonOf(event.button.button))
          input.feedButton(*button, event.type == SDL_MOUSEBUTTONDOWN);
        break;
      case SDL_MOUSEWHEEL: input.feedWheel({event.wheel.preciseX, event.wheel.preciseY}); break;
      case SDL_FINGERDOWN:
      case SDL_FINGERMOTION:
      case SDL_FINGERUP: {
        const float x = event.tfinger.x * size.x, y = event.tfinger.y * size.y;
        if (event.type == SDL_FINGERDOWN && !shows(x, y)) break;
        const TouchPhase phase = event.type == SDL_FINGERDOWN ? TouchPhase::Began
                                 : event.type == SDL_FINGERUP ? TouchPhase::Ended
                                                              : TouchPhase::Moved;
        input.feedTouch(static_cast<int>(event.tfinger.fingerId & 0x7FFFFFFF), phase, point(x, y));
        break;
      }
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        if (event.type == SDL_KEYDOWN && event.key.keysym.sym == SDLK_F11 && !event.key.repeat)
          display().chooseFullScreen(!display().fullScreen());
        if (const auto key = keyOf(event.key.keysym)) input.feedKey(*key, event.type == SDL_KEYDOWN);
        break;
      case SDL_TEXTINPUT: input.feedText(event.text.text); break;
      default: break;
    }
  }
}

}  // namespace platform
