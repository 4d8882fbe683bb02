#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "lumen/assets/Asset.h"
#include "lumen/scene/Values.h"

namespace Lumen {

enum class Effect : std::int32_t {
  Plain,  // the picture
  Shine,  // a diagonal band of light runs over it: "_ShinePos" 0 to 1, scale and offset of "_ShineTex"
  Font    // glyphs: "_FaceColor", "_OutlineColor", and "_OutlineWidth" in units
};
BOOST_DESCRIBE_ENUM(Effect, Plain, Shine, Font)

// Numbers, vectors and colours by name. In data a number, a list of numbers or a colour.
struct MaterialValues {
  std::map<std::string, Vector4, std::less<>> All;
};
void ReadField(MaterialValues& values, Veltro::JsonValue json, Veltro::FieldContext& context);

// How a graphic is drawn: by which effect, with which values. One that was never set reads 0, and one that
// the effect doesn't know changes nothing.
class Material final : public Asset {
 public:
  Lumen::Effect Effect = Lumen::Effect::Plain;
  MaterialValues Values;

  float Real(std::string_view name) const { return Vector(name).X; }
  void SetReal(std::string_view name, float value) { SetVector(name, {value}); }
  Vector4 Vector(std::string_view name) const;
  void SetVector(std::string_view name, Vector4 value);
  bool Has(std::string_view name) const { return Values.All.contains(name); }
  // How a texture lies on the picture.
  void SetPlacement(std::string_view texture, Vector2 scale, Vector2 offset) {
    SetVector(texture, {scale.X, scale.Y, offset.X, offset.Y});
  }

  // One of its own, for whoever wants to change the values.
  Veltro::Ref<Material> Copy() const;

  std::uint64_t Changes() const { return changes_; }

 private:
  std::uint64_t changes_ = 0;
};

}  // namespace Lumen
