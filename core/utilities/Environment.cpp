/*
 * Turns enumeration values into texts by using each value as an index into a fixed array, so the
 * texts must stay in the order of the enumerators.
 */
#include "core/utilities/Environment.h"

#include <array>

#include "base/Exception.h"
#include "base/Format.h"

namespace Veltro {
namespace {

template <std::size_t Count, class Enumeration>
const std::string& TextOf(const std::array<std::string, Count>& texts, Enumeration value) {
  // A negative value becomes a huge index, so one comparison catches it along with values past the
  // end: Platform::Invalid is 5, the array holds 5 texts, and it throws.
  const auto index = static_cast<std::size_t>(value);
  if (index >= Count) throw ArgumentException(Format("{0} has no text", static_cast<std::int64_t>(value)));
  return texts[index];
}

}  // namespace

const std::string& PlatformExtensions::AsString(Platform platform) {
  static const std::array<std::string, 5> texts{"Unknown", "iPad", "iPhone", "Android", "Amazon"};
  return TextOf(texts, platform);
}

const std::string& EnvironmentTypeExtensions::AsString(EnvironmentType environment) {
  static const std::array<std::string, 3> texts{"Staging", "UAT", "production"};
  return TextOf(texts, environment);
}

}  // namespace Veltro
