// The game's own log lines. One switch silences them all; what other code logs directly is not touched by it.
// In a debug version every message of the run, with its trace and the local time, is also appended to
// "ClientLog.log" in the user folder. The text is only joined when it is going to be shown.
#pragma once

#include "platform/ground/basics/text.h"
#include "platform/ground/system/log.h"

#include <string>
#include <string_view>
#include <type_traits>

class GS_Debug {
public:
  template<class... A> static void Log(const A&... parts) { Write(platform::LogKind::information, parts...); }
  template<class... A> static void LogWarning(const A&... parts) { Write(platform::LogKind::warning, parts...); }
  template<class... A> static void LogError(const A&... parts) { Write(platform::LogKind::error, parts...); }

  static void EnableLog(bool on);
  static bool DebugModel();
  static void SetDebugModel(bool on);
  static void RegisterLogMessageReceive();  // only in a debug version
  static void UnregisterLogMessageReceive();
  static void WriteLog(std::string_view content, platform::LogKind kind);

private:
  static bool LogEnabled();
  static void AppendPart(std::string& text, std::string_view part) { text += part; }
  template<class T> static std::enable_if_t<std::is_arithmetic_v<T>> AppendPart(std::string& text, T part) {
    if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>) text += platform::toText(part);
    else if constexpr (std::is_signed_v<T>) text += platform::toText(static_cast<int64_t>(part));
    else text += platform::toText(static_cast<uint64_t>(part));
  }
  template<class... A> static void Write(platform::LogKind kind, const A&... parts) {
    if (!LogEnabled()) return;
    std::string text;
    (AppendPart(text, parts), ...);
    platform::logMessage(kind, text);
  }
};
