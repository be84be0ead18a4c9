// What a drop holds: contents worth a given price, drawn from the lines of a row of the drop table.
#pragma once

#include "core/shared/contents.h"

namespace LC_DropHelper {

// Appends to the caller's list and gives the value of what was appended. A package can come out below its price.
float StandAlone_GenerateDropContent(int iDropID, float fPackagePrice, ContentList& kResult);

}  // namespace LC_DropHelper
