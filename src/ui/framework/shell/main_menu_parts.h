// The parts of the main menu: the buttons that open the game's screens, the sketch book, the sphere that turns the
// camera, and the tip about unread messages of the community.
#pragma once

#include "core/shared/time_manager.h"
#include "core/shared/ui_type.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/label.h"
#include "platform/widgets/pointer.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/widgets/new_content_notify.h"

class UI_Sys_MainMenu;

// Appears once the tutorial has opened its screen. Copy UI/Common/SystemButton.
class UI_Com_MainMenu_SystemButton : public UI_Base {
public:
  void Init(UI_Sys_MainMenu& kUISys);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  UIType m_eUIType = UI_SYSTEM_TROOP;
  platform::Ref<platform::Picture> m_kImage_SystemIcon, m_kImage_SystemIconBack;
  platform::MayBeNone<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  platform::MayBeNone<platform::Emitter> m_kNativeGfx_ShowSystem;
  BOOST_DESCRIBE_CLASS(UI_Com_MainMenu_SystemButton, (UI_Base),
                       (m_kUINode, m_eUIType, m_kImage_SystemIcon, m_kImage_SystemIconBack, m_kCom_NewContentNotify,
                        m_kNativeGfx_ShowSystem, OnBtn_Select),
                       (), ())
private:
  bool _isOpened() const;
  platform::Ref<UI_Sys_MainMenu> m_kUISys;
};

class UI_Com_MainMenu_SketchBook : public UI_Base {
public:
  void Init(UI_Sys_MainMenu& kUISys);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::MayBeNone<platform::Emitter> m_kNativeGfx_ShowSystem;
  platform::Ref<platform::Emitter> m_kNativeGfx_Idle;
  BOOST_DESCRIBE_CLASS(UI_Com_MainMenu_SketchBook, (UI_Base),
                       (m_kUINode, m_kNativeGfx_ShowSystem, m_kNativeGfx_Idle, OnBtn_Select), (), ())
private:
  void _refresh();
  platform::Ref<UI_Sys_MainMenu> m_kUISys;
  UT_Timer m_kTimer_Update;
};

// A sphere of rings that lies as the camera looks. A drag across turns the camera, a drag up or down zooms.
class UI_Com_MainMenu_CameraRotator : public UI_Base, public platform::PointerTaker {
public:
  void Init();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnDrag(const platform::PointerEvent& kEvent);
  unsigned kinds() const override { return platform::PointerEvent::BeginDrag | platform::PointerEvent::Drag; }
  void pointer(platform::PointerEvent::Kind eKind, platform::PointerEvent& kEvent) override;
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::SceneObject> m_kNode_Avatar, m_kNode_Cube;
  platform::Ref<platform::Emitter> m_kNativeGfx_Idle;
  BOOST_DESCRIBE_CLASS(UI_Com_MainMenu_CameraRotator, (UI_Base),
                       (m_kUINode, m_kNode_Avatar, m_kNode_Cube, m_kNativeGfx_Idle), (), ())
private:
  void _refresh();
  UT_Timer m_kTimer_Update;
  double m_fLastPlaySFXTime = 0;
};

class UI_Com_MainMenu_ChatNewMsgTip : public UI_Base {
public:
  void Init();

  platform::Ref<platform::WidgetRect> m_kMainNode;
  platform::Ref<platform::Label> m_kContent;
  BOOST_DESCRIBE_CLASS(UI_Com_MainMenu_ChatNewMsgTip, (UI_Base), (m_kMainNode, m_kContent), (), ())
private:
  void _onUnreadMessageChanged(bool bHaveUnread);
};
