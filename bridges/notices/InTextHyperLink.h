#pragma once

#include <cstdint>
#include <string>

#include "base/Guid.h"
#include "framework/ui/widgets/HyperlinkTextConfiguration.h"

namespace Veltro {

// A link that a notice writes as [text](address). Places and lengths count UTF-16 units of the notice.
struct InTextHyperLink {
  std::string Id = NewGuid();  // by which the shown text knows it

  std::string Text;
  std::int32_t TextStartIndex = 0;  // behind the bracket
  std::int32_t TextLength = 0;

  std::string Link;
  std::int32_t LinkStartIndex = 0;
  std::int32_t LinkLength = 0;

  std::int32_t EndOfHyperlinkIndex() const { return LinkStartIndex + LinkLength; }  // of the last parenthesis
};

namespace InTextHyperLinkExtensions {

// As labels show it.
std::string GetConfiguredLink(const InTextHyperLink& link, const HyperlinkTextConfiguration& configuration);

}  // namespace InTextHyperLinkExtensions
}  // namespace Veltro
