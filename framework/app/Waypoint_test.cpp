/*
 * Starts a waypoint by hand, first without a listener, which must throw, then with one, which must
 * be called exactly once.
 */
#include "framework/app/Waypoint.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

TEST(WaypointTest, GoesOnAtOnceAndMustLeadSomewhere) {
  const auto waypoint = Lumen::Object::Make("Crossing")->Add<Waypoint>();
  EXPECT_THROW(waypoint->OnStartState(), InvalidOperationException);
  int left = 0;
  waypoint->Continue.Add([&] { ++left; });
  waypoint->OnStartState();
  EXPECT_EQ(left, 1);
}

}  // namespace
}  // namespace Veltro
