/*
 * Feeds small arrays of integers and floats straight to the readers and checks the records that
 * come out, without a screen or a processor. The arrays are laid out by hand, so they also show
 * the order in which a sprite, a chain and a sound are written.
 */
#include "games/engineclient/render/RenderCommands.h"

#include <gtest/gtest.h>

namespace Veltro {
namespace {

constexpr float Chain = 3;

// Integers and floats are numbered through, so that each value tells where it was read.
TEST(RenderCommandsTest, FlagsSayHowManyNumbersASpriteHas) {
  // A row of the table: the flags of a sprite, and the frame and first translation number that
  // must be found with them.
  struct Case {
    bool dirty;
    bool animate;
    std::uint32_t maskMode;
    std::uint32_t frame;
    float translation;  // of its chain
  };
  for (const auto& [dirty, animate, maskMode, frame, translation] :
       {Case{false, false, 1, 0, 21}, Case{true, false, 0, 0, 25}, Case{false, true, 1, 20, 23},
        Case{true, true, 0, 24, 27}}) {
    std::vector<float> floats(40);
    for (std::size_t i = 0; i < floats.size(); ++i) floats[i] = static_cast<float>(i);
    floats[15] = Chain;
    // Behind 16 cells and 3 sizes. With both flags it is 25, so that 25 holds the count of links,
    // 26 the count of their floats, and the translation starts at 27.
    const std::size_t chain = 19 + (dirty ? 4 : 0) + (animate ? 2 : 0);
    floats[chain] = 1;
    floats[chain + 1] = 4;
    // The type of the link, which stands behind its three numbers.
    floats[chain + 5] = 0;

    std::vector<std::uint32_t> payload{70, 0, 71, dirty};
    payload.push_back(maskMode);
    if (maskMode != 1) payload.insert(payload.end(), {72, 73, 74});
    // The 99 belongs to no sprite. Reading it next proves that the sprite took exactly its own
    // integers, with a mask or without.
    payload.insert(payload.end(), {animate, 99});

    RenderStream stream(payload, floats);
    Sprite2dCommand command;
    Sprite2dCommand::MakeSprite2dCommand(stream, -.02f, command);
    EXPECT_EQ(stream.Next(), 99u);
    EXPECT_EQ(command.Hash, 70u);
    EXPECT_EQ(command.ElementId, 71u);
    EXPECT_EQ(command.SpriteMaskInfo.MaskBits, maskMode == 1 ? 0u : 74u);
    EXPECT_EQ(command.Scale, (Lumen::Vector3{0, 5, 1}));
    EXPECT_EQ(command.Rotation, (Lumen::Quaternion{3, 7, -11, 14}));
    EXPECT_EQ(command.X, 12);
    EXPECT_EQ(command.Opacity, 18);
    if (dirty) {
      EXPECT_EQ(command.UVs, (Lumen::Rect{19, 20, 2, 2}));
    }
    EXPECT_EQ(command.Frame, frame);
    ASSERT_TRUE(command.Transforms);
    EXPECT_EQ(command.Transforms->ZOverride, -.02f);
    // The second number is negated, since the page counts downwards: 27, 28, 29 become 27, -28,
    // 29.
    EXPECT_EQ(command.Transforms->Transforms.at(0).Translation,
              (Lumen::Vector3{translation, -translation - 1, translation + 2}));
  }
}

TEST(RenderCommandsTest, AChainIsReadFromItsEndAndATextsBoxFollowsIt) {
  // Two links in nine floats: 1, 2, 3 with type 0, then four numbers with type 1. Read from the
  // end, the rotation comes out first. The last five floats are the box of the text, and its
  // alignment of 2.5 is cut to 2.
  const std::vector<float> floats{2, 9, 1, 2, 3, 0, .1f, .2f, .3f, .4f, 1, 300, 40, 1, .5f, 2.5f};
  const RenderStream stream({}, floats);
  const auto chain = TransformCommand::parse(stream, 0, 0, true);
  ASSERT_TRUE(chain);
  ASSERT_EQ(chain->Transforms.size(), 2u);
  EXPECT_STREQ(chain->Transforms[0].Desc(), "R");
  EXPECT_EQ(chain->Transforms[0].Rotation, (Lumen::Quaternion{.1f, .2f, -.3f, .4f}));
  EXPECT_STREQ(chain->Transforms[1].Desc(), "T");
  EXPECT_EQ(chain->Transforms[1].Translation, (Lumen::Vector3{1, -2, 3}));
  EXPECT_EQ(chain->Width, 300);
  EXPECT_EQ(chain->ScaleY, .5f);
  EXPECT_EQ(chain->Alignment, 2);

  const std::vector<float> none{0, 0};
  // A count of no links gives no chain at all.
  EXPECT_FALSE(TransformCommand::parse(RenderStream({}, none), 0, 0, true));
}

TEST(RenderCommandsTest, ASoundHasItsVolumeInPercent) {
  // The fourth number is the operation, 2 for Volume; 80 percent become .8, and the 1 asks for an
  // endless loop.
  const std::vector<std::uint32_t> payload{7, 8, 9, 2, 80, 1};
  RenderStream stream(payload, {});
  const SoundCommand command = SoundCommand::MakeSoundCommand(stream);
  EXPECT_EQ(command.Operation, SoundOp::Volume);
  EXPECT_FLOAT_EQ(command.Volume, .8f);
  EXPECT_EQ(command.LoopCount, -1);
}

}  // namespace
}  // namespace Veltro
