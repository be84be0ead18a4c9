/*
 * Keeps a unit's hit points and carries it from life through death to the release of its corpse.
 * SetHP writes the points, notices when the unit crosses between alive and dead, and then brings
 * the bar up to date. Death notes its start time, and the corpse functions work from that time and
 * from who struck last.
 */
#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/movement/movement.h"
#include "battle/units/rules/unit_sight.h"
#include "battle/units/rules/unit_spawning.h"
#include "core/debug/debug.h"
#include "core/shared/time_manager.h"
#include "maps/logic/battle_names.h"
#include "platform/battlefield/collider.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/system/singles.h"
#include "presentation/models/avatar.h"
#include "presentation/models/hp_bar.h"
#include "presentation/models/visible.h"
#include "presentation/models/visible_effects.h"

#include <algorithm>

using namespace LC_Helper;

namespace {

// CanDeleteCorpse asks only whether the start time is below 0, so the size of this number does not
// matter.
constexpr float MARKED_FOR_REMOVAL = -100;
constexpr float MIN_USABLE_CORPSE_TIME = 1;
constexpr float DEAD_GFX_LIFE_TIME = 1;
constexpr std::string_view DEAD_TEXTS[] = {"Fx_DeadText_01", "Fx_DeadText_02", "Fx_DeadText_03", "Fx_DeadText_04",
                                           "Fx_DeadText_05", "Fx_DeadText_06", "Fx_DeadText_07"};

// All deaths have the same keys, so one event serves again and again. It is taken out of its place while it is told,
// for a listener may kill somebody else.
void TellSceneOfDeath(const LC_Actor_Unit& kUnit) {
  struct SpareEvent : LC_GameEvent {};
  LC_GameEvent& kSpare = platform::single<SpareEvent>();
  LC_GameEvent kEvent = std::move(kSpare);
  kEvent.SetEventType(LC_GameEvent::ET_UNIT_DEAD);
  kEvent.VariableMap().SetUInt(EventKey::KILLER_ID, kUnit.LastDamageSrcUnitID());
  kEvent.VariableMap().SetInt(EventKey::KILLER_TYPE, kUnit.LastDamageSrcUnitTypeID());
  TellSceneOfUnit(kEvent, kUnit);
  // Had a listener killed somebody else meanwhile, that inner death has already put its own event
  // back, and this one simply replaces it.
  kSpare = std::move(kEvent);
}

}  // namespace

// Only the upper end is capped. With a maximum of 200, 250 becomes 200, while -30 is stored as it
// is and shown on the bar as 0.
void LC_Actor_Unit::SetHP(int iHP) {
  const int iMaxHP = GetUnitAttribute(UAT_MAX_HP);
  m_iHP = std::min(iHP, iMaxHP);
  // The flag lets a death run once, however often a corpse is hit again. The way back resets only
  // the flag and the time.
  if (m_iHP < 1 && !m_bIsDead) {
    _onUnitDead();
  } else if (m_iHP >= 1 && m_bIsDead) {
    m_bIsDead = false;
    m_fStartDeadTime = 0;
  }
  if (!m_kHPBarUI) return;
  // The test keeps a maximum of 0 out of the division, and the casts keep the fraction: 50 of 200
  // gives 0.25.
  const bool bHasAny = m_iHP > 0 && iMaxHP > 0;
  m_kHPBarUI->SetHPPercent(bHasAny ? static_cast<float>(m_iHP) / static_cast<float>(iMaxHP) : 0);
  _refreshHPBarVisibility();
}

void LC_Actor_Unit::FullHP() { SetHP(GetUnitAttribute(UAT_MAX_HP)); }

// ---- The bar

RD_UnitHPBar* LC_Actor_Unit::HPBarUI() const { return m_kHPBarUI; }

void LC_Actor_Unit::SetTagType(UnitTagType eTagType) {
  m_eTagType = eTagType;
  if (m_kHPBarUI) m_kHPBarUI->Init(m_eFactionType, eTagType);
  _refreshHPBarVisibility();
}

