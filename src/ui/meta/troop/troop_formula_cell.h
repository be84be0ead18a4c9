// One unit type in the troop screen's list: what it is worth, how many there are, what one more costs. It follows the
// type's record and whatever it costs.
#pragma once

#include "platform/motion/emitter.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/content_cells.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/new_content_notify.h"
#include "ui/framework/widgets/star_effect.h"

// One attribute of a unit type, an icon beside a value. Both references stand in the description
// macro as well, so that code working through Boost.Describe can reach them by name.
class UI_Com_Troop_UnitAttribute : public UI_Base {
public:
  void SetData(int iAttributeType, int iValue, int iCeil);  // locked without a ceiling

  platform::Ref<platform::Picture> m_kImage_AttributeIcon;
  platform::Ref<platform::Label> m_kLabel_AttributeValue;
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_UnitAttribute, (UI_Base), (m_kImage_AttributeIcon, m_kLabel_AttributeValue), (), ())
};

// Holds two watches of its own and overrides frame, so a change of the unit's record can be told
// from a change of what the cost is paid with.
class UI_Com_Troop_UnitFormula : public UI_Base {
public:
  // The callback gets the formula's ID, which is the unit type's ID too. The list page passes
  // PlaceOnFirstFreeSpot here, so the number is used as a unit type without conversion.
  void Init(const CF_FormulaConfig::DataEntry& kFormula, std::function<void(int iFormulaID)> kDoubleClick);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnDoubleClick();
  void OnBtn_Recruit();
  void frame() override;

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<UI_Emblem> m_kEmblem;
  std::vector<platform::Ref<UI_Com_Troop_UnitAttribute>> m_kComs_UnitAttribute;
  platform::Ref<platform::Label> m_kLabel_UnitCapacity;
  platform::Ref<UI_StarEffect> m_kStarEffect_CapacityLevel;
  std::vector<platform::Ref<UI_Com_ResourceCost>> m_kComs_RecruitCost;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Recruit;
  std::vector<platform::Ref<platform::Picture>> m_kImages_TroopShape;
  platform::Ref<platform::Picture> m_kImage_Emotion;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_NewContentNotify;
  platform::Ref<platform::Emitter> m_kNativeGfx_RecruitUnit;
  // A reference or handler that is added to the class has to be added here too, or Boost.Describe
  // does not know of it. That is why the two handlers are listed beside the fields.
  BOOST_DESCRIBE_CLASS(UI_Com_Troop_UnitFormula, (UI_Base),
                       (m_kCanvasGroup, m_kEmblem, m_kComs_UnitAttribute, m_kLabel_UnitCapacity,
                        m_kStarEffect_CapacityLevel, m_kComs_RecruitCost, m_kBtn_Recruit, m_kImages_TroopShape,
                        m_kImage_Emotion, m_kCom_NewContentNotify, m_kNativeGfx_RecruitUnit, OnDoubleClick,
                        OnBtn_Recruit),
                       (), ())

private:
  void _refreshUI(bool bPlayCostAnim);
  void _refreshAttributes(int iCapacityLevel);

  // Zero stands for no type yet; the grid page likewise counts only IDs from 1 up as types.
  int m_iUnitTypeID = 0;  // also its formula's
  ContentList m_kCost;
  UI_Watch m_kWatch_UnitEntry, m_kWatch_Cost;
  std::function<void(int)> m_kDoubleClick;
};
