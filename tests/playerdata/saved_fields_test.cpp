// Every field of the save, with a value of its own, must come back into that field.
#include "harness/player_run.h"
#include "online/protocol/player_state.pb.h"
#include "playerdata/records/asset_sections.h"

#include <gtest/gtest.h>

namespace {

using Field = google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// Numbers count up from 1, so no two fields agree; lists get as many entries as the game always writes.
class Filler {
public:
  void Fill(Message& kMessage) {
    for (int i = 0; i < kMessage.GetDescriptor()->field_count(); ++i) {
      const Field& kField = *kMessage.GetDescriptor()->field(i);
      if (kField.name() == "nouse") continue;
      for (int j = 0; j < Count(kField); ++j) FillField(kMessage, kField);
    }
  }

private:
  static int Count(const Field& kField) {
    if (!kField.is_repeated()) return 1;
    if (kField.name() == "TroopGridData") return LC_Helper::UNIT_TROOP_GRID_SIZE_X * LC_Helper::UNIT_TROOP_GRID_SIZE_Y;
    return kField.cpp_type() == Field::CPPTYPE_MESSAGE ? 2 : FightSlots::COUNT;
  }
  void FillField(Message& kMessage, const Field& kField) {
    const auto& kFields = *kMessage.GetReflection();
    const bool bList = kField.is_repeated();
    switch (kField.cpp_type()) {
      case Field::CPPTYPE_MESSAGE:
        return Fill(bList ? *kFields.AddMessage(&kMessage, &kField) : *kFields.MutableMessage(&kMessage, &kField));
      case Field::CPPTYPE_INT32:
        return bList ? kFields.AddInt32(&kMessage, &kField, ++m_iLast)
                     : kFields.SetInt32(&kMessage, &kField, ++m_iLast);
      case Field::CPPTYPE_UINT32: return kFields.SetUInt32(&kMessage, &kField, static_cast<uint32_t>(++m_iLast));
      case Field::CPPTYPE_UINT64: return kFields.SetUInt64(&kMessage, &kField, static_cast<uint64_t>(++m_iLast));
      case Field::CPPTYPE_FLOAT: return kFields.SetFloat(&kMessage, &kField, static_cast<float>(++m_iLast) + 0.5f);
      case Field::CPPTYPE_BOOL: return kFields.SetBool(&kMessage, &kField, true);
      case Field::CPPTYPE_STRING: return kFields.SetString(&kMessage, &kField, "text " + std::to_string(++m_iLast));
      default: FAIL() << "a kind of field that the save did not have: " << kField.full_name();
    }
  }
  int m_iLast = 0;
};

}  // namespace

TEST(SavedFields, ComeBackWhereTheyWere) {
  PlayerRun run;
  Protocol::MG_Assets_Data kState, kAgain;
  Filler().Fill(kState);
  for (const AssetSection& kSection : AssetSections()) kSection.Load(run.player, &kState);
  for (const AssetSection& kSection : AssetSections()) kSection.Save(run.player, kAgain);
  for (int i = 0; i < kState.GetDescriptor()->field_count(); ++i) {
    const Field& kSection = *kState.GetDescriptor()->field(i);
    EXPECT_EQ(kState.GetReflection()->GetMessage(kState, &kSection).DebugString(),
              kAgain.GetReflection()->GetMessage(kAgain, &kSection).DebugString())
      << kSection.name();
  }
  EXPECT_EQ(run.player.m_kAsset_Troop.GetGridData(1, 0), kState.assettroop().troopgriddata(1)) << "row after row";
}
