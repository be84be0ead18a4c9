// The interface's toolbox: sprites and texts for game values, the usual pops, and small steps that all screens share.
#pragma once

#include "core/shared/contents.h"
#include "core/shared/ui_type.h"
#include "platform/motion/widget_motions.h"
#include "platform/picture/sprite.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"
#include "presentation/models/animation_name.h"
#include "ui/framework/ui_node.h"

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

class UI_Com_LongPressFunc;

class UI_Helper {
public:
  enum ButtonState : int { Normal, Highlighted, Pressed, Disabled };
  enum TabState : int { TS_NORMAL, TS_SELECT, TS_INVALID };
  BOOST_DESCRIBE_NESTED_ENUM(ButtonState, Normal, Highlighted, Pressed, Disabled)
  BOOST_DESCRIBE_NESTED_ENUM(TabState, TS_NORMAL, TS_SELECT, TS_INVALID)

  // Sprites for game values; none for a value that has none.
  static platform::SpriteRef GetCashIcon(int iCashType);
  static platform::SpriteRef GetSymbolIcon(int iCashType);
  static platform::SpriteRef GetRaceFlagIcon(int iRaceType);
  static platform::SpriteRef GetMagicCirlceIcon(int iRaceType);
  static platform::SpriteRef GetRaceSkecthBack(int iRaceType);
  static platform::SpriteRef GetUnitAttributeIcon(int iAttributeType);
  static platform::SpriteRef GetUnitPropertyIcon(std::string_view kPropertyName);
  static platform::SpriteRef GetEmotionIcon(int iMorale);
  static platform::SpriteRef GetUISystemIcon(int eUISystemType);
  static platform::SpriteRef GetFightConditionIcon(int eConditionType);
  static platform::SpriteRef GetNotifyIcon(int eNotifyType);
  static platform::SpriteRef GetAchivementTrophyIcon(int iQuality);
  static platform::SpriteRef GetVecTypeIcon(int iVecMainType, int iVecSubType);
  static platform::SpriteRef GetVecTypeIcon(const ContentVector& kContent);
  static std::string_view GetElementIconPath(int iElementType);

  static std::string GetRomanNum(int iNum);
  static std::string FormatCashString(uint64_t ullCashCount);  // "12 M"
  // showFormat 0: "1:02:05", 1: "1 H 2 M 5 S ". A part that is not shown stays in the next smaller one.
  static std::string FormatTime(uint64_t ulTime, int showFormat, bool showDay, bool showHour, bool showMinus,
                                bool showSec);

  // Pops in, or collapses when reversed. Ends every motion on the object first: one call for an object, before any
  // other motion on it. Gives the motion of the main axis.
  using MotionRef = platform::MotionRef;
  static MotionRef Tween_ScaleYAnim_Default(UI_Node kNode, bool bReverse, float fAnimLength, float fDelayTime);
  static MotionRef Tween_ScaleXAnim_Default(UI_Node kNode, bool bReverse, float fAnimLength, float fDelayTime);
  static MotionRef Tween_ScaleAnim_Default(UI_Node kNode, bool bReverse, float fAnimLength, float fDelayTime);
  static void Tween_TextAnim_Shine(platform::Label& kUIText, float fAnimLength, float fShineWidth,
                                   float fShineRoughness);
  static void Tween_TextAnim_Shine_Stop(platform::Label& kUIText);  // the band stays where it is
  // Of a picture with a material of the shader "Dissolve": it crumbles away, or reversed comes together.
  static void Tween_ResetUIDissolve(platform::Visual& kImage, bool bReverse);
  static MotionRef Tween_UIDissolve(platform::Visual& kImage, float fAnimLength, bool bReverse);
  static void Tween_Shake(UI_Node kNode, float fStrength);  // in scale, for a second, from 1

  static float PlayUISystemAnimation(UIType eUISysType, AnimationName eAnimName, float fDelay);
  static float PlayUITopBarShowTypeAnim(int eShowType, float fDelay);  // a UI_Sys_TopBar::ShowType: shell/top_bar.h
  // A ring at this point of the screen, from the pool; the caller gives it its time and what to do. It ends by itself.
  static UI_Com_LongPressFunc* ShowLongPressTip(platform::Vec2 kAnchorPos);
  // Tooltips at a point of the screen: widgets/tooltip.h.
  static void ShowToolTip_Item(platform::Vec3 kPosition, int iItemTypeID, std::function<void()> kHideCallback);
  static void ShowToolTip_Cash(platform::Vec3 kPosition, int iCashType);
  static void ShowToolTip_UntFormulaResearchRequirement(platform::Vec3 kPosition, int iUnitFormulaID);
  static void ShowToolTip_HeroSkillLevelUp(platform::Vec3 kPosition, int iHeroTypeID, int iHeroSkillTypeID,
                                           int iHeroSkillLevel, bool bCanLevelUp);
  static void ShowUnitBubble(uint32_t uiUnitID, const std::string& kTalkContent);  // battle/bubbles/unit_bubbles.h
  static void InitCameraSpaceUI(UI_Node kCanvas);
  static bool IsInUICameraRect(platform::Vec3 kScreenPos, bool bStrict);  // not strict: 400 pixels around it too
  static bool IsPointerOverUIObject();

  static void ResetAnchorPosX(UI_Node kNode, float fX);
  static void ResetAnchorPosY(UI_Node kNode, float fY);
  static void ResetAnchorMinMax(UI_Node kNode, platform::Vec2 kAnchorMin, platform::Vec2 kAnchorMax);  // and stays put
  static void ResetGridSize(platform::CellGrid& targetGrid, bool bHorizontal, int itemCount, float sizeOffset);

  static void SetActive(UI_Node kNode, bool state);                               // the one way to switch objects
  static void SetSprite(platform::Picture& kImage, platform::SpriteRef kSprite);  // none: nothing is drawn
  static void SetImageGrey(platform::Visual& kImg, bool bGrey);
  static void SetImagesColor(const std::vector<platform::Ref<platform::Picture>>& kImages, platform::Color kColor);

  BOOST_DESCRIBE_CLASS(UI_Helper, (), (), (), ())
};

// A template's fixed row of cells: the first ones are filled with the entries, the others are switched off.
template<class Cell, class Entries, class Fill>
void FillCells(const std::vector<platform::Ref<Cell>>& kCells, const Entries& kEntries, Fill kFill) {
  for (size_t i = 0; i < kCells.size(); ++i) {
    UI_Helper::SetActive(kCells[i], i < std::size(kEntries));
    if (i < std::size(kEntries)) kFill(*kCells[i], kEntries[i]);
  }
}
