/*
 * Gathers the tables of described classes, links them into infos that can be asked by name or
 * type, and copies described fields from one object to another. Registrations only append to the
 * tables; the first question builds all infos once, so a table added after that is not seen.
 * Copying walks the flattened field list of an info and picks the way by each value's kind,
 * calling itself for records and list elements.
 */
#include "platform/ground/class_registration.h"
#include "platform/ground/log.h"

#include <cstring>
#include <deque>
#include <mutex>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

namespace platform {
namespace {

// Tables gather while the program's static objects are made; the infos are built from them at the first question.
struct Registry {
  std::vector<ClassTable> tables;
  std::once_flag built;
  // A deque, because the maps and the lists of bases keep pointers to the infos, and these must
  // not move while more are added.
  std::deque<ClassInfo> infos;
  std::unordered_map<std::string_view, const ClassInfo*> byName;
  std::unordered_map<std::type_index, ClassInfo*> byType;
};

// Gives the registry without building it, which is what registrations need. Being made at the
// first call, it is ready whichever static object registers first.
Registry& tables() {
  static auto* registry = new Registry;                    // classes are known until the very end of the program
  return *registry;
}

// Goes up depth first and adds the bases' fields before the class's own. The offset adds up on the
// way: a field at 16 in a base that lies at 8 ends up at 24.
void addInherited(Registry& registry, const ClassTable& table, const std::unordered_map<std::type_index, const ClassTable*>& byType,
                  ptrdiff_t offset, ClassInfo& into) {
  for (const auto& base : table.bases) {
    const auto found = byType.find(*base.type);
    if (found == byType.end()) {
      logMessage(LogKind::error, std::string(table.name) + ": a base class has no PLATFORM_CLASS line: " + base.type->name());
      continue;
    }
    into.bases.push_back(registry.byType[*base.type]);
    addInherited(registry, *found->second, byType, offset + base.offset, into);
  }
  for (FieldInfo field : table.fields) {
    // Works on a copy of the field, since the table's own offset serves other derived classes too.
    field.offset += offset;
    into.fields.push_back(field);
  }
}

void build(Registry& registry) {
  std::unordered_map<std::type_index, const ClassTable*> byType;
  for (const auto& table : registry.tables) {
    // A class registered twice keeps its first table.
    if (!byType.emplace(*table.type, &table).second) continue;
    ClassInfo& info = registry.infos.emplace_back();
    info.name = table.name;
    info.type = table.type;
    info.makeComponent = table.makeComponent;
    registry.byType[*table.type] = &info;
    // The first class keeps the name; the second can still be found by its type.
    if (!registry.byName.emplace(info.name, &info).second)
      logMessage(LogKind::error, "Two described classes are named " + std::string(info.name));
  }
  // A second pass, because a base may be registered after its derived class. All infos exist by
  // now, so the lookups inside add nothing to the map being walked.
  for (auto& [type, info] : registry.byType) addInherited(registry, *byType[type], byType, 0, *info);
}

Registry& registry() {
  Registry& all = tables();
  std::call_once(all.built, build, std::ref(all));
  return all;
}

const ClassInfo& recordClass(const ValueType& type) {
  if (const ClassInfo* info = findClassInfo(type.className)) return *info;
  throw std::logic_error("This class has no PLATFORM_CLASS line: " + std::string(type.className));
}

void copyValue(const ValueType& type, const void* from, void* to);

void copyRef(const void* from, void* to) {
  // Ref<T> is the same for every T: one pointer to the target's life.
  const auto& source = *static_cast<const Ref<Referable>*>(from);
  Referable* target = source.get();
  // Objects copied together thus refer to each other's copies. A target without a copy stays the
  // target, and null stays null.
  if (target && target->life()->copy) target = target->life()->copy;
  *static_cast<Ref<Referable>*>(to) = Ref<Referable>(target);
}

void copyRecord(const ClassInfo& info, const char* from, char* to) {
  for (const FieldInfo& field : info.fields) copyValue(*field.type, from + field.offset, to + field.offset);
}

void copyList(const ValueType& type, const void* from, void* to) {
  const auto& bytes = *static_cast<const std::vector<char>*>(from);       // begin and end lie alike for every element
  const size_t size = bytes.size() / type.element->size;
  // The target gets its length first, then each element is copied singly, so that references
  // inside the elements are redirected too.
  char* elements = static_cast<char*>(type.resize(to, size));
  for (size_t i = 0; i < size; ++i)
    copyValue(*type.element, bytes.data() + i * type.element->size, elements + i * type.element->size);
}

void copyValue(const ValueType& type, const void* from, void* to) {
  // References, records and lists are kept away from plain assignment, which would leave
  // references at the originals. Events in the target stay as they are, and so do values without
  // an assign function.
  switch (type.kind) {
    case ValueKind::objectRef:
    case ValueKind::componentRef: return copyRef(from, to);
    case ValueKind::record: return copyRecord(recordClass(type), static_cast<const char*>(from), static_cast<char*>(to));
    case ValueKind::list: return copyList(type, from, to);
    case ValueKind::event:
    case ValueKind::sharedEvent: return;
    default: if (type.assign) type.assign(from, to);
  }
}

}  // namespace

ClassRegistration::ClassRegistration(ClassTable table) { tables().tables.push_back(std::move(table)); }

bool ClassInfo::derivesFrom(const ClassInfo& other) const {
  if (this == &other) return true;
  // The bases already include those of the bases, so one level is enough.
  for (const ClassInfo* base : bases)
    if (base == &other) return true;
  return false;
}

const FieldInfo* ClassInfo::findField(std::string_view wanted) const {
  // Inherited fields come first, so a base's field wins over one of the same name in the derived
  // class.
  for (const FieldInfo& field : fields)
    if (field.name == wanted) return &field;
  return nullptr;
}

void ClassInfo::copyFields(const Component& from, Component& to) const {
  // The cast to void finds the start of the complete object, from which the offsets count. Both
  // objects must therefore be of exactly this info's class.
  copyRecord(*this, static_cast<const char*>(dynamic_cast<const void*>(&from)), static_cast<char*>(dynamic_cast<void*>(&to)));
}

const ClassInfo* findClassInfo(std::string_view name) {
  const auto& byName = registry().byName;
  const auto found = byName.find(name);
  return found == byName.end() ? nullptr : found->second;
}

const ClassInfo& classOf(const std::type_info& type) {
  const auto& byType = registry().byType;
  const auto found = byType.find(type);
  if (found == byType.end()) throw std::logic_error(std::string("This class has no PLATFORM_CLASS line: ") + type.name());
  return *found->second;
}

}  // namespace platform

// Components inherit from this class, and without the line each of them would log a missing base.
PLATFORM_CLASS(platform::Component)
