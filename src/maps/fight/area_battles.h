// The two battles for a world area: the story battle that makes it the player's, and the one that wins it back from
// rebels. Both pay and drop what a row of their table says, and a loss costs morale. Without that row or the area the
// player gets nothing, but always the result screen, which is the only way out.
#pragma once

#include "core/tables/economy_tables.h"
#include "maps/fight/map_logic_fight_base.h"
#include "playerdata/records/asset_world_area.h"

class LC_MapLogic_AreaBattle : public LC_MapLogic_FightBase {
public:
  const CF_WorldAreaConfig::DataEntry* GetWorldAreaConfig() const;  // none is logged

  std::string m_kAbstract;  // a note of its author

  BOOST_DESCRIBE_CLASS(LC_MapLogic_AreaBattle, (LC_MapLogic_FightBase), (m_kAbstract, GetWorldAreaConfig), (), ())

protected:
  using LC_MapLogic_FightBase::LC_MapLogic_FightBase;
  void _enterEnd() override;
  virtual void _takeArea() = 0;  // after a win

  // For a row of either table.
  template<class Row> void _fillDropChests(const Row& kRow);
  template<class Row> void _rewardItemWhenWin(const Row& kRow);
  template<class Row> void _rewardEXPWhenWin(const Row& kRow);
  void _rewardTroopWhenWin();
  void _tellMainMap(LC_GameEvent::GameEventType eType) const;  // once it is shown again
  const CF_WorldAreaConfig::DataEntry* _areaRow() const;
};

class LC_MapLogic_Story : public LC_MapLogic_AreaBattle {
public:
  LC_MapLogic_Story();
  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;

  BOOST_DESCRIBE_CLASS(LC_MapLogic_Story, (LC_MapLogic_AreaBattle), (), (), ())

private:
  void _initDropChestConfig() override;
  void _enterEnd() override;
  void _takeArea() override;
};

class LC_MapLogic_Rebel : public LC_MapLogic_AreaBattle {
public:
  LC_MapLogic_Rebel();
  void InitLogic(const LC_SceneManager::SceneInfo& kSceneInfo) override;
  std::shared_ptr<LC_Asset_WorldArea::DataEntry> GetWorldAreaData() const;  // none is logged

  BOOST_DESCRIBE_CLASS(LC_MapLogic_Rebel, (LC_MapLogic_AreaBattle), (GetWorldAreaData), (), ())

private:
  void _initDropChestConfig() override;
  void _takeArea() override;
  void _giveUp() override;
  void _onWinByConditions() override;
  std::shared_ptr<LC_Asset_WorldArea::DataEntry> _areaEntry() const;
};
