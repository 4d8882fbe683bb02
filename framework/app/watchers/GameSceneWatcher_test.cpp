/*
 * Packs a small scene into a bundle, loads it, and checks that the watcher removes it and resets
 * SceneLoaded when the game model raises Destroyed.
 */
#include "framework/app/watchers/GameSceneWatcher.h"

#include <gtest/gtest.h>

#include "framework/mvp/ModelLocator.h"
#include "games/kit/host/TestGames.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

class GamesAlone final : public ModelLocator {
 protected:
  // The watcher asks for nothing but the game model, so this one is enough.
  void CreateModels() override { AddModel<TestGames>(); }
};

TEST(GameSceneWatcherTest, AGamesSceneGoesWithTheGame) {
  const Lumen::TestFolders folders;
  // The bundle has to be in the packaged folder before LoadBeside looks for the scene.
  create_directories(Lumen::App::Paths().Packaged);
  Lumen::Files::Write(Lumen::App::Paths().Packaged / "resources",
                      Lumen::Bundle::Pack({{"Resources/Scenes/GameScene.prefab",
                                            R"({"name": "GameScene", "children": [{"name": "Reels"}]})"}}));
  const auto models = Lumen::Object::Make("Models")->Add<GamesAlone>();
  Lumen::Object::Make("Watcher")->Add<GameSceneWatcher>();
  const auto games = models->Get<TestGames>();

  Lumen::World::LoadBeside("GameScene");
  // Loading and unloading are given a step of the world each before the test looks for "Reels".
  Lumen::World::Step(0.02);
  games->SceneLoaded().Set(true);
  ASSERT_TRUE(Lumen::World::FindRoot("Reels"));
  // The watcher doesn't read the payload, so null will do.
  games->Destroyed.Raise(nullptr);
  Lumen::World::Step(0.02);
  EXPECT_FALSE(Lumen::World::FindRoot("Reels"));
  EXPECT_FALSE(games->SceneLoaded().Value());
}

}  // namespace
}  // namespace Veltro
