// One land on the main map. It reads its state from the player's record and the world's magic force and shows it: grey
// while it is not the player's, in its own colours and lived in once it is, red while it has risen. It keeps the land's
// badges in step and owns its panel unless it is locked. Copy Maps/Area.
//
// Init comes at every showing of the map, without an UnInit in between.
#pragma once

#include "core/shared/semaphore.h"
#include "core/shared/time_manager.h"
#include "platform/picture/drawable.h"
#include "platform/widgets/label.h"
#include "platform/widgets/widget_rect.h"

#include <optional>

class LC_WorldArea_State;
class RD_WorldArea_Inhabitant;
class UI_Page_WorldArea;

class LC_WorldArea : public platform::Component {
public:
  enum StateType : int { ST_NONE, ST_LOCK, ST_CANUNLOCK, ST_IDLE, ST_REBEL };
  BOOST_DESCRIBE_NESTED_ENUM(StateType, ST_NONE, ST_LOCK, ST_CANUNLOCK, ST_IDLE, ST_REBEL)

  void Init();
  void UpdateLogic(bool bForce);
  void UnInit();
  StateType CurrentStateType() const { return m_eCurrentStateType; }
  UI_Page_WorldArea* UICom_WorldArea() const;  // none while it is locked

  int m_iWorldAreaID = 0;
  platform::Ref<platform::SceneObject> m_kNode_Scene;
  platform::Ref<platform::SceneObject> m_kUINode;  // a world canvas
  // How the panel lies on it; cameras and effects aim here.
  platform::Ref<platform::WidgetRect> m_kNode_WorldArea_State;
  platform::Ref<LC_WorldArea_State> m_kVisibleNode_IDLE, m_kVisibleNode_IDLE_DayLight, m_kVisibleNode_IDLE_DayDark;
  std::vector<platform::Ref<platform::Drawable>> m_akRendererArray;  // with materials of the shader "Area"
  platform::Ref<platform::Label> m_kText_Name;
  platform::Ref<platform::SceneObject> m_kNode_Locked;  // shown in place of the panel

  BOOST_DESCRIBE_CLASS(LC_WorldArea, (platform::Component),
                       (m_iWorldAreaID, m_kNode_Scene, m_kUINode, m_kNode_WorldArea_State, m_kVisibleNode_IDLE,
                        m_kVisibleNode_IDLE_DayLight, m_kVisibleNode_IDLE_DayDark, m_akRendererArray, m_kText_Name,
                        m_kNode_Locked),
                       (), ())

private:
  std::optional<StateType> _computeStateType() const;
  void _setStateType(StateType eStateType, bool bForce);
  void _updateNotifies();
  void _initUICom();
  void _unloadUICom();
  void _showGrey(platform::Color kGreyColor);
  void _showOwnMaterials();

  platform::Ref<UI_Page_WorldArea> m_kUI_WorldArea;
  StateType m_eCurrentStateType = ST_NONE;
  std::vector<std::vector<platform::MaterialRef>> m_kAreaOrignalMaterials;  // by renderer and slot, while it is grey
  LC_Semaphore m_kSemaphore;
  UT_Timer m_kTimer_Update;
};

// One of a land's looks: lived in, by day or by night.
class LC_WorldArea_State : public platform::Component {
public:
  enum STATE : int { IDEL };
  enum STATE_TIME : int { ST_COMMON, ST_DAY_DARK, ST_DAY_LIGHT };
  BOOST_DESCRIBE_NESTED_ENUM(STATE, IDEL)
  BOOST_DESCRIBE_NESTED_ENUM(STATE_TIME, ST_COMMON, ST_DAY_DARK, ST_DAY_LIGHT)

  void Init();
  void UpdateWorldAreaState(LC_WorldArea::StateType eStateType, bool bVisible);
  void UnInit();

  STATE m_eNodeState = IDEL;  // both are notes for whoever authors the map
  STATE_TIME m_eStateTime = ST_COMMON;
  platform::Ref<platform::SceneObject> m_kMainNode;
  std::vector<platform::Ref<RD_WorldArea_Inhabitant>> m_kInhabitantAvatat;

  BOOST_DESCRIBE_CLASS(LC_WorldArea_State, (platform::Component),
                       (m_eNodeState, m_eStateTime, m_kMainNode, m_kInhabitantAvatat), (), ())

private:
  LC_WorldArea::StateType m_eWorldAreaState = LC_WorldArea::ST_NONE;
};
