/*
 * Checks how the libraries choose pictures, and what they give for unknown ids and missing files.
 * Package builds a bundle from a library's JSON and four pictures, then returns a model that reads
 * from it. Each picture has a width of its own, so comparing widths tells which one was chosen,
 * and 0 means none.
 */
#include "games/assets/TextureLibraries.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"
#include "games/assets/AssetBundlesService.h"
#include "games/assets/AssetsModel.h"
#include "games/packages/PackageErrors.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Sprite.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;

class TextureLibrariesTest : public testing::Test {
 protected:
  // The packaged bundle with that library, and pictures "1.png" to "4.png" that are so many pixels wide.
  Lumen::Handle<Norvik::IAssetsModel> Package(const std::string& path, const std::string& library) {
    std::map<std::string, std::string> files{{path, library}};
    for (int width = 1; width <= 4; ++width) {
      const std::string name = Format("{0}.png", width);
      // Saved to a file and read back, since the bundle needs the encoded bytes. "3.png" is 3
      // pixels wide, and so on.
      Lumen::Texture(width, 1).SavePng(folders.Root() / name);
      files[name] = Lumen::Files::Read(folders.Root() / name);
    }
    const auto main = Lumen::App::Paths().Packaged / "EmbeddedBundles/main";
    create_directories(main.parent_path());
    Lumen::Files::Write(main, Lumen::Bundle::Pack(files));
    // The fixture holds the service and the model, as the caller gets just a handle. A second call
    // replaces both, so finish with the libraries of the first bundle before making another.
    bundles_ = MakeRef<AssetBundlesService>(nullptr);
    assets_ = MakeRef<Norvik::AssetsModel>(bundles_.Get());
    return assets_.Get();
  }

  // 0 without a picture.
  static int WidthOf(const Ref<Lumen::Texture>& texture) { return texture ? texture->Width() : 0; }
  // Goes on to the sprite's texture, so that sprites and textures are compared by the same number.
  static int WidthOf(const Ref<Lumen::Sprite>& sprite) { return sprite ? WidthOf(sprite->Texture) : 0; }

  const Lumen::TestFolders folders;

 private:
  Ref<AssetBundlesService> bundles_;
  Ref<Norvik::AssetsModel> assets_;
};

TEST_F(TextureLibrariesTest, AnUnknownFlagIsLoggedAndReplaced) {
  const auto flags = CountryFlagLibrary::Load(
      Package(CountryFlagLibrary::CountryFlagLibraryPath, R"({"class": "CountryFlagLibrary", "_flags": [
          {"id": 44, "texturePathAndGuid": "2.png:e1:e2"}, {"id": 33, "texturePathAndGuid": "lost.png"},
          {"id": 44, "texturePathAndGuid": "3.png"}],
          "_defaultFlag": {"texturePathAndGuid": "1.png:e3"}})"));
  using LeaguesClient::Countries;
  // The list keeps both entries with id 44; only the index drops the earlier one.
  EXPECT_EQ(flags->Flags().size(), 3u);
  // The later entry for 44 names "3.png", hence 3 and not 2.
  EXPECT_EQ(WidthOf(flags->GetFlag(Countries{44})), 3);
  // The id 33 is known, but the bundle has no "lost.png", so the default "1.png" appears.
  EXPECT_EQ(WidthOf(flags->GetFlag(Countries{33})), 1);
  const Lumen::TestLog log;
  // Flags have no range of valid ids: -5 is replaced because no entry has it, not because it is
  // negative.
  EXPECT_EQ(WidthOf(flags->GetFlag(Countries{-5})), 1);
  EXPECT_THAT(log, Contains(HasSubstr("Couldn't find flag with id -5. Returning default flag")));
  // The default is read at each call, so clearing it takes effect without another Init.
  flags->_defaultFlag = {};
  EXPECT_EQ(WidthOf(flags->GetFlag(Countries{-5})), 0);
}

TEST_F(TextureLibrariesTest, AvatarsAndLogosAreCountedFromZero) {
  // The gap between 1 and 7 is deliberate: with three entries, 7 is listed but lies outside the
  // valid range of 0 to 2.
  const std::string pictures = R"([{"id": 0, "texturePathAndGuid": "2.png:e"},
      {"id": 1, "texturePathAndGuid": "3.png:e"}, {"id": 7, "texturePathAndGuid": "4.png:e"}])";
  const auto avatars = PlayerAvatarLibrary::Load(
      Package(PlayerAvatarLibrary::PlayerAvatarLibraryPath,
              R"({"class": "PlayerAvatarLibrary", "_defaultAvatar": {"texturePathAndGuid": "1.png"},
                  "_avatars": )" +
                  pictures + "}"));
  // Width 1 is the default picture. The ids 2, 3 and -1 have no entry, and 7 has one but is not
  // below 3.
  for (const auto& [id, width] : {std::pair(0, 2), {1, 3}, {2, 1}, {3, 1}, {7, 1}, {-1, 1}}) {
    EXPECT_EQ(WidthOf(avatars->GetAvatar(id)), width) << id;
  }

  const auto logos = ClubLogoLibrary::Load(
      Package(ClubLogoLibrary::ClubLogoLibraryPath,
              R"({"class": "ClubLogoLibrary", "_defaultForeground": {"texturePathAndGuid": "4.png"},
          "_defaultDivisionFrame": {"texturePathAndGuid": "1.png"}, "_backgrounds": )" +
                  pictures + "}"));
  EXPECT_EQ(WidthOf(logos->GetBackgroundLogo(1)), 3);
  // The JSON names no default background, so an id without an entry gives no picture at all.
  EXPECT_EQ(WidthOf(logos->GetBackgroundLogo(2)), 0);
  // This library lists no foregrounds, so even id 1 gives the default, "4.png". The same id found
  // an entry among the backgrounds above.
  EXPECT_EQ(WidthOf(logos->GetForegroundLogo(1)), 4);
  EXPECT_EQ(WidthOf(logos->GetDivisionFrame(0)), 1);
}

TEST_F(TextureLibrariesTest, AMissingLibraryThrows) {
  // The bundle itself is there but holds none of the three library paths, so each Load finds
  // nothing in the model and throws.
  const auto assets = Package("Other.txt", "");
  EXPECT_THROW(CountryFlagLibrary::Load(assets), AssetException);
  EXPECT_THROW(PlayerAvatarLibrary::Load(assets), AssetException);
  EXPECT_THROW(ClubLogoLibrary::Load(assets), AssetException);
}

}  // namespace
}  // namespace Veltro
