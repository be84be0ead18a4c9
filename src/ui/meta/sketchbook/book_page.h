// The book itself: a cover and three spreads, turned by hand or by their tabs. On the last two, each race has a tip
// that leads to its sketch page and counts what is listed there.
#pragma once

#include "core/shared/shared_rules.h"
#include "core/shared/time_manager.h"
#include "platform/motion/emitter.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "platform/widgets/page_book.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/tab.h"

class UI_Com_SketchBook_Nav;
class UI_Page_SketchBook_Sketch;

class UI_Com_SketchBook_SketchTip : public UI_Base {
public:
  void Init(const UI_Page_SketchBook_Sketch& kPage);  // counts anew; a race of which nothing is known is grey and dead
  virtual void OnBtn_Select() = 0;

  LC_Helper::UnitRaceType m_eRaceType{};
  platform::Ref<platform::Picture> m_kImage_RaceIcon;
  platform::Ref<platform::Label> m_kText_FormulaCount;
  platform::Ref<platform::PushButton> m_kBtn_Click;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_SketchTip, (UI_Base),
                       (m_eRaceType, m_kImage_RaceIcon, m_kText_FormulaCount, m_kBtn_Click, OnBtn_Select), (), ())

protected:
  virtual void _tint(bool bKnown, platform::Color kRace) = 0;
};

class UI_Com_SketchBook_SketchTip_Unit : public UI_Com_SketchBook_SketchTip {
public:
  void OnBtn_Select() override;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_SketchTip_Unit, (UI_Com_SketchBook_SketchTip), (), (), ())

protected:
  void _tint(bool bKnown, platform::Color kRace) override;
};

class UI_Com_SketchBook_SketchTip_Item : public UI_Com_SketchBook_SketchTip {
public:
  void OnBtn_Select() override;

  platform::Ref<platform::Picture> m_kImage_Back;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_SketchTip_Item, (UI_Com_SketchBook_SketchTip), (m_kImage_Back), (), ())

protected:
  void _tint(bool bKnown, platform::Color kRace) override;
};

class UI_Page_SketchBook_Book : public UI_Base {
public:
  enum NavType : int { NT_KNOWLEDGE, NT_CREATURE, NT_ITEM };  // a chapter is the page of its number plus one

  void Init(const UI_Page_SketchBook_Sketch& kUnits, const UI_Page_SketchBook_Sketch& kItems);  // back to the cover
  void Show() { UI_Helper::SetActive(this, true); }
  void Hide() { UI_Helper::SetActive(this, false); }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // busy until the cover has been turned
  void OnSelect_Nav(int iNavType);                                           // any other number: the cover
  void frame() override;

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::PageBook> m_kCom_BookPro;
  std::vector<platform::Ref<UI_Com_SketchBook_Nav>> m_kComs_Nav;
  platform::Ref<UI_TabGroup> m_kTabGroup_Nav;
  std::vector<platform::Ref<UI_Com_SketchBook_SketchTip>> m_kComs_SketchTip_Unit, m_kComs_SketchTip_Item;
  platform::Ref<platform::Emitter> m_kNativeGfx_Show;
  BOOST_DESCRIBE_CLASS(UI_Page_SketchBook_Book, (UI_Base),
                       (m_kCanvasGroup, m_kCom_BookPro, m_kComs_Nav, m_kTabGroup_Nav, m_kComs_SketchTip_Unit,
                        m_kComs_SketchTip_Item, m_kNativeGfx_Show),
                       (), ())

private:
  void _stopAnimation() { m_bIsPlayAnimation = false; }

  int m_iSelectNavType = -1;
  UT_Timer m_kTimer_Update;
};

class UI_Com_SketchBook_Nav : public UI_Base {
public:
  void SetData(UI_Page_SketchBook_Book& kUISys, UI_Page_SketchBook_Book::NavType eNavType);
  void OnBtn_Nav();
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_Nav, (UI_Base), (OnBtn_Nav), (), ())

private:
  platform::Ref<UI_Page_SketchBook_Book> m_kUISys;
  UI_Page_SketchBook_Book::NavType m_eNavType{};
};
