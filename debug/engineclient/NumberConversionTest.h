#pragma once

#include <cstdint>
#include <string_view>

#include "lumen/scene/Component.h"

namespace Veltro {

// Parses numbers by hand, as the page's render messages carry them, and logs each.
class NumberConversionTest final : public Lumen::Component {
 public:
  // 0 for a text with anything but digits, points and one leading "-".
  static float ParseFloat(std::string_view text);
  static std::int32_t ParseInteger(std::string_view text);

 private:
  void WhenDebugGui() override;

  void DoFloatTest() const;
  void DoIntTest() const;
};

}  // namespace Veltro
