// Texts that move by themselves: a typewriter, a pulse between two colours, a gradient over the letters, and Hebrew
// lines that run from right to left. No screen uses them.
#pragma once

#include "platform/ground/objects/event.h"
#include "platform/motion/motion.h"
#include "platform/widgets/label.h"
#include "ui/framework/ui_base.h"

#include <functional>
#include <string>

class UI_Com_TextWriter : public UI_Base {
public:
  // While it writes, only a forced write begins anew.
  virtual void Write(const std::string& kContent, bool bForce, std::function<void()> kComplete);
  virtual void Write(const std::string& kContent, float fDuration, bool bForce, std::function<void()> kComplete);
  void ForceComplete();  // the whole text at once; runs the last callback, also when idle
  void Reset();
  const std::string& Content() const { return m_kContent; }
  bool Writing() const { return m_bWriting; }

  float m_fWordSpeed = 0.05f;  // seconds a character
  platform::Event<> m_kCompleteEvent;
  void created() override { m_kTextOutput = object().find<platform::Label>(); }
  BOOST_DESCRIBE_CLASS(UI_Com_TextWriter, (UI_Base), (m_fWordSpeed, m_kCompleteEvent, ForceComplete, Reset), (), ())
private:
  void _complete();
  platform::Ref<platform::Label> m_kTextOutput;
  std::function<void()> m_kCompleteDelegate;
  float m_fDuration = 0;
  std::string m_kContent;
  bool m_bWriting = false;
};

class UI_Com_TextFlicker : public UI_Base {
public:
  platform::Color m_kColorTo{0, 0, 0, 1};
  float m_fDuration = 0.85f, m_fDelay = 0;
  platform::Ease m_eTweenEase = platform::Ease::OutSine;
  void switchedOn() override;
  void switchedOff() override { m_kTween.pause(); }
  BOOST_DESCRIBE_CLASS(UI_Com_TextFlicker, (UI_Base), (m_kColorTo, m_fDuration, m_fDelay, m_eTweenEase), (), ())
private:
  platform::MotionRef m_kTween;
};

class UI_GradientText : public platform::GlyphEffect {
public:
  enum Type : int { Vertical, Horizontal };
  Type GradientType = Vertical;
  float Offset = 0;                                  // above 0: more of the end colour
  platform::Color StartColor, EndColor{0, 0, 0, 1};  // at the top or right, at the bottom or left
  void change(std::span<platform::Vertex>) override;
  BOOST_DESCRIBE_NESTED_ENUM(Type, Vertical, Horizontal)
  BOOST_DESCRIBE_CLASS(UI_GradientText, (platform::GlyphEffect), (GradientType, Offset, StartColor, EndColor), (), ())
};

class UI_HebrewText : public platform::Component {
public:
  std::string m_kTextContent;
  int m_iNumberOfAlphabetsInSingleLine = 20;
  void switchedOn() override { _show(); }
  void firstFrame() override { _show(); }
  BOOST_DESCRIBE_CLASS(UI_HebrewText, (platform::Component), (m_kTextContent, m_iNumberOfAlphabetsInSingleLine), (), ())
private:
  void _show();
};
