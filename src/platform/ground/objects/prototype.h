// What template and scene files become: trees of ordinary scene objects and components that no callback ever reaches
// and no search finds. They are only copied.
//
// A prototype is built with the ordinary calls; everything below one belongs to it:
//
//   Prototype root = makePrototype("Drop");
//   SceneObject& glow = makeObject("Glow", root.get());
//   Component* light = glow.add(*findClassInfo("RD_Glow"));       // then write its fields
//   light->enable(false);
//   copyObject(*other.root, root.get());                          // <copy of="...">: stays a prototype
//
// copyObject(*root) gives a living copy.
#pragma once

#include "platform/ground/description/element.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/ground/system/resources.h"

#include <memory>
#include <vector>

namespace platform {

struct PrototypeEnd {
  void operator()(SceneObject*) const;
};
using Prototype = std::unique_ptr<SceneObject, PrototypeEnd>;
Prototype makePrototype(std::string name);

// Living copies of several trees that refer to each other, in the permanent scene (0) or the loaded one (1).
// All are made before the first callback.
std::vector<SceneObject*> copyTogether(const std::vector<Prototype>& originals, int scene);

// What load<ObjectTemplate>(path) gives.
class ObjectTemplate {
public:
  Prototype root;
  std::string path;
  std::shared_ptr<XmlFile> source;           // until the tree is built
  std::vector<std::shared_ptr<void>> ahead;  // until then: what its fields are going to load
};

// A scene file: load<SceneFile>("Scenes/Scene_Login").
struct SceneFile {
  std::vector<Prototype> roots;  // in file order
  std::string path;
  std::shared_ptr<XmlFile> source;  // until the trees are built
  std::vector<std::shared_ptr<void>> ahead;
};
template<> struct ResourceKind<SceneFile> {
  static constexpr std::string_view endings[] = {".xml"};
  static std::shared_ptr<SceneFile> read(const std::string& path, std::span<const uint8_t> bytes);  // XML only
  static void finish(SceneFile&);  // builds the trees, on the main thread
};

}  // namespace platform
