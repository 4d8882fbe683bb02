/*
 * Turns HTTP methods into their names and back through one table, and throws for whatever the
 * table doesn't hold.
 */
#include "backend/transport/RequestBuilder.h"

namespace Veltro::Networking {
namespace {

// A new enumerator needs its row here too, or AsString throws for it.
constexpr auto Methods = NamesOf<HttpMethod>({{HttpMethod::Get, "GET"},
                                              {HttpMethod::Post, "POST"},
                                              {HttpMethod::Create, "CREATE"},
                                              {HttpMethod::Put, "PUT"},
                                              {HttpMethod::Delete, "DELETE"},
                                              {HttpMethod::Fetch, "FETCH"},
                                              {HttpMethod::Patch, "PATCH"},
                                              {HttpMethod::Head, "HEAD"}});

}  // namespace

std::string HttpMethodExtension::AsString(HttpMethod method) {
  const std::string_view text = Methods.Text(method);
  // A method without a row has an empty text, as for a stray number cast to HttpMethod.
  if (text.empty()) throw ArgumentException("There is no such method");
  return std::string(text);
}

HttpMethod HttpMethodExtension::FromString(std::string_view text) {
  // The table holds capitals, so "get" is looked up as "GET".
  const auto method = Methods.Find(ToUpper(text));
  if (!method) throw ArgumentException("Can not create HttpMethod from given value");
  return *method;
}

}  // namespace Veltro::Networking
