/*
 * Gives tests an interface camera that shows a 1334 x 750 field at one unit to the pixel, and
 * writes pictures as PNG files after checking that they hold more than a few colours.
 */
#include "harness/pictures.h"

#include "harness/folders.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/files.h"

#include <gtest/gtest.h>
#include <algorithm>

using namespace platform;

namespace {

// An empty surface, a bare background or a few flat areas are no scene.
bool showsSomething(const Image& image) {
  constexpr size_t fewColors = 10;
  std::vector<Color8> found;
  for (const Color8 color : image.pixels)
    if (std::ranges::find(found, color) == found.end()) {
      found.push_back(color);
      if (found.size() > fewColors) return true;
    }
  return false;
}

}  // namespace

Camera& makeInterfaceCamera() {
  Camera& camera = makeObject("InterfaceCamera").add<Camera>();
  // The middle of 1334 x 750: with 375 units above and below it, the view runs from 0 to 750.
  camera.object().setPosition({667, 375, 0});
  camera.flat = camera.isInterface = true;
  camera.halfHeight = 375;
  camera.nearPlane = -1000;
  camera.order = 10;
  camera.layers = 1u << 5;
  camera.clears = CameraClears::Depth;
  return camera;
}

void keepPicture(const std::string& name, const Image& image) {
  // EXPECT only notes the failure, so the picture is still written and can be looked at.
  EXPECT_TRUE(showsSomething(image)) << name;
  const auto folder = buildFolder() / "pictures";
  makeFolders(folder);
  writeFile(folder / (name + ".png"), encodePng(image, false));
}

void keepPicture(const std::string& name) { keepPicture(name, capture({0, 0, 1334, 750})); }
