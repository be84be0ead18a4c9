/*
 * Turns the command buttons into selections and orders for the troop. The selecting buttons meet
 * in _select, which hands the keys to m_kUISys and marks the matching tab. Whether groups are
 * being configured is kept in m_kUISys, not here; the page reads it again and again and adapts its
 * nodes. Init has to run before Show or any selecting button, since they use m_kUISys without a
 * check.
 */
#include "ui/battle/troop/command_page.h"

#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "ui/battle/shown_logic.h"
#include "ui/battle/troop/fight_troop.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sfx_helper.h"
#include "ui/framework/widgets/animation_state.h"
#include "ui/framework/widgets/tab.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(UI_Com_FightTroop_MarshalTag)
PLATFORM_CLASS(UI_Page_FightTroop_Command)

namespace {

constexpr float POP_LENGTH = 0.3f, POP_TIME_ADDED = 0.1f;  // what follows need not wait for its end
// None of the tab ids in TroopSelectType is 0, so this matches none of the page's tabs.
constexpr int NO_TAB = 0;

void PlayClick() { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_3); }

// Those of the troop, and those who fight in a challenge without being in it.
std::vector<int> TypesOfGroup(int iMarshalType) {
  const LC_Asset_Troop& kTroop = Player().m_kAsset_Troop;
  std::vector<int> kTypes = kTroop.GetTroopUnitTypeIDListByMarshalType(iMarshalType);
  // Without a map logic on show, the troop's own list is the whole answer. Types the troop already
  // has are skipped, so none of them is listed a second time.
  if (const LC_MapLogicBase* kBattle = ShownMapLogic())
    for (int iType : kBattle->GetAllTroopRecordUnitTypeIDList())
      if (!kTroop.HaveUnitTypeID(iType) && kTroop.GetTroopMarshalType(iType) == iMarshalType) kTypes.push_back(iType);
  return kTypes;
}

}  // namespace

void UI_Com_FightTroop_MarshalTag::SetData(int iMarshalType) {
  m_iMarshalType = iMarshalType;
  // Only the three groups have a colour. For any other value the images are switched off, and the
  // default colour merely fills the argument.
  const bool bInGroup = iMarshalType >= FTMT_1 && iMarshalType <= FTMT_3;
  UI_Helper::SetImagesColor(m_kImages_Tag,
                            bInGroup ? UT_ColorPlatte::Instance()->GetTroopMarshalColor(iMarshalType) : Color{});
  for (Picture* kImage : m_kImages_Tag) UI_Helper::SetActive(kImage, bInGroup);
}

void UI_Com_FightTroop_MarshalTag::ShowEditing(bool bEditing) {
  m_kAnimationState->PlayAnimationState(bEditing ? "InEditing" : "None");
}

// ---- The page

void UI_Page_FightTroop_Command::Init(UI_Sys_FightTroop& kUISys) {
  m_kUISys = kUISys;
  m_kTimer_Update.Init(0.2f);
  int iMarshalType = FTMT_1;
  // The markers are numbered by their place in the list, the first being FTMT_1, so their order
  // there must follow the groups. A fourth would fall outside the range that SetData shows.
  for (UI_Com_FightTroop_MarshalTag* kMarker : m_kComs_FightTroopMarshalTag) kMarker->SetData(iMarshalType++);
  _showEditedGroup(FTMT_NONE);
}

void UI_Page_FightTroop_Command::Show() {
  UI_Helper::Tween_TextAnim_Shine(*m_kText_Decoration, 3, 0.2f, 0.35f);
  UI_Helper::SetActive(this, true);
  _showMode();  // the tab group sees only tabs that are on
  // This marks the tab only; the selection itself is not touched.
  m_kTabGroup_SelectType->SetTabSelect(TST_NONE);
}

void UI_Page_FightTroop_Command::Hide() {
  UI_Helper::Tween_TextAnim_Shine_Stop(*m_kText_Decoration);
  UI_Helper::SetActive(this, false);
}

float UI_Page_FightTroop_Command::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  // UI_SHOW plays as UI_MAXIMIZE but then falls through to the test below and returns 0, whereas
  // UI_MAXIMIZE and UI_MINIMIZE themselves return 0.1.
  if (eAnimationName == AnimationName::UI_SHOW) PlayAnimation(AnimationName::UI_MAXIMIZE, fDelay);
  const bool bGoes = eAnimationName == AnimationName::UI_MINIMIZE;
  if (!bGoes && eAnimationName != AnimationName::UI_MAXIMIZE) return 0;
  UI_Helper::Tween_ScaleXAnim_Default(m_kUINode, bGoes, POP_LENGTH, fDelay);
  return POP_TIME_ADDED;
}

