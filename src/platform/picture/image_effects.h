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

class Outline : public Component {  // on the camera: markers show
public:
  BOOST_DESCRIBE_CLASS(Outline, (Component), (), (), ())
};

class OutlineMarker : public Component {  // on what is outlined, authored beside its drawable
public:
  int color = -1;  // 0 friend, 1 enemy, -1 none
  BOOST_DESCRIBE_CLASS(OutlineMarker, (Component), (color), (), ())
};

}  // namespace platform
