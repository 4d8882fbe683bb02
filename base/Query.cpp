/*
 * Builds and reads queries of "name=value" fields joined by "&". Escaping happens per name and per
 * value, so an "&" or "=" inside one never counts as a separator.
 */
#include "base/Query.h"

namespace Veltro {

void AddToQuery(std::string& query, std::string_view name, std::string_view value) {
  if (!query.empty()) query += '&';
  query.append(EscapeUrl(name)).append("=").append(EscapeUrl(value));
}

std::string WithQuery(std::string url, std::string_view query) {
  if (query.empty()) return url;
  if (url.find('?') == std::string::npos) {
    url += '?';
  } else if (!url.ends_with('&')) {
    url += '&';
  }
  return url.append(query);
}

// Cut into its parts before they are unescaped, since what is escaped separates nothing.
std::vector<std::pair<std::string, Text>> ReadQuery(std::string_view query) {
  std::vector<std::pair<std::string, Text>> fields;
  for (const std::string_view field : Split(query, '&')) {
    if (field.empty()) continue;
    const std::size_t equals = field.find('=');
    // Without an "=", equals is npos and substr takes the whole field as the name.
    fields.emplace_back(UnescapeUrl(field.substr(0, equals)),
                        equals == field.npos ? Text() : UnescapeUrl(field.substr(equals + 1)));
  }
  return fields;
}

}  // namespace Veltro
