/*
 * Checks how the screen manager loads, shows, hides, unloads and updates screens, and how it takes
 * screenshots. The run gets small templates under the names of real screens, and their TestScreen
 * component notes each call in a log that the tests compare as one string, so the order of the
 * calls counts. The log is reached through a global pointer, which the fixture sets and clears.
 */
#include "ui_run.h"

#include "platform/ground/description/class_registration.h"

using namespace platform;

namespace {

// The manager creates the screens from templates, so a test cannot hand them its log directly.
// Null means that nothing is noted.
std::string* kCalls = nullptr;

// Load and hide are noted before the base class acts, show after it. OnUpdate only takes its note
// and does not call the base.
class TestScreen : public UI_Base {
public:
  void OnLoad() override {
    Note("load ");
    UI_Base::OnLoad();
  }
  void OnUnLoad() override {
    Note("unload ");
    UI_Base::OnUnLoad();
  }
  void OnShow() override {
    UI_Base::OnShow();
    Note("show ");
  }
  void OnHide() override {
    Note("hide ");
    UI_Base::OnHide();
  }
  void OnUpdate(double) override { Note("update "); }
  BOOST_DESCRIBE_CLASS(TestScreen, (UI_Base), (), (), ())
private:
  void Note(const char* kWhat) {
    if (kCalls) *kCalls += kWhat;
  }
};
// Registers the class under its name, which is what lets the template below create it from its
// tag.
PLATFORM_CLASS(TestScreen)

constexpr const char* kTemplate = "<object name=\"Screen\"><WidgetRect/><Canvas/><TestScreen/></object>";

struct Screens : testing::Test {
  // Login and TopBar carry a TestScreen. Rank is a plain object without a screen component, for
  // the test of what cannot be shown.
  UIRun run{{{"UI_Sys_Login", kTemplate}, {"UI_Sys_TopBar", kTemplate}, {"UI_Sys_Rank", "<object name=\"Plain\"/>"}}};
  UI_Manager& kManager = *UI_Manager::Instance();
  std::string kLog;
  Screens() { kCalls = &kLog; }
  // The log is destroyed before the run, so the pointer must be cleared here in case screens still
  // report calls while the run ends.
  ~Screens() override { kCalls = nullptr; }
};

TEST_F(Screens, LoadOnceAndShowEachTime) {
  EXPECT_TRUE(kManager.ShowUISystem(UI_SYSTEM_LOGIN));
  EXPECT_TRUE(kManager.ShowUISystem(UI_SYSTEM_LOGIN));
  EXPECT_EQ(kLog, "load show show ");
  UI_Base* kScreen = kManager.GetUISystem(UI_SYSTEM_LOGIN);
  EXPECT_EQ(kScreen->object().parent(), run.find("UIRootNode"));
  EXPECT_TRUE(kManager.IsShowUISystem(UI_SYSTEM_LOGIN));
  EXPECT_EQ(kManager.GetUISystem<TestScreen>(UI_SYSTEM_LOGIN), kScreen);

  kLog.clear();
  // With false the screen is only switched off and stays loaded, so GetUISystem would still find
  // it. With true, below, it is unloaded as well, and a second such call does nothing.
  kManager.HideUISystem(UI_SYSTEM_LOGIN, false);
  EXPECT_FALSE(kScreen->object().on());
  kManager.UpdateLogic();
  EXPECT_EQ(kLog, "hide update ");  // hidden ones are updated too
  kLog.clear();
  kManager.HideUISystem(UI_SYSTEM_LOGIN, true);
  kManager.HideUISystem(UI_SYSTEM_LOGIN, true);
  EXPECT_EQ(kLog, "hide unload ");
  EXPECT_EQ(kManager.GetUISystem(UI_SYSTEM_LOGIN), nullptr);
  EXPECT_TRUE(kManager.ShowUISystem(UI_SYSTEM_LOGIN));
  EXPECT_EQ(kManager.GetUISystem(UI_SYSTEM_LOGIN), kScreen);  // the parked one again
  kLog.clear();
  // Unloading a shown screen directly skips the hide call.
  kManager.UnLoadUISystem(UI_SYSTEM_LOGIN);
  EXPECT_EQ(kLog, "unload ");
  EXPECT_THAT(run.errors(), testing::IsEmpty());
}

TEST_F(Screens, TellWhatCannotBeShown) {
  run.expectError("Can't Find UISystem Config");
  run.expectError("Can't Load UI UI_Sys_Chat");
  run.expectError("UI not derived from UIBase");
  // Three ways to fail: SCENELOADER has no configuration, RANK has a template without a screen
  // component, and CHAT has no template in this run.
  EXPECT_FALSE(kManager.ShowUISystem(UI_SYSTEM_SCENELOADER));
  EXPECT_FALSE(kManager.ShowUISystem(UI_SYSTEM_RANK));
  EXPECT_FALSE(kManager.ShowUISystem(UI_SYSTEM_CHAT));
  EXPECT_THAT(run.errors(),
              testing::IsSupersetOf(
                {"Can't Find UISystem Config", "UI not derived from UIBase UI_Sys_Rank", "Can't Load UI UI_Sys_Chat"}));
}

TEST_F(Screens, AreHiddenTogetherButForTheConsole) {
  kManager.ShowUISystem(UI_SYSTEM_LOGIN);
  kManager.ShowUISystem(UI_SYSTEM_TOPBAR);
  kManager.HideAllUISystem(true);
  // Each screen is hidden and unloaded before the next one is touched.
  EXPECT_EQ(kLog, "load show load show hide unload hide unload ");
}

TEST_F(Screens, ScreenshotsAreFilesOfTheirSecond) {
  run.expectError("Can't write the screenshot");
  std::vector<std::string> kPaths;
  size_t iBytes = 0;
  const auto note = [&](const std::string& kPath, const std::vector<uint8_t>& kBytes) {
    kPaths.push_back(kPath);
    iBytes = kBytes.size();
  };
  kManager.TakeScreenShot(note);
  // The picture is not there when TakeScreenShot returns. The callback comes within the next
  // frames, with the path and the bytes of the file.
  run.frames(3, 0.01f);
  ASSERT_EQ(kPaths.size(), 1u);
  EXPECT_EQ(readBytes(kPaths[0]).value_or(std::vector<uint8_t>()).size(), iBytes);
  EXPECT_TRUE(run.logged("Take screenshot success,save path:"));
  kManager.TakeScreenShot(note);  // within the same second
  run.frames(3, 0.01f);
  ASSERT_EQ(kPaths.size(), 2u);
  // File names go by the second, so the second picture of the same second gets "_2" before its
  // ending and does not overwrite the first.
  EXPECT_EQ(kPaths[1], kPaths[0].substr(0, kPaths[0].rfind(".png")) + "_2.png");

  run.clock.utc += 5;
  run.frames(1);
  std::filesystem::remove_all(std::filesystem::path(kPaths[0]).parent_path());
  kManager.TakeScreenShot(run.find<Camera>("Camera"), note);
  // The folder is removed again after the request but before the frames that write the file, so
  // the writing fails. The callback must still come, with an empty path and no bytes.
  std::filesystem::remove_all(std::filesystem::path(kPaths[0]).parent_path());  // no place to write to
  run.frames(5, 0.01f);
  EXPECT_EQ(kPaths.size(), 3u);
  EXPECT_EQ(kPaths.back(), "");
  EXPECT_EQ(iBytes, 0u);
}

}  // namespace
