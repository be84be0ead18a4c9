#include "ui/battle/result/loss_pages.h"

#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"
#include "ui/battle/result/fought_unit_type.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_FightResult_Lose)
PLATFORM_CLASS(UI_Com_FightResult_CasualtyEntry)
PLATFORM_CLASS(UI_Page_FightResult_Casualty)

namespace {

constexpr float PAGE_SECONDS = 0.5f, CELL_STEP = 0.2f;

}  // namespace

// ---- Defeat

void UI_Page_FightResult_Lose::Show() { UI_Helper::SetActive(m_kUINode, true); }

void UI_Page_FightResult_Lose::Hide() {
  EndMotionsAndFades(this);
  UI_Helper::SetActive(m_kUINode, false);
}

float UI_Page_FightResult_Lose::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float TITLE_WAITS = 0.3f;
  if (eAnimationName != AnimationName::UI_SHOW) return fDelay;
  FadeIn(*m_kCanvasGroup, PAGE_SECONDS).delay(fDelay).whenStarted([this] { m_kNativeGfx_Retreat->play(); });
  UI_Helper::Tween_ScaleYAnim_Default(m_kRect_Title, false, PAGE_SECONDS, fDelay + TITLE_WAITS).whenStarted([] {
    UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_NOTE_SHOW_1);
    PlayEffectSound("UE_Fight_Fail");
  });
  return fDelay + PAGE_SECONDS;
}

// ---- The fallen

void UI_Com_FightResult_CasualtyEntry::SetData(int iUnitTypeID) {
  const auto [kUnit, kRecord] = FoughtUnitType(iUnitTypeID);
  if (!kRecord) return;
  m_kEmblem->Show(*kUnit);
  m_kText_UnitName->text = kUnit->_kAliasName;
  m_kText_UnitDeadCount->text = toText(kRecord->m_iDeadInAction);
  m_kText_UnitCanRespawnCount->text = toText(kRecord->m_iCanRespawnCount);
}

float UI_Com_FightResult_CasualtyEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr UI_CellPop POP{PopKind::Sideways, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
  return POP.Play(m_kUINode, eAnimationName, fDelay) ? CELL_STEP : 0;
}

void UI_Page_FightResult_Casualty::Show() {
  UI_Helper::SetActive(m_kUINode, true);
  m_kCom_CasualtyList.Clear();
  LC_MapLogicBase* kLogic = ShownMapLogic();
  if (!kLogic) return;
  for (const int iUnitTypeID : kLogic->GetAllTroopRecordUnitTypeIDList()) {
    const auto kRecord = kLogic->GetTroopRecordEntry(iUnitTypeID);
    if (!kRecord || kRecord->m_iDeadInAction < 1) continue;
    if (auto* kCell = m_kCom_CasualtyList.Take("UI_Com_FightResult_CasualtyEntry", m_kNode_CasualtyList))
      kCell->SetData(iUnitTypeID);
  }
  UI_Helper::SetActive(m_kText_NoCasualty, m_kCom_CasualtyList.empty());
  const bool bChallenge = LC_SceneManager::Instance()->GetCurrentShowSceneType() == LC_SceneManager::ST_CHALLENGE;
  m_kText_NoCasualty->text = bChallenge ? "A challenge costs you no units." : "Everybody came home.";
}

void UI_Page_FightResult_Casualty::Hide() {
  m_kCom_CasualtyList.Clear();
  UI_Helper::Tween_TextAnim_Shine_Stop(*m_kText_Decoration);
  EndMotions(this);
  UI_Helper::SetActive(m_kUINode, false);
}

float UI_Page_FightResult_Casualty::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr UI_CellPop POP{PopKind::Sideways, PAGE_SECONDS, UI_SFXHelper::SET_UI_NOTE_SHOW_2};
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  UI_Helper::Tween_TextAnim_Shine(*m_kText_Decoration, 3, 0.2f, 0.35f);
  POP.Show(m_kUINode, fDelay);
  float fAdded = CELL_STEP;
  for (const auto& kCell : m_kCom_CasualtyList) fAdded += kCell->PlayAnimation(AnimationName::UI_SHOW, fDelay + fAdded);
  return fAdded;
}
