/*
 * Finds sprites by the name of their atlas and their own name, loading an atlas when it is first
 * asked for. LoadAtlas fills one map for each atlas, and LoadAtlasSprite reads from it; a failure
 * is logged and gives null.
 */
#include "ui/framework/sprite_manager.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "platform/ground/description/class_registration.h"

using platform::SpriteRef;

PLATFORM_CLASS(UI_SpriteManager)

UI_SpriteManager* UI_SpriteManager::Instance() { return FindManager<UI_SpriteManager>(); }

void UI_SpriteManager::Init() { m_kAtlasMap.clear(); }

void UI_SpriteManager::LoadAtlas(std::string_view kAtlasName) {
  const std::string& kFolder = kAtlasName == "EditorUI" ? m_kEditorAtlasPath : m_kAtlasPath;
  const platform::AtlasRef kAtlas = platform::load<platform::Atlas>(kFolder + std::string(kAtlasName));
  if (!kAtlas) {
    // Returns before the map is touched, so a failed reload leaves the sprites loaded earlier in
    // place.
    GS_Debug::LogError("Atlas Load Error ", kAtlasName);
    return;
  }
  SpriteMap& kSprites = m_kAtlasMap[std::string(kAtlasName)];
  // emplace does not replace an entry, so without this a reload would keep the old sprites. For
  // the same reason the first of two sprites with one name wins.
  kSprites.clear();
  // Each keeps the atlas itself, or a template that names one of them would have all of it drawn again.
  for (const SpriteRef& kSprite : kAtlas->sprites) kSprites.emplace(kSprite->name, SpriteRef(kAtlas, kSprite.get()));
}

void UI_SpriteManager::UnLoadAtlas(std::string_view kAtlasName) { m_kAtlasMap.erase(std::string(kAtlasName)); }

SpriteRef UI_SpriteManager::LoadAtlasSprite(std::string_view kSpriteAtlasPath, std::string_view kSpriteName) {
  const std::string kAtlasName(kSpriteAtlasPath);
  // A failed load adds no entry, which is how the search below notices it.
  if (!m_kAtlasMap.contains(kAtlasName)) LoadAtlas(kAtlasName);
  const auto kAtlas = m_kAtlasMap.find(kAtlasName);
  if (kAtlas == m_kAtlasMap.end()) {
    GS_Debug::LogError("Can't Find Atlas ", kAtlasName);
    return nullptr;
  }
  const auto kSprite = kAtlas->second.find(kSpriteName);
  if (kSprite != kAtlas->second.end()) return kSprite->second;
  GS_Debug::LogError("Can't Find Atlas's Sprite ", kAtlasName, "/", kSpriteName);
  return nullptr;
}
