#pragma once

#include <vector>

#include "base/Text.h"
#include "bridges/notices/InTextHyperLink.h"

namespace Veltro {

// Finds the links of a notice, [text](address), from left to right. Only web addresses make one.
struct HyperlinkUtil {
  static bool HasHyperlink(const Text& text);
  static std::vector<InTextHyperLink> GetHyperlinks(const Text& text);
};

}  // namespace Veltro
