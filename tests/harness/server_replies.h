// What a game server answers, for a test's web server to hand out.
#pragma once

#include "online/protocol/message_encoding.h"
#include "online/protocol/message_values.h"
#include "online/protocol/player_state.pb.h"

#include <stdexcept>

using Values = std::vector<std::pair<std::string, std::string>>;

inline std::string Bytes(const google::protobuf::Message& kMessage) {
  const auto kBytes = *EncodeMessage(kMessage);
  return {kBytes.begin(), kBytes.end()};
}

inline std::string Number(uint64_t value) {
  const NW_Bytes kBytes = NW_Helper::SerializeUint64(value);
  return {kBytes.begin(), kBytes.end()};
}

// Of the sections' message, the part that belongs to a reply key.
inline google::protobuf::Message& Section(Protocol::MG_Assets_Data& kState, std::string kKey) {
  std::erase(kKey, '_');
  const auto& kType = *kState.GetDescriptor();
  for (int i = 0; i < kType.field_count(); ++i) {
    const auto* kField = kType.field(i);
    if (kField->lowercase_name() == kKey) return *kState.GetReflection()->MutableMessage(&kState, kField);
  }
  throw std::logic_error("no section " + kKey);
}

inline std::string Reply(const Values& kValues) {
  Protocol::MG_KeyValueList_PB kList;
  for (const auto& [kKey, kValue] : kValues) {
    auto* kEntry = kList.add_entrylist();
    kEntry->set_key(kKey);
    kEntry->set_value(kValue);
  }
  return Bytes(kList);
}
