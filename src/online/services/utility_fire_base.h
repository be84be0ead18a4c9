// Product analytics: named events with parameters. The service can be used once it has found everything that it needs.
#pragma once

#include "online/services/outside_services.h"
#include "online/services/sdk_base.h"

#include <atomic>

class SDK_Utility_FireBase : public SDK_Base {
public:
  using Parameters = std::vector<ProductAnalytics::Parameter>;

  void Init() override;
  void UnInit() override;
  void Authenticate(std::function<void(bool bAvailable)> kCallback);
  bool Available() const { return m_kCheck->m_bAvailable; }

  void AnalyticsLogEvent(const std::string& kEventName);
  void AnalyticsLogEvent(const std::string& kEventName, const std::string& kParamName, float fParamValue);
  void AnalyticsLogEvent(const std::string& kEventName, const std::string& kParamName, int iParamValue);
  void AnalyticsLogEvent(const std::string& kEventName, const std::string& kParamName, const std::string& kParamValue);
  void AnalyticsLogEvent(const std::string& kEventName, const Parameters& kParameters);

private:
  // The outcome of one check, which may arrive on another thread and after this was stopped.
  struct Check {
    std::atomic<bool> m_bAvailable = false;
    ProductAnalytics::App m_kFireBaseApp;
  };
  static void _checked(Check& kCheck, const std::string& kStatus);
  void _logEvent(const std::string& kEventName, const Parameters& kParameters);
  void _logOneParameter(const std::string& kEventName, const ProductAnalytics::Parameter& kParameter,
                        const std::string& kRecord);

  std::shared_ptr<Check> m_kCheck = std::make_shared<Check>();
};
