// A list of listeners. Template files bind a control's event to a handler by name; code adds listeners itself.
// Listeners run in the order in which they were added, and may add, remove or destroy anything.
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace platform {

using ListenerId = int;

template<class... A>
class Event {
public:
  ListenerId add(std::function<void(A...)> call) {
    m_listeners.push_back(std::make_shared<Listener>(Listener{++m_last, std::move(call)}));
    return m_last;
  }
  void remove(ListenerId id) {
    std::erase_if(m_listeners, [id](const auto& l) { if (l->id != id) return false; l->id = 0; return true; });
  }
  void fire(A... arguments) const {
    if (m_listeners.empty()) return;
    const auto present = m_listeners;                // a listener may change the list
    for (const auto& listener : present)
      if (listener->id) listener->call(arguments...);
  }
  bool empty() const { return m_listeners.empty(); }
private:
  struct Listener { ListenerId id; std::function<void(A...)> call; };
  std::vector<std::shared_ptr<Listener>> m_listeners;
  ListenerId m_last = 0;
};

}  // namespace platform
