#include "bridges/notices/HyperlinkUtil.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <optional>

namespace Veltro {
namespace {

constexpr std::size_t None = std::string_view::npos;

// Where a link's words and its address begin and end, in bytes.
struct Found {
  std::size_t Text, TextEnd, Link, LinkEnd;
};

// Blanks may stand between a link's bracket and the parenthesis of its address.
std::size_t FindAddressBehind(std::string_view text, std::size_t bracket) {
  std::string_view rest = text.substr(bracket + 1);
  for (std::string_view next = rest;
       !next.empty() && u_isUWhiteSpace(static_cast<UChar32>(TakeCharacter(next)));) {
    rest = next;
  }
  if (!rest.starts_with("(http")) return None;
  const std::size_t start = text.size() - rest.size();
  const std::size_t colon = std::min(text.find_first_not_of('s', start + 5), text.size());
  return text.substr(colon).starts_with("://") ? start + 1 : None;
}

// A notice may be long and full of brackets, so none is looked at twice.
std::optional<Found> FindLink(std::string_view text, std::size_t from) {
  for (;;) {
    const std::size_t open = text.find('[', from);
    const std::size_t close = text.find(']', open);
    if (close == None) return {};
    from = close + 1;
    const std::size_t address = FindAddressBehind(text, close);
    if (address == None) continue;
    const std::size_t end = text.find(')', address);
    if (end == None) return {};
    return Found{open + 1, close, address, end};
  }
}

}  // namespace

bool HyperlinkUtil::HasHyperlink(const Text& text) { return FindLink(text.value_or(""), 0).has_value(); }

std::vector<InTextHyperLink> HyperlinkUtil::GetHyperlinks(const Text& text) {
  const std::string_view all = text ? std::string_view(*text) : "";
  std::size_t place = 0;
  std::int32_t units = 0;  // of UTF-16, up to there
  const auto goTo = [&](std::size_t next) {
    units += static_cast<std::int32_t>(ToUtf16(all.substr(place, next - place)).size());
    place = next;
    return units;
  };
  std::vector<InTextHyperLink> links;
  while (const auto found = FindLink(all, place)) {
    InTextHyperLink& link = links.emplace_back();
    link.Text = all.substr(found->Text, found->TextEnd - found->Text);
    link.TextStartIndex = goTo(found->Text);
    link.TextLength = goTo(found->TextEnd) - link.TextStartIndex;
    link.Link = all.substr(found->Link, found->LinkEnd - found->Link);
    link.LinkStartIndex = goTo(found->Link);
    link.LinkLength = goTo(found->LinkEnd) - link.LinkStartIndex;
  }
  return links;
}

}  // namespace Veltro
