// A small lane battle with an economy: the root of "Scene_BattleTest". Diamonds come with time and buy units on the
// left, one diamond for each hit point at level 1. Every five seconds a wave of a random type, worth 100 hit points at
// most, enters on the right and marches on the left side's rally point.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "tools/common/tool_app.h"

#include <optional>

class BattleTestAPP : public ToolAPP {
public:
  static constexpr int FIRST_ID_OF_OTHERS = 200000;  // the creatures lie below

  static BattleTestAPP* Instance();
  static std::optional<int> PriceOf(int iUnitTypeID);  // none: it has no attributes at level 1

  void BuyUnit(int iUnitTypeID);  // with too few diamonds nothing happens
  void _spawnEnemy(int iUnitTypeID);

  int m_iMyDiamond = 0;
  platform::Ref<platform::SceneObject> m_kBuildingPoint_Left, m_kBuildingPoint_Right;
  platform::Ref<platform::SceneObject> m_kSpawnPoint_Left, m_kSpawnPoint_Right, m_kRallyPoint_Left;

  BOOST_DESCRIBE_CLASS(BattleTestAPP, (ToolAPP),
                       (m_kBuildingPoint_Left, m_kBuildingPoint_Right, m_kSpawnPoint_Left, m_kSpawnPoint_Right,
                        m_kRallyPoint_Left),
                       (), ())

private:
  void _onStart() override;
  void _onUpdate() override;
  void _initBuildings();
  void _updateAutoAddDiamond();
  void _addDiamond(int iAddValue);
  void _updateAutoSpawnEnemy();
  void _updateMarch();

  double m_fLastAutoAddDiamondTime = 0, m_fLastSpawnEnemyTime = 0;
};
