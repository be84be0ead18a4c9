// The building that a freed land offers, such as the market or a game of luck, and the screen behind it.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/shared/ui_type.h"

#include <optional>

struct AreaBuilding {
  LC_Helper::WorldAreaFuncType m_eFuncType = LC_Helper::WFT_NONE;
  int m_iFuncID = 0;

  static AreaBuilding Parse(std::string_view kWorldAreaFunc);  // the cell of the land's row
  std::optional<UIType> Screen() const;
};
