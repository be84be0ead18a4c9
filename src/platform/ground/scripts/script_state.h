// Inside of the script interface: values on Lua's stack, and the environment that all handles share.
#pragma once

#include "platform/ground/description/class_info.h"
#include "platform/ground/scripts/scripts.h"

// Not lua.hpp: it declares C functions, while the library for C++ may have C++ ones.
#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

struct ScriptState : std::enable_shared_from_this<ScriptState> {
  lua_State* lua = nullptr;      // none once it is closed
  lua_State* running = nullptr;  // the coroutine that called into the game last
  int uses = 0;                  // that are under way
  bool closing = false;
  std::string trace;  // of the last script error
  std::function<std::optional<std::string>(std::string_view)> loader;

  bool open() const { return lua && !closing; }
  lua_State* stack() const { return running ? running : lua; }
  void close();  // at the end of the last use
  static ScriptState& of(lua_State* lua) { return **static_cast<ScriptState**>(lua_getextraspace(lua)); }
};

// Every use of the interpreter from C++ begins with one. At its end the stack is as it was; the last one carries out
// a close() that was asked for meanwhile.
class ScriptUse {
public:
  explicit ScriptUse(ScriptState& state);
  ~ScriptUse();
  ScriptUse(const ScriptUse&) = delete;
  lua_State* const lua;
  const int top;

private:
  std::shared_ptr<ScriptState> m_state;
};

struct ScriptHold {
  std::shared_ptr<ScriptState> state;
  int place;  // in Lua's registry
  ScriptHold(std::shared_ptr<ScriptState> s, int p) : state(std::move(s)), place(p) {}
  ~ScriptHold() {
    if (state->lua) luaL_unref(state->lua, LUA_REGISTRYINDEX, place);
  }
};

// An object of the game, as a script holds it.
struct ScriptObject {
  const ClassInfo* info = nullptr;
  void* address = nullptr;  // of the whole object
  bool isWeak = false;
  Ref<Referable> target;        // a scene object or component, or the one that holds this record
  std::shared_ptr<void> owner;  // what scripts own as well
  bool alive() const { return !isWeak || target; }
};

// Reads and writes values at places of a Lua stack. What can fail says so; nothing here raises a script error, except
// where the name says it.
struct ScriptStack {
  lua_State* lua;

  void push(const ValueType&, const void* value, const ScriptObject* holder = nullptr) const;
  void push(const ScriptValue&) const;
  void push(const std::shared_ptr<const ScriptHold>&) const;  // nil for none
  void pushObject(const ClassInfo&, void* address, const ScriptObject* holder, std::shared_ptr<void> owner) const;

  bool read(int place, const ValueType&, void* value) const;
  ScriptValue value(int place) const;
  ScriptTable table(int place) const;
  ScriptFunction function(int place) const;
  ScriptObject* object(int place) const;              // none when it is no object, or destroyed
  void* objectAs(int place, const ClassInfo&) const;  // its part of this class
  const FieldInfo* listFieldOf(int place) const;  // `values` of an object that is a list; none: it is no such object
  void* listIn(int place, const ValueType& list) const;  // that list, if it is of this type
  std::string nameOf(int place) const;                   // "Vec3", "string": for error messages

  ScriptValues valuesFrom(int place) const;  // up to the top
  template<class Handle> static const std::shared_ptr<const ScriptHold>& heldBy(const Handle& handle) {
    return handle.m_held;
  }

private:
  std::shared_ptr<const ScriptHold> hold(int place) const;
  bool readList(int place, const ValueType&, void* value) const;
  bool readInteger(int place, const ValueType&, void* value) const;
  bool readReference(int place, const ValueType&, void* value) const;
  void pushRecord(const ValueType&, const void* value, const ScriptObject* holder) const;
  void pushReference(const ValueType&, const void* value) const;
  void pushList(const ValueType&, const void* value) const;
};

// Puts the table of every described class, enum and namespace among the globals.
void bindClasses(lua_State*);
void pushMetatable(lua_State*, const ClassInfo&);
// The libraries that scripts may use: nothing in them reads or writes files.
void openLibraries(lua_State*);
// Text only. False: the error's text lies on the stack in place of the function.
bool loadChunk(lua_State*, std::string_view text, std::string_view name);
// Runs what lies on top of the stack, function first; a script error is logged and gives no results.
bool callLogged(ScriptState&, int arguments, int results);

}  // namespace platform
