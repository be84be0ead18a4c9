// A map that is walked in order of insertion. Writing a present key keeps its place, removal keeps the order
// of the rest, and a value keeps its address until it is removed.
#pragma once

#include <functional>
#include <list>
#include <unordered_map>
#include <utility>

namespace platform {

// The list owns the entries and sets the order, while the hash map leads from each key to its
// place in the list. Both must hold the same keys at all times. A list iterator stays valid while
// other entries come and go, so the stored places need no update.
template<class K, class V> class OrderedMap {
public:
  using Entry = std::pair<const K, V>;
  using iterator = typename std::list<Entry>::iterator;
  using const_iterator = typename std::list<Entry>::const_iterator;

  OrderedMap() = default;
  // Copying the members one by one would leave the places pointing into the other map's list, so
  // each entry is inserted anew.
  OrderedMap(const OrderedMap& other) {
    for (const auto& [key, value] : other) set(key, value);
  }
  OrderedMap(OrderedMap&&) noexcept = default;
  // The parameter is already a copy or a moved value. Swapping lists keeps iterators to their
  // entries valid, so the places still fit.
  OrderedMap& operator=(OrderedMap other) noexcept {
    m_entries.swap(other.m_entries);
    m_places.swap(other.m_places);
    return *this;
  }

  V* find(const K& key) {
    auto it = m_places.find(key);
    return it == m_places.end() ? nullptr : &it->second->second;
  }
  const V* find(const K& key) const {
    auto it = m_places.find(key);
    return it == m_places.end() ? nullptr : &it->second->second;
  }
  bool contains(const K& key) const { return m_places.count(key) != 0; }

  V& operator[](const K& key) {
    if (V* present = find(key)) return *present;
    return append(key, V{});
  }
  V& set(const K& key, V value) {
    if (V* present = find(key)) return *present = std::move(value);
    return append(key, std::move(value));
  }
  bool remove(const K& key) {
    auto it = m_places.find(key);
    if (it == m_places.end()) return false;
    // The second erase goes by iterator, so the key is not read again even when it refers to the
    // entry just destroyed.
    m_entries.erase(it->second);
    m_places.erase(it);
    return true;
  }
  iterator remove(iterator it) {
    // The place goes first because its key is read from the entry. The result is the following
    // entry, with which a loop can go on.
    m_places.erase(it->first);
    return m_entries.erase(it);
  }
  void clear() {
    m_entries.clear();
    m_places.clear();
  }
  int size() const { return static_cast<int>(m_places.size()); }
  bool empty() const { return m_places.empty(); }

  iterator begin() { return m_entries.begin(); }
  iterator end() { return m_entries.end(); }
  const_iterator begin() const { return m_entries.begin(); }
  const_iterator end() const { return m_entries.end(); }

private:
  // The key must be absent: otherwise the list would gain a second entry while the hash map kept
  // the first.
  V& append(const K& key, V value) {
    m_entries.emplace_back(key, std::move(value));
    m_places.emplace(key, std::prev(m_entries.end()));
    return m_entries.back().second;
  }
  std::list<Entry> m_entries;
  std::unordered_map<K, iterator> m_places;
};

}  // namespace platform
