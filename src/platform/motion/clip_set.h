// The clips that a ClipPlayer shows, as their file says. What a key sets is relative to how the node was authored, so
// that figures of different build can walk alike: positions are added, turns follow the authored one, scales multiply.
#pragma once

#include "platform/motion/clip_player.h"

namespace platform {

template<class T> struct Keys {
  struct Key {
    float at;
    T value;
  };
  std::vector<Key> keys;  // by time
  explicit operator bool() const { return !keys.empty(); }
  // The keys around a time, and how far it lies between them.
  struct Between {
    const T& from;
    const T& to;
    float share;
  };
  Between at(float time) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].at <= time) ++next;
    if (next == 0) return {keys.front().value, keys.front().value, 0};
    if (next == keys.size()) return {keys.back().value, keys.back().value, 0};
    const Key& a = keys[next - 1];
    const Key& b = keys[next];
    return {a.value, b.value, (time - a.at) / (b.at - a.at)};
  }
};

struct ClipTrack {
  int node = 0;  // in ClipSet::nodes
  Keys<Vec3> position, scale;
  Keys<Quat> rotation;
  Keys<std::string> spritePath;
  Keys<SpriteRef> sprite;
};

struct NodeClip {
  std::string name;
  float length = 1;
  bool loops = false;
  std::vector<ClipTrack> tracks;
};

struct ClipSet {
  std::vector<std::string> nodes;  // paths from the player's object
  std::vector<NodeClip> clips;
  int find(std::string_view clip) const;  // -1: none
};

}  // namespace platform
