// Protocol messages as bytes: the standard wire format with the stored format's own rules.
//
// Decoding refuses a message in which a declared field arrives with a wire type that it cannot have. The library
// alone would keep such a field aside as unknown, and a damaged section would vanish without a word.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace google::protobuf {
class Message;
}

std::optional<std::vector<uint8_t>> EncodeMessage(const google::protobuf::Message& kMessage);
bool DecodeMessage(std::span<const uint8_t> kBytes, google::protobuf::Message& kTarget);
bool MergeMessage(std::span<const uint8_t> kBytes, google::protobuf::Message& kTarget);  // keeps what they don't name
