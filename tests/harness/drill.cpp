/*
 * Pairs each order with each situation, keeps the pairs that IsAsked() admits and plays them in
 * batches on one field, one soldier to a pair. A Trial places its soldier, gives him the earlier
 * order if there is one, waits for the moment of the situation, gives the order under test and
 * judges him against a time limit. Field::drill() runs the frames, steps the trials of a batch
 * side by side and gathers their results in one Report. The trials share one unit selector, so
 * Command::give() must leave it empty.
 */
#include "harness/drill.h"

#include "battle/skills/projectiles/projectile_manager.h"
#include "battle/skills/states/skill_base.h"
#include "battle/units/input/tap_orders.h"
#include "battle/units/input/unit_selector.h"
#include "battle/units/orders/unit_orders.h"
#include "core/helpers/math_helper.h"
#include "core/tables/game_data.h"
#include "harness/battle_run.h"
#include "platform/picture/camera.h"

#include <algorithm>
#include <optional>
#include <span>

using platform::Vec3;
using UT_Math::ComputeLineLengthXY;

namespace {

constexpr int BRUTE = 112001, HAWK = 114002, MILITIA = 111001, BARRACKS = 200002, COLOSSUS = 202001;
constexpr int STUN = 500202, SLEEP = 500203;
constexpr auto BLOW = LC_StateDefine::ST_SKILL_1, SKILL = LC_StateDefine::ST_SKILL_MANUL_1;
// The clocks of the trials advance by the same step with which drill() runs the field, so their
// seconds are those of the battle.
constexpr float FRAME = 1 / 15.0f;  // as on a slow machine

// ---- What he is told

enum class Task { Strike, Go, Hold, UseSkill };

struct Order {
  const char* kName;
  Task eTask;
  Vec3 kPlace;   // from where he stands at first
  // A Task::Strike must name one, since give() and isObeyed() dereference the foe for it.
  int iFoe = 0;  // who stands there
};

// These have names because situations point to them as earlier orders; ORDERS holds copies.
constexpr Order GO_FAR{"go to a far place", Task::Go, {14, 0, 0}};
constexpr Order HOLD{"hold a place", Task::Hold, {8, 0, 0}};
constexpr Order USE_SKILL{"use his skill", Task::UseSkill, {4, 0, 0}};
constexpr Order ORDERS[] = {{"strike a near foe", Task::Strike, {3, 0, 0}, BRUTE},
                            {"strike a far foe", Task::Strike, {9, 0, 0}, BRUTE},
                            {"strike a boss", Task::Strike, {6, 0, 0}, COLOSSUS},
                            {"strike a building", Task::Strike, {6, 0, 0}, BARRACKS},
                            {"strike a flyer", Task::Strike, {6, 0, 0}, HAWK},
                            {"go to a near place", Task::Go, {3, 0, 0}},
                            GO_FAR,
                            HOLD,
                            USE_SKILL};

// ---- One soldier on his spot

class Spot {
public:
  Spot(BattleRun& kRun, int iUnitTypeID, Vec3 kPlace)
    : m_kRun(kRun), m_kPlace(kPlace), m_kSoldier(kRun.spawnFriend(iUnitTypeID, kPlace)) {}

  LC_Actor_Unit& soldier() const { return m_kSoldier; }
  Vec3 at(Vec3 kOffset) const { return m_kPlace + kOffset; }

  // Foes stand there and strike nobody.
  LC_Actor_Unit& addFoe(int iUnitTypeID, Vec3 kOffset) {
    LC_Actor_Unit& kFoe = m_kRun.spawnEnemy(iUnitTypeID, at(kOffset));
    LC_Helper::SwitchUnitAI(kFoe, /*bOpen=*/false);
    return *m_kFoes.emplace_back(&kFoe);
  }
  void addFoeInReach(int iUnitTypeID) {
    // A soldier with a least distance cannot strike right in front of him, so the foe stands a
    // little beyond it: at 0.9 for a least distance of 0, at 2.3 for 2. It stands towards -z, off
    // the line along x where the ordered places are.
    const float fTooNear = m_kSoldier.GetSkill(BLOW)->m_fMinDistance;
    addFoe(iUnitTypeID, {0, 0, -std::max(0.9f, fTooNear + 0.3f)});
  }
  void addComradesAround() {
    constexpr float SPACING = 0.75f;
    // Eight comrades on a square grid 0.75 apart; its middle is left out because the soldier
    // himself stands there.
    for (const int x : {-1, 0, 1})
      for (const int z : {-1, 0, 1})
        if (x || z) LC_Helper::SwitchUnitAI(m_kRun.spawnFriend(MILITIA, at(Vec3(x, 0, z) * SPACING)), /*bOpen=*/false);
  }

