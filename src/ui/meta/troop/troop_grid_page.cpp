/*
 * Rebuilds the troop's grid from the player's troop record: each type found there gets one pooled
 * slot, laid so that its anchor tile covers its anchor cell. Show prepares the drop area before
 * the first refresh, since the slots take their positions from it. The refresh also settles
 * whether recruiting is possible, and the button's handler relies on that stored answer.
 */
#include "ui/meta/troop/troop_grid_page.h"

#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/troop/recruit_confirm.h"
#include "ui/meta/troop/troop_placing.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_Page_Troop_TroopGrid)

namespace {

constexpr UI_CellPop PAGE_ENTRANCE{PopKind::Upright, 0.7f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
constexpr UI_CellPop POP{PopKind::Upright, 0.5f};

}  // namespace

void UI_Page_Troop_TroopGrid::Show() {
  m_kCom_ValidDropArea->Init();
  m_kWatch.Start(0.1f).Add(LC_SemaphoreManager::ST_ASSET_TROOP_CONTENT);
  m_kNativeGfx_RecruitAll->stop();
  _refreshUI();
}

void UI_Page_Troop_TroopGrid::Hide() { m_kComs_TroopSlotList.Clear(); }

void UI_Page_Troop_TroopGrid::_refreshUI() {
  const LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  m_kComs_TroopSlotList.Clear();

  // Walking column by column meets each type first at its anchor.
  std::vector<int> kTypes;
  // A type on cells (1,0) and (0,1) is met at (0,1), the same tile that the slot takes as its
  // anchor; going row by row would give (1,0) and shift the shape.
  for (int iX = 0; iX < LC_Helper::UNIT_TROOP_GRID_SIZE_X; ++iX)
    for (int iY = 0; iY < LC_Helper::UNIT_TROOP_GRID_SIZE_Y; ++iY) {
      const int iUnitTypeID = kTroop.GetGridData(iX, iY);
      if (iUnitTypeID < 1 || std::ranges::count(kTypes, iUnitTypeID)) continue;
      kTypes.push_back(iUnitTypeID);
      _addSlot(iUnitTypeID, {iX, iY});
    }

  m_kLabel_TroopCount->text = UI_Text::OutOf(kTroop.GetTroopCount(), GD_UNIT_TROOP_MAX_COUNT);
  UI_Helper::SetActive(m_kNode_Empty, kTypes.empty());
  UI_Helper::SetActive(m_kNode_HowToChange, !kTypes.empty());
  m_bCanRecruitAll = LC_Helper::GetCanRecruitUnitInTroop(kTypes);
  m_kBtn_RecruitAll->SetButtonEnable(m_bCanRecruitAll);
}

void UI_Page_Troop_TroopGrid::_addSlot(int iUnitTypeID, LC_Asset_Troop::Cell kAnchor) {
  auto* kSlot = m_kComs_TroopSlotList.Take("UI_Com_Troop_TroopSlot", m_kNode_TroopSlotGrid, "UICom Have Error Script");
  if (!kSlot) return;
  // Must come before the placing, as it lays out the shape and so finds the anchor's offset. With
  // the cell at x 120 and the anchor 30 into the slot, the slot goes to 90.
  kSlot->SetData(iUnitTypeID, *m_kDraggingNode);
  const Vec3 kCellPos = m_kCom_ValidDropArea->ComputeGridSlotPos(kAnchor.x, kAnchor.y);
  kSlot->object().setPosition(kCellPos - kSlot->GetStartCornerAnchorPos());
}

void UI_Page_Troop_TroopGrid::OnBtn_RecruitAll() {
  if (!m_bCanRecruitAll)
    return LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_ERROR, "Can not recruit unit.");
  // Holds its own reference to the emitter instead of the page, and tests it, because the answer
  // may come after the page is gone.
  OpenRecruitConfirm(0, [kSparks = m_kNativeGfx_RecruitAll] {
    if (kSparks) kSparks->play();
  });
}

float UI_Page_Troop_TroopGrid::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    PAGE_ENTRANCE.Show(this, fDelay);
    POP.Show(m_kBtn_RecruitAll, fDelay + 0.5f);
    return PAGE_ENTRANCE.m_fLength;
  }
  if (eAnimationName != AnimationName::UI_HIDE) return 0;
  POP.Hide(m_kBtn_RecruitAll, fDelay);
  // The slots are given up only when the page has finished its exit, so they stay visible on it
  // until then.
  POP.Hide(this, fDelay + 0.2f).whenDone([this] { Hide(); });
  return POP.m_fLength;
}
