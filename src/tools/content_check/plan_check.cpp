#include "tools/content_check/plan_check.h"

#include "core/scripts/lua_component.h"
#include "core/scripts/lua_manager.h"
#include "maps/fight/map_logic_fight_base.h"
#include "maps/objects/mfo.h"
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

// The first line in which the word stands alone.
std::string PlaceOf(const std::string& kWord, const std::string& kFile) {
  const std::string kText = readText(packageFolder() + "/" + kFile).value_or("");
  const auto IsLetter = [&](size_t i) {
    return i < kText.size() && (std::isalnum(static_cast<unsigned char>(kText[i])) || kText[i] == '_');
  };
  size_t iAt = kText.find(kWord);
  while (iAt != kText.npos && ((iAt > 0 && IsLetter(iAt - 1)) || IsLetter(iAt + kWord.size())))
    iAt = kText.find(kWord, iAt + 1);
  if (iAt == kText.npos) return kFile;
  return kFile + ":" + std::to_string(1 + std::count(kText.begin(), kText.begin() + static_cast<ptrdiff_t>(iAt), '\n'));
}

// One plan beside what Battle.PARTS says of it.
struct PlanReader {
  std::string m_kFile;
  Names m_kObjects, m_kEvents;

  void Fault(const std::string& kWord, const std::string& kWhat) const {
    const std::string kText = PlaceOf(kWord, m_kFile) + ": \"" + kWord + "\" " + kWhat;
    if (isNews(kText)) logMessage(LogKind::error, kText);
  }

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
      if (kKind.isNone()) Fault(kKey.as<std::string>(), "is no part of a plan: Battle.lua tells them all");
      else Read(kValue, kKind);
    });
  }
};

}  // namespace

PlanCheck::PlanCheck() {
  m_kScripts.setLoader(LA_LuaLoader::Loader_FromResource);
  m_kScripts.run("require('LuaPCH.lua')", "LuaPCH.lua");
  m_kParts = m_kScripts.run("return require('Battle.lua').PARTS", "Battle.lua")[0].table();
}

void PlanCheck::Check(LC_MapLogic_FightBase& kBattle) {
  const std::string kFile = kBattle.m_kLuaComponent ? kBattle.m_kLuaComponent->m_kLuaFileName : "";
  if (kFile.empty() || !fileExists(packageFolder() + "/LuaScript/" + kFile)) return;
  const ScriptTable kScript = m_kScripts.run("return require('" + kFile + "')", kFile)[0].table();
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
}
