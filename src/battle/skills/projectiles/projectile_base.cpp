#include "battle/skills/projectiles/projectile_base.h"

// PENDING(skills)
void LC_Projectile_Base::Init() {}
void LC_Projectile_Base::ReUse() {}
void LC_Projectile_Base::UpdateLogic(float) {}
