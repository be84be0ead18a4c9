// A drill shows whether soldiers listen. One type of them gets every order in every situation, also two orders after
// each other, each soldier on a spot of his own of one large field. He is judged as a player would: he strikes the foe
// that was tapped in a time that fits his way and his cooldown, he arrives, he stays, he uses his skill.
//
//   EXPECT_THAT(DisobeyedOrders(111205, /*uiSeed=*/1), testing::IsEmpty());
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// Each as "Mortar Crew, told to strike a near foe, cooling down". A moment that does not come for one of them is no
// failure of his. One that comes for none of them is told, as "Mortar Crew, never cooling down".
std::vector<std::string> DisobeyedOrders(int iUnitTypeID, uint64_t uiSeed);
