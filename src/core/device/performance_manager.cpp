/*
 * Loads, applies and stores the graphic level and the volumes, and computes sorting orders for
 * particle systems. Loading and the setters change a member and then apply it: the level is turned
 * into a config and announced by a semaphore, the volumes go to their audio channels. Units get
 * their shadows from that config when ApplyGraphicSettingToUnit is called for them.
 */
#include "core/device/performance_manager.h"

#include "battle/units/actor/actor.h"
#include "core/device/device_information.h"
#include "core/helpers/manager.h"
#include "core/shared/semaphore.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/settings.h"
#include "platform/picture/world.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/render_helper.h"

#include <algorithm>

namespace {

// The spelling of these keys is part of what is stored on devices; under a changed key, settings
// saved earlier would not be found.
constexpr const char* KEY_GRAPHIC = "Setting_GraphicLevel";
constexpr const char* KEY_AUDIO = "Setting_AudioVolumn";
constexpr const char* KEY_SFX = "Setting_SFXVolumn";
constexpr int DEFAULT_VOLUMN = 5, MAX_VOLUMN = 10;

UT_PerformanceManager::GraphicLevel DefaultLevel() {
  switch (UT_DeviceInformation::Instance()->DeviceQualityLevel()) {
    case UT_DeviceInformation::DQM_LOW: return UT_PerformanceManager::GL_LOW;
    case UT_DeviceInformation::DQM_NORMAL: return UT_PerformanceManager::GL_MID;
    case UT_DeviceInformation::DQM_HIGHT: break;
  }
  return UT_PerformanceManager::GL_HIGH;
}

// The values follow the order of the fields in GraphicConfig, so a change there has to be repeated
// in every row.
UT_PerformanceManager::GraphicConfig ConfigOf(UT_PerformanceManager::GraphicLevel eLevel) {
  //                                                outline  own    others scene  shadows flash
  switch (eLevel) {
    case UT_PerformanceManager::GL_MID: return {false, false, false, true, 1, false};
    case UT_PerformanceManager::GL_HIGH: return {true, true, false, true, 2, false};
    case UT_PerformanceManager::GL_UTRAL: return {true, true, true, true, 3, true};
    // The low level and any number outside the enum have every effect off and shadow resolution 0.
    default: return {};
  }
}

int Clamped(int iVolumn) { return std::clamp(iVolumn, 0, MAX_VOLUMN); }

int StoredVolumn(const char* kKey) {
  const platform::Settings& kStore = platform::settings();
  // A stored 14 is read as 10. With nothing stored, both volumes start at 5.
  return kStore.has(KEY_GRAPHIC) ? Clamped(kStore.getInt(kKey)) : DEFAULT_VOLUMN;  // all are stored together
}

}  // namespace

UT_PerformanceManager* UT_PerformanceManager::Instance() { return TheManager<UT_PerformanceManager>(); }

void UT_PerformanceManager::Init() {
  m_kGraphicConfig.ReUse();
  // Batch orders are numbered afresh after this, so those handed out earlier can be given again.
  m_kParticleSystemBatchMap.clear();
  LoadSetting();
}

void UT_PerformanceManager::LoadSetting() {
  const platform::Settings& kStore = platform::settings();
  m_eCurrentGraphicLevel =
    kStore.has(KEY_GRAPHIC) ? static_cast<GraphicLevel>(kStore.getInt(KEY_GRAPHIC)) : DefaultLevel();
  m_iCurrentAudioVolumn = StoredVolumn(KEY_AUDIO);
  m_iCurrentSFXVolumn = StoredVolumn(KEY_SFX);
  // The apply methods read the members, so they come after the loading.
  _applyGraphic();
  _applyAudioVolumn();
  _applySFXVolumn();
}

void UT_PerformanceManager::SaveSetting() const {
  platform::Settings& kStore = platform::settings();
  kStore.setInt(KEY_GRAPHIC, m_eCurrentGraphicLevel);
  kStore.setInt(KEY_AUDIO, m_iCurrentAudioVolumn);
  kStore.setInt(KEY_SFX, m_iCurrentSFXVolumn);
}

// Turns a stored 5 into 0.5. A volume that was set but not saved does not show here.
float UT_PerformanceManager::FilmVolume() { return static_cast<float>(StoredVolumn(KEY_AUDIO)) * 0.1f; }

