// The difficulty of a battle: a star for its group of ten levels, and a pip for each level within the group. Copy
// UI/Common/DifficultyStars.
#pragma once

#include "platform/widgets/visuals.h"

#include <vector>

class UI_DifficultyStars : public platform::Component {
public:
  void Show(int iLevel);  // 0: no pip; above 30 as 30

  platform::Ref<platform::Picture> m_kImage_DifficultStar;
  std::vector<platform::Ref<platform::Picture>> m_kImages_DifficultTip;
  BOOST_DESCRIBE_CLASS(UI_DifficultyStars, (platform::Component), (m_kImage_DifficultStar, m_kImages_DifficultTip), (),
                       ())
};
