/*
 * Owns the one Lua environment, loads script files and binds them to objects. At start-up
 * InitAsync builds the environment on another thread, and RunStartScript has to be called
 * separately after that; Init does both at once. Until the environment exists, and after UnInit,
 * DoFile and DoString give nothing.
 */
#include "core/scripts/lua_manager.h"

#include "core/helpers/manager.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/resources.h"

using platform::LogKind;

namespace {
constexpr float CLEAN_UP_SECONDS = 1;
}

LA_LuaManager* LA_LuaManager::Instance() { return TheManager<LA_LuaManager>(); }

void LA_LuaManager::InitAsync() {
  m_kTimer_Update.Init(CLEAN_UP_SECONDS);
  m_kInitWork = platform::inBackground([this] { _createEnv(); });
}

void LA_LuaManager::Init() {
  m_kTimer_Update.Init(CLEAN_UP_SECONDS);
  _createEnv();
  RunStartScript();
}

void LA_LuaManager::RunStartScript() { DoFile("LuaPCH.lua", "LuaPCH.lua"); }

void LA_LuaManager::_createEnv() {
  m_kLuaEnv = std::make_unique<platform::Scripts>();
  m_kLuaEnv->setLoader(LA_LuaLoader::Loader_FromResource);
}

void LA_LuaManager::UnInit() {
  // The background work writes m_kLuaEnv through this object, so it must have ended before the
  // environment is dropped.
  if (m_kInitWork) m_kInitWork->wait();
  m_kInitWork = nullptr;
  m_kLuaEnv = nullptr;
}

void LA_LuaManager::Update() {
  // While the other thread still builds the environment, it is not touched and the timer is not
  // asked.
  const bool bBeingMade = m_kInitWork && !m_kInitWork->done();
  if (!bBeingMade && m_kTimer_Update.IsExpire()) DoString("collectgarbage()");
}

platform::ScriptValues LA_LuaManager::DoFile(std::string_view kFileName, std::string_view kChunkName,
                                             const platform::ScriptTable& kEnv) {
  const auto kBytes = m_kLuaEnv ? LA_LuaLoader::Loader_FromResource(kFileName) : std::nullopt;
  return kBytes ? m_kLuaEnv->run(*kBytes, kChunkName, kEnv) : platform::ScriptValues();
}

platform::ScriptValues LA_LuaManager::DoString(std::string_view kStr) {
  return m_kLuaEnv ? m_kLuaEnv->run(kStr, "chunk") : platform::ScriptValues();
}

platform::ScriptTable LA_LuaManager::BindScript(std::string_view kFileName, const platform::ScriptArgument& kHostSelf) {
  // The file runs anew on each call, so objects that share a file get separate tables if it builds
  // its table locally. Only the first returned value counts.
  const platform::ScriptTable kTable = DoFile(kFileName, kFileName)[0].table();
  if (!kTable) {
    platform::logMessage(LogKind::error, "Luafile need return local table");
    return {};
  }
  kTable.setFallback(m_kLuaEnv->globals());
  kTable.set("HostSelf", kHostSelf);
  return kTable;
}

std::optional<std::string> LA_LuaLoader::Loader_FromResource(std::string_view kFileName) {
  const std::string kPath = "LuaScript/" + std::string(kFileName);
  if (const auto kText = platform::load<platform::TextResource>(kPath)) return kText->text;
  platform::logMessage(LogKind::error, "Can't Load Lua File In Resource " + kPath);
  return std::nullopt;
}
