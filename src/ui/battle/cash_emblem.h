// For cells that show cash in the same place as units and items. Their emblem is a copy of UI/Common/Emblem.
#pragma once

class UI_Emblem;

void ShowCash(UI_Emblem& kEmblem, int iCashType);  // its icon, colour and name
void ShowRaceAndRank(UI_Emblem& kEmblem, bool bShow);
