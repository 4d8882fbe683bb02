/*
 * Looks up a mixer's values by name, where the first match counts, and turns its volume from
 * decibels into a factor.
 */
#include "lumen/sound/AudioMixer.h"

#include <algorithm>
#include <cmath>

#include "base/Classes.h"

namespace Lumen {

BOOST_DESCRIBE_STRUCT(AudioMixer::Exposed, (), (Name, Decibels))
DESCRIBE(AudioMixer, (Asset), (Groups, Values))

std::optional<float> AudioMixer::Value(std::string_view name) const {
  const auto value = std::ranges::find(Values, name, &Exposed::Name);
  return value == Values.end() ? std::nullopt : std::optional(value->Decibels);
}

bool AudioMixer::SetValue(std::string_view name, float decibels) {
  const auto value = std::ranges::find(Values, name, &Exposed::Name);
  if (value == Values.end()) return false;
  value->Decibels = decibels;
  return true;
}

float AudioMixer::Loudness() const {
  const float volume = Value("Volume").value_or(0);
  // -20 decibels give 10 to the power of -1, a tenth. From Silence down it is exactly 0, not the
  // 0.0001 of the formula.
  return volume <= Silence ? 0 : std::pow(10.f, volume / 20);
}

}  // namespace Lumen
