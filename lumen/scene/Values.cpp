/*
 * Holds the longer arithmetic of the value types, and their way from JSON and into text. Angles
 * are degrees on the outside and radians within. The ReadField functions assign only after the
 * whole value has been read, so a field keeps its old value when they throw.
 */
#include "lumen/scene/Values.h"

#include <array>
#include <numbers>

#include "base/Format.h"
#include "base/Json.h"

namespace Lumen {
namespace {

using Veltro::Format;
using Veltro::JsonValue;

struct NamedColor {
  std::string_view name;
  Color color;
};

// As in CSS, green is the half-bright one and lime the full one. Names are matched exactly, in
// lower case. Colours given by three parts get the default alpha of 1.
constexpr std::array NamedColors{
    NamedColor{"white", White},          NamedColor{"black", Black},
    NamedColor{"clear", Clear},          NamedColor{"red", {1, 0, 0}},
    NamedColor{"green", {0, .5f, 0}},    NamedColor{"blue", {0, 0, 1}},
    NamedColor{"yellow", {1, 1, 0}},     NamedColor{"orange", {1, .65f, 0}},
    NamedColor{"purple", {.5f, 0, .5f}}, NamedColor{"cyan", {0, 1, 1}},
    NamedColor{"magenta", {1, 0, 1}},    NamedColor{"grey", {.5f, .5f, .5f}},
    NamedColor{"lime", {0, 1, 0}},       NamedColor{"brown", {.65f, .16f, .16f}},
};

template <std::size_t Count>
std::array<float, Count> Numbers(JsonValue json) {
  // The check also protects the loop below, which would write past the array if there were more
  // items.
  if (json.Size() != Count) throw Veltro::JsonException(Format("{0} numbers are expected", Count));
  std::array<float, Count> numbers;
  auto number = numbers.begin();
  for (const JsonValue item : json.EachItem()) *number++ = item.AsFloat();
  return numbers;
}

// The inverse functions give negative angles for turns the other way; a full turn is added to
// those, so -90 becomes 270.
float InDegrees(float angle) {
  const float degrees = angle * 180 / std::numbers::pi_v<float>;
  return degrees < 0 ? degrees + 360 : degrees;
}

}  // namespace

// A quaternion holds the sine and cosine of half the angle, hence the division by 360 instead of
// 180. For 450 degrees the remainder is 90 and half is a quarter of pi.
Quaternion Quaternion::AboutZ(float degrees) {
  // Full turns are taken off first: after many of them the last digits would be wrong.
  const float half = std::remainder(degrees, 360.f) * std::numbers::pi_v<float> / 360;
  return {0, 0, std::sin(half), std::cos(half)};
}

float Quaternion::AngleZ() const {
  return InDegrees(std::atan2(2 * (W * Z + X * Y), 1 - 2 * (Y * Y + Z * Z)));
}

Vector3 Quaternion::Angles() const {
  // Rounding can carry the sine slightly beyond 1, where asin would give NaN, so it is clamped.
  return {InDegrees(std::asin(std::clamp(2 * (W * X - Y * Z), -1.f, 1.f))),
          InDegrees(std::atan2(2 * (W * Y + X * Z), 1 - 2 * (X * X + Y * Y))),
          InDegrees(std::atan2(2 * (W * Z + X * Y), 1 - 2 * (X * X + Z * Z)))};
}

// The order matters: a * b turns by b first, then by a. Transform relies on this when it puts the
// parent's rotation on the left.
Quaternion Quaternion::operator*(const Quaternion& o) const {
  return {W * o.X + X * o.W + Y * o.Z - Z * o.Y, W * o.Y + Y * o.W + Z * o.X - X * o.Z,
          W * o.Z + Z * o.W + X * o.Y - Y * o.X, W * o.W - X * o.X - Y * o.Y - Z * o.Z};
}

Vector3 Quaternion::operator*(Vector3 p) const {
  // The point goes in as a quaternion with W 0. Inverse only flips signs, so the length of the
  // point is kept only if this quaternion has length 1.
  const Quaternion turned = *this * Quaternion{p.X, p.Y, p.Z, 0} * Inverse();
  return {turned.X, turned.Y, turned.Z};
}

Rect Intersection(const Rect& a, const Rect& b) {
  const float x = std::max(a.X, b.X);
  const float y = std::max(a.Y, b.Y);
  // Where the two don't meet, the difference is negative and becomes 0: spans 0 to 2 and 5 to 6
  // give x 5 and width 0.
  return {x, y, std::max(0.f, std::min(a.Max().X, b.Max().X) - x),
          std::max(0.f, std::min(a.Max().Y, b.Max().Y) - y)};
}

std::optional<Color> Color::Parse(std::string_view text) {
  if (!text.starts_with('#')) {
    const auto named = std::ranges::find(NamedColors, text, &NamedColor::name);
    return named == NamedColors.end() ? std::nullopt : std::optional(named->color);
  }
  text.remove_prefix(1);
  const bool brief = text.size() == 3 || text.size() == 4;
  if (!brief && text.size() != 6 && text.size() != 8) return std::nullopt;
  // Alpha stays 1 when there are only 3 or 6 digits.
  std::array<float, 4> parts{1, 1, 1, 1};
  for (std::size_t i = 0; i < text.size(); i += brief ? 1 : 2) {
    const int high = Veltro::HexDigit(text[i]);
    // In the brief form each digit counts twice: "#F80" reads as FF, 88 and 00, that is 1, 136 /
    // 255 and 0.
    const int low = Veltro::HexDigit(text[brief ? i : i + 1]);
    if (high < 0 || low < 0) return std::nullopt;
    parts[brief ? i : i / 2] = static_cast<float>(high * 16 + low) / 255;
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

// Alpha is left out, so a colour that goes through ToText and Parse comes back opaque. Parts are
// clamped and rounded: 0.5 gives 127.5, then 128, written as 80.
std::string Color::Hex() const {
  std::string bytes;
  for (const float part : {R, G, B})
    bytes += static_cast<char>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
  return Veltro::ToUpper(Veltro::HexText(bytes));
}

Vector2 Blend(Vector2 a, Vector2 b, float factor) {
  return {Blend(a.X, b.X, factor), Blend(a.Y, b.Y, factor)};
}
Vector3 Blend(Vector3 a, Vector3 b, float factor) {
  return {Blend(a.X, b.X, factor), Blend(a.Y, b.Y, factor), Blend(a.Z, b.Z, factor)};
}
Color Blend(const Color& a, const Color& b, float factor) {
  return {Blend(a.R, b.R, factor), Blend(a.G, b.G, factor), Blend(a.B, b.B, factor), Blend(a.A, b.A, factor)};
}

void ReadField(Vector2& value, JsonValue json, Veltro::FieldContext&) {
  const auto [x, y] = Numbers<2>(json);
  value = {x, y};
}
void ReadField(Vector3& value, JsonValue json, Veltro::FieldContext&) {
  const auto [x, y, z] = Numbers<3>(json);
  value = {x, y, z};
}
void ReadField(Vector4& value, JsonValue json, Veltro::FieldContext&) {
  const auto [x, y, z, w] = Numbers<4>(json);
  value = {x, y, z, w};
}
void ReadField(Rect& value, JsonValue json, Veltro::FieldContext&) {
  const auto [x, y, width, height] = Numbers<4>(json);
  value = {x, y, width, height};
}
void ReadField(Color& value, JsonValue json, Veltro::FieldContext&) {
  const auto color = Color::Parse(json.AsString());
  if (!color) throw Veltro::JsonException(Format("\"{0}\" is no colour", json.AsString()));
  value = *color;
}

std::string ToText(Vector2 v) { return Format("({0}, {1})", v.X, v.Y); }
std::string ToText(const Vector3& v) { return Format("({0}, {1}, {2})", v.X, v.Y, v.Z); }
std::string ToText(const Rect& r) { return Format("({0}, {1}, {2}, {3})", r.X, r.Y, r.Width, r.Height); }
std::string ToText(const Color& color) { return "#" + color.Hex(); }

}  // namespace Lumen
