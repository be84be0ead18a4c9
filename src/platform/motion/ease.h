// The shapes of a motion over its time.
#pragma once

#include <boost/describe.hpp>

namespace platform {

enum class Ease {
  Linear,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InSine,
  OutSine,
  InOutSine,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce
};
BOOST_DESCRIBE_ENUM(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
                    InOutQuart, InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InBack, OutBack, InOutBack,
                    InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce)

constexpr float usualOvershoot = 1.70158f;

// t from 0 to 1; exactly 0 and 1 at the ends, beyond them in between for back and elastic eases.
// strength: the overshoot of a back ease; elastic eases take any amplitude as 1.
// period: of an elastic ease, in seconds, its sign does not matter; 0: three tenths of the length.
float eased(Ease, float t, float strength = usualOvershoot, float period = 0, float length = 1);

}  // namespace platform
