#include "ui/battle/hero/fight_hero.h"

#include "battle/skills/hero/hero_skill_manager.h"
#include "battle/units/input/unit_selector.h"
#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "core/tables/game_data_lookup.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/value_texts.h"

using namespace platform;
using Hero = LC_Asset_Hero;

PLATFORM_CLASS(UI_Com_FightHero_SkillEntry)
PLATFORM_CLASS(UI_Sys_FightHero)

namespace {

constexpr float POLL_INTERVAL = 0.1f;
constexpr float PANEL_AWAY_X = -300, PANEL_X = 95, PANEL_Y = -9, PANEL_SLIDE_LENGTH = 0.5f;
constexpr float ENTRY_READY_X = 10, ENTRY_WAITING_X = 25, ENTRY_SLIDE_LENGTH = 0.2f;
constexpr Color WHITE{}, BLACK{0, 0, 0, 1};
constexpr int MOST_SOUNDS = 3;

const Hero::HeroEntry* FightHero() { return Player().m_kAsset_Hero.GetFightHeroEntry(); }

}  // namespace

// ---- A skill

void UI_Com_FightHero_SkillEntry::SetData(std::shared_ptr<Hero::HeroSkillEntry> kHeroSkillEntry) {
  m_kHeroSkillEntry = std::move(kHeroSkillEntry);
  UI_Helper::SetActive(this, m_kHeroSkillEntry != nullptr);
  if (!m_kHeroSkillEntry) return;
  m_kTimer_Update.Init(POLL_INTERVAL);
  _setSkillState(Hero::SS_IDLE);

  const auto* kRow = LC_DBHelper::Instance().GetHeroSkillConfigEntry(m_kHeroSkillEntry->m_iSkillTypeID,
                                                                     m_kHeroSkillEntry->m_iSkillLevel);
  if (!kRow) return GS_Debug::LogError("Can't find hero skill config ");
  m_kImage_SkillIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("SkillIcon", kRow->_kIconPath);
}

void UI_Com_FightHero_SkillEntry::OnBtn_Skill() {
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  if (!m_kHeroSkillEntry || !kSelector) return;
  const Hero::SkillState eState = m_kHeroSkillEntry->CurrentSkillState();
  if (eState != Hero::SS_IDLE && eState != Hero::SS_WAIT_USE) return;

  const bool bPicked = eState == Hero::SS_IDLE;
  kSelector->ResetSkillEntries();
  m_kHeroSkillEntry->SetCurrentSkillState(bPicked ? Hero::SS_WAIT_USE : Hero::SS_IDLE);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_HEROSKILL_SELECT_SKILL);
  PlayEffectSound(bPicked ? "UE_HeroSkill_WaitUse" : "UE_Cancel", MOST_SOUNDS);
  if (!bPicked) return UI_Manager::Instance()->UnLoadUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR);
  kSelector->m_kHeroSkillEntry = {.m_iHeroSkillTypeID = m_kHeroSkillEntry->m_iSkillTypeID,
                                  .m_bWaitSkillLocation = true};
  UI_Manager::Instance()->ShowUISystem(UI_SYSTEM_FIGHTHERO_SKILLEXECUTOR);
}

void UI_Com_FightHero_SkillEntry::OnBtn_LongPress() {
  const Hero::HeroEntry* kHero = FightHero();
  if (!m_kHeroSkillEntry || !kHero) return;
  constexpr bool CAN_LEVEL_UP = false;
  UI_Helper::ShowToolTip_HeroSkillLevelUp(m_kUINode->object().worldPosition(), kHero->m_iHeroTypeID,
                                          m_kHeroSkillEntry->m_iSkillTypeID, m_kHeroSkillEntry->m_iSkillLevel,
                                          CAN_LEVEL_UP);
}

void UI_Com_FightHero_SkillEntry::frame() {
  if (!m_kHeroSkillEntry || !m_kTimer_Update.IsExpire()) return;
  if (m_kHeroSkillEntry->CurrentSkillState() != m_eUISkillState) _setSkillState(m_kHeroSkillEntry->CurrentSkillState());
  if (m_eUISkillState == Hero::SS_INCD)
    m_kText_SkillCD->text = std::to_string(cut<int>(m_kHeroSkillEntry->m_fSkillLeftCD));
}

