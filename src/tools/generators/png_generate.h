// Lays every pair of ten line pictures over a base picture, and writes each result as a PNG file into
// "Resources/Sprite/Generate" below the user folder. Colours add up, so the base is dark and the lines are light.
//
// In a scene it runs in its first frame and ends the run, with 1 after a failure.
#pragma once

#include "platform/ground/objects/component.h"
#include "platform/picture/sprite.h"

#include <filesystem>
#include <vector>

class PNGGenerate : public platform::Component {
public:
  void firstFrame() override;
  bool GenerateImage();  // false: it has logged why and stopped; unfit pictures leave all files alone

  platform::SpriteRef m_kSprite_Base;                // square
  std::vector<platform::SpriteRef> m_kSprite_Lines;  // at least ten, none smaller than the base

  BOOST_DESCRIBE_CLASS(PNGGenerate, (platform::Component), (m_kSprite_Base, m_kSprite_Lines, GenerateImage), (), ())

private:
  using Combination = std::vector<int>;  // of lines, ascending

  const char* _findFault() const;  // none: the pictures fit
  static std::vector<Combination> _generateLineIndices(int iLineCount);
  bool _generateImage(const Combination& kLines, int iIndex, const std::filesystem::path& kFolder) const;
  void _setBackGround(platform::Image& kImage) const;
  void _addLine(platform::Image& kImage, int iLineIndex) const;

  int m_iImageSize = 0;
};
