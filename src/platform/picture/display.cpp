#include "platform/picture/display.h"

#include "platform/ground/system/run.h"
#include "platform/picture/painter.h"

#include <algorithm>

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
  const float w = width() * scale, h = height() * scale;
  return {(m_windowWidth - w) * 0.5f, (m_windowHeight - h) * 0.5f, w, h};
}

Vec2 Display::surfacePoint(Vec2 windowPoint) const {
  const Rect shown = surfaceOnWindow();
  const float scale = width() / shown.width;
  return {(windowPoint.x - shown.x) * scale, (m_windowHeight - windowPoint.y - shown.y) * scale};
}

}  // namespace platform
