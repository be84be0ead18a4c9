// The rows of the tables that the tests of units lean on.
#pragma once

#include "harness/battle_run.h"

#include <gmock/gmock.h>

using namespace LC_Helper;
using enum LC_StateDefine::StateType;
using platform::Vec3;

constexpr int MILITIA = 111001, SLINGER = 111002, NOVICE = 111003, BOLT_WRIGHT = 111203, BRUTE = 112001, GHOUL = 113102,
              GRAVE_PIPER = 113104, BLOOD_COUNT = 113205, HAWK = 114002, CAPTAIN = 111107, GOLEM = 116001,
              BARRACKS = 200001, COLOSSUS = 202001;
constexpr int BUFF_HASTE = 500101, BUFF_BARK = 500102, BUFF_HEALING = 500104, BUFF_BEAST = 500105, BUFF_STUN = 500202,
              BUFF_GROUNDED = 500204, BUFF_CHAOS = 500206, BUFF_POISON = 500207;
constexpr float ENDLESS = -1;
constexpr float AN_UPDATE = 0.36f;  // every unit in view has had one after this time
