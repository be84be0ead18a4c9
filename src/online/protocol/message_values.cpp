/*
 * Turns numbers, texts and messages into bytes and back, with Base64 as the text form of messages.
 * A request's parameters become either HTTP fields or a data form, and a reply body becomes the
 * same kind of form. The form keeps raw bytes by key, and its getters decode them only when asked.
 * They all go through Find, which logs a missing key.
 */
#include "online/protocol/message_values.h"

#include "core/debug/debug.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/player_state.pb.h"

namespace {

constexpr std::string_view BASE64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string EncodeBase64(NW_ByteView kBytes) {
  std::string kText;
  for (size_t i = 0; i < kBytes.size(); i += 3) {
    const size_t left = kBytes.size() - i;
    // Three bytes make 24 bits, cut into four digits of 6. A lone last byte 0x4D gives 0x4D0000,
    // digits 19 and 16, and so "TQ==".
    const uint32_t group = kBytes[i] << 16 | (left > 1 ? kBytes[i + 1] << 8 : 0) | (left > 2 ? kBytes[i + 2] : 0);
    kText += BASE64[group >> 18];
    kText += BASE64[group >> 12 & 63];
    kText += left > 1 ? BASE64[group >> 6 & 63] : '=';
    kText += left > 2 ? BASE64[group & 63] : '=';
  }
  return kText;
}

std::optional<NW_Bytes> DecodeBase64(std::string_view kText) {
  // Padding is required, so the length must be a multiple of 4. Empty text passes and gives no
  // bytes.
  if (kText.size() % 4 != 0) return std::nullopt;
  NW_Bytes kBytes;
  for (size_t i = 0; i < kText.size(); i += 4) {
    const bool bLast = i + 4 == kText.size();
    // Padding counts only at the end of the last group. An '=' elsewhere is not in the alphabet
    // and is refused below.
    const int padding = !bLast || kText[i + 3] != '=' ? 0 : kText[i + 2] != '=' ? 1 : 2;
    uint32_t group = 0;
    for (int j = 0; j < 4; ++j) {
      // Padding enters as digit 0, so the group still fills 24 bits and the shifts below hold:
      // "TQ==" gives 0x4D0000, of which only the top byte is kept.
      const size_t digit = j >= 4 - padding ? 0 : BASE64.find(kText[i + j]);
      if (digit == std::string_view::npos) return std::nullopt;
      group = group << 6 | static_cast<uint32_t>(digit);
    }
    for (int j = 0; j < 3 - padding; ++j) kBytes.push_back(static_cast<uint8_t>(group >> (16 - 8 * j)));
  }
  return kBytes;
}

}  // namespace

std::string NW_Param_PB::GetValueString() const { return NW_Helper::SerializeProtocolBase64(*m_kValue); }
// A message that fails to encode becomes an empty value. The pointer must not be null, as it is
// dereferenced here and above.
NW_Bytes NW_Param_PB::GetBytes() const { return NW_Helper::SerializeProtocol(*m_kValue).value_or(NW_Bytes{}); }

// A taken key keeps its first value.
bool NW_DataForm::AddEntry(std::string kKey, NW_Bytes kValue) {
  return m_kDataKeyValueMap.emplace(std::move(kKey), std::move(kValue)).second;
}

// The pointer leads into the map and is good until the form is cleared or destroyed. Ask HaveKey
// first about an optional key, or its absence is logged as an error.
const NW_Bytes* NW_DataForm::Find(std::string_view kKey) const {
  const auto it = m_kDataKeyValueMap.find(kKey);
  if (it != m_kDataKeyValueMap.end()) return &it->second;
  GS_Debug::LogError("ResponData Not Have ", kKey);
  return nullptr;
}

// The cast keeps the bits, so FF FF FF FE is read as 4294967294 and becomes -2.
int32_t NW_DataForm::GetInt32(std::string_view kKey) const { return static_cast<int32_t>(GetUint32(kKey)); }
int64_t NW_DataForm::GetInt64(std::string_view kKey) const { return static_cast<int64_t>(GetUint64(kKey)); }

