// While a tutorial's overlay is shown, the player can do only what the guide asks for.
#pragma once

bool IsPlayerGuided();
