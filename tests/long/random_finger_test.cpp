// Ten minutes of the random finger for each seed, from a new, a middle and a late game; and a few times with a game
// server. Each play is a process of its own, so it leaves in a file what it has reached; "AfterAll" reads them.
#include "core/shared/ui_type.h"
#include "harness/folders.h"
#include "harness/random_play.h"

#include <gtest/gtest.h>
#include <fstream>

namespace {

std::vector<RandomPlay> allPlays() {
  constexpr int seeds = 30, rounds = 4;
  constexpr float secondsEach = 150;
  std::vector<RandomPlay> plays;
  for (const Progress from : {Progress::New, Progress::Middle, Progress::Late})
    for (uint64_t seed = 1; seed <= seeds + 1; ++seed)
      plays.push_back({from, seed, rounds, secondsEach, /*withServer=*/seed > seeds});
  return plays;
}

std::filesystem::path fileOf(const RandomPlay& play) {
  return buildFolder() / "reached" / testing::PrintToString(play);
}

class WholeGame : public testing::TestWithParam<RandomPlay> {};

TEST_P(WholeGame, BearsTheRandomFinger) {
  std::filesystem::create_directories(fileOf(GetParam()).parent_path());
  std::ofstream file(fileOf(GetParam()));
  const Reached reached = playAtRandom(GetParam());
  std::printf("Reached: %s\n", testing::PrintToString(std::vector(reached.begin(), reached.end())).c_str());
  for (const std::string& name : reached) file << name << '\n';
}

INSTANTIATE_TEST_SUITE_P(Seeds, WholeGame, testing::ValuesIn(allPlays()), testing::PrintToStringParamName());

// ---- All plays together

std::vector<std::string> allThatAPlayerReaches() {
  const std::set<UIType> outOfReach = {
    UI_SYSTEM_CONSOLE,     UI_SYSTEM_UNITMONITOR, UI_SYSTEM_GAMESTATUS, UI_SYSTEM_MFO_DEBUG,  // of developers
    UI_SYSTEM_RANK,        UI_SYSTEM_CHAT,                                                    // never opened
    UI_SYSTEM_NETSTATE,                                                                       // when the server fails
    UI_SYSTEM_SCENELOADER,  // not among the manager's screens
  };
  std::vector<std::string> names = {"MT_STORY",          "MT_REBEL", "MT_DUNGEON", "MT_CHALLENGE_ENDLESS",
                                    "MT_CHALLENGE_PUSH", "FR_WIN",   "FR_FAILURE"};
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<UIType>>([&](auto screen) {
    if (!outOfReach.contains(screen.value)) names.push_back(screen.name);
  });
  return names;
}

class SomePlay : public testing::TestWithParam<std::string> {};

TEST_P(SomePlay, HasReached) {
  std::map<Progress, int> plays;
  for (const RandomPlay& play : allPlays()) {
    std::ifstream file(fileOf(play));
    ASSERT_TRUE(file) << testing::PrintToString(play) << " has not been played";
    for (std::string name; file >> name;)
      if (name == GetParam()) ++plays[play.from];
  }
  std::printf("%s: %s\n", GetParam().c_str(), testing::PrintToString(plays).c_str());
  EXPECT_FALSE(plays.empty());
}

INSTANTIATE_TEST_SUITE_P(AfterAll, SomePlay, testing::ValuesIn(allThatAPlayerReaches()),
                         [](const auto& name) { return name.param; });

}  // namespace
