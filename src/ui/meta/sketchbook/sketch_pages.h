// The page of one race in the sketch book: all its creatures, or all its dishes, discovered or not, and the chosen one
// in detail. Page and cell are written once; the two forms of each say only which table they read.
#pragma once

#include "core/shared/shared_rules.h"
#include "ui/framework/choice_list.h"
#include "ui/meta/sketchbook/formula_details.h"

// Cell and page name each other: the cell keeps a reference to its page, and the page fills cells.
class UI_Page_SketchBook_Sketch;

// One formula in the list. SetData stores page and id and then calls _initUI, where the form looks
// up its row and tints the cell.
class UI_Com_SketchBook_FormulaEntry : public UI_Base {
public:
  // Can be called again on the same cell for another id; the stored page and id are simply
  // replaced.
  void SetData(UI_Page_SketchBook_Sketch& kUISys, int iFormulaID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();

  platform::Ref<platform::SceneObject> m_kUINode;  // what pops
  platform::Ref<UI_Emblem> m_kEmblem;
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_FormulaEntry, (UI_Base), (m_kUINode, m_kEmblem, OnBtn_Select), (), ())

protected:
  // Runs at the end of SetData, so m_iFormulaID is already the new one.
  virtual void _initUI() = 0;
  void _tint(bool bIsDiscover, int iRank);

  int m_iFormulaID = 0;

private:
  // Empty until SetData; OnBtn_Select checks it before use.
  platform::Ref<UI_Page_SketchBook_Sketch> m_kUISys;
};

// Both come from the pool under the names of their classes.
class UI_Com_SketchBook_FormulaEntry_Unit : public UI_Com_SketchBook_FormulaEntry {
  // Private, as it is reached through the base's SetData and not called directly.
  void _initUI() override;

public:
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_FormulaEntry_Unit, (UI_Com_SketchBook_FormulaEntry), (), (), ())
};

class UI_Com_SketchBook_FormulaEntry_Item : public UI_Com_SketchBook_FormulaEntry {
  void _initUI() override;

public:
  BOOST_DESCRIBE_CLASS(UI_Com_SketchBook_FormulaEntry_Item, (UI_Com_SketchBook_FormulaEntry), (), (), ())
};

// Holds the list and the detail and keeps the two on the same formula. A form supplies _isListed
// and may extend Show.
class UI_Page_SketchBook_Sketch : public UI_Base {
public:
  // An override has to call this one, which activates the page, fills the list and chooses the
  // first formula.
  virtual void Show(LC_Helper::UnitRaceType eRaceType);
  void Hide();
  // Reached both from a pressed cell and from Show. It marks the cell and sets the detail
  // together, so neither should be changed alone.
  void OnSelectFormula(int iFormulaTypeID);
  // Reads the table directly, so it answers for any race without the page being shown or its list
  // changed.
  std::vector<int> FormulasOf(int iRaceType) const;  // that it lists
  // What the list holds at present, which Hide clears; FormulasOf is the one to ask while the page
  // is hidden.
  const std::vector<int>& FormulaIDs() const { return m_kList.IDs(); }
  void OnAddNewScrollRectItem(UI_Com_SketchBook_FormulaEntry& kCell, int iID) { kCell.SetData(*this, iID); }
  void created() override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_LoopScrollRect> m_kFormulaLoopScrollRect;
  platform::Ref<UI_Com_SketchBook_FormulaDetail> m_kCom_FormulaDetail;
  BOOST_DESCRIBE_CLASS(UI_Page_SketchBook_Sketch, (UI_Base),
                       (m_kUINode, m_kFormulaLoopScrollRect, m_kCom_FormulaDetail), (), ())

protected:
  // Asked once for each row of the formula table, with creatures and dishes mixed, so a form must
  // turn down the other's type.
  virtual bool _isListed(const CF_FormulaConfig::DataEntry& kFormula, int iRaceType) const = 0;

private:
  UI_ChoiceList m_kList;
};

class UI_Page_SketchBook_UnitSketch : public UI_Page_SketchBook_Sketch {
public:
  void Show(LC_Helper::UnitRaceType eRaceType) override;
  void OnButtonShare_Facebook();
  void OnButtonShare_Twitter();

  platform::Ref<platform::SceneObject> m_kShareButtonFB, m_kShareButtonTW;
  BOOST_DESCRIBE_CLASS(UI_Page_SketchBook_UnitSketch, (UI_Page_SketchBook_Sketch),
                       (m_kShareButtonFB, m_kShareButtonTW, OnButtonShare_Facebook, OnButtonShare_Twitter), (), ())

protected:
  bool _isListed(const CF_FormulaConfig::DataEntry& kFormula, int iRaceType) const override;
};

class UI_Page_SketchBook_ItemSketch : public UI_Page_SketchBook_Sketch {
public:
  BOOST_DESCRIBE_CLASS(UI_Page_SketchBook_ItemSketch, (UI_Page_SketchBook_Sketch), (), (), ())

protected:
  bool _isListed(const CF_FormulaConfig::DataEntry& kFormula, int iRaceType) const override;
};
