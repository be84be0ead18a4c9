// What a battle asks of its leader: on the day of each conquest, three players fight for the land with the same troop.
// Each campaign is a process of its own, so it leaves in a file how they have fared; "AfterAll" reads them.
#include "harness/folders.h"
#include "long/campaign.h"

#include <cstdio>
#include <fstream>

using Manner = Commander::Manner;

namespace {

// Sets both the seeds that are played and the files that RecordOf expects.
constexpr int CAMPAIGNS = 3;
// Indexed by the number of a Manner, so the order has to be that of the enum.
constexpr const char* NAMES[] = {"Lazy", "Plain", "Careful"};

std::filesystem::path FileOf(int iSeed) { return buildFolder() / "leaders" / std::to_string(iSeed); }

struct Leaders : testing::TestWithParam<int> {};

}  // namespace

// The campaign is played to its end before any replay, since going back to a saved game takes the
// player away from the day he has reached.
TEST_P(Leaders, FightForEachLand) {
  Campaign kCampaign(GetParam());
  std::vector<Conquest> kConquests;
  for (int iLand : Fight::lands()) {
    kConquests.push_back(kCampaign.conquer(iLand));
    ASSERT_TRUE(kConquests.back().outcome.won) << Campaign::nameOf(iLand);
  }

  std::filesystem::create_directories(FileOf(GetParam()).parent_path());
  std::ofstream kFile(FileOf(GetParam()));
  std::string kTable = "| Land | Lazy | Plain | Careful |\n|---|---|---|---|\n";
  for (const Conquest& kConquest : kConquests) {
    kTable += "| " + Campaign::nameOf(kConquest.land);
    for (const Manner eManner : {Manner::Lazy, Manner::Plain, Manner::Careful}) {
      // Reloaded for each manner, or the second leader would start with what the first has left
      // him.
      kCampaign.goBackTo(kConquest.savedGame);
      const Outcome kOutcome = kCampaign.play(Fight::story(kConquest.land), eManner);
      // Whole percents, rounded down: 3 lost of 14 are 21.
      const int iLostPercent = 100 * kOutcome.lost / kOutcome.units;
      // RecordOf reads these four numbers back in the same order, with won as 0 or 1. A victory in
      // land 100006 under manner 1 that cost 21 percent becomes "100006 1 1 21".
      kFile << kConquest.land << ' ' << static_cast<int>(eManner) << ' ' << kOutcome.won << ' ' << iLostPercent << '\n';
      char kCell[80];
      std::snprintf(kCell, sizeof kCell, " | %s, %d %%, %.1f min, %d stars", kOutcome.won ? "won" : "LOST",
                    iLostPercent, kOutcome.minutes, kOutcome.stars);
      kTable += kCell;
    }
    kTable += " |\n";
  }
  std::printf("%s", kTable.c_str());
}
INSTANTIATE_TEST_SUITE_P(Seed, Leaders, testing::Range(1, CAMPAIGNS + 1), testing::PrintToStringParamName());

// ---- All campaigns together

namespace {

// Sums over battles. Without any battle both percentages are 0, as the divisor is at least 1.
// lostPercent is the mean of percentages that were already rounded down, so a big troop weighs no
// more than a small one.
struct Record {
  int battles = 0, won = 0, lostPercents = 0;
  int wonPercent() const { return 100 * won / std::max(battles, 1); }
  int lostPercent() const { return lostPercents / std::max(battles, 1); }
};

Record RecordOf(Manner eManner, int iFirstLand, int iLastLand) {
  Record kRecord;
  for (int iSeed = 1; iSeed <= CAMPAIGNS; ++iSeed) {
    std::ifstream kFile(FileOf(iSeed));
    EXPECT_TRUE(kFile) << "campaign " << iSeed << " has not been played";
    // Ends when four more numbers can't be read: at the end of the file, or at once if it could
    // not be opened.
    for (int iLand, iManner, iWon, iLostPercent; kFile >> iLand >> iManner >> iWon >> iLostPercent;) {
      if (iManner != static_cast<int>(eManner) || iLand < iFirstLand || iLand > iLastLand) continue;
      ++kRecord.battles;
      kRecord.won += iWon;
      kRecord.lostPercents += iLostPercent;
    }
  }
  std::printf("lands %d to %d: won %d of %d, lost %d %% of the troop\n", iFirstLand, iLastLand, kRecord.won,
              kRecord.battles, kRecord.lostPercent());
  return kRecord;
}

// The records are read when the fixture is built, so the campaigns must have written their files
// by then. Lands 100004 and 100005 count in neither group.
struct Leader : testing::TestWithParam<Manner> {
  const Record m_kFirstLands = RecordOf(GetParam(), 100001, 100003),
               m_kLateLands = RecordOf(GetParam(), 100006, 100012);
};

}  // namespace

TEST_P(Leader, FaresAsHeCares) {
  EXPECT_EQ(m_kFirstLands.wonPercent(), 100);
  switch (GetParam()) {
    case Manner::Lazy: EXPECT_LT(m_kLateLands.wonPercent(), 60); break;
    case Manner::Plain:
      // The percentage is rounded down before it is compared: 18 won of 21 give 85 and fail, 19
      // give 90 and pass.
      EXPECT_GT(m_kLateLands.wonPercent(), 85);
      EXPECT_GT(m_kLateLands.lostPercent(), 10);
      EXPECT_LT(m_kLateLands.lostPercent(), 33);
      break;
    case Manner::Careful:
      // Whole numbers again: if the plain leader loses 20 percent, the limit is 40 / 3 = 13, and
      // the careful one may lose 12 at the most.
      EXPECT_LT(m_kLateLands.lostPercent(), RecordOf(Manner::Plain, 100006, 100012).lostPercent() * 2 / 3);
      break;
  }
}
INSTANTIATE_TEST_SUITE_P(AfterAll, Leader, testing::Values(Manner::Lazy, Manner::Plain, Manner::Careful),
                         [](const auto& kLeader) { return std::string(NAMES[static_cast<int>(kLeader.param)]); });
