#include "ui/framework/widgets/tooltip.h"

#include "core/pools/prefab_pool_manager.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/world/world_manager.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/render_helper.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/widgets/long_press_func.h"

#include <array>

using namespace platform;

PLATFORM_CLASS(UI_Com_TooltipBase)
PLATFORM_CLASS(UI_Com_Tooltip_Item)
PLATFORM_CLASS(UI_Com_Tooltip_Cash)

namespace {

constexpr float FADE_SECONDS = 0.3f, POP_SECONDS = 0.2f;
constexpr float SCREEN_MARGIN = 100;  // a bubble that would come nearer to the edge turns round

// By AnchorType.
constexpr std::array<Vec2, 5> TAILS = {{{0, 0}, {0, 0}, {1, 0}, {0, 1}, {1, 1}}};

// Long descriptions wrap, short ones leave the bubble a decent width.
void FitDescript(const Label& kText) {
  kText.object().find<SizeHint>()->preferred.x = clamp(kText.preferredWidth(), 150, 250);
}

}  // namespace

// ---- Opening

SceneObject* TakeToolTip(std::string_view kResName) {
  SceneObject* kRoot = LC_WorldManager::Instance()->m_kUINode;
  SceneObject* kObject = UT_PrefabPoolManager::Instance()->Alloc(PT_UI, kResName, kRoot, true);
  if (kObject) RD_Helper::ResetTransformLocal(*kObject);
  return kObject;
}

void ReturnToolTip(SceneObject& kObject) { UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &kObject); }

