/*
 * Draws one unit type as a card with its price and recruits a unit on request. Init draws what
 * stays the same, such as the emblem and the shape, and starts two watches; _refreshUI draws what
 * can change. The watches are kept apart because a change in the unit's own entry also plays the
 * recruiting effect, while a change in the resources it costs only redraws the card.
 */
#include "ui/meta/troop/troop_formula_cell.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "playerdata/rules/unit_values.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/troop/troop_drag.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Troop_UnitAttribute)
PLATFORM_CLASS(UI_Com_Troop_UnitFormula)

namespace {

constexpr int ATTRIBUTES[] = {UAT_MAX_HP,    UAT_ATT_PHYSICS_MELEE, UAT_ATT_PHYSICS_RANGE,
                              UAT_ATT_MAGIC, UAT_DEF_PHYSICS_MELEE, UAT_DEF_PHYSICS_RANGE,
                              UAT_DEF_MAGIC};
constexpr UI_CellPop POP{PopKind::Sideways, 0.5f};
constexpr float POLL_SECONDS = 0.2f;

}  // namespace

void UI_Com_Troop_UnitAttribute::SetData(int iAttributeType, int iValue, int iCeil) {
  // A ceiling below 1 shows the lock in place of the attribute's own icon. The number is written
  // in either case.
  m_kImage_AttributeIcon->sprite = iCeil < 1 ? UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", "icon_Lock")
                                             : UI_Helper::GetUnitAttributeIcon(iAttributeType);
  m_kLabel_AttributeValue->text = std::to_string(iValue);
}

void UI_Com_Troop_UnitFormula::Init(const CF_FormulaConfig::DataEntry& kFormula,
                                    std::function<void(int)> kDoubleClick) {
  m_iUnitTypeID = kFormula._iID;
  m_kDoubleClick = std::move(kDoubleClick);
  // Has to pass before the id is used as a unit type, since formulas of another kind carry ids of
  // other things.
  if (kFormula._iFormulaType != LC_Asset_Formula::FT_UNIT) return GS_Debug::LogError("Error Formula Type ");
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(m_iUnitTypeID, "Can't Find Unit Config ");
  if (!kUnit) return;

  m_kCom_NewContentNotify->SetData({{LC_Asset_Notify::NT_NEW_UNIT, m_iUnitTypeID}});
  m_kCost = UT_Helper::ParseVector4IntList(kFormula._kCompositeCost);
  m_kWatch_UnitEntry.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, m_iUnitTypeID);
  // Needs the parsed cost, because it watches what the player owns of the things listed there.
  m_kWatch_Cost.Start(POLL_SECONDS).AddOwned(m_kCost);
  m_kEmblem->Show(*kUnit);

  const auto* kShape = FindTroopShape(*kUnit);
  if (!kShape) return GS_Debug::LogError("Can't Find Troop Shape Config ", m_iUnitTypeID);
  // Pattern cells outside the shape are greyed. With the mask 0x3 only images 0 and 1 keep their
  // colour.
  for (size_t i = 0; i < m_kImages_TroopShape.size(); ++i)
    UI_Helper::SetImageGrey(*m_kImages_TroopShape[i], !ShapeCovers(static_cast<uint32_t>(kShape->_iShapeDec), i));
  // The first drawing is not a recruiting, so the effect is stopped and the cost appears without
  // its animation.
  m_kNativeGfx_RecruitUnit->stop();
  _refreshUI(/*bPlayCostAnim*/ false);
}

void UI_Com_Troop_UnitFormula::frame() {
  // Both watches are asked before the test. Written inside the ||, the second would be passed over
  // whenever the first had changed.
  const bool bOwnChange = m_kWatch_UnitEntry.Changed();
  const bool bCostChange = m_kWatch_Cost.Changed();
  if (bOwnChange || bCostChange) _refreshUI(bOwnChange);
}

void UI_Com_Troop_UnitFormula::_refreshUI(bool bPlayCostAnim) {
  // A type without an entry of its own is drawn from a default one, so the card needs no special
  // case for it.
  const auto& kOwned = Player().m_kAsset_Unit.GetUnitEntryOrDefault(m_iUnitTypeID);
  const int iLevel = kOwned.m_iUnitCapacityLevel;
  m_kStarEffect_CapacityLevel->SetData(iLevel, /*bPlayAnim*/ false);
  m_kImage_Emotion->sprite = UI_Helper::GetEmotionIcon(kOwned.m_iUnitMorale);
  _refreshAttributes(iLevel);

  FillCells(m_kComs_RecruitCost, m_kCost,
            [=](UI_Com_ResourceCost& kCell, const ContentVector& kCost) { kCell.SetData(kCost, bPlayCostAnim); });
  if (bPlayCostAnim) {
    // Stopped first, so that the effect starts over when the next change comes while it is still
    // playing.
    m_kNativeGfx_RecruitUnit->stop();
    m_kNativeGfx_RecruitUnit->play();
  }

  const auto* kLevelRow = LC_DBHelper::Instance().GetUnitCapacityLevelUpEntry(m_iUnitTypeID, iLevel);
  // A level without a row gives a capacity of 0, which leaves no room and locks the button.
  const int64_t iCapacity = kLevelRow ? kLevelRow->_iUnitCount : 0;
  const bool bHasRoom = kOwned.m_uiUnitCount < iCapacity;
  m_kLabel_UnitCapacity->text = UI_Text::RedIf(bHasRoom, kOwned.m_uiUnitCount) + "/" + std::to_string(iCapacity);
  // Room and price must both allow it: at 5 of 5 the button is locked however much the player
  // owns, and at 4 of 5 the cost decides.
  m_kBtn_Recruit->SetButtonEnable(bHasRoom && LC_Helper::CheckResourceCost(m_kCost));
}

void UI_Com_Troop_UnitFormula::_refreshAttributes(int iCapacityLevel) {
  FillCells(m_kComs_UnitAttribute, ATTRIBUTES, [&](UI_Com_Troop_UnitAttribute& kCell, int iType) {
    kCell.SetData(iType, LC_Helper::GetUnitAttributeFromAssets(m_iUnitTypeID, iType),
                  LC_Helper::GetUnitAttributeCeil(m_iUnitTypeID, iCapacityLevel, iType));
  });
}

float UI_Com_Troop_UnitFormula::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, POP.m_fLength).delay(fDelay);
  POP.Show(this, fDelay);
  // Reports no length, although the card moves for 0.5 s after the delay.
  return 0;
}

void UI_Com_Troop_UnitFormula::OnDoubleClick() {
  if (m_kDoubleClick) m_kDoubleClick(m_iUnitTypeID);
}

void UI_Com_Troop_UnitFormula::OnBtn_Recruit() {
  constexpr int iMostCopies = 3;
  // Nothing is redrawn here. The card follows once its watches notice the change in the records.
  LC_LogicCommand::Command_RecruitOneUnit_InRest(m_iUnitTypeID);
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3);
  PlayEffectSound("UE_Recruit_One", iMostCopies);
}
