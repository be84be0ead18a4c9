// A map that files store as two parallel lists. The lists are the data, in stored order; the look-up follows them.
// Values keep their address while none is added.
//
// As a field of a component it is authored with an <m_kKeys> and an <m_kValues> list, once a PLATFORM_CLASS line names
// it by an alias; its owner calls Deserialzate before the first look-up.
#pragma once

#include "platform/ground/system/log.h"

#include <boost/describe.hpp>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

template<class Key, class Value> class UT_SerialzationDictionary {
public:
  std::vector<Key> m_kKeys;
  std::vector<Value> m_kValues;

  // Makes the look-up for lists that were filled from outside. Lists of different lengths are emptied.
  void Deserialzate(std::string_view kMapName) {
    m_kPlaces.clear();
    if (m_kKeys.size() != m_kValues.size()) {
      platform::logMessage(platform::LogKind::error, "Keys and values differ in number in " + std::string(kMapName));
      return Clear();
    }
    for (size_t place = 0; place < m_kKeys.size(); ++place) m_kPlaces.emplace(m_kKeys[place], place);
  }
  // Leaves only the lists, as a file stores them: nothing is found until the next Deserialzate.
  void Serialzate() { m_kPlaces.clear(); }
  const std::vector<Key>& GetKeys() const { return m_kKeys; }
  const std::vector<Value>& GetValues() const { return m_kValues; }

  const Value* Find(const Key& key) const {
    const auto entry = m_kPlaces.find(key);
    return entry == m_kPlaces.end() ? nullptr : &m_kValues[entry->second];
  }
  bool Contains(const Key& key) const { return m_kPlaces.contains(key); }
  Value& operator[](const Key& key) {  // the present value, or a new one at the end
    const auto [entry, isNew] = m_kPlaces.emplace(key, m_kKeys.size());
    if (isNew) {
      m_kKeys.push_back(key);
      m_kValues.emplace_back();
    }
    return m_kValues[entry->second];
  }
  void Clear() {
    m_kKeys.clear();
    m_kValues.clear();
    m_kPlaces.clear();
  }
  int Count() const { return static_cast<int>(m_kPlaces.size()); }

  BOOST_DESCRIBE_CLASS(UT_SerialzationDictionary, (), (m_kKeys, m_kValues), (), ())

private:
  std::unordered_map<Key, size_t> m_kPlaces;
};
