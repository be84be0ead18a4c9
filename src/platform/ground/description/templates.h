// Scene and template files: XML under content/, in which elements nest as the objects nest, a component is an
// element named after its class and a field an attribute or a child element. A loaded template is no scene object:
// it is only copied.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/resources.h"

namespace platform {

class ObjectTemplate;  // load<ObjectTemplate>("UI/UI_Sys_Setting")
using ObjectTemplateRef = std::shared_ptr<ObjectTemplate>;
template<> struct ResourceKind<ObjectTemplate> {
  static constexpr std::string_view endings[] = {".xml"};
  static std::shared_ptr<ObjectTemplate> read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(ObjectTemplate&);
};

// The copy stands on its own, or under the parent if one is given; its components are created inside the call.
SceneObject* copyObject(const ObjectTemplate&, SceneObject* parent = nullptr);

}  // namespace platform
