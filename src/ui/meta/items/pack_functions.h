// The two things that the pack does with an item: break it into its parts, or make a finer one of three. Each panel
// issues its command and presents the answer; being given another item does not end that presentation.
#pragma once

#include "platform/motion/emitter.h"
#include "ui/framework/results.h"
#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/custom_button.h"
#include "ui/framework/widgets/emblem.h"

// What both panels share: the item, the watch and the entrance and exit. It is abstract, as each
// panel has to name its own button.
class UI_Com_ItemPack_ItemFunc : public UI_Watching {
public:
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemPack_ItemFunc, (UI_Watching), (), (), ())

protected:
  // Used by PlayAnimation to move the button apart from the panel. It gives a reference, so the
  // button must be bound before the first animation.
  virtual UI_Com_CustomButton& _button() const = 0;

  // Stored by SetData before any lookup, and read again when the button is pressed, so the command
  // goes to the item set last.
  int m_iItemTypeID = 0;
};

// One cell of the result row. It stores no content; each SetData paints it anew.
class UI_Com_ItemPack_DecompositeEntry : public UI_Base {
public:
  void SetData(const ContentVector& kContent);  // it flies off to the player's stores. None: an empty cell

  // Several pictures that all take the same colour, by the kind of the content or grey when empty.
  std::vector<platform::Ref<platform::Picture>> m_kImages_BackGround;
  platform::Ref<platform::Picture> m_kImage_Icon;
  platform::Ref<platform::Label> m_kText_Count;
  platform::Ref<platform::Emitter> m_kNativeGfx_Active;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemPack_DecompositeEntry, (UI_Base),
                       (m_kImages_BackGround, m_kImage_Icon, m_kText_Count, m_kNativeGfx_Active), (), ())
};

// The order is SetData, a press, then the event with the parts. The event starts the timed result,
// and EndResult closes it.
class UI_Com_ItemPack_ItemFunc_Decomposite : public UI_Com_ItemPack_ItemFunc {
public:
  void SetData(int iItemTypeID);
  // Serves both as the timed end and as a way to break off early. Either way the cells are blank
  // and the emitter is stopped.
  void EndResult();
  void OnBtn_Decomposite();
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  platform::Ref<platform::Picture> m_kImage_MagicCircle, m_kImage_ItemIcon;
  platform::Ref<platform::Label> m_kText_ItemCount;
  // Their number limits how many parts can be shown and sent flying.
  std::vector<platform::Ref<UI_Com_ItemPack_DecompositeEntry>> m_kComs_DecompositeEntry;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Decomposite;
  platform::Ref<platform::Emitter> m_kNativeGfx_DecompositeItem;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemPack_ItemFunc_Decomposite, (UI_Com_ItemPack_ItemFunc),
                       (m_kImage_MagicCircle, m_kImage_ItemIcon, m_kText_ItemCount, m_kComs_DecompositeEntry,
                        m_kBtn_Decomposite, m_kNativeGfx_DecompositeItem, OnBtn_Decomposite),
                       (), ())

protected:
  // Dereferences the bound button, so it must not be called before the binding.
  UI_Com_CustomButton& _button() const override { return *m_kBtn_Decomposite; }
  void _refreshUI() override;

private:
  void _showParts(const ContentList& kParts);
  // Holds the pending display of the parts and its end, so that both can be cancelled together.
  UI_TimedResult m_kResult;
};

// Stands for one copy of the item that evolving uses up. The panel lights as many as the player
// owns.
class UI_Com_ItemPack_EvolveCostEntry : public UI_Base {
public:
  void SetData(int iItemTypeID);
  // Changes only the colour of the icon; the cell itself stays switched on, unlike with
  // UI_Helper::SetActive.
  void SetActive(bool bActive);                                              // lit or dark
  float PlayAnimation(AnimationName eAnimationName, float fDelay) override;  // UI_SPECIAL_1: it is used up

  platform::Ref<platform::Picture> m_kImage_ItemIcon;
  platform::Ref<platform::Emitter> m_kNativeGfx_Consume;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemPack_EvolveCostEntry, (UI_Base), (m_kImage_ItemIcon, m_kNativeGfx_Consume), (), ())
};

// Shows what the item turns into and what that costs. A press only sends the command; the effects
// wait for the event that answers it.
class UI_Com_ItemPack_ItemFunc_Evolve : public UI_Com_ItemPack_ItemFunc {
public:
  // Does nothing visible for an item without a successor, so the panel should be shown only for
  // items that have one.
  void SetData(int iItemTypeID);
  void OnBtn_Evolve();
  void NotifyGameEvent(const LC_GameEvent& kEvent) override;

  platform::Ref<platform::Picture> m_kImage_EvolveItemMagicCircle;
  platform::Ref<UI_Emblem> m_kEmblem;  // of what it becomes
  platform::Ref<platform::Label> m_kText_EvolveItemCount;
  // Also sets the timing: each cell adds one step before the final effect.
  std::vector<platform::Ref<UI_Com_ItemPack_EvolveCostEntry>> m_kComs_EvolveCost;
  platform::Ref<UI_Com_CustomButton> m_kBtn_Evolve;
  platform::Ref<platform::Emitter> m_kNativeGfx_EvolveItem;
  BOOST_DESCRIBE_CLASS(UI_Com_ItemPack_ItemFunc_Evolve, (UI_Com_ItemPack_ItemFunc),
                       (m_kImage_EvolveItemMagicCircle, m_kEmblem, m_kText_EvolveItemCount, m_kComs_EvolveCost,
                        m_kBtn_Evolve, m_kNativeGfx_EvolveItem, OnBtn_Evolve),
                       (), ())

protected:
  UI_Com_CustomButton& _button() const override { return *m_kBtn_Evolve; }
  void _refreshUI() override;

private:
  // 0 when the item has no row. A value below 1 makes SetData stop before it paints or watches.
  int m_iEvolveItemTypeID = 0;
};
