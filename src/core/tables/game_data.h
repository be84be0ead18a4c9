// The game data: 24 read-only tables, made by the build and loaded once at start-up.
//
// Instance() is none until all tables are there. It stays none when the packaged data is missing, damaged or made for
// other columns; whoever loads the data says so.
#pragma once

#include "core/tables/economy_tables.h"
#include "core/tables/game_table.h"
#include "core/tables/unit_tables.h"
#include "platform/ground/objects/routine.h"
#include "platform/ground/system/resources.h"

#include <array>
#include <memory>

// Owns the tables by value, so they live as long as the manager does. A new table needs a member,
// an entry in the class description below and a GAME_TABLE line in game_data.cpp. Without the
// entry Tables() passes it over: it is neither packed nor read and stays empty.
class LC_DBManager {
public:
  static const LC_DBManager* Instance();
  static platform::Routine LoadDBAssetAsync();
  static void LoadDBAssetSync();  // for tool scenes
  // Takes a share in the tables and drops the one in the former set. Null leaves Instance()
  // without tables.
  static void CreateInstance(std::shared_ptr<const LC_DBManager> kTables);

  GameTable<CF_AchivementConfig> m_kCSVAchivementConfig;
  GameTable<CF_BuffConfig> m_kCSVBuffConfig;
  GameTable<CF_CashConfig> m_kCSVCashConfig;
  GameTable<CF_ChallengeEndlessConfig> m_kCSVChallengeEndlssConfig;
  GameTable<CF_ChallengePushConfig> m_kCSVChallengePushConfig;
  GameTable<CF_DropConfig> m_kCSVDropConfig;
  GameTable<CF_DungeonDifficultConfig> m_kCSVDungeonDifficultConfig;
  GameTable<CF_FormulaConfig> m_kCSVFormulaConfig;
  GameTable<CF_HeroConfig> m_kCSVHeroConfig;
  // Skill and level are the key here, so rows are found through
  // LC_DBHelper::GetHeroSkillConfigEntry.
  GameTable<CF_HeroSkillConfig> m_kCSVHeroSkillConfig;
  GameTable<CF_ItemConfig> m_kCSVItemConfig;
  GameTable<CF_PriceConfig> m_kCSVPriceConfig;
  GameTable<CF_SkillEffectConfig> m_kCSVSkillEffectConfig;
  GameTable<CF_StoryDifficultConfig> m_kCSVStoryDifficultConfig;
  GameTable<CF_TroopShapeConfig> m_kCSVTroopShapeConfig;
  GameTable<CF_RebelDifficultConfig> m_kCSVRebelDifficultConfig;
  GameTable<CF_RewardConfig> m_kCSVRewardConfig;
  GameTable<CF_UnitConfig> m_kCSVUnitConfig;
  GameTable<CF_UnitAttributeLevelUp> m_kCSVUnitAttributeLevelUp;
  GameTable<CF_UnitAttributeStandard> m_kCSVUnitAttributeStandard;
  GameTable<CF_UnitCapacityLevelUp> m_kCSVUnitCapacityLevelUp;
  GameTable<CF_UnitFilterConfig> m_kCSVUnitFilterConfig;
  GameTable<CF_UnitTalkConfig> m_kCSVUnitTalkConfig;
  GameTable<CF_WorldAreaConfig> m_kCSVWorldAreaConfig;

  // Not const, because ReadGameData fills the tables through these pointers.
  std::vector<GameTableBase*> Tables();  // all of them, in the order above
  // This order is the order of the tables in the package. After a change the data must be packed
  // again, since the reader compares table names one by one and refuses the old package.
  BOOST_DESCRIBE_CLASS(LC_DBManager, (),
                       (Instance, m_kCSVAchivementConfig, m_kCSVBuffConfig, m_kCSVCashConfig,
                        m_kCSVChallengeEndlssConfig, m_kCSVChallengePushConfig, m_kCSVDropConfig,
                        m_kCSVDungeonDifficultConfig, m_kCSVFormulaConfig, m_kCSVHeroConfig, m_kCSVHeroSkillConfig,
                        m_kCSVItemConfig, m_kCSVPriceConfig, m_kCSVSkillEffectConfig, m_kCSVStoryDifficultConfig,
                        m_kCSVTroopShapeConfig, m_kCSVRebelDifficultConfig, m_kCSVRewardConfig, m_kCSVUnitConfig,
                        m_kCSVUnitAttributeLevelUp, m_kCSVUnitAttributeStandard, m_kCSVUnitCapacityLevelUp,
                        m_kCSVUnitFilterConfig, m_kCSVUnitTalkConfig, m_kCSVWorldAreaConfig),
                       (), ())
};

// Goes through the pointer without a test. Code that may run before loading, or after it failed,
// has to ask Instance() and test for null.
inline const LC_DBManager& Tables() { return *LC_DBManager::Instance(); }  // once they are loaded

template<> struct platform::ResourceKind<LC_DBManager> {
  static constexpr std::array<std::string_view, 0> endings{};
  // The path plays no part in reading. Null means that the bytes were refused.
  static std::shared_ptr<LC_DBManager> read(const std::string& path, std::span<const uint8_t> bytes);
  // read returns complete tables, so nothing is left to do.
  static void finish(LC_DBManager&) {}
};
