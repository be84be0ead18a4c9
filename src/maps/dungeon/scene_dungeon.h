// A battle scene that is laid out anew for every visit: a grid of square chunks around the origin, closed all round,
// with a way between any two neighbours. The chunks are borrowed from the pool for as long as it is shown.
#pragma once

#include "maps/dungeon/scene_chunk_manager.h"
#include "maps/scenes/battle_scenes.h"

class FogOfWarManager;
class LC_MapLogic_Dungeon;
class LC_MFO_Group;

// On the top object of every chunk.
class LC_SceneChunk : public platform::Component {
public:
  std::string m_kCode;  // a note for authors
  platform::MayBeNone<LC_MFO_Group> m_kMFOGroup;
  platform::Ref<platform::SceneObject> m_kNode_TroopRallyPoint;  // its children are the rally points

  BOOST_DESCRIBE_CLASS(LC_SceneChunk, (platform::Component), (m_kCode, m_kMFOGroup, m_kNode_TroopRallyPoint), (), ())
};

class LC_Scene_Dungeon : public LC_Scene_Battle {
public:
  using MapChunkDataEntry = ::MapChunkDataEntry;

  LC_Scene_Dungeon() { m_eSceneType = LC_SceneManager::ST_DUNGEON; }
  void ShowScene(const SceneInfo& kSceneInfo) override;
  void HideScene() override;
  LC_MapLogicBase* GetMapLogic() const override;

  // Column after column; one that could not be made is left out.
  const std::vector<platform::Ref<LC_SceneChunk>>& SceneChunkList() const { return m_kSceneChunkList; }

  platform::Ref<platform::SceneObject> m_kNode_ChunkRoot;
  platform::Ref<FogOfWarManager> m_kFOW;
  platform::Ref<LC_MapLogic_Dungeon> m_kMapLogic;
  int m_iChunkWidthCount = 0, m_iChunkHeightCount = 0;  // along x and z, as drawn for this visit

  BOOST_DESCRIBE_CLASS(LC_Scene_Dungeon, (LC_Scene_Battle), (m_kNode_ChunkRoot, m_kFOW, m_kMapLogic), (), ())

private:
  void _generalScene(int iRaceType, int iStyleRange, int iWidth, int iHeight);
  static void _generalSideCode(const MapChunkDataEntry* kLeft, const MapChunkDataEntry* kBelow, bool bEndOfColumn,
                               bool bEndOfRow, UT_SceneChunkManager::SideCodes& kSides);
  LC_SceneChunk* _createChunkObject(const std::string& kResName, int x, int y, int iRotation);
  void _fitToChunks();  // all that depends on the dungeon's size

  std::vector<platform::Ref<LC_SceneChunk>> m_kSceneChunkList;
  std::vector<std::vector<MapChunkDataEntry>> m_kMapBlockList;  // by x, then y
};
