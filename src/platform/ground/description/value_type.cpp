/*
 * Instantiates the common value types once for the whole program, and handles references and lists
 * of them through Ref<Referable>, whatever their target type.
 */
#include "platform/ground/description/value_type.h"

namespace platform {

#define PLATFORM_MADE_HERE(...) template const ValueType valueType<__VA_ARGS__>;
PLATFORM_COMMON_TYPES(PLATFORM_MADE_HERE)

using AnyReference = Ref<Referable>;
using AnyReferences = std::vector<AnyReference>;

void endReference(void* reference) { static_cast<AnyReference*>(reference)->~AnyReference(); }
void constructReferences(void* list) { new (list) AnyReferences; }
void endReferences(void* list) { static_cast<AnyReferences*>(list)->~AnyReferences(); }

// Resizing may move the elements, so a view taken earlier must not be used afterwards.
ListView referencesIn(void* list, int64_t newSize) {
  auto& references = *static_cast<AnyReferences*>(list);
  if (newSize >= 0) references.resize(static_cast<size_t>(newSize));
  return {references.data(), references.size()};
}

}  // namespace platform
