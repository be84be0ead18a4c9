// What an owned land produces, on its panel: a badge that fills with the hours and is tapped to collect, and a ring to
// choose another product from. The ring lies on a screen canvas of its own.
#pragma once

#include "core/shared/contents.h"
#include "ui/framework/watch.h"
#include "ui/meta/worldarea/area_panel.h"

#include <functional>

class UI_RingPicker;

class UI_Com_WorldArea_AutoProduct_ContentSelector_Entry : public UI_Base {
public:
  using OnSelectEntry = std::function<void(int iContentIndex)>;
  void SetData(const ContentVector& kContent, int iContentIndex, float fProductCountPerDay, OnSelectEntry kDeleage);
  void OnBtn_SelectEntry();

  platform::Ref<platform::Picture> m_kImage_ContentIcon, m_kImage_ContentBackGround;
  platform::Ref<platform::Label> m_kProductCountPerDay;

  BOOST_DESCRIBE_CLASS(UI_Com_WorldArea_AutoProduct_ContentSelector_Entry, (UI_Base),
                       (m_kImage_ContentIcon, m_kImage_ContentBackGround, m_kProductCountPerDay, OnBtn_SelectEntry), (),
                       ())

private:
  int m_iContentIndex = 0;
  OnSelectEntry m_kDelegate_SelectEntry;
};

class UI_Com_WorldArea_AutoProduct_ContentSelector : public UI_Base {
public:
  void Init(int iWorldAreaID, const ContentList& kContentList);  // shuts the ring
  void OnBtn_Mask();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  std::vector<platform::Ref<UI_Com_WorldArea_AutoProduct_ContentSelector_Entry>> m_kCanSelectEntries;
  platform::Ref<UI_RingPicker> m_kRing;

  BOOST_DESCRIBE_CLASS(UI_Com_WorldArea_AutoProduct_ContentSelector, (UI_Base),
                       (m_kCanSelectEntries, m_kRing, OnBtn_Mask), (), ())

private:
  void _select(int iContentIndex);

  int m_iWorldAreaID = 0;
};

class UI_Com_WorldArea_AutoProduct : public UI_Com_WorldAreaBase {
public:
  void SetData(int iWorldAreaID) override;
  void UpdateWorldAreaStateType(LC_WorldArea::StateType eStateType, bool /*bPlayAnim*/) {
    m_eWorldAreaStateType = eStateType;
  }
  platform::Vec3 GetAutoProductIconPos() const { return object().worldPosition(); }
  bool HasProducts() const;  // for who collects from all lands at once: that leaves out those that have risen
  void PlayGatherResourceEffect(const ContentVector& kContent, platform::Vec3 kPosition);  // at a screen point
  void OnBtn_AutoProduct();
  void OnBtn_SelectContent();
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;

  platform::Ref<platform::SceneObject> m_kUINode_Root;  // shown while the land is owned
  platform::Ref<platform::WidgetRect> m_kUINode3D;      // the badge
  platform::Ref<platform::WidgetRect> m_kUINode2D;      // carries the ring, anchored at the screen's lower left
  std::vector<platform::Ref<platform::Picture>> m_kImages_AutoProductBackGround;
  platform::Ref<platform::Picture> m_kImage_AutoProductIcon, m_kImage_AutoProductCDFill;
  platform::Ref<platform::Label> m_kText_Count;
  platform::Ref<UI_Com_WorldArea_AutoProduct_ContentSelector> m_kCom_ContentSelector;
  platform::Ref<platform::WidgetRect> m_kRectTransform_SelectorCenter;
  platform::Ref<platform::Emitter> m_kNativeGfx_Sleep;

  BOOST_DESCRIBE_CLASS(UI_Com_WorldArea_AutoProduct, (UI_Com_WorldAreaBase),
                       (m_kUINode_Root, m_kUINode3D, m_kUINode2D, m_kImages_AutoProductBackGround,
                        m_kImage_AutoProductIcon, m_kImage_AutoProductCDFill, m_kText_Count, m_kCom_ContentSelector,
                        m_kRectTransform_SelectorCenter, m_kNativeGfx_Sleep, OnBtn_AutoProduct, OnBtn_SelectContent),
                       (), ())

private:
  void _refreshUI();
  void _updateAutoProductState();

  LC_WorldArea::StateType m_eWorldAreaStateType = LC_WorldArea::ST_NONE;
  int m_iAutoProduct_TimeLimit = 0;      // hours
  ContentVector m_kAutoProduct_Content;  // none: nothing to produce
  UI_Watch m_kWatch;
};
