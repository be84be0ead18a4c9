// The registry of the drops that lie in a battle. It takes them from the pool, hands out their ids, updates them and
// gives them back once they are picked.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/reference.h"

#include <vector>

class LC_Drop;

class LC_DropManager {
public:
  using DropList = std::vector<platform::Ref<LC_Drop>>;  // oldest first

  static LC_DropManager* Instance();
  void Init();
  void Update();

  LC_Drop* CreateDrop();  // at rest and without a content; none, and why in the log
  void DestroyDrop(uint32_t uiDropID);
  void PickAllDrop();     // at once, however long they have lain
  void DestroyAllDrop();  // without picking them
  LC_Drop* FindDrop(uint32_t uiDropID) const;
  const DropList& GetAllDropList() const { return m_kDropList; }

private:
  uint32_t m_uiDropID = LC_Helper::ID_MIN_DROP;  // the last one handed out
  DropList m_kDropList;
  DropList m_kDropTempList;  // of a pass, during which drops go
};
