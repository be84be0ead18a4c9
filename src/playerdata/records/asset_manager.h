// The single owner of everything that the player has and has achieved: sixteen records, one for each section of the
// save file. Without a game server they live in "save.dat", which is written anew every five seconds, and the shops and
// daily offers are refreshed from here; with one they are filled from the server's replies.
//
// A save is never lost: it is written beside the old file and then takes its place, and a file that cannot be read is
// set aside under another name before a new game begins. The player is told of that, and of saves that fail.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/ground/system/background.h"
#include "playerdata/records/asset_achivement.h"
#include "playerdata/records/asset_advertisement.h"
#include "playerdata/records/asset_cash.h"
#include "playerdata/records/asset_challenge.h"
#include "playerdata/records/asset_formula.h"
#include "playerdata/records/asset_hero.h"
#include "playerdata/records/asset_item_pack.h"
#include "playerdata/records/asset_market.h"
#include "playerdata/records/asset_mini_game.h"
#include "playerdata/records/asset_notify.h"
#include "playerdata/records/asset_respawn.h"
#include "playerdata/records/asset_secret_shop.h"
#include "playerdata/records/asset_troop.h"
#include "playerdata/records/asset_tutorial.h"
#include "playerdata/records/asset_units.h"
#include "playerdata/records/asset_world_area.h"

#include <memory>
#include <optional>
#include <string>

namespace Protocol {
class MG_Assets_Data;
}

class LC_AssetManager {
public:
  static LC_AssetManager* Instance();

  void Init();                          // both timers from now on
  void Update();                        // once a frame: autosave, then refresh
  void StandAlone_LoadAssets();         // the save file, or a new game
  void InitGameDataInStandAloneMode();  // a new game
  void SaveAssetsInStandAloneMode();
  void ReUseAssets();
  void SaveBeforeEnd();  // one more autosave, which is on the disk on return
  void DeleteSaveData();
  void Debug_InitData();  // plenty to try things out with: human units, all items

  LC_Asset_Formula m_kAsset_Formula;
  LC_Asset_Units m_kAsset_Unit;
  LC_Asset_Troop m_kAsset_Troop;
  LC_Asset_ItemPack m_kAsset_ItemPack;
  LC_Asset_Cash m_kAsset_Cash;
  LC_Asset_WorldArea m_kAsset_WorldArea;
  LC_Asset_Market m_kAsset_Market;
  LC_Asset_SecretShop m_kAsset_SecretShop;
  LC_Asset_MiniGame m_kAsset_MiniGame;
  LC_Asset_Hero m_kAsset_Hero;
  LC_Asset_Respawn m_kAsset_Respawn;
  LC_Asset_Tutorial m_kAsset_Tutorial;
  LC_Asset_Achivement m_kAsset_Achivement;
  LC_Asset_Challenge m_kAsset_Challenge;
  LC_Asset_Notify m_kAsset_Notify;
  LC_Asset_Advertisement m_kAsset_Advertisement;

private:
  bool _loadSaveFile();
  void _dismissLostTypes();
  std::optional<std::string> _copySaveAside();  // under this name; none: the save stays locked
  bool _mayWriteSave();
  void _noteSave(bool bSaved);
  void _refreshAssets();
  void _waitForSaving();
  void _finishSaving();

  UT_Timer m_kTimer_SaveData, m_kTimer_UpdateLogic;
  bool m_bRecordsFilled = false;   // by a load or a new game: only then is there something to save
  bool m_bSaveFileLocked = false;  // damaged and not kept aside yet: not written over
  std::shared_ptr<platform::BackgroundWork> m_kSaving;
  std::shared_ptr<bool> m_kSaved;
  int m_iFailedSaves = 0;  // since the last good one

  BOOST_DESCRIBE_CLASS(LC_AssetManager, (),
                       (m_kAsset_Formula, m_kAsset_Unit, m_kAsset_Troop, m_kAsset_ItemPack, m_kAsset_Cash,
                        m_kAsset_WorldArea, m_kAsset_Market, m_kAsset_SecretShop, m_kAsset_MiniGame, m_kAsset_Hero,
                        m_kAsset_Respawn, m_kAsset_Tutorial, m_kAsset_Achivement, m_kAsset_Challenge, m_kAsset_Notify,
                        m_kAsset_Advertisement, Instance),
                       (), ())
};

inline LC_AssetManager& Player() { return *LC_AssetManager::Instance(); }
