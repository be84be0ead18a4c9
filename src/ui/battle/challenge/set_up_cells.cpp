/*
 * Draws the unit cells of the set-up pages and carries a unit from a candidate to a slot. A
 * candidate's drag function puts its unit type into the dragging node when that node appears; the
 * slot under the drop reads it from there and sends the mode's set-slot command. Nothing is drawn
 * at the drop: the slot's watch notices the changed record and frame redraws it. SetData has to
 * come before a slot is used, since it supplies the mode that the other methods go through.
 */
#include "ui/battle/challenge/set_up_cells.h"

#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/rules/unit_values.h"
#include "presentation/audio/effect_sound.h"
#include "ui/battle/challenge/challenge_modes.h"
#include "ui/framework/screen_motions.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_Challenge_UnitCard)
PLATFORM_CLASS(UI_Com_Challenge_FightUnitDragNode)
PLATFORM_CLASS(UI_Com_Challenge_FightUnitDragFunc)
PLATFORM_CLASS(UI_Com_Challenge_CandidateUnitEntry)
PLATFORM_CLASS(UI_Com_ChallengeEndless_CandidateUnitEntry)
PLATFORM_CLASS(UI_Com_ChallengePush_CandidateUnitEntry)
PLATFORM_CLASS(UI_Com_Challenge_FightUnitEntry)
PLATFORM_CLASS(UI_Com_ChallengeEndless_FightUnitEntry)
PLATFORM_CLASS(UI_Com_ChallengePush_FightUnitEntry)

namespace {

constexpr float SHOW_SECONDS = 0.2f;

float PlayPushCell(SceneObject& kCell, AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return fDelay;
  killMotions(kCell);
  // Set at once and not after the delay, or a cell waiting its turn would stand there in its old
  // size.
  kCell.setScale({});
  scaleTo(kCell, 1, SHOW_SECONDS).delay(fDelay).ease(Ease::InCubic);
  return fDelay;
}

}  // namespace

bool UI_Com_Challenge_UnitCard::Show(int iUnitTypeID) {
  // A type without a row leaves the card as it was, and the false keeps a slot from announcing a
  // change.
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(iUnitTypeID, "Can't find unit config ");
  if (!kUnit) return false;
  m_kEmblem->Show(*kUnit);
  m_kEmblem->ShowLevel(LC_Helper::GetUnitAttributeLevelFromAssets(iUnitTypeID));
  if (m_kText_Capacity) m_kText_Capacity->text = toText(LC_Helper::GetUnitTroopCapacityFromAssets(iUnitTypeID));
  const int iCapacityLevel = LC_Helper::GetUnitCapacityLevelFromAssets(iUnitTypeID);
  // The level counts from 0 and the backing is image 0, so level 0 lights the backing alone and
  // level 2 lights images 0, 1 and 2.
  for (int i = 0; i < std::ssize(m_kImages_StarFill); ++i)
    UI_Helper::SetActive(m_kImages_StarFill[i], i <= iCapacityLevel);
  return true;
}

// ---- Dragging

void UI_Com_Challenge_FightUnitDragNode::SetData(int iUnitTypeID) {
  m_iUnitTypeID = iUnitTypeID;
  m_kImage_UnitIcon->sprite = UI_Helper::GetVecTypeIcon(VT_UNIT, iUnitTypeID);
}

void UI_Com_Challenge_FightUnitDragFunc::Init(UI_Com_Challenge_FightUnitDragNode& kDraggingNode, int iUnitTypeID) {
  UI_Com_DragFuncBase::Init(rectOf(kDraggingNode.object()));
  m_kDraggingNode = kDraggingNode;
  m_iUnitTypeID = iUnitTypeID;
}

void UI_Com_Challenge_FightUnitDragFunc::_showDragingNode() {
  UI_Com_DragFuncBase::_showDragingNode();
  // The dragging node is shared by the page's candidates, so it has to be told its unit anew
  // whenever a drag shows it.
  m_kDraggingNode->SetData(m_iUnitTypeID);
}

// ---- Candidates

void UI_Com_Challenge_CandidateUnitEntry::_setUnit(int iUnitTypeID, UnitCallback kAutoConfiguration) {
  m_iUnitTypeID = iUnitTypeID;
  m_kAutoConfiguration = std::move(kAutoConfiguration);
  object().name = std::string(classInfo().name) + "|" + toText(iUnitTypeID);
  m_kCard->Show(iUnitTypeID);
}

// Stops the colour motion that _showSelected may have left on the card's back.
void UI_Com_Challenge_CandidateUnitEntry::_tidyUp() { killMotions(*m_kCard->m_kEmblem->m_kImage_Back); }

void UI_Com_ChallengeEndless_CandidateUnitEntry::SetData(int iUnitTypeID, UnitCallback kAutoConfiguration,
                                                         UnitCallback kOnSelect) {
  _setUnit(iUnitTypeID, std::move(kAutoConfiguration));
  m_kOnSelect = std::move(kOnSelect);
  // Read after _setUnit has drawn the card. _showSelected works from this colour and not from the
  // present one, so choosing a cell twice does not darken it twice.
  m_kRankColor = m_kCard->m_kEmblem->m_kImage_Back->color;
}

