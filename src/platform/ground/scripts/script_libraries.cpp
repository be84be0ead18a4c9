/*
 * Fills a Lua state with the libraries and global functions that scripts get. openLibraries opens
 * standard libraries first and then clears or overwrites some of their globals, so its order
 * counts. Both load and require compile through loadChunk, which takes source text only; require
 * asks the state's loader for that text and remembers what each module gave in a table that is its
 * upvalue.
 */
#include "platform/ground/scripts/script_state.h"
#include "platform/ground/system/log.h"

namespace platform {
namespace {

int print(lua_State* lua) {
  std::string line;
  for (int i = 1; i <= lua_gettop(lua); ++i) {
    size_t size = 0;
    const char* const text = luaL_tolstring(lua, i, &size);
    if (i > 1) line += '\t';
    line.append(text, size);
    // Takes off what luaL_tolstring pushed; otherwise the top would grow as fast as i and the loop
    // would never end.
    lua_pop(lua, 1);
  }
  logMessage(LogKind::information, line);
  return 0;
}

// load(text, name, mode, environment); precompiled chunks could crash the interpreter, so the mode counts for nothing.
int loadText(lua_State* lua) {
  size_t size = 0;
  const char* const text = luaL_checklstring(lua, 1, &size);
  if (!loadChunk(lua, {text, size}, luaL_optstring(lua, 2, "load"))) {
    lua_pushnil(lua);
    lua_insert(lua, -2);
    return 2;
  }
  // The first upvalue of a loaded chunk is its _ENV; a nil environment counts as none, so the
  // chunk keeps the globals.
  if (!lua_isnoneornil(lua, 4)) {
    lua_pushvalue(lua, 4);
    lua_setupvalue(lua, -2, 1);
  }
  return 1;
}

// Upvalue 1 holds what the modules returned.
int require(lua_State* lua) {
  size_t size = 0;
  const char* const text = luaL_checklstring(lua, 1, &size);
  const std::string name(text, size);
  lua_settop(lua, 1);
  if (lua_getfield(lua, lua_upvalueindex(1), name.c_str()) != LUA_TNIL) return 1;
  if (name.find("..") != name.npos) return luaL_error(lua, "a module's name must not hold \"..\": %s", name.c_str());
  const auto& loader = ScriptState::of(lua).loader;
  const std::optional<std::string> module = loader ? loader(name) : std::nullopt;
  if (!module) return luaL_error(lua, "there is no module %s", name.c_str());
  if (!loadChunk(lua, *module, name)) return lua_error(lua);
  lua_pushvalue(lua, 1);
  lua_call(lua, 1, 1);
  // A module that returns nothing is stored as true, since nil would look like one that has never
  // run.
  if (lua_isnil(lua, -1)) lua_pushboolean(lua, true);
  lua_pushvalue(lua, -1);
  lua_setfield(lua, lua_upvalueindex(1), name.c_str());
  return 1;
}

int isNull(lua_State* lua) {
  lua_pushboolean(lua, lua_isnoneornil(lua, 1) || (lua_isuserdata(lua, 1) && !ScriptStack{lua}.object(1)));
  return 1;
}

}  // namespace

bool loadChunk(lua_State* lua, std::string_view text, std::string_view name) {
  // The "@" makes Lua take the name for a file's, so an error in the third line of chunk a begins
  // with a:3:.
  return luaL_loadbufferx(lua, text.data(), text.size(), ("@" + std::string(name)).c_str(), "t") == LUA_OK;
}

void openLibraries(lua_State* lua) {
  constexpr luaL_Reg libraries[] = {{LUA_GNAME, luaopen_base},        {LUA_TABLIBNAME, luaopen_table},
                                    {LUA_STRLIBNAME, luaopen_string}, {LUA_MATHLIBNAME, luaopen_math},
                                    {LUA_UTF8LIBNAME, luaopen_utf8},  {LUA_COLIBNAME, luaopen_coroutine}};
  for (const auto& [name, open] : libraries) {
    luaL_requiref(lua, name, open, 1);
    lua_pop(lua, 1);
  }
  for (const char* name : {"dofile", "loadfile"}) {
    lua_pushnil(lua);
    lua_setglobal(lua, name);
  }
  lua_register(lua, "print", print);
  lua_register(lua, "load", loadText);
  lua_register(lua, "IsNull", isNull);
  lua_newtable(lua);
  lua_pushcclosure(lua, require, 1);
  lua_setglobal(lua, "require");
}

}  // namespace platform
