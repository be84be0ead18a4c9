#include "ui/battle/troop/manual_skill_button.h"

#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "core/debug/debug.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"
#include "maps/fight/unit_census.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/visuals.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(UI_Com_FightTroop_ManulSkill)

namespace {

constexpr float NEVER_READY = 99999;
constexpr int MOST_SOUNDS = 3;

void ShowIcon(Picture& kImage, const std::string& kName) {
  if (!kName.empty()) kImage.sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("SkillIcon", kName);
}

}  // namespace

void UI_Com_FightTroop_ManulSkill::SetData(int iUnitTypeID, LC_StateDefine::StateType eSkillStateType) {
  if (iUnitTypeID == m_iUnitTypeID && eSkillStateType == m_eSkillStateType) return;
  m_iUnitTypeID = iUnitTypeID;
  m_eSkillStateType = eSkillStateType;
  if (!LC_UnitSelector::UnitManulSkillEntry::IsManulSkillState(eSkillStateType))
    return GS_Debug::LogError("Manul Skill Type Error");
  const auto* kRow = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't Find Unit Config ");
  if (!kRow) return;

  m_fSkillCDTotalTime = 0;
  if (eSkillStateType == LC_StateDefine::ST_SKILL_MANUL_1) _readCell(kRow->_kManulSkillConfig_1);
  m_kWatch.Start(0.1f).Add(LC_SemaphoreManager::ST_UNITSELECTOR_SKILL_WAITPENDING);
  _showWaiting();
}

void UI_Com_FightTroop_ManulSkill::_readCell(const std::string& kCell) {
  CellValues kValues(kCell);
  m_fSkillCDTotalTime = kValues.Float("CD");
  ShowIcon(*m_kImage_SkillIconBack, kValues.Text("IconBack"));
  ShowIcon(*m_kImage_SkillIcon, kValues.Text("Icon"));
  if (!kValues.Complete()) GS_Debug::LogError("Manul skill of unit ", m_iUnitTypeID, " lacks CD, Icon or IconBack");
}

void UI_Com_FightTroop_ManulSkill::OnBtn_Skill() {
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  if (!kSelector) return;
  LC_UnitSelector::UnitManulSkillEntry& kAim = kSelector->m_kUnitManulSkillEntry;
  if (kAim.Valide() && kAim.UnitTypeID() == m_iUnitTypeID) {
    PlayEffectSound("UE_Cancel", MOST_SOUNDS);
    return kAim.ReUse();
  }
  if (m_fSkillCDLeftTime > 0) return;
  PlayEffectSound("UE_UnitSkill_WaitUse", MOST_SOUNDS);
  kSelector->OnManulPendingSkillToSelectUnits(m_iUnitTypeID, m_eSkillStateType);
}

void UI_Com_FightTroop_ManulSkill::frame() {
  if (!m_kWatch.IsDue()) return;
  if (m_kWatch.TakeChanges()) _showWaiting();
  _showCooldown();
}

void UI_Com_FightTroop_ManulSkill::_showWaiting() {
  const LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  const auto* kAim = kSelector ? &kSelector->m_kUnitManulSkillEntry : nullptr;
  if (kAim && kAim->UnitTypeID() == m_iUnitTypeID && kAim->SkillStateType() == m_eSkillStateType)
    m_kNativeGfx_WaitManulSkill->play();
  else m_kNativeGfx_WaitManulSkill->stop();
}

void UI_Com_FightTroop_ManulSkill::_showCooldown() {
  ListLivingUnits({.iUnitTypeID = m_iUnitTypeID, .iFactionType = FT_FRIEND_LOCAL, .iTagType = UTT_UNIT_TROOP},
                  m_kUnits);
  m_fSkillCDLeftTime = NEVER_READY;
  for (const LC_Actor_Unit* kUnit : m_kUnits)
    m_fSkillCDLeftTime = std::min(m_fSkillCDLeftTime, kUnit->GetSkillLeftCD(m_eSkillStateType));

  // A skill without a cooldown is covered for as long as any time is left.
  m_kImage_SkillCD->fill =
    FillOf(m_fSkillCDLeftTime, m_fSkillCDTotalTime > 0 ? m_fSkillCDTotalTime : m_fSkillCDLeftTime);
}
