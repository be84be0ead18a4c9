// How scripts see described classes: a metatable for the objects of each class, and global tables by name.

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/description/value_text.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/scripts/script_state.h"

#include <algorithm>
#include <cstring>
#include <exception>

namespace platform {
namespace {

// Sizes the two fixed arrays in callFunction, which refuses a function with more parameters before
// it fills them.
constexpr size_t mostParameters = 16;

template<class T> T* upvalue(lua_State* lua, int i) {
  return static_cast<T*>(lua_touserdata(lua, lua_upvalueindex(i)));
}
void pushAddress(lua_State* lua, const void* address) { lua_pushlightuserdata(lua, const_cast<void*>(address)); }

std::string describe(const ValueType& type) {
  if (!type.className.empty()) return std::string(type.className);
  if (type.kind == ValueKind::list) return "a list";
  if (type.kind == ValueKind::scriptFunction || type.kind == ValueKind::callback) return "a function";
  if (type.kind == ValueKind::scriptTable) return "a table";
  return type.kind == ValueKind::unknown ? "something that scripts cannot give" : expectedText(type);
}

// Puts the script's position in front of the text and leaves through lua_error, which does not
// return. The terminate() behind it is there for [[noreturn]], as lua_error is declared with a
// result.
[[noreturn]] void raise(lua_State* lua, const std::string& text) {
  luaL_where(lua, 1);
  lua_pushlstring(lua, text.data(), text.size());
  lua_concat(lua, 2);
  lua_error(lua);
  std::terminate();
}

// ---- Functions

// Calls from coroutines come back to the same one.
class Running {
public:
  // Calls nest: if a function called from coroutine A runs a script that resumes B, and B calls
  // C++, then B is the running one until that call ends, and A is again afterwards. The destructor
  // restores it when an exception leaves the call as well.
  explicit Running(lua_State* lua) : m_state(ScriptState::of(lua)), m_before(m_state.running) { m_state.running = lua; }
  ~Running() { m_state.running = m_before; }

private:
  ScriptState& m_state;
  lua_State* m_before;
};

// Relies on the order of ValueKind: whatever stands from vec2 to gradient counts as a record,
// including a kind inserted between them later.
bool isRecord(const ValueType& type) {
  return type.kind == ValueKind::record || (type.kind >= ValueKind::vec2 && type.kind <= ValueKind::gradient);
}

void runFunction(lua_State* lua, const FunctionInfo& function, void* object, void* const* arguments, void* result) {
  // The text of the exception is kept and raised only after the catch block, so that lua_error
  // does not jump out of a handler and Running has already been restored.
  std::string failure;
  try {
    const Running running(lua);
    return function.call(object, arguments, result);
  } catch (const std::exception& thrown) {
    failure = thrown.what();
  }
  raise(lua, failure);
}

// Upvalues: the function, and the class by whose name or object it was found; none for a free one.
int callFunction(lua_State* lua) {
  const auto& function = *upvalue<const FunctionInfo>(lua, 1);
  const auto* const info = upvalue<const ClassInfo>(lua, 2);
  const ScriptStack stack{lua};
  const auto name = [&] {
    return (info ? std::string(info->name) + (function.isStatic ? "." : ":") : "") + std::string(function.name);
  };

  int place = 1;
  void* self = nullptr;
  // A method finds its object in slot 1 and its arguments from slot 2 on; the numbers in error
  // messages leave the object out. Since info is dereferenced here, a function pushed without a
  // class has to be static.
  if (!function.isStatic) {
    self = stack.objectAs(place, *info);
    if (!self) raise(lua, name() + ": called on " + stack.nameOf(place));
    ++place;
  }
  const size_t count = function.parameters.size();
  if (count > mostParameters) raise(lua, name() + " takes too many arguments for scripts");
  void* arguments[mostParameters];
  std::optional<ValueRoom> rooms[mostParameters];
  for (size_t i = 0; i < count; ++i, ++place) {
    const ValueType& type = *function.parameters[i];
    // A record or list that the script already holds in the right type is passed by its own
    // address. For everything else a room is constructed, and the script's value is converted into
    // it.
    if (isRecord(type)) arguments[i] = type.classInfo() ? stack.objectAs(place, *type.classInfo()) : nullptr;
    else if (type.kind == ValueKind::list) arguments[i] = stack.listIn(place, type);
    else arguments[i] = nullptr;
    if (arguments[i]) continue;
    rooms[i].emplace(type);
    rooms[i]->construct();
    arguments[i] = rooms[i]->at();
    const bool isObject = isRecord(type) && type.size == 0;
    // Bit i of fills rules out a converted value for argument i: what the function wrote there
    // would be lost with the room. With fills = 4 the third argument has to be an object or list
    // of the right type. A record of size 0 cannot be converted either.
    if (isObject || function.fills >> i & 1 || !stack.read(place, type, arguments[i]))
      raise(lua, name() + ": argument " + std::to_string(i + 1) + " must be " + describe(type) + ", not " +
                   stack.nameOf(place));
  }
  if (!function.result) return runFunction(lua, function, self, arguments, nullptr), 0;
  // Here the call yields an address, and that is what gets pushed; otherwise the result is built
  // in a room of its own.
  if (function.givesReference) {
    void* address = nullptr;
    runFunction(lua, function, self, arguments, &address);
    stack.push(*function.result, address);
    return 1;
  }
  ValueRoom result(*function.result);
  runFunction(lua, function, self, arguments, result.at());
  // Said only after the call has filled the room; a call that fails does not come this far.
  result.holdsValue();
  stack.push(*function.result, result.at());
  return 1;
}

// Both upvalues are bare addresses, so the descriptions have to outlive the Lua state. A null info
// marks a free function.
void pushFunction(lua_State* lua, const FunctionInfo& function, const ClassInfo* info) {
  pushAddress(lua, &function);
  pushAddress(lua, info);
  lua_pushcclosure(lua, callFunction, 2);
}

// ---- Objects

ScriptObject& selfOf(lua_State* lua) {
  // Reads and writes of members pass through here first, so a script that kept a destroyed object
  // gets an error with the class name instead of reaching its old address.
  auto* const object = static_cast<ScriptObject*>(lua_touserdata(lua, 1));
  if (!object->alive()) raise(lua, "this " + std::string(object->info->name) + " is destroyed");
  return *object;
}

[[noreturn]] void raiseUnknown(lua_State* lua, const ClassInfo& info) {
  raise(lua, std::string(info.name) + " has no \"" + luaL_tolstring(lua, 2, nullptr) + "\"");
}

// Upvalue 1: what was found before, by name: functions, and addresses of fields.
int getMember(lua_State* lua) {
  ScriptObject& self = selfOf(lua);
  lua_pushvalue(lua, 2);
  // The cache belongs to one class, as pushMetatable makes a new table for each metatable. A
  // method is stored as a finished closure, a field as the address of its description, so a
  // field's value is still read afresh from the object each time.
  int known = lua_rawget(lua, lua_upvalueindex(1));
  if (known == LUA_TNIL && lua_type(lua, 2) == LUA_TSTRING) {
    const std::string_view name = lua_tostring(lua, 2);
    if (const FunctionInfo* function = self.info->findFunction(name)) pushFunction(lua, *function, self.info);
    else if (const FieldInfo* field = self.info->findField(name)) pushAddress(lua, field);
    else raiseUnknown(lua, *self.info);
    // Stores a copy under the name and leaves the original on top of the stack, where a cache hit
    // would have left it.
    lua_pushvalue(lua, 2);
    lua_pushvalue(lua, -2);
    lua_rawset(lua, lua_upvalueindex(1));
    known = lua_type(lua, -1);
  }
  if (known == LUA_TFUNCTION) return 1;
  // Reached with nil when the key is not a text, since only texts are looked up.
  if (known != LUA_TLIGHTUSERDATA) raiseUnknown(lua, *self.info);
  const auto& field = *static_cast<const FieldInfo*>(lua_touserdata(lua, -1));
  ScriptStack{lua}.push(*field.type, field.in(self.address), &self);
  return 1;
}

// Takes what lies at a place of the stack into a field. One that only looks at a text is not for scripts to write:
// theirs is freed while the field still looks at it.
void writeField(lua_State* lua, const ClassInfo& info, const FieldInfo& field, void* object, int place) {
  const ScriptStack stack{lua};
  const bool onlyLooks = field.type->kind == ValueKind::textView;
  if (!onlyLooks && stack.read(place, *field.type, field.in(object))) return;
  const std::string name = std::string(info.name) + "." + std::string(field.name);
  if (onlyLooks) raise(lua, name + " cannot be written by scripts");
  raise(lua, name + " must be " + describe(*field.type) + ", not " + stack.nameOf(place));
}

int setField(lua_State* lua) {
  ScriptObject& self = selfOf(lua);
  // Only fields are looked up, so assigning to the name of a method fails like an unknown name.
  const FieldInfo* const field = lua_type(lua, 2) == LUA_TSTRING ? self.info->findField(lua_tostring(lua, 2)) : nullptr;
  if (!field) raiseUnknown(lua, *self.info);
  writeField(lua, *self.info, *field, self.address, 3);
  return 0;
}

// Lua frees the memory of the userdata itself, so only the destructor is called.
int endObject(lua_State* lua) {
  static_cast<ScriptObject*>(lua_touserdata(lua, 1))->~ScriptObject();
  return 0;
}

// calculate() treats these classes as a plain row of floats and has room for four, so a class
// added here must consist of one to four floats and nothing else.
bool isVector(const ClassInfo& info) {
  return info.name == "Vec2" || info.name == "Vec3" || info.name == "Vec4" || info.name == "Color";
}

int equalObjects(lua_State* lua) {
  if (!lua_isuserdata(lua, 1) || !lua_isuserdata(lua, 2)) return lua_pushboolean(lua, false), 1;
  const auto &a = *static_cast<const ScriptObject*>(lua_touserdata(lua, 1)),
             &b = *static_cast<const ScriptObject*>(lua_touserdata(lua, 2));
  // Vectors are equal by value, other objects by address only. The comparison is one of bytes, so
  // 0 and -0 in a component count as different.
  const bool same = a.address == b.address ||
                    (a.info == b.info && isVector(*a.info) && !std::memcmp(a.address, b.address, a.info->size));
  // A destroyed object and a living one are unequal even when they share an address.
  lua_pushboolean(lua, same && a.alive() == b.alive());
  return 1;
}

int nameObject(lua_State* lua) {
  const std::string name = ScriptStack{lua}.nameOf(1);
  lua_pushlstring(lua, name.data(), name.size());
  return 1;
}

// Vectors and colours add up, and are multiplied by numbers.
template<class Operation> int calculate(lua_State* lua, Operation operation) {
  const ScriptStack stack{lua};
  const ScriptObject *a = stack.object(1), *b = stack.object(2);
  // Lua gets here through the metatable of an operand, so at least one of the two is an object. It
  // gives the class and the number of floats of the result.
  const ScriptObject& shape = a ? *a : *b;
  const size_t count = shape.info->size / sizeof(float);
  // In v * 2 the number stands in slot 2, in 2 * v in slot 1; for v = (1, 2, 3) both give (2, 4,
  // 6). What is no number reads as 0 here and is refused by the next check. The sides keep their
  // order, so 10 - v subtracts each component from 10.
  const float number = static_cast<float>(lua_tonumber(lua, a ? 2 : 1));
  if ((a && b && a->info != b->info) || (!(a && b) && !lua_isnumber(lua, a ? 2 : 1)))
    raise(lua, "cannot calculate with " + stack.nameOf(1) + " and " + stack.nameOf(2));
  float result[4] = {};
  for (size_t i = 0; i < count; ++i)
    result[i] =
      operation(a ? static_cast<float*>(a->address)[i] : number, b ? static_cast<float*>(b->address)[i] : number);
  // The result goes into a new object, so neither operand changes.
  std::shared_ptr<void> owner(shape.info->make(), shape.info->end);
  std::memcpy(owner.get(), result, shape.info->size);
  stack.pushObject(*shape.info, owner.get(), nullptr, owner);
  return 1;
}
int add(lua_State* lua) {
  return calculate(lua, [](float a, float b) { return a + b; });
}
int subtract(lua_State* lua) {
  return calculate(lua, [](float a, float b) { return a - b; });
}
int multiply(lua_State* lua) {
  return calculate(lua, [](float a, float b) { return a * b; });
}

// ---- Classes

// Upvalue: the class. Arguments are values of its fields, in their order.
int makeObjectOf(lua_State* lua) {
  const auto& info = *upvalue<const ClassInfo>(lua, 1);
  // Components and scene objects belong to the tree, while what is made here is held by a
  // shared_ptr of its own.
  if (!info.make || info.makeComponent || &info == &classOf<SceneObject>())
    raise(lua, std::string(info.name) + " cannot be made by scripts");
  const std::shared_ptr<void> made(info.make(), info.end);
  const int given = lua_gettop(lua) - 1;  // the first one is the class
  if (given > static_cast<int>(info.fields.size()))
    raise(lua, std::string(info.name) + " has fewer fields than there are arguments");
  // The class table itself is argument 1 of __call, so field i is taken from slot i + 2. Vec3(5,
  // 6) writes the first two fields and leaves the third as make() left it.
  for (int i = 0; i < given; ++i) writeField(lua, info, info.fields[i], made.get(), i + 2);
  ScriptStack{lua}.pushObject(info, made.get(), nullptr, made);
  return 1;
}

// Functions of a class are looked up when a script first asks for them.
int getClassMember(lua_State* lua) {
  const auto& info = *upvalue<const ClassInfo>(lua, 1);
  const FunctionInfo* function = lua_type(lua, 2) == LUA_TSTRING ? info.findFunction(lua_tostring(lua, 2)) : nullptr;
  if (!function) raiseUnknown(lua, info);
  pushFunction(lua, *function, &info);
  // Stored in the class table itself, so Lua finds the function there next time and does not ask
  // __index again.
  lua_pushvalue(lua, 2);
  lua_pushvalue(lua, -2);
  lua_rawset(lua, 1);
  return 1;
}

// The global table of this name; "Outer::Inner" stands inside that of Outer.
void pushGlobalTable(lua_State* lua, std::string_view name) {
  // Leaves exactly one table on the stack, which the caller pops. For "Outer::Inner" the first
  // round finds or makes Outer among the globals, and the second does the same for Inner inside
  // Outer. Because missing tables are made on the way, it does not matter which of the two classes
  // is bound first.
  lua_pushglobaltable(lua);
  for (;;) {
    const size_t end = name.find("::");
    lua_pushlstring(lua, name.data(), std::min(end, name.size()));
    lua_pushvalue(lua, -1);
    // A value under this name that is not a table is replaced by a new one. The key pushed twice
    // serves the look-up and then the store.
    if (lua_rawget(lua, -3) != LUA_TTABLE) {
      lua_pop(lua, 1);
      lua_newtable(lua);
      lua_pushvalue(lua, -2);
      lua_pushvalue(lua, -2);
      lua_rawset(lua, -5);
    }
    // The table found takes the place of its parent, and the pop removes the key, so each round
    // starts with one table on the stack.
    lua_replace(lua, -3);
    lua_pop(lua, 1);
    if (end == name.npos) return;
    name.remove_prefix(end + 2);
  }
}

// Gives the class table a metatable that makes objects when the table is called and looks up
// functions by name. Inner classes are stored in the table directly, so they are found without
// __index.
void bindClass(lua_State* lua, const ClassInfo& info) {
  pushGlobalTable(lua, info.name);
  lua_createtable(lua, 0, 3);
  lua_pushboolean(lua, false);
  lua_setfield(lua, -2, "__metatable");  // scripts leave it alone
  pushAddress(lua, &info);
  lua_pushcclosure(lua, makeObjectOf, 1);
  lua_setfield(lua, -2, "__call");
  pushAddress(lua, &info);
  lua_pushcclosure(lua, getClassMember, 1);
  lua_setfield(lua, -2, "__index");
  lua_setmetatable(lua, -2);
  lua_pop(lua, 1);
}

}  // namespace

void pushMetatable(lua_State* lua, const ClassInfo& info) {
  // The registry keeps one metatable per class under the address of its description. Both ways out
  // leave that table on top of the stack.
  if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &info) == LUA_TTABLE) return;
  lua_pop(lua, 1);
  lua_createtable(lua, 0, 8);
  // This empty table becomes upvalue 1 of getMember, its cache for this class. That is why __index
  // is set apart from the functions below, which have no upvalues.
  lua_newtable(lua);
  lua_pushcclosure(lua, getMember, 1);
  lua_setfield(lua, -2, "__index");
  luaL_Reg functions[] = {{"__newindex", setField},
                          {"__gc", endObject},
                          {"__eq", equalObjects},
                          {"__tostring", nameObject},
                          {nullptr, nullptr}};
  luaL_setfuncs(lua, functions, 0);
  luaL_Reg operations[] = {{"__add", add}, {"__sub", subtract}, {"__mul", multiply}, {nullptr, nullptr}};
  if (isVector(info)) luaL_setfuncs(lua, operations, 0);
  lua_pushboolean(lua, false);
  lua_setfield(lua, -2, "__metatable");  // scripts leave it alone
  // lua_rawsetp pops what it stores, so a copy is stored and the table itself stays for the
  // caller.
  lua_pushvalue(lua, -1);
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &info);
}

// Enum entries become plain integers in a table, and free functions are pushed at once, whereas
// those of classes wait until they are asked for. Groups that share a name with a class land in
// the same table, as pushGlobalTable returns the one that is there.
void bindClasses(lua_State* lua) {
  for (const ClassInfo* info : allClasses()) bindClass(lua, *info);
  for (const EnumInfo& info : allEnums()) {
    pushGlobalTable(lua, info.name);
    for (const EnumEntry& entry : info.entries) {
      lua_pushlstring(lua, entry.name.data(), entry.name.size());
      lua_pushinteger(lua, entry.value);
      lua_rawset(lua, -3);
    }
    lua_pop(lua, 1);
  }
  for (const FunctionsInfo& info : allFunctions()) {
    pushGlobalTable(lua, info.name);
    for (const FunctionInfo& function : info.functions) {
      lua_pushlstring(lua, function.name.data(), function.name.size());
      pushFunction(lua, function, nullptr);
      lua_rawset(lua, -3);
    }
    lua_pop(lua, 1);
  }
}

}  // namespace platform
