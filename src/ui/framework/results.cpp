/*
 * Lets gains fly to the shell screen that keeps them, and runs a result as a chain of timed steps.
 */
#include "ui/framework/results.h"

#include "core/shared/protocol_enums.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/top_bar.h"
#include "ui/framework/ui_manager.h"

namespace {

template<class Screen> void FlyTo(UIType eScreen, const ContentVector& kContent, UI_Node kFrom) {
  if (auto* kScreen = LoadedScreen<Screen>(eScreen))
    kScreen->PlayGatherResourceEffect(kContent, kFrom->worldPosition());
}

}  // namespace

void FlyContent(const ContentVector& kContent, UI_Node kFrom) {
  if (KindOf(kContent) == VT_ITEM) FlyTo<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU, kContent, kFrom);
  if (KindOf(kContent) == VT_CASH) FlyTo<UI_Sys_TopBar>(UI_SYSTEM_TOPBAR, kContent, kFrom);
}

void UI_TimedResult::Play(float fDelay, float fLength, std::function<void()> kBegin, std::function<void()> kEnd) {
  // What is left of the former result goes first, its kEnd included. With a delay of 1 and a
  // length of 2, kBegin runs after 1 second and kEnd after 3.
  Cancel();
  m_kSteps.wait(fDelay).call(std::move(kBegin)).wait(fLength).call(std::move(kEnd));
}
