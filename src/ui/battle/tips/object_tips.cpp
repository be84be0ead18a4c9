/*
 * Moves the tip of a place through its states, and hides the sign over barracks in the fog.
 * SetData may be called over and over: a change of state switches nodes and starts a motion once,
 * while bar and seconds are written on each call during ST_ACTIVING.
 */
#include "ui/battle/tips/object_tips.h"

#include "battle/units/fog/fog_of_war.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/object_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_MFOStateTip)
PLATFORM_CLASS(UI_Com_MFOFunctionTip_SpawnUnit)

namespace {
constexpr float POP_SECONDS = 0.5f;
}

void UI_Com_MFOStateTip::SetData(LC_MFO::StateType eStateType, float fLeftActivingTime, float fActivingTotalTime) {
  _setCampStateType(eStateType, /*bForce=*/false);
  if (eStateType != LC_MFO::ST_ACTIVING) return;
  const float fPassed = fActivingTotalTime - fLeftActivingTime;
  // With 10 seconds in all and 4 left, the bar stands at 0.6. A total of 0 counts as full, which
  // also avoids the division.
  m_kImage_ActivingFill->fill = fActivingTotalTime > 0 ? clamp01(fPassed / fActivingTotalTime) : 1;
  m_kText_ActivingLeftTime->text = fLeftActivingTime > 0 ? std::to_string(cut<int>(fLeftActivingTime)) : "";
}

void UI_Com_MFOStateTip::_setCampStateType(LC_MFO::StateType eStateType, bool bForce) {
  // Without this, repeated SetData calls would restart the pop each time. Show and Hide force
  // their way past it.
  if (eStateType == m_eLastOccupyStateType && !bForce) return;
  m_eLastOccupyStateType = eStateType;
  switch (eStateType) {
    case LC_MFO::ST_NONE:
    case LC_MFO::ST_END: _hideUI(); break;
    case LC_MFO::ST_WAIT_ACTIVE:
      _rescale(1);  // it may have shrunk away before
      m_kUINode->switchTo(true);
      m_kUINode_Activing->switchTo(false);
      break;
    case LC_MFO::ST_ACTIVING:
      // Only the inner node is switched on here. m_kUINode is switched on by ST_WAIT_ACTIVE alone,
      // so that state, or Show, has to come first.
      m_kUINode_Activing->switchTo(true);
      PlayAnimation(AnimationName::UI_SHOW, 0);
      break;
    case LC_MFO::ST_ACTIVED: PlayAnimation(AnimationName::UI_HIDE, 0); break;
  }
}

float UI_Com_MFOStateTip::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    _rescale(0);
    scaleTo(object(), 1, POP_SECONDS).ease(Ease::OutBack);
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    _rescale(1);
    // The node goes off only when the shrinking is done, or it would vanish at once.
    scaleTo(object(), 0, POP_SECONDS).ease(Ease::InBack).whenDone([this] { _hideUI(); });
  }
  return 0;
}

void UI_Com_MFOStateTip::_rescale(float fScale) {
  // A running motion would overwrite the new scale, so it ends first.
  killMotions(object());
  object().setScale({fScale, fScale, fScale});
}

void UI_Com_MFOFunctionTip_SpawnUnit::frame() {
  // The fog switches the sign while Show and Hide switch m_kUINode, so neither undoes the other.
  m_kNode_Sign->switchTo(FogOfWar::IsPositionRevealedByFaction(object().worldPosition(), FogOfWar::PLAYER_FACTION));
}
