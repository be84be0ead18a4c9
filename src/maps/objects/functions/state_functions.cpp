/*
 * Changes the state of a map object on some condition: at the next update, when its visible unit
 * has died, when a linked object changes, or when the player's side holds an area. Each function
 * checks its condition in its update while switched on and then asks its object for the new state.
 * Such a change may switch the very function off, so code after it tests the switch again. The
 * link and the occupation also keep a beam or a tip in step with that switch.
 */
#include "maps/objects/functions/state_functions.h"

#include "battle/units/actor/actor.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/effects/gfx.h"
#include "presentation/ground/area_shapes.h"
#include "ui/battle/tips/object_tips.h"

using namespace platform;

PLATFORM_CLASS(LC_MFOFunction_ChangeState)
PLATFORM_CLASS(LC_MFOFunction_ChangeState_Immediate)
PLATFORM_CLASS(LC_MFOFunction_ChangeState_CheckVisibleUnitAlive)
PLATFORM_CLASS(LC_MFOFunction_Linker_Single)
PLATFORM_CLASS(LC_MFOFunction_Occupy_ByPlayer)

namespace {

constexpr float SECOND = 1;
constexpr Vec3 ABOVE_THE_GROUND{0, 0.3f, 0};

// The link node gives the end of the beam if the object has one; otherwise it is the given
// object's position, raised by 0.3.
Vec3 LinkEnd(const LC_MFO* kMFO, const SceneObject& kWithoutLinkNode) {
  if (kMFO && kMFO->m_kConfig_LinkNode) return kMFO->m_kConfig_LinkNode->worldPosition();
  return kWithoutLinkNode.worldPosition() + ABOVE_THE_GROUND;
}

}  // namespace

std::string LC_MFOFunction_ChangeState_Immediate::Descript() const {
  return "状态切换 下一次Update到" + LC_MFO::GetMFOStateTypeName(m_eConfig_DstStateType);
}

// The request is repeated at each update for as long as the function stays on.
void LC_MFOFunction_ChangeState_Immediate::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (m_bIsSwitchOn) _changeMFOStateType(m_eConfig_DstStateType);
}

std::string LC_MFOFunction_ChangeState_CheckVisibleUnitAlive::Descript() const {
  return "状态切换 当VisibleUnit死亡时切换到" + LC_MFO::GetMFOStateTypeName(m_eConfig_DstStateType);
}

void LC_MFOFunction_ChangeState_CheckVisibleUnitAlive::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn || !m_kMFO || m_kMFO->CurrentStateType() == LC_MFO::ST_NONE) return;
  const uint32_t uiUnitID = m_kMFO->VisibleUnitID();
  // An invalid ID means that there is no unit to watch, which must not be taken for a dead one.
  if (uiUnitID != LC_Helper::INVALID_ID && !FindLivingUnit(uiUnitID)) _changeMFOStateType(m_eConfig_DstStateType);
}

// ---- A link

std::string LC_MFOFunction_Linker_Single::Descript() const {
  std::string kStates;
  for (const auto eState : {LC_MFO::ST_WAIT_ACTIVE, LC_MFO::ST_ACTIVING, LC_MFO::ST_ACTIVED, LC_MFO::ST_END})
    if (_isSynchronised(eState)) kStates += LC_MFO::GetMFOStateTypeName(eState);
  return "链接 单对单关联到另外一个MFO，保持" + kStates + "同步";
}

void LC_MFOFunction_Linker_Single::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  _hideLink();
}

void LC_MFOFunction_Linker_Single::InitFunction() {
  LC_MFOFunction::InitFunction();
  m_kTimer_Sync.Init(SECOND);
  _hideLink();
}

// The beam's ends are renewed at every update so that they follow both objects, while the state is
// compared only when the timer of one second has run out.
void LC_MFOFunction_Linker_Single::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn) return;
  // Without a root there is no second end to draw to and no state to copy.
  if (!m_kConfig_RootMFO) return _hideLink();
  if (_isLinkShown()) _playLink(/*bForce=*/false);
  if (!m_kTimer_Sync.IsExpire()) return;

  const LC_MFO::StateType eRootState = m_kConfig_RootMFO->CurrentStateType();
  // A root state that isn't synchronised leaves both this object's state and the beam as they are.
  if (!_isSynchronised(eRootState)) return;
  _changeMFOStateType(eRootState);
  // The new state may have switched this function off, and then nobody would hide the beam again.
  if (eRootState != LC_MFO::ST_END && m_bIsSwitchOn) _showLink();
  else _hideLink();
}

void LC_MFOFunction_Linker_Single::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  _showLink();
}

void LC_MFOFunction_Linker_Single::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  _hideLink();
}

// States without a setting of their own are never copied.
bool LC_MFOFunction_Linker_Single::_isSynchronised(LC_MFO::StateType eStateType) const {
  switch (eStateType) {
    case LC_MFO::ST_WAIT_ACTIVE: return m_bConfig_SyncState_WaitActive;
    case LC_MFO::ST_ACTIVING: return m_bConfig_SyncState_Activing;
    case LC_MFO::ST_ACTIVED: return m_bConfig_SyncState_Actived;
    case LC_MFO::ST_END: return m_bConfig_SyncState_End;
    default: return false;
  }
}

bool LC_MFOFunction_Linker_Single::_isLinkShown() const {
  return m_kConfig_LinkGfx && m_kConfig_LinkGfx->object().on();
}

