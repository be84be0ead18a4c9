#include "ui/meta/achievements/achivement_pages.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/rules/rewards.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/value_texts.h"
#include "ui/meta/achievements/achivement_screen.h"

using namespace platform;

PLATFORM_CLASS(UI_Achivement_Face)
PLATFORM_CLASS(UI_Com_Achivement_Entry)
PLATFORM_CLASS(UI_Page_Achivement_List)
PLATFORM_CLASS(UI_Com_Achivement_RewardEntry)
PLATFORM_CLASS(UI_Page_Achivement_Detail)
PLATFORM_CLASS(UI_Com_Achivement_IntegralRewardEntry)
PLATFORM_CLASS(UI_Page_Achivement_Integral)

namespace {

constexpr float POLL_SECONDS = 0.2f, CELL_STEP = 0.1f, HALF_STEP = 0.2f;
constexpr UI_CellPop HALF_POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1,
                              UI_SFXHelper::SET_UI_PAGE_HIDE_1};
constexpr float RULER_AWAY = 120, RULER_COMES_AT = 0.5f, RULER_SECONDS = 0.5f;

struct StateLook {
  Color m_kIcon, m_kTrophy;
  bool m_bMarked;
};
const StateLook OPEN_LOOK{ColorOf255(118, 215, 255).withAlpha(149 / 255.0f), {0, 0, 0, 1}, false};
const StateLook RECEIVED_LOOK{ColorOf255(135, 135, 135).withAlpha(149 / 255.0f), {1, 1, 1, 1}, true};

const StateLook* LookOf(LC_Achivement_Base::StateType eState) {
  switch (eState) {
    case LC_Achivement_Base::ST_IDLE:
    case LC_Achivement_Base::ST_CAN_COMPLETE: return &OPEN_LOOK;
    case LC_Achivement_Base::ST_COMPLETE: return &RECEIVED_LOOK;
  }
  return nullptr;
}

LC_AchivementManager& Achivements() { return *LC_AchivementManager::Instance(); }

}  // namespace

// ---- What cell and page share

const CF_AchivementConfig::DataEntry* UI_Achivement_Face::_showRow(int iAchivementID) {
  m_iAchivementID = iAchivementID;
  const auto* kRow = Tables().m_kCSVAchivementConfig.NeedEntry(iAchivementID, "Can't find achivement config ");
  if (!kRow) return nullptr;
  m_kImage_Icon->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("SymbolIcon", kRow->_kIconPath);
  m_kImage_Trophy->sprite = UI_Helper::GetAchivementTrophyIcon(kRow->_iQuality);
  m_kText_Name->text = kRow->_kName;
  return kRow;
}

const LC_Achivement_Base* UI_Achivement_Face::_showState(std::string_view kComplaint) {
  const LC_Achivement_Base* kAchivement = Achivements().GetAchivement(m_iAchivementID);
  if (!kAchivement) {
    GS_Debug::LogError(kComplaint, m_iAchivementID);
    return nullptr;
  }
  const StateLook* kLook = LookOf(kAchivement->GetStateType());
  if (!kLook) {
    GS_Debug::LogError("Unknoew achivement state ", static_cast<int>(kAchivement->GetStateType()));
    return nullptr;
  }
  m_kImage_Icon->color = kLook->m_kIcon;
  m_kImage_Trophy->color = kLook->m_kTrophy;
  UI_Helper::SetActive(m_kNode_State_Complete, kLook->m_bMarked);
  return kAchivement;
}

// ---- The list

void UI_Com_Achivement_Entry::SetData(UI_Page_Achivement_List& kUISys, int iAchivementID) {
  m_kUISys = kUISys;
  const auto* kRow = _showRow(iAchivementID);
  if (!kRow) return;
  for (const auto& kBack : m_kImages_Back)
    object().find<UI_Tab>()->Tint(kBack, UT_ColorPlatte::Instance()->GetRankColor(kRow->_iRank));
  m_kCom_NewContentNotify->SetData({{LC_Asset_Notify::NT_ACHIVEMENT, iAchivementID}});
  Refresh();
}

void UI_Com_Achivement_Entry::Refresh() { _showState("Can't find LC_Achivement_Base:"); }

void UI_Com_Achivement_Entry::OnBtn_Select() {
  PlayEffectSound("UE_Sold");
  if (m_kUISys) m_kUISys->OnSelectAchivementEntry(AchivementID());
}

void UI_Page_Achivement_List::created() {
  m_kList.Init(*m_kLoopScrollRect, *this, &UI_Page_Achivement_List::OnAddNewScrollRectItem, CELL_STEP);
}

void UI_Page_Achivement_List::Init(UI_Sys_Achivement& kUISys) { m_kUISys = kUISys; }

void UI_Page_Achivement_List::Show() {
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ACHIVEMENT_CONTENT);
  OnSelectAchivementEntry(-1);
  m_kList.Refill(_orderAchovementList());
}

void UI_Page_Achivement_List::Hide() { m_kList.Clear(); }

// Rewards that wait, then goals in progress, both from the table's end; last what was received, from its beginning.
std::vector<int> UI_Page_Achivement_List::_orderAchovementList() {
  std::vector<int> kIDs;
  int iWaiting = 0;
  for (const auto& kRow : Tables().m_kCSVAchivementConfig) {
    const LC_Achivement_Base* kAchivement = Achivements().GetAchivement(kRow._iID);
    if (!kAchivement) continue;
    switch (kAchivement->GetStateType()) {
      case LC_Achivement_Base::ST_CAN_COMPLETE:
        kIDs.insert(kIDs.begin(), kRow._iID);
        ++iWaiting;
        break;
      case LC_Achivement_Base::ST_IDLE: kIDs.insert(kIDs.begin() + iWaiting, kRow._iID); break;
      case LC_Achivement_Base::ST_COMPLETE: kIDs.push_back(kRow._iID); break;
      default: GS_Debug::LogError("Can't Find StateType ", static_cast<int>(kAchivement->GetStateType()));
    }
  }
  return kIDs;
}

