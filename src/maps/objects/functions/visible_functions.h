// The functions that show their object on the field, or the field around it.
#pragma once

#include "battle/units/fog/fog_of_war.h"
#include "battle/units/rules/unit_spawning.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo_function.h"

#include <optional>

class RD_Avatar_SimpleModel;
class RD_VisibleEffectBase;

// A model that plays the animation of the object's state. The avatar has an object of its own, which is switched.
class LC_MFOFunction_Visible_FixModel : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;
  void UpdateFunction() override;

  platform::Ref<RD_Avatar_SimpleModel> m_kConfig_Avatar;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Visible_FixModel, (LC_MFOFunction), (m_kConfig_Avatar), (), ())

protected:
  void _switchOnFunction() override;
  void _switchOffFunction() override;

private:
  void _startEffects(int eEffectType);

  std::vector<platform::Ref<RD_VisibleEffectBase>> m_kVisbleEffectList;
  LC_MFO::StateType m_eShownStateType = LC_MFO::ST_NONE;
};

// A unit of the object's side that stands for it: a building or a boss. It dies when the function is switched off.
class LC_MFOFunction_Visible_FixUnit : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;  // reads the battle's spawn configuration

  int m_iConfig_VisibleUnitTypeID = 0;
  LC_MapLogic_FightBase::SpawnConfigType m_eConfig_SpawnConfigType = LC_MapLogic_FightBase::SCT_NONE;
  float m_fConfig_UnitAttributeRateScale = 1;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Visible_FixUnit, (LC_MFOFunction),
                       (m_iConfig_VisibleUnitTypeID, m_eConfig_SpawnConfigType, m_fConfig_UnitAttributeRateScale), (),
                       ())

protected:
  void _switchOnFunction() override;
  void _switchOffFunction() override;

private:
  void _setVisibleUnitID(uint32_t uiUnitID);

  uint32_t m_uiVisibleUnitID = LC_Helper::INVALID_ID;
  LC_Helper::UnitSpawnConfig m_kVisibleUnitSpwanConfig;
};

// Lifts the player's fog around it.
class LC_MFOFunction_FOWRevealer : public LC_MFOFunction {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  void destroyed() override { _closeRevealer(); }

  float m_fRevealerRadius = 1;  // its VisionRange

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_FOWRevealer, (LC_MFOFunction), (m_fRevealerRadius), (), ())

protected:
  void _switchOnFunction() override;
  void _switchOffFunction() override;

private:
  void _closeRevealer();

  std::optional<Revealer> m_kRevealer;
};
