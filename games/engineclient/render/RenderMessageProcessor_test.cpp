/*
 * Sends whole messages through the stage and looks at single pixels of the captured screen. The
 * textures are plain colors, so a pixel tells which sprite or glyph lies there and where its edge
 * is. Most tests build their message with TestMessage, show it and check points on both sides of
 * an edge. Those about broken messages also count the warnings in the log.
 */
#include "games/engineclient/render/RenderMessageProcessor.h"

#include <gtest/gtest.h>

#include <array>
#include <cmath>

#include "games/engineclient/packs/TestMedia.h"
#include "games/engineclient/render/RenderStage.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

using Lumen::Black;
using Lumen::Color;

constexpr Color Red{1, 0, 0};
constexpr Color Green{0, 1, 0};
constexpr Color Blue{0, 0, 1};
const Color Colors[] = {Red, Green, Blue, Lumen::White};

// A texture with such rows, the first one at v = 0.
PackWriter::Picture Rows(int width, const std::vector<Color>& rows) {
  // Each pixel is appended as four bytes in the order red, green, blue, alpha, with parts from 0
  // to 1 stretched to 255.
  PackWriter::Picture picture{.Width = width, .Height = static_cast<int>(rows.size()), .Pixels = ""};
  for (const Color& color : rows) {
    for (int i = 0; i < width; ++i) {
      for (const float part : {color.R, color.G, color.B, color.A}) {
        picture.Pixels += static_cast<char>(part * 255);
      }
    }
  }
  return picture;
}

// Gives each test a fresh stage with the same small pack and one mask, and a log that the tests
// read for warnings.
class RenderMessageProcessorTest : public testing::Test {
 protected:
  RenderMessageProcessorTest() {
    PackWriter pack;
    pack.AddTexture("red", Rows(8, std::vector(8, Red)));
    pack.AddTexture("green", Rows(8, std::vector(8, Green)));
    pack.AddTexture("white", Rows(8, std::vector(8, Lumen::White)));
    // One red row above 99 blue ones: on a sprite 100 units high the red is a single line of
    // pixels, which shows both a flip and a shift by one.
    std::vector<Color> rows(100, Blue);
    rows.front() = Red;
    pack.AddTexture("striped", Rows(100, rows));
    // Its three frames are a whole texture, the lower half of the striped one, and a texture that
    // the pack doesn't have.
    pack.AddImageSequence("blinking", {"red", "striped", "missing"},
                          {{0, 0, 1, 1}, {0, .5f, 1, .5f}, {0, 0, 1, 1}});
    stage.Load(pack);
    stage.LoadMask("window", 1);
  }

  template <class Message>
  void Show(const Message& message) {
    stage.Draw(message);
    stage.Look();
  }

  RenderStage stage;
  const Lumen::TestLog log;
};

TEST_F(RenderMessageProcessorTest, ASpriteLiesWhereThePagePutsItWithItsFirstRowOnTop) {
  const std::string hash = std::to_string(StringHash::Calculate("striped"));
  // Written out to pin down the format without the help of TestMessage: 9 integers and 23 floats.
  // The integers are one command, the page's own number, then the sprite 7 with UVs, no mask and
  // no frame. The floats are 16 matrix cells with the place 100, 50, then a size of 100 by 100,
  // the opacity and the UVs.
  Show("render,9,23,1,0,4096," + hash + ",0,7,1,1,0,1,0,0,0,0,1,0,0,0,0,1,0,100,50,1,0,100,100,1,0,0,1,1");
  // The sprite covers 100 to 199 across and 50 to 149 down. The first four points lie one pixel
  // outside it, the last two in corners of the screen.
  for (const auto& [x, y] : {std::pair{99, 50}, {200, 50}, {100, 49}, {100, 150}, {0, 0}, {1679, 1049}}) {
    EXPECT_EQ(stage.At(x, y), Black) << x << "," << y;
  }
  for (const int x : {100, 199}) {
    EXPECT_EQ(stage.At(x, 50), Red);
    EXPECT_EQ(stage.At(x, 51), Blue);
    EXPECT_EQ(stage.At(x, 149), Blue);
  }
  // A message without commands takes away what the last one showed.
  Show("render,2,1,0,0,0");
  EXPECT_EQ(stage.At(150, 100), Black);
  EXPECT_TRUE(log.empty());
}

