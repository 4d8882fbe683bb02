#include <gtest/gtest.h>

#include <algorithm>
#include <boost/describe/enum_to_string.hpp>
#include <map>

#include "app/holders/Components.h"
#include "base/Json.h"
#include "framework/ui/widgets/ImageVariants.h"
#include "games/assets/Libraries.h"
#include "games/locale/LocaleAssets.h"
#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Files.h"
#include "lumen/drawing/Sprite.h"

namespace Veltro {
namespace {

template <class Asset>
Ref<Asset> FindAsset(const std::string& path) {
  return dynamic_pointer_cast<Asset>(Lumen::Bundle::Find(path, typeid(Asset)));
}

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
  ASSERT_FALSE(languages.empty());
  const auto tileTemplate = FindAsset<Lumen::Template>("Assets/AppAssets/Prefabs/Tile_Game.prefab");
  const auto tileParts = tileTemplate->Original()->Get<Prefabs::Components::GameTileProperties>();

  std::map<std::string, std::string> names;  // by game; only its first tile tells
  const auto catalogue = KeptJson::Parse(Lumen::Files::Read("sandbox/content/backend/games_catalogue.json"));
  for (const JsonValue category : (*catalogue)["game_categories"].EachItem()) {
    for (const JsonValue tile : category["game_configurations"].EachItem()) {
      if (!tile.Has("game_id")) continue;
      const std::string& name =
          names.try_emplace(tile.TextOf("game_id"), tile.TextOf("internal_name")).first->second;
      SCOPED_TRACE(name + " in " + category.TextOf("name"));

      const auto pictures = FindAsset<Game>(LibraryPaths::GetGameTilePath(name));
      EXPECT_TRUE(pictures && pictures->GetTile(TileSizeNames.Create(tile.TextOf("tile_size"))));
      const auto pack = FindAsset<GamePack>(LibraryPaths::GetGamePackPath(name));
      EXPECT_TRUE(pack && pack->GameImage());
      for (const auto language : languages) {
        EXPECT_TRUE(FindAsset<Lumen::Sprite>(LocalisationPaths::GetLogoPath(name, language)))
            << ToText(language);
      }
      if (tile.Has("topper")) {
        EXPECT_TRUE(HasLabel(*tileParts->Topper, GameTopperNames.Create(tile.TextOf("topper"))));
      }
      if (tile.Has("footer")) {
        EXPECT_TRUE(HasLabel(*tileParts->Footer, GameFooterNames.Create(tile.TextOf("footer"))));
      }
    }
  }
  EXPECT_FALSE(names.empty());
}

}  // namespace
}  // namespace Veltro
