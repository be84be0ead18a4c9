// One formula as the sketch book tells it: a creature with its skills and its magic circle, or a dish with what it
// strengthens and what it is made of. Of an undiscovered one only the race is told.
#pragma once

#include "core/shared/contents.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/widgets/element_loops.h"
#include "ui/framework/widgets/emblem.h"

// Draws the formula's creature or dish, or a question mark under its flag. Says whether it is discovered.
bool SketchEmblem(UI_Emblem& kEmblem, const CF_UnitConfig::DataEntry& kUnit);
// Counterpart for dishes. The list cells hand the answer of either overload straight to their
// tint, so what the emblem shows and the colour behind it rest on one and the same check of
// discovery.
bool SketchEmblem(UI_Emblem& kEmblem, const CF_ItemConfig::DataEntry& kItem);

// One skill of a creature, told in pictures except for the one label.
class UI_Com_SketchBook_UnitSkillEntry : public UI_Base {
public:
  // The text is a view, so it need only live as long as the call; anything wanted later has to be
  // copied into the fields.
  void SetData(std::string_view kSkillConfig);  // what the text does not tell stays hidden, and is logged

  platform::Ref<platform::Picture> m_kImage_SkillIcon, m_kImage_DamageType, m_kImage_TargetType, m_kImage_ElementType,
    m_kImage_AntiAir;
  platform::Ref<platform::Label> m_kText_CD;
  // Code that walks the class by its description sees just the members named here. A new field has
  // to be added to this list as well, or it stays unknown to that code.
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_UnitSkillEntry, (UI_Base),
                       (m_kImage_SkillIcon, m_kImage_DamageType, m_kImage_TargetType, m_kImage_ElementType,
                        m_kImage_AntiAir, m_kText_CD),
                       (), ())
};

// One place on a creature's magic circle. It is set from a type alone and has no label for an
// amount, unlike the slot of a dish further down.
class UI_Com_SketchBook_MagicCircleSlot : public UI_Base {
public:
  void SetData(int iCasType);

  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_Icon;
  platform::Ref<platform::Emitter> m_kNativeGfx_Active;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_MagicCircleSlot, (UI_Base),
                       (m_kImage_BackGround, m_kImage_Icon, m_kNativeGfx_Active), (), ())
};

// One property that a dish changes. The direction comes as a flag beside the name, and there is no
// label, so an amount has no place here.
class UI_Com_SketchBook_ItemFuncEntry : public UI_Base {
public:
  void SetData(std::string_view kPropertyName, bool bPositiveFunc);

  platform::Ref<platform::Picture> m_kImage_AttributeIcon, m_kImage_Add, m_kImage_Reduce;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_ItemFuncEntry, (UI_Base),
                       (m_kImage_AttributeIcon, m_kImage_Add, m_kImage_Reduce), (), ())
};

// One ingredient of a dish. It takes a whole content, kind and amount together, since it has a
// count to write beside the icon.
class UI_Com_SketchBook_CompositeSlot : public UI_Base {
public:
  void SetData(const ContentVector& kContent);

  platform::Ref<platform::Picture> m_kImage_Icon;
  platform::Ref<platform::Label> m_kText_Count;
  platform::Ref<platform::Emitter> m_kNativeGfx_Active;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_CompositeSlot, (UI_Base), (m_kImage_Icon, m_kText_Count, m_kNativeGfx_Active),
                       (), ())
};

// What both forms of the detail share. A page holds its detail by this base and calls SetData
// without knowing whether a creature or a dish will be told; the two pure methods below are where
// the forms differ.
class UI_Com_SketchBook_FormulaDetail : public UI_Base {
public:
  // The same object is set again for each formula chosen, so whatever one formula shows must be
  // overwritten or hidden for the next. The page activates the object before it calls this.
  void SetData(int iFormulaTypeID);  // and plays its entrance
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kNode_Desc;
  platform::Ref<platform::SceneObject> m_kNode_Undiscovered;  // what stands in place of the figure
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_Name, m_kText_Descript;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_FormulaDetail, (UI_Base),
                       (m_kNode_Desc, m_kNode_Undiscovered, m_kEmblem, m_kText_Name, m_kText_Descript), (), ())

protected:
  virtual void _initUI() = 0;
  virtual void _playEntries(float fDelay) = 0;  // all that follows the description
  // Fills the name and the description of a discovered formula; the undiscovered one has its own
  // method below.
  void _describe(std::string_view kName, std::string_view kDescript);
  // Takes no name, unlike its neighbour, so a caller has no way to pass on the name of something
  // not yet found.
  void _describeUndiscovered(std::string_view kDescript);

  // Stays 0 until the first SetData. The page passes on ids above 0 and hides the detail for the
  // rest.
  int m_iFormulaTypeID = 0;
};

// Adds what a creature alone has: skills and the circle with its slots.
class UI_Com_SketchBook_FormulaDetail_Unit : public UI_Com_SketchBook_FormulaDetail {
public:
  platform::Ref<platform::WidgetRect> m_kNode_MagicCircle;
  std::vector<platform::Ref<UI_Com_SketchBook_UnitSkillEntry>> m_kComs_UnitSkillEntry;
  std::vector<platform::Ref<UI_Com_SketchBook_MagicCircleSlot>> m_kComs_MagicCircleSlots;
  platform::Ref<UI_ElementLoops> m_kElementLoops;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_FormulaDetail_Unit, (UI_Com_SketchBook_FormulaDetail),
                       (m_kNode_MagicCircle, m_kComs_UnitSkillEntry, m_kComs_MagicCircleSlots, m_kElementLoops), (), ())

protected:
  void _initUI() override;
  void _playEntries(float fDelay) override;
};

// Adds what a dish alone has: its properties and its composition. Both are read from text, by the
// two private methods.
class UI_Com_SketchBook_FormulaDetail_Item : public UI_Com_SketchBook_FormulaDetail {
public:
  std::vector<platform::Ref<UI_Com_SketchBook_ItemFuncEntry>> m_kComs_ItemFuncEntry;
  platform::Ref<platform::Picture> m_kImage_MagicCircle;
  platform::Ref<platform::SceneObject> m_kNode_ItemComposite, m_kNode_ItemComposite_CantComposite;
  platform::Ref<platform::WidgetRect> m_kNode_ItemComposiste_CompositeTriangle;
  std::vector<platform::Ref<UI_Com_SketchBook_CompositeSlot>> m_kComs_CompositeSlots;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_FormulaDetail_Item, (UI_Com_SketchBook_FormulaDetail),
                       (m_kComs_ItemFuncEntry, m_kImage_MagicCircle, m_kNode_ItemComposite,
                        m_kNode_ItemComposite_CantComposite, m_kNode_ItemComposiste_CompositeTriangle,
                        m_kComs_CompositeSlots),
                       (), ())

protected:
  void _initUI() override;
  void _playEntries(float fDelay) override;

private:
  bool _showProperties(std::string_view kEffect);  // false: the text is faulty
  // Returns nothing, unlike _showProperties, so the caller cannot learn from it whether the cost
  // could be read.
  void _showComposition(std::string_view kCost);
};
