/*
 * Gathers the descriptions that static Registered objects hand over, and answers questions about
 * classes, enums, functions and resources from them. Registration only stores each class's own
 * part. The first question that goes through classes() runs complete() once, which links the bases
 * and puts inherited fields and functions before a class's own. A class registered after that
 * question is not found by name or type. The finished field lists also drive copyFields, which
 * walks records, lists, references and events recursively.
 */
#include "platform/ground/description/class_info.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/component_handler.h"
#include "platform/ground/description/value_text.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/log.h"

#include <algorithm>
#include <atomic>
#include <cstring>
#include <mutex>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace platform {
namespace {

// A class's info starts with its own part; what it inherits is added at the first question, when all are there.
struct OwnClass {
  ClassInfo info;
  const std::type_info* type;
  std::vector<BaseInfo> bases;
};

struct Registry {
  // Held by pointer, so that an info keeps its address when the vector grows: the two maps and the
  // bases of other classes point at it.
  std::vector<std::unique_ptr<OwnClass>> classes;
  std::vector<EnumInfo> enums;
  std::vector<FunctionsInfo> functions;
  std::unordered_map<std::string_view, ResourceAccess> resources;
  std::once_flag completed;
  std::unordered_map<std::string_view, const ClassInfo*> byName;
  std::unordered_map<std::type_index, OwnClass*> byType;
};

// Built by whichever static Registered runs first, because the order of static objects across
// source files is not fixed.
Registry& registry() {
  static auto* all = new Registry;  // classes are known until the very end of the program
  return *all;
}

struct Inherited {
  std::vector<const ClassInfo*> bases;
  std::vector<ptrdiff_t> baseOffsets;
  std::vector<FieldInfo> fields;
  std::vector<FunctionInfo> functions;
};

// Adds what `owner` inherits, and with `own` its own part, as seen from a class that has it at `offset`.
void gather(const Registry& registry, const OwnClass& owner, ptrdiff_t offset, bool own, Inherited& into) {
  // A base is pushed before its own bases, but its fields only after theirs. For C from B from A
  // the bases are B, A and the inherited fields those of A, then B.
  for (const auto& base : owner.bases) {
    const auto found = registry.byType.find(*base.type);
    if (found == registry.byType.end()) {
      // The class itself stays usable, but lacks this base and whatever would have come through
      // it.
      logMessage(LogKind::error,
                 std::string(owner.info.name) + ": a base class has no PLATFORM_CLASS line: " + base.type->name());
      continue;
    }
    into.bases.push_back(&found->second->info);
    // Offsets add up on the way: a base at 16 inside a base at 8 lies at 24 in the outermost
    // class.
    into.baseOffsets.push_back(offset + base.offset);
    gather(registry, *found->second, offset + base.offset, true, into);
  }
  // The class that is being completed already has its own members in its info, so only its bases
  // add theirs.
  if (!own) return;
  // Works on copies, since the owner's own entries must keep counting from the owner. A field at 4
  // in a base at 16 becomes 20.
  for (FieldInfo field : owner.info.fields) {
    field.offset += offset;
    into.fields.push_back(field);
  }
  for (FunctionInfo function : owner.info.functions) {
    function.offset += offset;
    into.functions.push_back(function);
  }
}

void complete(Registry& registry) {
  // A type registered twice is skipped without a message. Of two types with one name, the first
  // keeps the name and the second is found only by type.
  for (const auto& known : registry.classes)
    if (registry.byType.emplace(*known->type, known.get()).second &&
        !registry.byName.emplace(known->info.name, &known->info).second)
      logMessage(LogKind::error, "Two described classes are named " + std::string(known->info.name));
  // Gathering ends for every class before an info is changed. If B had already received A's
  // fields, C would get them twice: through A and again through B.
  std::vector<Inherited> inherited(registry.classes.size());
  for (size_t i = 0; i < inherited.size(); ++i) gather(registry, *registry.classes[i], 0, false, inherited[i]);
  for (size_t i = 0; i < inherited.size(); ++i) {
    ClassInfo& info = registry.classes[i]->info;
    Inherited& from = inherited[i];
    // The index in registration order, which is also the place in allClasses().
    info.number = static_cast<int>(i);
    info.bases = std::move(from.bases);
    info.baseOffsets = std::move(from.baseOffsets);
    info.fields.insert(info.fields.begin(), from.fields.begin(), from.fields.end());
    info.functions.insert(info.functions.begin(), from.functions.begin(), from.functions.end());
  }
}

// Threads that come during completion wait here. complete() gets the registry handed in and must
// not call this function itself, as call_once would then wait for itself.
Registry& classes() {
  Registry& all = registry();
  std::call_once(all.completed, complete, std::ref(all));
  return all;
}

// The shared FunctionInfo has an empty name; the name comes with the member, so a copy is filled
// in.
FunctionInfo named(const MemberInfo& member) {
  FunctionInfo function = *member.function;
  function.name = member.name;
  return function;
}

void copyRecord(const ClassInfo&, const void* from, void* to);

// A target without a copy stays shared by source and copy; an empty reference is passed on as
// empty.
void copyReference(const void* from, void* to) {
  const auto& source = referenceAt(from);
  Referable* const target = source.get();
  Referable* const copy = target ? target->life()->copy : nullptr;
  referenceAt(to) = copy ? Ref<Referable>(copy) : source;
}

// An empty shared event or one without a handler leaves the target as it is. A component's handler
// is led to the copied component if there is one; other handlers are shared.
void copyEvent(const ValueType& type, const void* from, void* to) {
  if (type.kind == ValueKind::sharedEvent && !*static_cast<const std::shared_ptr<void>*>(from)) return;
  const auto& handler = type.eventIn(const_cast<void*>(from))->handler();
  if (!handler) return;
  const auto* known = dynamic_cast<const ComponentHandler*>(handler.get());
  auto led = known ? known->ledIntoCopy() : nullptr;
  type.eventIn(to)->setHandler(led ? led : handler);
}

void copyValue(const ValueType& type, const void* from, void* to) {
  if (type.plain) return type.assign ? type.assign(from, to) : static_cast<void>(std::memcpy(to, from, type.size));
  switch (type.kind) {
    case ValueKind::objectRef:
    case ValueKind::componentRef: return copyReference(from, to);
    case ValueKind::event:
    case ValueKind::sharedEvent: return copyEvent(type, from, to);
    case ValueKind::list: {
      // The target is asked for as many elements as the source has. Each goes through copyValue,
      // so that references inside a list are led to copies too. With elements of 16 bytes the
      // third starts at 32.
      const ListView source = type.elements(const_cast<void*>(from), -1);
      const ListView target = type.elements(to, static_cast<int64_t>(source.size));
      for (size_t i = 0; i < source.size; ++i)
        copyValue(*type.element, static_cast<const char*>(source.first) + i * type.element->size,
                  static_cast<char*>(target.first) + i * type.element->size);
      return;
    }
    default:
      // A described class is copied field by field, because assigning it whole would leave its
      // references pointing at the originals.
      if (const ClassInfo* info = type.classInfo()) copyRecord(*info, from, to);
      else if (type.assign) type.assign(from, to);
  }
}

// Inherited fields are already in the list, so bases need no walk of their own. Fields that are
// not described keep what the target had.
void copyRecord(const ClassInfo& info, const void* from, void* to) {
  for (const FieldInfo& field : info.fields) copyValue(*field.type, field.in(const_cast<void*>(from)), field.in(to));
}

}  // namespace

