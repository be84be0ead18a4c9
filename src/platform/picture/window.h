// The window with its OpenGL ES context, or the same off screen, which needs neither a screen nor a graphics card.
#pragma once

#include "platform/ground/system/run.h"

struct SDL_Window;

namespace platform {

class Texture;

class Window {
public:
  explicit Window(Show);  // throws std::runtime_error when the machine can't draw
  ~Window();
  Window(const Window&) = delete;
  bool visible() const { return m_visible; }
  void showFullScreen(bool);
  void showIcon(const Texture&);
  void readEvents();   // to the run's input and display; closing the window ends the run
  void showPicture();  // what was drawn since the last call

private:
  void close();
  bool m_visible;
  bool m_wasMaximised = false;  // before the full screen
  SDL_Window* m_window = nullptr;
  void* m_context = nullptr;
};

}  // namespace platform
