/*
 * Takes cells from the UI manager and hands them back, clearing what an earlier use may have left:
 * place and fade on the way out, motions and animation on the way in.
 */
#include "ui/framework/pooled_cells.h"

#include "core/debug/debug.h"
#include "platform/widgets/canvas.h"
#include "presentation/render_helper.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

UI_Base* TakePooledCell(std::string_view kTemplate, UI_Node kParent) {
  UI_Base* kCell = UI_Manager::Instance()->LoadUIComponent(kTemplate);
  if (!kCell) return nullptr;
  SceneObject& kObject = kCell->object();
  kObject.placeUnder(kParent.Get());
  RD_Helper::ResetTransformLocal(kObject);
  if (FadeGroup* kGroup = kObject.find<FadeGroup>()) kGroup->alpha = 1;
  return kCell;
}

void ReturnPooledCell(UI_Base* kCell) {
  if (!kCell) return;
  // Before the cell goes back, or a late motion could still change it under its next owner.
  EndMotionsAndFades(kCell);
  kCell->ForgetAnimation();
  UI_Manager::Instance()->UnLoadUIComponent(kCell);
}

void RefusePooledCell(UI_Base& kCell, const char* kFault) {
  GS_Debug::LogError(kFault);
  ReturnPooledCell(&kCell);
}
