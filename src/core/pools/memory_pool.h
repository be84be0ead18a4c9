// A free list of plain objects that are made and dropped often. First in, first out; the user resets what it takes.
#pragma once

#include <deque>
#include <functional>
#include <utility>

template<class T> class UT_MemoryPool {  // T: a pointer that owns its object
public:
  using MemAlloc = std::function<T()>;

  void Init(MemAlloc kMemAllocCallBack) {
    m_kMemAllocCallBack = std::move(kMemAllocCallBack);
    m_kPoolList.clear();
  }
  T Alloc() {
    if (m_kPoolList.empty()) return m_kMemAllocCallBack ? m_kMemAllocCallBack() : T();
    T kFirst = std::move(m_kPoolList.front());
    m_kPoolList.pop_front();
    return kFirst;
  }
  void Dealloc(T kInstance) { m_kPoolList.push_back(std::move(kInstance)); }
  void Clear() { m_kPoolList.clear(); }

private:
  std::deque<T> m_kPoolList;  // oldest first
  MemAlloc m_kMemAllocCallBack;
};
