// One piece of loot on the field. It lies for 3 to 5 seconds and then picks itself up, into the picked rewards of the
// battle on show. Its template is Logic/Drop.
#pragma once

#include "battle/units/actor/logic_object.h"
#include "core/shared/contents.h"
#include "core/shared/time_manager.h"

class UI_Com_DropContent;

class LC_Drop : public LC_LogicObjectBase {
public:
  void Init() override;
  void UpdateLogic() override;
  virtual bool CanDelete(double /*fCurrentTime*/) const { return m_bPicked; }
  virtual void StandAlone_PickDrop(bool bShowEffect);  // once
  void contactBegan(platform::Collider& kOther) override;

  void SetDropContent(ContentVector kContent);  // from now on its time runs
  const ContentVector& GetDropContent() const { return m_kDropContent; }
  double GetDropStartTime() const { return m_fDropStartTime; }

  platform::Ref<UI_Com_DropContent> m_kUICom_DropContent;

  BOOST_DESCRIBE_CLASS(LC_Drop, (LC_LogicObjectBase), (m_kUICom_DropContent), (), ())

private:
  void _showPick() const;

  ContentVector m_kDropContent;
  double m_fDropStartTime = 0;  // process time
  float m_fPickDropTime = 0;    // seconds after that
  bool m_bPicked = false;
  UT_Timer m_kTimer_Update;
};
