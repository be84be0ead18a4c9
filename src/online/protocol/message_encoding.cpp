#include "online/protocol/message_encoding.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>
#include <google/protobuf/unknown_field_set.h>

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

bool DeclaredFieldsWereRead(const Message& kMessage) {
  const auto* kReflection = kMessage.GetReflection();
  const auto& kUnknown = kReflection->GetUnknownFields(kMessage);
  for (int i = 0; i < kUnknown.field_count(); ++i)
    if (kMessage.GetDescriptor()->FindFieldByNumber(kUnknown.field(i).number())) return false;

  std::vector<const FieldDescriptor*> kFields;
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

}  // namespace

std::optional<std::vector<uint8_t>> EncodeMessage(const Message& kMessage) {
  std::vector<uint8_t> kBytes(kMessage.ByteSizeLong());
  if (!kMessage.SerializeToArray(kBytes.data(), static_cast<int>(kBytes.size()))) return std::nullopt;
  return kBytes;
}

bool DecodeMessage(std::span<const uint8_t> kBytes, Message& kTarget) {
  return kTarget.ParseFromArray(kBytes.data(), static_cast<int>(kBytes.size())) && DeclaredFieldsWereRead(kTarget);
}
