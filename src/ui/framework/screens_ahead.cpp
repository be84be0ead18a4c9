#include "platform/ground/description/class_registration.h"
#include "platform/ground/description/templates.h"
#include "platform/ground/objects/component.h"
#include "platform/sound/sound.h"

using namespace platform;

// Has the large templates and the music of screens read in the background and keeps them, so that a first opening
// only has to copy its objects.
class UI_ScreensAhead : public Component {
public:
  void firstFrame() override;
  void frame() override;

  std::vector<std::string> m_kTemplatePaths, m_kMusicPaths;
  BOOST_DESCRIBE_CLASS(UI_ScreensAhead, (Component), (m_kTemplatePaths, m_kMusicPaths), (), ())

private:
  std::vector<std::shared_ptr<ResourceRequest<ObjectTemplate>>> m_kTemplates;
  std::vector<std::shared_ptr<ResourceRequest<Sound>>> m_kMusic;
};

PLATFORM_CLASS(UI_ScreensAhead)

void UI_ScreensAhead::firstFrame() {
  for (const std::string& kPath : m_kMusicPaths) m_kMusic.push_back(loadAsync<Sound>(kPath));
}

// A template is built in the frame in which it arrives, so they are asked for one after the other.
void UI_ScreensAhead::frame() {
  if (m_kTemplates.size() == m_kTemplatePaths.size()) return;
  if (!m_kTemplates.empty() && !m_kTemplates.back()->done()) return;
  m_kTemplates.push_back(loadAsync<ObjectTemplate>(m_kTemplatePaths[m_kTemplates.size()]));
}
