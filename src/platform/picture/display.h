// The surface that the game draws on, always of the same size, and the window that shows it, scaled by the largest
// factor that fits, centred, with black bars.
#pragma once

#include "platform/ground/system/input.h"

namespace platform {

class Texture;

class Display {
public:
  void wishFullScreen();        // the game's wish, which holds until the player has chosen
  void chooseFullScreen(bool);  // the player's
  bool fullScreen() const { return m_fullScreen; }
  void showIcon(const Texture&);
  static Vec2 windowSizeOn(Vec2 screen);  // outside of the full screen, before the player changes it
  int width() const { return static_cast<int>(surfaceSize.x); }
  int height() const { return static_cast<int>(surfaceSize.y); }
  Rect pixels() const { return {0, 0, surfaceSize.x, surfaceSize.y}; }
  Vec2 surfacePoint(Vec2 windowPoint) const;  // window points have their origin at the upper left, as events do
  bool shows(Vec2 windowPoint) const;         // the surface there, not a black bar
  void setWindowSize(int width, int height);  // by the window's events
  Rect surfaceOnWindow() const;               // where the surface shows, in whole window pixels, origin lower left
private:
  void showFullScreen(bool);
  bool m_fullScreen = false, m_playerHasChosen = false;
  int m_windowWidth = width(), m_windowHeight = height();
};
Display& display();

}  // namespace platform
