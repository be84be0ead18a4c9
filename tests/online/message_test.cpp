/*
 * Pins down the bytes in which the game stores and sends its data. The first tests cover the
 * encoding of single messages, compared as hex text, and the refusal of damaged input. The
 * serializer tests reach the same messages, and enumerations, through numeric keys. The last group
 * checks the values around them: big-endian integers, Base64, request parameters and the key-value
 * list of a reply.
 */
#include "online/protocol/game_serializer.h"
#include "online/protocol/message_encoding.h"
#include "online/protocol/message_values.h"
#include "online/protocol/player_state.pb.h"

#include <gtest/gtest.h>

using namespace Protocol;

namespace {

// The buffer holds two digits, a space and the terminator. The space after the last byte is
// removed; empty input gives an empty text.
std::string Hex(std::span<const uint8_t> kBytes) {
  std::string kText;
  for (uint8_t byte : kBytes) {
    char buffer[4];
    snprintf(buffer, sizeof buffer, "%02X ", byte);
    kText += buffer;
  }
  if (!kText.empty()) kText.pop_back();
  return kText;
}

// T must be named by the caller, because it cannot be deduced from a generic lambda. The lambda
// becomes a plain function pointer, so it may not capture anything.
template<class T> std::string Encoded(void (*fill)(T&)) {
  T kMessage;
  fill(kMessage);
  return Hex(*EncodeMessage(kMessage));
}

// Creates each section through reflection without setting anything in it, so a section added to
// the message is included here by itself. It requires that each field is a single message.
void AddAllSections(MG_Assets_Data& kData) {
  const auto* kReflection = kData.GetReflection();
  for (int i = 0; i < kData.GetDescriptor()->field_count(); ++i)
    kReflection->MutableMessage(&kData, kData.GetDescriptor()->field(i));
}

}  // namespace

TEST(MessageEncoding, WritesTheStoredFormatByteForByte) {
  // A negative int32 is widened to 64 bits first, which makes ten bytes after the tag 08.
  EXPECT_EQ(Encoded<ST_Vector2Int_PB>([](auto& m) { m.set_x(-1); }), "08 FF FF FF FF FF FF FF FF FF 01");
  // 300 is split into groups of seven bits, lowest first: AC 02. Field 16 needs a two-byte tag, 16
  // * 8 = 128, written 80 01.
  EXPECT_EQ(Encoded<MG_AssetCash_Data>([](auto& m) {
              m.set_cash_coin(300);
              m.set_cash_challengecoin(7);
            }),
            "08 AC 02 80 01 07");
  // Tag 29 is field 5 with a fixed width of eight bytes, lowest byte first.
  EXPECT_EQ(Encoded<MG_AssetWorldArea_Data>([](auto& m) { m.set_worldtotaltime(1); }), "29 01 00 00 00 00 00 00 00");
  EXPECT_EQ(Encoded<ST_AssetWorldArea_DataEntry_PB>([](auto& m) { m.set_rebeladditiondifficultrate(0.5f); }),
            "4D 00 00 00 3F");
  // Sections that are present but empty are still written, each as a tag and length 0. The
  // sixteenth has the two-byte tag 82 01.
  EXPECT_EQ(Encoded<MG_Assets_Data>(AddAllSections),
            "0A 00 12 00 1A 00 22 00 2A 00 32 00 3A 00 42 00 4A 00 52 00 5A 00 62 00 6A 00 72 00 7A 00 82 01 00");
  // Whole lists of numbers, zeros included, one field for each element.
  EXPECT_EQ(Encoded<MG_AssetTroop_Data>([](auto& m) {
              m.add_troopgriddata(0);
              m.add_troopgriddata(5);
            }),
            "10 00 10 05");
  // The inner length of 5 is one tag and one float, so the buy price took no space.
  EXPECT_EQ(Encoded<MG_AssetMarket_Data>([](auto& m) {
              auto& kCash = *m.add_dataentries();
              kCash.set_cashbuypricerate(-0.0f);
              kCash.set_cashsellpricerate(NAN);
            }),
            "12 05 25 00 00 C0 7F")
    << "a float of -0 is left out, one that is no number is not";
  // An empty value is there, a missing one is not.
  EXPECT_EQ(Encoded<ST_KeyValueEntry_PB>([](auto& m) { m.set_value(""); }), "12 00");
}

