// Which tutorials are finished and which parts of the interface they have opened.
#pragma once

#include "platform/ground/basics/ordered_map.h"
#include "playerdata/records/asset_base.h"

namespace Protocol {
class MG_AssetTutorial_Data;
}

// Both kinds of progress are kept by presence alone, so an ID that was never set reads as
// unfinished or closed.
class LC_Asset_Tutorial : public LC_AssetBase {
public:
  // The values are written to the save and must stay as they are.
  enum TutorialSwitchType : int {
    TST_MAINWORLD_UI = 1000,  // top bar, main menu and notifications of the main map
    // The names below count on from here, from 2002 up to 2009 for TST_UISYS_CHALLENGE. One
    // inserted in between would shift the later ones and give saved switches another meaning, so a
    // new one belongs at the end of its block.
    TST_UISYS_TROOP = 2001,
    TST_UISYS_UNITPACK,
    TST_UISYS_ITEMPACK,
    TST_UISYS_CHAT,
    TST_UISYS_RANK,
    TST_UISYS_UNITLAB,
    TST_UISYS_ITEMLAB,
    TST_UISYS_SKETCHBOOK,
    TST_UISYS_CHALLENGE,
    TST_UISYS_FIGHTHERO = 3001,
    TST_UISYS_ACHIVEMENT,
    TST_UISYS_HERO
  };
  // Has to list a new switch too, or the description of the enum lacks it.
  BOOST_DESCRIBE_NESTED_ENUM(TutorialSwitchType, TST_MAINWORLD_UI, TST_UISYS_TROOP, TST_UISYS_UNITPACK,
                             TST_UISYS_ITEMPACK, TST_UISYS_CHAT, TST_UISYS_RANK, TST_UISYS_UNITLAB, TST_UISYS_ITEMLAB,
                             TST_UISYS_SKETCHBOOK, TST_UISYS_CHALLENGE, TST_UISYS_FIGHTHERO, TST_UISYS_ACHIVEMENT,
                             TST_UISYS_HERO)
  using IdMap = platform::OrderedMap<int, bool>;  // the keys count, the value is always true

  // Assigns a fresh object, so a member added later is reset as well.
  void ReUse() override { *this = {}; }
  void SaveAssetToPB(Protocol::MG_AssetTutorial_Data& kPB) const;
  void LoadAssetFromPB(const Protocol::MG_AssetTutorial_Data* kPB);

  bool IsTutorialComplete(int iTutorialID) const { return m_kCompleteTutorialIDList.contains(iTutorialID); }
  void SetTutorialComplete(int iTutorialID, bool bComplete);
  bool GetTutorialSwitch(TutorialSwitchType eSwitchType) const {
    return m_kOpenedTutorialSwitchMap.contains(eSwitchType);
  }
  void SetTutorialSwitch(TutorialSwitchType eSwitchType, bool bOpenSwitch);
  // Refers to the live map, which a load or reset changes.
  const IdMap& GetCompleteTutorialIDList() const { return m_kCompleteTutorialIDList; }
  const IdMap& GetOpenedTutorialSwitchMap() const { return m_kOpenedTutorialSwitchMap; }

private:
  IdMap m_kCompleteTutorialIDList, m_kOpenedTutorialSwitchMap;
  BOOST_DESCRIBE_CLASS(LC_Asset_Tutorial, (LC_AssetBase),
                       (IsTutorialComplete, SetTutorialComplete, GetTutorialSwitch, SetTutorialSwitch), (), ())
};
