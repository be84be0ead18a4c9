#include "harness/test_run.h"
#include "platform/ground/description/templates.h"
#include "platform/picture/sprite.h"

#include <gtest/gtest.h>

using namespace platform;

TEST(LoadingAhead, KeepsWhatItNamedWhenItsObjectIsGone) {
  TestRun run({.files = {{"Signs.xml", R"(<atlas><sprite name="dot" plate="disc"/></atlas>)"},
                         {"First.xml", R"(<object name="First"/>)"},
                         {"Second.xml", R"(<object name="Second"/>)"},
                         {"Ahead.xml", R"(<object name="Ahead"><RD_LoadAhead>
                            <m_kAtlases><item>Signs</item></m_kAtlases>
                            <m_kTemplates><item>First</item><item>Second</item></m_kTemplates>
                          </RD_LoadAhead></object>)"}}});
  const auto isHeld = [](const auto& kResource) { return kResource.use_count() > 1; };
  SceneObject& kAhead = *copyObject(*load<ObjectTemplate>("Ahead"));
  EXPECT_FALSE(isHeld(load<Atlas>("Signs")));
  run.frames(6);
  destroy(kAhead);
  run.frames(2);
  EXPECT_TRUE(isHeld(load<Atlas>("Signs")));
  EXPECT_TRUE(isHeld(load<ObjectTemplate>("Second")));
}
