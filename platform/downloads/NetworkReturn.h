#pragma once

#include <functional>

#include "base/DateTime.h"
#include "base/Exception.h"
#include "base/Tracked.h"

namespace Veltro {

// Made after an attempt to download something has failed, it knows when there is a network for the next one.
// After a minute that is tried out: whoever can't be pinged may still have what is to be downloaded.
class NetworkReturn final : public Tracked {
 public:
  // What was known before an attempt has lost the network says nothing.
  explicit NetworkReturn(bool hasLostNetwork);

  bool IsThere() const;

  static bool IsLost(const Failure& why);  // whether a download has failed for want of a network
  // Begins the next attempt: at once, or when a lost network is back.
  static void Await(const Failure& why, std::function<void()> next);

 private:
  const TimeSpan start_;
  bool isVerified_;
};

}  // namespace Veltro
