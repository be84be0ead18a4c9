/*
 * Checks the object tree: the order of callbacks, switching, destruction, copying, prototypes,
 * searching and placement. Recorders on the objects write their callbacks into one shared list,
 * which a test empties with taken() before the step it wants to see. The recorder's hook lets a
 * test change the tree from inside a callback, where order and lifetime matter most. Destroyed
 * objects leave the tree at once, but their memory lasts until the frame ends.
 */
#include "harness/test_run.h"
#include "recorder.h"

#include "platform/ground/objects/prototype.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace platform;

namespace {

struct SceneObjects : testing::Test {
  // The recorder's list and hook are static, so what an earlier test left there is cleared first.
  SceneObjects() {
    Recorder::also = nullptr;
    Recorder::calls.clear();
  }
  // Runs before the run member is destroyed, so the last callbacks of the remaining objects no
  // longer reach a hook whose captured locals are gone.
  ~SceneObjects() override { Recorder::also = nullptr; }
  TestRun run;
};

TEST_F(SceneObjects, ComponentsGetTheirCallbacksInOrder) {
  SceneObject& object = makeObject("A");
  object.add<Recorder>();
  // An object that is on reports these two within add; firstFrame waits for the next frame.
  EXPECT_EQ(Recorder::taken(), (Calls{"A created", "A switchedOn"}));
  run.frames(1);
  EXPECT_EQ(Recorder::taken(), (Calls{"A firstFrame", "A frame"}));
  object.switchTo(false);
  run.frames(1);
  object.switchTo(true);
  run.frames(1);
  // firstFrame comes once only: switching off and on again does not repeat it.
  EXPECT_EQ(Recorder::taken(), (Calls{"A switchedOff", "A switchedOn", "A frame"}));
  object.switchTo(false);
  // Added to an object that is off, the second recorder is created but neither switched on nor
  // given a frame.
  object.add<Recorder>();
  run.frames(1);
  EXPECT_EQ(Recorder::taken(), (Calls{"A switchedOff", "A created"}));
}

TEST_F(SceneObjects, AreOnInTheSceneWithAllTheirAncestors) {
  SceneObject& parent = makeObject("Parent");
  SceneObject& child = makeObject("Child", &parent);
  child.add<Recorder>();
  Recorder::taken();
  parent.switchTo(false);
  // on() tells the object's own switch, onInScene() also counts the ancestors.
  EXPECT_TRUE(child.on());
  EXPECT_FALSE(child.onInScene());
  // No callback here, as the parent had already switched the child off. It stays off when the
  // parent returns, so the list holds a single call.
  child.switchTo(false);
  parent.switchTo(true);
  EXPECT_EQ(Recorder::taken(), (Calls{"Child switchedOff"}));
  child.switchTo(true);
  child.find<Recorder>()->enable(false);
  // Repeating the same setting causes no second callback.
  child.find<Recorder>()->enable(false);
  EXPECT_EQ(Recorder::taken(), (Calls{"Child switchedOn", "Child switchedOff"}));
}

TEST_F(SceneObjects, LeaveEverythingInTheMomentTheyAreDestroyed) {
  SceneObject& parent = makeObject("Parent");
  SceneObject& child = makeObject("Child", &parent);
  makeObject("Inner", &child).add<Recorder>();
  const Ref<Recorder> component = &child.add<Recorder>();
  const Ref<SceneObject> object = &child;
  Recorder::also = [&](Recorder& self, const std::string& call) {
    if (self.object().name != "Child" || call != "frame") return;
    // References, searches and the parent's list must forget the object right away, while its own
    // callback is still running.
    destroy(self.object());
    EXPECT_EQ(parent.children().size(), 0u);
    EXPECT_FALSE(object);
    EXPECT_FALSE(component);
    EXPECT_FALSE(findObject("Child"));
    EXPECT_EQ(self.object().name, "Child");  // the memory is there until the frame ends
  };
  Recorder::taken();
  // The second frame shows that nothing more is called on the destroyed objects.
  run.frames(2);
  // All first frames come before any frame, in the order in which the recorders were added, so
  // Inner leads. The end goes from the parent down instead: the whole branch is switched off
  // before any of it is destroyed.
  EXPECT_EQ(Recorder::taken(), (Calls{"Inner firstFrame", "Child firstFrame", "Inner frame", "Child frame",
                                      "Child switchedOff", "Inner switchedOff", "Child destroyed", "Inner destroyed"}));
}

TEST_F(SceneObjects, MayBeDestroyedAndMovedInsideTheirLastCallbacks) {
  SceneObject& top = makeObject("Top");
  SceneObject& middle = makeObject("Middle", &top);
  SceneObject& pooled = makeObject("Pooled", &middle);
  for (SceneObject* object : {&top, &middle, &pooled}) object->add<Recorder>();
  Recorder::also = [&](Recorder& self, const std::string& call) {
    // Pooled leaves the branch while it is being switched off, which saves it: it gets no callback
    // and is still found afterwards.
    if (self.object().name == "Middle" && call == "switchedOff") pooled.placeUnder(nullptr);
    // Destroys the parent of an object that is itself being destroyed.
    if (self.object().name == "Middle" && call == "destroyed") destroy(top);
  };
  Recorder::taken();
  destroy(middle);
  EXPECT_EQ(Recorder::taken(), (Calls{"Middle switchedOff", "Middle destroyed", "Top switchedOff", "Top destroyed"}));
  EXPECT_EQ(run.find("Pooled"), &pooled);
  EXPECT_EQ(run.find("Top"), nullptr);
  run.frames(1);
}

TEST_F(SceneObjects, StartWithTheNextFrameWhenTheyBecomeLiveDuringOne) {
  makeObject("First").add<Recorder>();
  SceneObject& parked = makeObject("Parked");
  parked.add<Recorder>();
  parked.switchTo(false);
  makeObject("Victim").add<Recorder>();
  Recorder::also = [&](Recorder& self, const std::string& call) {
    if (self.object().name != "First" || call != "frame") return;
    Recorder::also = nullptr;
    // Both objects going live here hear switchedOn at once but have missed this frame's round of
    // first frames, so they start with the next one.
    parked.switchTo(true);
    makeObject("New").add<Recorder>();
    // Victim has had its first frame but not yet its turn, and being switched off takes that turn
    // away.
    run.find("Victim")->switchTo(false);
  };
  Recorder::taken();
  run.frames(1);
  EXPECT_EQ(Recorder::taken(), (Calls{"First firstFrame", "Victim firstFrame", "First frame", "Parked switchedOn",
                                      "New created", "New switchedOn", "Victim switchedOff"}));
  run.frames(1);
  EXPECT_EQ(Recorder::taken(),
            (Calls{"Parked firstFrame", "New firstFrame", "First frame", "Parked frame", "New frame"}));
}

TEST_F(SceneObjects, GetTheirFramesInTheOrderOfTheirCreationWhoeverElseGoes) {
  for (const char* name : {"A", "B", "C", "D", "E", "F"}) makeObject(name).add<Recorder>();
  run.frames(1);
  Recorder::taken();
  Recorder::also = [&](Recorder& self, const std::string&) {
    if (self.object().name != "B") return;
    Recorder::also = nullptr;
    // A has had its frame and C and D are still to come, so objects vanish on both sides of the
    // current place. E and F must each still get exactly one frame.
    for (const char* name : {"A", "C", "D"}) destroy(*run.find(name));
  };
  run.frames(1);
  EXPECT_EQ(Recorder::taken(), (Calls{"A frame", "B frame", "A switchedOff", "A destroyed", "C switchedOff",
                                      "C destroyed", "D switchedOff", "D destroyed", "E frame", "F frame"}));
  SceneObject& object = *run.find("E");
  object.switchTo(false);
  run.frames(1);
  object.switchTo(true);
  run.frames(1);
  // Switched on again, E returns to its old place between B and F instead of going to the end.
  EXPECT_EQ(Recorder::taken(),
            (Calls{"E switchedOff", "B frame", "F frame", "E switchedOn", "B frame", "E frame", "F frame"}));
}

TEST_F(SceneObjects, GoOnAfterAnExceptionInACallback) {
  makeObject("A").add<Recorder>();
  makeObject("B").add<Recorder>();
  run.frames(1);
  Recorder::also = [](Recorder& self, const std::string&) {
    // Thrown out of A's frame callback; B still gets its frame, and the log names the class and
    // the callback.
    if (self.object().name == "A") throw std::runtime_error("no bread");
  };
  Recorder::taken();
  run.frames(1);
  Recorder::also = nullptr;
  EXPECT_EQ(Recorder::taken(), (Calls{"A frame", "B frame"}));
  EXPECT_EQ(run.errors(), (Calls{"Recorder.frame: no bread"}));
  EXPECT_EQ(run.log().back().kind, LogKind::exception);
}

TEST_F(SceneObjects, AreCopiedWithReferencesIntoTheCopy) {
  SceneObject& outside = makeObject("X");
  SceneObject& a = makeObject("A");
  SceneObject& b = makeObject("B", &a);
  SceneObject& c = makeObject("C", &a);
  Recorder& original = a.add<Recorder>();
  Recorder& partner = c.add<Recorder>();
  // Two references point inside the copied tree and one, to X, points outside, as copying has to
  // treat them differently.
  original.m_kOther = &b;
  original.m_kPartner = &partner;
  original.m_iValue = original.notDescribed = 7;
  partner.m_kOther = &outside;
  // Switched off, so the copy of C is expected to be created but not switched on.
  partner.enable(false);
  b.switchTo(false);
  a.setPosition({1, 2, 3});
  Recorder::also = [](Recorder& self, const std::string& call) {
    EXPECT_TRUE(call != "created" || self.m_kOther);  // all fields of the whole tree are set
  };
  Recorder::taken();

  SceneObject& copy = *copyObject(a);
  // Both copies are created before anything is switched on, so a created callback sees the tree
  // complete.
  EXPECT_EQ(Recorder::taken(), (Calls{"A created", "C created", "A switchedOn"}));
  ASSERT_EQ(copy.children().size(), 2u);
  Recorder& copied = *copy.find<Recorder>();
  // References into the original tree now lead to the matching objects of the copy, while the one
  // to X stays as it was.
  EXPECT_EQ(copied.m_kOther, copy.children()[0]);
  EXPECT_EQ(copied.m_kPartner, copy.children()[1]->find<Recorder>());
  EXPECT_EQ(copied.m_kPartner->m_kOther, &outside);
  EXPECT_EQ(copied.m_iValue, 7);
  // Only described fields are copied; this one keeps its default.
  EXPECT_EQ(copied.notDescribed, 0);
  EXPECT_FALSE(copied.m_kPartner->enabled());
  EXPECT_FALSE(copy.children()[0]->on());
  EXPECT_EQ(copy.position(), (Vec3{1, 2, 3}));
  EXPECT_EQ(original.m_kOther, &b);
}

TEST_F(SceneObjects, MayBeDestroyedWhileTheyAreCreated) {
  SceneObject& a = makeObject("A");
  // Off, so that neither the original nor its copy adds switching calls to the list.
  a.switchTo(false);
  a.add<Recorder>();
  makeObject("B", &a).add<Recorder>();
  Recorder::taken();
  Recorder::also = [](Recorder& self, const std::string& call) {
    // The copy destroys itself in its first callback. Its child has not been created yet and
    // therefore hears nothing, neither created nor destroyed.
    if (call == "created") destroy(self.object());
  };
  const Ref<SceneObject> copy = copyObject(a);
  // The caller gets an empty reference, so the result of a copy has to be checked when callbacks
  // may destroy it.
  EXPECT_FALSE(copy);
  EXPECT_EQ(Recorder::taken(), (Calls{"A created", "A destroyed"}));
  run.frames(1);
}

TEST_F(SceneObjects, ThatArePrototypesAreOnlyCopied) {
  const Prototype prototype = makePrototype("Cell");
  SceneObject& child = makeObject("Inner", prototype.get());
  // Refers up to the prototype's root, to see the reference follow into the copy.
  child.add<Recorder>().m_kOther = prototype.get();
  // Adds a second Inner with its recorder disabled, which explains the two created calls but
  // single switchedOn below.
  copyObject(child, prototype.get())->find<Recorder>()->enable(false);
  child.switchTo(false);
  child.switchTo(true);
  run.frames(1);
  // Nothing done inside a prototype, switching and frames included, reaches its components, and
  // searches do not find its objects.
  EXPECT_EQ(Recorder::taken(), Calls{});
  EXPECT_FALSE(findObject("Inner"));

  SceneObject& copy = *copyObject(*prototype);
  EXPECT_EQ(Recorder::taken(), (Calls{"Inner created", "Inner created", "Inner switchedOn"}));
  EXPECT_EQ(copy.children()[0]->find<Recorder>()->m_kOther, &copy);
  // The path starts with Cell because the copy keeps the prototype's name.
  EXPECT_EQ(findObject("Cell/Inner"), copy.children()[0]);
}

TEST_F(SceneObjects, AreFoundByPathWhileEverythingAboveIsOn) {
  SceneObject& a = makeObject("a");
  SceneObject& firstB = makeObject("b", &a);
  SceneObject& secondB = makeObject("b", &a);
  SceneObject& c = makeObject("c", &secondB);
  // The first b has no c, so the search has to go back and try the second.
  EXPECT_EQ(findObject("a/b/c"), &c);
  // A path may begin below the top of the tree, but it cannot skip a level, as a/c shows.
  EXPECT_EQ(findObject("b/c"), &c);
  EXPECT_EQ(findObject("a/b"), &firstB);
  EXPECT_EQ(findObject("a/c"), nullptr);
  for (SceneObject* part : {&a, &secondB, &c}) {
    part->switchTo(false);
    // One part switched off hides the path, be it the top, the middle or the end.
    EXPECT_EQ(findObject("a/b/c"), nullptr);
    part->switchTo(true);
  }
}

TEST_F(SceneObjects, FindComponentsByClassAndBaseClass) {
  SceneObject& root = makeObject("Root");
  SceneObject& hidden = makeObject("Hidden", &root);
  Recorder& special = hidden.add<SpecialRecorder>();
  Recorder& plain = makeObject("Plain", &root).add<Recorder>();
  hidden.switchTo(false);
  // Looking on the object itself finds a component of a derived class, even while the object is
  // off.
  EXPECT_EQ(hidden.find<Recorder>(), &special);
  EXPECT_EQ(hidden.findClass("Recorder"), &special);
  EXPECT_EQ(plain.object().find<SpecialRecorder>(), nullptr);
  EXPECT_EQ(plain.object().findClass("SpecialRecorder"), nullptr);
  // Objects that are off are left out unless asked for with true; the result then follows the
  // order of the children.
  EXPECT_EQ(root.findBelow<Recorder>(), (std::vector{&plain}));
  EXPECT_EQ(root.findBelow<Recorder>(true), (std::vector{&special, &plain}));
  EXPECT_EQ(hidden.findBelow<Recorder>(), (std::vector{&special}));  // what is asked itself may be off
  EXPECT_EQ(findFirst<Recorder>(), &plain);
  EXPECT_EQ(findFirst<SpecialRecorder>(), nullptr);
}

TEST_F(SceneObjects, KeepTheirPlaceRelativeToTheParent) {
  SceneObject& parent = makeObject("Parent");
  SceneObject& child = makeObject("Child");
  makeObject("Sibling", &parent);
  parent.setPose({{10, 0, 0}, fromAngles({0, 90, 0}), {2, 2, 2}});
  child.setPosition({0, 0, 3});
  EXPECT_EQ(child.worldPosition(), (Vec3{0, 0, 3}));
  // The local position stays the same, so the world position changes: 3 doubled by the scale is 6,
  // turned from z to x and added to 10 gives 16.
  child.placeUnder(&parent);
  EXPECT_EQ(parent.children().back(), &child);
  EXPECT_EQ(child.position(), (Vec3{0, 0, 3}));
  EXPECT_NEAR(distance(child.worldPosition(), {16, 0, 0}), 0, 1e-5);
  EXPECT_EQ(child.worldScale(), (Vec3{2, 2, 2}));
  // From the parent the point lies at (0, 4, 2). Undoing the turn gives (-2, 4, 0), and halving
  // for the scale (-1, 2, 0).
  child.setWorldPosition({10, 4, 2});
  EXPECT_NEAR(distance(child.position(), {-1, 2, 0}), 0, 1e-5);
  // World rotation none means a local rotation that cancels the parent's 90 degrees.
  child.setWorldRotation({});
  EXPECT_NEAR(distance(child.forwardAxis(), {0, 0, 1}), 0, 1e-5);
  // A zero direction leaves the rotation alone.
  child.face({0, 0, 0});
  EXPECT_NEAR(distance(child.forwardAxis(), {0, 0, 1}), 0, 1e-5);
  child.face({-5, 0, 0});
  EXPECT_NEAR(distance(child.forwardAxis(), {-1, 0, 0}), 0, 1e-5);
  parent.setPosition({0, 0, 0});
  // The child keeps its local place, so moving the parent by -10 along x takes it along.
  EXPECT_NEAR(distance(child.worldPosition(), {0, 4, 2}), 0, 1e-5);
  // The move would close a loop in the tree, so it is logged as an error and the old parent stays.
  parent.placeUnder(&child);  // refused: below itself
  EXPECT_EQ(run.errors().size(), 1u);
  EXPECT_EQ(child.parent(), &parent);
}

}  // namespace
