// What the player does to the troop on its screen: each gives the command and its sound, or says why it cannot be.
#pragma once

#include "core/shared/protocol_enums.h"
#include "playerdata/records/asset_troop.h"

constexpr int TROOP_GRID_CELLS = LC_Helper::UNIT_TROOP_GRID_SIZE_X * LC_Helper::UNIT_TROOP_GRID_SIZE_Y;

// The screen counts the grid's cells row by row.
constexpr LC_Asset_Troop::Cell TroopCellAt(int iIndex) {
  return {iIndex % LC_Helper::UNIT_TROOP_GRID_SIZE_X, iIndex / LC_Helper::UNIT_TROOP_GRID_SIZE_X};
}
constexpr int TroopCellIndex(LC_Asset_Troop::Cell kCell) {
  return kCell.x + LC_Helper::UNIT_TROOP_GRID_SIZE_X * kCell.y;
}

void PlaceInTroop(int iUnitTypeID, LC_Asset_Troop::Cell kStart);  // a type that stands already moves
void PlaceOnFirstFreeSpot(int iUnitTypeID);
void TakeOutOfTroop(int iUnitTypeID);