Registered::Registered(const ClassTable& table) {
  // The table's lists live only as long as the registration call, so the bases are copied into a
  // vector.
  auto known = std::make_unique<OwnClass>(OwnClass{{}, table.type, table.bases});
  ClassInfo& info = known->info;
  info.name = table.name;
  info.size = table.size;
  info.make = table.make;
  info.end = table.end;
  info.makeComponent = table.makeComponent;
  info.typeOf = table.typeOf;
  info.wholeOf = table.wholeOf;
  for (const MemberInfo& member : table.members)
    if (member.field) info.fields.push_back({member.name, member.offset, member.field});
    else info.functions.push_back(named(member));
  // Must use registry(), not classes(): that would complete the registry before the remaining
  // classes are in.
  registry().classes.push_back(std::move(known));
}

Registered::Registered(EnumInfo info) { registry().enums.push_back(info); }

Registered::Registered(std::string_view name, std::initializer_list<MemberInfo> functions) {
  FunctionsInfo& info = registry().functions.emplace_back();
  info.name = name;
  for (const MemberInfo& function : functions) info.functions.push_back(named(function));
}

// A second registration under the same name replaces the first.
Registered::Registered(std::string_view name, ResourceAccess access) { registry().resources[name] = access; }

const ResourceAccess* findResourceAccess(std::string_view className) {
  const auto& resources = registry().resources;
  const auto found = resources.find(className);
  return found == resources.end() ? nullptr : &found->second;
}

