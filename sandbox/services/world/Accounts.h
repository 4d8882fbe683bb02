#pragma once

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// How players come.
struct AccountRules {
  // Each new one is settled: BackendWorld::Settled is raised for them, and they are connected to a Google
  // account of their own.
  bool AreSettled = false;
};
BOOST_DESCRIBE_STRUCT(AccountRules, (), (AreSettled))

}  // namespace Veltro
