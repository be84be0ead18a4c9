#include "ui/battle/hud/pick_pack.h"

#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/description/class_registration.h"
#include "ui/battle/content_indices.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/widgets/content_cells.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_PickPack)

namespace {

constexpr float OFF_SCREEN = 1500, SLIDE_SECONDS = 0.5f, OVERSHOOT = 0.4f;

}  // namespace

void UI_Sys_PickPack::created() {
  m_kRows.Init(*m_kLoopScrollRect, *this, &UI_Sys_PickPack::OnAddNewScrollRectItem, 0.1f);
}

void UI_Sys_PickPack::OnShow() {
  UI_Base::OnShow();
  m_kWatch.Start(0.2f).Add(LC_SemaphoreManager::ST_MAPLOGIC_PICKCONTENT);
  _refreshUI();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_PickPack::_tidyUp() {
  m_kRows.Clear();
  EndMotionsAndFades(this);
  m_bIsPlayAnimation = false;
}

void UI_Sys_PickPack::_refreshUI() {
  const auto* kBattle = LC_MapLogic_FightBase::Shown();
  m_kPickContentList = kBattle ? kBattle->PickedReward() : ContentList();
  m_kRows.Refill(IndicesOf(m_kPickContentList));
}

void UI_Sys_PickPack::OnAddNewScrollRectItem(UI_Com_PickPack_Entry& kCell, int iItemIndex) {
  kCell.Init(m_kPickContentList[iItemIndex]);
}

MotionRef UI_Sys_PickPack::_slide(float fFrom, float fTo) {
  killMotions(*m_kUINode);
  m_kUINode->place = {fFrom, 0, 0};
  return placeAxisTo(*m_kUINode, Axis::X, fTo, SLIDE_SECONDS).whenStarted([this] { m_bIsPlayAnimation = true; });
}

float UI_Sys_PickPack::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (m_bIsPlayAnimation) return fDelay;
  if (eAnimationName == AnimationName::UI_SHOW) {
    FadeIn(*m_kCanvasGroup, SLIDE_SECONDS);
    _slide(OFF_SCREEN, 0).ease(Ease::OutBack, OVERSHOOT).whenDone([this] { m_bIsPlayAnimation = false; });
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    FadeOut(*m_kCanvasGroup, 2 * SLIDE_SECONDS);
    _slide(0, OFF_SCREEN).ease(Ease::InBack, OVERSHOOT).whenDone([] {
      UI_Manager::Instance()->HideUISystem(UI_SYSTEM_PICKPACK, false);
    });
  }
  return fDelay;
}

void UI_Sys_PickPack::OnBtn_Close() { PlayAnimation(AnimationName::UI_HIDE, 0); }
