#include "bridges/notices/HyperlinkUtil.h"

#include <unicode/uchar.h>

#include <algorithm>
#include <optional>

namespace Veltro {
namespace {

constexpr std::size_t None = std::u16string_view::npos;

// Blanks may stand between a link's bracket and the parenthesis of its address.
std::size_t FindAddressBehind(std::u16string_view text, std::size_t bracket) {
  const std::u16string_view rest = text.substr(bracket + 1);
  const auto parenthesis =
      std::ranges::find_if_not(rest, [](char16_t unit) { return u_isUWhiteSpace(unit); });
  const std::size_t start = bracket + 1 + static_cast<std::size_t>(parenthesis - rest.begin());
  if (!text.substr(start).starts_with(u"(http")) return None;
  const std::size_t colon = std::min(text.find_first_not_of(u's', start + 5), text.size());
  return text.substr(colon).starts_with(u"://") ? start + 1 : None;
}

// A notice may be long and full of brackets, so none is looked at twice.
std::optional<InTextHyperLink> FindLink(std::u16string_view text, std::size_t from) {
  for (;;) {
    const std::size_t open = text.find(u'[', from);
    const std::size_t close = text.find(u']', open);
    if (close == None) return {};
    from = close + 1;
    const std::size_t address = FindAddressBehind(text, close);
    if (address == None) continue;
    const std::size_t end = text.find(u')', address);
    if (end == None) return {};

    InTextHyperLink link;
    const auto take = [text](std::size_t start, std::size_t behind, std::string& part, std::int32_t& index,
                             std::int32_t& length) {
      part = ToUtf8(text.substr(start, behind - start));
      index = static_cast<std::int32_t>(start);
      length = static_cast<std::int32_t>(behind - start);
    };
    take(open + 1, close, link.Text, link.TextStartIndex, link.TextLength);
    take(address, end, link.Link, link.LinkStartIndex, link.LinkLength);
    return link;
  }
}

}  // namespace

bool HyperlinkUtil::HasHyperlink(const Text& text) {
  return FindLink(ToUtf16(text.value_or("")), 0).has_value();
}

std::vector<InTextHyperLink> HyperlinkUtil::GetHyperlinks(const Text& text) {
  const std::u16string units = ToUtf16(text.value_or(""));
  std::vector<InTextHyperLink> links;
  std::size_t end = 0;
  while (auto link = FindLink(units, end)) {
    end = static_cast<std::size_t>(link->EndOfHyperlinkIndex());
    links.push_back(*std::move(link));
  }
  return links;
}

}  // namespace Veltro
