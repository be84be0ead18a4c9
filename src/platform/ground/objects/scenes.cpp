/*
 * Queues requests for scene changes and carries them out when makeDueChanges is called. loadScene
 * queues no request, so change() reads the file itself; loadSceneAsync starts reading at once, and
 * its change waits until that is done. The SceneLoad handed to the caller is shared with the queue
 * entry, and change() fills it in last.
 */
#include "platform/ground/objects/scenes.h"

#include "platform/ground/objects/object_tree.h"
#include "platform/ground/objects/prototype.h"
#include "platform/ground/objects/scene_changes.h"
#include "platform/ground/system/files.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

namespace platform {

void loadScene(std::string_view name) { single<SceneChanges>().ask(name, nullptr); }

std::shared_ptr<SceneLoad> loadSceneAsync(std::string_view name) {
  return single<SceneChanges>().ask(name, loadAsync<SceneFile>(SceneChanges::fileOf(name)));
}

std::vector<SceneObject*> sceneRoots(std::string_view name) {
  if (name != single<SceneChanges>().present()) return {};
  return topLevelObjects(ObjectTree::loaded);
}

void keepAcrossLoads(SceneObject& topLevel) { single<ObjectTree>().keep(topLevel); }

std::shared_ptr<SceneLoad> SceneChanges::ask(std::string_view name, Request request) {
  m_asked.push_back({std::string(name), std::move(request), std::make_shared<SceneLoad>()});
  return m_asked.back().load;
}

void SceneChanges::makeDueChanges() {
  for (size_t i = 0; i < m_asked.size();) {  // callbacks of the new scene may ask for another
    if (m_asked[i].request && !m_asked[i].request->done()) {
      ++i;
      continue;
    }
    // Moved out and erased before the change, since a callback that asks for another scene may
    // move the vector's storage. The index stays, because the next entry has slid into this place.
    const Asked asked = std::move(m_asked[i]);
    m_asked.erase(m_asked.begin() + static_cast<std::ptrdiff_t>(i));
    change(asked);
  }
}

bool SceneChanges::changeNow(std::string_view name) {
  const auto load = std::make_shared<SceneLoad>();
  change({std::string(name), nullptr, load});
  return !load->failed();
}

void SceneChanges::change(const Asked& asked) {
  // Read before anything is destroyed, so a failure leaves the present scene as it is.
  const auto file = asked.request ? asked.request->result() : load<SceneFile>(fileOf(asked.name));
  if (file) {
    ObjectTree& tree = single<ObjectTree>();
    tree.destroyAll(ObjectTree::loaded);
    // Set before the objects are made, so their callbacks already find the new name in
    // sceneRoots().
    m_present = asked.name;
    copyTogether(file->roots, ObjectTree::loaded);
  } else if (!fileExists(packageFolder() + "/" + fileOf(asked.name) + ".xml")) {  // a damaged one was logged as such
    logMessage(LogKind::error, "There is no scene \"" + asked.name + "\"");
  }
  asked.load->m_failed = !file;
  asked.load->m_progress = 1;
  asked.load->m_done = true;
}

}  // namespace platform
