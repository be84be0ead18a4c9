// What the running program knows of a described class: its name, its bases, its fields and functions by name.
// Made by PLATFORM_CLASS (class_registration.h); never written to once the program's main function runs.
//
// Addresses of objects are those of the whole object, as `dynamic_cast<void*>` gives them.
#pragma once

#include "platform/ground/description/value_type.h"
#include "platform/ground/objects/component.h"

#include <cstddef>
#include <memory>
#include <span>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace platform {

struct FieldInfo {
  std::string_view name;
  size_t offset = 0;
  const ValueType* type = nullptr;
  void* in(void* object) const { return static_cast<char*>(object) + offset; }
};

struct FunctionInfo {
  std::string_view name;
  std::span<const ValueType* const> parameters;
  const ValueType* result = nullptr;  // none: void
  bool givesReference = false;        // the result is the address of a value that lives elsewhere
  bool isStatic = false;
  uint32_t fills = 0;    // a bit for each parameter that is a caller's list
  ptrdiff_t offset = 0;  // of the class that has it
  // result: room for a value, or for its address
  void (*run)(void* object, void* const* arguments, void* result) = nullptr;
  void call(void* object, void* const* arguments, void* result) const {
    run(isStatic ? nullptr : static_cast<char*>(object) + offset, arguments, result);
  }
  void callAndDrop(void* object, void* const* arguments) const;  // the result is not wanted
};

class ClassInfo {
public:
  std::string_view name;  // without namespaces; "Outer::Inner" for a nested class
  int number = 0;         // among all classes, from 0; another one in each program
  size_t size = 0;
  std::vector<const ClassInfo*> bases;  // nearest first, all the way up
  std::vector<ptrdiff_t> baseOffsets;
  std::vector<FieldInfo> fields;        // inherited ones first, in declared order
  std::vector<FunctionInfo> functions;  // inherited ones first

  void* (*make)() = nullptr;                                // none: abstract, or its constructor wants arguments
  void (*end)(void*) = nullptr;                             // deletes what make() gave
  std::unique_ptr<Component> (*makeComponent)() = nullptr;  // none: no component
  const std::type_info& (*typeOf)(const void*) = nullptr;   // the real class of an object known as this one
  void* (*wholeOf)(void*) = nullptr;                        // and the whole of it

  bool derivesFrom(const ClassInfo& other) const;           // itself included
  void* asBase(void* object, const ClassInfo& base) const;  // none when it does not derive from it
  const FieldInfo* findField(std::string_view name) const;
  const FunctionInfo* findFunction(std::string_view name) const;  // the class's own before an inherited one

  // Copies the described fields. References whose target has a copy (Life::copy) lead to the copy.
  void copyFields(const Component& from, Component& to) const;
  void copyFields(const void* from, void* to) const;
};

// A described enum, or free functions and enums gathered under one name.
struct EnumInfo {
  std::string_view name;
  std::span<const EnumEntry> entries;
};
struct FunctionsInfo {
  std::string_view name;
  std::vector<FunctionInfo> functions;
};

// load<T> and readAhead<T> of a class known by name.
struct ResourceAccess {
  std::shared_ptr<void> (*load)(std::string_view path);
  std::shared_ptr<void> (*readAhead)(std::string_view path);
};
const ResourceAccess* findResourceAccess(std::string_view className);  // none: no PLATFORM_RESOURCE line

const ClassInfo* findClassInfo(const std::type_info&);  // none: no PLATFORM_CLASS line

// Everything that is described, in no particular order.
std::vector<const ClassInfo*> allClasses();
const std::vector<EnumInfo>& allEnums();
const std::vector<FunctionsInfo>& allFunctions();

}  // namespace platform