  void healAll() {
    m_kSoldier.FullHP();
    for (LC_Actor_Unit* kFoe : m_kFoes) kFoe->FullHP();
  }

private:
  BattleRun& m_kRun;
  Vec3 m_kPlace;
  LC_Actor_Unit& m_kSoldier;
  // Holds the foes of both commands and those in reach, so that healAll() finds them; comrades are
  // not in it.
  std::vector<LC_Actor_Unit*> m_kFoes;
};

// An order to him, with the foe whom it names.
class Command {
public:
  Command(const Order& kOrder, Spot& kSpot, Vec3 kAside = {})
    : m_kOrder(kOrder), m_kSpot(kSpot), m_kPlace(kSpot.at(kOrder.kPlace + kAside)) {
    if (kOrder.iFoe) m_kFoe = &kSpot.addFoe(kOrder.iFoe, kOrder.kPlace + kAside);
  }

  Task task() const { return m_kOrder.eTask; }

  void give() const {
    LC_Actor_Unit& kSoldier = m_kSpot.soldier();
    LC_UnitSelector& kSelector = *LC_UnitSelector::Instance();
    // The order may go to whoever is selected. Without the clearing at the end, the next soldier's
    // order would reach this one too.
    kSelector.AddSelectUnit(&kSoldier);
    switch (task()) {
      case Task::Strike: OrderAttack(kSoldier, *m_kFoe); break;
      case Task::Go: OrderMove(kSoldier, m_kPlace); break;
      case Task::Hold:
        kSelector.OnAICommandToAllSelectUnit(std::make_shared<LC_AICommand_UnitHold>(m_kPlace), m_kPlace);
        break;
      case Task::UseSkill:
        kSelector.OnManulPendingSkillToSelectUnits(kSoldier.m_iUnitTypeID, SKILL);
        // The tap that aims the skill follows only if the selector now holds a valid pending
        // skill.
        if (kSelector.m_kUnitManulSkillEntry.Valide()) kSelector.OnTapGesture(Finger::over(m_kPlace));
        break;
    }
    kSelector.ClearSelectUnits();
  }

  // Asked in every frame, before the wounds are healed.
  bool isObeyed() {
    constexpr float ARRIVED = 1.6f, STAYS_WITHIN = 2.6f, STAYS_FOR = 3;
    const LC_Actor_Unit& kSoldier = m_kSpot.soldier();
    const float fAway = ComputeLineLengthXY(kSoldier.Position(), m_kPlace);
    switch (task()) {
      case Task::Strike:
        // healAll() fills the foe up after each step of a running trial, so health below the
        // maximum means a hit since then. The second test leaves out hits by others.
        return m_kFoe->HP() < m_kFoe->GetUnitAttribute(UAT_MAX_HP) && m_kFoe->LastDamageSrcUnitID() == kSoldier.m_uiID;
      case Task::Go: return fAway < ARRIVED;
      // The stay must be unbroken: a frame within 2.6 adds 1/15 second, a frame outside starts
      // again from 0, so he needs about 45 good frames in a row. The sum is also why this must not
      // be asked twice in one frame.
      case Task::Hold: m_fStayed = fAway < STAYS_WITHIN ? m_fStayed + FRAME : 0; return m_fStayed > STAYS_FOR;
      case Task::UseSkill: return kSoldier.CurrentStateType() == SKILL;
    }
    return false;
  }

