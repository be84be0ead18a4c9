// The small widgets of the unit pack that show one number of a unit each. A row remembers the value that it shows, and
// when it is given another one with animation it tells the difference for three seconds before it shows the new one.
#pragma once

#include "platform/widgets/label.h"
#include "ui/framework/widgets/drag_drop.h"

// "50/60" beside the attribute's icon; locked without a ceiling.
class UI_Com_UnitPack_UnitAttribute_ChartEntry : public UI_Base {
public:
  void SetData(int iAttributeType, int iAttributeValue, int iAttributeValueCeil, bool bPlayAnim);

  platform::Ref<platform::Picture> m_kImage_AttributeIcon;
  platform::Ref<platform::Label> m_kLabel_AttributeValue, m_kLabel_AttributeState;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_UnitAttribute_ChartEntry, (UI_Base),
                       (m_kImage_AttributeIcon, m_kLabel_AttributeValue, m_kLabel_AttributeState), (), ())

private:
  void _tween_callback_ShowFixValue();
  int m_iAttributeValueCeil = 0, m_iLastAttributeValue = 0;
};

// The icon at one corner of the chart.
class UI_Com_UnitPack_UnitAttribute_GraphEntry : public platform::Component {
public:
  void SetData(int iAttributeType, int iAttributeValueCeil);

  platform::Ref<platform::Picture> m_kImage_AttributeIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_UnitAttribute_GraphEntry, (platform::Component), (m_kImage_AttributeIcon), (),
                       ())
};

class UI_Com_UnitPack_UnitAttribute_Morale : public UI_Base {
public:
  void SetData(int iMoraleValue, bool bPlayAnim);  // the face changes when the difference has been told

  platform::Ref<platform::Picture> m_kImage_Emotion;
  platform::Ref<platform::Label> m_kText_Morale, m_kText_MoraleState;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_UnitAttribute_Morale, (UI_Base),
                       (m_kImage_Emotion, m_kText_Morale, m_kText_MoraleState), (), ())

private:
  void _tween_callback_ShowFixValue();
  int m_iLastMoraleValue = 0;
};

// Units wear nothing: the slot only ends the drag of an item that is dropped on it. No screen has one.
class UI_Com_UnitPack_UnitEquip : public UI_Com_DropAreaBase {
public:
  void OnDrop(platform::PointerEvent&) override;

  platform::Ref<UI_Com_DragNodeBase> m_kDraggingNode;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_UnitEquip, (UI_Com_DropAreaBase), (m_kDraggingNode), (), ())
};

// A difference on a plate that unrolls first. No screen shows one.
class UI_Com_UnitPack_UnitPropertyChange : public UI_Base {
public:
  void SetData(int iChangeValue, bool bPlayAnim);

  platform::Ref<platform::SceneObject> m_kImage_Back;
  platform::Ref<platform::Label> m_kLabel_ChangeValue;
  BOOST_DESCRIBE_CLASS(UI_Com_UnitPack_UnitPropertyChange, (UI_Base), (m_kImage_Back, m_kLabel_ChangeValue), (), ())
};
