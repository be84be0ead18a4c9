/*
 * Puts a map object on the field in three ways: as an animated model, as a spawned unit, or as a
 * lifted patch of fog. Each function hangs on the switch of its base class: _switchOnFunction
 * brings the thing in, _switchOffFunction takes it away, and ReUse returns the function to its
 * starting point. The model and the unit need InitFunction before they are switched on, because it
 * collects the model's effects and fills in the spawn configuration. The model also works in its
 * updates, where it turns the object's state into an animation.
 */
#include "maps/objects/functions/visible_functions.h"

#include "battle/units/actor/actor.h"
#include "battle/units/movement/movement.h"
#include "battle/units/registry/unit_registry.h"
#include "core/debug/debug.h"
#include "maps/objects/functions/spawn_functions.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/models/avatars.h"
#include "presentation/models/visible.h"
#include "presentation/models/visible_effects.h"
#include "presentation/render_helper.h"

using namespace platform;

PLATFORM_CLASS(LC_MFOFunction_Visible_FixModel)
PLATFORM_CLASS(LC_MFOFunction_Visible_FixUnit)
PLATFORM_CLASS(LC_MFOFunction_FOWRevealer)

namespace {

constexpr float UP_VISION = 0.3f;

// ST_NONE would fall into the default and get the animation of the end, so UpdateFunction leaves
// that state out before it asks.
AnimationName AnimationOf(LC_MFO::StateType eStateType) {
  switch (eStateType) {
    case LC_MFO::ST_WAIT_ACTIVE: return AnimationName::MFO_WAIT_ACTIVE;
    case LC_MFO::ST_ACTIVING: return AnimationName::MFO_ACTIVING;
    case LC_MFO::ST_ACTIVED: return AnimationName::MFO_ACTIVED;
    default: return AnimationName::MFO_END;
  }
}

}  // namespace

// ---- A model

std::string LC_MFOFunction_Visible_FixModel::Descript() const {
  return "外观  <color=yellow>显示模型，并播放动画</color>";
}

void LC_MFOFunction_Visible_FixModel::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  // The avatar stays hidden from here until _switchOnFunction shows it.
  if (m_kConfig_Avatar) m_kConfig_Avatar->object().switchTo(false);
  m_kVisbleEffectList.clear();
}

void LC_MFOFunction_Visible_FixModel::InitFunction() {
  LC_MFOFunction::InitFunction();
  // Emptied here too, so that a second InitFunction without a ReUse does not list an effect twice
  // and start it twice.
  m_kVisbleEffectList.clear();
  if (!_has(m_kConfig_Avatar, "avatar")) return;
  for (const auto& kComponent : m_kConfig_Avatar->object().components())
    if (auto* kEffect = dynamic_cast<RD_VisibleEffectBase*>(kComponent.get())) m_kVisbleEffectList.push_back(kEffect);
}

void LC_MFOFunction_Visible_FixModel::UpdateFunction() {
  // The base goes first because its update can change m_bIsSwitchOn, which the next line reads.
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn || !m_kMFO || !m_kConfig_Avatar) return;
  const LC_MFO::StateType eStateType = m_kMFO->CurrentStateType();
  // m_eShownStateType holds the state of the previous update, so the death effects start once per
  // switch-on. Going from ST_ACTIVED to ST_END starts them; in the next update both values are
  // ST_END and nothing happens.
  if (eStateType == LC_MFO::ST_END && m_eShownStateType != LC_MFO::ST_END) _startEffects(RD_VisibleEffectBase::ET_DEAD);
  m_eShownStateType = eStateType;
  RD_VisibleBase* kVisible = m_kConfig_Avatar->GetVisibleData();
  if (kVisible && eStateType != LC_MFO::ST_NONE) kVisible->PlayAnimation(AnimationOf(eStateType), /*bForce=*/false);
  m_kConfig_Avatar->UpdateVisibleData();
}

void LC_MFOFunction_Visible_FixModel::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  if (!m_kMFO || !m_kConfig_Avatar) return;
  // Forgets the state shown before. An object that is already in ST_END when the model is switched
  // on therefore still gets its death effects in the next update.
  m_eShownStateType = LC_MFO::ST_NONE;
  // Must come before _startEffects, which gives up when the avatar has no visible data. The side
  // is the one the object has at this moment.
  m_kConfig_Avatar->CreateVisibleData(m_kMFO->CurrentFactionType());
  m_kConfig_Avatar->object().switchTo(true);
  _startEffects(RD_VisibleEffectBase::ET_BORN);
}

void LC_MFOFunction_Visible_FixModel::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  if (m_kConfig_Avatar) m_kConfig_Avatar->object().switchTo(false);
}

