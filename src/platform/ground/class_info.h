// What the running program knows of a described class: its name, its bases, its fields and functions by name.
// Made by PLATFORM_CLASS (class_registration.h); never written to afterwards.
#pragma once

#include "platform/ground/component.h"

#include <memory>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace platform {

class ClassInfo {
public:
  std::string_view name;
  const std::type_info* type = nullptr;
  std::vector<const ClassInfo*> bases;                                // nearest first, all the way up
  bool derivesFrom(const ClassInfo& other) const;                     // itself included

  std::unique_ptr<Component> (*makeComponent)() = nullptr;            // none: no component
  // Copies the described fields. References whose target has a copy (Life::copy) lead to the copy.
  void (*copyFields)(const Component& from, Component& to) = nullptr;
};

}  // namespace platform
