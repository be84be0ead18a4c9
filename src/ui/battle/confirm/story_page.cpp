#include "ui/battle/confirm/story_page.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/render_helper.h"
#include "ui/battle/story_enemy.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/interface_model.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_FightConfirm_Story)

void UI_Page_FightConfirm_Story::Show(int iWorldAreaID) {
  _open(iWorldAreaID);
  const auto* kArea = Tables().m_kCSVWorldAreaConfig.NeedEntry(iWorldAreaID, "Can't Find WorldArea Config ");
  if (!kArea) return;
  _loadModel(m_kWizard, "UI_Character_Wizard", m_kNode_UIChar_Friend1);
  _loadModel(m_kBat, "UI_Character_Bat", m_kNode_UIChar_Friend2);
  if (const auto kModel = ReadStoryEnemyValue(*kArea, "Model")) _loadModel(m_kEnemy, *kModel, m_kNode_UIChar_Enemy);
  PlayAnimation(AnimationName::UI_SHOW, SHOW_DELAY);
}

void UI_Page_FightConfirm_Story::_loadModel(RD_PooledModel& kModel, std::string_view kResName, SceneObject* kParent) {
  kModel.Load(*this, kResName, [kParent](SceneObject* kLoaded) {
    if (!kLoaded) return;
    kLoaded->placeUnder(kParent);
    RD_Helper::ResetTransformLocal(*kLoaded);
    if (auto* kAnimator = kLoaded->find<UI_RDAnimator>()) kAnimator->Init();
  });
}

void UI_Page_FightConfirm_Story::Hide() {
  for (RD_PooledModel* kModel : {&m_kWizard, &m_kBat, &m_kEnemy}) kModel->Release();
  UI_Helper::SetActive(m_kUINode, false);
}

float UI_Page_FightConfirm_Story::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  const float fCells = _popTroopCells(fDelay);
  PlayPops({{0, m_kBtn_RecruitAll, POP_SECONDS}, {POP_STEP, m_kBtn_Fight, POP_SECONDS, {}, PopKind::Whole}},
           fDelay + fCells);
  return fCells + 2 * POP_STEP;
}

void UI_Page_FightConfirm_Story::frame() {
  if (!IsShow() || !m_kTimer_Update.IsExpire()) return;
  if (_hasSoldiers()) m_kBtn_Fight->pressable = true;
  _refreshRecruitButton();
}

void UI_Page_FightConfirm_Story::OnBtn_Fight() {
  PlayEffectSound("UE_AICommand_Attack");
  const auto kBattle = _describeBattle(LC_Helper::MT_STORY);
  if (!kBattle) return;
  if (Player().m_kAsset_WorldArea.GetAreaEntry(m_iWorldAreaID))
    return GS_Debug::LogError("WorldArea Is UnLock ", m_iWorldAreaID);
  if (_hasSoldiersOrWarn()) _startBattle(kBattle);
}
