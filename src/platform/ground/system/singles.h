// This run's one T, made at first use on the main thread and destroyed with the run, last made first.
#pragma once

namespace platform {

struct Singles {
  struct Holder {
    virtual ~Holder() = default;
  };
  template<class T> struct Held : Holder {
    T value;
  };
  static constexpr int most = 1024;
  static Holder* present[most];  // of the current run
  static int newIndex();
  static void made(int index, Holder*);
};
template<class T> T& single() {
  static const int index = Singles::newIndex();
  if (Singles::Holder* present = Singles::present[index]) return static_cast<Singles::Held<T>*>(present)->value;
  auto* fresh = new Singles::Held<T>;
  Singles::made(index, fresh);
  return fresh->value;
}

}  // namespace platform
