#pragma once

#include "base/DateTime.h"
#include "base/Event.h"

namespace Veltro {

// Whether the player is old enough, as far as the backend wants to know it. Who fails too often is blocked
// for a while.
class IAgeVerifier {
 public:
  virtual ~IAgeVerifier() = default;

  Event<> BlockedExpired;

  virtual std::int32_t MaxRetries() const = 0;
  virtual std::int32_t RetriesRemaining() const = 0;
  virtual bool IsUserBlocked() const = 0;
  virtual TimeSpan BlockedExpiration() const = 0;  // how long the block still lasts; 0 without one
  virtual void Reset() = 0;                        // also ends a block
};

}  // namespace Veltro
