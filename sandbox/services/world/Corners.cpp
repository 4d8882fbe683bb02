/*
 * Keeps named pieces of JSON and decodes them once their kind is registered. Read just stores the
 * JSON, ReadAll decodes what has no value yet, and Write turns values back into text.
 */
#include "sandbox/services/world/Corners.h"

namespace Veltro {

std::map<std::string, const Corners::Kind*, std::less<>>& Corners::Kind::All() {
  static std::map<std::string, const Kind*, std::less<>> all;
  return all;
}

void Corners::Corner::Read(const Kind& kind) {
  Value = kind.Read(*Json);
  Type = &kind;
}

void Corners::Write(JsonWriter& json) const {
  json.BeginObject();
  for (const auto& [name, corner] : corners_) {
    // A corner that was not decoded is written as it was read, so unknown names survive.
    if (!corner.Value.has_value()) {
      json.Key(name).Value(*corner.Json);
      continue;
    }
    const std::string text = corner.Type->ToText(corner.Value);
    // Values whose text equals that of an empty one are left out.
    if (text != corner.Type->ToText({})) json.Key(name).Value(*KeptJson::Parse(text));
  }
  json.EndObject();
}

void Corners::Read(const KeptJson& document, const JsonValue& json) {
  for (const auto& [name, corner] : json.EachMember()) {
    corners_[std::string(name)].Json = document.Keep(corner);
  }
}

void Corners::ReadAll() {
  for (auto& [name, corner] : corners_) {
    const auto kind = Kind::All().find(name);
    if (!corner.Value.has_value() && kind != Kind::All().end()) corner.Read(*kind->second);
  }
}

Corners Corners::TakeSecrets() {
  Corners secrets;
  for (const auto& [name, kind] : Kind::All()) {
    // Extracting an absent name gives an empty node, whose insertion does nothing.
    if (kind->IsSecret) secrets.corners_.insert(corners_.extract(name));
  }
  return secrets;
}

}  // namespace Veltro
