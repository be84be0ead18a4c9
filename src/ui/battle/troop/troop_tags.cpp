#include "ui/battle/troop/troop_tags.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "maps/fight/challenges.h"
#include "maps/fight/unit_census.h"
#include "maps/logic/battle_names.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/singles.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/controls.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "ui/battle/shown_logic.h"
#include "ui/battle/troop/command_page.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/battle/troop/manual_skill_button.h"
#include "ui/battle/troop/tag_lists.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/long_press_func.h"
#include "ui/framework/widgets/tab.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(UI_Com_FightTroop_TroopTag)
PLATFORM_CLASS(UI_Com_FightTroop_TroopTag_Default)
PLATFORM_CLASS(UI_Com_FightTroop_TroopTag_ChallengePush)
PLATFORM_CLASS(UI_Com_FightTroop_TroopTag_Reinforce)

namespace {

constexpr Vec2 RING_OFFSET{-40, 50};
constexpr float RING_PRESS_TIME = 1;
constexpr float MORALE_POP_LENGTH = 0.3f, MORALE_POP_OVERSHOOT = 0.5f, MORALE_POP_STAY = 3;
constexpr Color DEAD_BACK{0.5f, 0.5f, 0.5f, 0.8f}, DEAD_ICON{0, 0, 0, 1};
constexpr float SLID_AWAY_Y = -53, SLIDE_LENGTH = 0.3f;

void PlayClick() { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2); }

void Restart(Emitter& kParticles) {
  kParticles.stop();
  kParticles.play();
}

}  // namespace

// ---- What the tags of a type share

void UI_Com_FightTroop_TroopTag::Init(UI_Page_FightTroop_TroopList& kUISys, int iUnitTypeID) {
  m_kUISys = kUISys;
  m_iTroopUnitTypeID = iUnitTypeID;
  m_kWatch.Start(0.1f)
    .Add(LC_SemaphoreManager::ST_ASSET_UNITS_ENTRY, iUnitTypeID)
    .Add(LC_SemaphoreManager::ST_MAPLOGIC_TROOPRECORD_ENTRY, iUnitTypeID);
  const auto kRecord = _record();
  if (!kRecord) return;

  m_iTroopUnitCount = kRecord->m_iCurrentCount;
  m_iTroopUnitMaxCount = kRecord->m_iMaxCount;
  m_kNativeGfx_RecruitUnit->stop();
  _initUI();
  _refreshUI();
  _updateRecruitState(*kRecord);
}

void UI_Com_FightTroop_TroopTag::frame() {
  if (!m_kWatch.IsDue()) return;
  const auto kRecord = _record();
  if (!kRecord) return;
  if (m_kWatch.TakeChanges()) _refreshUI();
  _updateRecruitState(*kRecord);
}

std::shared_ptr<const LC_TroopRecordEntry> UI_Com_FightTroop_TroopTag::_record() const {
  const LC_MapLogicBase* kMapLogic = ShownMapLogic();
  if (!kMapLogic) return nullptr;
  const auto kRecord = kMapLogic->GetTroopRecordEntry(m_iTroopUnitTypeID);
  if (!kRecord) GS_Debug::LogError("Can't find Troop Record ", m_iTroopUnitTypeID);
  return kRecord;
}

void UI_Com_FightTroop_TroopTag::_refreshUI() {
  const int iCount = _record()->m_iCurrentCount;
  if (iCount > m_iTroopUnitCount) Restart(*m_kNativeGfx_RecruitUnit);
  m_iTroopUnitCount = iCount;
  m_kLabel_TroopUnitCount->text = UI_Text::OutOf(iCount, m_iTroopUnitMaxCount);
  if (const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(m_iTroopUnitTypeID, "Can't find unit config "))
    m_kCom_Emblem->Show(*kRow);
}

// True while the last recruit or purchase cools down.
bool UI_Com_FightTroop_TroopTag::_showCooldown(const LC_TroopRecordEntry& kRecord, SceneObject& kGroup, Label& kText) {
  const float fLeft = kRecord.m_fLastRecruitInFightTime + kRecord.m_iRecruitInFightCD - UT_TimeManager::ProcessTime();
  UI_Helper::SetActive(&kGroup, fLeft > 0);
  if (fLeft > 0) kText.text = std::to_string(cut<int>(fLeft));
  return fLeft > 0;
}

void UI_Com_FightTroop_TroopTag::_showPrice(uint64_t ulCost, uint64_t ulOwned, Label& kText, PushButton& kButton) {
  kButton.pressable = ulOwned >= ulCost;
  const std::pair kPrice{ulCost, kButton.pressable};
  if (std::exchange(m_kShownPrice, kPrice) != kPrice) kText.text = UI_Text::Cost(ulCost, ulOwned);
}

void UI_Com_FightTroop_TroopTag::_request(LC_GameEvent::GameEventType eType) const {
  LC_GameEvent kEvent(eType);
  kEvent.VariableMap().SetInt(EventKey::UNIT_TYPE, m_iTroopUnitTypeID);
  LC_SceneManager::Instance()->NotifyGameEvent(kEvent);
}

