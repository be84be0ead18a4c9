/*
 * Keeps each value as a variant under its key. The setters end in Set and the getters in Find,
 * which gives a pointer to the stored value or null; each getter turns null into its neutral
 * value.
 */
#include "core/shared/variable_map.h"

#include "core/shared/vectors.pb.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"

PLATFORM_CLASS(UT_GeneralTypeVariableMap)

void UT_GeneralTypeVariableMap::Set(std::string_view kKey, Value value) {
  // Looking up by view builds no string; only a new key is copied into one. Assigning to the
  // variant changes its kind as well.
  if (auto present = m_kVariables.find(kKey); present != m_kVariables.end()) present->second = std::move(value);
  else m_kVariables.emplace(kKey, std::move(value));
}

// None when the key is missing or holds another kind.
template<class T> const T* UT_GeneralTypeVariableMap::Find(std::string_view kKey, bool bStrict) const {
  // A value of another kind gives null here and never reaches the log below. The pointer leads
  // into the map, so it must not be kept past the next Set or ReUse.
  if (const auto entry = m_kVariables.find(kKey); entry != m_kVariables.end()) return std::get_if<T>(&entry->second);
  if (bStrict) platform::logMessage(platform::LogKind::error, "not have key " + std::string(kKey));
  return nullptr;
}

bool UT_GeneralTypeVariableMap::GetBool(std::string_view kKey, bool bStrict) const {
  const bool* value = Find<bool>(kKey, bStrict);
  return value && *value;
}
int32_t UT_GeneralTypeVariableMap::GetInt(std::string_view kKey, bool bStrict) const {
  const int32_t* value = Find<int32_t>(kKey, bStrict);
  return value ? *value : 0;
}
uint32_t UT_GeneralTypeVariableMap::GetUInt(std::string_view kKey, bool bStrict) const {
  const uint32_t* value = Find<uint32_t>(kKey, bStrict);
  return value ? *value : 0;
}
std::string UT_GeneralTypeVariableMap::GetString(std::string_view kKey, bool bStrict) const {
  const std::string* value = Find<std::string>(kKey, bStrict);
  return value ? *value : std::string();
}
ContentVector UT_GeneralTypeVariableMap::GetVec4Int(std::string_view kKey, bool bStrict) const {
  const ContentVector* value = Find<ContentVector>(kKey, bStrict);
  return value ? *value : UT_Helper::NewVec4Int(0, 0, 0, 0);
}
UT_GeneralTypeVariableMap::ContentListRef UT_GeneralTypeVariableMap::GetVec4IntList(std::string_view kKey,
                                                                                    bool bStrict) const {
  const ContentListRef* value = Find<ContentListRef>(kKey, bStrict);
  // This list is not put into the map: what a caller adds to it is not there at the next call.
  return value ? *value : std::make_shared<ContentList>();
}
