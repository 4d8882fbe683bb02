/*
 * Wraps a link's text in label tags from the inside out, and identifies it by its Id, not by its
 * address.
 */
#include "bridges/notices/InTextHyperLink.h"

#include "base/Format.h"

namespace Veltro {

std::string InTextHyperLinkExtensions::GetConfiguredLink(const InTextHyperLink& link,
                                                         const HyperlinkTextConfiguration& configuration) {
  std::string text = link.Text;
  // Each step encloses the one before, so with both flags underline stands around bold.
  if (configuration.IsTextInBold) text = Format("<b>{0}</b>", text);
  if (configuration.IsTextUnderlined) text = Format("<u>{0}</u>", text);
  text = Format("<color=#{0}>{1}</color>", configuration.Color.Hex(), text);
  return Format("<link=\"{0}\">{1}</link>", link.Id, text);
}

}  // namespace Veltro
