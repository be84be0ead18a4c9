// Repaints pictures and texts whenever a plain button becomes pressable or stops being so.
#pragma once

#include "platform/widgets/controls.h"

#include <vector>

// Ties a button to lists of pictures and labels, each with one colour for either state. The lists
// are authored data; the component itself only remembers which state it painted last.
class UI_Com_ButtonState : public platform::Component {
public:
  struct ImageEntry {
    platform::Ref<platform::Picture> m_kImage;
    // The opaque black is the default of the disabled colour alone.
    platform::Color m_kColor_NormalState, m_kColor_DisableState{0, 0, 0, 1};
    BOOST_DESCRIBE_CLASS(ImageEntry, (), (m_kImage, m_kColor_NormalState, m_kColor_DisableState), (), ())
  };
  struct TextEntry {
    platform::Ref<platform::Label> m_kText;
    platform::Color m_kColor_NormalState, m_kColor_DisableState{0, 0, 0, 1};
    BOOST_DESCRIBE_CLASS(TextEntry, (), (m_kText, m_kColor_NormalState, m_kColor_DisableState), (), ())
  };
  // If none is set, the disabled colours painted at creation stay.
  platform::Ref<platform::PushButton> m_kBtn;
  std::vector<ImageEntry> m_kImageEntries;
  std::vector<TextEntry> m_kTextEntries;

  void created() override;
  void frame() override;
  BOOST_DESCRIBE_CLASS(UI_Com_ButtonState, (platform::Component), (m_kBtn, m_kImageEntries, m_kTextEntries), (), ())
private:
  void _applyColors();
  // The state painted last, which may lag behind the button until the next frame.
  bool m_bLastBtnState = true;
};
