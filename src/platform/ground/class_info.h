// What the running program knows of a described class: its name, its bases, its fields and functions by name.
// Made by PLATFORM_CLASS (class_registration.h); never written to once the program's main function runs.
//
// A field's or parameter's C++ type is described by one ValueType; whoever reads, copies or converts values does so
// in ordinary code over these tables, so that a class costs the compiler little.
#pragma once

#include "platform/ground/component.h"

#include <cstddef>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace platform {

enum class ValueKind : uint8_t {
  unknown,                                           // cannot be named in files or used by scripts
  flag, integer, real, text, enumeration,
  vec2, vec3, vec4, quat, color, rect, curve, gradient,
  record,                                            // a described class held by value
  list,                                              // std::vector of any of these
  objectRef, componentRef,                           // Ref<SceneObject>, Ref<T>
  resource,                                          // std::shared_ptr to a resource
  event, sharedEvent,                                // Event<...>, std::shared_ptr<Event<...>>
};

struct ValueType {
  ValueKind kind = ValueKind::unknown;
  bool isSigned = false, mayBeNone = false;
  uint32_t size = 0;
  std::string_view className;                        // of an enum, record or resource; of a reference: its target's
  const ValueType* element = nullptr;                // of a list
  void* (*resize)(void* list, size_t) = nullptr;     // of a list; gives the first element
  void (*assign)(const void* from, void* to) = nullptr;
};

struct FieldInfo {
  std::string_view name;
  size_t offset = 0;                                 // in an object of the class asked
  const ValueType* type = nullptr;
};

class ClassInfo {
public:
  std::string_view name;                             // without namespaces; "Outer::Inner" for a nested class
  const std::type_info* type = nullptr;
  std::vector<const ClassInfo*> bases;               // nearest first, all the way up
  std::vector<FieldInfo> fields;                     // inherited ones first, in declared order

  std::unique_ptr<Component> (*makeComponent)() = nullptr;            // none: no component

  bool derivesFrom(const ClassInfo& other) const;                     // itself included
  const FieldInfo* findField(std::string_view name) const;
  // Copies the described fields. References whose target has a copy (Life::copy) lead to the copy.
  void copyFields(const Component& from, Component& to) const;
};

}  // namespace platform
