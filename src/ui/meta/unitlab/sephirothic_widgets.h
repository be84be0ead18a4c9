// Widgets that draw the Sephirothic tree: its nodes, a ring that picks the metal of a node, and a line that is lit from
// its start for as long as the nodes on it are valid. A template says which nodes a line joins. A screen that hosts
// them calls Init on each node and each line, and then gives the nodes their indices; none does so far.
#pragma once

#include "platform/picture/line.h"
#include "platform/widgets/controls.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/ring_picker.h"

class UI_Com_SephirothicNode;

// One metal in the ring; it can be picked while the player has any of it.
class UI_Com_SephirothicNodeSelector_Entry : public UI_Watching {
public:
  using OnSelectEntry = std::function<void(int iNodeIndex)>;
  void SetData(int iNodeIndex, OnSelectEntry kDeleage);
  void OnBtn_SelectEntry();

  platform::Ref<platform::Picture> m_kImage_NodeSymbolIcon, m_kImage_BackGround;
  platform::Ref<platform::PushButton> m_kCom_Btn;
  BOOST_DESCRIBE_CLASS(UI_Com_SephirothicNodeSelector_Entry, (UI_Watching),
                       (m_kImage_NodeSymbolIcon, m_kImage_BackGround, m_kCom_Btn, OnBtn_SelectEntry), (), ())

private:
  void _refreshUI() override;
  int m_iNodeIndex = 0;
  OnSelectEntry m_kDelegate_SelectEntry;
};

class UI_Com_SephirothicNodeSelector : public UI_Base {
public:
  void Init(UI_Com_SephirothicNode& kUISys);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void OnBtn_Select();
  void OnBtn_Mask() { PlayAnimation(AnimationName::UI_HIDE, 0); }

  std::vector<platform::Ref<UI_Com_SephirothicNodeSelector_Entry>> m_kCanSelectEntries;  // for the nodes from 3 on
  platform::Ref<UI_RingPicker> m_kRing;
  BOOST_DESCRIBE_CLASS(UI_Com_SephirothicNodeSelector, (UI_Base),
                       (m_kCanSelectEntries, m_kRing, OnBtn_Select, OnBtn_Mask), (), ())

private:
  void _delegate_SelectEntry(int iNodeIndex);
  platform::Ref<UI_Com_SephirothicNode> m_kUISys;
};

// Whether it is valid is settled when it is given its index; it does not follow the player's cash.
class UI_Com_SephirothicNode : public UI_Base {
public:
  virtual void Init(bool bSymbolNode);                // a symbol node shows the bare sign of its metal
  void SetData(int iNodeIndex, bool bCheckResource);  // checked: valid only if the player has some of the metal
  void SetInteractable(bool bInteractable);
  int NodeIndex() const { return m_iNodeIndex; }  // 0: none
  virtual bool IsValidNode() const { return m_iNodeIndex >= 1 && m_bValidNode; }
  int GetNodeCashType() const;  // 0 unless it is valid

  platform::Ref<platform::Picture> m_kImage_BackGround, m_kImage_NodeSymbolIcon;
  platform::MayBeNone<UI_Com_SephirothicNodeSelector> m_kNode_Selector;
  BOOST_DESCRIBE_CLASS(UI_Com_SephirothicNode, (UI_Base),
                       (m_kImage_BackGround, m_kImage_NodeSymbolIcon, m_kNode_Selector), (), ())

private:
  int m_iNodeIndex = 0;
  bool m_bValidNode = false, m_bSymbolNode = false;
};

class UI_Com_SephirothicPath : public UI_Watching {
public:
  struct PartialLineConfig {
    platform::MayBeNone<UI_Com_SephirothicNode> m_kNode_Start, m_kNode_End;  // an absent one counts as valid
    std::vector<int> m_kVectorLineSegementList;                              // each from that point to the next
    void ReUse() { *this = {}; }
    BOOST_DESCRIBE_CLASS(PartialLineConfig, (), (m_kNode_Start, m_kNode_End, m_kVectorLineSegementList), (), ())
  };

  void Init();
  float PlayAnimation(AnimationName, float fDelay) override { return fDelay; }
  size_t LitPartCount() const { return m_iLitParts; }

  platform::Ref<platform::Line> m_kVectorLine;
  std::vector<PartialLineConfig> m_kPartialLineConfigList;
  platform::Ref<platform::SceneObject> m_kEffect;  // travels along what is lit; its parent stands on the first point
  platform::Color m_kLineColor_Light, m_kLineColor_Dark{0, 0, 0, 1};
  BOOST_DESCRIBE_CLASS(UI_Com_SephirothicPath, (UI_Watching),
                       (m_kVectorLine, m_kPartialLineConfigList, m_kEffect, m_kLineColor_Light, m_kLineColor_Dark), (),
                       ())

private:
  void _refreshUI() override;
  void _clearPartialLineColor(platform::Color kColor);
  void _setPartialLineColor(size_t iPartialIndex, platform::Color kColor);
  std::vector<platform::Vec3> _litWaypoints() const;
  void _sendEffect();

  size_t m_iLitParts = 0;
};
