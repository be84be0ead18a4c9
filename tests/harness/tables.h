// The tables of the running game, read anew by every run. A test of what the game makes of them reads what it expects
// from the rows, or writes its own numbers into them: then it stays true when the content changes.
#pragma once

#include "core/tables/game_data_lookup.h"

template<class Row> Row& editable(const Row* kRow) { return const_cast<Row&>(*kRow); }

// Militia in round numbers: 10 salt and 5 sulfur buy one, with 50 hit points. At the first star there may be 12, with
// up to 60 hit points; each further star brings another one, and 10 points more. In the tools and in tests, hit points,
// attack and defence hand to hand are the standard of its rank.
void useRoundMilitia();
