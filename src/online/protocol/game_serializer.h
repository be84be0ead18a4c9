// Every type of the protocol by its key, 0 to 41, for whoever learns the type only as the game runs. Beside the
// messages these are the six enumerations, a value of which travels as field 1.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <variant>
#include <vector>

namespace google::protobuf {
class Message;
}

class GamePBSerializer {
public:
  using MessageRef = std::shared_ptr<google::protobuf::Message>;
  using Value = std::variant<std::monostate, MessageRef, int>;  // nothing, a message, a value of an enumeration

  static int GetKeyImpl(std::string_view kTypeName);  // -1: no type of the protocol

  // Both fail, and give none, on a value of another type or one that its enumeration lacks. A key of no type writes
  // and reads nothing.
  static std::optional<std::vector<uint8_t>> Serialize(int iKey, const Value& kValue);
  static std::optional<Value> Deserialize(int iKey, const Value& kMergeInto, std::span<const uint8_t> kBytes);
};
