// Who holds an area until it is freed, as the area's row describes him: "Model=…;CameraPos=…;CameraRot=…".
#pragma once

#include "core/tables/economy_tables.h"

#include <optional>

// The first value of the key; none, with an error, when there is none.
std::optional<std::string> ReadStoryEnemyValue(const CF_WorldAreaConfig::DataEntry& kArea, std::string_view kKey);