// ---- The usual tag

void UI_Com_FightTroop_TroopTag_Default::_initUI() {
  m_iTroopUnitMorale = _morale().value_or(0);
  const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(m_iTroopUnitTypeID);
  m_bHaveManulSkill_1 = kRow && kRow->_kManulSkillConfig_1 != INVALID_STRING;
  if (m_bHaveManulSkill_1) m_kCom_ManulSkill_1->SetData(m_iTroopUnitTypeID, LC_StateDefine::ST_SKILL_MANUL_1);
  UI_Helper::SetActive(m_kCom_ManulSkill_1, false);

  m_kTab->object().setScale({1, 1, 1});
  m_kSequence_MoraleChange.kill();
  m_kRectTransform_MoraleChange->object().setScale({});
  m_kNativeGfx_MoraleAdd->stop();
  m_kNativeGfx_MoraleReduce->stop();
}

void UI_Com_FightTroop_TroopTag_Default::_refreshUI() {
  UI_Com_FightTroop_TroopTag::_refreshUI();
  if (const std::optional<int> iMorale = _morale(); iMorale && *iMorale != m_iTroopUnitMorale)
    _showMoraleChange(*iMorale - std::exchange(m_iTroopUnitMorale, *iMorale));
  m_kImage_Emotion->sprite = UI_Helper::GetEmotionIcon(m_iTroopUnitMorale);
  m_kCom_MarshalTag->SetData(Player().m_kAsset_Troop.GetTroopMarshalType(m_iTroopUnitTypeID));

  const bool bAllDead = m_iTroopUnitCount < 1;
  UI_Helper::SetActive(m_kImage_DeadIcon, bAllDead);
  UI_Helper::SetActive(m_kImage_Emotion, !bAllDead);
  if (!bAllDead) return;
  m_kCom_Emblem->m_kImage_Back->color = DEAD_BACK;
  m_kCom_Emblem->m_kImage_Icon->color = DEAD_ICON;
}

std::optional<int> UI_Com_FightTroop_TroopTag_Default::_morale() const {
  const auto* kUnit = Player().m_kAsset_Unit.GetUnitEntry(m_iTroopUnitTypeID);
  return kUnit ? std::optional(kUnit->m_iUnitMorale) : std::nullopt;
}

void UI_Com_FightTroop_TroopTag_Default::_showMoraleChange(int iChange) {
  m_kText_MoraleChangeCount->text = UI_Text::Change(iChange);
  Restart(iChange < 1 ? *m_kNativeGfx_MoraleReduce : *m_kNativeGfx_MoraleAdd);
  WidgetRect& kPop = *m_kRectTransform_MoraleChange;
  m_kSequence_MoraleChange.kill();
  m_kSequence_MoraleChange.then(scaleTo(kPop, 1, MORALE_POP_LENGTH).ease(Ease::OutBack, MORALE_POP_OVERSHOOT))
    .wait(MORALE_POP_STAY)
    .then(scaleTo(kPop, 0, MORALE_POP_LENGTH).ease(Ease::InBack, MORALE_POP_OVERSHOOT));
}

// When the price goes, its place still takes the taps: who wants one soldier more must not choose this type alone. Not
// so when the troop has come in: a price showed meanwhile, but nobody was missing.
void UI_Com_FightTroop_TroopTag_Default::_updateRecruitState(const LC_TroopRecordEntry& kRecord) {
  constexpr float TIME_TO_NOTICE = 1.5f;
  const MapLogicType eKind = ShownMapLogic()->m_eMapLogicType;
  const bool bHasGap = kRecord.m_iCurrentCount >= 1 && kRecord.m_iCurrentCount < kRecord.m_iMaxCount;
  const bool bRecruits = bHasGap && (eKind == MT_STORY || eKind == MT_REBEL);
  UI_Helper::SetActive(m_kBtn_RecruitInFight, bRecruits);
  const double fNow = UT_TimeManager::ProcessTime();
  const UnitCondition kStillToCome{.iUnitTypeID = m_iTroopUnitTypeID,
                                   .iFactionType = FT_FRIEND_LOCAL,
                                   .iTagType = UTT_UNIT_TROOP};
  if (bRecruits && CountQueuedUnits(kStillToCome) == 0) m_fLastPriceTime = fNow;
  UI_Helper::SetActive(m_kNode_PricePlace, bRecruits || fNow < m_fLastPriceTime + TIME_TO_NOTICE);
  if (!bRecruits) return;

  const bool bCoolsDown = _showCooldown(kRecord, *m_kNode_Recruit_CD, *m_kText_RecruitCD);
  UI_Helper::SetActive(m_kNode_Recruit_Cost, !bCoolsDown);
  if (bCoolsDown) {
    m_kBtn_RecruitInFight->pressable = false;
    return;
  }
  _showPrice(GetRecruitUnitCost_UseCoin(m_iTroopUnitTypeID, 1, RECRUIT_COIN_RATE_IN_FIGHT),
             Player().m_kAsset_Cash.GetCash(CT_COIN), *m_kText_RecruitInFightCost, *m_kBtn_RecruitInFight);
}

