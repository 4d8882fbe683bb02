#pragma once

#include "base/Text.h"

namespace Veltro {

// Where the present game keeps its data between sessions: its own, and those that the player's games share.
class IPavexPersistentData {
 public:
  virtual ~IPavexPersistentData() = default;

  virtual Text GamePersistentDataFilename() const = 0;
  virtual Text GlobalPersistentDataFilename() const = 0;
};

}  // namespace Veltro
