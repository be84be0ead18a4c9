/*
 * Runs both sides of the lane battle. Start-up places one building for each side and fills the
 * purse; after that a frame goes through income, the enemy wave and the march, in this order.
 * Purchases come in from outside through BuyUnit and waves from a timer, and both look up the
 * unit's row and price before they reach Spawn. The left side pays from m_iMyDiamond, while the
 * right side pays nothing and is held back by the worth of a wave.
 */
#include "tools/battle_test/battle_test_app.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/helpers/manager.h"
#include "core/helpers/math_helper.h"
#include "core/shared/take_turn.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"

using namespace LC_Helper;
using platform::Vec3;
using UnitRow = CF_UnitConfig::DataEntry;

PLATFORM_CLASS(BattleTestAPP)

namespace {

// Both IDs lie above FIRST_ID_OF_OTHERS, which keeps the buildings out of the random waves.
constexpr int LEFT_BUILDING = 200001, RIGHT_BUILDING = 200002;
constexpr int UNRATED = 10000;
constexpr int FIRST_DIAMONDS = 300, INCOME = 50;
constexpr float INCOME_SECONDS = 10, WAVE_SECONDS = 5;
constexpr int WAVE_WORTH = 100, LARGEST_WAVE = 5;
constexpr float WAVE_SPACING = 0.2f;
constexpr float NEAR_THE_RALLY_POINT = 5;

const GameTable<CF_UnitConfig>& UnitTable() { return Tables().m_kCSVUnitConfig; }

// The upper bound of whole() is excluded, which the draw of an index further down relies on too.
float MinusOneOrZero() { return static_cast<float>(platform::gameRandom().whole(-1, 1)); }

// The records are empty here, so a creature is of level 1, which its price stands for.
LC_Actor_Unit* Spawn(const UnitRow& kRow, FactionType eFaction, Vec3 kPoint) {
  const bool bCreature = IsRace_Creature(kRow._iRaceType);
  const UnitSpawnConfig kConfig{
    .m_eAttributeMode = bCreature ? UnitSpawnConfig::AM_FROM_ASSETS : UnitSpawnConfig::AM_MANUL_RANK_AND_ATTRIBUTERATE,
    .m_iManul_AttributeRank = kRow._iRank,
    .m_iManul_AttributeRate = UNRATED,
    .m_eFactionType = eFaction,
    .m_eTagType = UTT_UNIT_TROOP};
  return SpawnUnit(kRow._iID, kConfig, kPoint);
}

void SpawnBuilding(int iUnitTypeID, FactionType eFaction, const platform::SceneObject& kPoint) {
  const UnitRow* kRow = UnitTable().GetEntryPtr(iUnitTypeID);
  if (LC_Actor_Unit* kBuilding = kRow ? Spawn(*kRow, eFaction, kPoint.worldPosition()) : nullptr)
    kBuilding->object().setWorldRotation(kPoint.worldRotation());
}

}  // namespace

BattleTestAPP* BattleTestAPP::Instance() { return FindManager<BattleTestAPP>("BattleTestAPP"); }

std::optional<int> BattleTestAPP::PriceOf(int iUnitTypeID) {
  const auto* kRow = LC_DBHelper::Instance().GetUnitAttributeLevelUpEntry(iUnitTypeID, /*iLevel=*/1);
  return kRow ? std::optional(kRow->_iMaxHP_Base) : std::nullopt;
}

void BattleTestAPP::_onStart() {
  _initBuildings();
  m_iMyDiamond = FIRST_DIAMONDS;
}

void BattleTestAPP::_initBuildings() {
  SpawnBuilding(LEFT_BUILDING, FT_FRIEND_LOCAL, *m_kBuildingPoint_Left);
  SpawnBuilding(RIGHT_BUILDING, FT_ENEMY_LOCAL, *m_kBuildingPoint_Right);
}

