#include "platform/ground/description/tree_reader.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/component_handler.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/description/value_text.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/news.h"
#include "platform/ground/system/run.h"

#include <algorithm>

namespace platform {
namespace {

struct CheckRules {
  TreeReader::CheckComponent component;  // none: only what the game itself must know
};

Component* componentOf(const SceneObject& object, const ClassInfo& wanted) {
  for (const auto& component : object.components())
    if (component->classInfo().derivesFrom(wanted)) return component.get();
  return nullptr;
}

bool hasField(const SceneObject& object, std::string_view name) {
  return std::any_of(object.components().begin(), object.components().end(),
                     [name](const auto& component) { return component->classInfo().findField(name); });
}

// "path:Function(argument)"; the path and the argument may be missing.
struct HandlerText {
  std::string_view path, function, argument;
  bool hasArgument = false;
  explicit HandlerText(std::string_view text) {
    const size_t bracket = text.find('(');
    if (bracket != text.npos && text.ends_with(')')) {
      argument = text.substr(bracket + 1, text.size() - bracket - 2);
      hasArgument = !argument.empty();
      if (argument.size() >= 2 && (argument.front() == '"' || argument.front() == '\'') &&
          argument.back() == argument.front())
        argument = argument.substr(1, argument.size() - 2);
      text = text.substr(0, bracket);
    }
    const size_t colon = text.rfind(':');
    if (colon != text.npos) path = text.substr(0, colon);
    function = colon == text.npos ? text : text.substr(colon + 1);
  }
};

Component* componentWith(const SceneObject& object, std::string_view function) {
  for (const auto& component : object.components())
    if (component->classInfo().findFunction(function)) return component.get();
  return nullptr;
}

}  // namespace

void TreeReader::checkEverything(CheckComponent component) { single<CheckRules>().component = std::move(component); }

// ---- Objects and components

Prototype TreeReader::readTemplate(const std::string& file, Element root) {
  File& top = m_files.emplace_back(File{file, {}});
  m_copying.push_back(file);
  Prototype object = makePrototype("");
  top.top = {object.get()};
  readObject(*object, root, top, false);
  bindAll();
  return object;
}

std::vector<Prototype> TreeReader::readScene(const std::string& file, Element scene) {
  File& top = m_files.emplace_back(File{file, {}, true});
  std::vector<Prototype> roots;
  for (Element child : scene.children()) {
    roots.push_back(makePrototype(""));
    top.top.push_back(roots.back().get());
    readObject(*roots.back(), child, top, false);
  }
  bindAll();
  return roots;
}

void TreeReader::readObject(SceneObject& object, Element element, File& file, bool again) {
  goTo({&file, element});
  if (!again && element.name() == "copy") readCopied(object, element);
  else if (!again && element.name() != "object") fault(element.name(), "an <object> or <copy> was expected here");
  goTo({&file, element});
  readAttributes(object, element);
  for (Element child : element.children()) readChild(object, child, file, again || element.name() == "copy");
}

// First the other file's object as it stands; what the <copy> element says itself comes on top.
void TreeReader::readCopied(SceneObject& object, Element element) {
  const std::string path(element.attribute("of"));
  auto source = load<XmlFile>(path);
  m_lacksParts |= !source;
  if (!source) return fault("copy", "there is no template \"" + path + "\"");
  if (std::find(m_copying.begin(), m_copying.end(), path) != m_copying.end())
    return fault("copy", "\"" + path + "\" holds itself");
  m_sources.push_back(source);
  m_copying.push_back(path);
  File& copied = m_files.emplace_back(File{path, {&object}});
  readObject(object, source->root, copied, false);
  m_copying.pop_back();
}

void TreeReader::readAttributes(SceneObject& object, Element element) {
  Vec3 place;
  int layer = 0;
  bool on = true;
  for (const auto& [name, text] : element.attributes()) {
    bool fine = true;
    if (name == "name") object.name = text;
    else if (name == "tag") object.tag = text;
    else if (name == "layer") {
      if ((fine = readValue(valueType<int>, text, &layer) && layer >= 0 && layer < 32)) object.layer = layer;
    } else if (name == "on") {
      if ((fine = readValue(valueType<bool>, text, &on))) object.switchTo(on);
    } else if (name == "position") {
      if ((fine = readValue(valueType<Vec3>, text, &place))) object.setPosition(place);
    } else if (name == "angles") {
      if ((fine = readValue(valueType<Vec3>, text, &place))) object.setRotation(fromAngles(place));
    } else if (name == "scale") {
      if ((fine = readValue(valueType<Vec3>, text, &place))) object.setScale(place);
    } else if (name != "of" || element.name() != "copy") fault(name, "objects have no such attribute");
    if (!fine) fault(name, "\"" + std::string(text) + "\" cannot be read");
  }
}

void TreeReader::readChild(SceneObject& parent, Element element, File& file, bool again) {
  if (element.name() == "object" || element.name() == "copy") {
    if (again && element.name() == "object")
      for (SceneObject* child : parent.children())
        if (child->name == element.attribute("name")) return readObject(*child, element, file, true);
    readObject(makeObject("", &parent), element, file, false);
  } else {
    readComponent(parent, element, file, again);
  }
}

void TreeReader::readComponent(SceneObject& object, Element element, File& file, bool again) {
  goTo({&file, element});
  const ClassInfo* info = findClassInfo(element.name());
  m_lacksParts |= !info;
  if (!info) return fault(element.name(), "unknown class");
  const std::string_view id = element.attribute("id");
  Component* component = nullptr;
  if (again)
    for (const auto& present : object.components())
      if (&present->classInfo() == info && (id.empty() || m_ids[present.get()] == id)) {
        component = present.get();
        break;
      }
  m_again = component;
  if (!component) component = object.add(*info);
  if (!component) return fault(element.name(), "is no component that can be made");
  if (!m_again) m_components.emplace_back(component, Place{&file, element});
  if (!id.empty()) m_ids[component] = id;

  m_component = component;
  if (element.has("enabled")) {
    bool enabled = true;
    if (readValue(valueType<bool>, element.attribute("enabled"), &enabled)) component->enable(enabled);
    else fault("enabled", "is not true or false");
  }
  void* const whole = dynamic_cast<void*>(component);
  auto* const language = dynamic_cast<ElementLanguage*>(component);
  if (!language) return read(element, *info, whole);
  FieldReader::readAttributes(element, *info, whole);
  if (!m_again || !element.children().empty())
    language->readElement(element, [this](const std::string& what) { fault("", what); });
}

// ---- Notes for the binding

void TreeReader::fieldNamed(const ValueType& type, void* value) {
  if (m_again) forgetLinks(type, value);
  m_named[{value, &type}] = {m_file, m_at};
}

void TreeReader::link(const ValueType& type, std::string_view field, std::string_view text, void* value) {
  m_links.push_back({&type, std::string(field), std::string(text), value, {m_file, m_at}, m_component});
}

// A value that is written anew: what its parts referred to no longer counts.
void TreeReader::forgetLinks(const ValueType& type, void* value) {
  m_named.erase({value, &type});
  if (type.kind == ValueKind::list && type.elements) {
    const ListView list = type.elements(value, -1);
    for (size_t i = 0; i < list.size; ++i)
      forgetLinks(*type.element, static_cast<char*>(list.first) + i * type.element->size);
  } else if (const ClassInfo* info = type.kind == ValueKind::record ? type.classInfo() : nullptr) {
    for (const FieldInfo& field : info->fields) forgetLinks(*field.type, field.in(value));
  } else {
    std::erase_if(m_links, [&](const Link& link) { return link.value == value && link.type == &type; });
  }
}

bool TreeReader::isNoField(std::string_view attribute) const { return attribute == "id" || attribute == "enabled"; }

void TreeReader::goTo(const Place& place, Component* component) {
  m_file = place.file;
  m_at = place.element;
  m_component = component;
}

// Many copy the same template, and each of them finds its faults.
void TreeReader::fault(std::string_view field, const std::string& what) {
  if (m_isBinding && m_lacksParts) return;
  std::string text = placeOf(m_at, m_file->path) + ": ";
  if (m_component) text += std::string(m_component->classInfo().name) + (field.empty() ? "" : ".");
  text += std::string(field) + ": " + what;
  if (isNews(text)) logMessage(LogKind::error, text);
}

// ---- Binding

void TreeReader::bindAll() {
  m_isBinding = true;
  for (SceneObject* top : m_files.front().top) indexNames(*top);
  for (const Link& link : m_links) {
    goTo(link.place, link.component);
    if (link.type->kind == ValueKind::objectRef || link.type->kind == ValueKind::componentRef) bindReference(link);
    else bindHandler(link);
  }
  for (const auto& [component, place] : m_components) {
    goTo(place, component);
    void* const whole = dynamic_cast<void*>(component);
    for (const FieldInfo& field : component->classInfo().fields)
      bindUnnamed(*component, *field.type, field.name, field.in(whole));
  }
  if (!single<CheckRules>().component) return;
  for (const auto& [component, place] : m_components) {
    goTo(place, component);
    check(*component);
  }
}

void TreeReader::check(Component& component) {
  const Place place{m_file, m_at};
  const auto* const checked = dynamic_cast<ContentChecked*>(&component);
  if (checked) checked->checkContent([this](const std::string& what) { fault("", what); });

  // A copy may say anew what a field holds: its fault lies where it was named last.
  single<CheckRules>().component(component, [&](std::string_view name, const std::string& what) {
    const FieldInfo* field = component.classInfo().findField(name);
    const auto named = field ? m_named.find({field->in(dynamic_cast<void*>(&component)), field->type}) : m_named.end();
    goTo(named == m_named.end() ? place : named->second, m_component);
    fault(name, what);
  });
}

void TreeReader::indexNames(SceneObject& object) {
  m_byName[object.name].push_back(&object);
  for (SceneObject* child : object.children()) indexNames(*child);
}

void TreeReader::bindReference(const Link& link) {
  const size_t hash = link.text.find('#');
  const std::string_view path = std::string_view(link.text).substr(0, hash);
  if (link.text.empty()) return static_cast<void>(store(*link.type, link.field, {}, link.value));
  Found found{follow(link, path)};
  if (!found.object) return fault(link.field, "there is no object \"" + std::string(path) + "\"");
  if (hash != link.text.npos) {
    found.component = withId(*found.object, std::string_view(link.text).substr(hash + 1));
    if (!found.component) return fault(link.field, "there is no component \"" + link.text + "\"");
  }
  store(*link.type, link.field, found, link.value);
}

void TreeReader::bindHandler(const Link& link) {
  EventBase& event = *link.type->eventIn(link.value);
  event.setHandler(nullptr);
  if (link.text.empty()) return;
  const HandlerText text(link.text);
  Component* target = nullptr;
  if (text.path.empty()) {
    for (SceneObject* object = &link.component->object(); object && !target; object = object->parent())
      target = componentWith(*object, text.function);
  } else if (SceneObject* object = follow(link, text.path)) {
    target = componentWith(*object, text.function);
  }
  if (!target) return fault(link.field, "there is no handler \"" + link.text + "\"");
  const FunctionInfo& function = *target->classInfo().findFunction(text.function);
  std::shared_ptr<const Handler> handler;
  if (text.hasArgument) handler = ComponentHandler::withArgument(*target, function, text.argument);
  else if (takes(function, link.type->parameters)) handler = std::make_shared<ComponentHandler>(*target, function);
  if (!handler) return fault(link.field, "the handler \"" + link.text + "\" takes other arguments");
  event.setHandler(std::move(handler));
}

void TreeReader::bindUnnamed(Component& component, const ValueType& type, std::string_view field, void* value) {
  if (type.kind == ValueKind::record) {
    if (const ClassInfo* info = type.classInfo())
      for (const FieldInfo& part : info->fields) bindUnnamed(component, *part.type, part.name, part.in(value));
    return;
  }
  const bool isList = type.kind == ValueKind::list;
  const ValueKind kind = isList ? type.element->kind : type.kind;
  if (kind != ValueKind::objectRef && kind != ValueKind::componentRef) return;
  if (m_named.count({value, &type})) return;
  if (isList) bindList(component, type, field, value);
  else store(type, field, {descendant(component.object(), field, field)}, value);
}

void TreeReader::bindList(Component& component, const ValueType& type, std::string_view field, void* value) {
  std::vector<SceneObject*> objects;
  const auto name = [field](size_t number) { return std::string(field) + "_" + std::to_string(number); };
  while (SceneObject* object = descendant(component.object(), name(objects.size()), field)) objects.push_back(object);
  constexpr size_t mostLacking = 5;
  for (size_t later = objects.size() + 1; later <= objects.size() + mostLacking; ++later)
    if (descendant(component.object(), name(later), field)) {
      fault(field, "there is no \"" + name(objects.size()) + "\", so those after it are not read");
      break;
    }
  const ListView list = type.elements(value, static_cast<int64_t>(objects.size()));
  for (size_t i = 0; i < objects.size(); ++i)
    store(*type.element, field, {objects[i]}, static_cast<char*>(list.first) + i * type.element->size);
}

bool TreeReader::store(const ValueType& type, std::string_view field, const Found& found, void* value) {
  Referable* target = found.object;
  if (type.kind == ValueKind::componentRef && found.object) {
    const ClassInfo* wanted = type.classInfo();
    if (!wanted) return fault(field, "unknown class " + std::string(type.className)), false;
    Component* component = found.component ? found.component : componentOf(*found.object, *wanted);
    if (!component || !component->classInfo().derivesFrom(*wanted))
      return fault(field, "\"" + found.object->name + "\" has no " + std::string(type.className)), false;
    target = component;
  }
  if (!target && !type.mayBeNone && single<CheckRules>().component) fault(field, "refers to nothing");
  referenceAt(value) = target;
  return target;
}

// The nearest level first, then order; never below an object that has a field of this name itself.
SceneObject* TreeReader::descendant(const SceneObject& from, std::string_view name, std::string_view field) const {
  const auto named = m_byName.find(name);
  if (named == m_byName.end()) return nullptr;
  SceneObject* nearest = nullptr;
  int nearestDepth = 0;
  for (SceneObject* candidate : named->second) {
    int depth = 1;
    const SceneObject* above = candidate->parent();
    for (; above && above != &from && !hasField(*above, field); above = above->parent()) ++depth;
    if (above != &from || candidate == &from || (nearest && depth >= nearestDepth)) continue;
    nearest = candidate;
    nearestDepth = depth;
  }
  return nearest;
}

SceneObject* TreeReader::follow(const Link& link, std::string_view path) const {
  if (path.empty() || path == ".") return &link.component->object();
  if (path.front() != '/') return childByPath(link.component->object().children(), path);
  path.remove_prefix(1);
  const File& file = *link.place.file;
  if (file.isScene) return childByPath(file.top, path);
  return path.empty() ? file.top[0] : childByPath(file.top[0]->children(), path);
}

Component* TreeReader::withId(const SceneObject& object, std::string_view id) const {
  for (const auto& component : object.components()) {
    const auto known = m_ids.find(component.get());
    if (known != m_ids.end() && known->second == id) return component.get();
  }
  return nullptr;
}

// ---- Resources

namespace {

// Reads what the fields below an element name, so that building the tree on the main thread waits for no file.
class ReadingAhead {
public:
  std::vector<std::shared_ptr<void>> resources;

