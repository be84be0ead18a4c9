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
