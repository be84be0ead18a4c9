// The sprites of the interface by atlas and name. An atlas is loaded at the first request for one of its sprites and
// stays until it is unloaded; one that the package lacks is tried again at every request.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/sprite.h"

#include <string>
#include <string_view>
#include <unordered_map>

class UI_SpriteManager : public platform::Component {
public:
  static UI_SpriteManager* Instance();
  void Init();
  platform::SpriteRef LoadAtlasSprite(std::string_view kSpriteAtlasPath, std::string_view kSpriteName);
  void LoadAtlas(std::string_view kAtlasName);
  void UnLoadAtlas(std::string_view kAtlasName);

  std::string m_kAtlasPath = "UI/Sprites/";
  std::string m_kEditorAtlasPath = "Data/Sprites/";  // of the atlas "EditorUI"
  BOOST_DESCRIBE_CLASS(UI_SpriteManager, (platform::Component), (m_kAtlasPath, m_kEditorAtlasPath), (), ())

private:
  using SpriteMap = std::unordered_map<std::string_view, platform::SpriteRef>;  // the names are the sprites' own
  std::unordered_map<std::string, SpriteMap> m_kAtlasMap;
};
