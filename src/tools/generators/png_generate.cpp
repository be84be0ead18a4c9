#include "tools/generators/png_generate.h"

#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"

using namespace platform;

PLATFORM_CLASS(PNGGenerate)

namespace {

constexpr int LINE_COUNT = 10, LINES_IN_AN_IMAGE = 2;

Color8 PixelOf(const Sprite& kSprite, int x, int y) {
  return kSprite.texture->image().at(cut<int>(kSprite.pixels.x) + x, cut<int>(kSprite.pixels.y) + y);
}

Color8 Sum(Color8 a, Color8 b) {
  const auto Add = [](int iA, int iB) { return static_cast<uint8_t>(std::min(iA + iB, 255)); };
  return {Add(a.r, b.r), Add(a.g, b.g), Add(a.b, b.b), Add(a.a, b.a)};
}

std::string TwoDigits(size_t uiNumber) { return (uiNumber < 10 ? "0" : "") + std::to_string(uiNumber); }

bool Fail(const std::string& kWhy) {
  GS_Debug::LogError(kWhy);
  return false;
}

}  // namespace

void PNGGenerate::firstFrame() {
  GS_Debug::EnableLog(true);
  Run::current()->quit(GenerateImage() ? 0 : 1);
}

bool PNGGenerate::GenerateImage() {
  if (const char* kFault = _findFault()) return Fail(kFault);
  m_iImageSize = cut<int>(m_kSprite_Base->pixels.width);
  const std::vector<Combination> kCombinations = _generateLineIndices(LINES_IN_AN_IMAGE);
  logMessage(LogKind::information, "Indices Type " + std::to_string(kCombinations.size()));

  const std::filesystem::path kFolder = userFolder() + "/Resources/Sprite/Generate";
  if (!makeFolders(kFolder)) return Fail("Can't Create Folder " + kFolder.string());
  for (int i = 0; i < std::ssize(kCombinations); ++i)
    if (!_generateImage(kCombinations[i], i, kFolder)) return false;
  return true;
}

const char* PNGGenerate::_findFault() const {
  if (!m_kSprite_Base) return "There is no base picture";
  const Rect kBase = m_kSprite_Base->pixels;
  if (kBase.width != kBase.height) return "The base picture is not square";
  if (m_kSprite_Lines.size() < LINE_COUNT) return "There are fewer than ten line pictures";
  for (int i = 0; i < LINE_COUNT; ++i) {
    const SpriteRef& kLine = m_kSprite_Lines[i];
    if (!kLine || kLine->pixels.width < kBase.width || kLine->pixels.height < kBase.height)
      return "A line picture is missing or smaller than the base";
  }
  return nullptr;
}

// In each round every combination grows by each of the lines above its last.
std::vector<PNGGenerate::Combination> PNGGenerate::_generateLineIndices(int iLineCount) {
  std::vector<Combination> kResult(1);
  for (int iRound = 0; iRound < iLineCount; ++iRound)
    for (const Combination& kShorter : std::exchange(kResult, {}))
      for (int iLine = kShorter.empty() ? 0 : kShorter.back() + 1; iLine < LINE_COUNT; ++iLine)
        kResult.emplace_back(kShorter).push_back(iLine);
  return kResult;
}

bool PNGGenerate::_generateImage(const Combination& kLines, int iIndex, const std::filesystem::path& kFolder) const {
  Image kImage(m_iImageSize, m_iImageSize);
  _setBackGround(kImage);
  for (const int iLine : kLines) _addLine(kImage, iLine);

  const auto kFile = kFolder / ("Image_" + TwoDigits(kLines.size()) + "_" + TwoDigits(iIndex) + ".png");
  const std::vector<uint8_t> kBytes = encodePng(kImage);
  if (kBytes.empty() || !writeFile(kFile, kBytes)) return Fail("Can't Create File " + kFile.string());
  return true;
}

void PNGGenerate::_setBackGround(Image& kImage) const {
  for (int y = 0; y < m_iImageSize; ++y)
    for (int x = 0; x < m_iImageSize; ++x) kImage.at(x, y) = PixelOf(*m_kSprite_Base, x, y);
}

void PNGGenerate::_addLine(Image& kImage, int iLineIndex) const {
  for (int y = 0; y < m_iImageSize; ++y)
    for (int x = 0; x < m_iImageSize; ++x) {
      const Color8 kPixel = PixelOf(*m_kSprite_Lines[iLineIndex], x, y);
      if (kPixel.a > 0) kImage.at(x, y) = Sum(kImage.at(x, y), kPixel);
    }
}
