// The small panel of the player's settings: graphic level, volumes, account name. Every change acts at once; they are
// stored by the close button, and when the game ends under the open panel.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "ui/framework/ui_base.h"

class UI_Sys_Setting : public UI_Base {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void destroyed() override;

  void OnSlider_Graphic();
  void OnBtn_AudioVolumn_Add();
  void OnBtn_AudioVolumn_Reduce();
  void OnBtn_SFXVolumn_Add();
  void OnBtn_SFXVolumn_Reduce();
  void OnBtn_ChangeAccountName();
  void OnBtn_Close();

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::Label> m_kAccountName;
  platform::Ref<platform::ValueSlider> m_kSlider_Graphic;
  platform::Ref<platform::Label> m_kText_AudioVolumn, m_kText_SFXVolumn;
  platform::MayBeNone<platform::PushButton> m_kKTPlayButton;  // of the community service, which drives it itself

  BOOST_DESCRIBE_CLASS(UI_Sys_Setting, (UI_Base),
                       (m_kUINode, m_kCanvasGroup, m_kAccountName, m_kSlider_Graphic, m_kText_AudioVolumn,
                        m_kText_SFXVolumn, m_kKTPlayButton, OnSlider_Graphic, OnBtn_AudioVolumn_Add,
                        OnBtn_AudioVolumn_Reduce, OnBtn_SFXVolumn_Add, OnBtn_SFXVolumn_Reduce, OnBtn_ChangeAccountName,
                        OnBtn_Close),
                       (), ())

private:
  void _showVolumns();
  void _changeAudioVolumn(int iBy);
  void _changeSFXVolumn(int iBy);
};
