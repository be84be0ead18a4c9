// The catalogue of the chunks that dungeons are assembled from. A chunk's name says its race, its four sides and its
// style: "Human_1110_1". The sides are counted clockwise from the one that faces +z.
#pragma once

#include "platform/ground/objects/component.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

struct MapChunkDataEntry;

class UT_SceneChunkManager : public platform::Component {
public:
  // Left and right as seen from the chunk's middle.
  static constexpr int SIDE_BLOCK = 0, SIDE_NO_BLOCK = 1, SIDE_MIDDLE_HALF_BLOCK = 2, SIDE_LEFT_HALF_BLOCK = 3,
                       SIDE_RIGHT_HALF_BLOCK = 4;
  using SideCodes = std::vector<int>;
  static const std::vector<int> m_kRandromList, m_kRightRandromList, m_kLeftRandromList;
  static const SideCodes m_akDefaultChunkCode;

  struct Chunk {
    std::string m_kChunkResName;  // all that the game reads; the rest is a note for authors
    std::string m_kRaceName;
    int m_iChunkStyle = -1;
    std::string m_kChunkCode;
    SideCodes m_akSideCode{0, 0, 0, 0};
    BOOST_DESCRIBE_CLASS(Chunk, (), (m_kChunkResName, m_kRaceName, m_iChunkStyle, m_kChunkCode, m_akSideCode), (), ())
  };
  struct Placement {
    std::string m_kResName;
    int m_iRotation = 0;  // degrees about the vertical axis
  };

  static UT_SceneChunkManager* Instance();
  void Init();

  static std::string CreateChunkName(int iStyle, int iRaceType, const SideCodes& kSides);  // empty: no such race
  static std::string CreateDefaultChunkName(int iStyle, int iRaceType);
  static const std::vector<int>& GetRandromList(int iSideCode);  // the sides that leave a way open when facing this one

  // The chunk with these sides; else one that is open wherever they are not closed; else the one that is all open.
  Placement GetChunkResName(MapChunkDataEntry& kEntry) const;

  std::vector<Chunk> m_kChunkList;

  BOOST_DESCRIBE_CLASS(UT_SceneChunkManager, (platform::Component), (m_kChunkList), (), ())

private:
  std::optional<Placement> _findResName(const SideCodes& kSides, int iStyle, int iRaceType) const;

  std::map<std::string, Chunk> m_kSceneChunkMap;
};

// What one cell of a dungeon's grid asks for.
struct MapChunkDataEntry {
  int m_iRaceType = 0, m_iStyle = 0;
  UT_SceneChunkManager::SideCodes m_akSideCode{0, 0, 0, 0};
  std::string m_kChunkName{};
  const std::string& SceneChunkName();  // made when it is first asked for
};
