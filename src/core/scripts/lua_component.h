// A script on a scene object. The file returns a table; the component hands it values and objects authored with the
// scene, each as the field "value" of a sub-table that the script must already have under the alias:
//
//   local t = { Gate = {} }                                <!-- m_kNodeAliasName="Gate" -->
//   function t.Start(self) self.Gate.value:switchTo(false) end
//   return t
//
// Awake runs when the owner binds the script, Start at the first frame after that, Update in every frame, OnDestroy
// at the end; all of them are optional.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/ground/scripts/scripts.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

// Values arrive as texts; the script converts them.
struct LA_LuaExportEntry_POD {
  std::string m_kPODAliasName, m_kPODType, m_kPODStr;  // the type is a note for who authors it
};
BOOST_DESCRIBE_STRUCT(LA_LuaExportEntry_POD, (), (m_kPODAliasName, m_kPODType, m_kPODStr))

// An empty list counts as none and is not handed over.
struct LA_LuaExportEntry_PODArray {
  std::string m_kPODAliasName, m_kPODType;
  std::vector<std::string> m_kPODStrs;
  void AddExportPOD() { m_kPODStrs.emplace_back(); }
  void RemoveExportPOD(int iIndex);
};
BOOST_DESCRIBE_STRUCT(LA_LuaExportEntry_PODArray, (), (m_kPODAliasName, m_kPODType, m_kPODStrs))

// What is handed over depends on the type: LA_Helper::ms_ExportNodeType.
struct LA_LuaExportEntry_SingleObject {
  std::string m_kNodeAliasName, m_kNodeExportType;
  platform::Ref<platform::SceneObject> m_kNodeSceneObject;
};
BOOST_DESCRIBE_STRUCT(LA_LuaExportEntry_SingleObject, (), (m_kNodeAliasName, m_kNodeExportType, m_kNodeSceneObject))

struct LA_LuaExportEntry_MultiObject {
  std::string m_kNodeAliasName, m_kNodeExportType;
  std::vector<platform::Ref<platform::SceneObject>> m_kNodeSceneObjects;
  void AddExportNode() { m_kNodeSceneObjects.emplace_back(); }
  void RemoveExportNode(int iIndex);
};
BOOST_DESCRIBE_STRUCT(LA_LuaExportEntry_MultiObject, (), (m_kNodeAliasName, m_kNodeExportType, m_kNodeSceneObjects))

class LA_LuaComponent : public platform::Component {
public:
  std::string m_kLuaFileName;  // below "LuaScript/"
  std::vector<LA_LuaExportEntry_POD> m_kExportEntries_POD;
  std::vector<LA_LuaExportEntry_PODArray> m_kExportEntries_PODArray;
  std::vector<LA_LuaExportEntry_SingleObject> m_kExportEntries_SingleObject;
  std::vector<LA_LuaExportEntry_MultiObject> m_kExportEntries_MultiObject;

  void InitLuaScript();    // by the owner
  void ReLoadLuaScript();  // in a fresh environment, for all scripts
  const platform::ScriptTable& GetLuaScriptTable() const { return m_kLuaScriptTable; }
  // With the script's table as the only argument.
  platform::ScriptValues CallLuaFunction(std::string_view kLuaFuncName);
  platform::ScriptValues CallLuaFunction(const platform::ScriptFunction& kLuaFunc) {
    return kLuaFunc.call(m_kLuaScriptTable);
  }

  void firstFrame() override { CallLuaFunction(m_kLuaFunction_Start); }
  void frame() override { CallLuaFunction(m_kLuaFunction_Update); }
  void destroyed() override;

  BOOST_DESCRIBE_CLASS(LA_LuaComponent, (platform::Component),
                       (m_kLuaFileName, m_kExportEntries_POD, m_kExportEntries_PODArray, m_kExportEntries_SingleObject,
                        m_kExportEntries_MultiObject, InitLuaScript, GetLuaScriptTable),
                       (), ())

private:
  void _forgetScript();
  void _registerExports();
  void _register(const LA_LuaExportEntry_POD&);
  void _register(const LA_LuaExportEntry_SingleObject&);
  void _register(const LA_LuaExportEntry_MultiObject&);
  void _setAliasValue(const std::string& kAlias, const platform::ScriptArgument&);

  platform::ScriptFunction m_kLuaFunction_Start, m_kLuaFunction_Update, m_kLuaFunction_OnDestroy;
  platform::ScriptTable m_kLuaScriptTable;
  std::map<std::string, platform::ScriptFunction, std::less<>> m_kLuaFunctionMap;
};
