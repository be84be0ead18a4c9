/*
 * Turns the XML tree of a conversation into a UI_TalkFile and passes single variables on to the
 * state machine. Read checks the sections first, then the talk's ID, and only then fills the lists
 * and maps, so a refused file yields no half-filled result. Variable values stay text until
 * SetToFSM converts them by their type.
 */
#include "ui/framework/shell/talk_file.h"

#include "core/tables/cell_text.h"
#include "platform/ground/system/log.h"

using namespace platform;

namespace {

int IntOf(Element kRecord, std::string_view kName) { return UT_Math::ParseInt(kRecord.attribute(kName)); }
std::string TextOf(Element kRecord, std::string_view kName) { return std::string(kRecord.attribute(kName)); }

UT_FSM_VariableEntry VariableOf(Element kRecord) {
  return {TextOf(kRecord, "type"), TextOf(kRecord, "name"), TextOf(kRecord, "value")};
}

}  // namespace

void UT_FSM_VariableEntry::SetToFSM(TalkGraph& kFSM) const {
  if (m_kVariableType == "string") kFSM.setText(m_kVariableName, m_kVariableValueStr);
  else if (m_kVariableType == "int") kFSM.setInt(m_kVariableName, UT_Math::ParseInt(m_kVariableValueStr));
  else logMessage(LogKind::error, "UnKonw Variable Type");
}

std::optional<UI_TalkFile> UI_TalkFile::Read(Element kRoot, int iTalkID) {
  // The fifth section, localvariableConfig, is left out of this check because a talk may do
  // without it.
  for (const char* kSection : {"globalConfig", "variableConfig", "contentConfig", "eventConfig"})
    if (!kRoot.child(kSection)) return std::nullopt;

  UI_TalkFile kFile;
  for (Element kRecord : kRoot.child("globalConfig").children()) {
    kFile.m_iTalkID = IntOf(kRecord, "ID");
    kFile.m_iTalkFSMID = IntOf(kRecord, "FSMID");
    kFile.m_iTalkContentID_Start = IntOf(kRecord, "TalkContentID_Start");
    kFile.m_iTalkContentID_Max = IntOf(kRecord, "TalkContentID_Max");
  }
  // With no record in globalConfig the ID stays 0, so the file then passes only for talk 0.
  if (kFile.m_iTalkID != iTalkID) return std::nullopt;

  for (Element kRecord : kRoot.child("variableConfig").children())
    kFile.m_kFSMVariableList.push_back(VariableOf(kRecord));
  for (Element kRecord : kRoot.child("contentConfig").children())
    kFile.m_kTalkContentMap[IntOf(kRecord, "id")] = {IntOf(kRecord, "bubble"),
                                                     UT_Helper::ParseVector2Float(kRecord.attribute("bubblepos")),
                                                     TextOf(kRecord, "content")};
  for (Element kRecord : kRoot.child("eventConfig").children())
    kFile.m_kTalkEventMap[IntOf(kRecord, "id")] = TextOf(kRecord, "event");
  // Variables sharing an id pile up in file order, whereas a repeated line or event id replaces
  // the earlier one.
  for (Element kRecord : kRoot.child("localvariableConfig").children())
    kFile.m_kTalkLocalVariableMap[IntOf(kRecord, "id")].push_back(VariableOf(kRecord));
  return kFile;
}
