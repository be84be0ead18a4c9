#include "platform/picture/display.h"

#include "platform/ground/system/run.h"
#include "platform/picture/painter.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace platform {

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
  return surfaceSize * std::min(std::max(1.0f, leastOfWidth * across), mostOfScreen * std::min(across, up));
}

void Display::setWindowSize(int width, int height) {
  m_windowWidth = std::max(width, 1);
  m_windowHeight = std::max(height, 1);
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
