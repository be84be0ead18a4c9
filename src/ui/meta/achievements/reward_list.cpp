/*
 * Plays a reward pop-up from the moment its contents arrive until it hides itself. SetData stores
 * the contents, refills the scroll list with their places and starts the entrance; closing fades
 * the sheet and then asks the manager to hide the screen. One flag, m_bIsPlayAnimation, makes
 * PlayAnimation refuse requests while either motion runs.
 */
#include "ui/meta/achievements/reward_list.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/ui_manager.h"

#include <numeric>

using namespace platform;

PLATFORM_CLASS(UI_Sys_RewardList)

namespace {

constexpr float CELL_STEP = 0.05f, SHEET_COMES_AT = 1, FADE_SECONDS = 0.5f;
constexpr UI_CellPop SHEET_POP{PopKind::Whole, 0.3f};
constexpr int MOST_SOUNDS = 3;

}  // namespace

void UI_Sys_RewardList::created() {
  m_kList.Init(*m_kRewardLoopScrollRect, *this, &UI_Sys_RewardList::OnAddNewScrollRectItem, CELL_STEP);
}

void UI_Sys_RewardList::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(this);
  m_kNativeGfx_Reward->stop();
}

void UI_Sys_RewardList::SetData(ContentList kContentList) {
  m_kRewardContentList = std::move(kContentList);
  std::vector<int> kPlaces(m_kRewardContentList.size());
  // The list works with numbers, so three rewards become the places 0, 1 and 2, which later index
  // the stored contents. An empty list gives no places.
  std::iota(kPlaces.begin(), kPlaces.end(), 0);
  m_kList.Refill(std::move(kPlaces));
  // The closing fade holds the flag up, and without this reset PlayAnimation would return 0 and
  // the new rewards would fade away unseen. During a running entrance the flag stays, so the
  // contents change but sound and sparks do not start again.
  if (m_kClosing.running()) m_bIsPlayAnimation = false;  // the entrance ends that fade
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_RewardList::OnAddNewScrollRectItem(UI_Com_RewardEntry& kCell, int iItemIndex) {
  kCell.SetData(m_kRewardContentList[iItemIndex]);
  kCell.object().name = "UI_Com_RewardList_RewardEntry|" + std::to_string(iItemIndex);
}

float UI_Sys_RewardList::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (m_bIsPlayAnimation) return 0;
  if (eAnimationName == AnimationName::UI_SHOW) return _open(fDelay);
  if (eAnimationName == AnimationName::UI_HIDE) _close();
  return 0;
}

float UI_Sys_RewardList::_open(float fDelay) {
  m_bIsPlayAnimation = true;
  PlayEffectSound("UE_Reward", MOST_SOUNDS);
  m_kNativeGfx_Reward->play();
  FadeIn(*m_kCanvasGroup, FADE_SECONDS).delay(fDelay + SHEET_COMES_AT).whenDone([this] { m_bIsPlayAnimation = false; });
  SHEET_POP.Show(m_kUINode, fDelay + SHEET_COMES_AT);
  // Gives 1 + 0.3 = 1.3 seconds, without fDelay. The fade takes until 1.5, and the flag drops only
  // then.
  return SHEET_COMES_AT + SHEET_POP.m_fLength;
}

void UI_Sys_RewardList::_close() {
  m_bIsPlayAnimation = true;
  m_kClosing = FadeOut(*m_kCanvasGroup, FADE_SECONDS);
  m_kClosing.whenDone([] { UI_Manager::Instance()->HideUISystem(UI_SYSTEM_REWARDLIST, false); });
}

void UI_Sys_RewardList::_tidyUp() {
  EndMotionsAndFades(this);
  // Lowered by hand, since a flag left up would block the next entrance.
  m_bIsPlayAnimation = false;
  m_kList.Clear();
}
