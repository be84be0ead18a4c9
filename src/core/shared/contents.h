// Content vectors: the one record for costs, rewards, shop offers and whatever else is counted.
// x: kind (Protocol::Vec4XType), y: type id, z: sub-key, w: count.
//
// Lists, value bags and offers hand on the very same vector, never a copy. Whoever reads or writes one includes
// "core/shared/vectors.pb.h".
#pragma once

#include "platform/ground/basics/mathematics.h"

#include <memory>
#include <string>
#include <vector>

namespace Protocol {
class ST_Vector2Int_PB;
class ST_Vector3Int_PB;
class ST_Vector4Int_PB;
}  // namespace Protocol

using ContentVector = std::shared_ptr<Protocol::ST_Vector4Int_PB>;
using ContentList = std::vector<ContentVector>;

int KindOf(const ContentVector& kContent);  // a Vec4XType
int TypeOf(const ContentVector& kContent);  // which cash, unit or item
int CountOf(const ContentVector& kContent);

namespace UT_Helper {

ContentVector NewVec4Int(int iX, int iY, int iZ, int iW);
std::string UnParseVec4Int(const Protocol::ST_Vector4Int_PB& kContent);  // "100 21 0 4"
bool IsEqual(const ContentVector& kA, const ContentVector& kB);          // by value; none equals none only

// One vector for each kind, type and sub-key, in order of first appearance. The first one of each group is the
// list's own object and carries the group's total from now on.
ContentList MergeVect4IntList(const ContentList& kList);

// Lengths and places in whole centimetres.
inline float ConvertCM2M(int cm) { return static_cast<float>(cm) * 0.01f; }
inline int ConverM2CM(float m) { return platform::cut<int>(m * 100.0f); }
Protocol::ST_Vector3Int_PB ConvertCoordinateFromVector3(platform::Vec3 kCoordinate);
platform::Vec3 ConvertCoordinateFromVec3Int(const Protocol::ST_Vector3Int_PB& kCoordinate);

}  // namespace UT_Helper
