// The panel that floats at a land on the main map and offers what can be done there: fight for it, collect what it
// produces, enter its building. It is no registered screen: the land takes it from the pool, with whatever another
// land left on it, calls SetData once and then tells it each state.
#pragma once

#include "maps/world/area_building.h"
#include "maps/world/world_area.h"
#include "ui/framework/ui_base.h"

namespace platform {
class Emitter;
class PushButton;
}  // namespace platform
class UI_Com_NewContentNotify;
class UI_Com_WorldArea_AutoProduct;
class UI_DifficultyStars;

class UI_Com_WorldAreaBase : public UI_Base {
public:
  virtual void SetData(int iWorldAreaID) { m_iWorldAreaID = iWorldAreaID; }
  BOOST_DESCRIBE_CLASS(UI_Com_WorldAreaBase, (UI_Base), (), (), ())

protected:
  int m_iWorldAreaID = 0;
};

// The call to battle, for a land that can be freed or has risen.
class UI_Com_WorldArea_State : public UI_Com_WorldAreaBase {
public:
  void SetData(int iWorldAreaID) override;
  void UpdateWorldAreaStateType(LC_WorldArea::StateType eStateType, bool bForce);
  void OnBtn_Fight();

  platform::Ref<platform::SceneObject> m_kNode_StateCanUnlock, m_kNode_StateRebel;
  platform::Ref<UI_DifficultyStars> m_kNode_Difficult;

  BOOST_DESCRIBE_CLASS(UI_Com_WorldArea_State, (UI_Com_WorldAreaBase),
                       (m_kNode_StateCanUnlock, m_kNode_StateRebel, m_kNode_Difficult, OnBtn_Fight), (), ())

private:
  void _showStoryDifficult();
  void _showRebelDifficult();

  LC_WorldArea::StateType m_eWorldAreaStateType = LC_WorldArea::ST_NONE;
};

// The button of the land's building. It sleeps during a rebellion.
class UI_Com_WorldArea_Func : public UI_Com_WorldAreaBase {
public:
  void SetData(int iWorldAreaID) override;
  void UpdateWorldAreaStateType(LC_WorldArea::StateType eStateType, bool /*bPlayAnim*/) {
    m_eWorldAreaStateType = eStateType;
  }
  void OnBtn_Func();
  void frame() override;

  platform::Ref<platform::SceneObject> m_kNode_UIRoot;
  platform::Ref<platform::Picture> m_kImage_Back, m_kImage_FuncIcon;
  platform::Ref<UI_Com_NewContentNotify> m_kCom_Notify;
  platform::Ref<platform::PushButton> m_kBtn_Select;
  platform::Ref<platform::Emitter> m_kNativeGfx_FunSleep;

  BOOST_DESCRIBE_CLASS(UI_Com_WorldArea_Func, (UI_Com_WorldAreaBase),
                       (m_kNode_UIRoot, m_kImage_Back, m_kImage_FuncIcon, m_kCom_Notify, m_kBtn_Select,
                        m_kNativeGfx_FunSleep, OnBtn_Func),
                       (), ())

private:
  void _initUI();
  void _refreshUI();
  UIType _looksLike() const { return m_kBuilding.Screen().value_or(UI_SYSTEM_RANK); }

  AreaBuilding m_kBuilding;
  LC_WorldArea::StateType m_eWorldAreaStateType = LC_WorldArea::ST_NONE;
  UT_Timer m_kTimer_Update;
};

class UI_Page_WorldArea : public UI_Base {
public:
  void SetData(int iWorldAreaID);
  void UpdateWorldAreaStateType(LC_WorldArea::StateType eStateType, bool bForce);
  LC_Helper::WorldAreaFuncType WorldAreaFuncType() const { return m_eWorldAreaFuncType; }

  platform::Ref<platform::SceneObject> m_kUINode;
  platform::Ref<UI_Com_WorldArea_State> m_kCom_State;
  platform::Ref<UI_Com_WorldArea_AutoProduct> m_kCom_AutoProduct;
  platform::Ref<UI_Com_WorldArea_Func> m_kCom_Func;

  BOOST_DESCRIBE_CLASS(UI_Page_WorldArea, (UI_Base), (m_kUINode, m_kCom_State, m_kCom_AutoProduct, m_kCom_Func), (), ())

private:
  int m_iWorldAreaID = 0;
  LC_Helper::WorldAreaFuncType m_eWorldAreaFuncType = LC_Helper::WFT_NONE;
};