void UI_Page_FightTroop_Command::frame() {
  // The mode can change without this page being told, so it is polled on a 0.2 second timer. Until
  // Init has run there is no m_kUISys to ask.
  if (m_kTimer_Update.IsExpire() && m_kUISys) _showMode();
}

void UI_Page_FightTroop_Command::_showMode() {
  const bool bConfiguring = m_kUISys->IsMarshalConfigMode();
  // The tip and the two buttons are opposites: selecting all or none is not offered while groups
  // are put together.
  UI_Helper::SetActive(m_kImage_ConfigMarshalModeTip, bConfiguring);
  UI_Helper::SetActive(m_kNode_SelectAll, !bConfiguring);
  UI_Helper::SetActive(m_kNode_SelectNone, !bConfiguring);
}

void UI_Page_FightTroop_Command::_showEditedGroup(int iMarshalType) {
  // Each marker is set, so the one edited before is cleared in the same pass. FTMT_NONE matches no
  // group's marker and clears them all.
  for (UI_Com_FightTroop_MarshalTag* kMarker : m_kComs_FightTroopMarshalTag)
    kMarker->ShowEditing(kMarker->m_iMarshalType == iMarshalType);
}

// ---- Selecting

void UI_Page_FightTroop_Command::_select(std::vector<int> kKeys, int iTab) {
  PlayClick();
  // The tab is marked after the selection is made, so this mark is the one that remains.
  m_kUISys->SelectTroops(std::move(kKeys));
  m_kTabGroup_SelectType->SetTabSelect(iTab);
}

void UI_Page_FightTroop_Command::ClearTroopSelectType() { m_kTabGroup_SelectType->SetTabSelect(NO_TAB); }

void UI_Page_FightTroop_Command::OnBtn_BaseCommand_SelectAll() { _select(m_kUISys->AllTroopKeys(), TST_ALL); }

void UI_Page_FightTroop_Command::OnBtn_BaseCommand_SelectNone() { _select({}, TST_NONE); }

void UI_Page_FightTroop_Command::OnBtn_BaseCommand_SelectMarshal(int iMarshalType) {
  // Tab ids run in step with the groups: the third lies 2 after FTMT_1, which gives 200 + 2,
  // TST_MARSHAL_3. Outside the configuring mode the button only selects; inside it, the group also
  // becomes the one being edited.
  _select(TypesOfGroup(iMarshalType), TST_MARSHAL_1 + (iMarshalType - FTMT_1));
  if (!m_kUISys->IsMarshalConfigMode()) return;
  m_kUISys->SetCurrentConfigMarshalType(iMarshalType);
  _showEditedGroup(iMarshalType);
}

void UI_Page_FightTroop_Command::OnBtn_MarshalConfigMode() {
  PlayClick();
  // The mode must be switched before the next step, because OnBtn_BaseCommand_SelectMarshal reads
  // it to decide whether to open the group for editing. Entering begins with the first group;
  // leaving clears the markers and keeps the selection.
  m_kUISys->SetIsMarshalConfigMode(!m_kUISys->IsMarshalConfigMode());
  if (m_kUISys->IsMarshalConfigMode()) OnBtn_BaseCommand_SelectMarshal(FTMT_1);
  else _showEditedGroup(FTMT_NONE);
}

// ---- Camera and orders

void UI_Page_FightTroop_Command::OnDoubleClick(int) {
  // Which tab was clicked does not matter, as the camera goes to the selection as a whole.
  PlayClick();
  UI_Sys_FightTroop::FocusSelection();
}

void UI_Page_FightTroop_Command::OnBtn_SelectUnitCommand_Focus() { UI_Sys_FightTroop::FocusSelection(); }

void UI_Page_FightTroop_Command::OnBtn_SelectUnitCommand_Hold() {
  constexpr Vec3 WHERE_THEY_STAND{};
  LC_UnitSelector* kSelector = LC_UnitSelector::Instance();
  // With no selector nothing happens, not even a message. With a selector but nobody living
  // selected, the player is told to choose first and no order is made.
  if (!kSelector) return;
  if (kSelector->LivingSelectUnits().empty())
    return LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING, "First choose who shall hold");
  // One order object is made for the whole selection, not one for each unit.
  kSelector->OnAICommandToAllSelectUnit(std::make_shared<LC_AICommand_UnitHold>(WHERE_THEY_STAND), WHERE_THEY_STAND);
}
