#pragma once

#include "base/Text.h"

namespace Veltro {

// The text as HTML and desktops show it. Quotes stay, so it is not for attributes.
inline std::string EscapeMarkup(std::string text) {
  for (const auto& [letter, escaped] : {std::pair("&", "&amp;"), {"<", "&lt;"}, {">", "&gt;"}}) {
    text = Replace(std::move(text), letter, escaped);
  }
  return text;
}

}  // namespace Veltro
