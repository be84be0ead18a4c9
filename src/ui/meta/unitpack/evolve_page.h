// The side page of the unit pack on which a magic circle is used up to give a unit type capacity experience. Each star
// that this earns raises the ceilings of its attributes and the number of its units. The page follows the type's
// record and the circles in the pack from SetData until Hide.
#pragma once

#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/element_loops.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/slider_effect.h"
#include "ui/framework/widgets/star_effect.h"
#include "ui/meta/unitpack/attribute_chart.h"

#include <array>

// The circle that one step takes, and how many the player has.
class UI_Com_UnitPack_EvolveMagicCircleItem : public UI_Watching {
public:
  void SetData(int iItemTypeID);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_ItemCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_ItemReduce;
  platform::Ref<UI_ElementLoops> m_kNativeGfx_ItemBack;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_EvolveMagicCircleItem, (UI_Watching),
                       (m_kUINode, m_kEmblem, m_kText_ItemCount, m_kNativeGfx_ItemReduce, m_kNativeGfx_ItemBack), (),
                       ())

private:
  void _refreshUI(bool bPlayAnim);
  void _refreshUI() override { _refreshUI(/*bPlayAnim*/ true); }
  int m_iItemTypeID = 0;
};

class UI_Page_UnitPack_FormulaEvolve : public UI_Watching {
public:
  void SetData(int iFormulaID);
  void Hide();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Evolve();

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Emblem> m_kEmblem_Unit;
  platform::Ref<platform::Picture> m_kImage_MagicCircle;
  platform::Ref<UI_SliderEffect> m_kSliderEffect_EvolveFormula_CapacityEXP;
  platform::Ref<UI_StarEffect> m_kStarEffect_EvolveFormula_CapacityLevel;
  platform::Ref<UI_AttributeChart> m_kChart;
  platform::Ref<platform::Label> m_kText_UnitCapacity;
  platform::Ref<UI_Com_UnitPack_EvolveMagicCircleItem> m_kCom_MagicCircleItem;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Evolve;
  platform::Ref<platform::Emitter> m_kNativeGfx_MagicCircle_AddEXP, m_kNativeGfx_UnitAttriubteCeilUpdate,
    m_kNativeGfx_UnitCapacityUpdate;
  BOOST_DESCRIBE_CLASS(UI_Page_UnitPack_FormulaEvolve, (UI_Watching),
                       (m_kUINode, m_kEmblem_Unit, m_kImage_MagicCircle, m_kSliderEffect_EvolveFormula_CapacityEXP,
                        m_kStarEffect_EvolveFormula_CapacityLevel, m_kChart, m_kText_UnitCapacity,
                        m_kCom_MagicCircleItem, m_kBtn_Evolve, m_kNativeGfx_MagicCircle_AddEXP,
                        m_kNativeGfx_UnitAttriubteCeilUpdate, m_kNativeGfx_UnitCapacityUpdate, OnBtn_Evolve),
                       (), ())

private:
  void _initUI();
  void _refreshUI(bool bPlayAnim);
  void _refreshUI() override { _refreshUI(/*bPlayAnim*/ true); }
  bool _refreshBar(int iLevel, int iEXP, int iEXPAtLevel, bool bPlayAnim);  // false: the next level has no row
  std::array<platform::Emitter*, 3> _levelUpEffects() const;

  int m_iEvolveFormulaID = 0, m_iMagicCircleItemTypeID = 0;
  int m_iLastCapacityLevel = 0;
};
