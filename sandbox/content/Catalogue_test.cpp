/*
 * Looks up in the packaged bundles the art and texts that the games catalogue, the avatar and
 * tutorial libraries and the club and flag libraries refer to by path or by name, and fails for
 * what it can't find. FindAsset does the lookups and is handed no bundle, so each test first opens
 * the embedded and main bundles and holds them in locals to its end. The content must have been
 * packed into build/test/packaged before the tests run.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <boost/describe/enum_to_string.hpp>
#include <set>

#include "app/economy/profile/TutorialDataModel.h"
#include "app/lobby/tiles/GameTileView.h"
#include "base/Format.h"
#include "base/Json.h"
#include "contracts/leagues/Countries.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "games/assets/Libraries.h"
#include "games/locale/LocaleAssets.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Files.h"
#include "lumen/drawing/Sprite.h"
#include "lumen/drawing/Texture.h"
#include "sandbox/services/world/Catalogue.h"

namespace Veltro {
namespace {

// The cast turns an asset of another class into null, so testing the result covers the kind of
// asset as well as its presence.
template <class Asset>
Ref<Asset> FindAsset(const std::string& path) {
  return dynamic_pointer_cast<Asset>(Lumen::Bundle::Find(path, typeid(Asset)));
}

// None asks for no picture and so passes. Any other label needs a variant whose name is exactly
// the enumerator's and which also has a sprite; the name alone isn't enough.
template <class Label>
bool HasLabel(const ImageVariantString& pictures, Label label) {
  const std::string name = boost::describe::enum_to_string(label, "");
  return label == Label::None || std::ranges::any_of(pictures.Variants, [&](const auto& variant) {
           return variant.Name == name && variant.Sprite;
         });
}

// In the app, missing art only makes a tile or page vanish.
TEST(CatalogueTest, EveryGameHasItsArt) {
  const auto embedded = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/embedded");
  const auto main = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/main");
  const auto languages =
      FindAsset<LocaleSettingsModel>(LocalisationPaths::GetLocalisationSettingsPath())->SupportedLanguages;
  // Without a language the loop over the logos would run zero times and the test would pass
  // without having looked.
  ASSERT_FALSE(languages.empty());
  const auto tileTemplate = FindAsset<Lumen::Template>("Assets/AppAssets/Prefabs/Tile_Game.prefab");
  // Toppers and footers belong to the one tile template, not to a game, so they are read once from
  // its original.
  const auto tileParts = tileTemplate->Original()->Get<Prefabs::Components::GameTileProperties>();

  const auto catalogue = KeptJson::Parse(Lumen::Files::Read("sandbox/content/backend/games_catalogue.json"));
  const std::vector<JsonValue> tiles = GameTiles(*catalogue);
  EXPECT_FALSE(tiles.empty());
  for (const JsonValue& tile : tiles) {
    // A tile carries the id of its game; the paths of the art are built from the internal name in
    // that game's description.
    const std::string name = DescriptionOf(*catalogue, tile.TextOf("game_id")).TextOf("internal_name");
    SCOPED_TRACE(name + " on tile " + tile.TextOf("id"));

    const auto pictures = FindAsset<Game>(LibraryPaths::GetGameTilePath(name));
    // The library of a game's pictures isn't enough: it must have the one for the size that this
    // tile asks for.
    EXPECT_TRUE(pictures && pictures->GetTile(TileSizeNames.Create(tile.TextOf("tile_size"))));
    const auto pack = FindAsset<GamePack>(LibraryPaths::GetGamePackPath(name));
    EXPECT_TRUE(pack && pack->GameImage());
    for (const auto language : languages) {
      EXPECT_TRUE(FindAsset<Lumen::Sprite>(LocalisationPaths::GetLogoPath(name, language)))
          << ToText(language);
    }
    // Topper and footer are optional, but a tile that names one needs the picture for it in the
    // template.
    if (tile.Has("topper")) {
      EXPECT_TRUE(HasLabel(*tileParts->Topper, GameTopperNames.Create(tile.TextOf("topper"))));
    }
    if (tile.Has("footer")) {
      EXPECT_TRUE(HasLabel(*tileParts->Footer, GameFooterNames.Create(tile.TextOf("footer"))));
    }
  }
}

// These libraries name pictures and texts in plain words, which the packer can't follow.
TEST(CatalogueTest, PortraitsAndTheTutorialAreComplete) {
  const auto embedded = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/embedded");
  const auto main = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/main");
  // A definition holds just a path, so the texture has to be looked up to learn whether it is
  // there.
  const auto hasPicture = [](const TextureDefinition& picture) {
    return static_cast<bool>(FindAsset<Lumen::Texture>(picture.TexturePath()));
  };
  const auto portraits = FindAsset<PlayerAvatarLibrary>(PlayerAvatarLibrary::PlayerAvatarLibraryPath);
  ASSERT_TRUE(portraits);
  EXPECT_TRUE(hasPicture(portraits->_defaultAvatar));
  EXPECT_EQ(portraits->Avatars().size(), 9u);  // with that of who has chosen none
  for (const TextureDefinition& portrait : portraits->Avatars())
    EXPECT_TRUE(hasPicture(portrait)) << portrait.id;

  const auto tutorial = FindAsset<TutorialDataModel>(TutorialDataModel::TutorialDataPath);
  ASSERT_TRUE(tutorial);
  EXPECT_EQ(tutorial->TutorialData.size(), 5u);
  for (const auto language : {Lumen::SystemLanguage::English, Lumen::SystemLanguage::French}) {
    const auto texts = FindAsset<LocaleDataModel>(LocalisationPaths::GetLocalisationDataPath(language, false))
                           ->GetDictionary();
    // Both keys of a tab are looked up in both languages: 5 tabs make 20 lookups of texts.
    for (const TutorialData& tab : tutorial->TutorialData) {
      EXPECT_TRUE(hasPicture(tab.Image)) << tab.TabNameKey;
      EXPECT_TRUE(texts.contains(tab.TabNameKey)) << tab.TabNameKey;
      EXPECT_TRUE(texts.contains(tab.InformationKey)) << tab.InformationKey;
    }
  }
}

TEST(CatalogueTest, ClubsHaveAllTheirPictures) {
  const auto embedded = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/embedded");
  const auto main = Lumen::Bundle::Open("build/test/packaged/EmbeddedBundles/main");
  // Demands the expected length, ids that equal the positions from 0 on, and a sprite of its own
  // for each entry. The set's insert gives false for a path that it already has, so of two entries
  // with the same picture the later one fails.
  const auto expectPictures = [](const std::vector<TextureDefinition>& pictures, std::size_t count) {
    EXPECT_EQ(pictures.size(), count);
    std::set<std::string> paths;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
      EXPECT_EQ(pictures[i].id, i);
      EXPECT_TRUE(FindAsset<Lumen::Sprite>(pictures[i].TexturePath())) << pictures[i].TexturePath();
      EXPECT_TRUE(paths.insert(pictures[i].TexturePath()).second) << pictures[i].TexturePath();
    }
  };
  const auto logos = FindAsset<ClubLogoLibrary>(ClubLogoLibrary::ClubLogoLibraryPath);
  ASSERT_TRUE(logos);
  expectPictures(logos->Foregrounds(), 8);
  expectPictures(logos->Backgrounds(), 8);
  expectPictures(logos->DivisionFrames(), 5);
  // A default is checked as a list of one, so its id has to be 0.
  expectPictures({logos->DefaultForeground()}, 1);
  expectPictures({logos->DefaultBackground()}, 1);
  expectPictures({logos->DefaultDivisionFrame()}, 1);

  const auto flags = FindAsset<CountryFlagLibrary>(CountryFlagLibrary::CountryFlagLibraryPath);
  ASSERT_TRUE(flags);
  expectPictures(flags->Flags(), LeaguesClient::AllCountries().size());
  expectPictures({flags->_defaultFlag}, 1);
  // The enumerator's value is the index into the flags. One path is compared in full, because
  // flags in the wrong order would still pass the checks of count, ids and distinct paths.
  const auto norway = static_cast<std::size_t>(LeaguesClient::Countries::NORWAY);
  EXPECT_EQ(flags->Flags()[norway].TexturePath(), "Assets/AppAssets/Textures/Flags/norway.png");
}

}  // namespace
}  // namespace Veltro
