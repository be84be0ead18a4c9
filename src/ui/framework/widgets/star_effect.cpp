#include "ui/framework/widgets/star_effect.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/ui_helper.h"

PLATFORM_CLASS(UI_StarEffect)

void UI_StarEffect::SetData(int iStarCount, bool /*bPlayAnim*/) {
  m_iLastStarCount = iStarCount;
  for (size_t i = 0; i < m_kImages_Star.size(); ++i)
    UI_Helper::SetActive(m_kImages_Star[i], static_cast<int>(i) < iStarCount);
}
