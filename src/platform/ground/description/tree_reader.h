// Builds the trees that scene and template files describe. Objects and components come first; references, handlers
// and the fields that nobody named are bound once the whole tree stands, other templates placed in it included.
//
// Each fault is one error with file, line and field, told once in a run, and the reading goes on.
#pragma once

#include "platform/ground/description/fault_place.h"
#include "platform/ground/description/field_reader.h"
#include "platform/ground/objects/prototype.h"

#include <deque>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

namespace platform {

class TreeReader : private FieldReader {
public:
  Prototype readTemplate(const std::string& file, Element root);
  std::vector<Prototype> readScene(const std::string& file, Element scene);

  // The content check wants to know more: which references stay empty, what ContentChecked components find, and what
  // this function has to say of every component.
  using CheckComponent = std::function<void(const Component&, const TellFieldFault&)>;
  static void checkEverything(CheckComponent);

private:
  struct File {
    std::string path;
    std::vector<SceneObject*> top;  // where "/..." begins
    bool isScene = false;
  };
  struct Place {
    const File* file = nullptr;
    Element element;
  };
  struct Link {  // a reference or handler as the file writes it
    const ValueType* type;
    std::string field, text;
    void* value;
    Place place;
    Component* component;
  };
  struct Found {
    SceneObject* object = nullptr;
    Component* component = nullptr;
  };

  // `again`: the object is a copy's, and the element says what is different there.
  void readObject(SceneObject&, Element, File&, bool again);
  void readCopied(SceneObject&, Element);
  void readAttributes(SceneObject&, Element);
  void readChild(SceneObject& parent, Element, File&, bool again);
  void readComponent(SceneObject&, Element, File&, bool again);
  void forgetLinks(const ValueType&, void* value);

  void bindAll();
  void check(Component&);
  void bindReference(const Link&);
  void bindHandler(const Link&);
  void bindUnnamed(Component&, const ValueType&, std::string_view field, void* value);
  void bindList(Component&, const ValueType&, std::string_view field, void* value);
  bool store(const ValueType&, std::string_view field, const Found&, void* value);
  SceneObject* descendant(const SceneObject& from, std::string_view name, std::string_view field) const;
  SceneObject* follow(const Link&, std::string_view path) const;
  Component* withId(const SceneObject&, std::string_view id) const;
  void indexNames(SceneObject&);

  void goTo(const Place&, Component* = nullptr);
  void fault(std::string_view field, const std::string& what) override;
  bool isNoField(std::string_view attribute) const override;
  void link(const ValueType&, std::string_view field, std::string_view text, void* value) override;
  void fieldNamed(const ValueType&, void* value) override;

  // What is being read
  const File* m_file = nullptr;  // with m_at of the base
  Component* m_component = nullptr;
  bool m_again = false;
  bool m_lacksParts = false;  // a template or a class is missing, so what refers into it stays empty
  bool m_isBinding = false;

  std::deque<File> m_files;
  std::vector<std::string> m_copying;  // templates on the way down: none may place itself
  std::vector<std::shared_ptr<XmlFile>> m_sources;
  std::vector<std::pair<Component*, Place>> m_components;
  std::vector<Link> m_links;
  std::map<std::pair<const void*, const ValueType*>, Place> m_named;
  std::map<const Component*, std::string> m_ids;
  std::unordered_map<std::string_view, std::vector<SceneObject*>> m_byName;  // in tree order
};

}  // namespace platform
