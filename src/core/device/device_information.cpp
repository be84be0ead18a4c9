/*
 * Copies the device's facts in Init and derives the quality class from cores and memory. Battery,
 * network and language are asked of the device at each call instead. Init has to run before the
 * stored facts and the class are used; until then the class is the low one.
 */
#include "core/device/device_information.h"

#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "platform/ground/system/run.h"

namespace {

UT_DeviceInformation::DeviceQualityModel QualityOf(int iCores, int iMemoryMB) {
  // One strong value is enough for the high class, while the low class needs both to be weak: 8
  // cores with 2000 MB are high, 4 cores with 3000 MB are normal.
  if (iCores >= 8 || iMemoryMB >= 8000) return UT_DeviceInformation::DQM_HIGHT;
  if (iCores <= 4 && iMemoryMB <= 2000) return UT_DeviceInformation::DQM_LOW;
  return UT_DeviceInformation::DQM_NORMAL;
}

}  // namespace

UT_DeviceInformation* UT_DeviceInformation::Instance() { return TheManager<UT_DeviceInformation>(); }

void UT_DeviceInformation::Init(bool bDebugModel) {
  m_kFacts = platform::device().facts();
  m_eDeviceQualityModel = QualityOf(m_kFacts.cores, m_kFacts.memoryMB);
  if (!bDebugModel) return;
  // The getters read m_kFacts, so this follows the assignment above. Log also asks for its own
  // switch, so the debug flag alone prints nothing.
  GS_Debug::Log("Device Info:\n", "DeviceID:", DeviceID(), " \nDeviceName:", DeviceName(),
                " \nDeviceType:", DeviceType(), " \nOSName:", OSName(), " \nOSVersion:", OSVersion(),
                " \nProcessorType:", ProcessorType(), " \nProcessorCount:", ProcessorCount(),
                " \nProcessorFrequency:", ProcessorFrequency(), " \nGraphicsName:", GraphicsName(),
                " \nGraphicsDeviceID:", GraphicsDeviceID(), " \nSystemMemorySize:", SystemMemorySize(),
                " \nGraphicMemorySize:", GraphicMemorySize(), " \nDeviceMode:", DeviceMode(), " \n");
}

std::string UT_DeviceInformation::GraphicsDeviceType() const {
  // Judged by the run's show setting, not by asking the graphics driver. Needs a current run.
  return platform::Run::current()->settings().show == platform::Show::Nothing ? "Null" : "OpenGLES3";
}

float UT_DeviceInformation::BatteryLevel() const { return platform::device().battery(); }
int UT_DeviceInformation::BatteryStatus() const { return platform::device().batteryState(); }
int UT_DeviceInformation::NetworkStatus() const { return platform::device().network(); }

std::string UT_DeviceInformation::NetworkStatusStr() const {
  // Read once, so that both comparisons see the same status. Whatever is neither 1 nor 2 counts as
  // not reachable.
  const int iStatus = NetworkStatus();
  return iStatus == 1 ? "Cellular Data" : iStatus == 2 ? "WIFI" : "NotReachable";
}

std::string UT_DeviceInformation::SystemLanguage() const { return platform::device().facts().language; }

// "de_AT" gives "de"; of Chinese the region tells the script.
std::string UT_DeviceInformation::CountryCode() const {
  const std::string kLocale = SystemLanguage();
  // Without a separator this is npos, and the substr below then takes the whole locale as the
  // language.
  const size_t iEnd = kLocale.find_first_of("_-");
  const std::string kLanguage = kLocale.substr(0, iEnd);
  const std::string kRegion = iEnd == kLocale.npos ? "" : kLocale.substr(iEnd + 1);
  const auto isSmall = [](char c) { return c >= 'a' && c <= 'z'; };
  // Anything but two small letters, such as an empty locale or "C", falls back to English.
  if (kLanguage.size() != 2 || !isSmall(kLanguage[0]) || !isSmall(kLanguage[1])) return "en";
  if (kLanguage != "zh" || kRegion.empty()) return kLanguage;
  // These three regions share one code, so "zh_TW" gives "zh-Hant-HK".
  if (kRegion == "TW" || kRegion == "HK" || kRegion == "MO") return "zh-Hant-HK";
  // "zh_SG" gives "zh-CN"; another region gives plain "zh", as does Chinese without a region.
  return kRegion == "CN" || kRegion == "SG" ? "zh-CN" : "zh";
}
