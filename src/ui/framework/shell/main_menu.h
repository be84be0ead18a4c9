// The row of buttons over the main map, with the sketch book in one corner and the camera's sphere in the other.
// Screens that open over the map minimise it, and maximise it when they close. Until it stands again it takes no press.
#pragma once

#include "core/shared/contents.h"
#include "platform/motion/motion.h"
#include "platform/widgets/canvas.h"
#include "ui/framework/shell/main_menu_parts.h"

#include <vector>

class UI_Sys_MainMenu : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  bool IsMaxmize() const { return m_bIsMaxmize; }
  // Items, from a screen point.
  void PlayGatherResourceEffect(const ContentVector& kContent, platform::Vec3 kStartPosition);
  void OnBtn_Test();  // the player owns the first eight areas, and no other

  platform::Ref<platform::Canvas> m_kCanvas;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  std::vector<platform::Ref<UI_Com_MainMenu_SystemButton>> m_akSystemButtons;
  platform::Ref<UI_Com_MainMenu_SketchBook> m_kCom_SketchBook;
  platform::Ref<UI_Com_MainMenu_CameraRotator> m_kCom_CameraRotator;
  platform::Ref<UI_Com_MainMenu_ChatNewMsgTip> m_kCom_ChatNewMsg;
  platform::Ref<platform::SceneObject> m_kNode_ItemPack;
  platform::Ref<platform::Label> m_kText_Decoration;
  platform::Ref<platform::SceneObject> m_kBtnTest;  // only in a debug version

  BOOST_DESCRIBE_CLASS(UI_Sys_MainMenu, (UI_Base),
                       (m_kCanvas, m_kCanvasGroup, m_akSystemButtons, m_kCom_SketchBook, m_kCom_CameraRotator,
                        m_kCom_ChatNewMsg, m_kNode_ItemPack, m_kText_Decoration, m_kBtnTest, IsMaxmize, OnBtn_Test),
                       (), ())

private:
  void _show(float fDelay);
  void _hide(float fDelay);
  float _minimizeButtons(float fDelay);  // gives the time that each of these takes
  float _maximize(float fDelay);
  bool m_bIsMaxmize = false;
  platform::MotionRef m_kMaximizing;
};
