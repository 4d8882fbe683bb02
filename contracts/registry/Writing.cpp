/*
 * Wraps the members a record writes in one JSON object and returns its text, and throws on behalf
 * of the Converter template for values it has no name for.
 */
#include "contracts/registry/Writing.h"

#include "base/Format.h"

namespace Veltro {

std::string WritableRecord::ToJson() const {
  JsonWriter json;
  json.BeginObject();
  Write(json);
  return std::move(json.EndObject()).Text();
}

void ThrowUnsupportedText(const Text& text) { throw Exception(Format("Unsupported string {0}", text)); }

void ThrowUnsupportedValue(std::int64_t value) {
  throw Exception(Format("Unsupported enum value {0}", value));
}

}  // namespace Veltro
