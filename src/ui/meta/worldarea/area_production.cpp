#include "ui/meta/worldarea/area_production.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/emitter.h"
#include "platform/picture/camera.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/rewards.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/value_texts.h"
#include "ui/framework/widgets/content_cells.h"
#include "ui/framework/widgets/ring_picker.h"

#include <cstdio>

using namespace platform;

PLATFORM_CLASS(UI_Com_WorldArea_AutoProduct_ContentSelector_Entry)
PLATFORM_CLASS(UI_Com_WorldArea_AutoProduct_ContentSelector)
PLATFORM_CLASS(UI_Com_WorldArea_AutoProduct)

namespace {

constexpr float SECONDS_BETWEEN_LOOKS = 0.2f, POP_SECONDS = 0.5f;
constexpr float HOURS_OF_DAY = 24;
constexpr Vec3 POP_FROM{0.6f, 0, 0.6f};
constexpr Color ICON_EMPTY{0.6f, 0.6f, 0.6f, 1};  // a cash icon is a round plate: in black nothing would tell which
constexpr Color BACK_EMPTY{0.5f, 0.5f, 0.5f, 1};

auto OwnedArea(int iWorldAreaID) { return Player().m_kAsset_WorldArea.GetAreaEntry(iWorldAreaID); }
auto RowOf(int iWorldAreaID) { return Tables().m_kCSVWorldAreaConfig.GetEntryPtr(iWorldAreaID); }

}  // namespace

// ---- The badge

void UI_Com_WorldArea_AutoProduct::SetData(int iWorldAreaID) {
  UI_Com_WorldAreaBase::SetData(iWorldAreaID);
  m_eWorldAreaStateType = LC_WorldArea::ST_NONE;
  m_kWatch.Stop();
  const auto* kRow = RowOf(iWorldAreaID);
  if (!kRow) return GS_Debug::LogError("Can't Find WorldArea Config ", iWorldAreaID);
  m_iAutoProduct_TimeLimit = kRow->_iAutoProduct_TimeLimit;
  m_kWatch.Start(SECONDS_BETWEEN_LOOKS).Add(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, iWorldAreaID);
  _refreshUI();
}

void UI_Com_WorldArea_AutoProduct::frame() {
  if (m_kWatch.TakeChanges()) _refreshUI();
  if (!m_kWatch.IsDue()) return;
  const bool bOwned = m_eWorldAreaStateType == LC_WorldArea::ST_IDLE || m_eWorldAreaStateType == LC_WorldArea::ST_REBEL;
  UI_Helper::SetActive(m_kUINode_Root, bOwned);
  if (bOwned) _updateAutoProductState();
}

void UI_Com_WorldArea_AutoProduct::_refreshUI() {
  const auto kArea = OwnedArea(m_iWorldAreaID);
  const auto* kRow = RowOf(m_iWorldAreaID);
  const ContentList kContents =
    kArea && kRow ? LC_Helper::ParseOptionalContents(kRow->_kAutoProduct_ContentList) : ContentList{};
  m_kCom_ContentSelector->Init(m_iWorldAreaID, kContents);
  m_kAutoProduct_Content = nullptr;
  if (kContents.empty()) return UI_Helper::SetActive(m_kUINode3D, false);

  int& iContentIndex = kArea->m_iAutoProductContentIndex;
  if (iContentIndex < 0 || iContentIndex >= static_cast<int>(kContents.size())) {
    iContentIndex = 0;
    LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_ASSET_WORLDAREA_ENTRY, m_iWorldAreaID);
  }
  m_kAutoProduct_Content = kContents[iContentIndex];
  m_kImage_AutoProductIcon->sprite = UI_Helper::GetVecTypeIcon(m_kAutoProduct_Content);
  _updateAutoProductState();
}

void UI_Com_WorldArea_AutoProduct::_updateAutoProductState() {
  if (!m_kAutoProduct_Content) return;
  const auto kArea = OwnedArea(m_iWorldAreaID);
  if (!kArea) return GS_Debug::LogError("Can't Find WorldArea Entry ", m_iWorldAreaID);
  if (!m_kUINode3D->object().on()) {
    UI_Helper::SetActive(m_kUINode3D, true);
    PlayAnimation(AnimationName::UI_SHOW, 0);
  }

  const int iAmount = LC_Helper::ComputeAutoProductCount(m_iWorldAreaID, m_kAutoProduct_Content);
  m_kText_Count->text = std::to_string(iAmount);
  m_kImage_AutoProductCDFill->fill = FillOf(kArea->m_iAutoProductHour, m_iAutoProduct_TimeLimit);
  m_kImage_AutoProductIcon->color = iAmount < 1 ? ICON_EMPTY : Color{};
  UI_Helper::SetImagesColor(
    m_kImages_AutoProductBackGround,
    iAmount < 1 ? BACK_EMPTY : UT_ColorPlatte::Instance()->GetVecTypeColor(m_kAutoProduct_Content));

  const bool bFull = m_iAutoProduct_TimeLimit > 0 && kArea->m_iAutoProductHour >= m_iAutoProduct_TimeLimit;
  if (bFull) LC_Helper::PushNotify(LC_Asset_Notify::NT_AUTOPRODUCT_FULL, m_iWorldAreaID);
  if (bFull || kArea->m_bIsRebel) m_kNativeGfx_Sleep->play();
  else m_kNativeGfx_Sleep->stop();
}

