/*
 * Turns a test's wish to press a control into a wait and then a tap. The first tap on a control
 * goes through waitFor, which steps the run until the control has been still and uncovered for
 * several frames in a row; if that never happens, the test fails and the finger does nothing.
 */
#include "harness/tapping_player.h"

#include "platform/ground/objects/ancestry.h"
#include "platform/widgets/hit_test.h"

#include <gtest/gtest.h>

using namespace platform;

bool TappingPlayer::waitUntil(const std::function<bool()>& holds, float mostSeconds) {
  // Counts in frames of the game's default length, 45 a second, so 10 seconds are at most 450
  // frames however long they really take.
  return m_run.framesUntil(holds, static_cast<int>(mostSeconds * 45));
}

bool TappingPlayer::canReach(const SceneObject& control) {
  // Only the middle of the control counts: covered edges do not matter.
  return control.onInScene() && standsBelow(hitAt(Finger::middleOf(control)).object, &control);
}

bool TappingPlayer::waitFor(const std::function<SceneObject*()>& control, std::string_view name) {
  constexpr int framesOfRest = 5;
  constexpr float pixelsOfRest = 1, growthOfRest = 0.01f;  // in a frame: a button that breathes is at rest
  Vec2 lastPlace;
  Vec3 lastScale;
  int rested = 0;
  const bool reached = waitUntil([&] {
    const SceneObject* object = control();
    if (!object) return false;
    const bool rests = length(Finger::middleOf(*object) - lastPlace) < pixelsOfRest &&
                       length(object->worldScale() - lastScale) <= growthOfRest * length(lastScale);
    // One frame of movement or cover starts the count again from 0.
    rested = rests && canReach(*object) ? rested + 1 : 0;
    lastPlace = Finger::middleOf(*object);
    lastScale = object->worldScale();
    return rested >= framesOfRest;
  });
  if (!reached) ADD_FAILURE() << "The player cannot reach " << name;
  return reached;
}

bool TappingPlayer::tap(UI_Node control) {
  const Ref<SceneObject> object = control.Get();
  if (!waitFor([&] { return object.get(); }, object ? object->name : "a control that is not there")) return false;
  m_finger.tap(*object);
  return true;
}

bool TappingPlayer::tap(std::string_view path) {
  if (!waitFor([&] { return m_run.find(path); }, path)) return false;
  m_finger.tap(*m_run.find(path));
  return true;
}

bool TappingPlayer::tapTwice(UI_Node control) {
  if (!tap(control)) return false;
  // Does not wait for rest again, so the second tap comes straight after the first.
  m_finger.tap(*control.Get());
  return true;
}

bool TappingPlayer::confirmDialog() { return tap("m_kCom_DialogEntry/Panel/m_kBtn_Confirm"); }
