#include "tools/content_check/plan_check.h"

#include "core/scripts/lua_component.h"
#include "core/scripts/lua_manager.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/fight_components/fight_conditions.h"
#include "maps/fight_components/troop_actions.h"
#include "maps/objects/functions/event_functions.h"
#include "maps/objects/mfo_condition.h"
#include "platform/ground/description/class_info.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/news.h"

#include <algorithm>
#include <cctype>
#include <set>

using namespace platform;

namespace {

using Names = std::set<std::string>;

// Those that a battle lists, and the members of their groups.
void AddNames(const std::vector<Ref<LC_MFO>>& kObjects, Names& kNames) {
  for (const auto& kObject : kObjects) {
    if (!kObject || !kNames.insert(kObject->object().name).second) continue;
    const auto* kGroup = dynamic_cast<const LC_MFO_Group*>(kObject.get());
    if (!kGroup) continue;
    AddNames(kGroup->m_kConfig_FixMFOList, kNames);
    AddNames(kGroup->m_kConfig_RandomMFOList, kNames);
  }
}

// The first line in which the word stands alone; 0: none does.
int LineOf(const std::string& kWord, const std::string& kFile) {
  const std::string kText = readText(packageFolder() + "/" + kFile).value_or("");
  const auto IsLetter = [&](size_t i) {
    return i < kText.size() && (std::isalnum(static_cast<unsigned char>(kText[i])) || kText[i] == '_');
  };
  size_t iAt = kText.find(kWord);
  while (iAt != kText.npos && ((iAt > 0 && IsLetter(iAt - 1)) || IsLetter(iAt + kWord.size())))
    iAt = kText.find(kWord, iAt + 1);
  if (iAt == kText.npos) return 0;
  return 1 + static_cast<int>(std::count(kText.begin(), kText.begin() + static_cast<ptrdiff_t>(iAt), '\n'));
}

void Tell(const std::string& kWord, const std::string& kFile, const std::string& kWhat) {
  const int iLine = LineOf(kWord, kFile);
  const std::string kPlace = iLine > 0 ? kFile + ":" + std::to_string(iLine) : kFile;
  const std::string kText = kPlace + ": \"" + kWord + "\" " + kWhat;
  if (isNews(kText)) logMessage(LogKind::error, kText);
}

// One plan beside what Battle.PARTS says of it.
struct PlanReader {
  std::string m_kFile;
  Names m_kObjects, m_kEvents;
  mutable bool m_bKnowsAllParts = true;

  void Fault(const std::string& kWord, const std::string& kWhat) const { Tell(kWord, m_kFile, kWhat); }

  void RequireObject(const std::string& kName) const {
    if (!m_kObjects.contains(kName)) Fault(kName, "is no map object that the battle lists");
  }

  void Read(const ScriptValue& kValue, const ScriptValue& kKind) const {
    const auto kWord = kKind.as<std::string>();
    if (kKind.table()) ReadParts(kValue.table(), kKind.table());
    else if (kWord == "object") RequireObject(kValue.as<std::string>());
    else if (kWord == "event" && !m_kEvents.contains(kValue.as<std::string>()))
      Fault(kValue.as<std::string>(), "is no event of the battle's m_kConfig_MFOEventList");
    else if (kWord == "shares of objects")
      kValue.table().forEach([&](const ScriptValue& kName, const auto&) { RequireObject(kName.as<std::string>()); });
  }

