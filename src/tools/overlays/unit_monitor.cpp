/*
 * Shows one unit's values and refreshes them in each frame. The unit is kept as an ID and looked
 * up again whenever it is needed; icon and ID text are set once by Init, the rest by the refresh.
 * Showing the window slows the game and hiding it restores the speed, so both must run as a pair.
 * Closing normally goes through a fade whose end hides the window.
 */
#include "tools/overlays/unit_monitor.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/registry/unit_registry.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/game_clock.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_UnitMonitor)

namespace {
constexpr float SLOW_SPEED = 0.2f;
constexpr float POP_SECONDS = 0.1f;
}  // namespace

void UI_Sys_UnitMonitor::Init(uint32_t uiUnitID) {
  // The ID is taken over even when no such unit exists. Icon and ID text then stay as they were.
  m_uiUnitID = uiUnitID;
  _initUI();
}

void UI_Sys_UnitMonitor::OnShow() {
  UI_Base::OnShow();
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_CONSOLE, /*bUnload=*/false);
  PlayAnimation(AnimationName::UI_SHOW, 0);
  setGameSpeed(SLOW_SPEED);
  const LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  // With nothing selected, the window goes on with the ID it had, which is 0 before the first
  // Init.
  if (kSelector && kSelector->HaveSelectUnit()) Init(kSelector->GetAllSelectUnitIDs().front());
}

void UI_Sys_UnitMonitor::OnHide() {
  UI_Base::OnHide();
  setGameSpeed(1);
}

float UI_Sys_UnitMonitor::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    FadeIn(*m_kCanvasGroup, POP_SECONDS).delay(fDelay);
    UI_Helper::Tween_ScaleXAnim_Default(m_kUINode, /*bReverse=*/false, POP_SECONDS, fDelay);
    return POP_SECONDS;
  }
  if (eAnimationName == AnimationName::UI_HIDE) {
    // The window may only be hidden when the fade is over, or the fade would not be seen. The
    // callback is static, so it needs no pointer to this window.
    FadeOut(*m_kCanvasGroup, POP_SECONDS).delay(fDelay).whenDone(_hideUI);
    UI_Helper::Tween_ScaleXAnim_Default(m_kUINode, /*bReverse=*/true, POP_SECONDS, fDelay);
  }
  return 0;
}

// No motion ends while the emulator is paused.
void UI_Sys_UnitMonitor::OnBtn_Close() {
  // At speed 0 the fade would never reach its end, and the callback that hides the window would
  // never come. So the window is hidden directly, without a fade.
  if (gameSpeed() == 0) _hideUI();
  else PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Sys_UnitMonitor::_hideUI() { UI_Manager::Instance()->HideUISystem(UI_SYSTEM_UNITMONITOR, /*bUnload=*/false); }

void UI_Sys_UnitMonitor::_initUI() {
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(m_uiUnitID);
  if (!kUnit) return;
  m_kImage_UnitIcon->sprite = UI_Helper::GetVecTypeIcon(VT_UNIT, kUnit->m_iUnitTypeID);
  m_kText_UnitID->text = "ID: " + std::to_string(m_uiUnitID);
}

void UI_Sys_UnitMonitor::_refreshUI() {
  // A lookup by ID gives null for a unit that is gone, where a stored pointer would dangle.
  // Returning here leaves the labels untouched.
  const LC_Actor_Unit* kUnit = LC_ActorManager_Unit::Instance()->FindUnit(m_uiUnitID);
  if (!kUnit) return;
  m_kText_UnitFactionType->text = enumText(kUnit->FactionType());
  m_kText_UnitTagType->text = enumText(kUnit->TagType());
  m_kText_Attribute_MaxHP->text = UI_Text::OutOf(kUnit->HP(), kUnit->GetUnitAttribute(UAT_MAX_HP));

  // One row for each label that shows a plain attribute; a further one needs only its label and a
  // row here. Maximum HP is not among them, because it shares its label with the current HP.
  const std::pair<Label*, UnitAttributeType> kRows[] = {
    {m_kText_Attribute_Att_Physics_Melee, UAT_ATT_PHYSICS_MELEE},
    {m_kText_Attribute_Att_Physics_Range, UAT_ATT_PHYSICS_RANGE},
    {m_kText_Attribute_Att_Magic, UAT_ATT_MAGIC},
    {m_kText_Attribute_Def_Physics_Melee, UAT_DEF_PHYSICS_MELEE},
    {m_kText_Attribute_Def_Physics_Range, UAT_DEF_PHYSICS_RANGE},
    {m_kText_Attribute_Def_Magic, UAT_DEF_MAGIC},
    {m_kText_Attribute_MoveSpeed, UAT_MOVE_SPEED},
    {m_kText_Attribute_AttSpeed, UAT_ATT_SPEED},
    {m_kText_Attribute_ElementResist_ICE, UAT_ELEMENT_RESIST_ICE},
    {m_kText_Attribute_ElementResist_FIRE, UAT_ELEMENT_RESIST_FIRE},
    {m_kText_Attribute_ElementResist_THUNDER, UAT_ELEMENT_RESIST_THUNDER},
    {m_kText_Attribute_ElementResist_POSION, UAT_ELEMENT_RESIST_POISON}};
  for (const auto& [kText, eAttribute] : kRows) kText->text = std::to_string(kUnit->GetUnitAttribute(eAttribute));
}
