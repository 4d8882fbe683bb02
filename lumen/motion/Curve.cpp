/*
 * Evaluates a curve by finding the keys around a time and blending their values and slopes with a
 * cubic.
 */
#include "lumen/motion/Curve.h"

#include <algorithm>

namespace Lumen {

float Curve::At(float time) const {
  if (Keys.empty()) return 0;
  const auto after = std::ranges::upper_bound(Keys, time, {}, &Key::Time);
  if (after == Keys.begin()) return after->Value;
  if (after == Keys.end()) return Keys.back().Value;
  // The key found is strictly later than the time, so the length isn't 0 even where keys share a
  // time.
  const Key& a = after[-1];
  const Key& b = *after;
  const float length = b.Time - a.Time;
  const float t = (time - a.Time) / length;
  const float s = 1 - t;
  return s * s * (1 + 2 * t) * a.Value + t * t * (1 + 2 * s) * b.Value +
         length * t * s * (s * a.SlopeBehind - t * b.SlopeBefore);
}

}  // namespace Lumen
