/*
 * Turns the collected fields into a request body and the content type that goes with it. A form of
 * plain values becomes one query-like string; a single field added as bytes sends the whole form
 * through the multipart writer instead. Encoding changes no field, so a form can be encoded again.
 */
#include "lumen/net/WebForm.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Query.h"
#include "base/Text.h"

namespace Lumen {
namespace {

// Names stand between quotes, on a line of their own.
std::string Quoted(std::string name) {
  // A raw quote or line break would end the name early: a"b goes out as a%22b.
  name = Veltro::Replace(std::move(name), "\"", "%22");
  name = Veltro::Replace(std::move(name), "\r", "%0D");
  return Veltro::Replace(std::move(name), "\n", "%0A");
}

}  // namespace

WebForm& WebForm::Add(std::string name, std::string value) {
  fields_.push_back({std::move(name), std::move(value), false});
  return *this;
}

WebForm& WebForm::AddBytes(std::string name, std::string bytes) {
  fields_.push_back({std::move(name), std::move(bytes), true});
  return *this;
}

WebForm::Encoded WebForm::Encode() const {
  if (std::ranges::any_of(fields_, &Field::IsFile)) return EncodeMultipart();
  std::string body;
  for (const Field& field : fields_) Veltro::AddToQuery(body, field.Name, field.Value);
  return {"application/x-www-form-urlencoded", body};
}

WebForm::Encoded WebForm::EncodeMultipart() const {
  std::string boundary;
  const auto stands = [&](const Field& field) { return field.Value.find(boundary) != std::string::npos; };
  int number = 0;
  // Values go in unescaped, so a boundary inside one would cut it short. If a value holds
  // form-boundary-1, form-boundary-2 is tried, and so on.
  do {
    boundary = Veltro::Format("form-boundary-{0}", ++number);
  } while (std::ranges::any_of(fields_, stands));

  std::string body;
  for (const Field& field : fields_) {
    const std::string name = Quoted(field.Name);
    body += Veltro::Format("--{0}\r\nContent-Disposition: form-data; name=\"{1}\"", boundary, name);
    if (field.IsFile)
      body += Veltro::Format("; filename=\"{0}\"\r\nContent-Type: application/octet-stream", name);
    body.append("\r\n\r\n").append(field.Value).append("\r\n");
  }
  body.append("--").append(boundary).append("--\r\n");
  return {"multipart/form-data; boundary=" + boundary, body};
}

}  // namespace Lumen
