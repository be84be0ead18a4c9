// Values of the game-server protocol and of the save file: integers, texts and protocol messages as bytes, the
// parameters of a request, and the response form that a reply body becomes.
//
// Integers are big-endian. A failed message conversion is logged and gives none.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace google::protobuf {
class Message;
}

using NW_Bytes = std::vector<uint8_t>;
using NW_ByteView = std::span<const uint8_t>;

// One parameter of a request. Every one travels in the byte copy kept with the request; those marked for the
// server are posted as well.
class NW_Param_Base {
public:
  virtual ~NW_Param_Base() = default;
  virtual std::string GetValueString() const = 0;
  virtual NW_Bytes GetBytes() const = 0;
  std::string m_kKey;
  bool m_bSendToServer;

protected:
  NW_Param_Base(std::string kKey, bool bSend) : m_kKey(std::move(kKey)), m_bSendToServer(bSend) {}
};
using NW_ParamList = std::vector<std::shared_ptr<NW_Param_Base>>;

// A whole number of 32 or 64 bits.
template<class I> class NW_Param_Number : public NW_Param_Base {
public:
  NW_Param_Number(std::string kKey, I value, bool bSend) : NW_Param_Base(std::move(kKey), bSend), m_iValue(value) {}
  std::string GetValueString() const override { return std::to_string(m_iValue); }
  NW_Bytes GetBytes() const override;
  I m_iValue;
};
using NW_Param_Int = NW_Param_Number<int32_t>;
using NW_Param_UInt = NW_Param_Number<uint32_t>;
using NW_Param_ULong = NW_Param_Number<uint64_t>;

class NW_Param_String : public NW_Param_Base {
public:
  NW_Param_String(std::string kKey, std::string kValue, bool bSend)
    : NW_Param_Base(std::move(kKey), bSend), m_kValue(std::move(kValue)) {}
  std::string GetValueString() const override { return m_kValue; }
  NW_Bytes GetBytes() const override { return {m_kValue.begin(), m_kValue.end()}; }
  std::string m_kValue;
};

class NW_Param_PB : public NW_Param_Base {
public:
  NW_Param_PB(std::string kKey, std::shared_ptr<google::protobuf::Message> kValue, bool bSend)
    : NW_Param_Base(std::move(kKey), bSend), m_kValue(std::move(kValue)) {}
  std::string GetValueString() const override;
  NW_Bytes GetBytes() const override;
  std::shared_ptr<google::protobuf::Message> m_kValue;
};

class NW_DataForm {
public:
  void ReUse() { m_kDataKeyValueMap.clear(); }
  bool HaveKey(std::string_view kKey) const { return m_kDataKeyValueMap.contains(kKey); }
  bool AddEntry(std::string kKey, NW_Bytes kValue);  // false: the key is taken
  int32_t GetInt32(std::string_view kKey) const;
  uint32_t GetUint32(std::string_view kKey) const;
  int64_t GetInt64(std::string_view kKey) const;
  uint64_t GetUint64(std::string_view kKey) const;
  std::string GetString(std::string_view kKey) const;
  const NW_Bytes* GetBytes(std::string_view kKey) const;
  template<class T> std::unique_ptr<T> GetProtocolBuff(std::string_view kKey) const;

private:
  const NW_Bytes* Find(std::string_view kKey) const;
  std::map<std::string, NW_Bytes, std::less<>> m_kDataKeyValueMap;
};

class NW_Helper {
public:
  static NW_Bytes SerializeInt32(int32_t value) { return BigEndian(static_cast<uint32_t>(value), 4); }
  static NW_Bytes SerializeUint32(uint32_t value) { return BigEndian(value, 4); }
  static NW_Bytes SerializeInt64(int64_t value) { return BigEndian(static_cast<uint64_t>(value), 8); }
  static NW_Bytes SerializeUint64(uint64_t value) { return BigEndian(value, 8); }
  // The last 4 or 8 bytes count; fewer than that read as 0.
  static int32_t DeserializeInt32(NW_ByteView kBytes) { return static_cast<int32_t>(FromBigEndian(kBytes, 4)); }
  static uint32_t DeserializeUint32(NW_ByteView kBytes) { return static_cast<uint32_t>(FromBigEndian(kBytes, 4)); }
  static int64_t DeserializeInt64(NW_ByteView kBytes) { return static_cast<int64_t>(FromBigEndian(kBytes, 8)); }
  static uint64_t DeserializeUint64(NW_ByteView kBytes) { return FromBigEndian(kBytes, 8); }

  static NW_Bytes SerializeString(std::string_view kText) { return {kText.begin(), kText.end()}; }
  static std::string DeserializeString(NW_ByteView kBytes) { return {kBytes.begin(), kBytes.end()}; }

  static std::optional<NW_Bytes> SerializeProtocol(const google::protobuf::Message& kMessage);
  static std::string SerializeProtocolBase64(const google::protobuf::Message& kMessage);  // "" on failure
  static bool DeserializeProtocol(NW_ByteView kBytes, google::protobuf::Message& kTarget);
  template<class T> static std::unique_ptr<T> DeserializeProtocol(NW_ByteView kBytes) {
    auto kMessage = std::make_unique<T>();
    return DeserializeProtocol(kBytes, *kMessage) ? std::move(kMessage) : nullptr;
  }
  template<class T> static std::unique_ptr<T> DeserializeProtocolBase64(std::string_view kText) {
    auto kMessage = std::make_unique<T>();
    return DeserializeProtocolBase64(kText, *kMessage) ? std::move(kMessage) : nullptr;
  }

  // The fields to post, in the order of the parameters.
  static std::vector<std::pair<std::string, std::string>> EncodeToHttpForm(const NW_ParamList& kParams);
  static std::shared_ptr<NW_DataForm> EncodeToDataForm(const NW_ParamList& kParams);
  // None when the body does not decode or names a key twice.
  static std::shared_ptr<NW_DataForm> DecodeKeyValueListToDataForm(NW_ByteView kBody);

private:
  static NW_Bytes BigEndian(uint64_t value, int width);
  static uint64_t FromBigEndian(NW_ByteView kBytes, size_t width);
  static bool DeserializeProtocolBase64(std::string_view kText, google::protobuf::Message& kTarget);
};

template<class I> NW_Bytes NW_Param_Number<I>::GetBytes() const {
  if constexpr (sizeof(I) == 4) return NW_Helper::SerializeUint32(static_cast<uint32_t>(m_iValue));
  else return NW_Helper::SerializeUint64(static_cast<uint64_t>(m_iValue));
}

template<class T> std::unique_ptr<T> NW_DataForm::GetProtocolBuff(std::string_view kKey) const {
  const NW_Bytes* kValue = Find(kKey);
  return kValue ? NW_Helper::DeserializeProtocol<T>(*kValue) : nullptr;
}
