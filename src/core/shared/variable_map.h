// A bag of named values: what game events, scene descriptions and map logics carry along. A key holds one value
// of one kind; setting it again replaces both. Content vectors and lists are shared with whoever set them.
//
// A value of another kind reads as the neutral one without a word: a signed number read as an unsigned one gives 0.
// Only a missing key can be logged, by asking strictly.
#pragma once

#include "core/shared/contents.h"

#include <boost/describe.hpp>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

class UT_GeneralTypeVariableMap {
public:
  using ContentListRef = std::shared_ptr<ContentList>;

  void ReUse() { m_kVariables.clear(); }
  bool HaveVariable(std::string_view kKey) const { return m_kVariables.find(kKey) != m_kVariables.end(); }

  void SetBool(std::string_view kKey, bool bValue) { Set(kKey, bValue); }
  void SetInt(std::string_view kKey, int32_t iValue) { Set(kKey, iValue); }
  void SetUInt(std::string_view kKey, uint32_t uiValue) { Set(kKey, uiValue); }
  void SetString(std::string_view kKey, std::string_view kValue) { Set(kKey, std::string(kValue)); }
  void SetVec4Int(std::string_view kKey, ContentVector kVec) { Set(kKey, std::move(kVec)); }
  void SetVec4IntList(std::string_view kKey, ContentListRef kVecList) { Set(kKey, std::move(kVecList)); }

  bool GetBool(std::string_view kKey, bool bStrict = false) const;
  int32_t GetInt(std::string_view kKey, bool bStrict = false) const;
  uint32_t GetUInt(std::string_view kKey, bool bStrict = false) const;
  std::string GetString(std::string_view kKey, bool bStrict = false) const;
  ContentVector GetVec4Int(std::string_view kKey, bool bStrict = false) const;       // nothing to find: new zeros
  ContentListRef GetVec4IntList(std::string_view kKey, bool bStrict = false) const;  // nothing to find: a new list

private:
  using Value = std::variant<bool, int32_t, uint32_t, std::string, ContentVector, ContentListRef>;
  void Set(std::string_view kKey, Value value);
  template<class T> const T* Find(std::string_view kKey, bool bStrict) const;
  std::map<std::string, Value, std::less<>> m_kVariables;

  BOOST_DESCRIBE_CLASS(UT_GeneralTypeVariableMap, (),
                       (ReUse, HaveVariable, SetBool, SetInt, SetUInt, SetString, SetVec4Int, SetVec4IntList, GetBool,
                        GetInt, GetUInt, GetString, GetVec4Int, GetVec4IntList),
                       (), ())
};
