#include "ui/framework/widgets/long_press_func.h"

#include "core/pools/prefab_pool_manager.h"
#include "core/shared/time_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/input.h"
#include "platform/ground/system/run.h"
#include "platform/widgets/pointer.h"
#include "ui/framework/ui_helper.h"

#include <utility>

using namespace platform;

PLATFORM_CLASS(UI_Com_LongPressFunc)

UI_Com_LongPressFunc* UI_Helper::ShowLongPressTip(Vec2 kAnchorPos) {
  UT_PrefabPoolManager* kPools = UT_PrefabPoolManager::Instance();
  auto* kRing = kPools->AllocComponent<UI_Com_LongPressFunc>(PT_UI, "UI_Com_LongPressFunc");
  if (kRing) kRing->SetPosition(kAnchorPos);
  return kRing;
}

void UI_Com_LongPressFunc::Init(float fValidePressTime, std::function<void(bool)> kCallBack, SpriteRef kFuncIcon) {
  m_fValidePressTime = fValidePressTime;
  m_kDelegate_CallBack = std::move(kCallBack);
  m_fStartPressTime = UT_TimeManager::ProcessTime();
  m_kImage_FuncIcon->sprite = std::move(kFuncIcon);
  m_kFill_ProcessBar->fill = 0;
}

void UI_Com_LongPressFunc::SetPosition(Vec2 kPos) { m_kUINode->place = {kPos.x, kPos.y, m_kUINode->place.z}; }

void UI_Com_LongPressFunc::frame() {
  const float fPassed = UT_TimeManager::ProcessTime() - m_fStartPressTime;
  const bool bHeld = single<Input>().held(Button::Left) && !pointerDrags();
  if (bHeld) m_kFill_ProcessBar->fill = fPassed >= m_fValidePressTime ? 1 : fPassed / m_fValidePressTime;
  if (bHeld && fPassed < m_fValidePressTime) return;
  if (const auto kCallBack = std::exchange(m_kDelegate_CallBack, nullptr)) kCallBack(bHeld);
  UT_PrefabPoolManager::Instance()->Dealloc(PT_UI, &object());
}
