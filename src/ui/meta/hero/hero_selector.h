// The ring of all heroes of the game, from which the player picks the one who leads. Those who are not theirs yet stand
// in it as silhouettes. It holds its cells only while it shows.
#pragma once

#include "platform/widgets/controls.h"
#include "ui/framework/pooled_cells.h"
#include "ui/framework/widgets/emblem.h"
#include "ui/framework/widgets/ring_picker.h"

class UI_Com_Hero_HeroSelector;

// Comes from the pool as "UI_Com_Hero_HeroSelectorEntry".
class UI_Com_Hero_HeroSelectorEntry : public UI_Base {
public:
  void SetData(UI_Com_Hero_HeroSelector& kUISys, int iHeroTypeID);
  void OnBtn_SelectHero();

  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::PushButton> m_kBtn_SelectHero;
  BOOST_DESCRIBE_CLASS(UI_Com_Hero_HeroSelectorEntry, (UI_Base), (m_kEmblem, m_kBtn_SelectHero, OnBtn_SelectHero), (),
                       ())

private:
  platform::Ref<UI_Com_Hero_HeroSelector> m_kUISys;
  int m_iHeroTypeID = 0;
};

class UI_Com_Hero_HeroSelector : public UI_Base {
public:
  void Show();
  void Hide() { m_kRing->Shut(); }
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  void created() override;

  platform::Ref<UI_RingPicker> m_kRing;
  BOOST_DESCRIBE_CLASS(UI_Com_Hero_HeroSelector, (UI_Base), (m_kRing), (), ())

private:
  UI_PooledCells<UI_Com_Hero_HeroSelectorEntry> m_kCom_HeroEntry;
};