// A missing key, too few bytes and a stored 0 all give 0; HaveKey tells the first apart.
uint32_t NW_DataForm::GetUint32(std::string_view kKey) const {
  const NW_Bytes* kValue = Find(kKey);
  return kValue ? NW_Helper::DeserializeUint32(*kValue) : 0;
}

uint64_t NW_DataForm::GetUint64(std::string_view kKey) const {
  const NW_Bytes* kValue = Find(kKey);
  return kValue ? NW_Helper::DeserializeUint64(*kValue) : 0;
}

std::string NW_DataForm::GetString(std::string_view kKey) const {
  const NW_Bytes* kValue = Find(kKey);
  return kValue ? std::string(kValue->begin(), kValue->end()) : std::string();
}

const NW_Bytes* NW_DataForm::GetBytes(std::string_view kKey) const { return Find(kKey); }

// The highest byte comes first: 258 in width 4 is 00 00 01 02. Bits above the width are cut off.
NW_Bytes NW_Helper::BigEndian(uint64_t value, int width) {
  NW_Bytes kBytes(width);
  for (int i = 0; i < width; ++i) kBytes[i] = static_cast<uint8_t>(value >> (8 * (width - 1 - i)));
  return kBytes;
}

uint64_t NW_Helper::FromBigEndian(NW_ByteView kBytes, size_t width) {
  // Must come before last(), which needs at least that many bytes.
  if (kBytes.size() < width) return 0;
  uint64_t value = 0;
  for (uint8_t byte : kBytes.last(width)) value = value << 8 | byte;
  return value;
}

std::optional<NW_Bytes> NW_Helper::SerializeProtocol(const google::protobuf::Message& kMessage) {
  auto kBytes = EncodeMessage(kMessage);
  if (!kBytes) GS_Debug::LogError("Can't Encode PB ", kMessage.GetDescriptor()->name());
  return kBytes;
}

std::string NW_Helper::SerializeProtocolBase64(const google::protobuf::Message& kMessage) {
  const auto kBytes = EncodeMessage(kMessage);
  return kBytes ? EncodeBase64(*kBytes) : std::string();
}

// The target is cleared before reading, so its old content is lost even on failure.
bool NW_Helper::DeserializeProtocol(NW_ByteView kBytes, google::protobuf::Message& kTarget) {
  if (DecodeMessage(kBytes, kTarget)) return true;
  GS_Debug::LogError("Can't Decode PB ", kTarget.GetDescriptor()->name());
  return false;
}

bool NW_Helper::DeserializeProtocolBase64(std::string_view kText, google::protobuf::Message& kTarget) {
  const auto kBytes = DecodeBase64(kText);
  if (kBytes && DecodeMessage(*kBytes, kTarget)) return true;
  GS_Debug::LogError("Can't Decode PB ", kText);
  return false;
}

std::vector<std::pair<std::string, std::string>> NW_Helper::EncodeToHttpForm(const NW_ParamList& kParams) {
  std::vector<std::pair<std::string, std::string>> kFields;
  for (const auto& kParam : kParams)
    if (kParam->m_bSendToServer) kFields.emplace_back(kParam->m_kKey, kParam->GetValueString());
  return kFields;
}

// Of two parameters with one key the first wins, whereas a reply with a repeated key is refused.
std::shared_ptr<NW_DataForm> NW_Helper::EncodeToDataForm(const NW_ParamList& kParams) {
  auto kForm = std::make_shared<NW_DataForm>();
  for (const auto& kParam : kParams) kForm->AddEntry(kParam->m_kKey, kParam->GetBytes());
  return kForm;
}

// An empty body decodes to an empty list and gives an empty form, not null.
std::shared_ptr<NW_DataForm> NW_Helper::DecodeKeyValueListToDataForm(NW_ByteView kBody) {
  Protocol::MG_KeyValueList_PB kList;
  if (!DecodeMessage(kBody, kList)) return nullptr;
  auto kForm = std::make_shared<NW_DataForm>();
  for (const auto& kEntry : kList.entrylist())
    if (!kForm->AddEntry(kEntry.key(), NW_Bytes(kEntry.value().begin(), kEntry.value().end()))) return nullptr;
  return kForm;
}
