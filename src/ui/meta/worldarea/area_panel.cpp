#include "ui/meta/worldarea/area_panel.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/controls.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/confirm/fight_confirm.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/shell/main_menu.h"
#include "ui/framework/shell/talk.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/widgets/difficulty_stars.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/meta/worldarea/area_production.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_WorldAreaBase)
PLATFORM_CLASS(UI_Com_WorldArea_State)
PLATFORM_CLASS(UI_Com_WorldArea_Func)
PLATFORM_CLASS(UI_Page_WorldArea)

namespace {

constexpr float SECONDS_BETWEEN_LOOKS = 1;
constexpr Color ICON_ASLEEP{0.6f, 0.6f, 0.6f, 1}, BACK_ASLEEP{0.5f, 0.5f, 0.5f, 1};

auto OwnedArea(int iWorldAreaID) { return Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID); }

std::optional<AreaBuilding> BuildingOrLog(int iWorldAreaID) {
  const auto* kRow = Tables().m_kCSVWorldAreaConfig.NeedEntry(iWorldAreaID, "Can't Find WorldArea Config ");
  if (!kRow) return std::nullopt;
  return AreaBuilding::Parse(kRow->_kWorldAreaFunc);
}

void TalkBeforeFight(int iTalkID, int iWorldAreaID) {
  UI_Manager* kScreens = UI_Manager::Instance();
  kScreens->ShowUISystem(UI_SYSTEM_TALK);
  if (auto* kTalk = kScreens->GetUISystem<UI_Sys_Talk>(UI_SYSTEM_TALK))
    kTalk->Init(iTalkID, [iWorldAreaID](int) { UI_Sys_FightConfirm::Open(iWorldAreaID); });
}

}  // namespace

void UI_Page_WorldArea::SetData(int iWorldAreaID) {
  m_iWorldAreaID = iWorldAreaID;
  m_eWorldAreaFuncType = LC_Helper::WFT_NONE;
  const std::optional<AreaBuilding> kBuilding = BuildingOrLog(m_iWorldAreaID);
  if (!kBuilding) return;
  m_eWorldAreaFuncType = kBuilding->m_eFuncType;
  m_kCom_State->SetData(iWorldAreaID);
  m_kCom_AutoProduct->SetData(iWorldAreaID);
  m_kCom_Func->SetData(iWorldAreaID);
}

void UI_Page_WorldArea::UpdateWorldAreaStateType(LC_WorldArea::StateType eStateType, bool bForce) {
  UI_Helper::SetActive(m_kUINode, eStateType != LC_WorldArea::ST_LOCK);
  if (eStateType == LC_WorldArea::ST_LOCK) return;
  m_kCom_State->UpdateWorldAreaStateType(eStateType, bForce);
  m_kCom_AutoProduct->UpdateWorldAreaStateType(eStateType, bForce);
  m_kCom_Func->UpdateWorldAreaStateType(eStateType, bForce);

  const bool bOwned = eStateType != LC_WorldArea::ST_CANUNLOCK;
  UI_Helper::SetActive(m_kCom_State, eStateType != LC_WorldArea::ST_IDLE);
  UI_Helper::SetActive(m_kCom_AutoProduct, bOwned);
  UI_Helper::SetActive(m_kCom_Func, bOwned && m_eWorldAreaFuncType != LC_Helper::WFT_NONE);
}

// ---- The call to battle

void UI_Com_WorldArea_State::SetData(int iWorldAreaID) {
  UI_Com_WorldAreaBase::SetData(iWorldAreaID);
  UpdateWorldAreaStateType(LC_WorldArea::ST_NONE, /*bForce=*/true);
}

void UI_Com_WorldArea_State::UpdateWorldAreaStateType(LC_WorldArea::StateType eStateType, bool bForce) {
  if (!bForce && eStateType == m_eWorldAreaStateType) return;
  m_eWorldAreaStateType = eStateType;
  const bool bOpen = eStateType == LC_WorldArea::ST_CANUNLOCK, bRisen = eStateType == LC_WorldArea::ST_REBEL;
  UI_Helper::SetActive(m_kNode_StateCanUnlock, bOpen);
  UI_Helper::SetActive(m_kNode_StateRebel, bRisen);
  UI_Helper::SetActive(m_kNode_Difficult, bOpen || bRisen);
  if (bOpen) _showStoryDifficult();
  if (bRisen) _showRebelDifficult();
}

