/*
 * Runs Lua chunks for C++ and lets C++ work with script values through handles. An operation
 * checks that the environment is open, makes a ScriptUse, pushes its operands through a
 * ScriptStack and takes its result before the ScriptUse clears the stack. Lookups by key, function
 * calls and chunks go through callLogged, which logs a failure with its trace. The use count in
 * the shared ScriptState lets close() be called in the middle of a call: the last ScriptUse to end
 * then closes the interpreter.
 */
#include "platform/ground/scripts/scripts.h"

#include "platform/ground/scripts/script_state.h"
#include "platform/ground/system/log.h"

#include <stdexcept>

namespace platform {
namespace {

// Keeps the message and notes where it happened.
int addTrace(lua_State* lua) {
  // An error value can be a table or nil, so it is turned into a string first. That string stays
  // below the trace and is what the handler returns.
  luaL_tolstring(lua, 1, nullptr);
  // Level 1 leaves this handler itself out of the trace.
  luaL_traceback(lua, lua, nullptr, 1);
  ScriptState::of(lua).trace = lua_tostring(lua, -1);
  lua_pop(lua, 1);
  return 1;
}

int getEntry(lua_State* lua) {
  lua_gettable(lua, 1);
  return 1;
}

int setEntry(lua_State* lua) {
  // The raw write passes by __newindex. Lua raises an error for a nil key, so this runs as a
  // called function under callLogged.
  lua_rawset(lua, 1);
  return 0;
}

// Leaves the compiled chunk on top of the stack when it succeeds, and the error message there when
// it fails.
bool loadLogged(lua_State* lua, std::string_view text, std::string_view name) {
  if (loadChunk(lua, text, name)) return true;
  logMessage(LogKind::error, lua_tostring(lua, -1));
  return false;
}

ScriptState* openState(const std::shared_ptr<const ScriptHold>& held) {
  return held && held->state->open() ? held->state.get() : nullptr;
}

}  // namespace

// Notes the stack height before anything is pushed and holds a share of the state, so that the
// state outlives the destructor's body.
ScriptUse::ScriptUse(ScriptState& state) : lua(state.stack()), top(lua_gettop(lua)), m_state(state.shared_from_this()) {
  ++state.uses;
  luaL_checkstack(lua, 40, nullptr);
}

ScriptUse::~ScriptUse() {
  // The stack must be restored before a postponed close, since the interpreter is gone after it.
  lua_settop(lua, top);
  if (--m_state->uses == 0 && m_state->closing) m_state->close();
}

// With a use in progress this only sets the flag, and the last ScriptUse calls it again. Once lua
// is null, further calls do nothing.
void ScriptState::close() {
  closing = true;
  if (!lua || uses > 0) return;
  // A finaliser that makes a ScriptUse takes the count from 1 to 2 and back to 1. Without this
  // step it would fall to 0 and start a second close inside lua_close.
  ++uses;  // what finalisers do now changes nothing any more
  lua_close(lua);
  lua = nullptr;
}

// Expects the function on the stack with its arguments above it. On success the results start
// where the function was; on failure the error message lies there until the caller's ScriptUse
// drops it.
bool callLogged(ScriptState& state, int arguments, int results) {
  lua_State* const lua = state.stack();
  // With a function at 1 and two arguments, the top is 3 and this gives 1. The handler goes in at
  // 1 and moves the function to 2; removing it afterwards moves the results down to 1.
  const int function = lua_gettop(lua) - arguments;
  lua_pushcfunction(lua, addTrace);
  lua_insert(lua, function);
  const int failure = lua_pcall(lua, arguments, results, function);
  lua_remove(lua, function);
  if (!failure) return true;
  const char* const message = lua_tostring(lua, -1);
  logMessage(LogKind::error, message ? message : "unknown script error", state.trace);
  return false;
}

// ---- Values

ScriptTable ScriptValue::table() const {
  ScriptTable table;
  read(valueType<ScriptTable>, &table);
  return table;
}

ScriptFunction ScriptValue::function() const {
  ScriptFunction function;
  read(valueType<ScriptFunction>, &function);
  return function;
}

bool ScriptValue::read(const ValueType& type, void* value) const {
  if (!m_state || !m_state->open()) return false;
  const ScriptUse use(*m_state);
  const ScriptStack stack{use.lua};
  stack.push(*this);
  return stack.read(-1, type, value);
}

const ScriptValue& ScriptValues::operator[](size_t i) const {
  // One shared empty value, so that results can be indexed and chained even when a call returned
  // nothing.
  static const ScriptValue none;
  return i < m_values.size() ? m_values[i] : none;
}

// ---- Tables and functions

ScriptTable::operator bool() const { return openState(m_held); }

ScriptValue ScriptTable::get(const ScriptArgument& key) const {
  ScriptState* state = openState(m_held);
  if (!state) return {};
  const ScriptUse use(*state);
  const ScriptStack stack{use.lua};
  lua_pushcfunction(stack.lua, getEntry);  // a fallback may be a script's function
  stack.push(m_held);
  stack.push(*key.type, key.value);
  // The value is built before the ScriptUse is destroyed, while the stack still holds the result.
  return callLogged(*state, 2, 1) ? stack.value(-1) : ScriptValue();
}

void ScriptTable::set(const ScriptArgument& key, const ScriptArgument& value) const {
  ScriptState* state = openState(m_held);
  if (!state) return;
  const ScriptUse use(*state);
  const ScriptStack stack{use.lua};
  lua_pushcfunction(stack.lua, setEntry);  // none is no key
  stack.push(m_held);
  stack.push(*key.type, key.value);
  stack.push(*value.type, value.value);
  callLogged(*state, 3, 0);
}

// Builds a new metatable with only __index and puts it in place of whatever metatable the table
// had.
void ScriptTable::setFallback(const ScriptTable& fallback) const {
  ScriptState* state = openState(m_held);
  if (!state) return;
  const ScriptUse use(*state);
  const ScriptStack stack{use.lua};
  stack.push(m_held);
  lua_createtable(stack.lua, 0, 1);
  stack.push(fallback.m_held);
  lua_setfield(stack.lua, -2, "__index");
  lua_setmetatable(stack.lua, -2);
}

int64_t ScriptTable::size() const {
  ScriptState* state = openState(m_held);
  if (!state) return 0;
  const ScriptUse use(*state);
  ScriptStack{use.lua}.push(m_held);
  // The raw length ignores __len and named entries: {10, 20, x = 1} gives 2.
  return static_cast<int64_t>(lua_rawlen(use.lua, -1));
}

void ScriptTable::forEach(const std::function<void(const ScriptValue&, const ScriptValue&)>& call) const {
  ScriptState* state = openState(m_held);
  if (!state) return;
  const ScriptUse use(*state);
  const ScriptStack stack{use.lua};
  stack.push(m_held);
  // An absolute index, because the key and value pushed below would shift a relative one.
  const int table = lua_gettop(stack.lua);
  // lua_next needs the previous key on top, so only the value is popped after each round. A
  // close() from within the call waits until the loop is over, as the ScriptUse is still counted.
  for (lua_pushnil(stack.lua); lua_next(stack.lua, table); lua_pop(stack.lua, 1))
    call(stack.value(-2), stack.value(-1));
}

ScriptFunction::operator bool() const { return openState(m_held); }

ScriptValues ScriptFunction::callWith(std::initializer_list<ScriptArgument> arguments) const {
  ScriptState* state = openState(m_held);
  if (!state) return {};
  const ScriptUse use(*state);
  const ScriptStack stack{use.lua};
  // The ScriptUse reserved a fixed number of slots; a long argument list may need more.
  luaL_checkstack(stack.lua, static_cast<int>(arguments.size()), nullptr);
  stack.push(m_held);
  for (const ScriptArgument& argument : arguments) stack.push(*argument.type, argument.value);
  // If the top was 5, the function went to 6, and so the results start at 6, however many there
  // are.
  if (callLogged(*state, static_cast<int>(arguments.size()), LUA_MULTRET)) return stack.valuesFrom(use.top + 1);
  ScriptValues none;
  // Sets a script error apart from a call on an empty or closed handle, which also returns nothing
  // but leaves failed() false.
  none.m_failed = true;
  return none;
}

// ---- The environment

Scripts::Scripts() : m_state(std::make_shared<ScriptState>()) {
  lua_State* const lua = m_state->lua = luaL_newstate();
  if (!lua) throw std::runtime_error("no memory for scripts");
  *static_cast<ScriptState**>(lua_getextraspace(lua)) = m_state.get();
  // What scripts held of the game outlives one round of the collector. With its usual long pauses between the rounds it
  // would take ever more of that for living, and wait longer each time.
  lua_gc(lua, LUA_GCINC, 150, 400, 0);
  openLibraries(lua);
  bindClasses(lua);
}

Scripts::~Scripts() { close(); }
// Handles may keep the state alive longer, so the interpreter is closed here and not left to the
// last owner.
void Scripts::close() { m_state->close(); }

void Scripts::setLoader(std::function<std::optional<std::string>(std::string_view)> loader) {
  m_state->loader = std::move(loader);
}

ScriptValues Scripts::run(std::string_view text, std::string_view chunkName) { return run(text, chunkName, {}); }

ScriptValues Scripts::run(std::string_view text, std::string_view chunkName, const ScriptTable& globals) {
  if (!m_state->open()) return {};
  const ScriptUse use(*m_state);
  const ScriptStack stack{use.lua};
  if (!loadLogged(stack.lua, text, chunkName)) return {};
  if (globals) {
    stack.push(ScriptStack::heldBy(globals));
    // The first upvalue of a loaded chunk is _ENV, the table its globals live in. The call pops
    // the table and leaves the chunk on top for callLogged.
    lua_setupvalue(stack.lua, -2, 1);
  }
  return callLogged(*m_state, 0, LUA_MULTRET) ? stack.valuesFrom(use.top + 1) : ScriptValues();
}

bool Scripts::compiles(std::string_view text, std::string_view chunkName) {
  if (!m_state->open()) return false;
  const ScriptUse use(*m_state);
  // The chunk is never called; the ScriptUse drops it from the stack.
  return loadLogged(use.lua, text, chunkName);
}

ScriptTable Scripts::globals() const {
  if (!m_state->open()) return {};
  const ScriptUse use(*m_state);
  lua_pushglobaltable(use.lua);
  return ScriptStack{use.lua}.table(-1);
}

ScriptTable Scripts::makeTable() const {
  if (!m_state->open()) return {};
  const ScriptUse use(*m_state);
  lua_newtable(use.lua);
  return ScriptStack{use.lua}.table(-1);
}

}  // namespace platform
