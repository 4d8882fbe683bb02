/*
 * Builds a tiny game in a test folder, packs it, and reads the archive back with the extracter and
 * deserializer of the client, so that both sides are held to one format. The fixture writes the
 * game's files before each test; Pack then runs the whole build and names the archive of one
 * platform. The first two tests extract that archive into the root folder and open "main.tovian"
 * there, while the last compares the bytes of two archives.
 */
#include "sandbox/content/engine/EnginePack.h"

#include <gmock/gmock.h>

#include "games/engineclient/packs/FileExtracter.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/packs/TovianDeserializer.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/drawing/Texture.h"

namespace Veltro {
namespace {

using std::string_literals::operator""s;
using testing::SizeIs;

std::string Svg(const std::string& body) {
  return R"(<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8">)" + body + "</svg>";
}

// A game with one asset of each kind.
class EnginePackTest : public testing::Test {
 protected:
  EnginePackTest() {
    Write("mobile.html", "<script src=frontend.js></script>");
    Write("frontend.js", "app.post('here')");
    Write("mine/game.json", R"({"symbols": {"ore": {}, "coal": {}}})");
    // Opaque orange on the left, half transparent blue on the right: the first test looks up a
    // pixel in each half.
    Write("mine/ore.svg", Svg(R"(<rect width="4" height="8" fill="#ff8000"/>
                                 <rect x="4" width="4" height="8" fill="#0040ff" opacity=".5"/>)"));
    Write("mine/coal.svg", Svg(R"(<rect width="8" height="8"/>)"));
    Write("mine/spark.svg", Svg(R"(<rect width="8" height="8" opacity="$t"/>)"));
    // The spark serves twice, as a sequence of three frames and as a video of four. "lump" names
    // no form, so it stays uncompressed, and "../house" starts from the game's folder.
    Write("mine/pack.json", R"({
      "textures": {"ore": {"form": "ETC1 with alpha"}, "lump": {"picture": "coal"}},
      "sequences": {"symbols": {"blur": 2}, "spark": {"frames": 3}},
      "letters": {"white": {"characters": "17", "size": 20, "top": "#fff", "foot": "#ccc"}},
      "videos": {"spark": {"frames": 4, "framerate": 15}},
      "house": "../house",
      "sounds": ["ring"]})");
    // The bell that rings here also has noise, so the test of equal archives covers the random
    // numbers, too.
    Write("mine/sounds.json", R"({
      "instruments": {},
      "sounds": {"ring": {"length": 0.1, "notes": [["bell", 0, 69, 0.5]]}}})");
    Write("house/words.json", "{}");
    Write("house/sounds.json",
          R"({"instruments": {"bell": {"partials": [[1, 1, 0.01]], "noise": [1, 0.01, 900]}}})");
  }

  void Write(const std::string& file, const std::string& text) const {
    const auto path = folders.Root() / file;
    create_directories(path.parent_path());
    Lumen::Files::Write(path, text);
  }
  // The served archive.
  std::filesystem::path Pack(const std::string& served, const std::string& workshop,
                             const std::string& platform = "android") const {
    // One call packs for all platforms; the argument only chooses which archive is returned.
    PackEngineGame(folders.Root() / "mine", folders.Root() / served, folders.Root() / workshop);
    return folders.Root() / served / "resources" / platform / "main.tovian.tgz";
  }

  const Lumen::TestFolders folders;
};

TEST_F(EnginePackTest, TheClientReadsWhatWasPacked) {
  FileExtracter::ExtractTarGz(Pack("served", "parts"), folders.Root());
  TovianDeserializer pack(folders.Root() / "main.tovian");
  ASSERT_TRUE(pack.IsValid());
  EXPECT_THAT(pack.TextureNodes, SizeIs(5));  // two pictures, two sheets of frames, one of letters
  EXPECT_THAT(pack.VideoTextureNodes, SizeIs(1));
  EXPECT_THAT(pack.AudioClipNodes, SizeIs(1));
  // Ends the test if a sequence is missing, since the next line reads the first: two symbols and
  // the same two blurred make four.
  ASSERT_THAT(pack.ImageSequenceNodes, SizeIs(2));
  EXPECT_THAT(*pack.ImageSequenceNodes[0]->GetAttribute(StringHash::Sequence)->AsSequence, SizeIs(4));

  // The node holds only the size of the pixels and their offset in the stream. Everything below
  // relies on "ore" being the first texture.
  const DeserializerAttribute& file = *pack.TextureNodes[0]->GetAttribute(StringHash::File);
  const std::string pixels = pack.TovianFileStream().ReadBytes(file.AsFileSize, file.AsFileOffset);
  Lumen::Texture ore(8, 8);
  // ETC1 has no alpha, so a second picture holds it as grey: 8 by 8 pixels are four blocks of
  // eight bytes, thus 32 bytes of colours and then 32 of alpha.
  ore.SetCompressedPixels(std::string_view(pixels).substr(0, pixels.size() / 2),
                          std::string_view(pixels).substr(pixels.size() / 2));
  // #ff8000 is 1, .5 and 0; the compression loses a little, hence the tolerance.
  const Lumen::Color copper = ore.PixelAt(1, 4);
  EXPECT_NEAR(copper.R, 1, .05);
  EXPECT_NEAR(copper.G, .5, .05);
  EXPECT_NEAR(copper.B, 0, .05);
  EXPECT_NEAR(copper.A, 1, .05);
  EXPECT_NEAR(ore.PixelAt(6, 4).B, 1, .05);
  EXPECT_NEAR(ore.PixelAt(6, 4).A, .5, .05);
}

TEST_F(EnginePackTest, OtherDevicesGetAllTexturesUncompressed) {
  FileExtracter::ExtractTarGz(Pack("served", "parts", "ios"), folders.Root());
  TovianDeserializer pack(folders.Root() / "main.tovian");
  const DeserializerAttribute& ore = *pack.TextureNodes.at(0)->GetAttribute(StringHash::File);
  // The literal needs its "s", or the expected text would end at the zero byte.
  EXPECT_EQ(pack.TovianFileStream().ReadBytes(ore.AsFileSize, ore.AsFileOffset).substr(0, 4),
            "\xff\x80\0\xff"s);
  EXPECT_EQ(ore.AsFileSize, 8 * 8 * 4);
}

// Or each build would give its clients another address.
TEST_F(EnginePackTest, TheSameGameGivesTheSameArchive) {
  const std::string first = Lumen::Files::Read(Pack("served", "parts"));
  // With the same workshop the second build would only take up the files of the first, and prove
  // nothing.
  EXPECT_TRUE(first == Lumen::Files::Read(Pack("served again", "other parts")));
}

}  // namespace
}  // namespace Veltro
