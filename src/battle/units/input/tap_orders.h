// What a tap on the field tells one selected unit.
#pragma once

#include "platform/ground/basics/mathematics.h"

class LC_Actor_Unit;

void OrderAttack(LC_Actor_Unit& kUnit, const LC_Actor_Unit& kTarget);
void OrderMove(LC_Actor_Unit& kUnit, platform::Vec3 kPoint);
