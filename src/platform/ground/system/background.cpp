/*
 * Runs calls on worker threads and reports their end on the main thread. start() queues a work and
 * wakes an idle thread or adds one; serve() takes works from the queue and runs them. A worker
 * only marks a work as finished. It becomes done when the main thread calls tellFinished() or when
 * someone waits for it.
 */
#include "platform/ground/system/background.h"

#include "platform/ground/system/background_works.h"
#include "platform/ground/system/log.h"
#include "platform/ground/system/run.h"

#include <exception>

namespace platform {

std::shared_ptr<BackgroundWork> inBackground(std::function<void()> call) {
  return single<BackgroundWorks>().start(std::move(call));
}

class BackgroundWorks::Work : public BackgroundWork {
public:
  explicit Work(std::function<void()> call) : m_call(std::move(call)) {}

  void run() {
    try {
      m_call();
    } catch (const std::exception& exception) {
      // An empty m_error means success, so an exception with an empty text needs one of its own.
      m_error = *exception.what() ? exception.what() : "failed without a text";
    } catch (...) {
      m_error = "failed without a text";
    }
    if (!m_error.empty()) logMessage(LogKind::exception, "Work in the background: " + m_error);
    // Set after m_error is written, so whoever sees true here also sees the complete text.
    m_finished = true;
    m_finished.notify_all();
  }

  bool finished() const { return m_finished; }
  void tell() {
    m_done = true;
    m_call = nullptr;  // on the main thread, to which the captured values belong
  }

  bool done() const override { return m_done; }
  void wait() override {
    m_finished.wait(false);
    m_done = true;
  }
  const std::string& error() const override { return m_error; }

private:
  std::function<void()> m_call;
  std::string m_error;
  std::atomic<bool> m_finished = false, m_done = false;
};

std::shared_ptr<BackgroundWork> BackgroundWorks::start(std::function<void()> call) {
  auto work = std::make_shared<Work>(std::move(call));
  if (Run::current()->settings().backgroundAtOnce) {
    work->run();
    work->tell();
    return work;
  }
  // Needs no lock, as only the main thread uses this list. It keeps the work until tell() has
  // released the call.
  m_inFlight.push_back(work);
  const std::lock_guard lock(m_mutex);
  m_queue.push_back(work);
  // A woken thread counts as idle until it has the lock again, so the whole queue is compared.
  // With one idle thread and two works queued, a new thread starts.
  if (m_idle >= m_queue.size()) m_wake.notify_one();
  else m_threads.emplace_back([this] { serve(); });  // works may wait for each other: each finds a thread
  return work;
}

void BackgroundWorks::serve() {
  std::unique_lock lock(m_mutex);
  for (;;) {
    ++m_idle;
    m_wake.wait(lock, [this] { return m_closing || !m_queue.empty(); });
    --m_idle;
    // Only closing wakes a thread with an empty queue, so works still queued are run before the
    // threads end.
    if (m_queue.empty()) return;
    const std::shared_ptr<Work> work = std::move(m_queue.front());
    m_queue.pop_front();
    lock.unlock();
    work->run();
    lock.lock();
  }
}

void BackgroundWorks::tellFinished() {
  std::erase_if(m_inFlight, [](const std::shared_ptr<Work>& work) {
    if (!work->finished()) return false;  // asked only once: it may finish at any moment
    work->tell();
    return true;
  });
}

void BackgroundWorks::joinAll() {
  {
    const std::lock_guard lock(m_mutex);
    // Changed under the lock, or a thread that is just about to sleep could miss the wake-up.
    m_closing = true;
  }
  m_wake.notify_all();
  for (std::thread& thread : m_threads) thread.join();
  m_threads.clear();
  m_closing = false;
  tellFinished();
}

}  // namespace platform
