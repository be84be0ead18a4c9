/*
 * Carries values between C++ and Lua, guided by a ValueType that tells the kind, size and parts of
 * the data behind a void pointer. The push functions go one way, each leaving one value on the
 * stack; read and its helpers go the other and return false for what does not fit. Lists recurse
 * through both, element by element. Game objects travel as userdata made by pushObject, which
 * object() hands out only while they are alive. Script functions stay in Lua's registry under a
 * ScriptHold, through which ScriptHandler lets the game call them.
 */
#include "platform/ground/description/value_text.h"
#include "platform/ground/objects/guarded.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/scripts/script_state.h"

#include <algorithm>
#include <cstring>

namespace platform {
namespace {

// Four bytes are widened by sign: all bits set gives -1 for a signed type but 4294967295 for an
// unsigned one. Eight bytes keep their bits, so an unsigned value above INT64_MAX reaches Lua as a
// negative integer.
int64_t integerAt(const ValueType& type, const void* value) {
  if (type.size == 8) return *static_cast<const int64_t*>(value);
  return type.isSigned ? int64_t{*static_cast<const int32_t*>(value)} : int64_t{*static_cast<const uint32_t*>(value)};
}

// What its type cannot hold becomes the nearest that it can.
void storeInteger(const ValueType& type, int64_t number, void* value) {
  // At eight bytes the bits go in unchanged, the reverse of integerAt. At four, an unsigned type
  // turns -5 into 0 and 5000000000 into 4294967295.
  if (type.size == 8) *static_cast<int64_t*>(value) = number;
  else if (type.isSigned)
    *static_cast<int32_t*>(value) = static_cast<int32_t>(std::clamp<int64_t>(number, INT32_MIN, INT32_MAX));
  else *static_cast<uint32_t*>(value) = static_cast<uint32_t>(std::clamp<int64_t>(number, 0, UINT32_MAX));
}

// Bytes may be copied only where that makes a valid second value; a type whose values own
// something has to provide assign.
void copyWhole(const ValueType& type, const void* from, void* to) {
  if (type.assign) type.assign(from, to);
  else std::memcpy(to, from, type.size);
}

// A script's function that the game calls back.
class ScriptHandler : public Handler {
public:
  ScriptHandler(std::shared_ptr<const ScriptHold> function, const ValueType& type)
    : m_function(std::move(function)), m_type(type) {}
  void call(void* const* arguments, void* result) const override {
    ScriptState& state = *m_function->state;
    // The game may still hold this handler after the scripts were closed; the call then does
    // nothing and result stays as the caller set it.
    if (!state.open()) return;
    const ScriptUse use(state);
    const ScriptStack stack{use.lua};
    // The function must lie below its arguments for callLogged. A script error skips the read
    // after it, so result is untouched then too.
    stack.push(m_function);
    for (size_t i = 0; i < m_type.parameters.size(); ++i) stack.push(*m_type.parameters[i], arguments[i]);
    if (callLogged(state, static_cast<int>(m_type.parameters.size()), m_type.result ? 1 : 0) && m_type.result)
      stack.read(-1, *m_type.result, result);
  }

private:
  std::shared_ptr<const ScriptHold> m_function;
  // Only referred to, so the description must live at least as long as the handler.
  const ValueType& m_type;
};

const ClassInfo& componentClass() {
  static const ClassInfo& info = classOf<Component>();
  return info;
}
// pushObject compares descriptions by address with this one to recognise a scene object.
const ClassInfo& objectClass() {
  static const ClassInfo& info = classOf<SceneObject>();
  return info;
}

// Vectors, colours and their like are records to a script, but it always gets a copy of them.
ValueKind kindForScripts(const ValueType& type) {
  switch (type.kind) {
    case ValueKind::vec2:
    case ValueKind::vec3:
    case ValueKind::vec4:
    case ValueKind::quat:
    case ValueKind::color:
    case ValueKind::curve:
    case ValueKind::gradient: return ValueKind::record;
    default: return type.kind;
  }
}

}  // namespace

// ---- To Lua

void ScriptStack::push(const ValueType& type, const void* value, const ScriptObject* holder) const {
  switch (kindForScripts(type)) {
    case ValueKind::flag: return lua_pushboolean(lua, *static_cast<const bool*>(value));
    case ValueKind::integer:
    case ValueKind::enumeration: return lua_pushinteger(lua, integerAt(type, value));
    case ValueKind::real: return lua_pushnumber(lua, *static_cast<const float*>(value));
    case ValueKind::moment: return lua_pushnumber(lua, *static_cast<const double*>(value));
    case ValueKind::text: {
      const auto& text = *static_cast<const std::string*>(value);
      lua_pushlstring(lua, text.data(), text.size());
      return;
    }
    case ValueKind::textView: {
      const auto& text = *static_cast<const std::string_view*>(value);
      lua_pushlstring(lua, text.data(), text.size());
      return;
    }
    // A vec3 is a record to the switch but not by type.kind, so it loses its holder here and
    // pushRecord copies it; a true record keeps its holder and is seen in place.
    case ValueKind::record: return pushRecord(type, value, type.kind == ValueKind::record ? holder : nullptr);
    case ValueKind::list: return pushList(type, value);
    case ValueKind::objectRef:
    case ValueKind::componentRef: return pushReference(type, value);
    case ValueKind::pointer: {
      void* const target = *static_cast<void* const*>(value);
      const ClassInfo* info = target ? type.classInfo() : nullptr;
      return info ? pushObject(*info, target, nullptr, nullptr) : lua_pushnil(lua);
    }
    case ValueKind::shared: {
      // The userdata receives this shared pointer as its owner, so the object lives on while the
      // script holds it, even if the game lets go.
      std::shared_ptr<void> target = type.shared(value);
      const ClassInfo* info = target ? type.classInfo() : nullptr;
      return info ? pushObject(*info, target.get(), nullptr, target) : lua_pushnil(lua);
    }
    case ValueKind::scriptValue: return push(*static_cast<const ScriptValue*>(value));
    case ValueKind::scriptTable: return push(heldBy(*static_cast<const ScriptTable*>(value)));
    case ValueKind::scriptFunction: return push(heldBy(*static_cast<const ScriptFunction*>(value)));
    default: return lua_pushnil(lua);
  }
}

void ScriptStack::push(const ScriptValue& value) const {
  switch (value.m_kind) {
    case ScriptValue::Kind::none: return lua_pushnil(lua);
    case ScriptValue::Kind::flag: return lua_pushboolean(lua, value.m_integer != 0);
    case ScriptValue::Kind::integer: return lua_pushinteger(lua, value.m_integer);
    case ScriptValue::Kind::real: return lua_pushnumber(lua, value.m_real);
    case ScriptValue::Kind::text: lua_pushlstring(lua, value.m_text.data(), value.m_text.size()); return;
    case ScriptValue::Kind::other: return push(value.m_held);
  }
}

void ScriptStack::push(const std::shared_ptr<const ScriptHold>& held) const {
  // A place means something only in the registry of its own state; in another one the same number
  // could name an unrelated value, so a foreign handle becomes nil.
  if (held && held->state.get() == &ScriptState::of(lua)) lua_rawgeti(lua, LUA_REGISTRYINDEX, held->place);
  else lua_pushnil(lua);
}

// A record inside an object is seen where it is; every other one is copied, but for those that only a reference
// names: these are rows of tables and the like.
void ScriptStack::pushRecord(const ValueType& type, const void* value, const ScriptObject* holder) const {
  const ClassInfo* info = type.classInfo();
  if (!info) return lua_pushnil(lua);
  // A type of size 0 has no bytes to copy, so its address goes out as it is, without an owner:
  // whatever holds such a record must outlive the script's use of it.
  if (holder || type.size == 0) return pushObject(*info, const_cast<void*>(value), holder, nullptr);
  if (!info->make) return lua_pushnil(lua);
  // Made and ended by the class's own functions, since only they know the real type behind the
  // void pointer; the userdata then shares the ownership.
  std::shared_ptr<void> copy(info->make(), info->end);
  copyWhole(type, value, copy.get());
  pushObject(*info, copy.get(), nullptr, copy);
}

void ScriptStack::pushReference(const ValueType& type, const void* value) const {
  // The casts below matter: a SceneObject or Component need not start where its Referable part
  // does, and pushObject takes a bare address that must match the class given with it.
  Referable* target = referenceAt(value).get();
  if (!target) lua_pushnil(lua);
  else if (type.kind == ValueKind::objectRef)
    pushObject(objectClass(), static_cast<SceneObject*>(target), nullptr, nullptr);
  else pushObject(componentClass(), static_cast<Component*>(target), nullptr, nullptr);
}

void ScriptStack::pushList(const ValueType& type, const void* value) const {
  // The size -1 asks for the list as it stands, whereas readList passes the size it wants.
  const ListView list = type.elements(const_cast<void*>(value), -1);
  // With lists inside lists every level leaves its unfinished table on the stack, so each one
  // reserves its own room.
  luaL_checkstack(lua, 8, nullptr);
  lua_createtable(lua, static_cast<int>(list.size), 0);
  for (size_t i = 0; i < list.size; ++i) {
    // No holder is passed, so records in a list are copied rather than seen in place. Element 0
    // lands at index 1, as Lua counts.
    push(*type.element, static_cast<const char*>(list.first) + i * type.element->size);
    lua_rawseti(lua, -2, static_cast<lua_Integer>(i) + 1);
  }
}

void ScriptStack::pushObject(const ClassInfo& known, void* address, const ScriptObject* holder,
                             std::shared_ptr<void> owner) const {
  const ClassInfo* info = &known;
  // An object known by a base class is pushed as what it really is, so scripts see the members of
  // its own class. wholeOf has to be asked of the known class, because the address is still that
  // of its part.
  if (known.typeOf)
    if (const ClassInfo* real = findClassInfo(known.typeOf(address)); real && real != &known) {
      address = known.wholeOf(address);
      info = real;
    }
  auto* object =
    new (lua_newuserdatauv(lua, sizeof(ScriptObject), 0)) ScriptObject{info, address, false, {}, std::move(owner)};
  // A record inside an object takes over that object's target and owner, so it counts as destroyed
  // together with it. This goes before the class checks, which only concern objects that stand for
  // themselves; one that matches neither stays not weak and is always alive.
  if (holder) {
    object->isWeak = holder->isWeak;
    object->target = holder->target;
    object->owner = holder->owner;
  } else if (info == &objectClass()) {
    object->isWeak = true;
    // asBase gives the address of the Component part, which may differ from the whole object's;
    // the weak reference has to be made from that part.
    object->target = Ref<Referable>(static_cast<SceneObject*>(address));
  } else if (void* component = info->asBase(address, componentClass())) {
    object->isWeak = true;
    object->target = Ref<Referable>(static_cast<Component*>(component));
  }
  pushMetatable(lua, *info);
  lua_setmetatable(lua, -2);
}

// ---- From Lua

bool ScriptStack::read(int place, const ValueType& type, void* value) const {
  const int found = lua_type(lua, place);
  switch (kindForScripts(type)) {
    case ValueKind::flag:
      if (found != LUA_TBOOLEAN && found != LUA_TNIL) return false;  // one left out could mean either
      *static_cast<bool*>(value) = lua_toboolean(lua, place);
      return true;
    case ValueKind::integer: return readInteger(place, type, value);
    case ValueKind::enumeration:
      // A string is taken as the name of an enumerator, anything else must be a number.
      return found == LUA_TSTRING ? readValue(type, lua_tostring(lua, place), value) : readInteger(place, type, value);
    case ValueKind::real:
      if (found != LUA_TNUMBER) return false;
      *static_cast<float*>(value) = static_cast<float>(lua_tonumber(lua, place));
      return true;
    case ValueKind::moment:
      if (found != LUA_TNUMBER) return false;
      *static_cast<double*>(value) = lua_tonumber(lua, place);
      return true;
    case ValueKind::text:
    case ValueKind::textView: {
      if (found != LUA_TSTRING && found != LUA_TNUMBER) return false;
      size_t size = 0;
      // For a number, lua_tolstring turns the stack place itself into a string. A table being read
      // by readList keeps its number, because only a pushed copy of the element is changed.
      const char* const text = lua_tolstring(lua, place, &size);
      return readValue(type, {text, size}, value);
    }
    case ValueKind::record: {
      const ClassInfo* info = type.classInfo();
      const void* part = info ? objectAs(place, *info) : nullptr;
      if (!part || type.size == 0) return false;
      copyWhole(type, part, value);
      return true;
    }
    case ValueKind::list: return readList(place, type, value);
    case ValueKind::objectRef:
    case ValueKind::componentRef:
    case ValueKind::pointer:
    case ValueKind::shared: return readReference(place, type, value);
    case ValueKind::scriptValue: *static_cast<ScriptValue*>(value) = this->value(place); return true;
    case ValueKind::scriptTable:
      *static_cast<ScriptTable*>(value) = table(place);
      // LUA_TNONE is -1 and LUA_TNIL is 0, so a value that is nil or left out succeeds with an
      // empty handle. Any other type stores the empty handle too, but returns false.
      return found == LUA_TTABLE || found <= LUA_TNIL;
    case ValueKind::scriptFunction:
      *static_cast<ScriptFunction*>(value) = function(place);
      return found == LUA_TFUNCTION || found <= LUA_TNIL;
    case ValueKind::callback:
      // Nil is accepted and leaves value as it was.
      if (found <= LUA_TNIL) return true;
      if (found != LUA_TFUNCTION) return false;
      type.setCallback(value, std::make_shared<ScriptHandler>(hold(place), type));
      return true;
    default: return false;
  }
}

bool ScriptStack::readInteger(int place, const ValueType& type, void* value) const {
  if (lua_type(lua, place) != LUA_TNUMBER) return false;
  // An unsigned 64-bit type needs its own way for floats: 1e19 fits uint64_t but not int64_t,
  // through which all other numbers pass.
  if (!lua_isinteger(lua, place) && type.size == 8 && !type.isSigned) {
    *static_cast<uint64_t*>(value) = cut<uint64_t>(lua_tonumber(lua, place));
    return true;
  }
  const int64_t number = lua_isinteger(lua, place) ? lua_tointeger(lua, place) : cut<int64_t>(lua_tonumber(lua, place));
  storeInteger(type, number, value);
  return true;
}

bool ScriptStack::readReference(int place, const ValueType& type, void* value) const {
  // Nil clears the reference, each kind in its own form, and counts as success.
  if (lua_isnoneornil(lua, place)) {
    if (type.kind == ValueKind::shared) type.setShared(value, nullptr);
    else if (type.kind == ValueKind::pointer) *static_cast<void**>(value) = nullptr;
    else referenceAt(value) = nullptr;
    return true;
  }
  const ClassInfo* info = type.classInfo();
  void* part = info ? objectAs(place, *info) : nullptr;
  if (!part) return false;
  // Not null here, since objectAs has just found a living object at this place.
  const ScriptObject& given = *object(place);
  // A plain pointer takes the address without any ownership, and a reference takes the weak
  // target. A shared pointer joins the count of the object's owner while pointing at the wanted
  // part, so an object that has no owner cannot fill one.
  if (type.kind == ValueKind::pointer) *static_cast<void**>(value) = part;
  else if (type.kind != ValueKind::shared) referenceAt(value) = given.target;
  else if (given.owner) type.setShared(value, std::shared_ptr<void>(given.owner, part));
  else return false;
  return true;
}

bool ScriptStack::readList(int place, const ValueType& type, void* value) const {
  // The same element type needs no conversion, so the list is copied in one go.
  if (const void* list = listIn(place, type)) return copyWhole(type, list, value), true;
  if (const FieldInfo* other = listFieldOf(place)) {  // of other elements: converted one by one
    pushList(*other->type, other->in(object(place)->address));
    // The converted list is a plain table, for which listFieldOf finds nothing, so this recursion
    // goes one level deep and ends in the loop below.
    const bool fine = readList(-1, type, value);
    lua_pop(lua, 1);
    return fine;
  }
  if (lua_type(lua, place) != LUA_TTABLE) return false;
  // Each pushed element shifts negative places: -1 would mean the element instead of the table.
  place = lua_absindex(lua, place);
  const auto size = static_cast<int64_t>(lua_rawlen(lua, place));
  luaL_checkstack(lua, 4, nullptr);
  // The room for all elements is made before the first is read. When one does not fit, those
  // before it have already been written, so after false the list is not what it was.
  const ListView list = type.elements(value, size);
  for (int64_t i = 0; i < size; ++i) {
    lua_rawgeti(lua, place, i + 1);
    const bool fine = read(-1, *type.element, static_cast<char*>(list.first) + i * type.element->size);
    lua_pop(lua, 1);
    if (!fine) return false;
  }
  return true;
}

ScriptObject* ScriptStack::object(int place) const {
  auto* object = static_cast<ScriptObject*>(lua_touserdata(lua, place));  // no other userdata exists
  // lua_touserdata also returns the pointer of a light userdata; the type check turns that away
  // before alive() looks into it.
  return object && lua_type(lua, place) == LUA_TUSERDATA && object->alive() ? object : nullptr;
}

void* ScriptStack::objectAs(int place, const ClassInfo& wanted) const {
  const ScriptObject* given = object(place);
  // The result is the address of the wanted class's part, not always that of the whole object, and
  // null for a destroyed object or an unrelated class.
  return given ? given->info->asBase(given->address, wanted) : nullptr;
}

const FieldInfo* ScriptStack::listFieldOf(int place) const {
  const ScriptObject* given = object(place);
  const FieldInfo* field = given ? given->info->findField("values") : nullptr;
  return field && field->type->kind == ValueKind::list ? field : nullptr;
}

void* ScriptStack::listIn(int place, const ValueType& list) const {
  const FieldInfo* field = listFieldOf(place);
  // Element types are compared by address, so only lists that share one element description count
  // as the same.
  return field && field->type->element == list.element ? field->in(object(place)->address) : nullptr;
}

std::shared_ptr<const ScriptHold> ScriptStack::hold(int place) const {
  lua_pushvalue(lua, place);
  // luaL_ref pops the copy, so the stack keeps its height; the value stays in the registry until
  // the ScriptHold releases it.
  const int reference = luaL_ref(lua, LUA_REGISTRYINDEX);
  return std::make_shared<ScriptHold>(ScriptState::of(lua).shared_from_this(), reference);
}

ScriptValue ScriptStack::value(int place) const {
  ScriptValue value;
  value.m_state = ScriptState::of(lua).shared_from_this();
  switch (lua_type(lua, place)) {
    case LUA_TNONE:
    case LUA_TNIL: break;
    case LUA_TBOOLEAN:
      value.m_kind = ScriptValue::Kind::flag;
      value.m_integer = lua_toboolean(lua, place);
      break;
    case LUA_TNUMBER:
      // Lua's two kinds of number stay apart: 3 is kept as an integer and 3.0 as a real, so
      // pushing the value again gives the same kind.
      value.m_kind = lua_isinteger(lua, place) ? ScriptValue::Kind::integer : ScriptValue::Kind::real;
      if (lua_isinteger(lua, place)) value.m_integer = lua_tointeger(lua, place);
      else value.m_real = lua_tonumber(lua, place);
      break;
    case LUA_TSTRING: {
      size_t size = 0;
      const char* const text = lua_tolstring(lua, place, &size);
      value.m_kind = ScriptValue::Kind::text;
      value.m_text.assign(text, size);
      break;
    }
    // Tables, functions and objects are not copied but held, so changes that the script makes
    // later show through the handle.
    default: value.m_kind = ScriptValue::Kind::other; value.m_held = hold(place);
  }
  return value;
}

ScriptTable ScriptStack::table(int place) const {
  ScriptTable table;
  if (lua_istable(lua, place)) table.m_held = hold(place);
  return table;
}

ScriptFunction ScriptStack::function(int place) const {
  ScriptFunction function;
  if (lua_isfunction(lua, place)) function.m_held = hold(place);
  return function;
}

ScriptValues ScriptStack::valuesFrom(int place) const {
  ScriptValues values;
  const int top = lua_gettop(lua);
  // Both ends count: place 2 with top 4 gives three values. The place must be positive and at most
  // top + 1, where the result is empty.
  values.m_values.reserve(static_cast<size_t>(top - place + 1));
  for (; place <= top; ++place) values.m_values.push_back(value(place));
  return values;
}

std::string ScriptStack::nameOf(int place) const {
  if (lua_type(lua, place) != LUA_TUSERDATA) return luaL_typename(lua, place);
  // Read directly, because object() would return null for a destroyed object, whose class name is
  // still wanted here.
  const auto* given = static_cast<const ScriptObject*>(lua_touserdata(lua, place));
  return (given->alive() ? "" : "destroyed ") + std::string(given->info->name);
}

}  // namespace platform