float UI_Com_ChallengeEndless_CandidateUnitEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName == AnimationName::UI_SHOW) {
    FadeIn(*m_kCanvasGroup, SHOW_SECONDS).delay(fDelay);
    UI_Helper::Tween_ScaleAnim_Default(m_kUINode, false, SHOW_SECONDS, fDelay);
  }
  if (eAnimationName == AnimationName::UI_SPECIAL_1) _showSelected(true);
  if (eAnimationName == AnimationName::UI_SPECIAL_2) _showSelected(false);
  return fDelay;
}

void UI_Com_ChallengeEndless_CandidateUnitEntry::_showSelected(bool bSelected) {
  constexpr float SECONDS = 0.1f, DARKER = 0.7f, FAINTER = 0.9f, PRESSED = 0.9f;
  Picture& kBack = *m_kCard->m_kEmblem->m_kImage_Back;
  // Selecting and deselecting can follow within a tenth of a second; the earlier motions must not
  // go on against the new ones.
  killMotions(kBack);
  killMotions(*m_kUINode);
  const Color kRank = m_kRankColor;
  colorTo(kBack, bSelected ? Color{kRank.r * DARKER, kRank.g * DARKER, kRank.b * DARKER, kRank.a * FAINTER} : kRank,
          SECONDS);
  MotionChain kPress;
  // A selected cell dips to 0.9 and comes back, 0.2 seconds in all. A deselected one only goes to
  // 1, which also mends a dip that was cut short.
  if (bSelected) kPress.then(scaleTo(*m_kUINode, PRESSED, SECONDS));
  kPress.then(scaleTo(*m_kUINode, 1, SECONDS));
}

void UI_Com_ChallengeEndless_CandidateUnitEntry::OnBtn_Select() {
  if (m_kOnSelect) m_kOnSelect(m_iUnitTypeID);
}

void UI_Com_ChallengeEndless_CandidateUnitEntry::OnBtn_DoubleClick() {
  UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_BUTTON_CLICK_2);
  if (m_kAutoConfiguration) m_kAutoConfiguration(m_iUnitTypeID);
}

float UI_Com_ChallengePush_CandidateUnitEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PlayPushCell(object(), eAnimationName, fDelay);
}

void UI_Com_ChallengePush_CandidateUnitEntry::OnBtn_DoubleClick() {
  if (m_kAutoConfiguration) m_kAutoConfiguration(m_iUnitTypeID);
}

// ---- Slots

void UI_Com_Challenge_FightUnitEntry::SetData(const UI_ChallengeMode& kMode,
                                              UI_Com_Challenge_FightUnitDragNode& kDraggingNode, int iIndex) {
  m_kMode = &kMode;
  m_kDraggingNode = kDraggingNode;
  m_iIndex = iIndex;
  // Watches the tag for this index, the same index that UnitInSlot and the set-slot command are
  // given.
  m_kWatch.Start(0.2f).Add(kMode.m_eSlotTag, iIndex);
  object().setScale({1, 1, 1});  // the screen may have gone in the middle of a pop
  _refreshUI();
}

bool UI_Com_Challenge_FightUnitEntry::_refreshUI() {
  const int iUnitTypeID = m_kMode->UnitInSlot(m_iIndex);
  UI_Helper::SetActive(m_kNode_Content, iUnitTypeID >= 1);
  // True for an empty slot too, since becoming empty is a change worth showing; false only if the
  // card found no row for the unit.
  return iUnitTypeID < 1 || m_kCard->Show(iUnitTypeID);
}

void UI_Com_Challenge_FightUnitEntry::frame() {
  // SetData calls _refreshUI directly, so opening the page brings no pop or sound from _onChanged;
  // a later change of the record does.
  if (m_kWatch.Changed() && _refreshUI()) _onChanged();
}

void UI_Com_Challenge_FightUnitEntry::OnDrop(PointerEvent&) {
  // Only a visible dragging node means that a unit is being carried. Without this check a drop
  // could set the slot to the unit of an earlier drag.
  if (!m_kDraggingNode || !m_kDraggingNode->object().on()) return;
  UI_Helper::SetActive(m_kDraggingNode, false);
  m_kMode->m_kSetSlot(m_iIndex, m_kDraggingNode->UnitTypeID());
}

// 0 is what UnitInSlot gives for an empty slot, so setting it takes the unit out.
void UI_Com_Challenge_FightUnitEntry::OnBtn_Clear() { m_kMode->m_kSetSlot(m_iIndex, 0); }

void UI_Com_ChallengeEndless_FightUnitEntry::_onChanged() {
  PlayAnimation(AnimationName::UI_SHOW, 0);
  // _refreshUI has just switched the content to match the record, so its state tells whether a
  // unit came or went.
  PlayEffectSound(m_kNode_Content->on() ? "UE_Troop_On" : "UE_Troop_Off");
}

float UI_Com_ChallengeEndless_FightUnitEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return fDelay;
  UI_Helper::Tween_ScaleXAnim_Default(this, false, 0.3f, fDelay);
  return fDelay + 0.1f;
}

float UI_Com_ChallengePush_FightUnitEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  return PlayPushCell(object(), eAnimationName, fDelay);
}