TEST_F(RenderMessageProcessorTest, SpritesAndTextsShowThroughAMaskWhereverItMoves) {
  // The sprite covers 100 to 199 across, and so does the text below it. The mask is added last,
  // yet it must already hold for both in the same frame.
  const auto draw = [this](float left) {
    TestMessage message;
    message.Sprite(7, "red", {100, 50, 100, 100}, 1).Text(8, 0xffffffff, {100, 200}, {"green"}, 1);
    Show(message.Mask("window", {left, 0, 100, 400}));
  };
  // Mask from 150 to 249: only the right half of each is left.
  draw(150);
  for (const auto& [y, color] : {std::pair{100, Red}, {250, Green}}) {
    EXPECT_EQ(stage.At(149, y), Black);
    EXPECT_EQ(stage.At(150, y), color);
    EXPECT_EQ(stage.At(199, y), color);
  }
  // Mask from 50 to 149: now only the left half is. Sprite and text are the same as before, so it
  // is the mask alone that moved.
  draw(50);
  for (const auto& [y, color] : {std::pair{100, Red}, {250, Green}}) {
    EXPECT_EQ(stage.At(149, y), color);
    EXPECT_EQ(stage.At(150, y), Black);
  }
}

TEST_F(RenderMessageProcessorTest, WhatComesLaterInAMessageLiesAbove) {
  TestMessage message;
  // The glyph reaches from 0 to 99 and the sprite from 50 to 149, so both cover the point at 75.
  message.Text(1, 0xffffffff, {0, 0}, {"red"}).Sprite(2, "green", {50, 0, 100, 100});
  Show(message);
  EXPECT_EQ(stage.At(75, 50), Green);
  // The same ids in the other order: what lies above follows from the order in the message and not
  // from ids or kinds.
  TestMessage turned;
  turned.Sprite(2, "green", {50, 0, 100, 100}).Text(1, 0xffffffff, {0, 0}, {"red"});
  Show(turned);
  EXPECT_EQ(stage.At(75, 50), Red);
}

TEST_F(RenderMessageProcessorTest, ATextHasSeveralTexturesBlanksAndAColor) {
  TovianNativeFactory::MANIFEST_VERSION = {3, 1};
  TestMessage message;
  // The color is opaque red, and the empty name becomes a texture of 0, which leaves a gap of one
  // glyph.
  Show(message.Text(1, 0xff0000ff, {100, 100}, {"", "white", "green", "white"}));
  const Color expected[] = {Black, Red, Black, Red};  // green in red light
  // The middle of each glyph: they are 100 wide and begin at 100, so the third is checked at 350.
  for (int glyph = 0; glyph < 4; ++glyph)
    EXPECT_EQ(stage.At(150 + 100 * glyph, 150), expected[glyph]) << glyph;

  TestMessage blank;  // has lost its last letter
  // The point at 250 was red a moment ago, so the glyphs of the longer text must be gone.
  Show(blank.Text(1, 0xff0000ff, {100, 100}, {""}));
  EXPECT_EQ(stage.At(250, 150), Black);
}

TEST_F(RenderMessageProcessorTest, AChainCarriesWhatHangsOnIt) {
  // A sprite of 100 by 50 with UVs but no frame, so the chain has to follow directly behind the
  // seven floats.
  const auto draw = [this](const std::vector<float>& chain) {
    TestMessage message;
    const std::uint32_t at = message.Matrix(0, 0, true);
    message.Floats({100, 50, 1, 0, 0, 1, 1});
    message.Vertices.insert(message.Vertices.end(), chain.begin(), chain.end());
    Show(message.Add(RenderCommand::Sprite2D,
                     {StringHash::Calculate("red"), at, 7, 1, TestMessage::Unmasked, 0}));
  };
  // Sine and cosine of 45 degrees, which as the last two parts of a quaternion make a turn of 90.
  constexpr float Quarter = .70710678f;  // of a turn, clockwise on the page
  // The outermost one is the last: moved by 400 and 300, then turned.
  draw({2, 9, 0, 0, Quarter, Quarter, 1, 400, 300, 0, 0});
  // Turned, the sprite is 50 wide and 100 high and hangs to the left of 400, so it covers 350 to
  // 400 across and 300 to 400 down. Without the turn 425, 325 would be red.
  EXPECT_EQ(stage.At(375, 350), Red);
  EXPECT_EQ(stage.At(425, 325), Black);
  // As many, but others: nothing is left of the turn.
  draw({2, 8, 2, 2, 1, 2, 400, 300, 0, 0});
  // Scaled by 2 it covers 400 to 600 and 300 to 400. The point at 375 was red with the turn and
  // must be black now.
  EXPECT_EQ(stage.At(590, 390), Red);
  EXPECT_EQ(stage.At(375, 350), Black);
}

