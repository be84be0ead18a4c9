// The base of everything that speaks to an outside service for the game.
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

class SDK_Base {
public:
  virtual ~SDK_Base() = default;
  bool IsInit() const { return m_bInit; }
  virtual void Init() {}
  virtual void OnUpdate(double /*fCurrentTime*/) {}
  virtual void UnInit() { m_kLife = std::make_shared<char>(); }

protected:
  // A callback for the service. It does nothing any more once this was stopped or is gone.
  template<class F> auto WhileInUse(F kCallback) const {
    return [kLife = std::weak_ptr(m_kLife), kCallback = std::move(kCallback)](auto&&... kArguments) {
      if (!kLife.expired()) kCallback(std::forward<decltype(kArguments)>(kArguments)...);
    };
  }
  // A line with the local time, in debug versions only.
  static void _recordDebugLog(const std::string& kRecord, const std::vector<std::string>& kArguments = {});

  bool m_bInit = false;

private:
  std::shared_ptr<char> m_kLife = std::make_shared<char>();
};
