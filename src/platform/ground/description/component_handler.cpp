/*
 * Lets an event call a described function of a component, with the event's arguments or with one
 * fixed argument read from text. A handler can also make its counterpart for the target's copy,
 * which shares the fixed argument.
 */
#include "platform/ground/description/component_handler.h"

#include "platform/ground/description/value_text.h"
#include "platform/ground/objects/guarded.h"

namespace platform {

struct ComponentHandler::Argument {
  // Stands before the value, so that it is destroyed after it.
  std::string text;  // what the value may look at
  ValueRoom value;
  Argument(const ValueType& type, std::string_view t) : text(t), value(type) { value.construct(); }
};

std::shared_ptr<const Handler> ComponentHandler::withArgument(Component& target, const FunctionInfo& function,
                                                              std::string_view argument) {
  if (function.parameters.size() != 1) return nullptr;
  const ValueType& type = *function.parameters[0];
  auto handler = std::make_shared<ComponentHandler>(target, function);
  handler->m_argument = std::make_shared<Argument>(type, argument);
  // Reads from the handler's own text, as the caller's may be gone when the event comes.
  // Unreadable text gives null.
  return readValue(type, handler->m_argument->text, handler->m_argument->value.at()) ? handler : nullptr;
}

void ComponentHandler::call(void* const* arguments, void*) const {
  // Without a target the event passes with no effect.
  Component* target = m_target.get();
  if (!target) return;
  void* const fixed[] = {m_argument ? m_argument->value.at() : nullptr};
  guarded(m_function->name,
          [&] { m_function->callAndDrop(dynamic_cast<void*>(target), m_argument ? fixed : arguments); });
}

std::shared_ptr<const Handler> ComponentHandler::ledIntoCopy() const {
  Component* target = m_target.get();
  Referable::Life* life = target ? target->lifeIfAny() : nullptr;
  if (!life || !life->copy) return nullptr;
  auto handler = std::make_shared<ComponentHandler>(static_cast<Component&>(*life->copy), *m_function);
  handler->m_argument = m_argument;
  return handler;
}

// Surplus arguments are dropped from the end: an event giving int and string fits f() and f(int),
// but not f(string).
bool takes(const FunctionInfo& function, std::span<const ValueType* const> given) {
  if (function.parameters.size() > given.size()) return false;
  for (size_t i = 0; i < function.parameters.size(); ++i) {
    const ValueType &wanted = *function.parameters[i], &have = *given[i];
    if (wanted.kind != have.kind || wanted.size != have.size || wanted.className != have.className) return false;
  }
  return true;
}

}  // namespace platform
