// The embedded Lua interpreter. Every call from C++ is protected: a script error is logged once per failing call
// and the result is empty. Handles to tables and functions share the environment's state and read none once it is
// closed. Described classes are bound under their names; scripts hold scene objects and components weakly.
#pragma once

#include "platform/ground/mathematics.h"
#include "platform/ground/reference.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

class ScriptValue;                                    // conversions to and from C++ values: script_value.h
using ScriptValues = std::vector<ScriptValue>;

class ScriptTable;                                    // get and set by text or integer key, setFallback(table)
class ScriptFunction;                                 // call(arguments...) -> ScriptValues

class Scripts {
public:
  Scripts();                                          // may be built on a background thread
  ~Scripts();
  // The chunk's globals are those of the environment given, or the common ones.
  ScriptValues run(std::string_view bytes, std::string_view chunkName);
  ScriptValues run(std::string_view bytes, std::string_view chunkName, const ScriptTable& environment);
  ScriptTable globals();
  ScriptTable makeTable();
  void setLoader(std::function<std::optional<std::string>(std::string_view)>);   // all that require() asks
  void close();
private:
  struct State;
  std::shared_ptr<State> m_state;
};

}  // namespace platform
