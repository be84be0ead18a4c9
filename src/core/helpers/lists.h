// Copying, comparing, shuffling lists and drawing from them. Entries are shared, never cloned.
#pragma once

#include "core/debug/debug.h"
#include "platform/ground/basics/random.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace UT_Helper {

template<class T> void CopyList(const std::vector<T>& kSrcList, std::vector<T>& kDstList) {
  if (&kSrcList != &kDstList) kDstList = kSrcList;
}

template<class T> bool CheckListEqual(const std::vector<T>& kSrcList, const std::vector<T>& kDstList) {
  return kSrcList == kDstList;
}

template<class T> void ShuffleList(std::vector<T>& kList, platform::Random& random) {
  for (int n = static_cast<int>(kList.size()); n > 1;) {
    const int k = random.whole(0, n--);
    std::swap(kList[k], kList[n]);
  }
}
template<class T> void ShuffleList(std::vector<T>& kList) { ShuffleList(kList, platform::shuffleRandom()); }
template<class T> void ShuffleList(std::vector<T>& kList, int iSeed) {  // the same seed, the same order
  platform::Random random(static_cast<uint64_t>(iSeed));
  ShuffleList(kList, random);
}

template<class T> T RandomPick(const std::vector<T>& kSrcList, platform::Random& random = platform::gameRandom()) {
  if (kSrcList.empty()) {
    GS_Debug::LogError("Can't Pick Empty List");
    return T{};
  }
  return kSrcList[random.whole(0, static_cast<int>(kSrcList.size()))];
}

// Different entries; all of them in their own order when no more than asked for. A list that is moved in comes back
// without an allocation.
template<class T> std::vector<T> RandomPickList(std::vector<T> kList, int iMaxPickCount,
                                                platform::Random& random = platform::gameRandom()) {
  const int iCount = static_cast<int>(kList.size());
  if (iMaxPickCount >= iCount) return kList;
  auto left = kList.begin();
  for (int i = 0; i < iMaxPickCount; ++i, ++left) {
    const auto entry = left + random.whole(0, iCount - i);
    std::rotate(left, entry, entry + 1);
  }
  kList.erase(left, kList.end());
  return kList;
}

// An index, as often as its weight is heavy; -1 without any weight.
int PickRandomIndexWithWeight(const std::vector<float>& rkWeight);

}  // namespace UT_Helper
