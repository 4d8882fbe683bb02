/*
 * Reads a material's named values from JSON and looks them up or sets them, each kept as a Vector4
 * whatever its form in the data.
 */
#include "lumen/drawing/Material.h"

#include "base/Classes.h"
#include "base/Format.h"

namespace Lumen {

DESCRIBE(Material, (Asset), (Effect, Values))

void ReadField(MaterialValues& values, Veltro::JsonValue json, Veltro::FieldContext& context) {
  for (const auto& [name, value] : json.EachMember()) {
    context.At({".", name}, [&, name = name, value = value] {
      Vector4 read;
      if (value.IsString()) {
        Lumen::Color color;
        ReadField(color, value, context);
        read = {color.R, color.G, color.B, color.A};
      } else if (value.IsArray()) {
        // The list is written through a pointer to X, so the four parts must lie in a row; a
        // shorter list leaves the rest as they were.
        float* part = &read.X;
        if (value.Size() > 4) throw Veltro::JsonException("a vector has four numbers at most");
        for (const Veltro::JsonValue item : value.EachItem()) *part++ = item.AsFloat();
      } else {
        read.X = value.AsFloat();
      }
      values.All.insert_or_assign(std::string(name), read);
    });
  }
}

Vector4 Material::Vector(std::string_view name) const {
  const auto value = Values.All.find(name);
  return value == Values.All.end() ? Vector4() : value->second;
}

void Material::SetVector(std::string_view name, Vector4 value) {
  Vector4& now = Values.All[std::string(name)];
  // Setting the same value again counts as no change. A new name set to Vector4's default is still
  // added, so Has finds it.
  if (now == value) return;
  now = value;
  ++changes_;
}

Veltro::Ref<Material> Material::Copy() const { return Veltro::MakeRef<Material>(*this); }

}  // namespace Lumen