void BattleTestAPP::_onUpdate() {
  _updateAutoAddDiamond();
  _updateAutoSpawnEnemy();
  _updateMarch();
}

// ---- The left side

void BattleTestAPP::_updateAutoAddDiamond() {
  if (TakeTurn(m_fLastAutoAddDiamondTime, INCOME_SECONDS)) _addDiamond(INCOME);
}

void BattleTestAPP::_addDiamond(int iAddValue) {
  m_iMyDiamond += iAddValue;
  PlayEffectSound("Sound_Gem1", /*iMostCopies=*/3);
}

void BattleTestAPP::BuyUnit(int iUnitTypeID) {
  const UnitRow* kRow = UnitTable().GetEntryPtr(iUnitTypeID);
  const std::optional<int> kPrice = PriceOf(iUnitTypeID);
  // A missing row or price ends the purchase before anything is paid. A price equal to the purse
  // is accepted and leaves 0.
  if (!kRow || !kPrice || m_iMyDiamond < *kPrice) return;
  m_iMyDiamond -= *kPrice;
  Spawn(*kRow, FT_FRIEND_LOCAL, m_kSpawnPoint_Left->worldPosition());
  SoundCell(kRow->_kTauntAudio).Play2D();
}

// ---- The right side

void BattleTestAPP::_updateAutoSpawnEnemy() {
  if (!TakeTurn(m_fLastSpawnEnemyTime, WAVE_SECONDS)) return;
  std::vector<int> kTypeIDs;
  for (const UnitRow& kRow : UnitTable())
    if (kRow._iID < FIRST_ID_OF_OTHERS) kTypeIDs.push_back(kRow._iID);
  if (!kTypeIDs.empty()) _spawnEnemy(kTypeIDs[platform::gameRandom().whole(0, static_cast<int>(kTypeIDs.size()))]);
}

void BattleTestAPP::_spawnEnemy(int iUnitTypeID) {
  const UnitRow* kRow = UnitTable().GetEntryPtr(iUnitTypeID);
  const std::optional<int> kPrice = PriceOf(iUnitTypeID);
  if (!kRow || !kPrice) return;
  // A price of 30 gives 100 / 30 = 3 units, 10 gives 10 and is cut to 5, and 150 gives none.
  // Prices below 1 are sorted out first because 0 would be a division by zero.
  const int iCount = *kPrice < 1 ? 0 : std::min(WAVE_WORTH / *kPrice, LARGEST_WAVE);
  for (int i = 0; i < iCount; ++i) {
    // Along x the units stand 0, 0.2, 0.4 and so on from the spawn point, so five of them span
    // 0.8.
    const Vec3 kOffset{WAVE_SPACING * static_cast<float>(i), 0, MinusOneOrZero()};
    Spawn(*kRow, FT_ENEMY_LOCAL, m_kSpawnPoint_Right->worldPosition() + kOffset);
  }
  SoundCell(kRow->_kTauntAudio).Play2D();
}

void BattleTestAPP::_updateMarch() {
  const Vec3 kGoal = m_kRallyPoint_Left->worldPosition();
  for (const LC_Actor_Unit* kUnit : LC_ActorManager_Unit::Instance()->GetAllUnits()) {
    // Units in another state are left alone, so a march under way is not ordered anew in each
    // frame.
    if (kUnit->CurrentStateType() != LC_StateDefine::ST_ACTOR_IDLE) continue;
    if (IsInFactionGroup(kUnit->FactionType(), FGT_FRIEND)) continue;
    if (UT_Math::ComputeLineLengthXY(kUnit->Position(), kGoal) < NEAR_THE_RALLY_POINT) continue;
    // The scatter moves the goal by about 1.4 at most, well inside the 5 tested above, so a unit
    // that gets there is not sent again.
    kUnit->Movement()->SetTargetLocation(kGoal + Vec3{MinusOneOrZero(), 0, MinusOneOrZero()});
  }
}
