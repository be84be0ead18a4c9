// A row of stars, of which the first few show.
#pragma once

#include "platform/widgets/visuals.h"

#include <vector>

class UI_StarEffect : public platform::Component {
public:
  void SetData(int iStarCount, bool bPlayAnim);  // the animation has no effect
  std::vector<platform::Ref<platform::Picture>> m_kImages_Star;
  BOOST_DESCRIBE_CLASS(UI_StarEffect, (platform::Component), (m_kImages_Star), (), ())
private:
  int m_iLastStarCount = 0;
};
