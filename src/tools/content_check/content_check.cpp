#include "tools/content_check/content_check.h"

#include "core/scripts/lua_manager.h"
#include "core/tables/game_data.h"
#include "maps/fight/map_logic_fight_base.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/description/tree_reader.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/scripts/scripts.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/motion/clip_player.h"
#include "platform/picture/drawable.h"
#include "tools/content_check/component_check.h"
#include "tools/content_check/plan_check.h"
#include "tools/content_check/table_check.h"
#include "tools/generators/unit_tables.h"
#include "ui/framework/shell/talk.h"

#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <vector>

namespace fs = std::filesystem;
using namespace platform;

namespace {

void Tell(const std::string& kFault) { logMessage(LogKind::error, kFault); }

std::vector<std::string> PackagedFiles(std::string_view kEnding) {
  std::vector<std::string> kPaths;
  for (const auto& kEntry : fs::recursive_directory_iterator(packageFolder()))
    if (kEntry.path().extension() == kEnding) kPaths.push_back(kEntry.path().lexically_relative(packageFolder()));
  std::sort(kPaths.begin(), kPaths.end());
  return kPaths;
}

// ---- The floors

void CheckWriting() {
  for (const std::string& kPath : PackagedFiles(".xml")) {
    std::string kError;
    const auto kText = readText(packageFolder() + "/" + kPath);
    if (!parseXml(kText.value_or(""), &kError)) Tell(kPath + ": " + kError);
  }
  Scripts kScripts;
  for (const std::string& kPath : PackagedFiles(".lua")) kScripts.compiles(load<TextResource>(kPath)->text, kPath);
}

// An event that the state machine does not know would leave the player in the dark.
void CheckTalkEvents(const std::string& kPath, Element kRoot, int iMachineID) {
  const auto kScreen = load<ObjectTemplate>("UI/UI_Sys_Talk");
  if (!kScreen) return Tell(placeOf(kRoot, kPath) + ": there is no UI/UI_Sys_Talk to show it");
  const auto kMachines = kScreen->root->findBelow<UI_Com_Talk_FSM>(/*alsoOff=*/true);
  const auto kMachine = std::ranges::find(kMachines, iMachineID, &UI_Com_Talk_FSM::m_iFSMID);
  if (kMachine == kMachines.end())
    return Tell(placeOf(kRoot, kPath) + ": there is no FSMID " + std::to_string(iMachineID));
  const TalkGraph* kGraph = (*kMachine)->m_kFSM;
  for (Element kRecord : kRoot.child("eventConfig").children())
    if (const auto kEvent = kRecord.attribute("event"); kGraph && !kGraph->knows(kEvent))
      Tell(placeOf(kRecord, kPath) + ": its state machine knows no event \"" + std::string(kEvent) + "\"");
}

// Of two lines with one id only one is ever spoken, and an event goes out with its line.
void CheckTalkLines(const std::string& kPath, Element kRoot) {
  std::set<std::string_view> kLines;
  for (Element kLine : kRoot.child("contentConfig").children())
    if (!kLines.insert(kLine.attribute("id")).second) Tell(placeOf(kLine, kPath) + ": another line has this id");
  for (Element kEvent : kRoot.child("eventConfig").children())
    if (!kLines.contains(kEvent.attribute("id"))) Tell(placeOf(kEvent, kPath) + ": there is no line with this id");
}

void CheckTalk(const std::string& kPath, Element kRoot) {
  const size_t iNumber = kPath.find_last_of('_') + 1;
  const auto iTalkID = numberIn<int>(std::string_view(kPath).substr(iNumber, kPath.find('.') - iNumber));
  const auto kTalk = iTalkID ? UI_TalkFile::Read(kRoot, *iTalkID) : std::nullopt;
  if (!kTalk) return Tell(placeOf(kRoot, kPath) + ": a section is missing, or the ID is not that of the file's name");
  CheckTalkEvents(kPath, kRoot, kTalk->m_iTalkFSMID);
  CheckTalkLines(kPath, kRoot);
}

void LoadFile(const std::string& kPath) {
  const auto kFile = load<XmlFile>(kPath);
  const Element kRoot = kFile->root;
  const std::string_view kKind = kRoot.name();
  if (kKind == "object" || kKind == "copy") load<ObjectTemplate>(kPath);
  else if (kKind == "atlas") load<Atlas>(kPath);
  else if (kKind == "texture") load<Texture>(kPath);
  else if (kKind == "material") load<Material>(kPath);
  else if (kKind == "clips") load<ClipSet>(kPath);
  else if (kKind == "talk") CheckTalk(kPath, kRoot);
}

void CheckScene(const std::string& kPath, PlanCheck& kPlans) {
  const auto kScene = load<SceneFile>(kPath);
  if (!kScene) return;
  for (const Prototype& kRoot : kScene->roots)
    for (LC_MapLogic_FightBase* kBattle : kRoot->findBelow<LC_MapLogic_FightBase>(/*alsoOff=*/true))
      kPlans.Check(*kBattle, kPath);
}

// Whether the files are there is asked with the tables.
void CheckHeroSkills(PlanCheck& kPlans) {
  std::set<std::string> kScripts;
  for (const auto& kSkill : Tables().m_kCSVHeroSkillConfig) kScripts.insert(kSkill._kSkillConfig);
  for (const std::string& kScript : kScripts)
    if (fileExists(packageFolder() + "/LuaScript/" + kScript)) kPlans.Run(kScript);
}

void CheckFiles() {
  LC_DBManager::LoadDBAssetSync();
  if (!LC_DBManager::Instance()) return Tell("GameLogicData/GameLogicAsset: the packaged tables cannot be read");
  TreeReader::checkEverything(CheckComponent);
  PlanCheck kPlans;
  for (const std::string& kPath : PackagedFiles(".xml"))
    if (kPath.starts_with("Scenes/")) CheckScene(kPath, kPlans);
    else LoadFile(kPath);
  CheckHeroSkills(kPlans);
}

void CheckRules(const fs::path& kTables) {
  for (const std::string& kFault : CheckTables(ReadTableFiles(kTables))) Tell(kFault);
}

// Whoever tunes a unit changes nothing in the game before its attributes are made anew.
void CheckGeneratedTables(const fs::path& kTables) {
  const fs::path kAnew = fs::path(userFolder()) / "unit tables";
  if (!makeFolders(kAnew) || !GenerateUnitTables(kAnew))
    return Tell("Data/UnitAttributeConfig.xml: the attribute tables cannot be made of it");
  for (const fs::path& kFile : filesIn(kAnew))
    if (readText(kFile) != readText(kTables / kFile.filename()))
      Tell(kFile.filename().string() + ": is out of date: the README tells how to make it anew");
}

}  // namespace

int CheckContent(const fs::path& kTables) {
  int iFaults = 0;
  const LogHandle kCounter = addLogReceiver([&iFaults](const std::string&, const std::string&, LogKind eKind) {
    iFaults += eKind == LogKind::error || eKind == LogKind::exception;
  });
  const std::function<void()> kFloors[] = {CheckWriting, CheckFiles, [&] { CheckRules(kTables); },
                                           [&] { CheckGeneratedTables(kTables); }};
  for (const auto& Check : kFloors)
    if (iFaults == 0) Check();
  return iFaults;
}
