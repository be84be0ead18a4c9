// Pending notifications: the badges of new content. Game logic raises and clears them; equal ones collapse.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

#include <memory>
#include <vector>

namespace Protocol {
class MG_AssetNotify_Data;
}

class LC_Asset_Notify : public LC_AssetBase {
public:
  // The numbers go into the save as they are, so an existing one must keep its value.
  enum NotifyType : int {
    NT_NONE = 0,
    NT_WORLDAREA_CANUNLOCK = 100,
    NT_WORLDAREA_REBEL = 101,
    NT_NEW_SKECHFORMULA_UNIT = 200,
    NT_NEW_SKECHFORMULA_ITEM = 201,
    NT_NEW_FORMULA_UNIT = 202,
    NT_NEW_FORMULA_ITEM = 203,
    NT_NEW_UNIT = 204,
    NT_NEW_ITEM = 205,
    NT_ACHIVEMENT = 300,
    NT_WORLD_MAGIC_FORCE = 301,
    NT_MARKET = 302,
    NT_CHALLENGE_SHOP = 303,
    NT_ADVERTISEMENT = 304,
    NT_AUTOPRODUCT_FULL = 305,
    NT_NEW_ROOT_UNIT = 306
  };
  // A new enumerator has to be added here as well, or the description of the enum does not know
  // it.
  BOOST_DESCRIBE_NESTED_ENUM(NotifyType, NT_NONE, NT_WORLDAREA_CANUNLOCK, NT_WORLDAREA_REBEL, NT_NEW_SKECHFORMULA_UNIT,
                             NT_NEW_SKECHFORMULA_ITEM, NT_NEW_FORMULA_UNIT, NT_NEW_FORMULA_ITEM, NT_NEW_UNIT,
                             NT_NEW_ITEM, NT_ACHIVEMENT, NT_WORLD_MAGIC_FORCE, NT_MARKET, NT_CHALLENGE_SHOP,
                             NT_ADVERTISEMENT, NT_AUTOPRODUCT_FULL, NT_NEW_ROOT_UNIT)

  struct DataEntry {
    NotifyType m_eNotifyType = NT_NONE;
    // Their meaning depends on the type: for NT_NEW_UNIT the first one is the unit type ID. Those
    // a type does not use stay 0.
    int m_iNotifyParameter_1 = 0, m_iNotifyParameter_2 = 0, m_iNotifyParameter_3 = 0, m_iNotifyParameter_4 = 0;
    // Compares the type and all four parameters; a further field would become part of what makes
    // two entries equal.
    bool operator==(const DataEntry&) const = default;
    BOOST_DESCRIBE_CLASS(DataEntry, (),
                         (m_eNotifyType, m_iNotifyParameter_1, m_iNotifyParameter_2, m_iNotifyParameter_3,
                          m_iNotifyParameter_4),
                         (), ())
  };
  using EntryList = std::vector<std::shared_ptr<DataEntry>>;  // screens keep entries while a load drops them

  // Drops the lists themselves, so a reference from GetNotifyListByType must not be kept across a
  // reset or load.
  void ReUse() override { m_kDataEntries.clear(); }
  void SaveAssetToPB(Protocol::MG_AssetNotify_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetNotify_Data* kPB);

  void AddNotify(const DataEntry& kEntry);
  void RemoveNotify(const DataEntry& kEntry);  // the one with exactly these parameters
  // Drops the entries of this type whatever their parameters are; the emptied list stays in the
  // map.
  void ClearNotifyByType(NotifyType eNotifyType);
  // Hands out the live list, not a copy, and creates an empty one for a type that has none; hence
  // it is not const.
  EntryList& GetNotifyListByType(NotifyType eNotifyType) { return m_kDataEntries[eNotifyType]; }
  bool HaveNotify(const DataEntry& kEntry) const;

private:
  platform::OrderedMap<int, EntryList> m_kDataEntries;  // a type's list stays once it was asked for
  BOOST_DESCRIBE_CLASS(LC_Asset_Notify, (LC_AssetBase), (AddNotify, RemoveNotify, ClearNotifyByType, HaveNotify), (),
                       ())
};

namespace LC_Helper {
void PushNotify(LC_Asset_Notify::NotifyType eNotifyType, int iParameter1 = 0, int iParameter2 = 0, int iParameter3 = 0,
                int iParameter4 = 0);
void PopNotify(LC_Asset_Notify::NotifyType eNotifyType, int iParameter1 = 0, int iParameter2 = 0, int iParameter3 = 0,
               int iParameter4 = 0);
}  // namespace LC_Helper
