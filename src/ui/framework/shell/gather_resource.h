// Small icons that fly from where the player gained something to the counter that shows it, and return to the pool when
// they arrive. All points are screen points.
//
// Who sends them calls SendGatheredContent or SendMagicForce; the rest is one icon's business.
#pragma once

#include "core/shared/contents.h"
#include "platform/motion/motion.h"
#include "platform/widgets/visuals.h"
#include "platform/widgets/widget_rect.h"
#include "ui/framework/ui_base.h"

// One after the other, each from a random place around the start; at most ten of a content. False: the pool gave none.
bool SendGatheredContent(const ContentVector& kContent, platform::Vec3 kStartPosition, platform::Vec3 kEndPosition);
bool SendMagicForce(int iCount, platform::Vec3 kStartPosition, platform::Vec3 kEndPosition, float fDelay);

class UI_Com_GatherResource : public UI_Base {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // UI_SHOW: off it flies

  platform::Ref<platform::WidgetRect> m_kUINode;
  BOOST_DESCRIBE_CLASS(UI_Com_GatherResource, (UI_Base), (m_kUINode), (), ())

protected:
  struct Flight {
    float m_fSeconds, m_fLift, m_fGrowSeconds;
    platform::Ease m_eGrowEase;
  };
  virtual Flight _flight() const = 0;
  virtual platform::Vec3 _pointAt(float t, platform::Vec3 kFrom, platform::Vec3 kTo) const = 0;
  virtual void _arrive() { _returnToPool(); }
  void _setWay(platform::Vec3 kStartPosition, platform::Vec3 kEndPosition);
  void _returnToPool();

private:
  platform::Vec3 m_kPosition_Start, m_kPosition_End;
};

// Cash or an item. Winds its way to the counter.
class UI_Com_GatherResource_Common : public UI_Com_GatherResource {
public:
  void SetData(const ContentVector& kContent, platform::Vec3 kStartPosition, platform::Vec3 kEndPosition);

  platform::Ref<platform::Picture> m_kImage_ResourceIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_GatherResource_Common, (UI_Com_GatherResource), (m_kImage_ResourceIcon), (), ())
protected:
  Flight _flight() const override;
  platform::Vec3 _pointAt(float t, platform::Vec3 kFrom, platform::Vec3 kTo) const override;
  void _arrive() override;
};

class UI_Com_GatherResource_MagicForce : public UI_Com_GatherResource {
public:
  void SetData(platform::Vec3 kStartPosition, platform::Vec3 kEndPosition) { _setWay(kStartPosition, kEndPosition); }
  BOOST_DESCRIBE_CLASS(UI_Com_GatherResource_MagicForce, (UI_Com_GatherResource), (), (), ())
protected:
  Flight _flight() const override;
  platform::Vec3 _pointAt(float t, platform::Vec3 kFrom, platform::Vec3 kTo) const override;
  void _arrive() override;
};

class UI_Com_GatherResource_UnitCorpse : public UI_Com_GatherResource {
public:
  void SetData(const ContentVector& kContent, platform::Vec3 kStartPosition, platform::Vec3 kEndPosition);

  platform::Ref<platform::Picture> m_kImage_UnitIcon;
  BOOST_DESCRIBE_CLASS(UI_Com_GatherResource_UnitCorpse, (UI_Com_GatherResource), (m_kImage_UnitIcon), (), ())
protected:
  Flight _flight() const override;
  platform::Vec3 _pointAt(float t, platform::Vec3 kFrom, platform::Vec3 kTo) const override;
};
