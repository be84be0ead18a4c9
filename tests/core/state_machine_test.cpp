/*
 * Pins down the order and timing in which a state machine calls its states. Recording states sit
 * on the machine's own object and add a line of id, call, time and step to one shared text, which
 * the tests compare in full; there 2 is idle, 3 is walk and 5 is dead. States are added before
 * InitStateMachine, then StartMachine enters the first, and time moves only by the values the test
 * passes in.
 */
#include "core/states/state_machine.h"

#include "core/debug/debug.h"
#include "harness/test_run.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"

#include <gtest/gtest.h>

namespace {

using State = LC_StateDefine::StateType;
using Result = LC_State_Base::StateProcessResult;

// Writes down what it hears and answers as told.
class RecordingState : public LC_State_Base {
public:
  void StateStart(LC_StateMachine_Base& machine, double time, float step) override {
    note("start", time, step);
    if (m_eSuccessor != LC_StateDefine::ST_NONE) machine.SetNextState(m_eSuccessor);
  }
  Result StateProcess(LC_StateMachine_Base& machine, double time, float step, float) override {
    note("process", time, step);
    // Forcing comes before the answer: when the machine receives m_eAnswer, it has already left
    // this state.
    if (m_eForced != LC_StateDefine::ST_NONE) machine.FixCurrentState(m_eForced, time, true);
    return m_eAnswer;
  }
  void StateEnd(LC_StateMachine_Base& machine, double time, float step) override {
    note("end", time, step);
    if (m_eForcedAtEnd != LC_StateDefine::ST_NONE) machine.FixCurrentState(m_eForcedAtEnd, time, true);
  }

  Result m_eAnswer = PROCESS_CANFINISH;
  State m_eSuccessor = LC_StateDefine::ST_NONE, m_eForced = LC_StateDefine::ST_NONE,
        m_eForcedAtEnd = LC_StateDefine::ST_NONE;
  // Static, so that calls to different states land in one text in the order they came. It outlives
  // a test, so the fixture empties it.
  static inline std::string heard;
  BOOST_DESCRIBE_CLASS(RecordingState, (LC_State_Base), (), (), ())

private:
  void note(const char* what, float time, float step) {
    heard +=
      platform::toText(m_eStateType) + " " + what + " " + platform::toText(time) + " " + platform::toText(step) + "\n";
  }
};
PLATFORM_CLASS(RecordingState)

class StateMachine : public testing::Test {
protected:
  // The members below are built before this body runs, in the order they stand; machine must
  // precede idle and walk, whose initialisers use it through addState.
  StateMachine() {
    GS_Debug::EnableLog(true);
    RecordingState::heard.clear();
  }
  RecordingState& addState(State type) {
    RecordingState& state = machine.object().add<RecordingState>();
    state.m_eStateType = type;
    return state;
  }
  void expectHeard(const std::string& what) {
    EXPECT_EQ(RecordingState::heard, what);
    RecordingState::heard.clear();
  }

