/*
 * Finds a test by walking the list and comparing ExperimentName; a null list and an unmatched name
 * both give null.
 */
#include "contracts/configuration/ABTestExtensions.h"

#include <algorithm>

namespace Veltro {

Ref<IAbTest> ABTestExtensions::Get(const List<Ref<IAbTest>>& tests, std::string_view name) {
  if (!tests) return nullptr;
  const auto found =
      std::ranges::find_if(*tests, [name](const Ref<IAbTest>& test) { return test->ExperimentName == name; });
  return found == tests->end() ? nullptr : *found;
}

}  // namespace Veltro
