#pragma once

#include "base/Json.h"

namespace Veltro {

// An objective that the player has chosen.
struct IOptInObjective {
  virtual ~IOptInObjective() = default;
  virtual void Write(JsonWriter& json) const = 0;  // its members, into an open object
};

}  // namespace Veltro
