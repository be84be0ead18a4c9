#include "battle/units/input/unit_selector.h"

#include "core/helpers/lists.h"
#include "core/shared/take_turn.h"
#include "core/shared/time_manager.h"
#include "core/tables/game_data.h"
#include "presentation/audio/sound_cell.h"

using namespace platform;

namespace {

constexpr float SELECT_GAP = 1, TAUNT_GAP = 2, MOVE_GAP = 1;  // seconds
constexpr int MOST_TYPES_AT_ONCE = 3, MOST_COPIES = 5;
constexpr float VOICE_SCATTER = 3;

}  // namespace

void LC_UnitSelector::PlayUnitSelectAudio(int iUnitTypeID) {
  if (TakeTurn(m_fLastPlayUnitSelectAudioTime, SELECT_GAP)) _playVoice(iUnitTypeID, Voice::Select);
}

void LC_UnitSelector::PlayUnitTauntAudio(int iUnitTypeID) {
  if (TakeTurn(m_fLastPlayUnitSelectAudioTime, SELECT_GAP)) _playVoice(iUnitTypeID, Voice::Taunt);
}

void LC_UnitSelector::PlayAllUnitSelectAudio() {
  if (m_kSelectUnitTypeMap.empty()) return;
  if (TakeTurn(m_fLastPlayUnitSelectAudioTime, SELECT_GAP)) _playVoicesOfSelection(Voice::Select);
}

void LC_UnitSelector::PlayAllUnitsTauntAudio() {
  if (TakeTurn(m_fLastPlayUnitTauntAudioTime, TAUNT_GAP)) _playVoicesOfSelection(Voice::Taunt);
}

void LC_UnitSelector::PlayAllUnitsMoveAudio() {
  if (TakeTurn(m_fLastPlayUnitMoveAudioTime, MOVE_GAP)) _playVoicesOfSelection(Voice::Move);
}

void LC_UnitSelector::_playVoicesOfSelection(Voice eVoice) {
  _updateSelectionCenter();
  std::vector<int> kTypes;
  for (const auto& [iUnitTypeID, iCount] : m_kSelectUnitTypeMap) kTypes.push_back(iUnitTypeID);
  for (int iUnitTypeID : UT_Helper::RandomPickList(kTypes, MOST_TYPES_AT_ONCE, lookRandom()))
    if (!_playVoice(iUnitTypeID, eVoice)) return;
}

// False for a type that the table lacks.
bool LC_UnitSelector::_playVoice(int iUnitTypeID, Voice eVoice) const {
  const auto* kRow = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  if (!kRow) return false;
  const SoundCell kCell(eVoice == Voice::Select  ? kRow->_kSelectAudio
                        : eVoice == Voice::Taunt ? kRow->_kTauntAudio
                                                 : kRow->_kMoveAudio);
  kCell.Play3D(GetSelectionCenterPos() + lookRandom().inBall() * VOICE_SCATTER, MOST_COPIES);
  return true;
}
