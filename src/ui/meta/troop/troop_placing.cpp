/*
 * Turns what the player wants done to the troop into logic commands with a sound, or into a
 * warning. Nothing here writes the troop's record directly: the checks read it, and the command
 * goes out when they pass. Placing by double click searches for a spot first and then ends in
 * PlaceInTroop, as a placing with a known cell does.
 */
#include "ui/meta/troop/troop_placing.h"

#include "core/tables/game_data.h"
#include "playerdata/commands/logic_command.h"
#include "playerdata/messages/message_manager.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/meta/troop/troop_drag.h"

#include <algorithm>
#include <optional>

namespace {

using Cell = LC_Asset_Troop::Cell;

const LC_Asset_Troop& Troop() { return Player().m_kAsset_Troop; }
bool IsFull() { return Troop().GetTroopCount() >= GD_UNIT_TROOP_MAX_COUNT; }

void Warn(std::string kText) {
  LC_MessageManager::Instance()->PushMessage(LC_MessageManager::MT_WARNING, std::move(kText));
}
void WarnOfLimit() { Warn("The unit has reached the upper limit."); }

std::optional<Cell> FirstFreeSpot(const CF_TroopShapeConfig::DataEntry& kShape) {
  const auto IsEmpty = [](Cell kCell) { return Troop().GetGridData(kCell.x, kCell.y) == 0; };
  std::vector<Cell> kCovered;
  for (int i = 0; i < TROOP_GRID_CELLS; ++i) {
    const Cell kStart = TroopCellAt(i);
    LC_Asset_Troop::ComputOverlappedGridIndices(kStart.x, kStart.y, static_cast<uint32_t>(kShape._iShapeDec), kCovered);
    // A start that covers fewer cells than the shape has slots is refused: three slots with two
    // covered do not fit. The count matters also because all_of is true for an empty list.
    if (std::ssize(kCovered) == kShape._iSlotCount && std::ranges::all_of(kCovered, IsEmpty)) return kStart;
  }
  return std::nullopt;
}

}  // namespace

void PlaceInTroop(int iUnitTypeID, Cell kStart) {
  // A full troop still lets a type that already stands in it move, as that adds none.
  if (IsFull() && !Troop().HaveUnitTypeID(iUnitTypeID)) return WarnOfLimit();
  LC_LogicCommand::Command_AddUnitToTroop(kStart.x, kStart.y, iUnitTypeID);
  PlayEffectSound("UE_Troop_On");
}

void PlaceOnFirstFreeSpot(int iUnitTypeID) {
  const auto* kUnit = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID);
  const auto* kShape = kUnit ? FindTroopShape(*kUnit) : nullptr;
  if (!kShape) return;
  // Asked before membership, so in a full troop even a type that stands there gets the limit's
  // warning.
  if (IsFull()) return WarnOfLimit();
  if (Troop().HaveUnitTypeID(iUnitTypeID)) return Warn(kUnit->_kName + " is already in the troop.");
  const std::optional<Cell> kSpot = FirstFreeSpot(*kShape);
  if (!kSpot) return Warn("There have no position to add unit in the troop.");
  PlaceInTroop(iUnitTypeID, *kSpot);
}

void TakeOutOfTroop(int iUnitTypeID) {
  LC_LogicCommand::Command_RemoveUnitFromTroop(iUnitTypeID);
  PlayEffectSound("UE_Troop_Off");
}
