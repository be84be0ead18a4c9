/*
 * Lets the player pick a metal for a node from a ring, and lights a line as far as its nodes are
 * valid. A press on a ring entry goes through the selector to the node's SetData, then the ring
 * closes and ST_UI_SYS_UNITLAB_MAGICCIRCLE is marked. The line watches that semaphore rather than
 * the nodes, so code that changes a node by other means has to mark it too. On each refresh the
 * line counts its lit parts anew and sends an effect along them.
 */
#include "ui/meta/unitlab/sephirothic_widgets.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "playerdata/rules/sephirothic_tree.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;
using Entry = UI_Com_SephirothicNodeSelector_Entry;
using Selector = UI_Com_SephirothicNodeSelector;

PLATFORM_CLASS(UI_Com_SephirothicNodeSelector_Entry)
PLATFORM_CLASS(UI_Com_SephirothicNodeSelector)
PLATFORM_CLASS(UI_Com_SephirothicNode)
PLATFORM_CLASS(UI_Com_SephirothicPath::PartialLineConfig)
PLATFORM_CLASS(UI_Com_SephirothicPath)

namespace {

constexpr float POLL_SECONDS = 0.2f;
constexpr int FIRST_METAL_NODE = 3;
constexpr Color GREY{0.5f, 0.5f, 0.5f, 1}, LIT_SIGN{1, 1, 1, 0.6f}, DIM_SIGN{0, 0, 0, 0.6f};

const LC_SephirotNode* FindNode(int iNodeIndex) { return LC_SephirothicTree::Instance()->GetSephirotNode(iNodeIndex); }

// A single piece is enough here; what an attempt costs plays no part.
bool OwnsMetalOf(const LC_SephirotNode& kNode) { return Player().m_kAsset_Cash.GetCash(kNode.m_i7MetalCashType) > 0; }

void Light(Picture& kDisc, Picture& kSign, const LC_SephirotNode& kNode, bool bLit) {
  kDisc.color = bLit ? kNode.m_kNodeColor : kNode.m_kNodeColor * GREY;
  kSign.color = bLit ? LIT_SIGN : DIM_SIGN;
}

}  // namespace

// ---- The ring

void Entry::SetData(int iNodeIndex, OnSelectEntry kDeleage) {
  m_iNodeIndex = iNodeIndex;
  m_kDelegate_SelectEntry = std::move(kDeleage);
  // Stopped before the lookup, so an entry with an unknown node or one without a metal is left
  // unwatched. _refreshUI relies on this, as it uses the node without a check.
  m_kWatch.Stop();
  const LC_SephirotNode* kNode = FindNode(iNodeIndex);
  if (!kNode || kNode->m_i7MetalCashType == 0) return GS_Debug::LogError("UnDefine Node ", iNodeIndex);
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, kNode->m_i7MetalCashType);
  _refreshUI();
}

void Entry::_refreshUI() {
  const LC_SephirotNode& kNode = *FindNode(m_iNodeIndex);
  m_kCom_Btn->pressable = OwnsMetalOf(kNode);
  UI_Helper::SetSprite(*m_kImage_NodeSymbolIcon, UI_Helper::GetCashIcon(kNode.m_i7MetalCashType));
  Light(*m_kImage_BackGround, *m_kImage_NodeSymbolIcon, kNode, m_kCom_Btn->pressable);
}

void Entry::OnBtn_SelectEntry() {
  if (m_kDelegate_SelectEntry) m_kDelegate_SelectEntry(m_iNodeIndex);
}

void Selector::Init(UI_Com_SephirothicNode& kUISys) {
  m_kUISys = kUISys;
  m_kRing->Shut();
  int iNodeIndex = FIRST_METAL_NODE;
  // The entries follow the node numbers without gaps: the first gets 3, the second 4. Their
  // callbacks hold this selector, so it must live as long as they can be pressed.
  for (const auto& kEntry : m_kCanSelectEntries)
    kEntry->SetData(iNodeIndex++, [this](int iPicked) { _delegate_SelectEntry(iPicked); });
}

void Selector::OnBtn_Select() {
  if (!m_kRing->IsOpen()) PlayAnimation(AnimationName::UI_SHOW, 0);
}

float Selector::PlayAnimation(AnimationName eAnimationName, float) {
  if (eAnimationName == AnimationName::UI_SHOW) m_kRing->Open();
  else if (eAnimationName == AnimationName::UI_HIDE) m_kRing->Close();
  return 0;
}

void Selector::_delegate_SelectEntry(int iNodeIndex) {
  // The stock is checked again because the entry may be up to a poll behind: a metal spent since
  // then gives a dim, invalid node. The node is set before the mark, so the line reads its new
  // state.
  m_kUISys->SetData(iNodeIndex, /*bCheckResource*/ true);
  PlayAnimation(AnimationName::UI_HIDE, 0);
  LC_Helper::MarkSemaphore(LC_SemaphoreManager::ST_UI_SYS_UNITLAB_MAGICCIRCLE);
}

// ---- A node

void UI_Com_SephirothicNode::Init(bool bSymbolNode) {
  m_bSymbolNode = bSymbolNode;
  SetData(0, /*bCheckResource*/ false);
  SetInteractable(true);
  if (m_kNode_Selector) m_kNode_Selector->Init(*this);
}

