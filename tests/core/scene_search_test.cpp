/*
 * Checks the search for a descendant by name, and the path that names an object from its root
 * down.
 */
#include "core/helpers/scene_search.h"

#include "harness/test_run.h"

#include <gtest/gtest.h>

namespace {

TEST(SceneSearch, looksAtChildrenBeforeAnythingDeeper) {
  TestRun run;
  platform::SceneObject& root = platform::makeObject("Root");
  platform::SceneObject& branch = platform::makeObject("Branch", &root);
  platform::makeObject("Leaf", &branch);
  platform::SceneObject& near = platform::makeObject("Leaf", &root);
  // An object that is switched off is still found, and it wins over the deeper Leaf although
  // Branch was made first.
  near.switchTo(false);
  EXPECT_EQ(UT_Helper::FindChildRecursive(root, "Leaf"), &near);
  platform::destroy(near);
  platform::SceneObject* deep = UT_Helper::FindChildRecursive(root, "Leaf");
  ASSERT_TRUE(deep);
  EXPECT_EQ(UT_Helper::GetTransformFullPath(*deep), "Root/Branch/Leaf");
  // The search starts below the object it is given, so the root never finds itself.
  EXPECT_FALSE(UT_Helper::FindChildRecursive(root, "Root"));
}

}  // namespace