  void below(Element element) {
    for (Element child : element.children()) {
      if (child.name() == "copy") copied(std::string(child.attribute("of")));
      if (child.name() == "copy" || child.name() == "object") below(child);
      else if (const ClassInfo* info = findClassInfo(child.name())) fields(child, *info);
    }
  }

private:
  void copied(const std::string& path) {
    if (!m_copied.insert(path).second) return;
    const auto source = std::static_pointer_cast<XmlFile>(readAhead<XmlFile>(path));
    if (!source) return;
    resources.push_back(source);
    below(source->root);
  }

  void fields(Element element, const ClassInfo& info) {
    for (const auto& [name, text] : element.attributes())
      if (const FieldInfo* field = info.findField(name)) value(*field->type, text);
    for (Element child : element.children()) {
      const FieldInfo* field = info.findField(child.name());
      if (!field || field->type->kind != ValueKind::list) continue;
      const ValueType& type = *field->type->element;
      const ClassInfo* record = type.kind == ValueKind::record ? type.classInfo() : nullptr;
      for (Element item : child.children())
        if (record) fields(item, *record);
        else value(type, item.text());
    }
  }

  void value(const ValueType& type, std::string_view path) {
    const ResourceAccess* access =
      type.kind == ValueKind::shared && !path.empty() ? findResourceAccess(type.className) : nullptr;
    if (access) resources.push_back(access->readAhead(path));
  }

