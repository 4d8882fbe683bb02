/*
 * Offers changing sandbox addresses and checks that the saved server follows them until another
 * one is named.
 */
#include "startup/TestHarness.h"

#include <gtest/gtest.h>

#include "lumen/device/Preferences.h"
#include "lumen/device/TestFolders.h"

namespace Veltro {
namespace {

TEST(TestHarnessTest, FollowsTheSandboxUntilAServerIsNamed) {
  const Lumen::TestFolders folders;
  const auto offered = [](const std::string& sandbox) {
    OfferHarness(sandbox);
    return Lumen::Preferences::GetText("TestHarnessIP").value_or("");
  };
  EXPECT_EQ(offered("http://localhost:8081"), "localhost:8081");
  EXPECT_EQ(offered("http://localhost:8080"), "localhost:8080");
  // This differs from the last offer, localhost:8080, which is how OfferHarness tells a named
  // server.
  Lumen::Preferences::SetText("TestHarnessIP", "lab:80");
  EXPECT_EQ(offered("http://localhost:8081"), "lab:80");
}

}  // namespace
}  // namespace Veltro
