// The one script environment of the game. It is built on a background thread during start-up and closed before
// everything else when the game ends. All scripts are packaged texts below "LuaScript/".
#pragma once

#include "core/shared/time_manager.h"
#include "platform/ground/scripts/scripts.h"
#include "platform/ground/system/background.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

class LA_LuaManager {
public:
  static LA_LuaManager* Instance();

  void InitAsync();
  bool IsBackThreadInitFinished() const { return m_kInitWork && m_kInitWork->done(); }
  const std::string& BackThreadError() const { return m_kInitWork->error(); }
  void Init();  // at once, with the start script: only for a reload
  void RunStartScript();
  void UnInit();
  void Update();  // frees what the scripts have dropped, once a second at most; unasked they do so bit by bit

  platform::Scripts* GetLuaGlobalEnv() const { return m_kLuaEnv.get(); }  // none before and after
  // Run in the given table, or the global one. A missing file is logged and gives nothing.
  platform::ScriptValues DoFile(std::string_view kFileName, std::string_view kChunkName,
                                const platform::ScriptTable& kEnv = {});
  platform::ScriptValues DoString(std::string_view kStr);

  // How an object of the game comes by its script: the file returns a table, names that it lacks are looked up among
  // the globals, and the object stands in it as "HostSelf". Logged and none when the file returns something else.
  //
  //   m_kScript = LA_LuaManager::Instance()->BindScript(m_kLuaFileName, this);
  //   m_kUpdate = m_kScript.get("Update").function();
  platform::ScriptTable BindScript(std::string_view kFileName, const platform::ScriptArgument& kHostSelf);

private:
  void _createEnv();
  std::unique_ptr<platform::Scripts> m_kLuaEnv;
  UT_Timer m_kTimer_Update;
  std::shared_ptr<platform::BackgroundWork> m_kInitWork;
};

class LA_LuaLoader {
public:
  static std::optional<std::string> Loader_FromResource(std::string_view kFileName);
};
