/*
 * Tests the factory with real pack files: a PackWriter composes the bytes, Load writes them to a
 * test folder and reads them back through a TovianDeserializer, and the tests look at the record,
 * the materials and the log. They cover sharing and unloading, damaged nodes, compressed formats
 * on different platforms, large pictures that arrive later and masks from the page.
 */
#include "games/engineclient/packs/MaterialsFactory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "core/log/LogTargets.h"
#include "core/log/Logger.h"
#include "games/engineclient/packs/PackWriter.h"
#include "games/engineclient/packs/StringHash.h"
#include "games/engineclient/render/MaskManager.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/TestFrames.h"

namespace Veltro {
namespace {

using Lumen::Color;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Taken from UTF-16 text, while the PackWriter passes plain strings; the tests rely on both giving
// the same hash.
constexpr std::uint32_t Coin = StringHash::Calculate(u"coin");
constexpr std::uint32_t Glitter = StringHash::Calculate(u"glitter");

// The length is given because the text has zero bytes, where a plain literal would end.
const PackWriter::Picture Red{.Width = 1, .Height = 1, .Pixels = std::string("\xff\0\0\xff", 4)};

class MaterialsFactoryTest : public testing::Test {
 protected:
  MaterialsFactoryTest() { Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>()); }

  // What the pack's record says.
  TovianFileContents Load(const PackWriter& writer, std::string name = "main.tovian") {
    Lumen::Files::Write(folders_.Root() / name, writer.Bytes());
    TovianDeserializer pack(folders_.Root() / name);
    TovianFileContents record{.File = std::move(name)};
    factory->LoadMaterials(pack, &record);
    return record;
  }

  const Lumen::Handle<MaterialsFactory> factory = Lumen::Object::Make("Host")->Add<MaterialsFactory>();
  const Lumen::TestLog log;

