// Loot: contents worth a given price, drawn from the lines of a row of the drop table, and how they fall on the field.
#pragma once

#include "core/shared/contents.h"

namespace LC_DropHelper {

// Appends to the caller's list and gives the value of what was appended. A package can come out below its price.
float StandAlone_GenerateDropContent(int iDropID, float fPackagePrice, ContentList& kResult);

// Throws them all around a place: the first eight pieces one by one, of the rest each content as one drop.
void DropContentInScene(platform::Vec3 kPosition, const ContentList& kContents);

}  // namespace LC_DropHelper
