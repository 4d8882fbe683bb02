#pragma once

#include <string_view>

namespace Veltro {

// From now on a fake stands in front of the app's own model: "wallet" or "facebook". It has to be said before
// the first scene loads. False if there is no such fake.
bool UseFakeModel(std::string_view name);

}  // namespace Veltro
