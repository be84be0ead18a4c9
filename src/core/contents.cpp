/*
 * Builds, prints, compares and merges contents of four integers, where x, y and z form the key and
 * w is the amount. It also converts positions between floating-point vectors and integer
 * hundredths.
 */
#include "core/contents.h"

#include "online/vectors.pb.h"

#include <algorithm>

namespace UT_Helper {

ContentVector NewVec4Int(int iX, int iY, int iZ, int iW) {
  auto content = std::make_shared<Protocol::ST_Vector4Int_PB>();
  content->set_x(iX);
  content->set_y(iY);
  content->set_z(iZ);
  content->set_w(iW);
  return content;
}

std::string UnParseVec4Int(const Protocol::ST_Vector4Int_PB& kContent) {
  return std::to_string(kContent.x()) + ' ' + std::to_string(kContent.y()) + ' ' + std::to_string(kContent.z()) + ' ' +
         std::to_string(kContent.w());
}

// Leaves w out, so that merging can match entries of different amounts; IsEqual adds the test of w
// itself.
static bool SameKey(const Protocol::ST_Vector4Int_PB& a, const Protocol::ST_Vector4Int_PB& b) {
  return a.x() == b.x() && a.y() == b.y() && a.z() == b.z();
}

bool IsEqual(const ContentVector& kA, const ContentVector& kB) {
  // Two null contents count as equal, a null and a filled one do not. Past this line both can be
  // dereferenced.
  if (!kA || !kB) return !kA && !kB;
  return SameKey(*kA, *kB) && kA->w() == kB->w();
}

ContentList MergeVect4IntList(const ContentList& kList) {
  ContentList merged;
  for (const ContentVector& content : kList) {
    // A linear search keeps the order of first appearance: (1,2,3,4) followed by (1,2,3,6) gives a
    // single entry with w 10.
    auto present = std::find_if(merged.begin(), merged.end(), [&](const auto& m) { return SameKey(*m, *content); });
    if (present == merged.end()) merged.push_back(content);
    else (*present)->set_w((*present)->w() + content->w());
  }
  return merged;
}

Protocol::ST_Vector3Int_PB ConvertCoordinateFromVector3(platform::Vec3 kCoordinate) {
  Protocol::ST_Vector3Int_PB centimetres;
  // 1.25 becomes 125; what is finer than a hundredth does not survive the round trip.
  centimetres.set_x(platform::cut<int>(kCoordinate.x * 100.0f));
  centimetres.set_y(platform::cut<int>(kCoordinate.y * 100.0f));
  centimetres.set_z(platform::cut<int>(kCoordinate.z * 100.0f));
  return centimetres;
}

platform::Vec3 ConvertCoordinateFromVec3Int(const Protocol::ST_Vector3Int_PB& kCoordinate) {
  return {static_cast<float>(kCoordinate.x()) * 0.01f, static_cast<float>(kCoordinate.y()) * 0.01f,
          static_cast<float>(kCoordinate.z()) * 0.01f};
}

}  // namespace UT_Helper