void CloseToolTips() {
  for (auto* kToolTip : LC_WorldManager::Instance()->m_kUINode->findBelow<UI_Com_TooltipBase>())
    kToolTip->PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Helper::ShowToolTip_Item(Vec3 kPosition, int iItemTypeID, std::function<void()> kHideCallback) {
  OpenToolTip<UI_Com_Tooltip_Item>("UI_Com_Tooltip_Item", kPosition, iItemTypeID, std::move(kHideCallback));
}

void UI_Helper::ShowToolTip_Cash(Vec3 kPosition, int iCashType) {
  OpenToolTip<UI_Com_Tooltip_Cash>("UI_Com_Tooltip_Cash", kPosition, iCashType);
}

void InspectContent(const SceneObject& kIcon, int iVecMainType, int iVecSubType, std::function<void()> kWhenOver) {
  if (iVecMainType != VT_ITEM && iVecMainType != VT_CASH) return;
  const Vec3 kPoint = kIcon.worldPosition();
  UI_Com_LongPressFunc* kRing = UI_Helper::ShowLongPressTip({kPoint.x, kPoint.y});
  if (!kRing) return;
  const auto Open = [=](bool bHeldLongEnough) {
    if (bHeldLongEnough && iVecMainType == VT_CASH) UI_Helper::ShowToolTip_Cash(kPoint, iVecSubType);
    else if (bHeldLongEnough) UI_Helper::ShowToolTip_Item(kPoint, iVecSubType, kWhenOver);
    else if (kWhenOver) kWhenOver();
  };
  kRing->Init(1, Open, UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", "icon_inspect"));
}

void SetBubbleTail(Picture& kBubble, Vec2 kCorner) {
  rectOf(kBubble.object())->pivot = kCorner;
  const std::string kHeight = kCorner.y > 0 ? "top" : "bottom", kSide = kCorner.x > 0 ? "right" : "left";
  kBubble.sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", "bubble_big_" + kHeight + kSide + "_1");
}

// ---- What all share

void UI_Com_TooltipBase::created() {
  const SceneObject& kBubble = m_kRectTransform_TooltipRoot->object();
  m_kCanvasGroup = object().find<FadeGroup>();
  m_kImage_TooltipRoot = kBubble.find<Picture>();
  m_kCom_TooltipBackFitter = kBubble.find<UI_FitterByOther>();
}

void UI_Com_TooltipBase::Init(Vec3 kPosition) {
  m_kRectTransform_UINode->place = {kPosition.x, kPosition.y, m_kRectTransform_UINode->place.z};
  _setBubbleAnchor(AT_NONE);
}

void UI_Com_TooltipBase::_setBubbleAnchor(AnchorType eAnchorType) {
  if (eAnchorType == m_eAnchorType) return;
  m_eAnchorType = eAnchorType;
  SetBubbleTail(*m_kImage_TooltipRoot, TAILS[static_cast<size_t>(eAnchorType)]);
}

UI_Com_TooltipBase::AnchorType UI_Com_TooltipBase::_computeTooltipAnchor() const {
  const Vec2 kSize = m_kRectTransform_TooltipRoot->size();
  const Vec3 kPoint = m_kRectTransform_UINode->place;
  const bool bToTheLeft = kPoint.x + kSize.x >= interfaceSize.x - SCREEN_MARGIN;
  const bool bBelow = kPoint.y + kSize.y > interfaceSize.y - SCREEN_MARGIN;
  if (bBelow) return bToTheLeft ? AT_TOP_RIGHT : AT_TOP_LEFT;
  return bToTheLeft ? AT_BOTTOM_RIGHT : AT_BOTTOM_LEFT;
}

void UI_Com_TooltipBase::frame() {
  m_kCom_TooltipBackFitter->Fitter();
  _setBubbleAnchor(_computeTooltipAnchor());
}

void UI_Com_TooltipBase::OnShow() {
  UI_Base::OnShow();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_TooltipBase::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    m_bIsPlayAnimation = true;
    FadeIn(*m_kCanvasGroup, FADE_SECONDS);
    UI_Helper::Tween_ScaleYAnim_Default(m_kRectTransform_TooltipRoot, false, POP_SECONDS, fDelay).whenDone([this] {
      m_bIsPlayAnimation = false;
    });
  } else if (eAnimationName == AnimationName::UI_HIDE) {
    m_bIsPlayAnimation = true;
    UI_Helper::Tween_ScaleYAnim_Default(m_kRectTransform_TooltipRoot, true, POP_SECONDS, fDelay);
    FadeOut(*m_kCanvasGroup, FADE_SECONDS).whenDone([this] {
      m_bIsPlayAnimation = false;
      _hideUI();
    });
  }
  return fDelay;
}

void UI_Com_TooltipBase::OnBtn_Mask() {
  if (!m_bIsPlayAnimation) PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Com_TooltipBase::_hideUI() { ReturnToolTip(object()); }

// ---- Items

void UI_Com_Tooltip_Item::Init(Vec3 kPosition, int iItemTypeID, std::function<void()> kHideCallback) {
  UI_Com_TooltipBase::Init(kPosition);
  m_kHideCallback = std::move(kHideCallback);
  const auto* kItem = Tables().m_kCSVItemConfig.GetEntryPtr(iItemTypeID);
  if (!kItem) {
    m_kText_ItemName->text = "not find item csv entry " + toText(iItemTypeID);
    return;
  }
  m_kImage_ItemIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("ItemIcon", kItem->_kIconPath);
  m_kImage_ItemBack->color = UT_ColorPlatte::Instance()->GetRaceColor(kItem->_iRaceType);
  m_kText_ItemName->text = kItem->_kName;
  m_kText_ItemDescript->text = kItem->_kDescript;
}

void UI_Com_Tooltip_Item::frame() {
  FitDescript(*m_kText_ItemDescript);
  UI_Com_TooltipBase::frame();
}

void UI_Com_Tooltip_Item::_hideUI() {
  UI_Com_TooltipBase::_hideUI();
  if (const auto kHideCallback = std::exchange(m_kHideCallback, nullptr)) kHideCallback();
}

// ---- Cash

void UI_Com_Tooltip_Cash::Init(Vec3 kPosition, int iCashType) {
  UI_Com_TooltipBase::Init(kPosition);
  const auto* kCash = Tables().m_kCSVCashConfig.GetEntryPtr(iCashType);
  if (!kCash) {
    m_kText_CashName->text = "not find cash config " + toText(iCashType);
    return;
  }
  m_kImage_CashIcon->sprite = UI_Helper::GetCashIcon(iCashType);
  m_kImage_CashBack->color = UT_ColorPlatte::Instance()->GetCashColor(iCashType);
  m_kText_CashName->text = kCash->_kName;
  m_kText_CashCount->text = toText(Player().m_kAsset_Cash.GetCash(iCashType));
  m_kText_CashDescript->text = kCash->_kDescript;
}

void UI_Com_Tooltip_Cash::frame() {
  FitDescript(*m_kText_CashDescript);
  UI_Com_TooltipBase::frame();
}
