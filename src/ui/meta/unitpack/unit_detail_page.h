// The page of the unit pack that tells all about one unit type. It follows the type's record, and every meal, with the
// animations of its rows. Feeding and evolving act on the unit that it shows.
#pragma once

#include "platform/motion/emitter.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/slider_effect.h"
#include "ui/framework/widgets/star_effect.h"
#include "ui/meta/unitpack/attribute_chart.h"

class UI_Page_UnitPack_UnitFormulaDetail : public UI_Watching {
public:
  void Init();
  void SetData(int iFormulaID);  // without its rows the page keeps the unit that it had
  int FormulaID() const { return m_iFormulaID; }
  void SetButtonState(bool bEnable);  // of both side pages
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Picture> m_kImage_UnitMagicCircleIcon;
  platform::Ref<platform::Label> m_kLabel_UnitDescript;
  platform::Ref<UI_SliderEffect> m_kSliderEffect_UnitAttributeEXP;
  platform::Ref<UI_StarEffect> m_kStarEffect_UnitCapacityLevel;
  platform::Ref<UI_AttributeChart> m_kChart;
  std::vector<platform::Ref<UI_Com_UnitPack_UnitAttribute_ChartEntry>> m_kComs_UnitAttribute_ChartEntry;
  platform::Ref<UI_Com_UnitPack_UnitAttribute_Morale> m_kCom_UnitAttribute_Morale;
  platform::Ref<platform::SceneObject> m_kBtn_ShowItemList, m_kBtn_ShowFormula;
  platform::Ref<platform::Emitter> m_kNativeGfx_EatFood;
  BOOST_DESCRIBE_CLASS(UI_Page_UnitPack_UnitFormulaDetail, (UI_Watching),
                       (m_kUINode, m_kEmblem, m_kImage_UnitMagicCircleIcon, m_kLabel_UnitDescript,
                        m_kSliderEffect_UnitAttributeEXP, m_kStarEffect_UnitCapacityLevel, m_kChart,
                        m_kComs_UnitAttribute_ChartEntry, m_kCom_UnitAttribute_Morale, m_kBtn_ShowItemList,
                        m_kBtn_ShowFormula, m_kNativeGfx_EatFood),
                       (), ())

private:
  void _refreshUI(bool bPlayAnim);
  void _refreshUI() override { _refreshUI(/*bPlayAnim*/ true); }
  void _refreshExperience(int iLevel, int iEXP, bool bPlayAnim);

  int m_iFormulaID = 0;
  int m_iLastUnitAttributeLevel = 0;
};
