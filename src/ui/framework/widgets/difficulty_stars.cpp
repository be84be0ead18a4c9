#include "ui/framework/widgets/difficulty_stars.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/color_groups.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"

#include <algorithm>

using namespace platform;

PLATFORM_CLASS(UI_DifficultyStars)

namespace {

struct Band {
  const char* kStar;
  Color kPips;
};
constexpr Band BANDS[] = {{"icon_star_1", ColorOf255(255, 255, 255)},
                          {"icon_star_2", ColorOf255(255, 215, 111)},
                          {"icon_star_3", ColorOf255(255, 111, 111)}};
constexpr int LEVELS_IN_BAND = 10, TOP_LEVEL = LEVELS_IN_BAND * std::ssize(BANDS);

}  // namespace

void UI_DifficultyStars::Show(int iLevel) {
  iLevel = std::clamp(iLevel, 0, TOP_LEVEL);
  const int iBand = std::max(iLevel - 1, 0) / LEVELS_IN_BAND;
  const int iPips = iLevel - iBand * LEVELS_IN_BAND;
  m_kImage_DifficultStar->sprite = UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", BANDS[iBand].kStar);
  UI_Helper::SetImagesColor(m_kImages_DifficultTip, BANDS[iBand].kPips);
  for (int i = 0; i < std::ssize(m_kImages_DifficultTip); ++i)
    UI_Helper::SetActive(m_kImages_DifficultTip[i], i < iPips);
}
