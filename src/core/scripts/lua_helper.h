// What scripts use to draw numbers and to make lists and tables, and the kinds of things that a scene can hand to a
// script.
#pragma once

#include "platform/ground/scripts/scripts.h"

#include <array>
#include <boost/describe.hpp>
#include <memory>
#include <stdexcept>
#include <string_view>
#include <vector>

// A list that functions of the game fill for a script. Counted from 0.
template<class T> struct LA_HostList {
  std::vector<T> values;
  void Add(T value) { values.push_back(value); }
  T Get(int iIndex) const {
    if (iIndex < 0 || iIndex >= Count()) throw std::out_of_range("the list has no element " + std::to_string(iIndex));
    return values[static_cast<size_t>(iIndex)];
  }
  int Count() const { return static_cast<int>(values.size()); }
  void Clear() { values.clear(); }
  BOOST_DESCRIBE_CLASS(LA_HostList, (), (values, Add, Get, Count, Clear), (), ())
};

namespace LA_Helper {

// The scene object itself for the first three, which carries its own place; a component of this class for every other.
constexpr std::array<std::string_view, 6> ms_ExportNodeType{"",           "SceneObject", "Transform",
                                                            "WidgetRect", "FadeGroup",   "LC_MFO"};
int GetExportNodeTypeIndex(std::string_view kExportType);  // -1: none of them
bool IsSceneObjectType(std::string_view kExportType);

// Draws that follow the run's seed, which those of math.random do not.
int RandomInt(int iFrom, int iBelow);
float RandomFloat(float fFrom, float fTo);

std::shared_ptr<LA_HostList<int>> CreateHostIntList();
std::shared_ptr<LA_HostList<unsigned>> CreateHostUIntList();
// From a list: with the keys 1, 2, 3, ...
platform::ScriptTable CreateLuaArray(const platform::ScriptValue& objs);
// From a list: with the texts "1", "2", "3", ... as keys. Any other table is copied, nothing gives an empty one.
platform::ScriptTable CreateLuaTable(const platform::ScriptValue& objs);
platform::ScriptTable toLuaTable(const platform::ScriptValue& objs);

}  // namespace LA_Helper
