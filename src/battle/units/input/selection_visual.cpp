#include "battle/units/actor/actor.h"
#include "battle/units/input/unit_selector.h"
#include "core/debug/debug.h"
#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"

// The marker under a selected unit. It stands on the unit's object and asks the selector ten times a second.
class RD_SelectionVisual : public platform::Component {
public:
  void created() override;
  void frame() override;

  std::string m_kSelectVisibleDataResName;  // in the logic pool
  float m_fScale = 1;
  BOOST_DESCRIBE_CLASS(RD_SelectionVisual, (platform::Component), (m_kSelectVisibleDataResName, m_fScale), (), ())

private:
  void _showMarker();
  void _removeMarker();

  platform::Ref<platform::SceneObject> m_kSelectVisibleData;
  bool m_bIsSelected = false;
  platform::Ref<LC_Actor_Unit> m_kUnitComponent;
  UT_Timer m_kTimer;
};
PLATFORM_CLASS(RD_SelectionVisual)

namespace {
constexpr float SECONDS_BETWEEN_LOOKS = 0.1f;  // so that the marker seems to answer the click
}

void RD_SelectionVisual::created() {
  m_kUnitComponent = object().find<LC_Actor_Unit>();
  if (!m_kUnitComponent) return GS_Debug::LogError("Can't Find Unit Component");
  m_kTimer.Init(SECONDS_BETWEEN_LOOKS);
}

void RD_SelectionVisual::frame() {
  if (!m_kTimer.IsExpire() || !m_kUnitComponent) return;
  const LC_UnitSelector* kSelector = m_kUnitComponent->CanSelect() ? LC_UnitSelector::Instance() : nullptr;
  const bool bSelected = kSelector && kSelector->IsSelectUnit(m_kUnitComponent->m_uiID);
  if (bSelected == m_bIsSelected) return;
  m_bIsSelected = bSelected;
  if (bSelected) _showMarker();
  else _removeMarker();
}

void RD_SelectionVisual::_showMarker() {
  m_kSelectVisibleData = UT_PrefabPoolManager::Instance()->Alloc(PT_LOGIC, m_kSelectVisibleDataResName, &object());
  if (m_kSelectVisibleData) m_kSelectVisibleData->setPose({{}, {}, {m_fScale, m_fScale, m_fScale}});
}

void RD_SelectionVisual::_removeMarker() {
  if (m_kSelectVisibleData) UT_PrefabPoolManager::Instance()->Dealloc(PT_LOGIC, m_kSelectVisibleData);
  m_kSelectVisibleData = nullptr;
}
