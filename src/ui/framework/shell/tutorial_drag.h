// The overlay's page that shows a finger dragging one thing to another, and lets the player do the same through the
// darkness. Only a drop inside the target area counts.
#pragma once

#include "platform/widgets/pointer.h"
#include "ui/framework/shell/tutorial_pages.h"
#include "ui/framework/widgets/drag_drop.h"

// Takes the player's drag in place of the screen below and hands it on to the real drag node and drop area.
class UI_Com_Tutorial_DragResponse : public platform::Component, public platform::PointerTaker {
public:
  // With a value other than 0 the drag node is only shown under the finger, with this value.
  void Init(const std::string& kDragNodePath, const std::string& kDropAreaPath, const std::string& kFormAreaPath,
            const std::string& kToAreaPath, int iParam1);
  void ReUse();  // the paths stay
  bool IsFindNode() const;
  bool Result() const { return m_bResult; }

  void frame() override;
  unsigned kinds() const override;
  void pointer(platform::PointerEvent::Kind, platform::PointerEvent&) override;
  BOOST_DESCRIBE_CLASS(UI_Com_Tutorial_DragResponse, (platform::Component), (), (), ())

private:
  void _findNodes();
  void _onBeginDrag(platform::PointerEvent& kEvent);
  void _onDrag(platform::PointerEvent& kEvent);
  void _onEndDrag(platform::PointerEvent& kEvent);
  void _onDrop(platform::PointerEvent& kEvent);

  std::string m_kDragNodePath, m_kDropAreaPath, m_kFormAreaPath, m_kToAreaPath;
  int m_iParam1 = 0;
  platform::Ref<UI_Com_DragNodeBase> m_kDragingNode;
  platform::Ref<UI_Com_DropAreaBase> m_kDropArea;
  platform::Ref<platform::WidgetRect> m_kFormArea, m_kToArea;
  bool m_bResult = false;
  double m_fLastFindNodeTime = 0;
};

class UI_Page_Tutorial_Drag : public UI_Page_Tutorial_Base {
public:
  void ReUse();
  void InitDragResponse(const std::string& kDragNodeComPath, const std::string& kDropAreaComPath,
                        const std::string& kFormAreaPath, const std::string& kDropAreaPath, int iParam1);
  void SetData(const std::string& kFormNodePath, const std::string& kToNodePath);
  bool IsFindNode() const { return m_kFormNode && m_kToNode; }
  void Hide() override;
  void frame() override;

  platform::Ref<platform::WidgetRect> m_kFinger, m_kEffectForm, m_kEffectTo;
  platform::Ref<UI_Com_Tutorial_DragResponse> m_kDragResponse;
  BOOST_DESCRIBE_CLASS(UI_Page_Tutorial_Drag, (UI_Page_Tutorial_Base),
                       (m_kFinger, m_kEffectForm, m_kEffectTo, m_kDragResponse), (), ())

private:
  void _findNodes();
  std::string m_kFormNodePath, m_kToNodePath;
  platform::Ref<platform::SceneObject> m_kFormNode, m_kToNode;
  double m_fLastFindNodeTime = 0;
};
