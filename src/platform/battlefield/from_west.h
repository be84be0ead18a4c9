// Things on the ground, in the order of their western edges: in a crowd one then asks only those who can reach into a
// strip from north to south, and not everybody.
#pragma once

#include <algorithm>
#include <vector>

namespace platform {

template<class T> class FromWest {
public:
  void clear() {
    m_all.clear();
    m_widest = 0;
  }
  void add(float west, float east, const T& thing) {
    m_all.push_back({west, thing});
    m_widest = std::max(m_widest, east - west);
  }
  void sort() { std::ranges::sort(m_all, {}, &Edge::west); }

  // Once sorted. Some of them may end before the strip.
  template<class Call> void eachIn(float west, float east, Call call) const {
    auto one = std::ranges::lower_bound(m_all, west - m_widest, {}, &Edge::west);
    for (; one != m_all.end() && one->west <= east; ++one) call(one->thing);
  }

private:
  struct Edge {
    float west;
    T thing;
  };
  std::vector<Edge> m_all;
  float m_widest = 0;
};

}  // namespace platform