TEST(MessageEncoding, ReadsListsInEitherForm) {
  // Tag 12 is field 2 as a block of two bytes, the packed form of the 0 and 5 that the encoder
  // writes as 10 00 10 05.
  const uint8_t packed[] = {0x12, 0x02, 0x00, 0x05};
  MG_AssetTroop_Data kTroop;
  ASSERT_TRUE(DecodeMessage(packed, kTroop));
  EXPECT_EQ(kTroop.troopgriddata_size(), 2);
}

TEST(MessageEncoding, RefusesDamagedInput) {
  // Stricter than the usual protobuf parser, which would keep a known field of the wrong wire type
  // as an unknown one. The second entry announces five bytes and has one; the last is a tag with
  // field number 0, which is not allowed.
  const std::vector<std::vector<uint8_t>> damaged = {
    {0x08, 0x05},              // the first section as a number
    {0x0A, 0x05, 0x08},        // ends inside a section
    {0x0A, 0x02, 0x0A, 0x00},  // inside the section: a balance as a text
    {0x00},
  };
  for (const auto& kBytes : damaged) {
    MG_Assets_Data kData;
    EXPECT_FALSE(DecodeMessage(kBytes, kData)) << Hex(kBytes);
  }
}

TEST(Serializer, KnowsEveryMessageByItsKey) {
  using Serializer = GamePBSerializer;
  for (const auto* kFile :
       {Protocol::MG_Assets_Data::descriptor()->file(), Protocol::ST_Vector2Int_PB::descriptor()->file()}) {
    for (int i = 0; i < kFile->message_type_count(); ++i) {
      const int iKey = Serializer::GetKeyImpl(kFile->message_type(i)->name());
      ASSERT_GE(iKey, 0) << kFile->message_type(i)->name();
      // With no target given, Deserialize creates an empty message of the type that belongs to the
      // key.
      const auto kRead = std::get<Serializer::MessageRef>(Serializer::Deserialize(iKey, {}, {}).value());
      EXPECT_EQ(kRead->GetDescriptor(), kFile->message_type(i));
    }
  }
  EXPECT_EQ(Serializer::GetKeyImpl("MG_Assets_Data"), 41);
  EXPECT_EQ(Serializer::GetKeyImpl("NW_Task"), -1);

  const auto kPair = std::make_shared<Protocol::ST_Vector2Int_PB>();
  const int iPairKey = Serializer::GetKeyImpl("ST_Vector2Int_PB");
  kPair->set_x(3);
  // The bytes carry just y and are merged into the given message, so x keeps its 3.
  ASSERT_TRUE(Serializer::Deserialize(iPairKey, kPair, NW_Bytes{0x10, 4}));
  EXPECT_EQ(Serializer::Serialize(iPairKey, kPair), (NW_Bytes{0x08, 3, 0x10, 4}));
  ASSERT_TRUE(Serializer::Deserialize(iPairKey, kPair, NW_Bytes{0x08, 0}));
  EXPECT_EQ(Serializer::Serialize(iPairKey, kPair), (NW_Bytes{0x10, 4})) << "a 0 that is told replaces the 3";
  // A message that does not fit its key yields no result at all.
  EXPECT_FALSE(Serializer::Serialize(iPairKey + 1, kPair));
  EXPECT_FALSE(Serializer::Deserialize(iPairKey + 1, kPair, {}));
  for (const int iNoKey : {-1, 42}) {
    // A key outside the range is different: it yields a result that is present but empty. Callers
    // must tell the two apart.
    EXPECT_EQ(Serializer::Serialize(iNoKey, kPair), NW_Bytes());
    EXPECT_EQ(Serializer::Deserialize(iNoKey, kPair, {}), Serializer::Value());
  }
}

TEST(Serializer, TakesOnlyTheDeclaredValuesOfAnEnumeration) {
  const int iKey = GamePBSerializer::GetKeyImpl("CashType");
  // 200 takes two bytes, C8 01. A 0 is written here too, although a message field without presence
  // would leave it out.
  for (const auto& [iValue, kBytes] : {std::pair{0, NW_Bytes{0x08, 0}}, {200, {0x08, 0xC8, 0x01}}}) {
    EXPECT_EQ(GamePBSerializer::Serialize(iKey, iValue), kBytes);
    EXPECT_EQ(GamePBSerializer::Deserialize(iKey, {}, kBytes), GamePBSerializer::Value(iValue));
  }
  // 4 lies between declared values but is not one itself, so a range check would not be enough.
  EXPECT_FALSE(GamePBSerializer::Serialize(iKey, 4));
  EXPECT_FALSE(GamePBSerializer::Deserialize(iKey, {}, NW_Bytes{0x08, 4}));
}