bool UI_Com_WorldArea_AutoProduct::HasProducts() const {
  const auto kArea = OwnedArea(m_iWorldAreaID);
  return kArea && !kArea->m_bIsRebel && LC_Helper::ComputeAutoProductCount(m_iWorldAreaID, m_kAutoProduct_Content) > 0;
}

float UI_Com_WorldArea_AutoProduct::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  killMotions(*m_kUINode3D);
  m_kUINode3D->object().setScale(POP_FROM);
  scaleTo(*m_kUINode3D, 1, POP_SECONDS).ease(Ease::OutBack);
  return 0;
}

void UI_Com_WorldArea_AutoProduct::PlayGatherResourceEffect(const ContentVector& kContent, Vec3 kPosition) {
  UI_Com_AddResourceTip::Show(kContent, kPosition);
}

void UI_Com_WorldArea_AutoProduct::OnBtn_AutoProduct() {
  LC_LogicCommand::Command_RecvWorldAreaAutoProduct(m_iWorldAreaID);
  PlayEffectSound("UE_Sold");
}

void UI_Com_WorldArea_AutoProduct::OnBtn_SelectContent() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_1);
  const Camera* kCamera = mainCamera();
  if (!kCamera) return;
  const Vec3 kScreenPoint = kCamera->toScreen(m_kRectTransform_SelectorCenter->object().worldPosition());

  // At the edge of the screen and below the top bar the ring moves inwards, or some products could not be picked.
  constexpr float fTopBar = 64;
  const Vec2 kMargin = rectOf(*m_kCom_ContentSelector->m_kRing->m_kImage_BackGround)->size() * 0.5f;
  m_kUINode2D->place = {clamp(kScreenPoint.x, kMargin.x, interfaceSize.x - kMargin.x),
                        clamp(kScreenPoint.y, kMargin.y, interfaceSize.y - fTopBar - kMargin.y), 0};
  m_kCom_ContentSelector->PlayAnimation(AnimationName::UI_SHOW, 0);
}

// ---- The ring

void UI_Com_WorldArea_AutoProduct_ContentSelector::Init(int iWorldAreaID, const ContentList& kContentList) {
  m_iWorldAreaID = iWorldAreaID;
  m_kRing->Shut();
  const auto* kRow = RowOf(iWorldAreaID);
  if (!kRow) return GS_Debug::LogError("Can't find world area config ", iWorldAreaID);
  for (size_t i = 0; i < m_kCanSelectEntries.size(); ++i) {
    UI_Helper::SetActive(m_kCanSelectEntries[i], i < kContentList.size());
    if (i >= kContentList.size()) continue;
    const float fPrice = LC_Helper::GetVecTypePrice(KindOf(kContentList[i]), TypeOf(kContentList[i]));
    const float fPerDay = fPrice > 0 ? kRow->_fAutoProductPrice * HOURS_OF_DAY / fPrice : 0;
    m_kCanSelectEntries[i]->SetData(kContentList[i], static_cast<int>(i), fPerDay,
                                    [this](int iContentIndex) { _select(iContentIndex); });
  }
}

void UI_Com_WorldArea_AutoProduct_ContentSelector::_select(int iContentIndex) {
  LC_LogicCommand::Command_SelectWorldAreaAutoProductContent(m_iWorldAreaID, iContentIndex);
  PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Com_WorldArea_AutoProduct_ContentSelector::OnBtn_Mask() {
  if (m_kRing->IsOpen()) PlayAnimation(AnimationName::UI_HIDE, 0);
}

float UI_Com_WorldArea_AutoProduct_ContentSelector::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) m_kRing->Open();
  if (eAnimationName == AnimationName::UI_HIDE) m_kRing->Close();
  return 0;
}

void UI_Com_WorldArea_AutoProduct_ContentSelector_Entry::SetData(const ContentVector& kContent, int iContentIndex,
                                                                 float fProductCountPerDay, OnSelectEntry kDeleage) {
  m_iContentIndex = iContentIndex;
  m_kDelegate_SelectEntry = std::move(kDeleage);
  char kPerDay[64];
  std::snprintf(kPerDay, sizeof kPerDay, "%.1f/day", fProductCountPerDay);
  m_kProductCountPerDay->text = kPerDay;
  m_kImage_ContentIcon->sprite = UI_Helper::GetVecTypeIcon(kContent);
  m_kImage_ContentBackGround->color = UT_ColorPlatte::Instance()->GetVecTypeColor(kContent);
}

void UI_Com_WorldArea_AutoProduct_ContentSelector_Entry::OnBtn_SelectEntry() {
  if (m_kDelegate_SelectEntry) m_kDelegate_SelectEntry(m_iContentIndex);
}
