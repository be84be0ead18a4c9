// Sprites: named pieces of an atlas's texture. Nothing is stored as a picture: an atlas file says for each sprite
// which glyph or icon stands on which plate in which ink, and the drawing is made when the atlas loads.
//
//   <atlas size="96">
//     <sprite name="icon_salt" glyph="🜔" ink="sepia" plate="round"/>
//     <sprite name="guard" icon="pikeman" ink="ultramarine" plate="figure"/>
//     <sprite name="panel" plate="panel" width="96" height="96" border="24"/>
//   </atlas>
#pragma once

#include "platform/picture/texture.h"

namespace platform {

struct Sprite {
  std::string name;
  TextureRef texture;
  Rect pixels;                // its place in the texture
  Edges border;               // of a plate that stretches: these edges keep their width
  Rect onTexture() const;     // the same place from 0 to 1
  Vec2 drawnHeights() const;  // from where to where there is ink or paper in it, from 0 at the bottom to 1
};
using SpriteRef = std::shared_ptr<Sprite>;

struct Atlas {
  std::vector<SpriteRef> sprites;  // names are unique and matched exactly
  SpriteRef find(std::string_view name) const;
};
using AtlasRef = std::shared_ptr<Atlas>;

template<> struct ResourceKind<Atlas> {
  static constexpr std::string_view endings[] = {".xml"};
  static AtlasRef read(const std::string& path, std::span<const uint8_t> bytes);
  static void finish(Atlas&) {}
};

// A sprite's path is its atlas's, "/" and its name. The sprite keeps its atlas loaded.
template<> SpriteRef load<Sprite>(std::string_view path);
template<> std::shared_ptr<void> readAhead<Sprite>(std::string_view path);

}  // namespace platform
