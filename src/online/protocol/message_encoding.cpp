/*
 * Wraps protobuf's own encoding and parsing with extra checks made by reflection, down through
 * nested messages. On the way out, floats equal to 0 are dropped from a copy before it is written.
 * On the way in, DecodeMessage clears the target and then follows MergeMessage, which parses and
 * inspects the result.
 */
#include "online/protocol/message_encoding.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>
#include <google/protobuf/unknown_field_set.h>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

// Looks for declared numbers among the unknown fields, here and in each message below. Numbers
// that the type does not declare are let through.
bool DeclaredFieldsWereRead(const Message& kMessage) {
  const auto* kReflection = kMessage.GetReflection();
  const auto& kUnknown = kReflection->GetUnknownFields(kMessage);
  for (int i = 0; i < kUnknown.field_count(); ++i)
    if (kMessage.GetDescriptor()->FindFieldByNumber(kUnknown.field(i).number())) return false;

  std::vector<const FieldDescriptor*> kFields;
  // Lists only the fields that are present, so the descent ends where the data does.
  kReflection->ListFields(kMessage, &kFields);
  for (const FieldDescriptor* kField : kFields) {
    if (kField->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE) continue;
    if (!kField->is_repeated()) {
      if (!DeclaredFieldsWereRead(kReflection->GetMessage(kMessage, kField))) return false;
      continue;
    }
    const int count = kReflection->FieldSize(kMessage, kField);
    for (int i = 0; i < count; ++i)
      if (!DeclaredFieldsWereRead(kReflection->GetRepeatedMessage(kMessage, kField, i))) return false;
  }
  return true;
}

// In the message or anywhere below it.
bool HoldsFloats(const google::protobuf::Descriptor& kType) {
  // This walk follows types, not values, so it needs message types that do not contain themselves.
  for (int i = 0; i < kType.field_count(); ++i) {
    const FieldDescriptor* kField = kType.field(i);
    if (kField->cpp_type() == FieldDescriptor::CPPTYPE_FLOAT) return true;
    if (kField->message_type() && HoldsFloats(*kField->message_type())) return true;
  }
  return false;
}

// The library would write them out, though they equal 0.
void DropNegativeZeros(Message& kMessage) {
  const auto* kReflection = kMessage.GetReflection();
  std::vector<const FieldDescriptor*> kFields;
  kReflection->ListFields(kMessage, &kFields);
  for (const FieldDescriptor* kField : kFields) {
    if (kField->cpp_type() == FieldDescriptor::CPPTYPE_FLOAT) {
      // Negative zero compares equal to 0, so this test catches it. GetFloat needs a singular
      // field.
      if (kReflection->GetFloat(kMessage, kField) == 0) kReflection->ClearField(&kMessage, kField);
    } else if (kField->message_type() && HoldsFloats(*kField->message_type())) {
      // A nested message stays present even if dropping its zeros empties it.
      if (!kField->is_repeated()) DropNegativeZeros(*kReflection->MutableMessage(&kMessage, kField));
      for (int i = 0; kField->is_repeated() && i < kReflection->FieldSize(kMessage, kField); ++i)
        DropNegativeZeros(*kReflection->MutableRepeatedMessage(&kMessage, kField, i));
    }
  }
}

// An empty message gives an empty vector, which is a success and not the failure value.
std::optional<std::vector<uint8_t>> BytesOf(const Message& kMessage) {
  std::vector<uint8_t> kBytes(kMessage.ByteSizeLong());
  if (!kMessage.SerializeToArray(kBytes.data(), static_cast<int>(kBytes.size()))) return std::nullopt;
  return kBytes;
}

}  // namespace

std::optional<std::vector<uint8_t>> EncodeMessage(const Message& kMessage) {
  if (!HoldsFloats(*kMessage.GetDescriptor())) return BytesOf(kMessage);
  // The caller's message is const, so the zeros are dropped from a copy. The arena owns that copy
  // and frees it on return, after the bytes are made.
  google::protobuf::Arena kArena;
  Message& kCopy = *kMessage.New(&kArena);
  kCopy.CopyFrom(kMessage);
  DropNegativeZeros(kCopy);
  return BytesOf(kCopy);
}

bool DecodeMessage(std::span<const uint8_t> kBytes, Message& kTarget) {
  kTarget.Clear();
  return MergeMessage(kBytes, kTarget);
}

// The check covers the whole target, including what it held before. A refusal does not undo the
// merge.
bool MergeMessage(std::span<const uint8_t> kBytes, Message& kTarget) {
  return kTarget.MergeFromString({reinterpret_cast<const char*>(kBytes.data()), kBytes.size()}) &&
         DeclaredFieldsWereRead(kTarget);
}
