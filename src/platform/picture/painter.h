// Paints with OpenGL ES: what a camera sees, canvases, and finished pictures onto others. One lives as long as the
// run, in a window or off screen.
#pragma once

#include "platform/ground/system/run.h"
#include "platform/picture/camera.h"
#include "platform/picture/stage.h"

#include <memory>
#include <span>

namespace platform {

class Painter {
public:
  // None for Show::Nothing. Throws std::runtime_error when the machine can't draw.
  static std::unique_ptr<Painter> make(Show);
  virtual ~Painter() = default;

  struct Turn {  // one camera's picture
    View view;
    CameraClears clears = CameraClears::Everything;
    Color background{};
    Target* target = nullptr;  // none: the display
    uint32_t seenBy = 0;       // the camera's bit in the actors
    bool worldCanvases = false, screenCanvases = false, outlines = false;
    const Bloom* bloom = nullptr;
    const Texture* grading = nullptr;  // its lookup
  };
  virtual void showFullScreen(bool) = 0;
  virtual void showIcon(const Texture&) = 0;
  virtual void readWindow() = 0;
  virtual void beginFrame() = 0;
  virtual void draw(const Turn&, std::span<const Stage::Actor>, std::span<const CanvasList* const>) = 0;
  virtual void endFrame() = 0;

  virtual void copyPicture(const Texture* from, Target& to) = 0;
  virtual void drawOver(Target&, const Material&, Rect area) = 0;
  virtual Image capture(Rect area, const Target* from, float density) = 0;
};

}  // namespace platform
