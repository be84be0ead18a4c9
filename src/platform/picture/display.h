// The surface that the game draws on, always 1334 x 750 points, and the window that shows it, as large as fits,
// centred, with black bars.
//
// How many pixels a point has is the drawing's own affair: all that the game reckons with, and every picture that it
// takes of the surface, is in points.
#pragma once

#include "platform/ground/system/input.h"

#include <optional>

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

  Vec2 density() const { return m_density; }                    // pixels for each point, across and up
  void setDrawnByCard(bool byCard) { m_drawnByCard = byCard; }  // by the painter
  void fixDensity(float density) { m_fixedDensity = density; }  // for tests, from the next frame on
private:
  void showFullScreen(bool);
  Vec2 suitableDensity() const;
  bool m_fullScreen = false, m_playerHasChosen = false;
  int m_windowWidth = width(), m_windowHeight = height();
  bool m_drawnByCard = false;
  Vec2 m_density{1, 1};
  std::optional<float> m_fixedDensity;
};
Display& display();

}  // namespace platform
