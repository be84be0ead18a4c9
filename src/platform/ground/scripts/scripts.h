// The embedded Lua interpreter. Every call from C++ is protected: a script error is logged once per failing call and
// the result is empty. Handles to tables and functions share the environment: once it is closed they read none, calls
// do nothing, and releasing them is safe.
//
//   ScriptTable self = scripts.run(text, "Door.lua")[0].table();
//   self.setFallback(scripts.globals());
//   self.set("HostSelf", this);                                // objects are handed over as pointers
//   bool opened = self.get("Open").function().call(self, 2)[0].flag();
//
// Scripts see every described class under its name: LC_Door() makes one, LC_Door.Count() calls a static function,
// LC_Door.DoorState.DS_OPEN is a value of a nested enum; door.m_iWidth is a field, door:Open(2) a function.
// Scene objects and components are held weakly, using a destroyed one is a script error, IsNull(x) tests; objects that
// scripts made and those given as std::shared_ptr are owned by both sides; everything else given as a pointer must
// outlive the scripts that know it. Records, vectors and colours are copied. Lists become tables counted from 1; a
// function that fills a caller's list takes an object whose described field `values` is that list.
#pragma once

#include "platform/ground/description/value_type.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace platform {

class ScriptTable;
class ScriptFunction;
class ScriptValues;
struct ScriptState;
struct ScriptHold;  // keeps a script's value from being collected

// Any C++ value on its way to a script.
class ScriptArgument {
public:
  template<class T> ScriptArgument(const T& v) : type(&valueType<T>), value(&v) {
    static_assert(!std::is_polymorphic_v<T> || std::is_constructible_v<T, const T&>,
                  "objects are handed over as pointers");
  }
  ScriptArgument(const char* text) : text(text), type(&valueType<std::string_view>), value(&this->text) {}
  ScriptArgument(const ScriptArgument&) = delete;
  std::string_view text;
  const ValueType* type;
  const void* value;
};

class ScriptValue {
public:
  bool isNone() const { return m_kind == Kind::none; }
  bool flag() const { return m_kind == Kind::flag && m_integer; }  // false for everything but true
  ScriptTable table() const;                                       // none when it is no table
  ScriptFunction function() const;
  template<class T> T as(T otherwise = {}) const {
    T value = std::move(otherwise);
    read(valueType<T>, &value);
    return value;
  }
  bool read(const ValueType&, void* value) const;  // false, and untouched, when it is none of this type

private:
  friend struct ScriptStack;
  enum class Kind : uint8_t { none, flag, integer, real, text, other };
  Kind m_kind = Kind::none;
  union {
    int64_t m_integer = 0;
    double m_real;
  };
  std::string m_text;
  std::shared_ptr<ScriptState> m_state;
  std::shared_ptr<const ScriptHold> m_held;
};

class ScriptValues {
public:
  const ScriptValue& operator[](size_t i) const;  // none beyond the last
  size_t size() const { return m_values.size(); }
  bool failed() const { return m_failed; }  // a function's call ended in an error

private:
  friend struct ScriptStack;
  friend class ScriptFunction;
  bool m_failed = false;
  std::vector<ScriptValue> m_values;
};

class ScriptTable {
public:
  explicit operator bool() const;  // false: none, or the environment is closed
  ScriptValue get(const ScriptArgument& key) const;
  void set(const ScriptArgument& key, const ScriptArgument& value) const;
  void setFallback(const ScriptTable&) const;  // where names that it lacks are looked up
  int64_t size() const;                        // of a list counted from 1
  // The call leaves the table alone.
  void forEach(const std::function<void(const ScriptValue& key, const ScriptValue& value)>&) const;

private:
  friend struct ScriptStack;
  std::shared_ptr<const ScriptHold> m_held;
};

class ScriptFunction {
public:
  explicit operator bool() const;
  template<class... A> ScriptValues call(const A&... arguments) const {
    return callWith({ScriptArgument(arguments)...});
  }

private:
  friend struct ScriptStack;
  ScriptValues callWith(std::initializer_list<ScriptArgument>) const;
  std::shared_ptr<const ScriptHold> m_held;
};

class Scripts {
public:
  Scripts();  // binds all described classes; may run on a background thread
  ~Scripts();
  // Text only. The chunk's globals are those of the table given, or the common ones.
  ScriptValues run(std::string_view text, std::string_view chunkName);
  ScriptValues run(std::string_view text, std::string_view chunkName, const ScriptTable& globals);
  bool compiles(std::string_view text, std::string_view chunkName);  // runs nothing; an error is logged
  ScriptTable globals() const;
  ScriptTable makeTable() const;
  // All that require(name) asks; names with ".." never reach it.
  void setLoader(std::function<std::optional<std::string>(std::string_view name)>);
  void close();  // from within a script: once the outermost call is over

private:
  std::shared_ptr<ScriptState> m_state;
};

}  // namespace platform
