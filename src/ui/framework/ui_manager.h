// The registry of the game's screens. Each is one template, known by its UIType: it is taken from the pool at its first
// show, hung below the interface's root node, and updated in every frame from then on, hidden or not.
#pragma once

#include "core/shared/ui_type.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/routine.h"
#include "ui/framework/ui_base.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Camera;
}

struct UISystem_ActiveEntry {
  UIType m_eUIType{};
  std::string_view m_kUIResName;
  platform::Ref<UI_Base> m_kUIComponent;  // none while it is not loaded
};

class UI_Manager : public platform::Component {
public:
  static UI_Manager* Instance();
  void Init();  // registers all screens; forgets those that are loaded
  void UpdateLogic();

  bool ShowUISystem(UIType eUIType);
  void HideUISystem(UIType eUIType, bool bUnload);
  void UnLoadUISystem(UIType eUIType);  // without hiding it first
  void HideAllUISystem(bool bUnLoad);   // the console stays
  void ShowAllUI();

  bool IsShowUISystem(UIType eUIType) const;
  UI_Base* GetUISystem(UIType eUIType) const;  // none while it is not loaded
  template<class T> T* GetUISystem(UIType eUIType) const {
    const UI_Base* kUI = GetUISystem(eUIType);
    return kUI ? kUI->object().find<T>() : nullptr;
  }

  // Pages and parts that have a template of their own. Who loads one gives it back.
  UI_Base* LoadUIComponent(std::string_view kUIResName);
  void UnLoadUIComponent(UI_Base* kUI);

  // A PNG file of the screen in the user's folder. The callback gets its path and bytes, or nothing when it failed.
  using ScreenShotCallback = std::function<void(const std::string& kPath, const std::vector<uint8_t>& kBytes)>;
  void TakeScreenShot(ScreenShotCallback kCallback);
  void TakeScreenShot(platform::Camera* kCamera, ScreenShotCallback kCallback);
  void TakeScreenShot(platform::Rect kRect, bool bRenderTexture, platform::Camera* kRTCamera,
                      ScreenShotCallback kCallback);

private:
  const UISystem_ActiveEntry* _findEntry(UIType eUIType) const;
  UISystem_ActiveEntry* _findEntry(UIType eUIType);
  static platform::Routine _takeScreenShot(std::string kPath, platform::Rect kRect,
                                           platform::Ref<platform::Camera> kCamera, ScreenShotCallback kCallback);
  std::vector<UISystem_ActiveEntry> m_kUISystem_ActiveMap;  // in the order of registration

  BOOST_DESCRIBE_CLASS(UI_Manager, (platform::Component),
                       (Instance, HideUISystem, IsShowUISystem, HideAllUISystem, ShowUISystem, UnLoadUISystem), (), ())
};

// None while it is not loaded, and where there is no interface at all.
template<class T> T* LoadedScreen(UIType eUIType) {
  const UI_Manager* kScreens = UI_Manager::Instance();
  return kScreens ? kScreens->GetUISystem<T>(eUIType) : nullptr;
}
