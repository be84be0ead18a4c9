// The tags of the troop panel. One stands for a unit type of the troop and follows its record in the map logic; another
// for all reinforcements. Tags change no record: recruiting and buying are events to the shown scene, which decides.
#pragma once

#include "core/shared/game_event.h"
#include "platform/motion/motion.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"

#include <optional>

namespace platform {
class Emitter;
class Label;
class Picture;
class PushButton;
class WidgetRect;
}  // namespace platform
class UI_Com_FightTroop_ManulSkill;
class UI_Com_FightTroop_MarshalTag;
class UI_Emblem;
class UI_Page_FightTroop_TroopList;
class UI_Tab;
struct LC_TroopRecordEntry;

// What the tags of a unit type share: its face, how many live, and the way to get one more.
class UI_Com_FightTroop_TroopTag : public UI_Base {
public:
  void Init(UI_Page_FightTroop_TroopList& kUISys, int iUnitTypeID);
  int TroopUnitTypeID() const { return m_iTroopUnitTypeID; }
  virtual void SetTagSelect(bool /*bSelected*/) {}
  void frame() override;

  platform::Ref<UI_Emblem> m_kCom_Emblem;
  platform::Ref<platform::Label> m_kLabel_TroopUnitCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_RecruitUnit;

protected:
  virtual void _initUI() {}
  virtual void _refreshUI();
  virtual void _updateRecruitState(const LC_TroopRecordEntry&) {}

  // None without a map logic, and logged when that has none.
  std::shared_ptr<const LC_TroopRecordEntry> _record() const;
  bool _showCooldown(const LC_TroopRecordEntry& kRecord, platform::SceneObject& kGroup, platform::Label& kText);
  void _showPrice(uint64_t ulCost, uint64_t ulOwned, platform::Label& kText, platform::PushButton& kButton);
  void _request(LC_GameEvent::GameEventType eType) const;

  platform::Ref<UI_Page_FightTroop_TroopList> m_kUISys;
  int m_iTroopUnitTypeID = 0;
  int m_iTroopUnitCount = 0, m_iTroopUnitMaxCount = 0;

private:
  UI_Watch m_kWatch;
  std::optional<std::pair<uint64_t, bool>> m_kShownPrice;  // and whether it can be paid

  BOOST_DESCRIBE_CLASS(UI_Com_FightTroop_TroopTag, (UI_Base),
                       (m_kCom_Emblem, m_kLabel_TroopUnitCount, m_kNativeGfx_RecruitUnit), (), ())
};

// A tap selects the type, a double tap looks at it, a long press deselects it. It also shows the type's morale, marshal
// group and manual skill, and in the battles for an area it recruits for coin.
class UI_Com_FightTroop_TroopTag_Default : public UI_Com_FightTroop_TroopTag {
public:
  void SetTagSelect(bool bSelected) override;
  void frame() override;

  void OnBtn_Select();
  void OnDoubleClick();
  void OnLongPress_Start();
  void OnBtn_RecruitInFight();

  platform::Ref<platform::WidgetRect> m_kUINode;
  platform::Ref<UI_Tab> m_kTab;
  platform::Ref<platform::Picture> m_kImage_DeadIcon, m_kImage_Emotion;
  platform::Ref<UI_Com_FightTroop_ManulSkill> m_kCom_ManulSkill_1;
  platform::Ref<UI_Com_FightTroop_MarshalTag> m_kCom_MarshalTag;
  platform::Ref<platform::WidgetRect> m_kRectTransform_MoraleChange;
  platform::Ref<platform::Label> m_kText_MoraleChangeCount;
  platform::Ref<platform::Emitter> m_kNativeGfx_MoraleAdd, m_kNativeGfx_MoraleReduce;
  platform::Ref<platform::PushButton> m_kBtn_RecruitInFight;
  platform::Ref<platform::SceneObject> m_kNode_Recruit_CD, m_kNode_Recruit_Cost, m_kNode_PricePlace;
  platform::Ref<platform::Label> m_kText_RecruitInFightCost, m_kText_RecruitCD;

private:
  void _initUI() override;
  void _refreshUI() override;
  void _updateRecruitState(const LC_TroopRecordEntry& kRecord) override;
  std::optional<int> _morale() const;
  void _showMoraleChange(int iChange);

  int m_iTroopUnitMorale = 0;
  bool m_bHaveManulSkill_1 = false;
  bool m_bPressOpenedRing = false;  // its release is no click
  double m_fLastPriceTime = -10;    // when the price of a missing soldier last showed
  platform::MotionChain m_kSequence_MoraleChange;

  BOOST_DESCRIBE_CLASS(UI_Com_FightTroop_TroopTag_Default, (UI_Com_FightTroop_TroopTag),
                       (m_kUINode, m_kTab, m_kImage_DeadIcon, m_kImage_Emotion, m_kCom_ManulSkill_1, m_kCom_MarshalTag,
                        m_kRectTransform_MoraleChange, m_kText_MoraleChangeCount, m_kNativeGfx_MoraleAdd,
                        m_kNativeGfx_MoraleReduce, m_kBtn_RecruitInFight, m_kNode_Recruit_CD, m_kNode_Recruit_Cost,
                        m_kNode_PricePlace, m_kText_RecruitInFightCost, m_kText_RecruitCD, OnBtn_Select, OnDoubleClick,
                        OnLongPress_Start, OnBtn_RecruitInFight),
                       (), ())
};

// Buys a unit for the money of the push challenge.
class UI_Com_FightTroop_TroopTag_ChallengePush : public UI_Com_FightTroop_TroopTag {
public:
  void OnBtn_BuyUnit() { _request(LC_GameEvent::ET_CHALLENGE_PUSH_BUY_UNIT); }

  platform::Ref<platform::PushButton> m_kBtn_BuyUnit;
  platform::Ref<platform::WidgetRect> m_kRectTransform_BuyUnitCD;
  platform::Ref<platform::Label> m_kText_BuyUnitCost, m_kText_BuyUnitCD;

private:
  void _updateRecruitState(const LC_TroopRecordEntry& kRecord) override;

  BOOST_DESCRIBE_CLASS(UI_Com_FightTroop_TroopTag_ChallengePush, (UI_Com_FightTroop_TroopTag),
                       (m_kBtn_BuyUnit, m_kRectTransform_BuyUnitCD, m_kText_BuyUnitCost, m_kText_BuyUnitCD,
                        OnBtn_BuyUnit),
                       (), ())
};

// Slides off the screen while there are no reinforcements; its button is pressable while it is there.
class UI_Com_FightTroop_TroopTag_Reinforce : public UI_Base {
public:
  void SetTagSelect(bool bSelected);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void firstFrame() override;
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kNode_Visieble;
  platform::Ref<platform::PushButton> m_kBtn_Select;
  platform::Ref<platform::Label> m_kText_UnitsCount;
  platform::Ref<UI_Tab> m_kCom_Tab;
  platform::Ref<platform::Emitter> m_kNativeGfx_Select;

private:
  void _slide(bool bIn);
  UT_Timer m_kTimer_Update;

  BOOST_DESCRIBE_CLASS(UI_Com_FightTroop_TroopTag_Reinforce, (UI_Base),
                       (m_kNode_Visieble, m_kBtn_Select, m_kText_UnitsCount, m_kCom_Tab, m_kNativeGfx_Select), (), ())
};
