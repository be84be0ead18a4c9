// One conversation as its file tells it: which state machine paces it, the lines with their bubbles, and the variables
// and events that steer the machine.
//
//   <talk>
//     <globalConfig><talk ID="11" FSMID="1" TalkContentID_Start="1" TalkContentID_Max="2"/></globalConfig>
//     <variableConfig><set type="string" name="Left" value="UI_Character_Wizard"/></variableConfig>   before the start
//     <contentConfig><line id="1" bubble="0" bubblepos="-260 40" content="There you are!"/> ... </contentConfig>
//     <eventConfig><send id="2" event="RightSpeaks"/></eventConfig>                  when that line is prepared
//     <localvariableConfig><set id="2" type="int" name="Pace" value="2"/></localvariableConfig>   likewise; optional
//   </talk>
#pragma once

#include "platform/ground/basics/mathematics.h"
#include "platform/ground/description/element.h"
#include "platform/motion/talk_graph.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

struct UT_FSM_VariableEntry {
  std::string m_kVariableType, m_kVariableName, m_kVariableValueStr;  // "string" or "int"
  void SetToFSM(platform::TalkGraph& kFSM) const;
};

struct UI_TalkFile {
  struct TalkContentEntry {
    int m_iBubbleID = 0;
    platform::Vec2 m_kBubblePos;
    std::string m_kTalkContent;
  };
  int m_iTalkID = 0, m_iTalkFSMID = 0;
  int m_iTalkContentID_Start = 0, m_iTalkContentID_Max = 0;
  std::vector<UT_FSM_VariableEntry> m_kFSMVariableList;
  std::map<int, TalkContentEntry> m_kTalkContentMap;
  std::map<int, std::string> m_kTalkEventMap;
  std::map<int, std::vector<UT_FSM_VariableEntry>> m_kTalkLocalVariableMap;

  // None when a section is missing or the file is another talk's.
  static std::optional<UI_TalkFile> Read(platform::Element kRoot, int iTalkID);
};
