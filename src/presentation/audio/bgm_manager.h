// Picks the music. Screens and scenes name a music scene; its tracks follow each other in random order, a new one
// every two minutes. Ending a music scene (BST_NONE) lets its music play on until the next one is set.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/ground/objects/component.h"

#include <string>
#include <vector>

class AD_BGMManager : public platform::Component {
public:
  enum BGMSceneType : int {
    BST_NONE,
    BST_LOGIN,
    BST_MAINWORLD_DAY,
    BST_MAINWORLD_NIGHT,
    BST_STORY,
    BST_RESEARCH_UNIT,
    BST_RESEARCH_ITEM,
    BST_FIGHT_DAY,
    BST_FIGHT_NIGHT,
    BST_FIGHT_SPECIAL
  };
  BOOST_DESCRIBE_NESTED_ENUM(BGMSceneType, BST_NONE, BST_LOGIN, BST_MAINWORLD_DAY, BST_MAINWORLD_NIGHT, BST_STORY,
                             BST_RESEARCH_UNIT, BST_RESEARCH_ITEM, BST_FIGHT_DAY, BST_FIGHT_NIGHT, BST_FIGHT_SPECIAL)

  struct BGMSceneEntry {
    BGMSceneType m_eBGMSceneType = BST_NONE;
    std::vector<std::string> m_kBGMResNameList;
    double m_fLastPlayBGMTime = 0;  // process time of the last track's start
    std::string m_kLastPlayBGMResName;
    BOOST_DESCRIBE_CLASS(BGMSceneEntry, (), (m_eBGMSceneType, m_kBGMResNameList), (), ())
  };

  static AD_BGMManager* Instance();
  void Init() { m_kTimer_Update.Init(1); }
  void SetBGMScene(BGMSceneType eBGMSceneType);
  BGMSceneType CurrentBGMSceneType() const { return m_eCurrentBGMSceneType; }
  void frame() override;

  std::vector<BGMSceneEntry> m_kBGMSceneEntrieList;

private:
  BGMSceneEntry* _findEntry(BGMSceneType eBGMSceneType);
  static void _play(BGMSceneEntry& kEntry, const std::vector<std::string>& kCandidates);
  static void _continue(BGMSceneEntry& kEntry);
  BGMSceneType m_eCurrentBGMSceneType = BST_NONE;
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(AD_BGMManager, (platform::Component), (m_kBGMSceneEntrieList, Instance, SetBGMScene), (), ())
};
