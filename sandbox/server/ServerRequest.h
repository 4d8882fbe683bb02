#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Veltro {

using HttpHeaders = std::vector<std::pair<std::string, std::string>>;

// The first header of that name, in whatever case.
Text FindHeader(const HttpHeaders& headers, std::string_view name);

// A field of a query or a form. A file in a form also has its name and type.
struct FormField {
  std::string Name;
  std::string Value;
  Text FileName;
  Text Type;
};

// A request as it arrived.
struct ServerRequest {
  std::string Method;
  std::string Target;  // path and query, still escaped
  HttpHeaders Headers;
  std::string Body;
  DateTime Time;

  std::string Path() const;
  Text Header(std::string_view name) const { return FindHeader(Headers, name); }

  std::vector<FormField> Query() const;
  // The fields of a url-encoded or multipart body; other bodies have none. Throws a FormatException when a
  // multipart body is damaged.
  std::vector<FormField> Form() const;
  // The first field of that name in the query, else in the form.
  Text Field(std::string_view name) const;
  std::vector<std::string> Fields(std::string_view name) const;  // all of them, in this order
  KeptJson Json() const { return KeptJson::Parse(Body); }
};

}  // namespace Veltro
