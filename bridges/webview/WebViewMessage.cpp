/*
 * Takes links apart into messages, and writes messages and script results as text.
 */
#include "bridges/webview/WebViewMessage.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Query.h"

namespace Veltro {

WebViewMessage WebViewMessage::FromLink(const std::string& link) {
  const std::size_t scheme = std::min(link.find(':'), link.size());
  const std::size_t query = std::min(link.find('?', scheme), link.size());
  std::string_view path = std::string_view(link).substr(scheme, query - scheme);
  path.remove_prefix(std::min(path.find_first_not_of(":/"), path.size()));
  WebViewMessage message{.Path = UnescapeUrl(path),
                         .Arguments = {},
                         .Scheme = ToLower(link.substr(0, scheme)),
                         .RawMessage = link};
  if (query == link.size()) return message;
  for (const auto& [name, value] : ReadQuery(std::string_view(link).substr(query + 1))) {
    // A name without "=" stays as an argument with an empty value.
    message.Arguments.Set(name, value.value_or(""));
  }
  return message;
}

std::string ToText(const TextMap& arguments) {
  std::vector<std::string> entries;
  for (const auto& [name, value] : arguments) entries.push_back(Format("{0}={1}", name, value));
  return Join(entries, ";");
}

std::string ToText(IWebViewMessage& message) {
  return Format("Path:[{0}] Arguments:[{1}] Scheme:[{2}] RawMessage:{3}", message.Path, message.Arguments,
                message.Scheme, message.RawMessage);
}

std::string ToText(IWebViewResultPayload& payload) {
  return Format("Identifier:{0} ResultCode:{1} Data:{2}", payload.Identifier, payload.ResultCode,
                payload.Data);
}

}  // namespace Veltro
