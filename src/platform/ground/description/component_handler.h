// A component's described function as the handler of an event: what a template file means by "OnBtn_Open(2)".
#pragma once

#include "platform/ground/description/class_info.h"
#include "platform/ground/objects/event.h"

#include <memory>
#include <string>

namespace platform {

class ComponentHandler : public Handler {
public:
  // Without a fixed argument the event's own ones are passed on, as many as the function takes.
  ComponentHandler(Component& target, const FunctionInfo& function) : m_target(target), m_function(&function) {}
  // None when the function does not take exactly this one argument.
  static std::shared_ptr<const Handler> withArgument(Component& target, const FunctionInfo&, std::string_view argument);

  void call(void* const* arguments, void* result) const override;
  std::shared_ptr<const Handler> ledIntoCopy() const;  // none when the target has no copy (Life::copy)
  bool calls(const Component& target, const FunctionInfo& function) const {
    return m_target == &target && m_function->name == function.name;
  }

private:
  Ref<Component> m_target;
  const FunctionInfo* m_function;
  struct Argument;
  std::shared_ptr<Argument> m_argument;
};

// Whether the function can take what the event gives.
bool takes(const FunctionInfo&, std::span<const ValueType* const> given);

}  // namespace platform
