/*
 * Lists the wounded by type and offers a cure for the chosen one. A poll every 0.2 s drives the
 * screen: a change in the record refills the list and the price, and otherwise the price alone is
 * redrawn, as the coins are not part of that watch. The price belongs to the list's chosen type,
 * so refilling and selecting both end in _refreshPrice.
 */
#include "ui/meta/troop/respawn_screen.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/value_texts.h"
#include "ui/framework/widgets/press_logic.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Respawn_UnitEntry)
PLATFORM_CLASS(UI_Sys_Respawn)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.1f, TURN_SECONDS = 20;
constexpr Color PAYABLE{}, TOO_DEAR{1, 0, 0, 1}, NO_PRICE{0.5f, 0.5f, 0.5f, 1};

const LC_Asset_Respawn& Wounded() { return Player().m_kAsset_Respawn; }

uint64_t CurePrice(int iUnitTypeID) {
  // A type with no wounded costs 0, which _refreshPrice takes as having no price.
  if (!Wounded().GetDataEntry(iUnitTypeID)) return 0;
  return LC_Helper::GetRecruitUnitCost_UseCoin(iUnitTypeID, 1, LC_Helper::RECRUIT_COIN_RATE_IN_CURE);
}

}  // namespace

// ---- A cell

void UI_Com_Respawn_UnitEntry::SetData(UI_Sys_Respawn& kUISys, int iUnitTypeID) {
  m_kUISys = kUISys;
  _showUnit(iUnitTypeID, LC_SemaphoreManager::ST_ASSET_RESPAWN_ENTRY);
}

int64_t UI_Com_Respawn_UnitEntry::_count() const {
  const auto* kEntry = Wounded().GetDataEntry(m_iUnitTypeID);
  return kEntry ? kEntry->m_iUnitCount : 0;
}

void UI_Com_Respawn_UnitEntry::OnBtn_Select() {
  single<SpendingPause>().End();
  if (m_kUISys) m_kUISys->OnSelect_UnitEntry(m_iUnitTypeID);
}

// ---- The screen

void UI_Sys_Respawn::created() {
  m_kList.Init(*m_kUnitLoopScrollRect, *this, &UI_Sys_Respawn::OnAddNewScrollRectItem, CELL_STEP);
}

void UI_Sys_Respawn::_initUI() {
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_RESPAWN_CONTENT);
  m_kAvatar->CreateVisibleData(LC_Helper::FT_FRIEND_LOCAL);
  _fillList();
}

void UI_Sys_Respawn::_clearUI() {
  // The endless turn is stopped before the model it moves is destroyed.
  m_kTurning.kill();
  m_kAvatar->DestoryVisibleData();
  m_kList.Clear();
}

void UI_Sys_Respawn::frame() {
  // Tried each frame until there is a model. From then on the looping motion keeps running, and
  // this is skipped.
  if (!m_kTurning.running()) _turnModel();
  if (!m_kWatch.IsDue()) return;
  if (m_kWatch.TakeChanges()) _fillList();
  else _refreshPrice();
}

// The model arrives some frames after it was asked for.
void UI_Sys_Respawn::_turnModel() {
  const UI_RDAnimator* kModel = m_kAvatar->m_kUIModel;
  // One full turn takes 20 s. The even speed hides the seam where the loop starts over.
  if (kModel) m_kTurning = turnTo(kModel->object(), {0, 360, 0}, TURN_SECONDS).ease(Ease::Linear).loop(Loop::Restart);
}

void UI_Sys_Respawn::_fillList() {
  // The list goes first because it may settle on another type, and the price has to follow that
  // one.
  m_kList.Update(Wounded().GetAllUnitTypeIDList());
  _refreshPrice();
}

void UI_Sys_Respawn::OnSelect_UnitEntry(int iUnitTypeID) {
  m_kList.Choose(iUnitTypeID);
  _refreshPrice();
}

void UI_Sys_Respawn::_refreshPrice() {
  const uint64_t ulPrice = CurePrice(m_kList.Chosen());
  // Exactly enough is enough: with 50 coins a price of 50 can be paid, while 51 turns red and
  // locks the button.
  const bool bTooDear = Player().m_kAsset_Cash.GetCash(CT_COIN) < ulPrice;
  m_kText_RespawnCount->text = UI_Text::OutOf(Wounded().GetCurrentUnitCount(), LC_Asset_Respawn::MOST_WOUNDED);
  m_kText_CoinCost->text = std::to_string(ulPrice);
  // The price of 0 is tested first. It is never above the coins, so it would otherwise be coloured
  // as payable.
  m_kText_CoinCost->color = ulPrice == 0 ? NO_PRICE : bTooDear ? TOO_DEAR : PAYABLE;
  m_kBtn_Cure->pressable = ulPrice > 0 && !bTooDear;
}

void UI_Sys_Respawn::OnBtn_Cure() {
  if (m_kList.Chosen() > 0) LC_LogicCommand::Command_RecruitOnUnit_InCure(m_kList.Chosen());
}
