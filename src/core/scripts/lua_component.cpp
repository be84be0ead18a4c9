/*
 * Binds a Lua table to a scene object and feeds it the entries authored with the scene.
 * InitLuaScript gets the table from LA_LuaManager, keeps its functions, hands over the exports and
 * then runs Awake; later calls pass that same table. Exports reach the script through
 * _setAliasValue, which writes only into sub-tables that already exist. The handles are dropped
 * together, before a new binding or at the end.
 */
#include "core/scripts/lua_component.h"

#include "core/scripts/lua_helper.h"
#include "core/scripts/lua_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/log.h"

using platform::LogKind;
using platform::SceneObject;

PLATFORM_CLASS(LA_LuaExportEntry_POD)
PLATFORM_CLASS(LA_LuaExportEntry_PODArray)
PLATFORM_CLASS(LA_LuaExportEntry_SingleObject)
PLATFORM_CLASS(LA_LuaExportEntry_MultiObject)
PLATFORM_CLASS(LA_LuaComponent)

namespace {

void LogError(const std::string& kText) { platform::logMessage(LogKind::error, kText); }

// An index out of range changes nothing. Later slots move down: removing 1 from A, B, C leaves C
// at 1.
template<class T> void RemoveSlot(std::vector<T>& kSlots, int iIndex) {
  if (iIndex >= 0 && iIndex < static_cast<int>(kSlots.size())) kSlots.erase(kSlots.begin() + iIndex);
}

}  // namespace

void LA_LuaExportEntry_PODArray::RemoveExportPOD(int iIndex) { RemoveSlot(m_kPODStrs, iIndex); }
void LA_LuaExportEntry_MultiObject::RemoveExportNode(int iIndex) { RemoveSlot(m_kNodeSceneObjects, iIndex); }

void LA_LuaComponent::InitLuaScript() {
  // Clears first, so that a failed binding leaves no old function to call. OnDestroy is not run
  // here.
  _forgetScript();
  m_kLuaScriptTable = LA_LuaManager::Instance()->BindScript(m_kLuaFileName, this);
  if (!m_kLuaScriptTable) return;
  const platform::ScriptFunction kAwake = m_kLuaScriptTable.get("Awake").function();
  m_kLuaFunction_Start = m_kLuaScriptTable.get("Start").function();
  m_kLuaFunction_Update = m_kLuaScriptTable.get("Update").function();
  m_kLuaFunction_OnDestroy = m_kLuaScriptTable.get("OnDestroy").function();
  // Comes before Awake, so that the script can already read its values there.
  _registerExports();
  CallLuaFunction(kAwake);
}

void LA_LuaComponent::ReLoadLuaScript() {
  // OnDestroy still needs the old environment, and the handles into it are dropped before UnInit
  // closes it.
  destroyed();
  LA_LuaManager::Instance()->UnInit();
  LA_LuaManager::Instance()->Init();
  InitLuaScript();
}

// A name that was found is kept for the rest of the binding, so a function that the script puts
// there later is not seen. A miss is not kept: it is logged and looked up again on the next call.
platform::ScriptValues LA_LuaComponent::CallLuaFunction(std::string_view kLuaFuncName) {
  auto kKnown = m_kLuaFunctionMap.find(kLuaFuncName);
  if (kKnown == m_kLuaFunctionMap.end()) {
    const platform::ScriptFunction kFound = m_kLuaScriptTable.get(kLuaFuncName).function();
    if (!kFound) {
      LogError("Can't Find LuaFunction " + std::string(kLuaFuncName));
      return {};
    }
    kKnown = m_kLuaFunctionMap.emplace(kLuaFuncName, kFound).first;
  }
  return CallLuaFunction(kKnown->second);
}

void LA_LuaComponent::destroyed() {
  CallLuaFunction(m_kLuaFunction_OnDestroy);
  _forgetScript();
}

void LA_LuaComponent::_forgetScript() {
  m_kLuaFunction_Start = m_kLuaFunction_Update = m_kLuaFunction_OnDestroy = {};
  m_kLuaScriptTable = {};
  m_kLuaFunctionMap.clear();
}

// ---- Exports

