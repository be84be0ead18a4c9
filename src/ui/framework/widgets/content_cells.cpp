/*
 * Fills small cells from a content vector, whose kind decides the icon, the backs and where the
 * owned amount is looked up. The loot row and the battlefield drop hand their content to a reward
 * entry, which does the drawing. The cost cell also remembers the last content and owned amount,
 * to show the difference at the next call. The collected tip is taken from the pool, animates
 * itself and goes back when its rise ends.
 */
#include "ui/framework/widgets/content_cells.h"

#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/framework/widgets/change_label.h"
#include "ui/framework/widgets/tooltip.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_RewardEntry)
PLATFORM_CLASS(UI_Com_PickPack_Entry)
PLATFORM_CLASS(UI_Com_DropContent)
PLATFORM_CLASS(UI_Com_ResourceCost)
PLATFORM_CLASS(UI_Com_AddResourceTip)

namespace {

// Only items and cash are looked up. Any other kind counts as 0, so a cost of it above 0 is
// written in red.
uint64_t OwnedCount(const ContentVector& kContent) {
  if (KindOf(kContent) == VT_ITEM)
    return static_cast<uint64_t>(Player().m_kAsset_ItemPack.GetItemCount(TypeOf(kContent)));
  if (KindOf(kContent) == VT_CASH) return Player().m_kAsset_Cash.GetCash(TypeOf(kContent));
  return 0;
}

}  // namespace

// ---- Rewards

void UI_Com_RewardEntry::SetData(const ContentVector& kContent) {
  const int iKind = KindOf(kContent), iTypeID = TypeOf(kContent);
  // A count of 1 is hidden unless the cell is set to show it; 2 and more are shown in any case.
  UI_Helper::SetActive(m_kNode_Count, m_bAlwaysShowCount || CountOf(kContent) > 1);
  m_kText_Count->text = toText(CountOf(kContent));
  UI_Helper::SetSprite(*m_kImage_Icon, UI_Helper::GetVecTypeIcon(kContent));

  // Cash is drawn without backs and needs no formula row. They are hidden here because the cell
  // may have shown a unit or item before.
  if (iKind == VT_CASH) {
    UI_Helper::SetActive(m_kImage_Back, false);
    UI_Helper::SetActive(m_kImage_RaceBack, false);
    return;
  }
  if (iKind != VT_UNIT && iKind != VT_ITEM) return GS_Debug::LogError("Can't show reward type ", iKind);
  // Units and items are looked up in the same table, by type ID; it gives the rank and the race.
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(iTypeID, "Can't find formula config ");
  if (!kFormula) return;
  const UT_ColorPlatte& kColors = *UT_ColorPlatte::Instance();
  if (m_kImage_Back) {
    // Switched on again, since showing cash switches it off.
    UI_Helper::SetActive(m_kImage_Back, true);
    const char* kPlate = iKind == VT_UNIT ? "bk_unit" : "bk_item";
    m_kImage_Back->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", kPlate);
    m_kImage_Back->color = kColors.GetRankColor(kFormula->_iFormulaRank);
  }
  // Flag and rank sit on this back, so they are filled only where it exists.
  if (m_kImage_RaceBack) {
    UI_Helper::SetActive(m_kImage_RaceBack, true);
    m_kImage_RaceBack->color = kColors.GetRaceColor(kFormula->_iFormulaRaceType);
    if (m_kImage_RaceIcon) m_kImage_RaceIcon->sprite = UI_Helper::GetRaceFlagIcon(kFormula->_iFormulaRaceType);
    if (m_kText_Rank) m_kText_Rank->text = UI_Helper::GetRomanNum(kFormula->_iFormulaRank);
  }
}

float UI_Com_RewardEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  constexpr float fLength = 0.2f;
  FadeIn(*m_kCanvasGroup, fLength).delay(fDelay);
  UI_Helper::Tween_ScaleAnim_Default(m_kRectTransform, false, fLength, fDelay);
  // The delay is not included: with a delay of 0.5 the result is still 0.2.
  return fLength;
}

