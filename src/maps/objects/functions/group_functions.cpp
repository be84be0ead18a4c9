/*
 * Passes an object's calls on to a list of sub-functions, so that several can be driven as one.
 * Reuse, initialisation and switch-off reach every sub-function that is set, and updates do so
 * while the group is on. The two kinds differ in switch-on: one turns on all, the other draws by
 * chance. Only the group of all hands on a ONCE event.
 */
#include "maps/objects/functions/group_functions.h"

#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_MFOFunction_Group)
PLATFORM_CLASS(LC_MFOFunction_Group_All)
PLATFORM_CLASS(LC_MFOFunction_Group_Random)

void LC_MFOFunction_Group::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  _forEachSubFunction([kMFO](LC_MFOFunction& kFunction) { kFunction.ReUse(kMFO); });
}

void LC_MFOFunction_Group::InitFunction() {
  LC_MFOFunction::InitFunction();
  _forEachSubFunction([](LC_MFOFunction& kFunction) { kFunction.InitFunction(); });
}

// Sub-functions that weren't chosen are updated too, so each must test its own switch.
void LC_MFOFunction_Group::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (m_bIsSwitchOn) _forEachSubFunction([](LC_MFOFunction& kFunction) { kFunction.UpdateFunction(); });
}

// Goes to all, chosen or not, since the group doesn't record which ones it turned on.
void LC_MFOFunction_Group::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  _forEachSubFunction([](LC_MFOFunction& kFunction) { kFunction.ManulSwitchFunction(false); });
}

std::string LC_MFOFunction_Group::_countText() const {
  return "功能编组 <color=yellow>" + std::to_string(m_kAllSubFunctionList.size()) + "</color>";
}

// ---- All of them

std::string LC_MFOFunction_Group_All::Descript() const { return _countText() + "个子功能统一调度"; }

void LC_MFOFunction_Group_All::DoFunctionOnce() {
  _forEachSubFunction([](LC_MFOFunction& kFunction) { kFunction.DoFunctionOnce(); });
}

void LC_MFOFunction_Group_All::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  _forEachSubFunction([](LC_MFOFunction& kFunction) { kFunction.ManulSwitchFunction(true); });
}

// ---- Some by chance

std::string LC_MFOFunction_Group_Random::Descript() const {
  const int iLimit = m_iConfig_MaxTirggerFunctionCount;
  return _countText() + "个子功能按概率调度，最多调度<color=yellow>" +
         (iLimit < 1 ? "无限制" : std::to_string(iLimit)) + "</color>个";
}

// List order matters under a limit: with a limit of 1 and chances 0.5 and 1, the second entry gets
// its turn only when the first one fails.
void LC_MFOFunction_Group_Random::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  int iChosen = 0;
  for (const SubFunctionEntry& kEntry : m_kAllSubFunctionList) {
    if (!_isBelowLimit(iChosen, m_iConfig_MaxTirggerFunctionCount)) return;
    const float fDraw = platform::gameRandom().real(0, 1);
    // A chance of 1 or more passes whatever the draw, and 0 never does. With 0.25, a draw of 0.2
    // switches on and 0.25 doesn't.
    if (!kEntry.m_kFunction || (kEntry.m_fSwitchProb < 1 && fDraw >= kEntry.m_fSwitchProb)) continue;
    kEntry.m_kFunction->ManulSwitchFunction(true);
    ++iChosen;
  }
}