void UI_Com_FightHero_SkillEntry::_setSkillState(Hero::SkillState eState) {
  m_eUISkillState = eState;
  const bool bWaits = eState == Hero::SS_WAIT_USE;
  const bool bUsable = bWaits || eState == Hero::SS_IDLE;
  UI_Helper::SetActive(m_kNode_SkillCD, eState == Hero::SS_INCD);
  UI_Helper::SetActive(m_kNode_SkillNeedMagic, eState == Hero::SS_NOMAGIC);
  m_kBtn_Skill->enable(bUsable);
  m_kImage_SkillIcon->color = bUsable ? WHITE : BLACK;
  if (bWaits) m_kNativeGfx_WaitKeeperSkill->play();
  else m_kNativeGfx_WaitKeeperSkill->stop();

  const float fX = bWaits ? ENTRY_WAITING_X : bUsable ? ENTRY_READY_X : 0;
  killMotions(*m_kUINode);
  placeAxisTo(*m_kUINode, Axis::X, fX, ENTRY_SLIDE_LENGTH).ease(Ease::OutElastic, 0.5f, -0.5f);
}

// ---- The panel

void UI_Sys_FightHero::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  const Hero::HeroEntry* kHero = FightHero();
  UI_Helper::SetActive(m_kUINode, kHero != nullptr);
  if (!kHero) return;
  const auto* kRow = Tables().m_kCSVHeroConfig.NeedEntry(kHero->m_iHeroTypeID, "Can't find hero config ");
  if (!kRow) return;

  m_kImage_HeroIcon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("CharIcon", kRow->_kIconPath);
  m_kTimer_Update.Init(POLL_INTERVAL);
  m_kSemaphore_Keeper_CostMP = LC_Semaphore(LC_SemaphoreManager::ST_HEROSKILL_COSTMP);
  m_kSemaphore_Keeper_AddMP = LC_Semaphore(LC_SemaphoreManager::ST_HEROSKILL_ADDMP);
  m_kSemaphore_Keeper_IgnoreCostMP = LC_Semaphore(LC_SemaphoreManager::ST_HEROSKILL_IGNORE_COSTMP);
  _showSkills(*kHero);
  PlayAnimation(AnimationName::UI_SHOW, 0);
  for (Emitter* kBurst : {m_kNativeGfx_ShowSystem, m_kNativeGfx_CostMP, m_kNativeGfx_AddMP, m_kNativeGfx_IgnoreCostMP})
    kBurst->stop();
}

void UI_Sys_FightHero::_tidyUp() { UI_Helper::Tween_TextAnim_Shine_Stop(*m_kText_Decoration); }

void UI_Sys_FightHero::_showSkills(const Hero::HeroEntry& kHero) {
  auto kSkill = kHero.m_kHeroSkillEntries.begin();
  for (UI_Com_FightHero_SkillEntry* kEntry : m_kComs_SkillEntry)
    kEntry->SetData(kSkill != kHero.m_kHeroSkillEntries.end() ? (kSkill++)->second : nullptr);
}

float UI_Sys_FightHero::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    UI_Helper::Tween_TextAnim_Shine(*m_kText_Decoration, 3, 0.1f, 2.5f);
    _slide(PANEL_AWAY_X, PANEL_X, Ease::OutBounce);
  }
  if (eAnimationName == AnimationName::UI_HIDE) _slide(PANEL_X, PANEL_AWAY_X, Ease::InBounce);
  return 0;
}

void UI_Sys_FightHero::_slide(float fFromX, float fToX, Ease eEase) {
  killMotions(*m_kUINode);
  m_kUINode->place = {fFromX, PANEL_Y, 0};
  placeAxisTo(*m_kUINode, Axis::X, fToX, PANEL_SLIDE_LENGTH).ease(eEase);
}

void UI_Sys_FightHero::frame() {
  if (!m_kTimer_Update.IsExpire() || !FightHero()) return;
  _refreshUI();
  if (m_kSemaphore_Keeper_CostMP.Check()) m_kNativeGfx_CostMP->play();
  if (m_kSemaphore_Keeper_AddMP.Check()) m_kNativeGfx_AddMP->play();
  if (m_kSemaphore_Keeper_IgnoreCostMP.Check()) m_kNativeGfx_IgnoreCostMP->play();
}

void UI_Sys_FightHero::_refreshUI() {
  const float fEnergy = LC_HeroSkillManager::Instance()->FightHeroMagicEnergy();
  m_kText_Magic->text = UI_Text::OutOf(cut<int>(fEnergy), LC_Helper::HERO_MAX_MAGIC_ENERGY);
  m_kFill_Magic->fill = FillOf(fEnergy, LC_Helper::HERO_MAX_MAGIC_ENERGY);

  const bool bOpened = Player().m_kAsset_Tutorial.GetTutorialSwitch(LC_Asset_Tutorial::TST_UISYS_FIGHTHERO);
  const bool bArrives = bOpened && !m_kUINode->object().on();
  UI_Helper::SetActive(m_kUINode, bOpened);
  if (!bArrives) return;
  PlayAnimation(AnimationName::UI_SHOW, 0);
  m_kNativeGfx_ShowSystem->play();
}