void UI_Com_PickPack_Entry::Init(const ContentVector& kContent) {
  m_kContent = kContent;
  m_kCom_Entry->SetData(kContent);
}

float UI_Com_PickPack_Entry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return m_kCom_Entry->PlayAnimation(eAnimationName, fDelay);
}

void UI_Com_DropContent::SetData(const ContentVector& kContent) {
  m_kContent = kContent;
  m_kCom_RewardEntry->SetData(kContent);
}

// ---- Costs

void UI_Com_ResourceCost::SetData(const ContentVector& kData, bool bPlayAnim) {
  // Compared before the old content is overwritten. The amounts are left out, so a new price for
  // the same thing still counts as the same.
  const bool bSameThing = m_kCostData && KindOf(m_kCostData) == KindOf(kData) && TypeOf(m_kCostData) == TypeOf(kData);
  m_kCostData = kData;
  UI_Helper::SetSprite(*m_kImage_ResourceIcon, UI_Helper::GetVecTypeIcon(kData));
  m_kImage_ResourceIconBack->color = UT_ColorPlatte::Instance()->GetVecTypeColor(kData);

  const uint64_t ulOwned = OwnedCount(kData);
  m_kLabel_Cost->text = UI_Text::Cost(static_cast<uint64_t>(CountOf(kData)), ulOwned);
  if (m_kLabel_ChangeValue) {
    if (bPlayAnim && bSameThing && ulOwned != m_ulCurrentOwnerCount) {
      // The unsigned difference wraps and the cast brings the sign back: from 10 to 7 it gives -3.
      ShowChange(*m_kLabel_ChangeValue, static_cast<int64_t>(ulOwned - m_ulCurrentOwnerCount));
    } else {
      // Removes a change that is still fading, which might belong to another resource.
      killMotions(*m_kLabel_ChangeValue);
      m_kLabel_ChangeValue->text.clear();
    }
  }
  // Stored without animation too, so the next animated call tells only what changed since this
  // one.
  m_ulCurrentOwnerCount = ulOwned;
}

void UI_Com_ResourceCost::OnBtn_LongPress() {
  if (m_kCostData) InspectContent(m_kImage_ResourceIcon->object(), KindOf(m_kCostData), TypeOf(m_kCostData));
}

// ---- What was collected

void UI_Com_AddResourceTip::Show(const ContentVector& kContent, Vec3 kStartPosition) {
  const SceneObject* kObject = UT_PrefabPoolManager::Instance()->Alloc(PT_UI, "UI_Com_AddResourceTip");
  // If the pool gives no object, or one without this component, no tip appears.
  if (auto* kTip = kObject ? kObject->find<UI_Com_AddResourceTip>() : nullptr) kTip->SetData(kContent, kStartPosition);
}

void UI_Com_AddResourceTip::SetData(const ContentVector& kContent, Vec3 kStartPosition) {
  constexpr float fSeconds = 2, fRise = 100;
  m_kText_ResourceCount->text = "+" + toText(CountOf(kContent));
  UI_Helper::SetSprite(*m_kImage_ResourceIcon, UI_Helper::GetVecTypeIcon(kContent));
  FadeOut(*m_kCanvasGroup, fSeconds).ease(Ease::Linear);
  // The object comes from the pool, so an old motion must not move it away from its new start.
  killMotions(*m_kUINode);
  m_kUINode->place = {kStartPosition.x, kStartPosition.y, m_kUINode->place.z};
  // From a y of 40 it rises to 140, in the same 2 seconds as the fade. The object goes back to the
  // pool at the end, so callers must not hold on to it.
  placeAxisTo(*m_kUINode, Axis::Y, kStartPosition.y + fRise, fSeconds).ease(Ease::OutBack).whenDone([this] {
    UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &object());
  });
}
