// The facts of the player's device, read once at launch, and the device class that follows from them. The class sets
// the default graphic level and how many resources load side by side.
#pragma once

#include "platform/ground/system/device.h"

#include <string>

class UT_DeviceInformation {
public:
  enum class DeviceQualityModel : int { DQM_LOW, DQM_NORMAL, DQM_HIGHT };
  using enum DeviceQualityModel;

  static UT_DeviceInformation* Instance();
  void Init(bool bDebugModel);  // logs the facts in a debug version

  const std::string& DeviceID() const { return m_kFacts.id; }
  const std::string& DeviceName() const { return m_kFacts.name; }
  const std::string& DeviceType() const { return m_kFacts.kind; }
  const std::string& DeviceIDFA() const { return m_kDeviceIDFA; }
  const std::string& DeviceMode() const { return m_kFacts.model; }
  const std::string& OSName() const { return m_kFacts.system; }
  const std::string& OSVersion() const { return m_kFacts.system; }
  const std::string& ProcessorType() const { return m_kFacts.processor; }
  int ProcessorCount() const { return m_kFacts.cores; }
  int ProcessorFrequency() const { return m_kFacts.processorMHz; }
  const std::string& GraphicsName() const { return m_kFacts.graphics; }
  int GraphicsDeviceID() const { return m_kFacts.graphicsId; }
  int SystemMemorySize() const { return m_kFacts.memoryMB; }
  int GraphicMemorySize() const { return m_kFacts.graphicsMemoryMB; }
  DeviceQualityModel DeviceQualityLevel() const { return m_eDeviceQualityModel; }

  // Asked of the device at each call.
  std::string GraphicsDeviceType() const;
  float BatteryLevel() const;  // 0 to 1; -1 when it cannot be read
  int BatteryStatus() const;   // unknown, charging, discharging, not charging, full
  int NetworkStatus() const;   // none, mobile, local
  std::string NetworkStatusStr() const;
  std::string SystemLanguage() const;
  std::string CountryCode() const;  // the code of the system's language

private:
  platform::DeviceFacts m_kFacts;
  std::string m_kDeviceIDFA;  // an advertising id; never read
  DeviceQualityModel m_eDeviceQualityModel = DQM_LOW;
};
