// What must hold for an armed function of a map object to be on. It is asked once a second.
#pragma once

#include "maps/objects/area_watch.h"
#include "maps/objects/mfo.h"

class LC_MFOCondition : public platform::Component {
public:
  virtual std::string Descript() const;  // for whoever authors a scene
  virtual void ReUse(LC_MFO* kMFO) { m_kMFO = kMFO; }
  virtual bool CheckCondition() { return false; }

  BOOST_DESCRIBE_CLASS(LC_MFOCondition, (platform::Component), (), (), ())

protected:
  LC_MFOCondition() = default;

  platform::Ref<LC_MFO> m_kMFO;
};

// Compares one of the battle's variables with a number. A missing one counts as 0.
class LC_MFOCondition_CheckIntVariable : public LC_MFOCondition {
public:
  enum CheckType : int { CT_EQUAL, CT_LESS, CT_GREATER, CF_NOTEQUAL, CT_LESS_OR_EQUAL, CT_GREATER_OF_EQUAL };
  BOOST_DESCRIBE_NESTED_ENUM(CheckType, CT_EQUAL, CT_LESS, CT_GREATER, CF_NOTEQUAL, CT_LESS_OR_EQUAL,
                             CT_GREATER_OF_EQUAL)

  std::string Descript() const override;
  bool CheckCondition() override;

  std::string m_kConfig_Variable;
  int m_iConfig_VariableValue = 0;
  CheckType m_eConfig_CheckType = CT_GREATER_OF_EQUAL;

  BOOST_DESCRIBE_CLASS(LC_MFOCondition_CheckIntVariable, (LC_MFOCondition),
                       (m_kConfig_Variable, m_iConfig_VariableValue, m_eConfig_CheckType), (), ())
};

// A living creature or person touches an area.
class LC_MFOCondition_EnterArea : public LC_MFOCondition {
public:
  std::string Descript() const override;
  void ReUse(LC_MFO* kMFO) override;
  bool CheckCondition() override;

  platform::Ref<RD_ShapeHelperBase> m_kConfig_Area;
  bool m_bConfig_FriendUnitCanTrigger = true;
  bool m_bConfig_EnemyUnitCanTrigger = false;
  LC_Helper::UnitTagType m_eSpecialUnitTagType = LC_Helper::UTT_UNIT_NONE;  // none: any

  BOOST_DESCRIBE_CLASS(LC_MFOCondition_EnterArea, (LC_MFOCondition),
                       (m_kConfig_Area, m_bConfig_FriendUnitCanTrigger, m_bConfig_EnemyUnitCanTrigger,
                        m_eSpecialUnitTagType),
                       (), ())

private:
  bool _isEnteredBy(LC_Helper::FactionGroupType eGroup);

  AreaWatch m_kAreaWatch;
};

// The object has been in a state for some time.
class LC_MFOCondition_InStateTime : public LC_MFOCondition {
public:
  std::string Descript() const override;
  bool CheckCondition() override;

  LC_MFO::StateType m_eConfig_StateType = LC_MFO::ST_NONE;
  float m_fConfig_StateTime = 1;  // seconds

  BOOST_DESCRIBE_CLASS(LC_MFOCondition_InStateTime, (LC_MFOCondition), (m_eConfig_StateType, m_fConfig_StateTime), (),
                       ())
};
