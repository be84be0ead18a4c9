// The palette: one colour for each race, kind of cash, rank, screen and so on. The defaults hold unless a scene
// authors others.
#pragma once

#include "core/shared/contents.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"
#include "ui/framework/color_groups.h"

class UT_ColorPlatte : public platform::Component,
                       public ColorGroup_Common,
                       public ColorGroup_Race,
                       public ColorGroup_Cash,
                       public ColorGroup_Rank,
                       public ColorGroup_UISystem,
                       public ColorGroup_FightCondition,
                       public ColorGroup_Marks {
public:
  static UT_ColorPlatte* Instance();

  // Black for a value without a colour.
  platform::Color GetRaceColor(int iRaceType) const;
  platform::Color GetCashColor(int iCashType) const;
  platform::Color GetVecTypeColor(int iVecMainType, int iVecSubType) const;
  platform::Color GetVecTypeColor(const ContentVector& kContent) const;
  platform::Color GetRankColor(int iRank) const;
  platform::Color GetUISystemColor(int eUISystemType) const;
  platform::Color GetFightConditionColor(int eConditionType) const;
  // White for a value without a colour.
  platform::Color GetNotifyColor(int eNotifyType) const;
  platform::Color GetRateConditionColor(int eConditionType) const;
  platform::Color GetRateValueColor(int eRateType) const;
  platform::Color GetTroopMarshalColor(int eMarshalType) const;
  platform::Color GetAchivementQualityColor(int iQuality) const;

  BOOST_DESCRIBE_CLASS(UT_ColorPlatte,
                       (platform::Component, ColorGroup_Common, ColorGroup_Race, ColorGroup_Cash, ColorGroup_Rank,
                        ColorGroup_UISystem, ColorGroup_FightCondition, ColorGroup_Marks),
                       (Instance), (), ())
};
