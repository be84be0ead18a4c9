// A battlefield in miniature that shows everything the picture layer can draw. Not a part of the game.
#pragma once

#include "harness/test_run.h"
#include "platform/picture/camera.h"
#include "platform/picture/drawable.h"

#include <vector>

class Gallery : public TestRun {
public:
  explicit Gallery(platform::Show, int figures = 30);
  platform::Camera& camera;
  std::vector<platform::SceneObject*> figures;

  platform::SceneObject& addFigure(const std::string& sprite, platform::Vec3 place, float size, bool friendly);

private:
  void addPaper(const std::string& sprite, platform::SceneObject&, platform::Vec3 place, float size);
  void addLand();
  void addDecoration();
  void addArmies(int count);
  void addEffects();
  void addFire(platform::Vec3 place);
};
