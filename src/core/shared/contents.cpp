/*
 * Builds, compares, merges and prints content vectors, and turns places from metres into whole
 * centimetres and back. It also describes the vector and its enums to the platform, so that
 * scripts can make and read them. Contents are shared objects, so a change made here is seen by
 * whoever else holds the same one.
 */
#include "core/shared/contents.h"

#include "core/helpers/limits.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/vectors.pb.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

// Scripts make contents as well: UT_Helper.NewVec4Int(Vec4XType.VT_CASH, CashType.CT_COIN, 0, 5)
namespace Protocol {
// Boost.Describe finds the description through the type's own namespace, hence the block around
// it.
BOOST_DESCRIBE_STRUCT(ST_Vector4Int_PB, (), (x, y, z, w, set_x, set_y, set_z, set_w))
}
PLATFORM_CLASS(Protocol::ST_Vector4Int_PB)
PLATFORM_FUNCTIONS(UT_Helper, NewVec4Int)
PLATFORM_ENUM(Vec4XType)
PLATFORM_ENUM(CashType)
PLATFORM_ENUM(UnitAttributeType)

int KindOf(const ContentVector& kContent) { return kContent->x(); }
int TypeOf(const ContentVector& kContent) { return kContent->y(); }
int CountOf(const ContentVector& kContent) { return kContent->w(); }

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

static bool SameKey(const Protocol::ST_Vector4Int_PB& a, const Protocol::ST_Vector4Int_PB& b) {
  return a.x() == b.x() && a.y() == b.y() && a.z() == b.z();
}

bool IsEqual(const ContentVector& kA, const ContentVector& kB) {
  // Two missing contents are equal, one missing and one present are not; past this line both can
  // be followed.
  if (!kA || !kB) return !kA && !kB;
  return SameKey(*kA, *kB) && kA->w() == kB->w();
}

// (1, 2, 0, 2) and (1, 2, 0, 3) become one vector with count 5. The 5 is written into the first
// object of the given list, so merging that list again would give 8. No entry may be null.
ContentList MergeVect4IntList(const ContentList& kList) {
  ContentList merged;
  for (const ContentVector& content : kList) {
    auto present = std::find_if(merged.begin(), merged.end(), [&](const auto& m) { return SameKey(*m, *content); });
    if (present == merged.end()) merged.push_back(content);
    else (*present)->set_w(LimitedSum((*present)->w(), content->w()));
  }
  return merged;
}

Protocol::ST_Vector3Int_PB ConvertCoordinateFromVector3(platform::Vec3 kCoordinate) {
  Protocol::ST_Vector3Int_PB centimetres;
  centimetres.set_x(ConverM2CM(kCoordinate.x));
  centimetres.set_y(ConverM2CM(kCoordinate.y));
  centimetres.set_z(ConverM2CM(kCoordinate.z));
  return centimetres;
}

// 1.5 m is stored as 150 and comes back as 1.5; anything finer than a centimetre was lost on the
// way in.
platform::Vec3 ConvertCoordinateFromVec3Int(const Protocol::ST_Vector3Int_PB& kCoordinate) {
  return {ConvertCM2M(kCoordinate.x()), ConvertCM2M(kCoordinate.y()), ConvertCM2M(kCoordinate.z())};
}

}  // namespace UT_Helper
