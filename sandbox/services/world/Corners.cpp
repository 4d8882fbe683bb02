#include "sandbox/services/world/Corners.h"

namespace Veltro {

void Corners::Write(JsonWriter& json) const {
  json.BeginObject();
  for (const auto& [name, corner] : corners_) {
    if (!corner.Value.has_value()) {
      json.Key(name).Value(*corner.Json);
      continue;
    }
    const std::string text = corner.ToText(corner.Value);
    if (text != corner.ToText({})) json.Key(name).Value(*KeptJson::Parse(text));
  }
  json.EndObject();
}

void Corners::Read(const KeptJson& document, const JsonValue& json) {
  for (const auto& [name, corner] : json.EachMember()) {
    corners_[std::string(name)].Json = document.Keep(corner);
  }
}

}  // namespace Veltro
