// The column of badges beside the main map: one for each pending notification that concerns a place of the world. A tap
// opens a badge's text and shows the place. The list follows the player's record and never changes it.
#pragma once

#include "platform/widgets/canvas.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layout.h"
#include "platform/widgets/widget_rect.h"
#include "playerdata/records/asset_notify.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/watch.h"

#include <memory>
#include <vector>

class UI_Com_Notify_Entry : public UI_Base {
public:
  void SetData(std::shared_ptr<const LC_Asset_Notify::DataEntry> kDataEntry);
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void frame() override;  // an open badge closes by itself
  void StayAway();        // minimised at once
  void OnBtn_SimpleNode();
  void OnBtn_DetailNode();

  platform::Ref<platform::FadeGroup> m_kCanvasGroup;
  platform::Ref<platform::WidgetRect> m_kRectTransform_UINode;      // the body, which moves and grows
  platform::Ref<platform::WidgetRect> m_kRectTransform_SimpleNode;  // closed: the icon
  platform::Ref<platform::WidgetRect> m_kRectTransform_DetailNode;  // open: icon and text
  platform::Vec2 m_kSimpleNodeYRange{32, 64};                       // the body's height as it pops in
  platform::Ref<platform::Picture> m_kImage_NotifyIcon_Simple, m_kImage_NotifyIcon_Detail;
  platform::Ref<platform::Picture> m_kImage_NotifyBg_Simple, m_kImage_NotifyBg_Detail;
  platform::Ref<platform::Label> m_kText_NotifyDescript;

  BOOST_DESCRIBE_CLASS(UI_Com_Notify_Entry, (UI_Base),
                       (m_kCanvasGroup, m_kRectTransform_UINode, m_kRectTransform_SimpleNode,
                        m_kRectTransform_DetailNode, m_kSimpleNodeYRange, m_kImage_NotifyIcon_Simple,
                        m_kImage_NotifyIcon_Detail, m_kImage_NotifyBg_Simple, m_kImage_NotifyBg_Detail,
                        m_kText_NotifyDescript, OnBtn_SimpleNode, OnBtn_DetailNode),
                       (), ())

private:
  void _endMotions();
  void _popIn();
  void _open();
  void _close();
  void _slideTo(float fX, float fDelay);
  void _showLook(bool bOpen);
  void _setHeight(float fHeight);

  std::shared_ptr<const LC_Asset_Notify::DataEntry> m_kDataEntry;
  double m_fStartShowDetailTime = 0;  // process time; 0 while closed
  float m_fRestX = 0;                 // of the body, once it has slid
};

class UI_Sys_Notify : public UI_Watching {
public:
  void OnShow() override;
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;

  platform::Ref<platform::Canvas> m_kCavnas;
  platform::Ref<platform::LineLayout> m_kLayout_NotifyList;
  int m_iMaxShowNotifyCount = 6;
  BOOST_DESCRIBE_CLASS(UI_Sys_Notify, (UI_Watching), (m_kCavnas, m_kLayout_NotifyList, m_iMaxShowNotifyCount), (), ())

private:
  void _refreshUI() override;
  void _addEntry(const std::shared_ptr<LC_Asset_Notify::DataEntry>& kDataEntry);
  UI_PooledCells<UI_Com_Notify_Entry> m_kComs_EntryList;
  bool m_bMinimized = false;
};
