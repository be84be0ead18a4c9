// Tabs: the chosen one of a set is painted, marked and pops. A group chooses among the tabs below it by their ids and
// leaves invalid ones alone.
#pragma once

#include "platform/widgets/label.h"
#include "ui/framework/ui_helper.h"

#include <vector>

class UI_Tab : public platform::Component {
public:
  using TabState = UI_Helper::TabState;
  struct StateColors {
    platform::Color m_kNormalColor{0.5f, 0.5f, 0.5f, 1}, m_kHighLightColor, m_kInvalidColor{0, 0, 0, 1};
    platform::Color Of(TabState eState) const;
    BOOST_DESCRIBE_CLASS(StateColors, (), (m_kNormalColor, m_kHighLightColor, m_kInvalidColor), (), ())
  };
  struct ImageStateEntry : StateColors {
    platform::Ref<platform::Picture> m_kTargetImage;
    BOOST_DESCRIBE_CLASS(ImageStateEntry, (StateColors), (m_kTargetImage), (), ())
  };
  struct TextStateEntry : StateColors {
    platform::Ref<platform::Label> m_kTargetText;
    BOOST_DESCRIBE_CLASS(TextStateEntry, (StateColors), (m_kTargetText), (), ())
  };

  virtual void SetTabSelect(TabState eState);  // paints, then calls the one below; an invalid tab is only painted
  virtual void SetTabSelect(bool bSelect);
  TabState State() const { return m_eCurrentState; }
  // The picture takes this colour while the tab is chosen, and so much of it otherwise.
  void Tint(const platform::Picture* kImage, platform::Color kColor, float fDimmed = 0.7f);
  ImageStateEntry* GetImageStateEntry(const platform::Picture* kImage);
  TextStateEntry* GetTextStateEntry(const platform::Label* kText);
  void created() override { SetTabSelect(UI_Helper::TS_NORMAL); }

  int m_iIdentifyID = 0;
  platform::MayBeNone<platform::SceneObject> m_kTransform_SelectedFlag;
  std::vector<ImageStateEntry> m_kImageStateList;
  std::vector<TextStateEntry> m_kTextStateList;
  BOOST_DESCRIBE_CLASS(UI_Tab, (platform::Component),
                       (m_iIdentifyID, m_kTransform_SelectedFlag, m_kImageStateList, m_kTextStateList), (), ())

protected:
  virtual void _doSelectAnimation();

private:
  void _applyColors();
  TabState m_eCurrentState = UI_Helper::TS_NORMAL;
};

// Grows when it is chosen; its neighbours make room.
class UI_Tab_MultiResolution : public UI_Tab {
public:
  using UI_Tab::SetTabSelect;
  void SetTabSelect(bool bSelect) override;
  platform::Ref<platform::WidgetRect> m_kRectTransform;
  platform::Vec2 m_kUnSelectResolution, m_kSelectResolution;
  BOOST_DESCRIBE_CLASS(UI_Tab_MultiResolution, (UI_Tab), (m_kRectTransform, m_kUnSelectResolution, m_kSelectResolution),
                       (), ())
protected:
  void _doSelectAnimation() override {}

private:
  platform::MotionRef m_kTweener;
};

// Slides out when it is chosen.
class UI_Tab_Tipnote : public UI_Tab {
public:
  using UI_Tab::SetTabSelect;
  void SetTabSelect(bool bSelect) override;
  platform::Ref<platform::WidgetRect> m_kRectTransform;
  platform::Vec2 m_kUnSelectAnchorPos, m_kSelectAnchorPos;
  BOOST_DESCRIBE_CLASS(UI_Tab_Tipnote, (UI_Tab), (m_kRectTransform, m_kUnSelectAnchorPos, m_kSelectAnchorPos), (), ())
protected:
  void _doSelectAnimation() override {}
};

class UI_TabGroup : public platform::Component {
public:
  void SetTabSelect(int iSelectedTabIdentifyID);
  BOOST_DESCRIBE_CLASS(UI_TabGroup, (platform::Component), (SetTabSelect), (), ())
};
