// Functions that drive other functions. A sub-function is listed here and not in its object.
#pragma once

#include "maps/objects/mfo_function.h"

class LC_MFOFunction_Group : public LC_MFOFunction {
public:
  void ReUse(LC_MFO* kMFO) override;
  void InitFunction() override;
  void UpdateFunction() override;

  std::vector<SubFunctionEntry> m_kAllSubFunctionList;

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Group, (LC_MFOFunction), (m_kAllSubFunctionList), (), ())

protected:
  LC_MFOFunction_Group() = default;
  void _switchOffFunction() override;
  std::string _countText() const;
  template<class Do> void _forEachSubFunction(Do kDo) const {
    for (const SubFunctionEntry& kEntry : m_kAllSubFunctionList)
      if (kEntry.m_kFunction) kDo(*kEntry.m_kFunction);
  }
};

class LC_MFOFunction_Group_All : public LC_MFOFunction_Group {
public:
  std::string Descript() const override;
  void DoFunctionOnce() override;
  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Group_All, (LC_MFOFunction_Group), (), (), ())

protected:
  void _switchOnFunction() override;
};

// Draws for each in turn, by its chance, until enough are on.
class LC_MFOFunction_Group_Random : public LC_MFOFunction_Group {
public:
  std::string Descript() const override;
  void DoFunctionOnce() override {}

  int m_iConfig_MaxTirggerFunctionCount = 0;  // below 1: without limit

  BOOST_DESCRIBE_CLASS(LC_MFOFunction_Group_Random, (LC_MFOFunction_Group), (m_iConfig_MaxTirggerFunctionCount), (), ())

protected:
  void _switchOnFunction() override;
};
