// Pictures are drawn and files are read when they are first asked for, which may be in the middle of a fight or in the
// frame in which a screen opens. What an object names here is loaded in the background from its first frame on, and
// then stays for the rest of the run.
#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/element.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/component.h"
#include "platform/ground/system/singles.h"
#include "platform/picture/material.h"
#include "platform/picture/sprite.h"
#include "platform/sound/sound.h"

#include <map>

using namespace platform;

class RD_LoadAhead : public Component, public ContentChecked {
public:
  void firstFrame() override;
  void frame() override;
  void checkContent(const TellFault& Tell) const override;

  std::vector<std::string> m_kAtlases, m_kMaterials, m_kSounds, m_kTemplates;
  BOOST_DESCRIBE_CLASS(RD_LoadAhead, (Component), (m_kAtlases, m_kMaterials, m_kSounds, m_kTemplates), (), ())

private:
  size_t m_iArrivedTemplates = 0;
};

PLATFORM_CLASS(RD_LoadAhead)

namespace {

template<class T> struct Kept {
  std::map<std::string, std::shared_ptr<ResourceRequest<T>>> m_kRequests;
};

// Only the first call for a path starts a load.
template<class T> const ResourceRequest<T>& Keep(const std::string& kPath) {
  auto& kRequest = single<Kept<T>>().m_kRequests[kPath];
  if (!kRequest) kRequest = loadAsync<T>(kPath);
  return *kRequest;
}

template<class T> void CheckAll(const std::vector<std::string>& kPaths, const TellFault& Tell) {
  for (const std::string& kPath : kPaths)
    if (!load<T>(kPath)) Tell("there is no " + kPath + " to load ahead");
}

}  // namespace

void RD_LoadAhead::firstFrame() {
  for (const std::string& kPath : m_kAtlases) Keep<Atlas>(kPath);
  for (const std::string& kPath : m_kMaterials) Keep<Material>(kPath);
  for (const std::string& kPath : m_kSounds) Keep<Sound>(kPath);
}

// A template is built in the frame in which it arrives, so they are asked for one after the other.
void RD_LoadAhead::frame() {
  if (m_iArrivedTemplates == m_kTemplates.size()) return;
  if (Keep<ObjectTemplate>(m_kTemplates[m_iArrivedTemplates]).done()) ++m_iArrivedTemplates;
}

void RD_LoadAhead::checkContent(const TellFault& Tell) const {
  CheckAll<Atlas>(m_kAtlases, Tell);
  CheckAll<Material>(m_kMaterials, Tell);
  CheckAll<Sound>(m_kSounds, Tell);
  CheckAll<ObjectTemplate>(m_kTemplates, Tell);
}