  // For his way, and for the blow that he waits for.
  float fairTime() const {
    constexpr float TO_DECIDE = 8, DETOURS = 1.5f;
    const LC_Actor_Unit& kSoldier = m_kSpot.soldier();
    // The attribute is a percentage of the walking speed. With a walking speed of 3 and an
    // attribute of 100, a way of 9 gives 8 + 1.5 * 9 / 3 = 12.5 seconds, and a strike adds what is
    // left of the cooldown.
    const float fSpeed =
      kSoldier.MoveSpeed_Walk() * static_cast<float>(kSoldier.GetUnitAttribute(UAT_MOVE_SPEED)) / 100;
    const float fWay = ComputeLineLengthXY(kSoldier.Position(), m_kPlace);
    return TO_DECIDE + DETOURS * fWay / fSpeed + (task() == Task::Strike ? kSoldier.GetSkillLeftCD(BLOW) : 0);
  }

private:
  const Order& m_kOrder;
  Spot& m_kSpot;
  Vec3 m_kPlace;
  LC_Actor_Unit* m_kFoe = nullptr;
  float m_fStayed = 0;
};

// ---- What befalls him

struct Situation {
  std::string kName;
  std::function<void(Spot&)> around{};             // who else is there
  const Order* kEarlier = nullptr;                 // what he was told before
  float fBefore = 0;                               // he gets the order after so many seconds,
  // Where this is set, fBefore plays no part.
  std::function<bool(const LC_Actor_Unit&)> is{};  // or as soon as this is so
  std::function<void(LC_Actor_Unit&)> happens{};   // right before it,
  bool bOnTheWay = false;                          // or a second later
  bool bTwice = false;                             // a second later he gets it again
  bool bInView = true;
};

void FoeInReach(Spot& kSpot) { kSpot.addFoeInReach(BRUTE); }
void BarracksInReach(Spot& kSpot) { kSpot.addFoeInReach(BARRACKS); }
void ComradesAround(Spot& kSpot) { kSpot.addComradesAround(); }

bool Strikes(const LC_Actor_Unit& kSoldier) { return kSoldier.CurrentStateType() == BLOW; }
// The blow itself must be over; a cooldown that runs while he still strikes does not count.
bool CoolsDown(const LC_Actor_Unit& kSoldier) { return !kSoldier.IsInSkill() && kSoldier.IsSkillInCD(BLOW); }
bool UsesSkill(const LC_Actor_Unit& kSoldier) { return kSoldier.CurrentStateType() == SKILL; }
bool HasUsedSkill(const LC_Actor_Unit& kSoldier) { return !kSoldier.IsInSkill() && kSoldier.IsSkillInCD(SKILL); }

// The push goes towards -x, away from the ordered places, and is multiplied by his mass: {-8, 0,
// 0} for a mass of 2.
void PushBack(LC_Actor_Unit& kSoldier) { kSoldier.PunchBack(Vec3{-4, 0, 0} * kSoldier.FixedMass()); }
void KnockDown(LC_Actor_Unit& kSoldier) { kSoldier.PunchDown(Vec3{-1, 3, 0} * kSoldier.FixedMass()); }
void Stun(LC_Actor_Unit& kSoldier) { kSoldier.ActiveBuff(STUN, 0, 2, /*bForce=*/false); }
void SendToSleep(LC_Actor_Unit& kSoldier) { kSoldier.ActiveBuff(SLEEP, 0, 2, /*bForce=*/false); }

std::vector<Situation> AllSituations() {
  std::vector<Situation> kAll = {
    {.kName = "idle"},
    {.kName = "in the midst of a blow", .around = FoeInReach, .is = Strikes},
    {.kName = "cooling down", .around = FoeInReach, .is = CoolsDown},
    {.kName = "with another foe in reach", .around = FoeInReach, .fBefore = 4},
    {.kName = "with a barracks in reach", .around = BarracksInReach, .fBefore = 4},
    {.kName = "amid comrades", .around = ComradesAround},
    {.kName = "on a march", .kEarlier = &GO_FAR, .fBefore = 3},
    {.kName = "on a march out of a fight", .around = FoeInReach, .kEarlier = &GO_FAR, .fBefore = 1},
    {.kName = "on a long march", .kEarlier = &GO_FAR, .fBefore = 10.5f},
    {.kName = "holding a place", .kEarlier = &HOLD, .fBefore = 10},
    {.kName = "using his skill", .kEarlier = &USE_SKILL, .is = UsesSkill},
    {.kName = "after his skill", .kEarlier = &USE_SKILL, .is = HasUsedSkill},
    {.kName = "pushed back", .around = FoeInReach, .happens = PushBack},
    {.kName = "knocked down", .around = FoeInReach, .happens = KnockDown},
    {.kName = "stunned", .around = FoeInReach, .happens = Stun},
    {.kName = "asleep", .around = FoeInReach, .happens = SendToSleep},
    {.kName = "pushed back on his way", .around = FoeInReach, .happens = PushBack, .bOnTheWay = true},
    {.kName = "knocked down on his way", .around = FoeInReach, .happens = KnockDown, .bOnTheWay = true},
    {.kName = "stunned on his way", .around = FoeInReach, .happens = Stun, .bOnTheWay = true},
    {.kName = "told twice", .around = FoeInReach, .bTwice = true},
    {.kName = "out of view", .around = FoeInReach, .bInView = false},
  };
  // The pointers stay valid because ORDERS lives as long as the program. Each order thus also
  // follows itself, which for a strike means two foes of the same type.
  for (const Order& kOrder : ORDERS)
    kAll.push_back({.kName = std::string("just told to ") + kOrder.kName, .kEarlier = &kOrder, .fBefore = 0.5f});
  return kAll;
}

// ---- What is not asked of him

constexpr struct {
  // Matched by the exact name of the situation, for every order in it. Whoever renames a situation
  // in AllSituations() must rename it here, or the exception no longer applies.
  int iUnitTypeID;
  std::string_view kSituation, kWhy;
} MEANT_SO[] = {{112205, "cooling down", "his blow lasts as long as its cooldown"},
                {116104, "out of view", "near a foe he heals as often as units out of view take a step"}};

bool CanBeTold(const LC_Actor_Unit& kSoldier, const Order& kOrder) {
  if (kOrder.eTask == Task::UseSkill) return kSoldier.GetSkill(SKILL);
  // HAWK is the one flyer among the ordered foes, so only for him must the blow reach the air.
  return kOrder.iFoe != HAWK || kSoldier.GetSkill(BLOW)->StrikesFoes(LC_Helper::UMM_AIR);
}

bool IsAsked(const LC_Actor_Unit& kSoldier, const Order& kOrder, const Situation& kSituation) {
  const Order* kEarlier = kSituation.kEarlier;
  if (!CanBeTold(kSoldier, kOrder) || (kEarlier && !CanBeTold(kSoldier, *kEarlier))) return false;
  // A second use of the skill would come while it still cools down from the first, so that pair
  // says nothing about obedience.
  const bool bSkillCoolsDown = kOrder.eTask == Task::UseSkill && kEarlier && kEarlier->eTask == Task::UseSkill;
  return !bSkillCoolsDown && std::ranges::none_of(MEANT_SO, [&](const auto& kCase) {
    return kCase.iUnitTypeID == kSoldier.m_iUnitTypeID && kCase.kSituation == kSituation.kName;
  });
}

// ---- Judging him

struct Cell {
  // Both are references: the situations must outlive the cells and trials, so DisobeyedOrders()
  // keeps them in a vector that it does not change any more.
  const Order& kOrder;
  const Situation& kSituation;
};

struct Report {
  std::vector<std::string> kDisobeyed;
  // A situation gets an entry once it is tried, false until the moment comes in one trial. One
  // that was never asked of this type has no entry and is not complained about.
  std::map<std::string, bool> kMomentsCame;  // by situation: for any of them
};

// The commands refer to m_kSpot, and m_kJudged points to a command inside the trial, so a trial
// must stay at its address; drill() keeps each behind a pointer. m_kSpot must also be declared
// before the commands, which use it while they are built.
class Trial {
public:
  Trial(BattleRun& kRun, int iUnitTypeID, Vec3 kPlace, const Cell& kCell)
    : m_kCell(kCell), m_kSpot(kRun, iUnitTypeID, kPlace), m_kCommand(kCell.kOrder, m_kSpot) {
    // Moves the earlier order away from the tested one, so that obeying the first does not pass
    // for obeying the second. Two places to hold lie 3 apart, more than the 2.6 within which he
    // counts as staying.
    constexpr Vec3 ASIDE{0, 0, -3};
    const Situation& kSituation = kCell.kSituation;
    if (kSituation.around) kSituation.around(m_kSpot);
    if (kSituation.kEarlier) m_kEarlier.emplace(*kSituation.kEarlier, m_kSpot, ASIDE);
  }

