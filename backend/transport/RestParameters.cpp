#include "backend/transport/RestParameters.h"

#include "base/Format.h"

namespace Veltro {
namespace {

std::string Plain(bool value) { return value ? "true" : "false"; }
std::string Plain(const auto& value) { return ToText(value); }

}  // namespace

void RestParameters::Add(const std::string& name, const UrlVariables::Value& value) {
  std::visit(
      [&](const auto& content) {
        using Content = std::remove_cvref_t<decltype(content)>;
        if constexpr (std::same_as<Content, Text>) {
          if (content) pairs_.emplace_back(name, *content);
        } else if constexpr (std::same_as<Content, Bytes>) {
          pairs_.emplace_back(name, content.Data);
        } else if constexpr (std::same_as<Content, Ref<TextMap>>) {
          if (!content) return;
          for (const auto& [key, text] : *content) {
            if (text) pairs_.emplace_back(Format("{0}[{1}]", name, key), *text);
          }
        } else if constexpr (requires { content->size(); }) {
          if (!content) return;
          for (const auto& item : *content) Add(name.ends_with("[]") ? name : name + "[]", item);
        } else {
          pairs_.emplace_back(name, Plain(content));
        }
      },
      value);
}

std::string RestParameters::AppendTo(std::string url) const {
  char separator = url.find('?') == std::string::npos ? '?' : '&';
  for (const auto& [name, value] : pairs_) {
    url.append(1, separator).append(EscapeUrl(name)).append("=").append(EscapeUrl(value));
    separator = '&';
  }
  return url;
}

}  // namespace Veltro
