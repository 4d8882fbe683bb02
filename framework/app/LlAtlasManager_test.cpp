/*
 * Asks for atlases through the engine's own event, before, between and after bundles are loaded,
 * and compares the names answered with the order of asking. The bundles are packed in memory, so
 * no asset files are needed.
 */
#include "framework/app/LlAtlasManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct LoadedBundle : AssetBundleReference {
  explicit LoadedBundle(const std::string& atlas) : AssetBundleReference("bundle", false) {
    AssetBundle = Lumen::Bundle::FromBytes(
        Lumen::Bundle::Pack({{"Assets/" + atlas + ".spriteatlas", R"({"Sprites": []})"}}));
  }
};

TEST(LlAtlasManagerTest, AnswersEachRequestOnceAsSoonAsABundleHasTheAtlas) {
  LlAtlasManager manager;
  std::vector<std::string> answers;
  const auto ask = [&](const std::string& atlas) {
    Lumen::SpriteAtlas::Requested.Raise(atlas, [&answers](const Ref<Lumen::SpriteAtlas>& found) {
      answers.push_back(found->Name());
      // The first answer is noted and then fails. The second "Icons" must still be served, and the
      // failed request must not be answered again when the next bundle comes.
      if (answers.size() == 1) throw Exception("Nobody wants it any more");
    });
  };
  ask("Icons");
  ask("Icons");
  ask("Coins");
  EXPECT_THAT(answers, IsEmpty());

  LoadedBundle icons("Icons");
  manager.OnAssetBundleLoaded(&icons);
  EXPECT_THAT(answers, ElementsAre("Icons", "Icons"));
  ask("Icons");
  {
    LoadedBundle coins("Coins");
    manager.OnAssetBundleLoaded(&coins);
  }
  ask("Coins");  // whose bundle is gone
  EXPECT_THAT(answers, ElementsAre("Icons", "Icons", "Icons", "Coins"));
}

}  // namespace
}  // namespace Veltro