  void begin() const {
    if (m_kEarlier) m_kEarlier->give();
  }

  // Once a frame, until it is over.
  void step() {
    // From then on nobody is healed here and units may die while other trials go on. report() can
    // still be called, as it reads only flags and names.
    if (m_bOver) return;
    m_fTime += FRAME;
    if (m_kJudged) _judge();
    else _wait();
    m_kSpot.healAll();
  }

  bool isOver() const { return m_bOver; }
  void report(Report& kReport) const {
    const bool bMomentCame = m_kJudged;
    const std::string& kSituation = m_kCell.kSituation.kName;
    kReport.kMomentsCame[kSituation] |= bMomentCame;
    if (bMomentCame && !m_bObeyed)
      kReport.kDisobeyed.push_back(std::string("told to ") + m_kCell.kOrder.kName + ", " + kSituation);
  }

private:
  void _wait() {
    constexpr float LONGEST_WAIT = 40;
    const Situation& kSituation = m_kCell.kSituation;
    LC_Actor_Unit& kSoldier = m_kSpot.soldier();
    m_bOver = m_fTime > LONGEST_WAIT;
    // If the moment has not come when the longest wait ends, m_kJudged stays null, and report()
    // counts that as a moment that did not come, not as disobedience. An idle soldier has fBefore
    // 0 and gets his order in the first step.
    if (kSituation.is ? !kSituation.is(kSoldier) : m_fTime < kSituation.fBefore) return;

    // A march goes on after a skill, but then he stops for the foes in reach.
    const bool bMarches = m_kEarlier && m_kEarlier->task() == Task::Go && !m_kEarlier->isObeyed() && !kSituation.around;
    // A skill ordered during a march is judged in two parts: first that he uses it, then that he
    // still reaches the earlier place, with a new time limit.
    m_bGoesOn = bMarches && m_kCommand.task() == Task::UseSkill;
    if (kSituation.happens && !kSituation.bOnTheWay) kSituation.happens(kSoldier);
    m_kCommand.give();
    _beginToJudge(m_kCommand);
  }

