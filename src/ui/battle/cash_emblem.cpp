/*
 * Fills an emblem with cash, or with just an icon for content of an unknown kind. Cells are
 * reused, so whatever is not set here stays from the last content.
 */
#include "ui/battle/cash_emblem.h"

#include "core/debug/debug.h"
#include "core/tables/game_data.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/widgets/emblem.h"

// Without a row the emblem stays untouched. Race and rank are not hidden here; that takes
// ShowRaceAndRank.
void ShowCash(UI_Emblem& kEmblem, int iCashType) {
  const auto* kCash = Tables().m_kCSVCashConfig.NeedEntry(iCashType, "can't find cash config ");
  if (!kCash) return;
  kEmblem.m_kImage_Icon->sprite = UI_Helper::GetCashIcon(iCashType);
  kEmblem.m_kImage_Back->color = UT_ColorPlatte::Instance()->GetCashColor(iCashType);
  if (kEmblem.m_kText_Name) kEmblem.m_kText_Name->text = kCash->_kName;
}

void ShowUnfitContent(UI_Emblem& kEmblem, int iKind, int iTypeID) {
  GS_Debug::LogError("Can't show reward type ", iKind);
  kEmblem.m_kImage_Icon->sprite = UI_Helper::GetVecTypeIcon(iKind, iTypeID);

  // The rest would be that of the cell's last content.
  ShowRaceAndRank(kEmblem, false);
  if (kEmblem.m_kText_Name) kEmblem.m_kText_Name->text.clear();
}

void ShowRaceAndRank(UI_Emblem& kEmblem, bool bShow) {
  UI_Helper::SetActive(kEmblem.m_kImage_RaceBack, bShow);
  // Switches the rank text's parent, so everything under it goes along.
  UI_Helper::SetActive(kEmblem.m_kText_Rank->object().parent(), bShow);
}
