// The ids of all states of all machines. Authored files and skill tables hold them by name.
#pragma once

#include <boost/describe.hpp>

class LC_StateDefine {
public:
  enum StateType : int {
    ST_NONE = 1,  // as a request: the machine's default state
    ST_ACTOR_IDLE,
    ST_ACTOR_WALK,
    ST_ACTOR_RUN,
    ST_ACTOR_DEAD,
    ST_ACTOR_PUNCHDOWN,
    ST_ACTOR_PUNCHBACK,
    ST_ACTOR_BORN,
    ST_ACTOR_CANTFLY,
    ST_CHEST_BORN = 200,
    ST_CHEST_IDLE,
    ST_CHEST_OPEN,
    ST_CHEST_CLOSE,
    ST_SKILL_1 = 10000,
    ST_SKILL_2,
    ST_SKILL_3,
    ST_SKILL_4,
    ST_SKILL_5,
    ST_SKILL_MANUL_1 = 10100,
    ST_SKILL_MANUL_2,
    ST_SKILL_MANUL_3,
    ST_GAME_LAUNCH = 20000,
    ST_GAME_LOGIN,
    ST_GAME_PLAY
  };
  BOOST_DESCRIBE_NESTED_ENUM(StateType, ST_NONE, ST_ACTOR_IDLE, ST_ACTOR_WALK, ST_ACTOR_RUN, ST_ACTOR_DEAD,
                             ST_ACTOR_PUNCHDOWN, ST_ACTOR_PUNCHBACK, ST_ACTOR_BORN, ST_ACTOR_CANTFLY, ST_CHEST_BORN,
                             ST_CHEST_IDLE, ST_CHEST_OPEN, ST_CHEST_CLOSE, ST_SKILL_1, ST_SKILL_2, ST_SKILL_3,
                             ST_SKILL_4, ST_SKILL_5, ST_SKILL_MANUL_1, ST_SKILL_MANUL_2, ST_SKILL_MANUL_3,
                             ST_GAME_LAUNCH, ST_GAME_LOGIN, ST_GAME_PLAY)
};

namespace LC_Helper {

constexpr bool IsSkillState(LC_StateDefine::StateType eStateType) {  // without the manually ordered ones
  return eStateType >= LC_StateDefine::ST_SKILL_1 && eStateType <= LC_StateDefine::ST_SKILL_5;
}

// In these states a unit does not follow its order and is left out of move orders.
constexpr bool CheckUnitStateHold(LC_StateDefine::StateType eStateType) {
  return (eStateType >= LC_StateDefine::ST_ACTOR_DEAD && eStateType <= LC_StateDefine::ST_ACTOR_BORN) ||
         eStateType == LC_StateDefine::ST_SKILL_MANUL_1;
}

}  // namespace LC_Helper
