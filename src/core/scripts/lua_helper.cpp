/*
 * Gives scripts random numbers, host lists and Lua tables, and tells the component code which
 * export types mean the scene object itself. New tables are made in the one environment of
 * LA_LuaManager, so CreateLuaArray and CreateLuaTable need it to exist already.
 */
#include "core/scripts/lua_helper.h"

#include "core/scripts/lua_manager.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

PLATFORM_CLASS(LA_HostList<int>)
PLATFORM_CLASS(LA_HostList<unsigned>)
PLATFORM_FUNCTIONS(LA_Helper, RandomInt, RandomFloat, CreateHostIntList, CreateHostUIntList, CreateLuaArray,
                   CreateLuaTable, toLuaTable)

using platform::ScriptTable;
using platform::ScriptValue;

namespace LA_Helper {

int GetExportNodeTypeIndex(std::string_view kExportType) {
  const auto kFound = std::find(ms_ExportNodeType.begin(), ms_ExportNodeType.end(), kExportType);
  return kFound == ms_ExportNodeType.end() ? -1 : static_cast<int>(kFound - ms_ExportNodeType.begin());
}

// Rests on the order of ms_ExportNodeType: "Transform" has index 2 and counts, "WidgetRect" has 3
// and does not. An unknown type gives -1 and is no scene object either.
bool IsSceneObjectType(std::string_view kExportType) {
  const int iIndex = GetExportNodeTypeIndex(kExportType);
  return iIndex >= 0 && iIndex <= 2;
}

int RandomInt(int iFrom, int iBelow) { return platform::gameRandom().whole(iFrom, iBelow); }
float RandomFloat(float fFrom, float fTo) { return platform::gameRandom().real(fFrom, fTo); }

std::shared_ptr<LA_HostList<int>> CreateHostIntList() { return std::make_shared<LA_HostList<int>>(); }
std::shared_ptr<LA_HostList<unsigned>> CreateHostUIntList() { return std::make_shared<LA_HostList<unsigned>>(); }

ScriptTable CreateLuaArray(const ScriptValue& objs) {
  const ScriptTable kArray = LA_LuaManager::Instance()->GetLuaGlobalEnv()->makeTable();
  int64_t iKey = 0;
  for (const ScriptValue& kItem : objs.as<std::vector<ScriptValue>>()) kArray.set(++iKey, kItem);
  return kArray;
}

ScriptTable CreateLuaTable(const ScriptValue& objs) {
  const ScriptTable kTable = LA_LuaManager::Instance()->GetLuaGlobalEnv()->makeTable();
  const ScriptTable kGiven = objs.table();
  int64_t iEntries = 0;
  kGiven.forEach([&](const ScriptValue&, const ScriptValue&) { ++iEntries; });
  // Tells a list from other tables: {"a", "b"} has two entries and size 2, while {"a", x = 5} has
  // two entries but size 1 and is copied with its own keys. An empty table matches with 0 and 0
  // and takes the list way, which adds nothing.
  if (iEntries != kGiven.size()) {
    kGiven.forEach([&](const ScriptValue& kKey, const ScriptValue& kValue) { kTable.set(kKey, kValue); });
    return kTable;
  }
  int iKey = 0;
  for (const ScriptValue& kItem : objs.as<std::vector<ScriptValue>>()) kTable.set(std::to_string(++iKey), kItem);
  return kTable;
}

ScriptTable toLuaTable(const ScriptValue& objs) { return CreateLuaTable(objs); }

}  // namespace LA_Helper