TEST_F(RenderMessageProcessorTest, ATextOnAChainIsAlignedInItsBox) {
  // The scaled box is 100 wide, and each step of the alignment moves the text left by half of
  // that: 500, 450, 400.
  for (const auto& [alignment, left] : {std::pair{0.f, 500}, {1.f, 450}, {2.f, 400}}) {
    TestMessage message;
    message.Text(1, 0xffffffff, {0, 0}, {"white"});
    message.Vertices[15] = 3;  // a chain follows: 500 and 100 away, half as large in a box of 200
    // One link of four floats, then the five numbers of the box. They can simply be appended,
    // because the glyph's 24 floats are the last so far.
    message.Floats({1, 4, 500, 100, 0, 0, 200, 16, 1, .5f, alignment});
    Show(message);
    // At half size the glyph is 50 pixels wide, so the first and last pixel and their neighbours
    // outside are checked.
    for (const auto& [x, color] :
         {std::pair{-1, Black}, {0, Lumen::White}, {49, Lumen::White}, {50, Black}}) {
      EXPECT_EQ(stage.At(left + x, 125), color) << alignment << " " << x;
    }
  }
}

TEST_F(RenderMessageProcessorTest, AnImageSequenceShowsThePartOfItsFrame) {
  const auto draw = [this](float frame) {
    TestMessage message;
    const std::uint32_t at = message.Matrix(0, 0);
    // No UVs, since the sprite isn't dirty. The 0 is the first of the two animation numbers, which
    // the reader passes over.
    message.Floats({100, 100, 1, 0, frame});
    Show(message.Add(RenderCommand::Sprite2D,
                     {StringHash::Calculate("blinking"), at, 7, 0, TestMessage::Unmasked, 1}));
    // The top row, where the stripe would show if the whole texture were drawn.
    return stage.At(50, 0);
  };
  EXPECT_EQ(draw(0), Red);
  EXPECT_EQ(draw(1), Blue);  // the lower half has no stripe
  // Frame 2 has no texture and frame 3 lies behind the last one. The return to frame 1 shows that
  // neither leaves the sprite stuck.
  for (const float frame : {2, 2, 3}) EXPECT_EQ(draw(frame), Black) << frame;
  EXPECT_EQ(draw(1), Blue);
}

TEST_F(RenderMessageProcessorTest, TwoSpritesShowTwoFramesOfOneVideo) {
  PackWriter pack;
  pack.AddVideo("river", 64, 32, 15, TestMedia::Read("numbers.webm"));
  stage.Load(pack);
  // The last two are so near that one sprite could take the other's picture.
  for (const auto& frames : {std::array{0, 20}, {10, 30}, {11, 31}, {31, 32}}) {
    TestMessage message;
    for (const int sprite : {0, 1}) {
      const std::uint32_t at = message.Matrix(static_cast<float>(100 * sprite), 0);
      message.Floats({64, 32, 1, 0, static_cast<float>(2 * frames[sprite])});  // two for each of the video
      message.Add(RenderCommand::Sprite2D, {StringHash::Calculate("river"), at,
                                            static_cast<std::uint32_t>(sprite), 0, TestMessage::Unmasked, 1});
    }
    Show(message);
    for (const int sprite : {0, 1}) {  // each frame is redder than the one before, in its upper half
      // A frame's number is a quarter of its red: frame 20 has about 80 of 255. Rounding forgives
      // small losses of the video's compression.
      EXPECT_EQ(std::lround(stage.At(100 * sprite + 10, 5).R * 255 / 4), frames[sprite]);
      // Hardly any red below, so the picture also stands the right way up.
      EXPECT_LT(stage.At(100 * sprite + 10, 28).R, .02);
    }
  }
}

