// A unit's hit points as a row of slots, of which the last one filled shrinks. Slots and the disc that the figure
// stands on have the colour of the unit's side: green for the player's troop, yellow for other friends, red for foes.
// The slots show through walls, the disc does not. Whoever is badly hurt stands out of a crowd: his slots lie on a
// bright plate, above all other bars.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/scene_object.h"
#include "platform/picture/drawable.h"

#include <span>

class RD_UnitHPBar : public platform::Component {
public:
  void Init(LC_Helper::FactionType eFactionType, LC_Helper::UnitTagType eUnitTagType);
  float HPPercent() const { return m_fHPPercent; }  // 0 to 1
  void SetHPPercent(float fHPPercent);
  bool IsVisible() const { return m_kRootNode && m_kRootNode->on(); }
  void SetVisible(bool bVisible);

  platform::Ref<platform::SceneObject> m_kRootNode;
  std::vector<platform::MayBeNone<platform::Drawable>> m_kRenders_Slot;  // the first fills first
  platform::MayBeNone<platform::Card> m_kRender_Base;
  platform::MayBeNone<platform::SceneObject> m_kNode_BadlyHurt;  // holds the bright plate
  int m_iShowSlotCount = 5;
  BOOST_DESCRIBE_CLASS(RD_UnitHPBar, (platform::Component),
                       (m_kRootNode, m_kRenders_Slot, m_kRender_Base, m_kNode_BadlyHurt, m_iShowSlotCount), (), ())

private:
  std::span<const platform::MayBeNone<platform::Drawable>> _shownSlots() const;
  platform::MaterialRef _fillMaterial() const;

  float m_fHPPercent = 0;
  LC_Helper::FactionType m_eFactionType = LC_Helper::FT_NEUTRAL_LOCAL;
  LC_Helper::UnitTagType m_eUnitTagType = LC_Helper::UTT_UNIT_NONE;
};
