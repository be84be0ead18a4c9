// The button of every screen: looks for each state, a switch of the game's own, and three events. While ButtonEnable is
// off it keeps its disabled look and fires nothing. With only the widget's own `pressable` off, its three events still
// fire.
//
// One tap fires `clicked`, then onButtonClick; a second one within half a second onDoubleClick as well. A long press
// does not swallow the click.
#pragma once

#include "platform/picture/sprite.h"
#include "platform/widgets/controls.h"
#include "ui/framework/widgets/press_logic.h"

#include <vector>

class UI_Com_CustomButton : public platform::PushButton {
public:
  using ButtonClickEvent = platform::Event<>;

  struct StatusImageEntry {
    platform::Ref<platform::Visual> m_kTarget;
    platform::SpriteRef m_kImageSprite;  // none clears the picture's sprite
    platform::Color m_kImageColor;
    void Trigger(float fColorMultiplier) const;
    BOOST_DESCRIBE_CLASS(StatusImageEntry, (), (m_kTarget, m_kImageSprite, m_kImageColor), (), ())
  };
  struct StatusTextEntry {
    platform::Ref<platform::Visual> m_kTarget;
    platform::Color m_kTextColor;
    void Trigger(float fColorMultiplier) const;
    BOOST_DESCRIBE_CLASS(StatusTextEntry, (), (m_kTarget, m_kTextColor), (), ())
  };
  using ImageEntries = std::vector<StatusImageEntry>;
  using TextEntries = std::vector<StatusTextEntry>;

  bool ButtonEnable() const { return m_bEnable && !m_bWaits; }
  void SetButtonEnable(bool bEnable);
  // The tutorial shares these with its own hand.
  std::shared_ptr<ButtonClickEvent>& onButtonClick() { return m_OnButtonClick; }
  std::shared_ptr<ButtonClickEvent>& onDoubleClick() { return m_OnDoubleClick; }
  std::shared_ptr<ButtonClickEvent>& onLongPress() { return m_OnLongPress; }

  void showState(int iState, bool bInstant) override;
  void down(platform::PointerEvent&) override;
  void up(platform::PointerEvent&) override;
  void exit(platform::PointerEvent&) override;
  void click(platform::PointerEvent&) override;
  void frame() override;
  void switchedOff() override;

  ImageEntries m_kNormalImageEntryList, m_kHighLightImageEntryList, m_kPressedImageEntryList, m_kDisabledImageEntryList;
  TextEntries m_kNormalTextEntryList, m_kHighLightTextEntryList, m_kPressedTextEntryList, m_kDisabledTextEntryList;
  float m_fColorMultiplier = 1;
  float m_fLongPressTriggerTime = 1;
  bool m_bSpends = false;  // it is off during the SpendingPause

  BOOST_DESCRIBE_CLASS(UI_Com_CustomButton, (platform::PushButton),
                       (m_kNormalImageEntryList, m_kHighLightImageEntryList, m_kPressedImageEntryList,
                        m_kDisabledImageEntryList, m_kNormalTextEntryList, m_kHighLightTextEntryList,
                        m_kPressedTextEntryList, m_kDisabledTextEntryList, m_fColorMultiplier, m_fLongPressTriggerTime,
                        m_bSpends, ButtonEnable, SetButtonEnable),
                       (), (m_OnButtonClick, m_OnDoubleClick, m_OnLongPress, m_bEnable))

private:
  void Apply(const ImageEntries& kImages, const TextEntries& kTexts) const;
  std::shared_ptr<ButtonClickEvent> m_OnButtonClick = std::make_shared<ButtonClickEvent>();
  std::shared_ptr<ButtonClickEvent> m_OnDoubleClick = std::make_shared<ButtonClickEvent>();
  std::shared_ptr<ButtonClickEvent> m_OnLongPress = std::make_shared<ButtonClickEvent>();
  bool m_bEnable = true;
  bool m_bWaits = false;  // for the player to see what it would spend
  ClickPair m_kClicks;
  LongPress m_kLongPress;
};
