// Change counters between data and screens. Code that changes something marks its key; the key's counter goes up by
// one. A screen holds a watcher for each key that it shows, asks it now and then, and redraws only when it reports a
// change. Nothing is pushed, and a hidden screen catches up at its next check.
//
// A key is a tag and an id: tags ending in _CONTENT are marked with 0 when the set of entries changes as a whole, tags
// ending in _ENTRY with the key of the entry that changed. The second id is always 0.
#pragma once

#include <boost/describe.hpp>
#include <unordered_map>
#include <vector>

class LC_Semaphore;

class LC_SemaphoreManager {
public:
  enum SemaphoreTag : int {
    ST_NONE,
    ST_ASSET_CASH_ENTRY,
    ST_ASSET_ITEM_PACK_CONTENT,
    ST_ASSET_ITEM_PACK_ENTRY,
    ST_ASSET_UNITS_CONTENT,
    ST_ASSET_UNITS_ENTRY,
    ST_ASSET_UNITS_EQUIP,
    ST_ASSET_UNITS_ATT_CHANGE,
    ST_ASSET_TROOP_CONTENT,
    ST_ASSET_FORMULA_CONTENT,
    ST_ASSET_FORMULA_ENTRY,
    ST_ASSET_MARKET_CONTENT,
    ST_ASSET_MARKET_ENTRY,
    ST_ASSET_SECRETSHOP_CONTENT,
    ST_ASSET_SECRETSHOP_ENTRY,
    ST_ASSET_RESPAWN_CONTENT,
    ST_ASSET_RESPAWN_ENTRY,
    ST_ASSET_WORLDAREA_CONTENT,
    ST_ASSET_WORLDAREA_ENTRY,
    ST_ASSET_CHALLENGE_ENDLESS_ENTRY,
    ST_ASSET_CHALLENGE_ENDLESS_CONTENT,
    ST_ASSET_CHALLENGE_PUSH_FIGHTUNIT,
    ST_ASSET_CHALLENGE_SHOP_CONTENT,
    ST_ASSET_CHALLENGE_SHOP_ENTRY,
    ST_ASSET_CHALLENGE_ENTER_PUSH,
    ST_ASSET_NOTIFY_CONTENT,
    ST_ASSET_ACHIVEMENT_CONTENT,
    ST_ASSET_HERO_CONTENT,
    ST_ASSET_HERO_ENTRY,
    ST_ASSET_HERO_CHANGE_FIGHTHERO,
    ST_ASSET_ADVERTISEMENT,
    ST_UNITSELECTOR_SKILL_WAITPENDING,
    ST_RECRUIT_IN_FIGHT,
    ST_UI_SYS_UNITLAB_MAGICCIRCLE,
    ST_UI_SYS_FIGHTROOP_UNITTAG,
    ST_UI_SYS_FIGHTTROO_FOCUS_CENTER,
    ST_CHEST_STATE,
    ST_STATUES_STATE,
    ST_HEROSKILL_STATE,
    ST_HEROSKILL_SELECT_SKILL,
    ST_HEROSKILL_IGNORE_COSTMP,
    ST_HEROSKILL_COSTMP,
    ST_HEROSKILL_ADDMP,
    ST_UNIT_BUFFMAP_CONTENT,
    ST_TUTORIAL_SWITCH,
    ST_MAPLOGIC_PICKCONTENT,
    ST_MAPLOGIC_TROOPRECORD_CONTENT,
    ST_MAPLOGIC_TROOPRECORD_ENTRY,
    ST_PERFORMANCE_SETTING_GRAPHIC
  };
  BOOST_DESCRIBE_NESTED_ENUM(
    SemaphoreTag, ST_NONE, ST_ASSET_CASH_ENTRY, ST_ASSET_ITEM_PACK_CONTENT, ST_ASSET_ITEM_PACK_ENTRY,
    ST_ASSET_UNITS_CONTENT, ST_ASSET_UNITS_ENTRY, ST_ASSET_UNITS_EQUIP, ST_ASSET_UNITS_ATT_CHANGE,
    ST_ASSET_TROOP_CONTENT, ST_ASSET_FORMULA_CONTENT, ST_ASSET_FORMULA_ENTRY, ST_ASSET_MARKET_CONTENT,
    ST_ASSET_MARKET_ENTRY, ST_ASSET_SECRETSHOP_CONTENT, ST_ASSET_SECRETSHOP_ENTRY, ST_ASSET_RESPAWN_CONTENT,
    ST_ASSET_RESPAWN_ENTRY, ST_ASSET_WORLDAREA_CONTENT, ST_ASSET_WORLDAREA_ENTRY, ST_ASSET_CHALLENGE_ENDLESS_ENTRY,
    ST_ASSET_CHALLENGE_ENDLESS_CONTENT, ST_ASSET_CHALLENGE_PUSH_FIGHTUNIT, ST_ASSET_CHALLENGE_SHOP_CONTENT,
    ST_ASSET_CHALLENGE_SHOP_ENTRY, ST_ASSET_CHALLENGE_ENTER_PUSH, ST_ASSET_NOTIFY_CONTENT, ST_ASSET_ACHIVEMENT_CONTENT,
    ST_ASSET_HERO_CONTENT, ST_ASSET_HERO_ENTRY, ST_ASSET_HERO_CHANGE_FIGHTHERO, ST_ASSET_ADVERTISEMENT,
    ST_UNITSELECTOR_SKILL_WAITPENDING, ST_RECRUIT_IN_FIGHT, ST_UI_SYS_UNITLAB_MAGICCIRCLE, ST_UI_SYS_FIGHTROOP_UNITTAG,
    ST_UI_SYS_FIGHTTROO_FOCUS_CENTER, ST_CHEST_STATE, ST_STATUES_STATE, ST_HEROSKILL_STATE, ST_HEROSKILL_SELECT_SKILL,
    ST_HEROSKILL_IGNORE_COSTMP, ST_HEROSKILL_COSTMP, ST_HEROSKILL_ADDMP, ST_UNIT_BUFFMAP_CONTENT, ST_TUTORIAL_SWITCH,
    ST_MAPLOGIC_PICKCONTENT, ST_MAPLOGIC_TROOPRECORD_CONTENT, ST_MAPLOGIC_TROOPRECORD_ENTRY,
    ST_PERFORMANCE_SETTING_GRAPHIC)

