// Sums that stop at the limits of their type instead of wrapping round.
#pragma once

#include <limits>
#include <type_traits>

template<class T> constexpr T LimitedSum(T a, std::type_identity_t<T> b) {
  T sum;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return b < 0 ? std::numeric_limits<T>::min() : std::numeric_limits<T>::max();
}
