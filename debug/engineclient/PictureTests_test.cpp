#include "debug/engineclient/PictureTests.h"

#include <gmock/gmock.h>

#include "debug/engineclient/TextRenderTest.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TestMedia.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Camera.h"
#include "lumen/ui/TestFinger.h"

namespace Veltro {
namespace {

constexpr Lumen::Color Red{1, 0, 0, 1};
constexpr Lumen::Color Green{0, 1, 0, 1};
constexpr Lumen::Color Blue{0, 0, 1, 1};

// A scene whose camera sees all of the surfaces.
class PictureTestsTest : public testing::Test {
 protected:
  PictureTestsTest() {
    Lumen::Screen::Open(400, 400, false);
    Lumen::Screen::DrawOnlyCaptures();
    const auto camera = Lumen::Object::Make("Camera")->Add<Lumen::Camera>();
    camera->HalfHeight = 1000;
  }

  static void AddTexture(PackWriter& pack, std::string_view name, const std::vector<std::string>& pixels) {
    std::string bytes;
    for (const std::string& pixel : pixels) bytes += pixel;
    pack.AddTexture(name, {.Width = 1, .Height = static_cast<int>(pixels.size()), .Pixels = bytes});
  }
  void Load(const PackWriter& pack) const {
    TovianDeserializer reader = media.Pack(pack);
    materials->LoadMaterials(reader, nullptr);
  }

  template <class Test>
  void Make() {
    Lumen::Object::Make("Test")->Add<Test>()->Materials = materials;
    Lumen::World::Step(0);
  }
  // By pixels of the tools, from the top left.
  void Press(float x, float y) { finger.Tap({x, static_cast<float>(Lumen::Screen::Height()) - y}); }
  // At a place in the scene.
  static Lumen::Color At(int x, int y) {
    Lumen::World::Step(0);
    return Lumen::Screen::Capture()->PixelAt(200 + x / 5, 200 + y / 5);
  }

  const std::string red{"\xff\0\0\xff", 4};
  const std::string green{"\0\xff\0\xff", 4};
  const std::string blue{"\0\0\xff\xff", 4};
  const TestMedia media;
  Lumen::TestFinger finger;
  const Lumen::Handle<MaterialsFactory> materials = Lumen::Object::Make("Engine")->Add<MaterialsFactory>();
};

TEST_F(PictureTestsTest, TexturesFollowInARing) {
  Make<BasicTextureTest>();
  Press(85, 125);
  EXPECT_EQ(At(950, 950), Lumen::Black) << "there is none";

  PackWriter pack;
  AddTexture(pack, "a", {red, green});
  AddTexture(pack, "b", {blue});
  pack.AddImageSequence("c", {"a"}, {{0, 0, 1, 1}});
  Load(pack);
  std::vector<Lumen::Color> shown;
  for (int i = 0; i < 3; ++i) {
    Press(85, 125);
    shown.push_back(At(950, 950));
  }
  EXPECT_THAT(shown, testing::UnorderedElementsAre(Red, Blue, shown[0])) << "the first row is on top";
  EXPECT_EQ(shown[2], shown[0]);
  Press(35, 125);
  EXPECT_EQ(At(950, 950), shown[1]);
}

TEST_F(PictureTestsTest, ASequenceShowsItsParts) {
  PackWriter pack;
  AddTexture(pack, "sheet", {red, green, blue});
  pack.AddImageSequence("flag", {"sheet", "sheet", "sheet"},
                        {{0, 0, 1, 1.f / 3}, {0, 1.f / 3, 1, 1.f / 3}, {0, 2.f / 3, 1, 1.f / 3}});
  Load(pack);
  Make<ImageSequenceTest>();
  Press(35, 125);
  std::vector<Lumen::Color> shown;
  for (int i = 0; i < 4; ++i) {
    Lumen::World::Step(.04);
    shown.push_back(At(500, 500));
  }
  EXPECT_THAT(shown, testing::ElementsAre(Green, Blue, Red, Green));
}

TEST_F(PictureTestsTest, AVideoPlays) {
  PackWriter pack;
  pack.AddVideo("numbers", 64, 32, 30,
                TestMedia::Read("numbers.webm"));  // 60 frames, one redder than the other
  Load(pack);
  Make<VideoTextureTest>();
  const auto next = [] {
    Lumen::World::Step(.067);
    return std::lround(At(156, -156).R * 255 / 4);
  };
  Press(25, 225);
  for (int frame = 0; frame < 59; ++frame) EXPECT_NEAR(next(), frame, 1);
  EXPECT_EQ(next(), 0);
  EXPECT_EQ(next(), 1);
  Press(75, 225);
  EXPECT_EQ(next(), 0) << "before the first one comes the last one, which is the same";
}

TEST_F(PictureTestsTest, ATextIsDrawnWhenItIsDirty) {
  PackWriter pack;
  AddTexture(pack, "white", {red});
  AddTexture(pack, "gold", {blue});
  Load(pack);
  const auto test = Lumen::Object::Make("Test")->Add<TextRenderTest>();
  test->Materials = materials;
  const std::uint32_t white = StringHash::Calculate("white");
  const std::uint32_t gold = StringHash::Calculate("gold");
  Text2dCommand command;
  command.ElementId = 7;
  command.Dirty = true;
  command.Scale = {2, 2, 1};
  command.Position = {-500, 300};
  command.CharacterTextureHashes = {white, 0, gold};
  for (const float left : {0.f, 100.f, 200.f}) {
    const float right = left + 100;
    for (const Lumen::Vector2 point :
         {Lumen::Vector2{left, 0}, {right, 0}, {left, 100}, {right, 0}, {right, 100}, {left, 100}}) {
      command.CharacterPositions.push_back(point);
      command.CharacterUVs.push_back({point.X > left ? 1.f : 0.f, point.Y / 100});
    }
  }
  const auto text = test->GenerateTextObject(command);
  EXPECT_EQ(text->Name(), "TestTextSurface7");
  const auto shown = [] { return std::vector{At(-400, -400), At(-200, -400), At(0, -400)}; };
  EXPECT_THAT(shown(), testing::ElementsAre(Red, Lumen::Black, Blue));

  command.Dirty = false;
  command.Position = {};
  test->UpdateTextMesh(*text, command);
  EXPECT_THAT(shown(), testing::ElementsAre(Red, Lumen::Black, Blue));
  command.Dirty = true;
  command.CharacterTextureHashes[0] = 5;
  test->UpdateTextMesh(*text, command);
  EXPECT_EQ(At(500, -100), Blue) << "it keeps the glyphs when one is missing";
}

}  // namespace
}  // namespace Veltro
