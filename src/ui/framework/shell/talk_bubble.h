// A speech bubble as large as what it says. Where it stands and whether it shows is its owner's business.
#pragma once

#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/layout_widgets.h"

#include <string>

class UI_Com_TalkBubble : public UI_Base {
public:
  void SetData(const std::string& kContent);  // pops in anew each time
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  int m_iBubbleID = 0;
  platform::Ref<platform::WidgetRect> m_kRectTransform;
  platform::Ref<platform::Label> m_kLabel_TalkText;
  platform::Vec2 m_kOffset_TalkText;              // of the text within the bubble
  platform::Ref<UI_FitterByOther> m_kCom_Fitter;  // follows the text

  BOOST_DESCRIBE_CLASS(UI_Com_TalkBubble, (UI_Base),
                       (m_iBubbleID, m_kRectTransform, m_kLabel_TalkText, m_kOffset_TalkText, m_kCom_Fitter, SetData),
                       (), ())
};
