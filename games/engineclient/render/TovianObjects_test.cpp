/*
 * Sends whole messages through a RenderStage and looks at its pixels and at the maps of
 * TovianObjects, to check how long drawn things live. Shows renders before it reads a pixel, so it
 * sees the state after the last message. A Draw without a message sends an empty one, which names
 * nothing and lets everything grow idle.
 */
#include "games/engineclient/render/TovianObjects.h"

#include <gtest/gtest.h>

#include "games/engineclient/render/RenderStage.h"
#include "lumen/scene/Frames.h"

namespace Veltro {
namespace {

class TovianObjectsTest : public testing::Test {
 protected:
  TovianObjectsTest() {
    PackWriter pack;
    pack.AddTexture("white", {.Width = 1, .Height = 1, .Pixels = std::string(4, '\xff')});
    stage.Load(pack);
  }

  void Draw(int times, const TestMessage& message = {}) {
    for (int i = 0; i < times; ++i) stage.Draw(message);
  }
  bool Shows(int x, int y) {
    stage.Look();
    return stage.At(x, y) == Lumen::White;
  }

  RenderStage stage;
};

TEST_F(TovianObjectsTest, WhatIsIdleForLongGivesItsObjectsAway) {
  TestMessage both;
  both.Sprite(1, "white", {0, 0, 100, 100}).Text(2, 0xffffffff, {200, 0}, {"white"});
  Draw(1, both);
  const auto& sprites = stage.Objects->Sprite2dObjects;
  const auto& texts = stage.Objects->Text2dObjects;
  // A text outlasts 60 idle messages and goes with the 61st. A sprite's object outlasts 60 + 1 +
  // 839 = 900 and goes with the 901st, while its entry in the map stays.
  Draw(60);
  EXPECT_TRUE(texts.contains(2));
  Draw(1);
  EXPECT_FALSE(texts.contains(2));
  Draw(839);
  EXPECT_TRUE(sprites.at(1).LumenRef());
  Draw(1);
  EXPECT_FALSE(sprites.at(1).LumenRef());

  TestMessage larger;  // it keeps its first size
  Draw(1, larger.Sprite(1, "white", {0, 0, 300, 300}));
  EXPECT_TRUE(Shows(50, 50));
  EXPECT_FALSE(Shows(150, 50));
}

TEST_F(TovianObjectsTest, WhatStaysDrawnIsNeverSwitched) {
  TestMessage message;
  message.Sprite(1, "white", {0, 0, 100, 100}).Text(2, 0xffffffff, {200, 0}, {"white"});
  Draw(1, message);
  // Hiding a sprite at the start of a message and showing it again at its command would raise this
  // count.
  const std::uint64_t changes = Lumen::Frames::Current().TreeChanges;
  Draw(3, message);
  EXPECT_EQ(Lumen::Frames::Current().TreeChanges, changes);
}

TEST_F(TovianObjectsTest, SpritesAndTextsWaitForTheirTextureAndGoWithIt) {
  TestMessage message;
  message.Sprite(1, "late", {0, 0, 100, 100}).Text(2, 0xffffffff, {200, 0}, {"late"});
  Draw(1, message);
  EXPECT_FALSE(Shows(50, 50) || Shows(250, 50));

  PackWriter pack;
  pack.AddTexture("late", {.Width = 1, .Height = 1, .Pixels = std::string(4, '\xff')});
  stage.Load(pack);
  Draw(1, message);
  EXPECT_TRUE(Shows(50, 50) && Shows(250, 50));

  const std::uint32_t hash = StringHash::Calculate("late");
  stage.Catalogue->UnloadMaterial(hash);
  stage.Objects->UnloadObjectsReferencingMaterialId(hash);
  EXPECT_TRUE(stage.Objects->Sprite2dObjects.empty());
  // The message still names the texture, but it is unloaded by now, so neither of the two shows.
  Draw(1, message);
  EXPECT_FALSE(Shows(50, 50) || Shows(250, 50));
}

TEST_F(TovianObjectsTest, ANewPageBeginsEmptyAndANewGameWithATreeOfItsOwn) {
  TestMessage message;
  message.Sprite(1, "white", {0, 0, 100, 100});
  Draw(1, message);
  const auto root = stage.Objects->RootGameObject();
  stage.Objects->SetFastReloadPending();
  stage.Objects->Init();
  EXPECT_EQ(stage.Objects->RootGameObject(), root);
  EXPECT_TRUE(Shows(50, 50));  // until the page draws
  // The first message of the new page is empty, and with it the old page's sprite goes.
  Draw(1);
  EXPECT_TRUE(stage.Objects->Sprite2dObjects.empty());

  // That message also ended the fast reload, so this Init destroys the old tree, and the handle
  // kept from before turns empty.
  stage.Objects->Init();
  EXPECT_FALSE(root);
  Draw(1, message);
  EXPECT_TRUE(Shows(50, 50));

  stage.Objects->CleanUp();
  Draw(1, message);  // the page doesn't know yet
  EXPECT_FALSE(Shows(50, 50));
}

}  // namespace
}  // namespace Veltro