  struct Key {
    SemaphoreTag m_eTag = ST_NONE;
    int m_iID1 = 0, m_iID2 = 0;
    bool operator==(const Key&) const = default;
  };

  static LC_SemaphoreManager* Instance();
  void Init() { m_kSemaphoreVersionMap.clear(); }
  void MarkSemaphore(const Key& kKey) { ++m_kSemaphoreVersionMap[kKey]; }
  void ForgetSemaphore(const Key& kKey) { m_kSemaphoreVersionMap.erase(kKey); }  // of a thing that is gone for good
  void InitSemaphoreVersion(LC_Semaphore& kSemaphore) const;
  bool CheckSemaphoreVersion(LC_Semaphore& kSemaphore, bool bUpdate) const;

private:
  struct KeyHash {
    size_t operator()(const Key& k) const { return static_cast<size_t>(k.m_eTag ^ k.m_iID1 ^ k.m_iID2); }
  };
  std::unordered_map<Key, int, KeyHash> m_kSemaphoreVersionMap;  // a key that was never marked has no entry
};

namespace LC_Helper {
void MarkSemaphore(LC_SemaphoreManager::SemaphoreTag eTag, int ID1 = 0, int ID2 = 0);
}

// A watcher of one key. It does not report what changed before it was made. Muted, it keeps a change for later.
class LC_Semaphore {
public:
  explicit LC_Semaphore(LC_SemaphoreManager::SemaphoreTag eTag = LC_SemaphoreManager::ST_NONE, int ID1 = 0,
                        int ID2 = 0);
  void Init();
  bool Check(bool bUpdateVersion = true);
  void Lock(float fLockValidTime);  // seconds of process time
  void UnLock();

private:
  friend class LC_SemaphoreManager;
  LC_SemaphoreManager::Key m_kKey;
  int m_iVersion = 0;
  bool m_bLock = false;
  double m_fLockStartTime = 0;
  float m_fLockValidTime = 0;
};

// Reports one changed member at a time and pays no heed to mutes.
class LC_SemaphoreGroup {
public:
  void AddSemaphore(LC_Semaphore& kSemaphore) { m_kSemaphoreList.push_back(&kSemaphore); }
  void ReUse() { m_kSemaphoreList.clear(); }
  void InitAllSemaphore();
  bool Check(bool bUpdateVersion = true);

private:
  std::vector<LC_Semaphore*> m_kSemaphoreList;
};
