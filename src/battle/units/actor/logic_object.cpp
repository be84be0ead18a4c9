/*
 * Hands out an object's avatar and the visible data behind it, and registers the class with the
 * platform.
 */
#include "battle/units/actor/logic_object.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/models/avatar.h"

PLATFORM_CLASS(LC_LogicObjectBase)

RD_Avatar_Base* LC_LogicObjectBase::GetAvatar() const { return m_kAvatar; }

RD_VisibleBase* LC_LogicObjectBase::GetVisibleData() const { return m_kAvatar ? m_kAvatar->GetVisibleData() : nullptr; }