  TestRun run;
  LC_StateMachine_Base& machine = platform::makeObject("Machine").add<LC_StateMachine_Base>();
  RecordingState& idle = addState(LC_StateDefine::ST_ACTOR_IDLE);
  RecordingState& walk = addState(LC_StateDefine::ST_ACTOR_WALK);
};

// The second update lies 0.5 before the first: the state hears the time as given, 12, but with
// step 0, and its process time stays at 12.5.
TEST_F(StateMachine, CountsTimeFromItsStart) {
  machine.InitStateMachine();
  machine.StartMachine(LC_StateDefine::ST_ACTOR_IDLE, 0);
  machine.UpdateMachine(12.5f);
  machine.UpdateMachine(12);  // time never runs back
  expectHeard("2 start 0 0\n2 process 12.5 12.5\n2 process 12 0\n");
  EXPECT_EQ(machine.GetCurrentStateProcessTime(), 12.5f);
}

TEST_F(StateMachine, SwitchesWhenTheStateGivesWay) {
  machine.InitStateMachine();
  machine.StartMachine(LC_StateDefine::ST_ACTOR_IDLE, 0);
  machine.SetNextState(LC_StateDefine::ST_ACTOR_WALK);
  // The request waits through the update at 1. At 2 idle gives way and walk starts within the same
  // update, with step 0; its first process call comes at 3.
  idle.m_eAnswer = LC_State_Base::PROCESS_HOLD;
  machine.UpdateMachine(1);
  idle.m_eAnswer = LC_State_Base::PROCESS_CANFINISH;
  machine.UpdateMachine(2);
  machine.UpdateMachine(3);
  expectHeard("2 start 0 0\n2 process 1 1\n2 process 2 1\n2 end 2 1\n3 start 2 0\n3 process 3 1\n");
}

TEST_F(StateMachine, HearsARequestMadeAtTheStartOfAState) {
  machine.InitStateMachine();
  walk.m_eSuccessor = LC_StateDefine::ST_ACTOR_IDLE;
  machine.StartMachine(LC_StateDefine::ST_ACTOR_WALK, 0);
  machine.UpdateMachine(1);
  EXPECT_EQ(machine.CurrentStateType(), LC_StateDefine::ST_ACTOR_IDLE);
}

TEST_F(StateMachine, RestartsAStateOnlyByForce) {
  machine.InitStateMachine();
  machine.StartMachine(LC_StateDefine::ST_ACTOR_IDLE, 0);
  expectHeard("2 start 0 0\n");
  machine.SetNextState(LC_StateDefine::ST_ACTOR_IDLE);
  machine.FixCurrentState(LC_StateDefine::ST_ACTOR_IDLE, 0, false);
  expectHeard("");
  // Ends and restarts the same state. The end gets step 4, the time since the start at 0.
  machine.FixCurrentState(LC_StateDefine::ST_ACTOR_IDLE, 4, true);
  expectHeard("2 end 4 4\n2 start 4 0\n");
}

TEST_F(StateMachine, TriesAFailedSwitchAgainAtEachUpdate) {
  machine.InitStateMachine();
  machine.StartMachine(LC_StateDefine::ST_ACTOR_IDLE, 0);
  // No state of this type was added. The request stays pending, so three updates log three lines;
  // CurrentState is then null though CurrentStateType still names idle. A later request replaces
  // the failed one.
  machine.SetNextState(LC_StateDefine::ST_ACTOR_DEAD);
  for (int i = 1; i <= 3; ++i) machine.UpdateMachine(static_cast<float>(i));
  EXPECT_EQ(run.logged("未找到状态元ST_ACTOR_DEAD，无法切换状态机"), 3);
  EXPECT_EQ(machine.CurrentState(), nullptr);
  EXPECT_EQ(machine.CurrentStateType(), LC_StateDefine::ST_ACTOR_IDLE);
  machine.SetNextState(LC_StateDefine::ST_ACTOR_WALK);
  machine.UpdateMachine(4);
  EXPECT_EQ(machine.CurrentState(), &walk);
}

// A unit that dies while its state is asked, or while it leaves its state, stays dead.
TEST_F(StateMachine, KeepsAStateThatWasForcedMeanwhile) {
  addState(LC_StateDefine::ST_ACTOR_DEAD);
  machine.InitStateMachine();
  machine.StartMachine(LC_StateDefine::ST_ACTOR_IDLE, 0);
  // This answer arrives after idle has forced dead, and must not be taken as the answer of dead.
  // The end is heard with step 0, because the update had already moved the clock to 1.
  idle.m_eAnswer = LC_State_Base::PROCESS_FINISH;
  idle.m_eForced = LC_StateDefine::ST_ACTOR_DEAD;
  machine.UpdateMachine(1);
  EXPECT_EQ(machine.CurrentStateType(), LC_StateDefine::ST_ACTOR_DEAD);

  walk.m_eForcedAtEnd = LC_StateDefine::ST_ACTOR_DEAD;
  machine.FixCurrentState(LC_StateDefine::ST_ACTOR_WALK, 2, false);
  // At 3 walk gives way to idle but forces dead from its own StateEnd: it is ended only once, and
  // idle does not start.
  machine.SetNextState(LC_StateDefine::ST_ACTOR_IDLE);
  expectHeard("2 start 0 0\n2 process 1 1\n2 end 1 0\n5 start 1 0\n5 end 2 1\n3 start 2 0\n");
  machine.UpdateMachine(3);
  expectHeard("3 process 3 1\n3 end 3 1\n5 start 3 0\n");
}

TEST_F(StateMachine, KeepsTheFirstOfTwoStatesWithOneId) {
  addState(LC_StateDefine::ST_ACTOR_WALK);
  machine.InitStateMachine();
  EXPECT_EQ(machine.FindState(LC_StateDefine::ST_ACTOR_WALK), &walk);
  EXPECT_EQ(run.logged("Duplicate State in StateMachine 3"), 1);
}

// The two questions are independent: ST_SKILL_MANUL_1 holds a unit without counting as a skill
// state.
TEST(UnitStates, ToldApart) {
  EXPECT_TRUE(LC_Helper::IsSkillState(LC_StateDefine::ST_SKILL_5));
  EXPECT_FALSE(LC_Helper::IsSkillState(LC_StateDefine::ST_SKILL_MANUL_1));
  EXPECT_TRUE(LC_Helper::CheckUnitStateHold(LC_StateDefine::ST_SKILL_MANUL_1));
  EXPECT_FALSE(LC_Helper::CheckUnitStateHold(LC_StateDefine::ST_SKILL_MANUL_2));
  EXPECT_FALSE(LC_Helper::CheckUnitStateHold(LC_StateDefine::ST_ACTOR_CANTFLY));
}

}  // namespace