  void ReadParts(const ScriptTable& kPlan, const ScriptTable& kParts) const {
    kPlan.forEach([&](const ScriptValue& kKey, const ScriptValue& kValue) {
      int iNumber = 0;
      const bool bOfList = kKey.read(valueType<int>, &iNumber);
      const ScriptValue kKind = bOfList ? kParts.get(1) : kParts.get(kKey.as<std::string>());
      if (!kKind.isNone()) return Read(kValue, kKind);
      Fault(kKey.as<std::string>(), "is no part of a plan: Battle.lua tells them all");
      m_bKnowsAllParts = false;
    });
  }
};

// ---- The scene beside its plan

// Some goals can only fail, and hold no victory back.
bool MustBeMet(const Ref<LC_FightConditionBase>& kGoal) {
  if (!kGoal || !kGoal->IsMainTarget()) return false;
  if (const auto* kTime = dynamic_cast<const LC_FightCondition_Time*>(kGoal.get())) return !kTime->m_bFailWhenTimeZero;
  if (const auto* kWaves = dynamic_cast<const LC_FightCondition_EnemyWave*>(kGoal.get()))
    return !kWaves->m_bFailWhenFinish;
  return !dynamic_cast<const LC_FightCondition_GuardMyBuilding*>(kGoal.get());
}

// The part of a plan without which a goal stands still.
std::string PartOf(LC_FightConditionBase::ConditionType eGoal) {
  switch (eGoal) {
    case LC_FightConditionBase::CT_DESTROY_ENEMY_BUILDING: return "destroy";
    case LC_FightConditionBase::CT_GUARD_MY_BUILDING: return "guard";
    case LC_FightConditionBase::CT_ESCORT_NPC_TO_PORTAL: return "escort";
    case LC_FightConditionBase::CT_RESCUE_NPC_FROM_CAGE: return "rescue";
    case LC_FightConditionBase::CT_ENEMY_WAVE: return "waves";
    default: return {};
  }
}

void CheckGoals(const LC_MapLogic_FightBase& kBattle, const ScriptTable& kPlan, const std::string& kScene) {
  for (const auto& kGoal : kBattle.m_kFightConditions) {
    const std::string kPart = kGoal ? PartOf(kGoal->GetConditionType()) : "";
    if (!kPart.empty() && kPlan.get(kPart).isNone())
      Tell(std::string(kGoal->classInfo().name), kScene, "waits for the part \"" + kPart + "\" of the script's plan");
  }
}

// Of its own script or of what all scripts share.
void CheckCounter(const std::string& kCounter, const std::string& kScript, const std::string& kScene) {
  if (LineOf(kCounter, kScript) == 0 && LineOf(kCounter, "LuaScript/Battle.lua") == 0)
    Tell(kCounter, kScene, "is no counter that the battle's script sets");
}

void CheckCounters(const LC_MapLogic_FightBase& kBattle, const std::string& kScript, const std::string& kScene) {
  for (const auto* kAdder : kBattle.object().findBelow<LC_MFOFunction_AddIntVariable>(/*alsoOff=*/true))
    CheckCounter(kAdder->m_kConfig_Variable, kScript, kScene);
  for (const auto* kReader : kBattle.object().findBelow<LC_MFOCondition_CheckIntVariable>(/*alsoOff=*/true))
    CheckCounter(kReader->m_kConfig_Variable, kScript, kScene);
}

}  // namespace

PlanCheck::PlanCheck() {
  m_kScripts.setLoader(LA_LuaLoader::Loader_FromResource);
  m_kScripts.run("require('LuaPCH.lua')", "LuaPCH.lua");
  m_kParts = m_kScripts.run("return require('Battle.lua').PARTS", "Battle.lua")[0].table();
}

ScriptTable PlanCheck::Run(const std::string& kScript) {
  const std::string kPath = "LuaScript/" + kScript;
  return m_kScripts.run(load<TextResource>(kPath)->text, kPath)[0].table();
}

void PlanCheck::Check(LC_MapLogic_FightBase& kBattle, const std::string& kScene) {
  const auto Fault = [&](const std::string& kWhat) {
    Tell(std::string(kBattle.classInfo().name), kScene, "of " + kBattle.object().name + " lists no " + kWhat);
  };
  if (std::ranges::none_of(kBattle.m_kFightConditions, MustBeMet))
    Fault("main target in m_kFightConditions that has to be met: it would be won at once");
  const auto BringsTheTroop = [](const auto& kAction) {
    return dynamic_cast<const LC_FightAction_SpawnMyTroop*>(kAction.get());
  };
  if (std::ranges::none_of(kBattle.m_kFightActions, BringsTheTroop))
    Fault("\"Start\" in m_kFightActions: no soldier would come");
  const std::string kFile = kBattle.m_kLuaComponent ? kBattle.m_kLuaComponent->m_kLuaFileName : "";
  if (kFile.empty() || !fileExists(packageFolder() + "/LuaScript/" + kFile)) return;
  const ScriptTable kScript = Run(kFile);
  if (!kScript) return;
  const ScriptValue kPlanOrMaker = kScript.get("Plan");
  const ScriptFunction kMaker = kPlanOrMaker.function();
  const ScriptTable kPlan = kMaker ? kMaker.call(&kBattle)[0].table() : kPlanOrMaker.table();
  if (!kPlan) return;

  PlanReader kReader{.m_kFile = "LuaScript/" + kFile,
                     .m_kObjects{},
                     .m_kEvents{kBattle.m_kConfig_MFOEventList.begin(), kBattle.m_kConfig_MFOEventList.end()}};
  AddNames(kBattle.m_kMFOArray, kReader.m_kObjects);
  kReader.ReadParts(kPlan, m_kParts);
  if (kReader.m_bKnowsAllParts) CheckGoals(kBattle, kPlan, kScene);
  CheckCounters(kBattle, kReader.m_kFile, kScene);
}