// Remembers the info once it is found. A failed search is repeated at the next call, as null also
// means not yet looked up. Threads that search at the same time store the same pointer.
const ClassInfo* ValueType::classInfo() const {
  const std::atomic_ref<const ClassInfo*> known(knownClass);
  if (const ClassInfo* info = known.load(std::memory_order_relaxed)) return info;
  const ClassInfo* info = className.empty() ? nullptr : findClassInfo(className);
  known.store(info, std::memory_order_relaxed);
  return info;
}

void FunctionInfo::callAndDrop(void* object, void* const* arguments) const {
  if (!result) return call(object, arguments, nullptr);
  if (givesReference) {
    void* address;
    return call(object, arguments, &address);
  }
  // The function constructs its result in this room. The room is told so only after the call,
  // because a function that throws leaves no value there to destroy.
  ValueRoom room(*result);
  call(object, arguments, room.at());
  room.holdsValue();
}

bool ClassInfo::derivesFrom(const ClassInfo& other) const {
  // The bases reach all the way up, so one flat search is enough.
  return this == &other || std::find(bases.begin(), bases.end(), &other) != bases.end();
}

// The object must be a whole one of this class, since the offsets count from its start. With bases
// B, A and offsets 0, 16, asking for A gives the address plus 16.
void* ClassInfo::asBase(void* object, const ClassInfo& base) const {
  if (this == &base) return object;
  for (size_t i = 0; i < bases.size(); ++i)
    if (bases[i] == &base) return static_cast<char*>(object) + baseOffsets[i];
  return nullptr;
}

// Searches from the back, where the class's own fields stand, so that they hide inherited ones of
// the same name.
const FieldInfo* ClassInfo::findField(std::string_view wanted) const {
  for (auto field = fields.rbegin(); field != fields.rend(); ++field)
    if (field->name == wanted) return &*field;
  return nullptr;
}

const FunctionInfo* ClassInfo::findFunction(std::string_view wanted) const {
  for (auto function = functions.rbegin(); function != functions.rend(); ++function)
    if (function->name == wanted) return &*function;
  return nullptr;
}

void ClassInfo::copyFields(const Component& from, Component& to) const {
  // Field offsets count from the start of the whole object, and the Component part may lie further
  // in. Both objects must be of the class described here.
  copyRecord(*this, dynamic_cast<const void*>(&from), dynamic_cast<void*>(&to));
}
void ClassInfo::copyFields(const void* from, void* to) const { copyRecord(*this, from, to); }

const ClassInfo* findClassInfo(std::string_view name) {
  const auto& byName = classes().byName;
  const auto found = byName.find(name);
  return found == byName.end() ? nullptr : found->second;
}

const ClassInfo* findClassInfo(const std::type_info& type) {
  const auto& byType = classes().byType;
  const auto found = byType.find(type);
  return found == byType.end() ? nullptr : &found->second->info;
}

// For callers that cannot go on without a description; findClassInfo gives null instead.
const ClassInfo& classOf(const std::type_info& type) {
  if (const ClassInfo* info = findClassInfo(type)) return *info;
  throw std::logic_error(std::string("This class has no PLATFORM_CLASS line: ") + type.name());
}

std::vector<const ClassInfo*> allClasses() {
  std::vector<const ClassInfo*> all;
  for (const auto& known : classes().classes) all.push_back(&known->info);
  return all;
}
// Enums and free functions inherit nothing, so they are read without completing the classes.
const std::vector<EnumInfo>& allEnums() { return registry().enums; }
const std::vector<FunctionsInfo>& allFunctions() { return registry().functions; }

}  // namespace platform

// Described classes name these as bases; without the lines gather() would report a missing base
// for them.
PLATFORM_CLASS(platform::Component)
PLATFORM_CLASS(platform::SceneObject)
PLATFORM_CLASS(platform::Vec2)
PLATFORM_CLASS(platform::Vec3)
PLATFORM_CLASS(platform::Vec4)
PLATFORM_CLASS(platform::Quat)
PLATFORM_CLASS(platform::Color)