// Callers must have checked m_kConfig_Avatar, which is used here without a test.
void LC_MFOFunction_Visible_FixModel::_startEffects(int eEffectType) {
  RD_VisibleBase* kVisible = m_kConfig_Avatar->GetVisibleData();
  if (!kVisible) return;
  for (RD_VisibleEffectBase* kEffect : m_kVisbleEffectList)
    if (kEffect->m_eEffectType == eEffectType) kEffect->StartEffect(kVisible);
}

// ---- A unit

std::string LC_MFOFunction_Visible_FixUnit::Descript() const {
  return "外观  <color=yellow>刷出一个Unit。并将该Unit注册为MFO的VisibleUnitID</color>";
}

void LC_MFOFunction_Visible_FixUnit::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  m_uiVisibleUnitID = LC_Helper::INVALID_ID;
  m_kVisibleUnitSpwanConfig.ReUse();
}

void LC_MFOFunction_Visible_FixUnit::InitFunction() {
  LC_MFOFunction::InitFunction();
  LC_MapLogic_FightBase* kMapLogic = _getCurrentMapLogic();
  const auto kConfig =
    kMapLogic ? kMapLogic->GetSpawnConfigDataEntry(m_eConfig_SpawnConfigType, /*bCreate=*/false) : nullptr;
  // Without an entry the configuration stays as ReUse left it.
  if (!kConfig) return GS_Debug::LogError("Can't find visible unit spawn config data in maplogic");
  if (!_has(m_kMFO, "owner")) return;
  // The side is fixed here and not at the spawn, so the object's ReUse, which sets its current
  // side, has to run before InitFunction.
  m_kVisibleUnitSpwanConfig = MakeUnitSpawnConfig(*kConfig, m_fConfig_UnitAttributeRateScale,
                                                  m_kMFO->CurrentFactionType(), LC_Helper::UTT_BUILDING);
}

void LC_MFOFunction_Visible_FixUnit::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  LC_MFOFunction::UpdateFunction();  // a group may have switched it on against its conditions
  // If that update turned the switch off, no unit is spawned.
  if (!m_bIsSwitchOn) return;
  LC_Actor_Unit* kUnit =
    LC_Helper::SpawnUnit(m_iConfig_VisibleUnitTypeID, m_kVisibleUnitSpwanConfig, object().worldPosition());
  if (!kUnit) return;
  // The spawn was given a position only; this step brings the whole transforms of object and unit
  // into line.
  RD_Helper::AlignTransform(object(), kUnit->object());
  if (kUnit->Movement()) kUnit->Movement()->Stop();
  LC_Helper::SwitchUnitAI(*kUnit, /*bOpen=*/true);
  _setVisibleUnitID(kUnit->m_uiID);
}

void LC_MFOFunction_Visible_FixUnit::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  // The unit is killed through its hit points and not removed directly. One that is no longer
  // alive is not found, and then only the ID is cleared.
  if (LC_Actor_Unit* kUnit = FindLivingUnit(m_uiVisibleUnitID)) kUnit->SetHP(0);
  _setVisibleUnitID(LC_Helper::INVALID_ID);
}

// Keeps the two copies of the ID equal: the function needs its own to find the unit again, and
// others read the object's through VisibleUnitID.
void LC_MFOFunction_Visible_FixUnit::_setVisibleUnitID(uint32_t uiUnitID) {
  m_uiVisibleUnitID = uiUnitID;
  if (m_kMFO) m_kMFO->SetVisibleUnitID(uiUnitID);
}

// ---- Sight

std::string LC_MFOFunction_FOWRevealer::Descript() const { return "迷雾 开启一定范围迷雾"; }

void LC_MFOFunction_FOWRevealer::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  _closeRevealer();
}

void LC_MFOFunction_FOWRevealer::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  // Switching on twice would otherwise overwrite a revealer that is still registered, with nothing
  // left to unregister it by.
  _closeRevealer();
  m_kRevealer = Revealer{m_fRevealerRadius, FogOfWar::PLAYER_FACTION, UP_VISION, object()};
  FogOfWar::RegisterRevealer(*m_kRevealer);
}

void LC_MFOFunction_FOWRevealer::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  _closeRevealer();
}

// May be called at any time and repeatedly, as ReUse, both switches and destroyed do: an empty
// m_kRevealer means nothing is registered. Unregistering needs the stored revealer, so the reset
// comes last.
void LC_MFOFunction_FOWRevealer::_closeRevealer() {
  if (m_kRevealer) FogOfWar::UnRegisterRevealer(*m_kRevealer);
  m_kRevealer.reset();
}
