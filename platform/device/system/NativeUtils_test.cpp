#include "platform/device/system/NativeUtils.h"

#include <gtest/gtest.h>

#include "core/threads/LumenHelper.h"

namespace Veltro {
namespace {

TEST(NativeUtilsTest, SettlesWithTheReturnToTheApp) {
  const auto lifecycle = MakeRef<Infrastructure::ILumenLifecycle>();
  NativeUtils utils(lifecycle);
  int returns = 0;
  const auto open = [&] { utils.OpenAppSettings()->Then([&returns] { ++returns; }); };
  open();
  open();
  lifecycle->ApplicationPaused.Raise(true);
  EXPECT_EQ(returns, 0);
  lifecycle->ApplicationPaused.Raise(false);
  EXPECT_EQ(returns, 2);
  open();
  lifecycle->ApplicationPaused.Raise(false);
  EXPECT_EQ(returns, 3);
  EXPECT_FALSE(lifecycle->ApplicationPaused.HasListeners());
}

}  // namespace
}  // namespace Veltro
