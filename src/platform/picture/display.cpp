#include "platform/picture/display.h"

#include "platform/ground/system/run.h"
#include "platform/picture/painter.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace platform {

namespace {

constexpr float worthwhile = 1.05f;  // a picture that is enlarged by less is only blurred

}  // namespace

Display& display() { return single<Display>(); }

void Display::wishFullScreen() {
  if (!m_playerHasChosen) showFullScreen(true);
}

void Display::chooseFullScreen(bool full) {
  m_playerHasChosen = true;
  showFullScreen(full);
}

void Display::showFullScreen(bool full) {
  m_fullScreen = full;
  if (Painter* painter = single<Stage>().painter()) painter->showFullScreen(full);
}

void Display::showIcon(const Texture& icon) {
  if (Painter* painter = single<Stage>().painter()) painter->showIcon(icon);
}

// As large as the surface, more on a large screen, and less on a small one, where panels and the window's frame need
// room too.
Vec2 Display::windowSizeOn(Vec2 screen) {
  constexpr float leastOfWidth = 0.7f, mostOfScreen = 0.9f;
  const float across = screen.x / surfaceSize.x, up = screen.y / surfaceSize.y;
  const float wanted = leastOfWidth * across;
  return surfaceSize * std::min(wanted < worthwhile ? 1 : wanted, mostOfScreen * std::min(across, up));
}

// While the player pulls at the window's edge the density stays, or all letters would be drawn anew in each frame.
void Display::setWindowSize(int width, int height) {
  const bool rests = width == m_windowWidth && height == m_windowHeight;
  m_windowWidth = std::max(width, 1);
  m_windowHeight = std::max(height, 1);
  if (rests) m_density = suitableDensity();
}

// A graphics card draws every pixel of the window, up to about four for a point. The processor would take as many times
// as long for a frame: it draws one, and the picture is enlarged.
Vec2 Display::suitableDensity() const {
  constexpr float most = 2;
  if (m_fixedDensity) return {*m_fixedDensity, *m_fixedDensity};
  const Rect shown = surfaceOnWindow();
  const Vec2 ofWindow{shown.width / width(), shown.height / height()};
  if (!m_drawnByCard || ofWindow.x <= 1) return {1, 1};
  return ofWindow.x < most * worthwhile ? ofWindow : Vec2{most, most};
}

Rect Display::surfaceOnWindow() const {
  const float scale = std::min(m_windowWidth / float(width()), m_windowHeight / float(height()));
  const auto span = [scale](int room, int points) {
    const float bar = (static_cast<float>(room) - static_cast<float>(points) * scale) * 0.5f;
    const float from = std::round(bar);
    return std::pair(from, std::round(static_cast<float>(room) - bar) - from);
  };
  const auto [x, w] = span(m_windowWidth, width());
  const auto [y, h] = span(m_windowHeight, height());
  return {x, y, w, h};
}

Vec2 Display::surfacePoint(Vec2 windowPoint) const {
  const Rect shown = surfaceOnWindow();
  const Vec2 from{windowPoint.x - shown.x, m_windowHeight - windowPoint.y - shown.y};
  return {from.x * width() / shown.width, from.y * height() / shown.height};
}

// Who presses at the very edge of a screen may be told to be a little beyond it.
bool Display::shows(Vec2 windowPoint) const {
  constexpr float near = 1;
  const Vec2 at = surfacePoint(windowPoint);
  return at.x >= -near && at.x <= width() + near && at.y >= -near && at.y <= height() + near;
}

}  // namespace platform
