/*
 * Keeps the log switches and the receiver's handle in one shared state and appends entries to the
 * log file. Log lines go to the platform, and its receiver brings them to the file once
 * registered, while WriteLog writes there directly.
 */
#include "core/debug/debug.h"

#include "platform/ground/system/calendar.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/run.h"

namespace {

struct DebugState {
  bool m_bEnableLog = false;
  bool m_bDebugModel = false;
  platform::LogHandle m_kReceiver;
};
DebugState& State() { return platform::single<DebugState>(); }

// Whatever fails here is not logged: the line would come back to this very place.
void SaveLogToPersistent(std::string_view text, std::string_view trace) {
  std::string entry = "[" + platform::formatLocal(platform::localNow(), "yyyy-MM-dd HH:mm:ss") + "] ";
  entry.append(text).append("  \n").append(trace).append("\n");
  platform::appendFile(platform::userFolder() + "/ClientLog.log", entry);
}

}  // namespace

// Without a current run nothing is logged, whatever the switch says.
bool GS_Debug::LogEnabled() { return platform::Run::current() && State().m_bEnableLog; }
void GS_Debug::EnableLog(bool on) { State().m_bEnableLog = on; }
bool GS_Debug::DebugModel() { return State().m_bDebugModel; }
void GS_Debug::SetDebugModel(bool on) { State().m_bDebugModel = on; }

void GS_Debug::RegisterLogMessageReceive() {
  if (!DebugModel()) return;
  // The handle is kept because UnregisterLogMessageReceive ends the registration through it.
  State().m_kReceiver = platform::addLogReceiver(
    [](const std::string& text, const std::string& trace, platform::LogKind) { SaveLogToPersistent(text, trace); });
}

void GS_Debug::UnregisterLogMessageReceive() {
  // Both calls test the debug switch, so it has to be set before registering and still be set
  // here.
  if (DebugModel()) State().m_kReceiver.reset();
}

// Depends on neither switch; the kind is not recorded and the trace stays empty.
void GS_Debug::WriteLog(std::string_view content, platform::LogKind) { SaveLogToPersistent(content, {}); }
