// The surface that the game draws on, always 1334 x 750 pixels, and the window that shows it, scaled by the largest
// factor that fits, centred, with black bars.
#pragma once

#include "platform/ground/basics/mathematics.h"

namespace platform {

class Texture;

struct DisplaySettings {
  int width = 1334, height = 750;
  bool fullScreen = true;
};

class Display {
public:
  void apply(const DisplaySettings&);  // the game's wish, which holds until the player has chosen
  void chooseFullScreen(bool);         // the player's
  bool fullScreen() const { return m_fullScreen; }
  void showIcon(const Texture&);
  int width() const { return 1334; }
  int height() const { return 750; }
  Rect pixels() const { return {0, 0, 1334, 750}; }
  Vec2 surfacePoint(Vec2 windowPoint) const;  // window points have their origin at the upper left, as events do
  void setWindowSize(int width, int height);  // by the window's events
  Rect surfaceOnWindow() const;               // where the surface shows, in window pixels, origin lower left
private:
  void showFullScreen(bool);
  bool m_fullScreen = false, m_playerHasChosen = false;
  int m_windowWidth = 1334, m_windowHeight = 750;
};
Display& display();

}  // namespace platform