TEST(MessageValues, IntegersUseTheLastBytes) {
  // Big-endian, read from the last four bytes: 0 0 1 0 is 256, and bytes in front are ignored.
  // Fewer than four give 0, so 1 0 is not 256.
  EXPECT_EQ(NW_Helper::DeserializeInt32(NW_Bytes{0, 0, 1, 0}), 256);
  EXPECT_EQ(NW_Helper::DeserializeInt32(NW_Bytes{0xFF, 0xFF, 0, 0, 1, 0}), 256);
  EXPECT_EQ(NW_Helper::DeserializeInt32(NW_Bytes{1, 0}), 0);
  EXPECT_EQ(Hex(NW_Helper::SerializeInt32(-2)), "FF FF FF FE");
  EXPECT_EQ(NW_Helper::DeserializeUint32(NW_Helper::SerializeInt32(-2)), 4294967294u);
  EXPECT_EQ(Hex(NW_Helper::SerializeUint64(1)), "00 00 00 00 00 00 00 01");
}

TEST(MessageValues, MessagesTravelAsBase64) {
  for (int x : {1, 300, -1, 70000}) {
    ST_Vector3Int_PB kVector;
    kVector.set_x(x);
    const std::string kText = NW_Helper::SerializeProtocolBase64(kVector);
    const auto kBack = NW_Helper::DeserializeProtocolBase64<ST_Vector3Int_PB>(kText);
    ASSERT_TRUE(kBack) << kText;
    EXPECT_EQ(kBack->x(), x);
  }
  // A message with nothing set has no bytes, so its text is empty.
  EXPECT_EQ(NW_Helper::SerializeProtocolBase64(ST_Vector3Int_PB()), "");
  EXPECT_FALSE(NW_Helper::DeserializeProtocolBase64<ST_Vector3Int_PB>("no base64!"));
}

TEST(MessageValues, ParametersBecomeFormAndByteCopy) {
  // The flag at the end decides whether a parameter goes into the HTTP form. The data form takes
  // it either way, as "kept" shows.
  const NW_ParamList kParams = {
    std::make_shared<NW_Param_String>("name", "Orpiment", true),
    std::make_shared<NW_Param_Int>("kept", -7, false),
    std::make_shared<NW_Param_ULong>("count", 5'000'000'000u, true),
  };
  const auto kFields = NW_Helper::EncodeToHttpForm(kParams);
  ASSERT_EQ(kFields.size(), 2u);
  EXPECT_EQ(kFields[0], std::make_pair(std::string("name"), std::string("Orpiment")));
  EXPECT_EQ(kFields[1].second, "5000000000");
  EXPECT_EQ(NW_Helper::EncodeToDataForm(kParams)->GetInt32("kept"), -7);
}

TEST(MessageValues, ReplyBodyBecomesAForm) {
  MG_KeyValueList_PB kList;
  auto* kEntry = kList.add_entrylist();
  kEntry->set_key("servertime");
  // The length is given because the value begins with zero bytes, where a C string would end.
  kEntry->set_value(std::string("\0\0\0\0\0\0\0\5", 8));
  const auto kForm = NW_Helper::DecodeKeyValueListToDataForm(*EncodeMessage(kList));
  ASSERT_TRUE(kForm);
  EXPECT_EQ(kForm->GetUint64("servertime"), 5u);
  // A missing key reads as an empty text, so HaveKey is what tells it from an empty value.
  EXPECT_FALSE(kForm->HaveKey("error"));
  EXPECT_EQ(kForm->GetString("error"), "");

  *kList.add_entrylist() = *kEntry;
  EXPECT_FALSE(NW_Helper::DecodeKeyValueListToDataForm(*EncodeMessage(kList))) << "a key named twice";
  EXPECT_FALSE(NW_Helper::DecodeKeyValueListToDataForm(NW_Bytes{0x0A})) << "cut off";
}

TEST(MessageValues, TextsTravelAsTheirUtf8Bytes) {
  // The accented letter takes two bytes in UTF-8. This source must be stored as UTF-8 for the
  // literals below to match.
  const NW_Bytes kBytes{'a', 0xC3, 0xA9};
  EXPECT_EQ(NW_Helper::SerializeString("aé"), kBytes);
  EXPECT_EQ(NW_Helper::DeserializeString(kBytes), "aé");
}