void LA_LuaComponent::_registerExports() {
  // Empty arrays and object lists are passed over in silence, whereas an empty single text or a
  // missing single object is logged as an error.
  for (const auto& kEntry : m_kExportEntries_POD) _register(kEntry);
  for (const auto& kEntry : m_kExportEntries_PODArray)
    if (!kEntry.m_kPODStrs.empty()) _setAliasValue(kEntry.m_kPODAliasName, kEntry.m_kPODStrs);
  for (const auto& kEntry : m_kExportEntries_SingleObject) _register(kEntry);
  for (const auto& kEntry : m_kExportEntries_MultiObject)
    if (!kEntry.m_kNodeSceneObjects.empty()) _register(kEntry);
}

void LA_LuaComponent::_register(const LA_LuaExportEntry_POD& kEntry) {
  if (!kEntry.m_kPODStr.empty()) return _setAliasValue(kEntry.m_kPODAliasName, kEntry.m_kPODStr);
  LogError("Can't Register Lua POD " + kEntry.m_kPODAliasName + ".  lua file name:" + m_kLuaFileName);
}

void LA_LuaComponent::_register(const LA_LuaExportEntry_SingleObject& kEntry) {
  SceneObject* const kObject = kEntry.m_kNodeSceneObject;
  if (!kObject)
    return LogError("Can't Register Lua Prefab Node " + kEntry.m_kNodeAliasName + ".  lua file name:" + m_kLuaFileName);
  if (LA_Helper::IsSceneObjectType(kEntry.m_kNodeExportType)) return _setAliasValue(kEntry.m_kNodeAliasName, kObject);
  platform::Component* const kComponent = kObject->findClass(kEntry.m_kNodeExportType);
  // Tells whether the script has a table under the alias. If it has one and the component is
  // missing, an error is logged and "value" stays as it was.
  const bool bAsked = static_cast<bool>(m_kLuaScriptTable.get(kEntry.m_kNodeAliasName).table());
  if (kComponent || !bAsked) return _setAliasValue(kEntry.m_kNodeAliasName, kComponent);  // unasked: only a warning
  LogError("Can't Get Lua Prefab Node Type " + kEntry.m_kNodeAliasName + " " + kEntry.m_kNodeExportType);
}

// An empty slot leaves a gap; a missing component drops the whole entry.
void LA_LuaComponent::_register(const LA_LuaExportEntry_MultiObject& kEntry) {
  const bool bObjects = !kEntry.m_kNodeExportType.empty() && LA_Helper::IsSceneObjectType(kEntry.m_kNodeExportType);
  const platform::ScriptTable kValues = LA_LuaManager::Instance()->GetLuaGlobalEnv()->makeTable();
  for (size_t i = 0; i < kEntry.m_kNodeSceneObjects.size(); ++i) {
    SceneObject* const kObject = kEntry.m_kNodeSceneObjects[i];
    // Lua counts from 1, and the key follows the slot, not the number of objects found: of three
    // slots with the middle one empty, the script gets the keys 1 and 3.
    const auto iKey = static_cast<int64_t>(i) + 1;
    if (!kObject) {
      LogError("Null Node To Export " + kEntry.m_kNodeAliasName);
    } else if (bObjects) {
      kValues.set(iKey, kObject);
    } else if (platform::Component* const kComponent = kObject->findClass(kEntry.m_kNodeExportType)) {
      kValues.set(iKey, kComponent);
    } else {
      // Leaves before _setAliasValue, so the components already put into kValues do not reach the
      // script.
      return LogError("Lua Export Error:" + kEntry.m_kNodeAliasName + "[" + std::to_string(i) + "]|" +
                      kEntry.m_kNodeExportType);
    }
  }
  _setAliasValue(kEntry.m_kNodeAliasName, kValues);
}

void LA_LuaComponent::_setAliasValue(const std::string& kAlias, const platform::ScriptArgument& kValue) {
  if (const platform::ScriptTable kTable = m_kLuaScriptTable.get(kAlias).table()) return kTable.set("value", kValue);
  platform::logMessage(LogKind::warning, "Export table is null,NodeAliasName=" + kAlias);
}
