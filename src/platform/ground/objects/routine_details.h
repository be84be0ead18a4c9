// How routines wait and go on. Included by routine.h.
#pragma once

#include <exception>

namespace platform {

// One started routine with all routines nested in it.
class RoutineState : public std::enable_shared_from_this<RoutineState> {
public:
  const Component* host = nullptr;
  Routine::Handle outermost;
  bool running = false;  // on the call stack at this moment
  bool ended = false;
  void end();  // frees the coroutines: at once, or when the running one next waits
};

// What a waiting routine waits for.
class RoutineWait {
public:
  virtual ~RoutineWait() = default;
  virtual bool done() const = 0;
};
template<class Request> class RequestWait : public RoutineWait {
public:
  explicit RequestWait(std::shared_ptr<Request> request) : m_request(std::move(request)) {}
  bool done() const override { return m_request->done(); }

private:
  std::shared_ptr<Request> m_request;
};

struct Routine::promise_type {
  RoutineState* state = nullptr;
  std::coroutine_handle<> outer;  // the routine that awaits this one
  std::exception_ptr exception;

  struct End {
    bool await_ready() noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle handle) noexcept {
      const auto outer = handle.promise().outer;
      return outer ? outer : std::noop_coroutine();
    }
    void await_resume() noexcept {}
  };
  struct Wait {
    bool ready = false;
    bool await_ready() const { return ready; }
    void await_suspend(std::coroutine_handle<>) const {}
    void await_resume() const {}
  };
  struct Nested {
    Handle inner;
    bool await_ready() const { return inner.done(); }
    Handle await_suspend(Handle outer) const {
      inner.promise().state = outer.promise().state;
      inner.promise().outer = outer;
      return inner;
    }
    void await_resume() const {
      if (inner.promise().exception) std::rethrow_exception(inner.promise().exception);
    }
  };

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() { return {}; }
  End final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { exception = std::current_exception(); }

  Wait await_transform(NextFrame);
  Wait await_transform(EndOfFrame);
  Wait await_transform(Seconds);
  Nested await_transform(const Routine& routine) { return {routine.m_handle}; }
  template<class Request> Wait await_transform(std::shared_ptr<Request> request) {
    if (!request || request->done()) return {true};
    return waitFor(std::make_unique<RequestWait<Request>>(std::move(request)));
  }

private:
  Wait waitFor(std::unique_ptr<RoutineWait>);
};

}  // namespace platform