void UT_PerformanceManager::SetGraphicLevel(GraphicLevel eLevel) {
  // An unchanged level is dropped here, so the semaphore is not marked without need.
  if (eLevel == m_eCurrentGraphicLevel) return;
  m_eCurrentGraphicLevel = eLevel;
  _applyGraphic();
}

void UT_PerformanceManager::SetAudioVolumn(int iVolumn) {
  // Compares the number as given and clamps afterwards: 12 at a current volume of 10 passes and is
  // applied as 10 again.
  if (iVolumn == m_iCurrentAudioVolumn) return;
  m_iCurrentAudioVolumn = Clamped(iVolumn);
  _applyAudioVolumn();
}

void UT_PerformanceManager::SetSFXVolumn(int iVolumn) {
  if (iVolumn == m_iCurrentSFXVolumn) return;
  m_iCurrentSFXVolumn = Clamped(iVolumn);
  _applySFXVolumn();
}

void UT_PerformanceManager::_applyGraphic() {
  platform::world().set("g_ImageEffects", m_eCurrentGraphicLevel == GL_UTRAL ? 1.0f : 0.0f);  // bloom and grading
  // The config is replaced before the semaphore is marked, so that whoever reacts to it reads the
  // new values.
  m_kGraphicConfig = ConfigOf(m_eCurrentGraphicLevel);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_PERFORMANCE_SETTING_GRAPHIC);
}

void UT_PerformanceManager::_applyAudioVolumn() const {
  AD_AudioManager::Instance()->SetVolumeByChannel(AD_AudioManager::ACT_BGM,
                                                  static_cast<float>(m_iCurrentAudioVolumn) * 0.1f);
}

void UT_PerformanceManager::_applySFXVolumn() const {
  AD_AudioManager::Instance()->SetVolumeByChannel(AD_AudioManager::ACT_SFX,
                                                  static_cast<float>(m_iCurrentSFXVolumn) * 0.1f);
}

void UT_PerformanceManager::ApplyGraphicSettingToUnit(LC_Actor_Unit& kUnit) const {
  // Every faction but the local player's goes by the enemy switch.
  const bool bOwn = kUnit.FactionType() == LC_Helper::FT_FRIEND_LOCAL;
  platform::SceneObject& kObject = kUnit.object();
  // Each branch switches one kind of shadow on and the other off, so a unit does not keep both
  // after a change of level.
  if (bOwn ? m_kGraphicConfig.m_bShadow_MyUnit : m_kGraphicConfig.m_bShadow_EnemyUnit) {
    RD_Helper::EnableRealTimeShadowCast(kObject);
    RD_Helper::DisableFakeShadowCast(kObject);
  } else {
    RD_Helper::DisableRealTimeShadowCast(kObject);
    RD_Helper::EnableFakeShadowCast(kObject, kUnit.Radius());
  }
}

int UT_PerformanceManager::ComputeParticleSystemBatchSortingOrder(int iOriginOrder, int iMaterialInstance) {
  // The 0 returned for an invalid order cannot be mistaken for a batch order, as those start at 1.
  if (!IsValideParticleSystemOriginSortingOrder(iOriginOrder)) {
    platform::logMessage(platform::LogKind::error, "Can't Compute Batch Order " + platform::toText(iOriginOrder));
    return 0;
  }
  auto& kOrders = m_kParticleSystemBatchMap[iOriginOrder];
  // Each origin order has its own range: -1 gives 1, 2 and so on, -2 starts at 1001 and -31 at
  // 30001. The size is taken before the insertion, so it counts the materials already known.
  // ComputeParticleSystemOriginSortOrder finds the way back for up to 999 materials in a range.
  const int iNext = static_cast<int>(kOrders.size()) - 1000 * iOriginOrder - 999;
  // A material already known keeps its number, and iNext is dropped.
  return kOrders.try_emplace(iMaterialInstance, iNext).first->second;
}

int UT_PerformanceManager::ComputeParticleSystemOriginSortOrder(int iBatchOrder) {
  // The integer division undoes the ranges: 1 gives -1, 1001 gives -2. The 0 for negative input
  // lies outside the valid origin orders.
  if (iBatchOrder >= 0) return -(iBatchOrder / 1000) - 1;
  platform::logMessage(platform::LogKind::error, "Can't Compute Origin Order " + platform::toText(iBatchOrder));
  return 0;
}
