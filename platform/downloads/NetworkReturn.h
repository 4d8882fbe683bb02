#pragma once

#include <functional>

#include "base/Exception.h"
#include "base/Tracked.h"

namespace Veltro {

// Made after an attempt to download something, it knows when there is a network for the next one.
class NetworkReturn final : public Tracked {
 public:
  // What was known before an attempt has lost the network says nothing.
  explicit NetworkReturn(bool hasLostNetwork);

  bool IsThere() const;

  static bool IsLost(const Failure& why);  // whether a download has failed for want of a network
  // Begins the next attempt: at once, or when a lost network is back.
  static void Await(const Failure& why, std::function<void()> next);

 private:
  bool isVerified_;
};

}  // namespace Veltro
