#pragma once

#include <string_view>

#include "contracts/configuration/AbTest.h"

namespace Veltro::ABTestExtensions {

// The first test of that name, or none.
Ref<IAbTest> Get(const List<Ref<IAbTest>>& tests, std::string_view name);

}  // namespace Veltro::ABTestExtensions
