#include "presentation/models/hp_bar.h"

#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"

#include <algorithm>

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(RD_UnitHPBar)

namespace {
constexpr float BADLY_HURT = 0.4f;  // two slots of five
constexpr int AMONG_ALL_BARS = 0, ABOVE_ALL_BARS = 1;
}  // namespace

void RD_UnitHPBar::Init(FactionType eFactionType, UnitTagType eUnitTagType) {
  m_eFactionType = eFactionType;
  m_eUnitTagType = eUnitTagType;
  const MaterialRef kFill = _fillMaterial();
  for (Drawable* kSlot : _shownSlots()) {
    if (!kSlot) continue;
    kSlot->materials.assign(1, kFill);
    kSlot->object().switchTo(true);
  }
  if (m_kRender_Base) m_kRender_Base->color = kFill ? kFill->getColor("_Color") : Color{0, 0, 0, 0};
}

MaterialRef RD_UnitHPBar::_fillMaterial() const {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();
  if (!kWorld) return nullptr;
  switch (m_eFactionType) {
    case FT_ENEMY_LOCAL: return kWorld->m_kMat_HPBar_Red;
    case FT_FRIEND_LOCAL:
      return m_eUnitTagType == UTT_UNIT_TROOP ? kWorld->m_kMat_HPBar_Green : kWorld->m_kMat_HPBar_Yellow;
    case FT_NEUTRAL_LOCAL: return kWorld->m_kMat_HPBar_Yellow;
    default: return nullptr;
  }
}

void RD_UnitHPBar::SetHPPercent(float fHPPercent) {
  m_fHPPercent = fHPPercent;
  const auto kSlots = _shownSlots();
  const float fFilledSlots = fHPPercent * static_cast<float>(kSlots.size());
  const bool bBadlyHurt = fHPPercent <= BADLY_HURT;
  for (size_t i = 0; i < kSlots.size(); ++i) {
    if (!kSlots[i]) continue;
    const float fFill = clamp01(fFilledSlots - static_cast<float>(i));
    kSlots[i]->object().setScale({fFill, fFill, fFill});
    kSlots[i]->group = bBadlyHurt ? ABOVE_ALL_BARS : AMONG_ALL_BARS;
  }
  if (m_kNode_BadlyHurt) m_kNode_BadlyHurt->switchTo(bBadlyHurt);
}

void RD_UnitHPBar::SetVisible(bool bVisible) {
  if (m_kRootNode) m_kRootNode->switchTo(bVisible);
}

std::span<const MayBeNone<Drawable>> RD_UnitHPBar::_shownSlots() const {
  return std::span(m_kRenders_Slot).first(std::clamp(m_iShowSlotCount, 0, static_cast<int>(m_kRenders_Slot.size())));
}
