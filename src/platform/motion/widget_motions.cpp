/*
 * Place, extent, alpha, colour and material numbers are moved through small getter and setter
 * lambdas given to valueTo, which refer to the widget or material itself. Scaling and turning are
 * passed on to the functions for the rectangle's object. Typed text has a track of its own that
 * rebuilds the label from a stored copy at each step, so what shows depends on the progress and
 * not on the label's earlier text.
 */
#include "platform/motion/widget_motions.h"

#include "platform/ground/basics/random.h"
#include "platform/picture/material.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "platform/widgets/rich_text.h"
#include "platform/widgets/widget_rect.h"

#include <algorithm>

namespace platform {
namespace {

// Counts the lead byte and the continuation bytes (10xxxxxx) after it, so 0xc3 0xa9 gives 2. The
// result is at least 1 even for a stray continuation byte, which keeps forEachPiece moving on.
size_t characterLength(std::string_view utf8) {
  size_t length = 1;
  while (length < utf8.size() && (utf8[length] & 0xc0) == 0x80) ++length;
  return length;
}

class TypingTrack : public MotionTrack {
public:
  TypingTrack(Label& label, std::string text, bool scramble)
    : m_label(label), m_text(std::move(text)), m_scramble(scramble) {
    forEachPiece([this](std::string_view, bool isTag) { m_characters += !isTag; });
  }
  void begin() override {}
  void moveTo(float progress) override {
    // With 5 characters, progress 0.5 gives 2.5, cut to 2. Progress above 1 shows the whole text.
    int left = cut<int>(progress * static_cast<float>(m_characters));
    std::string& shown = m_label.text;
    shown.clear();
    forEachPiece([&](std::string_view piece, bool isTag) {
      // For a tag the test stops before left--, so tags use up no progress and are all present
      // from the first step. When scrambling, a missing space or multi-byte character also becomes
      // one digit.
      if (isTag || left-- > 0) shown += piece;
      else if (m_scramble) shown += static_cast<char>('0' + lookRandom().whole(0, 10));
    });
  }

private:
  template<class Call> void forEachPiece(Call call) const {
    for (std::string_view rest = m_text; !rest.empty();) {
      const auto tag = static_cast<size_t>(tagLength(rest));
      const size_t length = tag ? tag : characterLength(rest);
      call(rest.substr(0, length), tag != 0);
      rest.remove_prefix(length);
    }
  }
  Label& m_label;
  std::string m_text;
  bool m_scramble;
  int m_characters = 0;
};

}  // namespace

MotionRef scaleTo(WidgetRect& rect, Vec3 scale, float seconds) { return scaleTo(rect.object(), scale, seconds); }
MotionRef scaleTo(WidgetRect& rect, float scale, float seconds) { return scaleTo(rect.object(), scale, seconds); }
MotionRef turnTo(WidgetRect& rect, Vec3 degrees, float seconds) { return turnTo(rect.object(), degrees, seconds); }

MotionRef scaleAxisTo(WidgetRect& rect, Axis axis, float scale, float seconds) {
  return scaleAxisTo(rect.object(), axis, scale, seconds);
}

MotionRef shakeScale(WidgetRect& rect, float seconds, float strength, int perSecond) {
  return shakeScale(rect.object(), seconds, strength, perSecond);
}

MotionRef placeTo(WidgetRect& rect, Vec2 place, float seconds) {
  const auto set = [&rect](Vec2 v) { rect.place.x = v.x, rect.place.y = v.y; };
  return valueTo(rect, [&rect] { return Vec2{rect.place.x, rect.place.y}; }, set, place, seconds);
}

MotionRef placeAxisTo(WidgetRect& rect, Axis axis, float place, float seconds) {
  // The lambdas capture the rectangle's own float through this reference, so they still work after
  // the function has returned; a plain float copy here would leave them with a dead local.
  float& value = axis == Axis::X ? rect.place.x : axis == Axis::Y ? rect.place.y : rect.place.z;
  return valueTo(rect, [&value] { return value; }, [&value](float v) { value = v; }, place, seconds);
}

MotionRef extentTo(WidgetRect& rect, Vec2 extent, float seconds) {
  return valueTo(rect, [&rect] { return rect.extent; }, [&rect](Vec2 v) { rect.extent = v; }, extent, seconds);
}

MotionRef fadeTo(FadeGroup& group, float alpha, float seconds) {
  return valueTo(group, [&group] { return group.alpha; }, [&group](float v) { group.alpha = v; }, alpha, seconds);
}

MotionRef fadeTo(Visual& visual, float alpha, float seconds) {
  return valueTo(
    visual, [&visual] { return visual.color.a; }, [&visual](float v) { visual.color.a = v; }, alpha, seconds);
}

// Writes color.a as well, so it and a fadeTo on the same visual both set the alpha.
MotionRef colorTo(Visual& visual, Color color, float seconds) {
  return valueTo(visual, [&visual] { return visual.color; }, [&visual](Color v) { visual.color = v; }, color, seconds);
}

MotionRef typeText(Label& label, std::string text, float seconds, bool scrambleDigits) {
  return startMotion(label, std::make_unique<TypingTrack>(label, std::move(text), scrambleDigits), seconds)
    .ease(Ease::Linear);
}

MotionRef numberTo(const std::shared_ptr<Material>& material, std::string property, float number, float seconds) {
  Material& target = *material;  // the motion ends with it
  // property is copied into both lambdas because the parameter is gone by the time the motion
  // runs.
  const auto get = [&target, property] { return target.getFloat(property); };
  return valueTo(material, get, [&target, property](float v) { target.set(property, v); }, number, seconds);
}

}  // namespace platform