TEST_F(RenderMessageProcessorTest, WhatMovesIsSeenAgainWhenItsPackReturns) {
  PackWriter pack;
  pack.AddVideo("river", 64, 32, 30, TestMedia::Read("numbers.webm"));
  pack.AddTexture("lit", Rows(32, std::vector<Color>(32, Red)));
  pack.AddImageSequence("lamp", std::vector<std::string>(60, "lit"),
                        std::vector(60, Lumen::Rect{0, 0, 1, 1}));
  TestMessage still;
  // The ids 0 and 1 are first used for plain textures, so that the same sprites have to change
  // over to a video and a sequence.
  Show(still.Sprite(0, "red", {0, 0, 64, 32}).Sprite(1, "red", {100, 0, 64, 32}));
  TestMessage moving;
  for (const auto& [sprite, name] : {std::pair(0u, "river"), {1u, "lamp"}}) {
    const std::uint32_t at = moving.Matrix(100 * static_cast<float>(sprite), 0);
    // Frame 59 is the last of the lamp's 60.
    moving.Floats({64, 32, 1, 0, 59});
    moving.Add(RenderCommand::Sprite2D,
               {StringHash::Calculate(name), at, sprite, 0, TestMessage::Unmasked, 1});
  }
  // The second round loads the same pack again after it was unloaded, and must look like the
  // first.
  for (int time = 0; time < 2; ++time) {
    stage.Load(pack);
    Show(moving);
    for (const int x : {10, 110}) EXPECT_GT(stage.At(x, 5).R, .9) << time;
    // The texture of the lamp's frames has to go as well as the lamp itself.
    for (const char* name : {"river", "lit", "lamp"}) {
      stage.Catalogue->UnloadMaterial(StringHash::Calculate(name));
      stage.Objects->UnloadObjectsReferencingMaterialId(StringHash::Calculate(name));
    }
    // The page still asks for both, but without their materials nothing may be left on the screen.
    Show(moving);
    for (const int x : {10, 110}) EXPECT_EQ(stage.At(x, 5), Black) << time;
  }
}

TEST_F(RenderMessageProcessorTest, AMessageThatLiesEndsWhereItDoesWithOneWarning) {
  // Two good sprites stand at the front of each message and must be shown whatever comes after
  // them.
  const auto sprites = [] {
    TestMessage message;
    message.Sprite(1, "red", {0, 0, 100, 100}).Sprite(2, "green", {100, 0, 100, 100});
    return message;
  };
  std::vector<TestMessage> messages(6, sprites());
  // An unknown code has no known length, so the good sprite behind it can't be found and must not
  // appear.
  messages[0].Add(static_cast<RenderCommand>(4103), {}).Sprite(3, "red", {200, 0, 100, 100});
  // A text with four billion glyphs, then a sprite whose floats begin at four billion, and then a
  // message that claims four billion commands but holds two.
  messages[1].Add(RenderCommand::Text2D, {0, 4'000'000'000, 3, 1, 0, 1});
  messages[2].Add(RenderCommand::Sprite2D, {1, 4'000'000'000, 3, 1, 1, 0});
  messages[3].Payload.front() = 4'000'000'000;
  // Two chains of 1000 links: one claims far more floats than the message has, the other has too
  // few floats for its links.
  for (const auto& [message, length] : {std::pair{4, 1e9f}, {5, 3.f}}) {
    const std::uint32_t at = messages[message].Matrix(0, 0, true);
    messages[message].Floats({100, 100, 1, 1000, length, 0, 0, 0, 0});
    messages[message].Add(RenderCommand::Sprite2D, {StringHash::Calculate("red"), at, 3, 0, 1, 0});
  }
  for (std::size_t i = 0; i < messages.size(); ++i) {
    const std::size_t before = log.size();
    Show(messages[i]);
    // One warning for each message, however much is left unread.
    EXPECT_EQ(log.size(), before + 1) << i;
    EXPECT_EQ(stage.At(50, 50), Red) << i;
    EXPECT_EQ(stage.At(150, 50), Green) << i;
    // Where the third sprite of the first message would lie.
    EXPECT_EQ(stage.At(250, 50), Black) << i;
  }
  // The front of the log belongs to the first message, since nothing was logged before it.
  EXPECT_NE(log.front().find("Unknown command type: 4103"), std::string::npos);
}

TEST_F(RenderMessageProcessorTest, ManySpritesOnOneLongChainEndTheMessage) {
  constexpr float Links = 3'000;
  constexpr float Unknown = 9;  // a link that has nothing but its type
  TestMessage message;
  const std::uint32_t at = message.Matrix(0, 0, true);
  // The count of links equals the count of floats, because each link here is a single number.
  message.Floats({100, 100, 1, Links, Links});
  message.Vertices.insert(message.Vertices.end(), static_cast<std::size_t>(Links), Unknown);
  // All twenty name the same place, so a short message asks for 60000 links.
  for (std::uint32_t id = 1; id <= 20; ++id) {
    message.Add(RenderCommand::Sprite2D, {StringHash::Calculate("red"), at, id, 0, TestMessage::Unmasked, 0});
  }
  stage.Draw(message);
  // The links are counted for each sprite: ten make 30000, and the eleventh would pass the limit
  // of 32768. The ten before it are kept, and there is one warning.
  EXPECT_EQ(stage.Objects->Sprite2dObjects.size(), 10);
  EXPECT_EQ(log.size(), 1);
}

}  // namespace
}  // namespace Veltro