  void _beginToJudge(Command& kCommand) {
    constexpr float SLOWER_OUT_OF_VIEW = 3;
    m_kJudged = &kCommand;
    m_fTime = 0;
    // Worked out after the order and any mishap before it, so it counts from where he stands now.
    // Out of view, 12.5 seconds become 37.5.
    m_fFairTime = kCommand.fairTime() * (m_kCell.kSituation.bInView ? 1 : SLOWER_OUT_OF_VIEW);
  }

  void _judge() {
    // Asked before the limit is checked, so that an order fulfilled in the last frame still
    // counts. The exchange clears the flag, so the march is judged once and then ends the trial.
    if (m_kJudged->isObeyed()) {
      if (std::exchange(m_bGoesOn, false)) return _beginToJudge(*m_kEarlier);
      m_bOver = m_bObeyed = true;
      return;
    }
    m_bOver = m_fTime > m_fFairTime;

    const Situation& kSituation = m_kCell.kSituation;
    // The window is one frame wide, so that the repeated order or the mishap does not come again
    // in each later frame. A soldier who obeys sooner is spared both.
    const bool bASecondLater = m_fTime >= 1 && m_fTime < 1 + FRAME;
    if (bASecondLater && kSituation.bTwice) m_kCommand.give();
    if (bASecondLater && kSituation.bOnTheWay) kSituation.happens(m_kSpot.soldier());
  }

  Cell m_kCell;
  Spot m_kSpot;
  Command m_kCommand;
  std::optional<Command> m_kEarlier;
  Command* m_kJudged = nullptr;  // none before he has got the order
  bool m_bGoesOn = false;        // with the earlier one
  bool m_bOver = false, m_bObeyed = false;
  float m_fTime = 0, m_fFairTime = 0;
};

// ---- The field

class Field : public BattleRun {
public:
  static constexpr size_t SPOTS = 72;

  explicit Field(uint64_t uiSeed) : BattleRun({.seed = uiSeed, .size = SIZE}) { aimCamera({}, /*fDistance=*/100); }