void UI_Com_FightTroop_TroopTag_Default::SetTagSelect(bool bSelected) {
  m_kTab->SetTabSelect(bSelected);
  UI_Helper::SetActive(m_kCom_ManulSkill_1, bSelected && m_bHaveManulSkill_1);
}

void UI_Com_FightTroop_TroopTag_Default::frame() {
  if (m_bPressOpenedRing && single<Input>().touches().empty()) m_bPressOpenedRing = false;
  UI_Com_FightTroop_TroopTag::frame();
}

void UI_Com_FightTroop_TroopTag_Default::OnBtn_Select() {
  if (std::exchange(m_bPressOpenedRing, false)) return;
  PlayClick();
  m_kUISys->OnBtn_SelectTroop(m_iTroopUnitTypeID);
}

void UI_Com_FightTroop_TroopTag_Default::OnDoubleClick() {
  PlayClick();
  m_kUISys->OnBtn_DoubleClickSelectTroop(m_iTroopUnitTypeID);
}

void UI_Com_FightTroop_TroopTag_Default::OnLongPress_Start() {
  PlayClick();
  const auto* kPanel = LoadedScreen<UI_Sys_FightTroop>(UI_SYSTEM_FIGHTTROOP);
  if (!kPanel || !kPanel->IsVisible() || !kPanel->IsSelectTroop(m_iTroopUnitTypeID)) return;

  const Vec3 kAnchor = m_kUINode->object().worldPosition();
  UI_Com_LongPressFunc* kRing = UI_Helper::ShowLongPressTip(Vec2{kAnchor.x, kAnchor.y} + RING_OFFSET);
  if (!kRing) return;
  m_bPressOpenedRing = true;
  const auto kDeselect = [kList = m_kUISys, iUnitTypeID = m_iTroopUnitTypeID](bool bHeldToEnd) {
    if (bHeldToEnd && kList) kList->OnBtn_LongPressSelectTroop(iUnitTypeID);
  };
  kRing->Init(RING_PRESS_TIME, kDeselect, UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", "btn_delete"));
}

void UI_Com_FightTroop_TroopTag_Default::OnBtn_RecruitInFight() {
  PlayClick();
  _request(LC_GameEvent::ET_RECRUIT_UNIT_IN_FIGHT);
}

// ---- The tag of the push challenge

void UI_Com_FightTroop_TroopTag_ChallengePush::_updateRecruitState(const LC_TroopRecordEntry& kRecord) {
  const auto* kChallenge = ShownMapLogic<LC_MapLogic_Challenge_Push>();
  if (!kChallenge || _showCooldown(kRecord, m_kRectTransform_BuyUnitCD->object(), *m_kText_BuyUnitCD)) return;
  if (const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(m_iTroopUnitTypeID, "Can't find unit config "))
    _showPrice(LC_MapLogic_Challenge_Push::PriceOfRank(kRow->_iRank), std::max(kChallenge->Money(), 0),
               *m_kText_BuyUnitCost, *m_kBtn_BuyUnit);
}

// ---- The tag of the reinforcements

void UI_Com_FightTroop_TroopTag_Reinforce::firstFrame() {
  m_kTimer_Update.Init(1);
  m_kNativeGfx_Select->stop();
}

void UI_Com_FightTroop_TroopTag_Reinforce::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  int iCount = 0;
  for (UnitTagType eTagType : {UTT_UNIT_REINFORCE, UTT_UNIT_FUNC})
    iCount += CountLivingUnits({.iFactionType = FT_FRIEND_LOCAL, .iTagType = eTagType});
  if (m_kBtn_Select->pressable != (iCount > 0)) _slide(iCount > 0);
  m_kText_UnitsCount->text = std::to_string(iCount);
}

float UI_Com_FightTroop_TroopTag_Reinforce::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) _slide(/*bIn*/ true);
  if (eAnimationName == AnimationName::UI_HIDE) _slide(/*bIn*/ false);
  return 0;
}

void UI_Com_FightTroop_TroopTag_Reinforce::_slide(bool bIn) {
  killMotions(*m_kNode_Visieble);
  if (!bIn) m_kNode_Visieble->place = {};
  placeAxisTo(*m_kNode_Visieble, Axis::Y, bIn ? 0 : SLID_AWAY_Y, SLIDE_LENGTH).whenDone([this, bIn] {
    m_kBtn_Select->pressable = bIn;
  });
  m_kNativeGfx_Select->stop();
  if (bIn) m_kNativeGfx_Select->play();
}

void UI_Com_FightTroop_TroopTag_Reinforce::SetTagSelect(bool bSelected) { m_kCom_Tab->SetTabSelect(bSelected); }
