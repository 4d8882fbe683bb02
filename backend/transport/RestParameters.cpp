/*
 * Flattens each typed value into plain name and text pairs when it is added, and later appends
 * these to an address as its query.
 */
#include "backend/transport/RestParameters.h"

#include "base/Query.h"

namespace Veltro {

void RestParameters::Add(const std::string& name, const UrlVariables::Value& value) {
  const bool isList =
      std::holds_alternative<List<std::string>>(value) || std::holds_alternative<List<std::int64_t>>(value);
  // A list "ids" becomes pairs named "ids[]"; a name that already ends so isn't suffixed twice.
  UrlVariables::EachField(
      isList && !name.ends_with("[]") ? name + "[]" : name, value,
      [this](const std::string& field, const std::string& text) { pairs_.emplace_back(field, text); });
}

std::string RestParameters::AppendTo(std::string url) const {
  std::string query;
  for (const auto& [name, value] : pairs_) AddToQuery(query, name, value);
  return WithQuery(std::move(url), query);
}

}  // namespace Veltro
