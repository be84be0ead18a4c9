// A run with the managers that the interface stands on, and templates of the test's own in the interface pool.
#pragma once

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "harness/finger.h"
#include "harness/test_run.h"
#include "maps/world/world_manager.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/system/files.h"
#include "platform/picture/camera.h"
#include "platform/sound/voice.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/audio_manager.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

inline TestSetup InterfaceSetup(const std::map<std::string, std::string>& kTemplates, platform::Show eShow) {
  TestSetup kSetup{.scene = "Interface", .wholeGame = true, .show = eShow};
  for (const auto& [kName, kText] : kTemplates) kSetup.files["UI/" + kName + ".xml"] = kText;
  kSetup.files["Scenes/Interface.xml"] = R"(<scene>
    <object name="Managers"><UT_TimeManager/><UI_Manager/><UI_SpriteManager/><UT_ColorPlatte/></object>
    <copy of="Managers/UT_PrefabPoolManager"/>
    <object name="LC_WorldManager">
      <LC_WorldManager m_kPoolNode="/PoolNode" m_kAudioNode="/AudioNode" m_kUINode="/UIRootNode" m_kUICamera="/Camera"/>
    </object>
    <object name="Camera" position="667 375 0">
      <Camera flat="true" halfHeight="375" nearPlane="-1000" farPlane="1000" isInterface="true" clears="Everything"/>
    </object>
    <object name="PoolNode" on="false"/><object name="AudioNode"/><object name="UIRootNode"/>
  </scene>)";
  return kSetup;
}

struct UIRun : TestRun {
  explicit UIRun(const std::map<std::string, std::string>& kTemplates = {},
                 platform::Show eShow = platform::Show::Nothing)
    : TestRun(InterfaceSetup(kTemplates, eShow)) {
    GS_Debug::EnableLog(true);
    UT_PrefabPoolManager::Instance()->Init();
    UI_Manager::Instance()->Init();
    UI_SpriteManager::Instance()->Init();
    AD_AudioManager::Instance()->Init();
  }
  // For screens that show what the player has: the real tables, and a new game.
  void BeginNewGame() {
    expectError("Luafile need return local table");  // no scripts run here, so there are no tutorials
    LC_DBManager::LoadDBAssetSync();
    LC_DBHelper::Instance().Init();
    Player().Init();
    Player().StandAlone_LoadAssets();
    forgetLog();
  }
  // A copy of a template that is given as text.
  platform::SceneObject& Make(const std::string& kText) {
    const std::string kPath = "Made" + std::to_string(++m_iMade);
    platform::writeFile(folder / "package" / (kPath + ".xml"), kText);
    return *platform::copyObject(*platform::load<platform::ObjectTemplate>(kPath));
  }
  Finger finger{*this};

private:
  int m_iMade = 0;
};
