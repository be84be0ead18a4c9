// For cells that show cash in the same place as units and items. Their emblem is a copy of UI/Common/Emblem.
#pragma once

class UI_Emblem;

void ShowCash(UI_Emblem& kEmblem, int iCashType);                   // its icon, colour and name
void ShowUnfitContent(UI_Emblem& kEmblem, int iKind, int iTypeID);  // of any other kind: only its icon, with an error
void ShowRaceAndRank(UI_Emblem& kEmblem, bool bShow);