void UI_Com_SephirothicNode::SetData(int iNodeIndex, bool bCheckResource) {
  m_iNodeIndex = iNodeIndex;
  // Invalid until proven otherwise, which covers both early returns below.
  m_bValidNode = false;
  if (iNodeIndex < 1) {
    m_kImage_BackGround->color = GREY;
    UI_Helper::SetSprite(*m_kImage_NodeSymbolIcon,
                         UI_SpriteManager::Instance()->LoadAtlasSprite("SymbolIcon", "symbol_Unkown"));
    return;
  }
  const LC_SephirotNode* kNode = FindNode(iNodeIndex);
  if (!kNode) return;
  const int iMetal = kNode->m_i7MetalCashType;
  // Judged once, at this call. If the metal runs out later, the node stays valid until SetData is
  // called again.
  m_bValidNode = !bCheckResource || OwnsMetalOf(*kNode);
  UI_Helper::SetSprite(*m_kImage_NodeSymbolIcon,
                       m_bSymbolNode ? UI_Helper::GetSymbolIcon(iMetal) : UI_Helper::GetCashIcon(iMetal));
  Light(*m_kImage_BackGround, *m_kImage_NodeSymbolIcon, *kNode, m_bValidNode);
}

void UI_Com_SephirothicNode::SetInteractable(bool bInteractable) {
  UI_Helper::SetActive(m_kNode_Selector, bInteractable);
}

int UI_Com_SephirothicNode::GetNodeCashType() const {
  return IsValidNode() ? FindNode(m_iNodeIndex)->m_i7MetalCashType : 0;
}

// ---- A line

void UI_Com_SephirothicPath::Init() {
  m_kWatch.Start(POLL_SECONDS).Add(LC_SemaphoreManager::ST_UI_SYS_UNITLAB_MAGICCIRCLE);
  // Segments that belong to no part keep this grey, since _refreshUI colours only those listed in
  // a part.
  _clearPartialLineColor(GREY);
  _refreshUI();
}

void UI_Com_SephirothicPath::_refreshUI() {
  const auto Holds = [](const UI_Com_SephirothicNode* kEnd) { return !kEnd || kEnd->IsValidNode(); };
  // Light must reach a part from the start without a break. With four parts and an invalid node at
  // the end of the third, m_iLitParts is 2, and the fourth stays dark even if both its own ends
  // are valid. An end without a node counts as valid.
  const auto kFirstDark = std::ranges::find_if_not(m_kPartialLineConfigList, [&](const PartialLineConfig& kPart) {
    return Holds(kPart.m_kNode_Start) && Holds(kPart.m_kNode_End);
  });
  m_iLitParts = static_cast<size_t>(kFirstDark - m_kPartialLineConfigList.begin());
  for (size_t i = 0; i < m_kPartialLineConfigList.size(); ++i)
    _setPartialLineColor(i, i < m_iLitParts ? m_kLineColor_Light : m_kLineColor_Dark);

  // The old flight follows the old waypoints, so it has to end before a new one is sent. With no
  // lit part the effect stays hidden.
  killMotions(*m_kEffect);
  UI_Helper::SetActive(m_kEffect, false);
  if (m_iLitParts > 0) _sendEffect();
}

void UI_Com_SephirothicPath::_clearPartialLineColor(Color kColor) {
  for (int i = 0; i < m_kVectorLine->count(); ++i) m_kVectorLine->setColor(i, kColor);
}

void UI_Com_SephirothicPath::_setPartialLineColor(size_t iPartialIndex, Color kColor) {
  for (const int iSegment : m_kPartialLineConfigList[iPartialIndex].m_kVectorLineSegementList)
    m_kVectorLine->setColor(iSegment, kColor);
}

// Each point once, also where two parts share it.
std::vector<Vec3> UI_Com_SephirothicPath::_litWaypoints() const {
  std::vector<int> kPassed;
  std::vector<Vec3> kWaypoints;
  // Segment n joins points n and n + 1, so segments 0, 1 and 2 pass 0, 1, 1, 2, 2, 3 and leave 0,
  // 1, 2, 3. Points are taken relative to point 0 and flattened, to suit an effect that moves in
  // local space from its origin.
  const auto Pass = [&](int iPoint) {
    if (std::ranges::find(kPassed, iPoint) != kPassed.end()) return;
    kPassed.push_back(iPoint);
    const Vec3 kFromStart = m_kVectorLine->point(iPoint) - m_kVectorLine->point(0);
    kWaypoints.push_back({kFromStart.x, kFromStart.y, 0});
  };
  for (size_t i = 0; i < m_iLitParts; ++i)
    for (const int iSegment : m_kPartialLineConfigList[i].m_kVectorLineSegementList) {
      Pass(iSegment);
      Pass(iSegment + 1);
    }
  return kWaypoints;
}

void UI_Com_SephirothicPath::_sendEffect() {
  constexpr UnitsPerSecond kSpeed{200};
  constexpr float fDelay = 3;
  // Hidden while it jumps back to the origin, so that the return is not seen. It also ends the
  // hiding by _refreshUI, which lasts through the first delay.
  const auto SetOut = [this] {
    UI_Helper::SetActive(m_kEffect, false);
    m_kEffect->setPosition({});
    UI_Helper::SetActive(m_kEffect, true);
  };
  m_kEffect->setPosition({});
  alongPath(*m_kEffect, _litWaypoints(), Space::Local, kSpeed)
    .ease(Ease::OutCubic)
    .delay(fDelay)
    .loop(Loop::Restart)
    .whenStarted(SetOut)
    .whenLooped(SetOut);
}