 private:
  const Lumen::TestFolders folders_;
};

TEST_F(MaterialsFactoryTest, HoldsWhatPacksHaveUntilItIsUnloaded) {
  PackWriter pack;
  pack.AddTexture("coin", Red);
  pack.AddImageSequence("glitter", {"coin", "coin"}, {{0, 0, .5f, 1}, {.5f, 0, .5f, 1}});
  EXPECT_THAT(Load(pack).Hashes, ElementsAre(Coin, Glitter));

  const auto coin = factory->GetTextureMaterial(Coin);
  // Held across the unloading, to see below that it is destroyed although the test still has it.
  const auto shown = coin->MyMaterial();
  EXPECT_EQ(shown->PixelAt(0, 0), (Color{1, 0, 0, 1}));
  const auto glitter = factory->GetImageSequence(Glitter);
  EXPECT_EQ(glitter->Frames, 2);
  EXPECT_EQ(glitter->Sequence->at(1), Coin);
  EXPECT_EQ(glitter->SequenceRects->at(1).X, .5);

  EXPECT_TRUE(factory->UnloadMaterial(Coin));
  EXPECT_FALSE(factory->UnloadMaterial(Coin));
  EXPECT_FALSE(factory->GetTextureMaterial(Coin));
  EXPECT_FALSE(coin->IsReady());
  EXPECT_TRUE(shown->Destroyed());
  factory->CleanUp();
  EXPECT_FALSE(factory->GetImageSequence(Glitter));
}

TEST_F(MaterialsFactoryTest, PacksShareWhatBothHave) {
  PackWriter pack;
  pack.AddTexture("coin", Red);
  Load(pack, "a.tovian");
  const auto coin = factory->GetTextureMaterial(Coin);
  // The second pack records the hash too, though its texture isn't made anew: the next line finds
  // the same object.
  EXPECT_THAT(Load(pack, "b.tovian").Hashes, ElementsAre(Coin));
  EXPECT_EQ(factory->GetTextureMaterial(Coin), coin);
}

TEST_F(MaterialsFactoryTest, WhatCantBeReadCostsItselfAlone) {
  PackWriter pack;
  // 2 by 1 pixels take 8 bytes at 4 a pixel, and there are 4.
  pack.AddTexture("short", {.Width = 2, .Height = 1, .Pixels = Red.Pixels});
  // 65,536 times 65,536 is 2^32, which is 0 in 32 bits, so a size calculated too narrowly would
  // seem to fit.
  pack.AddTexture("giant", {.Width = 65'536, .Height = 65'536, .Pixels = Red.Pixels});
  pack.AddTexture("flat", {.Width = 0, .Height = 1, .Pixels = Red.Pixels});
  // 16 pixels with alpha take two blocks of 8 bytes, and this has one.
  pack.AddTexture(
      "half",
      {.Width = 4, .Height = 4, .Pixels = std::string(8, '\0'), .IsCompressed = true, .HasAlpha = true});
  // Two textures but one part: ImageSequence::Create throws.
  pack.AddImageSequence("glitter", {"coin", "coin"}, {{0, 0, 1, 1}});
  pack.AddTexture("coin", Red);
  EXPECT_THAT(Load(pack).Hashes, ElementsAre(Coin));
  // The five are short, giant, flat, half and glitter. Their exceptions go to the log and not to
  // LoadingErrors, so HasErrors stays false.
  EXPECT_THAT(log, Contains(HasSubstr("can't be read")).Times(5));
  EXPECT_FALSE(factory->HasErrors());
}

// Of each platform's own formats only Android's can be shown here.
TEST_F(MaterialsFactoryTest, PicturesAreCompressedAsTheirPlatformWantsIt) {
  constexpr std::uint32_t Etc1 = 36'196;
  constexpr std::uint32_t Pvrtc = 35'842;
  constexpr auto Android = Lumen::RuntimePlatform::Android;
  constexpr auto IPhone = Lumen::RuntimePlatform::IPhone;
  constexpr auto Other = Lumen::RuntimePlatform::Other;
  // Each is a block of one colour.
  const std::string red("\xff\0\0\0\0\0\0\0", 8);
  const std::string green("\0\x88\0\0\0\0\0\0", 8);
  // An error and a picture don't exclude each other: Etc1 on IPhone is reported and still shown,
  // Pvrtc on Android is reported and stays empty, and code 0 on IPhone stays empty without a
  // report.
  const struct {
    Lumen::RuntimePlatform Platform;
    std::uint32_t Code;
    bool HasAlpha;
    float Redness;
    float Alpha;
    const char* Error;
  } cases[] = {
      {Android, 0, false, 1, 1, ""},
      {Android, 0, true, 1, .5, ""},
      {Android, Pvrtc, true, 0, 0, "PVRTC_RGBA4"},
      {IPhone, Etc1, true, 1, .5, "ETC_RGB4"},
      {IPhone, 0, true, 0, 0, ""},
      {Other, Pvrtc, false, 0, 0, ""},
      {Other, Etc1, false, 1, 1, ""},
  };
  for (const auto& [platform, code, hasAlpha, redness, alpha, error] : cases) {
    SCOPED_TRACE(testing::Message() << static_cast<int>(platform) << ' ' << code << ' ' << hasAlpha);
    MaterialsFactory::SimulatedPlatform = platform;
    PackWriter pack;
    pack.AddTexture("coin", {.Width = 4,
                             .Height = 4,
                             .Pixels = red + green,
                             .CompressionFormat = code,
                             .IsCompressed = true,
                             .HasAlpha = hasAlpha});
    Load(pack);
    const Color pixel = factory->GetTextureMaterial(Coin)->MyMaterial()->PixelAt(0, 0);
    EXPECT_NEAR(pixel.R, redness, .05);
    EXPECT_NEAR(pixel.A, alpha, .05);
    EXPECT_EQ(factory->HasErrors(), *error != 0);
    if (*error) {
      EXPECT_THAT(factory->LoadingErrors, ElementsAre(Format("Texture format invalid ({0})", error)));
    }
    // Otherwise the hash would be known in the next case, which would then see this picture again.
    factory->CleanUp();
  }
}

TEST_F(MaterialsFactoryTest, LargePicturesFollowUnlessTheyAreUnloadedMeanwhile) {
  PackWriter pack;
  pack.AddTexture("coin", {.Width = 512, .Height = 512, .Pixels = std::string(512 * 512 * 4, '\xff')});
  Load(pack);
  const auto unloaded = factory->GetTextureMaterial(Coin)->MyMaterial();
  factory->UnloadMaterial(Coin);
  Load(pack);
  const auto shown = factory->GetTextureMaterial(Coin)->MyMaterial();
  EXPECT_EQ(shown->PixelAt(0, 0).A, 0);
  // A use count of 1 leaves the test's own handle, so nothing else holds on to the unloaded
  // picture.
  Lumen::StepUntil([&] { return shown->Width() == 512 && unloaded.Shared().use_count() == 1; });
  EXPECT_EQ(shown->PixelAt(511, 511), Lumen::White);
  EXPECT_TRUE(unloaded->Destroyed());
}

TEST_F(MaterialsFactoryTest, ThePageIntroducesNothingButMasks) {
  const auto masks = Lumen::Object::Make("Masks")->Add<MaskManager>();
  const MaskInfo mask{.MaskRootId = 1, .MaskBank = 2, .MaskBits = 3};
  // 4096 is Texture and 4100, four further in EAssetType, is MaskMaterial. Empty data and a
  // texture are passed over silently; the mask with two numbers is too short and gives the one
  // FormatException in the log.
  for (const auto& data : std::vector<std::vector<std::uint32_t>>{{}, {4096, 1, 2, 3, 4}, {4100, 1, 2}}) {
    factory->LoadMaterials(data, {});
    EXPECT_FALSE(masks->GetMaskInstance(mask));
  }
  EXPECT_THAT(log, ElementsAre(HasSubstr("FormatException")));
  factory->LoadMaterials(std::vector<std::uint32_t>{4100, 1, 2, 3, 4}, {});
  EXPECT_TRUE(masks->GetMaskInstance(mask));
}

}  // namespace
}  // namespace Veltro
