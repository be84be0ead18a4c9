// Effects on the whole picture of a camera: fields on components beside it.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/texture.h"

namespace platform {

class Bloom : public Component {
public:
  float intensity = 0.5f, threshold = 0.8f;
  BOOST_DESCRIBE_CLASS(Bloom, (Component), (intensity, threshold), (), ())
};

class ColorGrading : public Component {
public:
  TextureRef lookup;
  BOOST_DESCRIBE_CLASS(ColorGrading, (Component), (lookup), (), ())
};

class Outline : public Component {  // on the camera: what is marked is outlined
public:
  BOOST_DESCRIBE_CLASS(Outline, (Component), (), (), ())
};

// On a figure, authored beside its drawable. A foe is always cut out of dark red paper, whatever its own colours.
class OutlineMarker : public Component {
public:
  static constexpr int none = -1, friendly = 0, foe = 1;
  int color = none;
  BOOST_DESCRIBE_CLASS(OutlineMarker, (Component), (color), (), ())
};

}  // namespace platform
