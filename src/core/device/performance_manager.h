// The player's device settings: the graphic level, which switches shadows, outlines and hit flashes, and the two
// volumes. They are applied at once and stored only by SaveSetting. Until the player has stored any, the graphic level
// follows the device class at every launch.
//
// It also hands out the sorting orders by which particle systems of one material are drawn together.
#pragma once

#include <boost/describe.hpp>
#include <unordered_map>

class LC_Actor_Unit;

class UT_PerformanceManager {
public:
  enum GraphicLevel : int { GL_LOW, GL_MID, GL_HIGH, GL_UTRAL };
  BOOST_DESCRIBE_NESTED_ENUM(GraphicLevel, GL_LOW, GL_MID, GL_HIGH, GL_UTRAL)

  struct GraphicConfig {
    bool m_bOutlineEffectEnable = false;
    bool m_bShadow_MyUnit = false;     // the player's units cast real-time shadows
    bool m_bShadow_EnemyUnit = false;  // all others do
    bool m_bShadow_Scene = false;      // the sun does
    int m_iShadowResolution = 0;       // 1 medium, 2 high, 3 very high
    bool m_bFlash_Unit = false;        // units flash when hit or ordered
    void ReUse() { *this = {}; }
  };

  static UT_PerformanceManager* Instance();
  void Init();
  void LoadSetting();
  void SaveSetting() const;

  const GraphicConfig& Config() const { return m_kGraphicConfig; }
  GraphicLevel CurrentGraphicLevel() const { return m_eCurrentGraphicLevel; }
  int CurrentAudioVolumn() const { return m_iCurrentAudioVolumn; }  // 0 to 10
  int CurrentSFXVolumn() const { return m_iCurrentSFXVolumn; }
  static float FilmVolume();  // 0 to 1, as the stored music volume; also before Init
  void SetGraphicLevel(GraphicLevel eLevel);
  void SetAudioVolumn(int iVolumn);
  void SetSFXVolumn(int iVolumn);
  void ApplyGraphicSettingToUnit(LC_Actor_Unit& kUnit) const;

  // Particle systems are authored with an origin order of -31 to -1. Those that share it and a material get the same
  // batch order, above 0.
  static bool IsValideParticleSystemOriginSortingOrder(int iOriginLayer) {
    return iOriginLayer >= -31 && iOriginLayer <= -1;
  }
  int ComputeParticleSystemBatchSortingOrder(int iOriginOrder, int iMaterialInstance);
  static int ComputeParticleSystemOriginSortOrder(int iBatchOrder);

private:
  void _applyGraphic();
  void _applyAudioVolumn() const;
  void _applySFXVolumn() const;

  GraphicConfig m_kGraphicConfig;
  GraphicLevel m_eCurrentGraphicLevel = GL_LOW;
  int m_iCurrentAudioVolumn = 0;
  int m_iCurrentSFXVolumn = 0;
  std::unordered_map<int, std::unordered_map<int, int>> m_kParticleSystemBatchMap;  // origin order, material
};
