/*
 * Small value types for positions, rotations, rectangles and colours, with the arithmetic that is
 * short enough to stay inline. Vector and colour operators work part by part, so a product of two
 * vectors is neither a dot nor a cross product. Defaults are neutral: zero vectors, a rotation
 * that changes nothing, opaque white as the factor that leaves a colour alone. Equality compares
 * floats exactly, so computed values that differ by rounding are not equal.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/FieldsFwd.h"

namespace Lumen {

struct Vector2 {
  float X = 0;
  float Y = 0;

  constexpr Vector2 operator+(Vector2 o) const { return {X + o.X, Y + o.Y}; }
  constexpr Vector2 operator-(Vector2 o) const { return {X - o.X, Y - o.Y}; }
  constexpr Vector2 operator*(Vector2 o) const { return {X * o.X, Y * o.Y}; }
  constexpr Vector2 operator*(float s) const { return {X * s, Y * s}; }
  // The divisor must have no zero part if the result is to be finite; only Vector3's division
  // handles that case.
  constexpr Vector2 operator/(Vector2 o) const { return {X / o.X, Y / o.Y}; }
  constexpr Vector2 operator/(float s) const { return {X / s, Y / s}; }
  constexpr bool operator==(const Vector2&) const = default;
  float Length() const { return std::hypot(X, Y); }
};

struct Vector3 {
  float X = 0;
  float Y = 0;
  float Z = 0;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
  // Not explicit, so a Vector2 can be passed wherever a Vector3 is expected, with Z 0. Flat goes
  // the other way and drops Z.
  constexpr Vector3(Vector2 v) : X(v.X), Y(v.Y) {}

  constexpr Vector3 operator+(Vector3 o) const { return {X + o.X, Y + o.Y, Z + o.Z}; }
  constexpr Vector3 operator-(Vector3 o) const { return {X - o.X, Y - o.Y, Z - o.Z}; }
  constexpr Vector3 operator*(Vector3 o) const { return {X * o.X, Y * o.Y, Z * o.Z}; }
  constexpr Vector3 operator*(float s) const { return {X * s, Y * s, Z * s}; }
  constexpr bool operator==(const Vector3&) const = default;
  constexpr Vector2 Flat() const { return {X, Y}; }
  float Length() const { return std::hypot(X, Y, Z); }
};

// Part by part; 0 where the divisor is 0.
constexpr Vector3 operator/(Vector3 a, Vector3 b) {
  // (6, 5, 4) / (2, 0, 4) gives (3, 0, 1). Transform::FromParent depends on this: an axis scaled
  // to 0 yields 0, not infinity or NaN.
  return {b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z};
}

struct Vector4 {
  float X = 0;
  float Y = 0;
  float Z = 0;
  float W = 0;

  constexpr bool operator==(const Vector4&) const = default;
};

// A rotation.
struct Quaternion {
  float X = 0;
  float Y = 0;
  float Z = 0;
  // With W 1 and the rest 0 this is the identity, which Transform::WorldPose compares against to
  // skip the turning.
  float W = 1;

  static Quaternion AboutZ(float degrees);
  float AngleZ() const;  // degrees in [0, 360)
  // The same for all three axes, when it turns about z first, then x, then y.
  Vector3 Angles() const;

  Quaternion operator*(const Quaternion& other) const;
  Vector3 operator*(Vector3 point) const;
  // The inverse only for a quaternion of length 1, as AboutZ makes it; there is no division by the
  // length.
  constexpr Quaternion Inverse() const { return {-X, -Y, -Z, W}; }
  // A quaternion and its negative mean the same rotation but are not equal here.
  constexpr bool operator==(const Quaternion&) const = default;
};

// An upright rectangle; y grows upwards.
struct Rect {
  float X = 0;
  float Y = 0;
  float Width = 0;
  float Height = 0;

  constexpr Vector2 Min() const { return {X, Y}; }
  constexpr Vector2 Max() const { return {X + Width, Y + Height}; }
  constexpr Vector2 Size() const { return {Width, Height}; }
  constexpr Vector2 Center() const { return {X + Width / 2, Y + Height / 2}; }
  // The left and lower edges belong to it, the right and upper ones don't, so rectangles side by
  // side never both claim a point on their common edge. One from 0 to 10 contains 0 but not 10,
  // and one without size contains nothing.
  constexpr bool Contains(Vector2 p) const {
    return p.X >= X && p.X < X + Width && p.Y >= Y && p.Y < Y + Height;
  }
  constexpr bool operator==(const Rect&) const = default;
};

Rect Intersection(const Rect& a, const Rect& b);  // without size where they don't meet

struct Color {
  float R = 1;
  float G = 1;
  float B = 1;
  float A = 1;

  // "#" with 3, 4, 6 or 8 digits, or the name of a colour.
  static std::optional<Color> Parse(std::string_view text);
  std::string Hex() const;  // RRGGBB

  // Tints one colour by another, alpha included: two halves of opacity give a quarter.
  constexpr Color operator*(const Color& o) const { return {R * o.R, G * o.G, B * o.B, A * o.A}; }
  constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
  constexpr bool operator==(const Color&) const = default;
};

inline constexpr Color White{1, 1, 1, 1};
inline constexpr Color Black{0, 0, 0, 1};
inline constexpr Color Clear{0, 0, 0, 0};

// The point between a and b; the factor is held in 0..1.
constexpr float Blend(float a, float b, float factor) { return a + (b - a) * std::clamp(factor, 0.f, 1.f); }
// These go through the float version for each part, so they hold the factor too: 1.5 counts as 1.
Vector2 Blend(Vector2 a, Vector2 b, float factor);
Vector3 Blend(Vector3 a, Vector3 b, float factor);
Color Blend(const Color& a, const Color& b, float factor);

void ReadField(Vector2& value, Veltro::JsonValue json, Veltro::FieldContext& context);
void ReadField(Vector3& value, Veltro::JsonValue json, Veltro::FieldContext& context);
void ReadField(Vector4& value, Veltro::JsonValue json, Veltro::FieldContext& context);
void ReadField(Rect& value, Veltro::JsonValue json, Veltro::FieldContext& context);
void ReadField(Color& value, Veltro::JsonValue json, Veltro::FieldContext& context);
std::string ToText(Vector2 value);
std::string ToText(const Vector3& value);
std::string ToText(const Rect& value);
std::string ToText(const Color& value);

}  // namespace Lumen
