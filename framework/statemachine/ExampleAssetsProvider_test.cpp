/*
 * Runs the provider against a small package that the test writes itself, holding a single
 * template. It covers a template that is found, one that is missing, a path that is too short and
 * the asynchronous call.
 */
#include "framework/statemachine/ExampleAssetsProvider.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/statemachine/StateMachineInfo.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

TEST(ExampleAssetsProviderTest, TakesTemplatesFromThePackage) {
  const Lumen::TestFolders folders;
  const Lumen::TestLog log;
  create_directories(Lumen::App::Paths().Packaged);
  // The package lists the full path below "Resources/" with its ending, while the provider asks
  // for "Screens/Lobby".
  Lumen::Files::Write(Lumen::App::Paths().Packaged / "resources",
                      Lumen::Bundle::Pack({{"Resources/Screens/Lobby.prefab", R"({"name": "Lobby"})"}}));
  const auto canvas = Lumen::Object::Make("Canvas");
  ExampleAssetsProvider provider;
  const auto show = [&](const char* path) { return provider.GetAssetInstance({"", "", path}, canvas); };

  const auto lobby = show("Assets/Resources/Screens/Lobby.prefab");
  EXPECT_EQ(lobby->Name(), "Lobby");
  EXPECT_EQ(lobby->Parent(), canvas);
  EXPECT_FALSE(show("Assets/Resources/Screens/Attic.prefab"));
  EXPECT_THAT(log, testing::ElementsAre("Failed to instantiate asset. Assets/Resources/Screens/Attic.prefab "
                                        "looking for : Screens/Attic"));
  // There is no "Resources/" in it, so at least 9 + 7 = 16 characters are needed, and it has 12.
  EXPECT_THROW(show("Lobby.prefab"), ArgumentException);

  bool isNone = false;
  // The promise is already fulfilled, so the listener has run by the time isNone is checked. A
  // missing template counts as success with an empty handle.
  provider.GetAssetInstanceAsync({"", "", "Assets/Resources/Cellar.prefab"}, canvas)
      ->Then([&](const auto& instance) { isNone = !instance; });
  EXPECT_TRUE(isNone);
}

}  // namespace
}  // namespace Veltro