// A beam already shown is left alone, so the repeated calls from the update don't start it over.
void LC_MFOFunction_Linker_Single::_showLink() {
  if (!m_kConfig_LinkGfx || !m_kConfig_RootMFO || _isLinkShown()) return;
  m_kConfig_LinkGfx->object().switchTo(true);
  m_kConfig_LinkGfx->Init();
  m_kConfig_LinkGfx->Active();
  m_kConfig_LinkGfx->m_kAnimationPlayConfig.m_bPlayLoop = true;
  _playLink(/*bForce=*/true);
}

// Needs both the effect and the root object, which callers check first. The own end comes first,
// the root's second.
void LC_MFOFunction_Linker_Single::_playLink(bool bForce) {
  const Vec3 kEnds[] = {LinkEnd(m_kMFO, object()), LinkEnd(m_kConfig_RootMFO, m_kConfig_RootMFO->object())};
  m_kConfig_LinkGfx->SetLinkDummyTransformData(kEnds);
  m_kConfig_LinkGfx->PlayAnimation(AnimationName::GFX_1, bForce);
}

// Does nothing if no beam is set or shown, so it can be called from any state.
void LC_MFOFunction_Linker_Single::_hideLink() {
  if (!_isLinkShown()) return;
  m_kConfig_LinkGfx->Deactive();
  m_kConfig_LinkGfx->object().switchTo(false);
}

// ---- Occupation

std::string LC_MFOFunction_Occupy_ByPlayer::Descript() const {
  return "占领 <color=yellow>在玩家进入一定范围后MFO进入Activing状态</color>";
}

// The full time is restored here, and again when an occupation begins.
void LC_MFOFunction_Occupy_ByPlayer::ReUse(LC_MFO* kMFO) {
  LC_MFOFunction::ReUse(kMFO);
  m_fLeftOccupyTime = static_cast<float>(m_iConfig_OccupyTime);
  if (m_kConfig_UIComTip) m_kConfig_UIComTip->Hide();
}

void LC_MFOFunction_Occupy_ByPlayer::InitFunction() {
  LC_MFOFunction::InitFunction();
  m_kTimer_Occupy.Init(SECOND);
}

void LC_MFOFunction_Occupy_ByPlayer::UpdateFunction() {
  LC_MFOFunction::UpdateFunction();
  if (!m_bIsSwitchOn || !m_kMFO || !m_kTimer_Occupy.IsExpire()) return;
  // Read once before counting, so the tip is given the state in which this second began.
  const LC_MFO::StateType eStateType = m_kMFO->CurrentStateType();
  _countSecond(eStateType);
  // The switch is tested again because the count may have changed the state and so switched this
  // function off.
  if (m_kConfig_UIComTip && m_bIsSwitchOn)
    m_kConfig_UIComTip->SetData(eStateType, m_fLeftOccupyTime, static_cast<float>(m_iConfig_OccupyTime));
}

// Runs once a second. With an occupy time of 3, the first held second only starts the occupation;
// the next three bring the time left to 2, 1 and 0, and the object is active. If the area is lost
// at 1, the time climbs to 2 and 3, and the object waits again.
void LC_MFOFunction_Occupy_ByPlayer::_countSecond(LC_MFO::StateType eStateType) {
  const auto fOccupyTime = static_cast<float>(m_iConfig_OccupyTime);
  if (eStateType == LC_MFO::ST_WAIT_ACTIVE && _isHeld()) {
    m_fLeftOccupyTime = fOccupyTime;
    _changeMFOStateType(LC_MFO::ST_ACTIVING);
  }
  // Tests the state from before the change above, so the second that starts an occupation isn't
  // also counted down.
  if (eStateType != LC_MFO::ST_ACTIVING) return;
  if (_isHeld()) {
    m_fLeftOccupyTime -= SECOND;
    if (m_fLeftOccupyTime <= 0) _changeMFOStateType(LC_MFO::ST_ACTIVED);
  } else {
    m_fLeftOccupyTime += SECOND;
    if (m_fLeftOccupyTime >= fOccupyTime) _changeMFOStateType(LC_MFO::ST_WAIT_ACTIVE);
  }
}

// Held means that a living creature of the friendly group is in the area and, under the strict
// setting, none of the enemy group. Units of other races don't count for either side, and a
// missing area counts as not held.
bool LC_MFOFunction_Occupy_ByPlayer::_isHeld() {
  if (!_has(m_kConfig_OccupyArea, "area")) return false;
  const auto HasCreatureOf = [this](LC_Helper::FactionGroupType eGroup) {
    return m_kAreaWatch.FindLiving(*m_kConfig_OccupyArea, eGroup,
                                   [](const LC_Actor_Unit& kUnit) { return LC_Helper::IsRace_Creature(kUnit.Race()); });
  };
  return HasCreatureOf(LC_Helper::FGT_FRIEND) && !(m_bConfig_StrictOccupy && HasCreatureOf(LC_Helper::FGT_ENEMY));
}

void LC_MFOFunction_Occupy_ByPlayer::_switchOnFunction() {
  LC_MFOFunction::_switchOnFunction();
  if (m_kConfig_UIComTip) m_kConfig_UIComTip->Show();
}

// The time left is kept, so a later switch-on during an occupation counts on from there unless the
// function was reused in between.
void LC_MFOFunction_Occupy_ByPlayer::_switchOffFunction() {
  LC_MFOFunction::_switchOffFunction();
  if (m_kConfig_UIComTip) m_kConfig_UIComTip->Hide();
}
