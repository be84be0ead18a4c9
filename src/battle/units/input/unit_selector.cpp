#include "battle/units/input/unit_selector.h"

#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/overlays/selection_visual.h"

PLATFORM_CLASS(LC_UnitSelector)
PLATFORM_CLASS(RD_SelectionVisual)

LC_UnitSelector* LC_UnitSelector::Instance() { return FindManager<LC_UnitSelector>("LC_UnitSelector"); }

// PENDING(orders): these wait for the actor.
void LC_UnitSelector::frame() {}
void LC_UnitSelector::AddSelectUnit(LC_Actor_Unit*) {}
void LC_UnitSelector::UpdateSelectionStatics() {}
void LC_UnitSelector::OnSpawnUnit(LC_Actor_Unit&) {}
void LC_UnitSelector::FocusSelectionCenter() {}
void LC_UnitSelector::CancelAimingAndHold() {}
void LC_UnitSelector::CancelExecuteHeroSkill() {}
void LC_UnitSelector::PlayAllUnitSelectAudio() {}
void RD_SelectionVisual::created() {}
void RD_SelectionVisual::frame() {}
