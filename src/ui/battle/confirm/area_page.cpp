/*
 * Turns the player's troop into cells and a world area into the description of its battle scene.
 * BuildTroopCells fills the list that _popTroopCells animates, so it has to run before the
 * entrance. _open stores the area that _describeBattle looks up later. The soldier and recruit
 * checks read the troop record anew at each call.
 */
#include "ui/battle/confirm/area_page.h"

#include "core/tables/game_data.h"
#include "maps/logic/battle_names.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/economy.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_FightConfirm_Area)

namespace {

const LC_Asset_Troop& Troop() { return Player().m_kAsset_Troop; }

}  // namespace

// Clearing first keeps a second call from doubling the cells. A type for which no cell can be
// taken is skipped, and the no-troop node goes by the cells that were really made.
void UI_Page_FightConfirm_Area::BuildTroopCells(UI_Node kGrid) {
  m_kCom_FightConfirmList.Clear();
  Troop().GetAllTroopUnitTypeIDList(m_kAllTroopUnitTypeIDList);
  for (const int iUnitTypeID : m_kAllTroopUnitTypeIDList)
    if (auto* kCell = m_kCom_FightConfirmList.Take("UI_Com_FightConfirm_MyTroopEntry", kGrid))
      kCell->SetData(iUnitTypeID);
  UI_Helper::SetActive(m_kNode_NoTroop, m_kCom_FightConfirmList.empty());
}

void UI_Page_FightConfirm_Area::_open(int iWorldAreaID) {
  m_iWorldAreaID = iWorldAreaID;
  UI_Helper::SetActive(m_kUINode, true);
  m_kTimer_Update.Init(0.2f);
}

// Each cell starts when the times returned by those before it have passed. If three cells return
// 0.1 each, they start at fDelay, fDelay + 0.1 and fDelay + 0.2, and the result is 0.3, without
// fDelay.
float UI_Page_FightConfirm_Area::_popTroopCells(float fDelay) {
  float fAdded = 0;
  for (const auto& kCell : m_kCom_FightConfirmList)
    fAdded += kCell->PlayAnimation(AnimationName::UI_SHOW, fDelay + fAdded);
  return fAdded;
}

void UI_Page_FightConfirm_Area::_refreshRecruitButton() {
  Troop().GetAllTroopUnitTypeIDList(m_kAllTroopUnitTypeIDList);
  const bool bCanRecruit = LC_Helper::GetCanRecruitUnitInTroop(m_kAllTroopUnitTypeIDList);
  // This is polled, so the button is touched only when its state really changes.
  if (bCanRecruit != m_kBtn_RecruitAll->ButtonEnable()) m_kBtn_RecruitAll->SetButtonEnable(bCanRecruit);
}

bool UI_Page_FightConfirm_Area::_hasSoldiers() { return Troop().GetUnitCountInTroop() > 0; }

bool UI_Page_FightConfirm_Area::_hasSoldiersOrWarn() {
  if (_hasSoldiers()) return true;
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING, "You need soldier to claim a war");
  return false;
}

LC_SceneManager::SceneInfoRef UI_Page_FightConfirm_Area::_describeBattle(LC_Helper::MapLogicType eKind) const {
  const auto* kArea = Tables().m_kCSVWorldAreaConfig.NeedEntry(m_iWorldAreaID, "Can't Find Area Config ");
  if (!kArea) return nullptr;
  auto kBattle = std::make_shared<LC_SceneManager::SceneInfo>();
  kBattle->m_kSceneResName = kArea->_kSceneResName;
  kBattle->m_eActiveMapLogicType = eKind;
  kBattle->m_kVariableMap.SetInt(SceneKey::WORLD_AREA_ID, m_iWorldAreaID);
  return kBattle;
}

// In this order the screen finds a scene loading when it goes, and leaves the menu folded.
void UI_Page_FightConfirm_Area::_startBattle(LC_SceneManager::SceneInfoRef kBattle) {
  LC_SceneManager::Instance()->ShowScene(std::move(kBattle));
  UI_Manager::Instance()->HideUISystem(UI_SYSTEM_FIGHTCONFIRM, false);
}
