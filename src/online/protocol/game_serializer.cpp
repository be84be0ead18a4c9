/*
 * Converts values to and from bytes when their type is known only by an integer key. The key is an
 * index into one table, where GetKeyImpl looks up the name. Serialize and Deserialize fetch the
 * row for a key and check the value against it. Messages then pass through the shared message
 * encoding, while enumerators go through a one-field form.
 */
#include "online/protocol/game_serializer.h"

#include "core/shared/protocol_enums.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/player_state.pb.h"

#include <algorithm>

using google::protobuf::Message;

namespace {

// Compares against each described enumerator, so a number in a gap between two is refused like one
// past the last.
template<class Enum> bool IsDeclared(int iValue) {
  bool bDeclared = false;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<Enum>>(
    [&](auto kEnumerator) { bDeclared |= static_cast<int>(kEnumerator.value) == iValue; });
  return bDeclared;
}

// A null IsValue marks a message type; Deserialize chooses its path by it.
struct Type {
  std::string_view kName;
  bool (*IsValue)(int) = nullptr;  // only of an enumeration
};

// In the order of their keys.
constexpr Type KNOWN_TYPES[] = {
  {"ST_KeyValueEntry_PB"},
  {"ST_KeyValueEntry_Int_PB"},
  {"ST_Vector2Int_PB"},
  {"ST_Vector2UInt_PB"},
  {"ST_Vector3Int_PB"},
  {"ST_Vector4Int_PB"},
  {"ST_Vector2Int64_PB"},
  {"ST_Vector2UInt64_PB"},
  {"ST_Vector2IntList_PB"},
  {"ST_AssetUnis_DataEntry_PB"},
  {"ST_AssetWorldArea_DataEntry_PB"},
  {"ST_AssetFormula_DataEntry_PB"},
  {"ST_AssetSecretShop_DataEntry_PB"},
  {"ST_AssetRespawn_DataEntry_PB"},
  {"ST_AssetHero_HeroEntry_PB"},
  {"ST_AssetHero_HeroSkillEntry_PB"},
  {"ST_AssetNotify_DataEntry_PB"},
  {"ST_AssetMarket_DataEntry_PB"},
  {"ErrorCode", IsDeclared<ErrorCode>},
  {"GlobalDefine", IsDeclared<GlobalDefine>},
  {"Vec4XType", IsDeclared<Vec4XType>},
  {"CashType", IsDeclared<CashType>},
  {"UnitAttributeType", IsDeclared<UnitAttributeType>},
  {"UnitAttributeAppendMapID", IsDeclared<UnitAttributeAppendMapID>},
  {"MG_KeyValueList_PB"},
  {"MG_AssetCash_Data"},
  {"MG_AssetFormula_Data"},
  {"MG_AssetItemPack_Data"},
  {"MG_AssetUnits_Data"},
  {"MG_AssetTroop_Data"},
  {"MG_AssetWorldArea_Data"},
  {"MG_AssetMarket_Data"},
  {"MG_AssetSecretShop_Data"},
  {"MG_AssetMiniGame_Data"},
  {"MG_AssetHero_Data"},
  {"MG_AssetRespawn_Data"},
  {"MG_AssetTutorial_Data"},
  {"MG_AssetAchivement_Data"},
  {"MG_AssetChallenge_Data"},
  {"MG_AssetNotify_Data"},
  {"MG_AssetAdvertisement_Data"},
  {"MG_Assets_Data"},
};

// Keys are positions, so inserting or moving a row changes the keys of others. "ErrorCode" is 18,
// after eighteen messages; -1 from a failed GetKeyImpl gives null here.
const Type* TypeOfKey(int iKey) { return iKey >= 0 && iKey < std::ssize(KNOWN_TYPES) ? &KNOWN_TYPES[iKey] : nullptr; }

// Also false for a null message pointer. The compared name is the short one, without the package.
bool IsMessageOf(const Type& kType, const GamePBSerializer::Value& kValue) {
  const auto* kMessage = std::get_if<GamePBSerializer::MessageRef>(&kValue);
  return kMessage && *kMessage && (*kMessage)->GetDescriptor()->name() == kType.kName;
}

// The rows leave out the package, so it is put in front for the lookup. Each message row must name
// a type in this pool, since the descriptor is used as found.
GamePBSerializer::MessageRef NewMessage(const Type& kType) {
  const auto* kPool = Protocol::MG_Assets_Data::descriptor()->file()->pool();
  const auto* kDescriptor = kPool->FindMessageTypeByName("Protocol." + std::string(kType.kName));
  const Message* kPrototype = google::protobuf::MessageFactory::generated_factory()->GetPrototype(kDescriptor);
  return GamePBSerializer::MessageRef(kPrototype->New());
}

// A pair's X is the same field on the wire, but it is left out when it is 0.
std::optional<std::vector<uint8_t>> EncodeEnumerator(int iValue) {
  // Field number 1 shifted left by three bits, with wire type 0, makes 0x08; the value 0 therefore
  // travels as 08 00.
  constexpr uint8_t FIELD_1_VARINT = 0x08;
  if (iValue == 0) return std::vector<uint8_t>{FIELD_1_VARINT, 0};
  Protocol::ST_Vector2Int_PB kField;
  kField.set_x(iValue);
  return EncodeMessage(kField);
}

}  // namespace

int GamePBSerializer::GetKeyImpl(std::string_view kTypeName) {
  const Type* kFound = std::ranges::find(KNOWN_TYPES, kTypeName, &Type::kName);
  return kFound == std::end(KNOWN_TYPES) ? -1 : static_cast<int>(kFound - KNOWN_TYPES);
}

std::optional<std::vector<uint8_t>> GamePBSerializer::Serialize(int iKey, const Value& kValue) {
  const Type* kType = TypeOfKey(iKey);
  if (!kType) return std::vector<uint8_t>();
  if (IsMessageOf(*kType, kValue)) return EncodeMessage(*std::get<MessageRef>(kValue));
  const int* iValue = std::get_if<int>(&kValue);
  // An int under a message key fails too, because such a row has no IsValue.
  return iValue && kType->IsValue && kType->IsValue(*iValue) ? EncodeEnumerator(*iValue) : std::nullopt;
}

std::optional<GamePBSerializer::Value> GamePBSerializer::Deserialize(int iKey, const Value& kMergeInto,
                                                                     std::span<const uint8_t> kBytes) {
  const Type* kType = TypeOfKey(iKey);
  if (!kType) return Value();
  if (kType->IsValue) {
    Protocol::ST_Vector2Int_PB kField;
    // When field 1 is absent x reads as 0, which passes only if the enumeration declares 0.
    if (!DecodeMessage(kBytes, kField) || !kType->IsValue(kField.x())) return std::nullopt;
    return kField.x();
  }

  const bool bNew = std::holds_alternative<std::monostate>(kMergeInto);
  if (!bNew && !IsMessageOf(*kType, kMergeInto)) return std::nullopt;
  // A message passed in is merged into directly, not copied, so its other holders see the change,
  // and a failed read can leave it partly merged.
  const MessageRef kTarget = bNew ? NewMessage(*kType) : std::get<MessageRef>(kMergeInto);
  return MergeMessage(kBytes, *kTarget) ? std::optional<Value>(kTarget) : std::nullopt;
}