// The first cell comes only when the screen has faded in, and the detail page with it.
void UI_Page_Achivement_List::OnAddNewScrollRectItem(UI_Com_Achivement_Entry& kCell, int iAchivementID) {
  kCell.SetData(*this, iAchivementID);
  if (m_kList.Chosen() < 1) OnSelectAchivementEntry(iAchivementID);
}

void UI_Page_Achivement_List::OnSelectAchivementEntry(int iAchivementID) {
  m_kList.Choose(iAchivementID);
  m_kUISys->OnSelectAchivement(iAchivementID);
}

void UI_Page_Achivement_List::_refreshUI() {
  if (m_kList.Chosen() < 1) return;
  OnSelectAchivementEntry(m_kList.Chosen());
  for (UI_Com_Achivement_Entry* kCell : object().findBelow<UI_Com_Achivement_Entry>()) kCell->Refresh();
}

// ---- The chosen one

void UI_Com_Achivement_RewardEntry::SetData(const ContentVector& kContent) {
  m_kImage_Icon->sprite = UI_Helper::GetVecTypeIcon(kContent);
  m_kText_Count->text = std::to_string(CountOf(kContent));
}

void UI_Page_Achivement_Detail::Hide() {
  for (SceneObject* kHalf : {m_kNode_Detail.get(), m_kNode_Reward.get()}) {
    killMotions(*kHalf);
    kHalf->setScale({});
  }
}

void UI_Page_Achivement_Detail::SetData(int iAchivementID) {
  const auto* kRow = _showRow(iAchivementID);
  if (!kRow) return;
  m_kIconBack->color = m_kNameBack->color = UT_ColorPlatte::Instance()->GetRankColor(kRow->_iRank);
  m_kText_Detail->text = kRow->_kDescript;
  FillCells(m_kComs_RewardEntry, LC_Helper::ParseOptionalContents(kRow->_kReward),
            [](auto& kCell, const ContentVector& kReward) { kCell.SetData(kReward); });
  _refreshUI();
}

void UI_Page_Achivement_Detail::_refreshUI() {
  const LC_Achivement_Base* kAchivement = _showState("Can't find achivement ");
  if (!kAchivement) return;
  const auto [iProgress, iTarget] = kAchivement->GetProcessState();
  m_kText_ProcessState->text = UI_Text::OutOf(iProgress, iTarget);
  m_kImage_ProcessFill->fill = FillOf(iProgress, iTarget);
  UI_Helper::SetActive(m_kBtn_ReceiveReward, kAchivement->GetStateType() != LC_Achivement_Base::ST_COMPLETE);
  m_kBtn_ReceiveReward->SetButtonEnable(kAchivement->GetStateType() == LC_Achivement_Base::ST_CAN_COMPLETE);
}

void UI_Page_Achivement_Detail::OnBtn_Receive() { LC_LogicCommand::Command_ReceiveAchivementReward(AchivementID()); }

float UI_Page_Achivement_Detail::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  const bool bShows = eAnimationName == AnimationName::UI_SHOW;
  if (!HALF_POP.Play(bShows ? m_kNode_Detail : m_kNode_Reward, eAnimationName, fDelay)) return fDelay;
  HALF_POP.Play(bShows ? m_kNode_Reward : m_kNode_Detail, eAnimationName, fDelay + HALF_STEP);
  return fDelay + 2 * HALF_STEP;
}

// ---- The points

void UI_Com_Achivement_IntegralRewardEntry::SetData(int iCurIntegral, const AchivementIntegralCondig& kConfig) {
  m_kText_IntegralValue->text = std::to_string(kConfig.m_iIntegralValue);
  m_kText_MagicForceCount->text = std::to_string(kConfig.m_iMagicForceValue);
  object().setScale({1, 1, 1});  // the screen may have closed in the middle of a pop
  m_kCom_Tab->SetTabSelect(iCurIntegral >= kConfig.m_iIntegralValue);
}

void UI_Page_Achivement_Integral::OnShow() {
  UI_Base::OnShow();
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_ACHIVEMENT_CONTENT);
  _refreshUI();
  PlayAnimation(AnimationName::UI_SHOW, RULER_COMES_AT);
}

void UI_Page_Achivement_Integral::OnHide() {
  UI_Base::OnHide();
  PlayAnimation(AnimationName::UI_HIDE, 0);
}

void UI_Page_Achivement_Integral::_refreshUI() {
  const int iPoints = Achivements().CurIntegralValue(), iTotal = Achivements().TotalIntegralValue();
  const float fLength = m_kRectTransform_Ruler->size().x;
  FillCells(m_kRewards, Achivements().AchivementIntegralList(), [=](auto& kMarker, const auto& kLevel) {
    rectOf(kMarker.object())->place = {fLength * FillOf(kLevel.m_iIntegralValue, iTotal), 0, 0};
    kMarker.SetData(iPoints, kLevel);
  });
  m_kProgress->value = FillOf(iPoints, iTotal);
}

float UI_Page_Achivement_Integral::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  const bool bShows = eAnimationName == AnimationName::UI_SHOW;
  if (!bShows && eAnimationName != AnimationName::UI_HIDE) return fDelay;
  killMotions(*m_kMainNode);
  if (bShows) m_kMainNode->place.y = RULER_AWAY;
  placeAxisTo(*m_kMainNode, Axis::Y, bShows ? 0 : RULER_AWAY, RULER_SECONDS).delay(fDelay).ease(Ease::OutBack);
  return fDelay;
}
