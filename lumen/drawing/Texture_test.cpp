/*
 * Checks textures mostly by round trips: a test saves a small picture, spoils or extends its bytes
 * where it needs to, and decodes it again. Compressed blocks and exchanged pixels are given as
 * plain numbers instead. The last tests pack such files into a bundle and load sprites and atlases
 * from there. Positions count from the bottom left, as PixelAt does.
 */
#include "lumen/drawing/Texture.h"

#include <SDL_image.h>
#include <gtest/gtest.h>

#include <boost/crc.hpp>
#include <chrono>

#include "base/Exception.h"
#include "lumen/assets/Bundle.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/drawing/SpriteAtlas.h"

namespace Lumen {
namespace {

TEST(TextureTest, ReadsBackWhatItHasSaved) {
  const TestFolders folders;
  Texture texture(2, 2);
  // Red and green lie below, blue and a transparent pixel above.
  texture.SetPixels(std::vector<std::uint8_t>{255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 0, 0, 0, 0});
  texture.SavePng(folders.Root() / "picture.png");

  const auto read = Texture::FromBytes(Files::Read(folders.Root() / "picture.png"));
  ASSERT_TRUE(read);
  EXPECT_EQ(read->PixelAt(0, 0), (Color{1, 0, 0, 1}));
  EXPECT_EQ(read->PixelAt(1, 0), (Color{0, 1, 0, 1}));
  EXPECT_EQ(read->PixelAt(0, 1), (Color{0, 0, 1, 1}));
  // Only the alpha is compared, since decoding colours the invisible pixel from its three
  // neighbours: 255 / 3 makes 85 for each part.
  EXPECT_EQ(read->PixelAt(1, 1).A, 0);
}

// The colours of each row, the lowest first.
std::string ColorsOf(const Texture& texture) {
  std::string colors;
  for (int y = 0; y < texture.Height(); ++y) {
    for (int x = 0; x < texture.Width(); ++x) colors += (x == 0 ? "" : " ") + texture.PixelAt(x, y).Hex();
    colors += '\n';
  }
  return colors;
}

TEST(TextureTest, DecodesCompressedPixels) {
  struct Case {
    const char* What;
    std::string_view Block;
    const char* Colors;
  };
  // The first two blocks differ only in the lowest bit of the fourth byte, which says how the
  // block is halved. The third sets the bit above it, so its second colour is stored as a
  // difference from the first.
  const Case cases[] = {
      {"halves side by side", "\x4a\x37\xf0\x1c\x12\x34\x56\x78",
       "4635FF 3C2BF7 D9A62F 000000\n"
       "4635FF 3C2BF7 000000 D9A62F\n"
       "4231FD 4C3BFF FFFFB7 FFFFB7\n"
       "4C3BFF 4635FF D9A62F D9A62F\n"},
      {"one above the other", "\x4a\x37\xf0\x1d\x12\x34\x56\x78",
       "4635FF 3C2BF7 4635FF 3C2BF7\n"
       "4635FF 3C2BF7 3C2BF7 4635FF\n"
       "7B4800 FFFFB7 FFFFB7 FFFFB7\n"
       "FFFFB7 D9A62F D9A62F D9A62F\n"},
      {"the second colour told by its difference", "\x4b\x7d\x82\x4e\x12\x34\x56\x78",
       "53848D 2D5E67 7070A1 39396A\n"
       "53848D 2D5E67 39396A 7070A1\n"
       "41727B 6798A1 8D8DBE 8D8DBE\n"
       "6798A1 53848D 7070A1 7070A1\n"},
  };
  for (const auto& [what, block, colors] : cases) {
    Texture texture(4, 4);
    texture.SetCompressedPixels(block);
    EXPECT_EQ(ColorsOf(texture), colors) << what;
  }
}

TEST(TextureTest, CompressedPixelsFillAnySizeAndMayHaveAlphas) {
  using namespace std::string_view_literals;
  // Plain blocks of 4x4, but for the smallest step.
  const auto dark = "\x11\x11\x11\0\0\0\0\0"sv;
  // The step adds 2 to each part, so 11 comes out as 13 and EE as F0. The suffix keeps the zeros,
  // at which a plain literal would end when made into a string.
  const auto light = "\xee\xee\xee\0\0\0\0\0"sv;
  // Dark and light lie below, light and dark above. Of the right blocks one column is used, of the
  // upper ones two rows.
  const std::string blocks = std::string(dark) + std::string(light) + std::string(light) + std::string(dark);
  Texture texture(5, 6);
  // The same blocks, but with the first one light, so that at 3, 3 a dark colour meets a high
  // alpha and the two can't be confused.
  texture.SetCompressedPixels(blocks, std::string(light) + blocks.substr(8));
  EXPECT_EQ(texture.PixelAt(3, 3).Hex(), "131313");
  EXPECT_EQ(texture.PixelAt(4, 3).Hex(), "F0F0F0");
  EXPECT_EQ(texture.PixelAt(3, 4).Hex(), "F0F0F0");
  EXPECT_EQ(texture.PixelAt(4, 5).Hex(), "131313");
  // Hex leaves out the alpha, so it is compared by itself.
  EXPECT_FLOAT_EQ(texture.PixelAt(3, 3).A, 0xf0 / 255.f);
  EXPECT_FLOAT_EQ(texture.PixelAt(4, 5).A, 0x13 / 255.f);
  // 31 bytes, where four blocks need 32.
  EXPECT_THROW(texture.SetCompressedPixels(std::string_view(blocks).substr(1)), Veltro::ArgumentException);
  EXPECT_THROW(texture.SetCompressedPixels(blocks, dark), Veltro::ArgumentException);
}

TEST(TextureTest, ExchangesPicturesOfAnySize) {
  Texture texture(1, 1);
  // Red above blue: Exchange takes the top row first, while PixelAt counts from below.
  std::vector<std::uint32_t> pixels{0xffff0000, 0xff0000ff};
  texture.Exchange(pixels, 1, 2);
  EXPECT_EQ(texture.Height(), 2);
  EXPECT_EQ(texture.PixelAt(0, 1), (Color{1, 0, 0, 1}));
  EXPECT_EQ(texture.PixelAt(0, 0), (Color{0, 0, 1, 1}));
  // The single pixel that the texture had before has come back, and it is too few for the next
  // call.
  EXPECT_EQ(pixels.size(), 1);
  EXPECT_THROW(texture.Exchange(pixels, 1, 2), Veltro::ArgumentException);
  EXPECT_EQ(texture.Height(), 2);
}

TEST(TextureTest, KeepsItsPixelsWhenTheBytesAreNoPicture) {
  const TestFolders folders;
  Texture(3, 1).SavePng(folders.Root() / "picture.png");
  const std::string picture = Files::Read(folders.Root() / "picture.png");
  std::string tooWide = picture;
  // The width takes bytes 16 to 19, the highest first, so 0x20 at 18 makes 0x2003 of 3, just over
  // the limit of 8192.
  tooWide[18] = '\x20';  // 8195 pixels, so the header says
  // Its size isn't where it should be.
  const std::string late = picture.substr(0, 8) + std::string("\0\0\0\0tEXt\0\0\0\1", 12) + picture.substr(8);

  Texture texture(5, 5);
  // 33 bytes end right behind the header chunk, 40 within the next one. Without the last 12 the
  // closing chunk is missing, without the last one just a byte of its checksum.
  for (const std::string& bytes :
       {std::string(), std::string("no picture"), picture.substr(0, 33), picture.substr(0, 40),
        picture.substr(0, picture.size() - 12), picture.substr(0, picture.size() - 1), tooWide, late}) {
    EXPECT_FALSE(texture.Decode(bytes));
    EXPECT_EQ(texture.Width(), 5);
  }
  EXPECT_TRUE(texture.Decode(picture));
  EXPECT_EQ(texture.Width(), 3);
}

TEST(TextureTest, AJpegThatCanHideItsSizeIsNone) {
  const TestFolders folders;
  const std::string file = folders.Root() / "picture.jpg";
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 3, 1, 24, SDL_PIXELFORMAT_RGB24);
  ASSERT_EQ(IMG_SaveJPG(surface, file.c_str(), 90), 0);
  SDL_FreeSurface(surface);
  std::string picture = Files::Read(file);
  // The untouched picture must pass, or the refusals below would prove nothing.
  EXPECT_TRUE(Texture::FromBytes(picture));
  std::string scans;
  // These 101 markers exceed the limit of 100 whatever the picture has itself. They count even
  // behind its end.
  for (int i = 0; i <= 100; ++i) scans += "\xff\xda";
  EXPECT_FALSE(Texture::FromBytes(picture + scans)) << "each could cost as much as the picture";
  // Goes right behind the two opening bytes: a marker of 0, at which the search for the size gives
  // up.
  picture.insert(2, std::string("\xff\0\0\2", 4));  // decoders skip it by other rules than segments
  EXPECT_FALSE(Texture::FromBytes(picture));
}

TEST(TextureTest, TextsInAPngAreNotUnpacked) {
  const TestFolders folders;
  const auto save = [&](int width, int height) {
    Texture(width, height).SavePng(folders.Root() / "picture.png");
    return Files::Read(folders.Root() / "picture.png");
  };
  // Highest byte first, as PNG stores its numbers.
  const auto number = [](std::size_t value) {
    return std::string{static_cast<char>(value >> 24), static_cast<char>(value >> 16),
                       static_cast<char>(value >> 8), static_cast<char>(value)};
  };
  // The signature has 8 bytes, the header chunk 12 and 13 of data.
  constexpr std::size_t behindHeader = 33;
  const std::string large = save(8192, 240);  // 7.8 MB of zeros, which are as good as a text
  // The packed pixels begin behind the length and kind of the next chunk. They end before its
  // checksum and the length of IEND, four bytes each.
  const std::size_t packed = large.find("IEND") - 4 - 4 - (behindHeader + 8);
  // A compressed text: the kind, the keyword k with its closing zero, and 0 for the method. Then
  // come the packed bytes.
  const std::string text = std::string("zTXtk\0\0", 7) + large.substr(behindHeader + 8, packed);
  boost::crc_32_type sum;
  // A chunk's checksum covers kind and data but not the length.
  sum.process_bytes(text.data(), text.size());
  std::string picture = save(3, 1);
  for (int i = 0; i < 100; ++i) {
    // The length doesn't count the kind, which is the first four bytes of the text.
    picture.insert(behindHeader, number(text.size() - 4) + text + number(sum.checksum()));
  }
  const auto start = std::chrono::steady_clock::now();
  EXPECT_TRUE(Texture::FromBytes(picture));
  // Unpacked, the hundred texts would come to some 780 MB, which the time limit is meant to show.
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST(TextureTest, APictureInABundleIsATextureOrASpriteWithItsBorder) {
  const TestFolders folders;
  Texture(8, 4).SavePng(folders.Root() / "panel.png");
  const auto bundle =
      Bundle::FromBytes(Bundle::Pack({{"Panel.png", Files::Read(folders.Root() / "panel.png")},
                                      {"Panel.json", R"({"Border": [3, 1, 3, 1]})"}}));
  const auto sprite = bundle->Load<Sprite>("Panel.png");
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->Texture, bundle->Load<Texture>("Panel.png"));
  // The JSON names no area, so that of the whole texture stays.
  EXPECT_EQ(sprite->Area, Rect(0, 0, 8, 4));
  EXPECT_EQ(sprite->Border, (Vector4{3, 1, 3, 1}));
}

TEST(TextureTest, TheSpritesOfAnAtlasShareItsTexture) {
  const TestFolders folders;
  Texture(8, 4).SavePng(folders.Root() / "icons.png");
  const auto bundle = Bundle::FromBytes(Bundle::Pack(
      {{"Icons.png", Files::Read(folders.Root() / "icons.png")},
       {"Icons.spriteatlas", R"({"Texture": "Icons.png", "Sprites": [{"name": "Coin", "Area": [0, 0, 4, 4]},
                                                                    {"name": "Gem", "Area": [4, 0, 4, 4]}]})"}}));
  const auto atlas = bundle->Load<SpriteAtlas>("Icons");
  ASSERT_TRUE(atlas);
  // Without an ending, the type that is asked for tells the picture from the atlas.
  EXPECT_EQ(atlas->Texture, bundle->Load<Texture>("Icons"));
  const auto gem = bundle->Load<Sprite>("Icons.spriteatlas#Gem");
  ASSERT_TRUE(gem);
  // No sprite names a texture in the JSON; it gets this one when the atlas is loaded.
  EXPECT_EQ(gem->Texture, atlas->Texture);
  EXPECT_EQ(gem->Area, Rect(4, 0, 4, 4));
}

}  // namespace
}  // namespace Lumen
