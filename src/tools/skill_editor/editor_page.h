// The page on which the developer spawns, buffs and clears units by hand. Each side has a switch for its AI, which is
// off at first and is applied to the whole side after every spawn.
#pragma once

#include "core/shared/time_manager.h"
#include "platform/widgets/controls.h"
#include "ui/framework/ui_base.h"

class UI_SkillEditor;

// Fires the manual skill of the selected units of one type, as soon as one of them is ready.
class UI_Com_SkillEditor_ManulSkill : public UI_Base {
public:
  void SetData(int iUnitTypeID);
  void frame() override;
  void OnBtn_Skill();

  platform::Ref<platform::Picture> m_kImage_SkillIcon, m_kImage_SkillCD;

  BOOST_DESCRIBE_CLASS(UI_Com_SkillEditor_ManulSkill, (UI_Base), (m_kImage_SkillIcon, m_kImage_SkillCD, OnBtn_Skill),
                       (), ())

private:
  int m_iUnitTypeID = 0;
  float m_fSkillCDTotalTime = 0, m_fSkillCDLeftTime = 0;
  UT_Timer m_kTimer_Update;
};

class UI_Page_SkillEditor_Editor : public platform::Component {
public:
  void Init(UI_SkillEditor& kUISys);
  void Show();
  void Hide();
  void frame() override;

  void OnBtn_SpawnUnit(bool bLeft);
  void OnBtn_SpawnTroop(bool bLeft);  // only of creatures
  void OnBtn_SwitchUnitAI(bool bLeft);
  void OnBtn_ClearUnit(bool bLeft);
  void OnBtn_AddCorpse(bool bLeft);
  void OnBnt_ActiveBuff(bool bLeft);

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<platform::Picture> m_kImage_AI_Left, m_kImage_AI_Right;
  platform::Ref<platform::TextEntry> m_kInput_BuffTypeID_Left, m_kInput_BuffTypeID_Right;
  platform::Ref<platform::SceneObject> m_kNode_SelectUnitFuncs;
  platform::Ref<UI_Com_SkillEditor_ManulSkill> m_kBtn_ManulSkill;

  BOOST_DESCRIBE_CLASS(UI_Page_SkillEditor_Editor, (platform::Component),
                       (m_kUINode, m_kImage_AI_Left, m_kImage_AI_Right, m_kInput_BuffTypeID_Left,
                        m_kInput_BuffTypeID_Right, m_kNode_SelectUnitFuncs, m_kBtn_ManulSkill, OnBtn_SpawnUnit,
                        OnBtn_SpawnTroop, OnBtn_SwitchUnitAI, OnBtn_ClearUnit, OnBtn_AddCorpse, OnBnt_ActiveBuff),
                       (), ())

private:
  bool& _aiSwitch(bool bLeft) { return bLeft ? m_bAISwitch_Left : m_bAISwitch_Right; }
  void _applyAISwitch(bool bLeft);
  void _refreshSelectUnitFuncs();

  platform::Ref<UI_SkillEditor> m_kUISys;
  bool m_bAISwitch_Left = false, m_bAISwitch_Right = false;
};