  // All at once.
  void drill(int iUnitTypeID, std::span<const Cell> kCells, Report& kReport) {
    // Set anew for each batch, because a batch out of view leaves the narrow angle behind. The
    // units settle in full view before it is narrowed.
    platform::mainCamera()->viewAngle = VIEW_OF_ALL;
    std::vector<std::unique_ptr<Trial>> kTrials;
    for (const Cell& kCell : kCells)
      kTrials.push_back(std::make_unique<Trial>(*this, iUnitTypeID, _spot(kTrials.size()), kCell));
    settle();
    if (!kCells.front().kSituation.bInView) platform::mainCamera()->viewAngle = VIEW_OF_NOBODY;

    for (const auto& kTrial : kTrials) kTrial->begin();
    // This ends because each trial limits both its wait and its judging.
    while (!std::ranges::all_of(kTrials, &Trial::isOver)) {
      frames(1, FRAME);
      for (const auto& kTrial : kTrials) kTrial->step();
      _dismissSummoned();
    }
    for (const auto& kTrial : kTrials) kTrial->report(kReport);
    // The next batch uses the same spots, so neither units nor shots in flight may be left over.
    units().DestroyAllUnit();
    LC_ProjectileManager::Instance()->DestroyAllProjectile();
  }

private:
  static constexpr float SIZE = 144, VIEW_OF_ALL = 120, VIEW_OF_NOBODY = 0.5f;

  // So far from each other that nobody sees the next one's foes.
  static Vec3 _spot(size_t uiIndex) {
    // The whole-number division picks the column, the remainder the row. Index 13 is column 1, row
    // 1, at x = -68 + 24 = -44 and z = -66 + 12 = -54. The 72 spots fill six columns; the last is
    // at x = 52, which leaves room for the farthest order, 14 further on.
    constexpr size_t ROWS = 12;
    constexpr Vec3 FIRST{4 - SIZE / 2, 0, 6 - SIZE / 2};
    return FIRST + Vec3(24.0f * (uiIndex / ROWS), 0, 12.0f * (uiIndex % ROWS));
  }

  // Where no foe falls, those whom a soldier has called would stand around him for ever.
  static void _dismissSummoned() {
    // A list of its own, since units are destroyed while it is walked through. Soldiers and
    // comrades are kept by their troop tag.
    const UnitList kUnits = units().GetAllUnits();
    for (const LC_Actor_Unit* kUnit : kUnits)
      if (kUnit->FactionType() == LC_Helper::FT_FRIEND_LOCAL && kUnit->TagType() != LC_Helper::UTT_UNIT_TROOP)
        units().DestroyUnit(kUnit->m_uiID);
  }
};

}  // namespace

std::vector<std::string> DisobeyedOrders(int iUnitTypeID, uint64_t uiSeed) {
  Field kField(uiSeed);
  // Only a sample to ask what this type can do. It is destroyed before the first drill and must
  // not be used after that.
  const LC_Actor_Unit& kSoldier = kField.spawnFriend(iUnitTypeID);
  const std::vector<Situation> kSituations = AllSituations();
  // Kept apart because drill() sets one view for a whole batch, judged by its first cell.
  std::vector<Cell> kInView, kOutOfView;
  for (const Situation& kSituation : kSituations)
    for (const Order& kOrder : ORDERS)
      if (IsAsked(kSoldier, kOrder, kSituation))
        (kSituation.bInView ? kInView : kOutOfView).push_back({kOrder, kSituation});
  Field::units().DestroyAllUnit();

  Report kReport;
  // A type with a skill and a blow that reaches flyers, without an exception, has 258 cells in
  // view, in batches of 72, 72, 72 and 42, and 9 out of view. An empty list starts no drill, so
  // kCells.front() exists there.
  for (const std::span<const Cell> kCells : {std::span<const Cell>(kInView), std::span<const Cell>(kOutOfView)})
    for (size_t i = 0; i < kCells.size(); i += Field::SPOTS)
      kField.drill(iUnitTypeID, kCells.subspan(i, std::min(Field::SPOTS, kCells.size() - i)), kReport);
  // Added before the loop below puts the name of the type in front of each entry.
  for (const auto& [kSituation, bCame] : kReport.kMomentsCame)
    if (!bCame) kReport.kDisobeyed.push_back("never " + kSituation);

  const std::string& kName = Tables().m_kCSVUnitConfig.GetEntryPtr(iUnitTypeID)->_kName;
  for (std::string& kFailure : kReport.kDisobeyed) kFailure = kName + ", " + kFailure;
  return kReport.kDisobeyed;
}
