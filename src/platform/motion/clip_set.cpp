/*
 * Reads a clip file into a ClipSet in two steps. ClipReader walks the XML from clips to tracks to
 * keys, replaces node paths by numbers and keeps sprites as paths; finish() then loads those
 * sprites into keys of their own. A complaint is logged and reading goes on, so that one pass
 * reports several mistakes, but the set is given up at the end.
 */
#include "platform/motion/clip_set.h"

#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/element.h"
#include "platform/ground/description/value_text.h"
#include "platform/ground/system/log.h"

#include <algorithm>

namespace platform {

PLATFORM_RESOURCE(ClipSet)

namespace {

class ClipReader {
public:
  explicit ClipReader(const std::string& path) : m_path(path) {}

  ClipSetRef read(Element root) {
    if (root.name() != "clips") return complain("does not begin with <clips>"), nullptr;
    for (Element clip : root.children()) readClip(clip);
    return m_good ? m_set : nullptr;
  }

private:
  void complain(const std::string& what) {
    logMessage(LogKind::error, "\"" + m_path + "\" " + what);
    m_good = false;
  }

  // False means that value was not set. A missing attribute leaves the default and is no error,
  // while an unreadable one also spoils the whole file.
  template<class T> bool readOne(Element element, std::string_view name, T& value) {
    if (!element.has(name)) return false;
    if (readValue(valueType<T>, element.attribute(name), &value)) return true;
    complain(std::string(name) + " is no " + expectedText(valueType<T>) + ": " + std::string(element.attribute(name)));
    return false;
  }

  // Numbers paths in the order of their first use: Body, Body/Head, Body gives 0, 1, 0. Clips of
  // one set thus share their nodes, and a player binds each path once.
  int node(std::string_view path) {
    auto& nodes = m_set->nodes;
    const auto known = std::ranges::find(nodes, path);
    if (known != nodes.end()) return static_cast<int>(known - nodes.begin());
    nodes.emplace_back(path);
    return static_cast<int>(nodes.size()) - 1;
  }

  void readClip(Element element) {
    NodeClip& clip = m_set->clips.emplace_back();
    clip.name = element.attribute("name");
    readOne(element, "length", clip.length);
    readOne(element, "loops", clip.loops);
    // ClipPlayer takes the time modulo the length of a looping clip, so 0 must not get through. A
    // clip that names no length has 1.
    if (clip.name.empty() || clip.length <= 0) complain("has a clip without a name or a length");
    for (Element track : element.children()) readTrack(track, clip.tracks.emplace_back());
  }

  void readTrack(Element element, ClipTrack& track) {
    if (element.attribute("node").empty())
      complain("has a track without a node: the player's own object is never moved");
    track.node = node(element.attribute("node"));
    // Below 0, so that a first key at 0 passes. Equal times are refused too, because Keys::at()
    // divides by the time between two neighbours.
    float last = -1;
    for (Element key : element.children()) {
      float at = 0;
      Vec3 value;
      std::string sprite;
      readOne(key, "at", at);
      if (at <= last) complain("has keys that are not in order");
      last = at;
      const auto has = [&](std::string_view name) { return !key.attribute(name).empty(); };
      if (!has("position") && !has("angles") && !has("scale") && !has("sprite"))
        complain("has a key that sets nothing");
      // Each list gets only the keys that set it. With positions at 0 and 0.8 and only angles at
      // 0.4, the position runs straight through from 0 to 0.8.
      if (readOne(key, "position", value)) track.position.keys.push_back({at, value});
      if (readOne(key, "angles", value)) track.rotation.keys.push_back({at, fromAngles(value)});
      if (readOne(key, "scale", value)) track.scale.keys.push_back({at, value});
      if (readOne(key, "sprite", sprite)) track.spritePath.keys.push_back({at, sprite});
    }
  }

  const std::string& m_path;
  ClipSetRef m_set = std::make_shared<ClipSet>();
  bool m_good = true;
};

}  // namespace

int ClipSet::find(std::string_view clip) const {
  const auto found = std::ranges::find(clips, clip, &NodeClip::name);
  return found == clips.end() ? -1 : static_cast<int>(found - clips.begin());
}

ClipSetRef ResourceKind<ClipSet>::read(const std::string& path, std::span<const uint8_t> bytes) {
  return ClipReader(path).read(ResourceKind<XmlFile>::read(path, bytes)->root);
}

void ResourceKind<ClipSet>::finish(ClipSet& set) {
  for (NodeClip& clip : set.clips)
    for (ClipTrack& track : clip.tracks)
      for (const auto& [at, path] : track.spritePath.keys) {
        // The key is added even when its sprite is missing, so the times of the others keep their
        // meaning. As this appends, a set must be finished only once.
        track.sprite.keys.push_back({at, load<Sprite>(path)});
        if (!track.sprite.keys.back().value) logMessage(LogKind::error, "A clip shows a missing sprite: " + path);
      }
}

}  // namespace platform