void UI_Com_WorldArea_State::_showStoryDifficult() {
  if (const auto* kRow = Tables().m_kCSVStoryDifficultConfig.GetEntryPtr(m_iWorldAreaID))
    m_kNode_Difficult->Show(kRow->_iDifficultLevel);
}

void UI_Com_WorldArea_State::_showRebelDifficult() {
  const auto kArea = OwnedArea(m_iWorldAreaID);
  if (!kArea) return GS_Debug::LogError("Can't find WorldAreaEntry ", m_iWorldAreaID);
  const int iDifficultID = kArea->m_iRebelDifficultConfigID;
  const auto* kRow = Tables().m_kCSVRebelDifficultConfig.NeedEntry(iDifficultID, "Can't find Rebel Difficult Config ");
  if (!kRow) return;
  m_kNode_Difficult->Show(kRow->_iDifficultLevel);
}

void UI_Com_WorldArea_State::OnBtn_Fight() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  const auto* kRow = Tables().m_kCSVWorldAreaConfig.NeedEntry(m_iWorldAreaID, "Can't Find Area Config ");
  if (!kRow) return;
  const auto kArea = OwnedArea(m_iWorldAreaID);
  if (kArea && !kArea->m_bIsRebel) return;
  if (!kArea && kRow->_iTalkIDBeforeStoryFight > 0) TalkBeforeFight(kRow->_iTalkIDBeforeStoryFight, m_iWorldAreaID);
  else UI_Sys_FightConfirm::Open(m_iWorldAreaID);
}

// ---- The building

void UI_Com_WorldArea_Func::SetData(int iWorldAreaID) {
  UI_Com_WorldAreaBase::SetData(iWorldAreaID);
  _initUI();
  _refreshUI();
}

void UI_Com_WorldArea_Func::_initUI() {
  m_eWorldAreaStateType = LC_WorldArea::ST_NONE;
  m_kTimer_Update.Init(SECONDS_BETWEEN_LOOKS);
  m_kBuilding = BuildingOrLog(m_iWorldAreaID).value_or(AreaBuilding{});
  UI_Helper::SetActive(m_kNode_UIRoot, m_kBuilding.m_eFuncType != LC_Helper::WFT_NONE);
  m_kImage_FuncIcon->sprite = UI_Helper::GetUISystemIcon(_looksLike());
  UI_Com_NewContentNotify::EntryList kNews;
  if (m_kBuilding.m_eFuncType == LC_Helper::WFT_MARKET) kNews.push_back({LC_Asset_Notify::NT_MARKET});
  m_kCom_Notify->SetData(std::move(kNews));
  m_kNativeGfx_FunSleep->stop();
}

void UI_Com_WorldArea_Func::frame() {
  if (m_kTimer_Update.IsExpire()) _refreshUI();
}

void UI_Com_WorldArea_Func::_refreshUI() {
  const auto kArea = OwnedArea(m_iWorldAreaID);
  if (!kArea) return;
  const bool bAsleep = kArea->m_bIsRebel;
  m_kImage_FuncIcon->color = bAsleep ? ICON_ASLEEP : Color{};
  m_kImage_Back->color = bAsleep ? BACK_ASLEEP : UT_ColorPlatte::Instance()->GetUISystemColor(_looksLike());
  m_kBtn_Select->pressable = !bAsleep;
  if (bAsleep) m_kNativeGfx_FunSleep->play();
  else m_kNativeGfx_FunSleep->stop();
}

void UI_Com_WorldArea_Func::OnBtn_Func() {
  UI_Manager* kScreens = UI_Manager::Instance();
  const auto* kMenu = kScreens->GetUISystem<UI_Sys_MainMenu>(UI_SYSTEM_MAINMENU);
  if (!kMenu || !kMenu->IsMaxmize()) return;
  if (const std::optional<UIType> eScreen = m_kBuilding.Screen()) kScreens->ShowUISystem(*eScreen);
}
