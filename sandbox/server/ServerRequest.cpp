/*
 * Takes the recorded request apart on demand: its path, its query and the fields of its form,
 * URL-encoded or multipart. Query and Form parse anew at each call, and Field and Fields go
 * through the results of both, the query first. A malformed multipart body throws a
 * FormatException.
 */
#include "sandbox/server/ServerRequest.h"

#include <algorithm>

#include "base/Exception.h"
#include "base/Query.h"

namespace Veltro {
namespace {

std::vector<FormField> ReadUrlEncoded(std::string text) {
  // Done before ReadQuery sees the text, so that an escaped plus (%2B) isn't mistaken for a blank.
  std::ranges::replace(text, '+', ' ');  // as forms write blanks
  std::vector<FormField> fields;
  for (const auto& [name, value] : ReadQuery(text)) fields.push_back({name, value.value_or(""), {}, {}});
  return fields;
}

// The value of `name` in a header such as: form-data; name="picture"; filename="me.png"
Text Parameter(std::string_view header, std::string_view name) {
  while (!header.empty()) {
    // Skips to behind the next semicolon, or to the end if there is none. In: form-data;
    // name="a;b" the first round drops "form-data;", and the quoted value is then taken whole, so
    // its semicolon separates nothing.
    header.remove_prefix(std::min(header.find(';'), header.size() - 1) + 1);
    const std::size_t equals = header.find('=');
    if (equals == header.npos) return {};
    const std::string_view found = Trim(header.substr(0, equals));
    header.remove_prefix(equals + 1);
    const bool isQuoted = header.starts_with('"');
    if (isQuoted) header.remove_prefix(1);
    const std::string_view value = header.substr(0, header.find(isQuoted ? '"' : ';'));
    if (EqualsIgnoringCase(found, name)) return std::string(isQuoted ? value : Trim(value));
    header.remove_prefix(value.size());
  }
  return {};
}

// Takes what stands before the mark, and the mark with it.
std::string_view TakeUntil(std::string_view& text, std::string_view mark) {
  const std::size_t end = text.find(mark);
  if (end == text.npos) throw FormatException("The multipart body is incomplete.");
  const std::string_view taken = text.substr(0, end);
  text.remove_prefix(end + mark.size());
  return taken;
}

std::vector<FormField> ReadMultipart(std::string_view body, const std::string& boundary) {
  const std::string delimiter = "\r\n--" + boundary;
  std::vector<FormField> fields;
  // The first delimiter may open the body and then has no line break before it, so the search
  // leaves out the "\r\n".
  TakeUntil(body, std::string_view(delimiter).substr(2));
  // Behind a delimiter, "--" marks the end of the body; otherwise the line ends and another part
  // follows.
  while (!body.starts_with("--")) {
    TakeUntil(body, "\r\n");
    FormField field;
    for (std::string_view line; !(line = TakeUntil(body, "\r\n")).empty();) {
      const std::string_view name = line.substr(0, line.find(':'));
      // The minimum covers a line without a colon, whose name is the whole line and whose value is
      // then empty.
      const std::string_view value = Trim(line.substr(std::min(name.size() + 1, line.size())));
      if (EqualsIgnoringCase(name, "Content-Type")) field.Type = std::string(value);
      if (EqualsIgnoringCase(name, "Content-Disposition")) {
        field.Name = Parameter(value, "name").value_or("");
        field.FileName = Parameter(value, "filename");
      }
    }
    // The delimiter includes the line break before it, which therefore doesn't become part of the
    // value.
    field.Value = TakeUntil(body, delimiter);
    fields.push_back(std::move(field));
  }
  return fields;
}

}  // namespace

// The first of several headers with the same name wins.
Text FindHeader(const HttpHeaders& headers, std::string_view name) {
  for (const auto& [key, value] : headers) {
    if (EqualsIgnoringCase(key, name)) return value;
  }
  return {};
}

// Without a question mark find gives npos, and the whole target is the path. Nothing is decoded.
std::string ServerRequest::Path() const { return Target.substr(0, Target.find('?')); }

std::vector<FormField> ServerRequest::Query() const {
  const std::size_t mark = Target.find('?');
  return mark == Target.npos ? std::vector<FormField>() : ReadUrlEncoded(Target.substr(mark + 1));
}

std::vector<FormField> ServerRequest::Form() const {
  const std::string type = Header("Content-Type").value_or("");
  const std::string_view kind = Trim(std::string_view(type).substr(0, type.find(';')));
  if (EqualsIgnoringCase(kind, "application/x-www-form-urlencoded")) return ReadUrlEncoded(Body);
  if (!EqualsIgnoringCase(kind, "multipart/form-data")) return {};
  const Text boundary = Parameter(type, "boundary");
  if (!boundary) throw FormatException("The multipart body names no boundary.");
  return ReadMultipart(Body, *boundary);
}

Text ServerRequest::Field(std::string_view name) const {
  // Both lists are built before the search, so a broken multipart body throws even if the query
  // has the field.
  for (const auto& fields : {Query(), Form()}) {
    const auto field = std::ranges::find(fields, name, &FormField::Name);
    if (field != fields.end()) return field->Value;
  }
  return {};
}

std::vector<std::string> ServerRequest::Fields(std::string_view name) const {
  std::vector<std::string> values;
  for (const auto& fields : {Query(), Form()}) {
    for (const FormField& field : fields) {
      if (field.Name == name) values.push_back(field.Value);
    }
  }
  return values;
}

}  // namespace Veltro