// It never gives away whom the fog hides.
void LC_Actor_Unit::_refreshHPBarVisibility() {
  if (!m_kHPBarUI) return;
  const bool bShow =
    !m_bIsDead && !IsInFactionGroup(m_eFactionType, FGT_NEUTRAL) && m_kAvatar && m_kAvatar->IsVisible();
  if (bShow != m_kHPBarUI->IsVisible()) m_kHPBarUI->SetVisible(bShow);
}

// ---- Death

void LC_Actor_Unit::_onUnitDead() {
  // Set before anything else, so that a SetHP called from a listener further down finds the unit
  // already dead and starts no second death.
  m_bIsDead = true;
  m_fStartDeadTime = UT_TimeManager::ProcessTime();
  if (LC_UnitSelector* kSelector = LC_UnitSelector::Instance()) kSelector->OnUnitDead(*this);
  if (!m_kMovement) {
    GS_Debug::LogError("Movement Error ", m_iUnitTypeID);
    return;
  }

  // A corpse neither thinks, walks nor stands in the way.
  SwitchUnitAI(*this, /*bOpen=*/false);
  m_kMovement->Stop();
  m_kMovement->EnablePathFinding(false);
  m_kVisibleDataCollider->trigger = true;
  ClearAllBuff();

  // Told after the AI is off and the buffs are cleared, so that listeners meet a finished corpse.
  TellSceneOfDeath(*this);

  // Whom the system takes away does not die before the player's eyes.
  if (m_uiLastDamageSrcUnitID != SYSTEM_ID) _playDeadLook();
  else if (!IsHiddenByFog(*this)) RD_Helper::ShowGfxAt("Fx_Common_Buff", Position(), DEAD_GFX_LIFE_TIME);
}

// Sound, effect and dead model come in any case; the fog only decides between the floating text
// and hiding the model.
void LC_Actor_Unit::_playDeadLook() {
  m_kDeadAduioResNameList.Play3D(Position());
  StartVisibleEffect(RD_VisibleEffectBase::ET_DEAD);
  if (m_kAvatar) m_kAvatar->ChangeAvatar(RD_Avatar_Base::AET_DEAD);
  if (!IsHiddenByFog(*this)) _playCommonDeadGfx();
  else if (m_kAvatar) m_kAvatar->HideVisibleData();
}

void LC_Actor_Unit::_playCommonDeadGfx() {
  const platform::SceneObject* kHead = _headNode();
  if (!kHead) return;
  const std::string_view kText = DEAD_TEXTS[platform::lookRandom().whole(0, std::size(DEAD_TEXTS))];
  RD_Helper::ShowGfxAt(kText, kHead->worldPosition(), DEAD_GFX_LIFE_TIME);
}

// ---- The corpse

bool LC_Actor_Unit::CanDeleteCorpse(double fCurrentTime) const {
  if (!m_bIsDead) return false;
  // These corpses need no wait: those marked by DeleteCorpse, units with a limited life time, and
  // those taken by the system.
  if (m_fStartDeadTime < 0 || m_fLifeTime > 0 || m_uiLastDamageSrcUnitID == SYSTEM_ID) return true;
  const double fEnd = m_fStartDeadTime + m_fCorpseRemainTime;
  if (fCurrentTime < fEnd) return false;
  const RD_VisibleBase* kVisible = GetVisibleData();
  // The animation gets its time after the corpse's own. Dead at 100 with 10 to remain and an
  // animation of 2, the corpse may go after 112. Without visible data it waits until it is marked.
  return kVisible && fEnd + kVisible->GetAnimationLength(AnimationName::DEAD_1) < fCurrentTime;
}

// The whole span granted to the corpse counts here, not what is left of it.
bool LC_Actor_Unit::CanUseCorpse() const {
  return m_bIsDead && m_fCorpseRemainTime >= MIN_USABLE_CORPSE_TIME && m_fLifeTime <= 0;
}

// Only marks the corpse; the next CanDeleteCorpse then says yes at once. A living unit is left
// alone.
void LC_Actor_Unit::DeleteCorpse() {
  if (m_bIsDead) m_fStartDeadTime = MARKED_FOR_REMOVAL;
}
