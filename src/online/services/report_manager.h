// The queue of analytics reports. Every event of the game goes through it, for one service each, and waits there until
// that service is ready. Nothing is sent at the moment of reporting, and what an event tells of the clock, the player
// or the device is read when it is sent.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

class UT_ReportManager {
public:
  enum ReportType : int {
    RT_CUSTOM = 0,
    RT_APP_OPEN = 10000,
    RT_START_DOWNLOAD_OBB = 10100,
    RT_OBB_DOWNLOAD_ERROR,
    RT_OBB_DOWNLOAD_SUCCESS,
    RT_LAUNCHER_START = 10200,
    RT_LAUNCHER_CHECK_OVERLAY_INSTALL,
    RT_START_GAME_INIT = 10300,
    RT_GAME_INIT_ERROR,
    RT_GAME_INIT_SUCCESS,
    RT_START_GAME_LOGIN = 10400,
    RT_GAME_LOGIN_ERROR,
    RT_GAME_LOGIN_SUCCESS,
    RT_START_PLAY_VIDORA_ADS = 10510,
    RT_PLAY_VIDORA_ADS_FAILED = 11511,
    RT_PLAY_VIDORA_ADS_SKIPPED,
    RT_PLAY_VIDORA_ADS_FINISHED,
    RT_UNLOCK_WORLD_AREA = 12010,
    RT_DEVICE_INFORMATION = 20000
  };
  enum ReportPlatform : int { RP_FIRE_BASE = 1, RP_APPSFLYER, RP_TALKING_DATA };  // product, attribution, play

  // Of a custom event. Product analytics takes every value as 64 bits, game analytics as the kind says.
  enum ParameterKind { PK_INT, PK_LONG, PK_ULONG };
  struct Parameter {
    std::string m_kName;
    int64_t m_lValue = 0;
    ParameterKind m_eKind = PK_INT;
    bool operator==(const Parameter&) const = default;
  };

  struct ReportEntry {
    uint32_t m_uiID = 0;
    std::string m_kEventName{};  // of a custom event
    ReportType m_eReportType = RT_CUSTOM;
    ReportPlatform m_eTargetPlatform = RP_FIRE_BASE;
    std::vector<Parameter> m_kParameters{};
  };

  static UT_ReportManager* Instance();
  void ReportEventAsync(ReportType eReportType, ReportPlatform eTargetPlatform);
  void ReportEventAsync(ReportPlatform eTargetPlatform, const std::string& kEventName);
  void ReportEventAsync_ToFireBase(const std::string& kEventName, const std::vector<Parameter>& kParameters);
  void ReportEventAsync_ToTalkingData(const std::string& kEventName, const std::vector<Parameter>& kParameters);
  // One report for each of the two services.
  void ReportToAnalyticsAndAttribution(ReportType eReportType);
  void ReportCustomEvent(const std::string& kEventName, const std::vector<Parameter>& kParameters);  // both analytics

  void OnUpdate();  // every frame, also during start-up; sends once a real second

  // Each warns when it is not.
  bool CanUseFireBase() const;
  bool CanUseAppsflyer() const;
  bool CanUseTalkingData() const;

  const std::map<uint32_t, ReportEntry>& WaitingReports() const { return m_kWaitReportMap; }

private:
  void _queue(ReportEntry kEntry);
  bool _canUse(ReportPlatform ePlatform) const;

  uint32_t m_uiLastID = 0;
  double m_fLastReportTime = 0;
  std::vector<uint32_t> m_kReportedIDList;
  std::map<uint32_t, ReportEntry> m_kWaitReportMap;
};