  std::set<std::string> m_copied;
};

std::vector<std::shared_ptr<void>> readFieldsAhead(const XmlFile& source) {
  ReadingAhead reading;
  reading.below(source.root);
  return std::move(reading.resources);
}

}  // namespace

std::shared_ptr<ObjectTemplate> ResourceKind<ObjectTemplate>::read(const std::string& path,
                                                                   std::span<const uint8_t> bytes) {
  auto source = readXml(bytes, {"object", "copy"});
  auto ahead = readFieldsAhead(*source);
  return std::make_shared<ObjectTemplate>(ObjectTemplate{nullptr, path, std::move(source), std::move(ahead)});
}

void ResourceKind<ObjectTemplate>::finish(ObjectTemplate& made) {
  made.root = TreeReader().readTemplate(made.path, made.source->root);
  made.source = nullptr;
  made.ahead.clear();
}

std::shared_ptr<SceneFile> ResourceKind<SceneFile>::read(const std::string& path, std::span<const uint8_t> bytes) {
  auto source = readXml(bytes, {"scene"});
  auto ahead = readFieldsAhead(*source);
  return std::make_shared<SceneFile>(SceneFile{{}, path, std::move(source), std::move(ahead)});
}

void ResourceKind<SceneFile>::finish(SceneFile& made) {
  made.roots = TreeReader().readScene(made.path, made.source->root);
  made.source = nullptr;
  made.ahead.clear();
}

SceneObject* copyObject(const ObjectTemplate& made, SceneObject* parent) { return copyObject(*made.root, parent); }

}  // namespace platform

PLATFORM_RESOURCE(platform::ObjectTemplate)
