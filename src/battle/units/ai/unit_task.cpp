#include "battle/units/ai/unit_task.h"

#include "battle/units/actor/actor.h"
#include "core/debug/debug.h"
#include "platform/ground/description/class_registration.h"

using platform::TaskResult;

PLATFORM_CLASS(AI_UnitTask)

void AI_UnitTask::setUp() {
  m_kUnitComponent = owner().find<LC_Actor_Unit>();
  if (!m_kUnitComponent) return GS_Debug::LogError("AI Need Unit Component");
  _setUp(*m_kUnitComponent);
}

TaskResult AI_UnitTask::tick() {
  return m_kUnitComponent && _succeeds(*m_kUnitComponent) ? TaskResult::Success : TaskResult::Failure;
}
