/*
 * Checks the libraries by loading them from data, not by filling their fields in code, so the
 * field descriptions are tested along with the lookups. Each test writes a library as JSON, and
 * Read packs it with a few templates and a picture into a bundle and loads it from there. The log
 * is checked as well, since some misses must be reported and others stay silent.
 */
#include "games/assets/Libraries.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/assets/Bundle.h"
#include "lumen/assets/Template.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/drawing/Sprite.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class LibrariesTest : public testing::Test {
 protected:
  // A library as designers write it. There are templates A, B and C and a picture P.
  template <class Library>
  Ref<Library> Read(const std::string& data) {
    // Its size of 4 by 2 comes back as the area of the sprite in the first test.
    const auto picture = folders.Root() / "P.png";
    Lumen::Texture(4, 2).SavePng(picture);
    // Names such as "A.prefab" in a library's data refer to these entries, so the library and what
    // it uses must be in the same bundle.
    bundle_ = Lumen::Bundle::FromBytes(Lumen::Bundle::Pack({{"A.prefab", R"({"name": "A"})"},
                                                            {"B.prefab", R"({"name": "B"})"},
                                                            {"C.prefab", R"({"name": "C"})"},
                                                            {"P.png", Lumen::Files::Read(picture)},
                                                            {"Library.asset", data}}));
    return bundle_->Load<Library>("Library.asset");
  }
  // Gives a missing template a text of its own, so that a miss can be compared like a hit and
  // nothing empty is dereferenced.
  static std::string NameOf(const Ref<Lumen::Template>& found) {
    return found ? found->Original()->Name() : "none";
  }

  const Lumen::TestFolders folders;
  // Collects what is logged during the test, so an empty log shows that a lookup made no
  // complaint.
  const Lumen::TestLog log;

 private:
  // Holds the bundle of the latest Read; the next one replaces it.
  Ref<Lumen::Bundle> bundle_;
};

TEST_F(LibrariesTest, AGamesTilesBecomeSpritesOnce) {
  const auto game = Read<Game>(R"({"class": "Game", "SmallTile": "P.png"})");
  const auto tile = game->GetTile(TileSize::Small);
  EXPECT_EQ(tile->Area, (Lumen::Rect{0, 0, 4, 2}));
  // The same object again, not just an equal sprite.
  EXPECT_EQ(game->GetTile(TileSize::Small), tile);
  // Tall is a size that games do have, only without a texture here. For the others there is no
  // tile in any game.
  for (const TileSize size : {TileSize::Tall, TileSize::Wide, TileSize::None, TileSize::Unknown}) {
    EXPECT_FALSE(game->GetTile(size));
  }
  EXPECT_TRUE(game->Validate());
  EXPECT_FALSE(Game().Validate());
}

TEST_F(LibrariesTest, AGamePackIsValidWhenNothingIsMissing) {
  const auto pack = Read<GamePack>(R"({"class": "GamePack", "BetUpHeader": "P.png",
      "BetUpSprites": [null, "P.png"], "PreloaderSymbols": ["P.png"], "_gameImageTexture2D": "P.png"})");
  EXPECT_TRUE(pack->Validate());
  EXPECT_TRUE(pack->HasBetUpIcons());
  EXPECT_TRUE(pack->GetBetUpSprite(1));
  // This index and the next lie just outside the two ends of the list.
  EXPECT_FALSE(pack->GetBetUpSprite(-1));
  EXPECT_FALSE(pack->GetBetUpSprite(2));
  // Leaves [null]: no icon is left, but the list isn't empty, so the pack stays valid until it is
  // cleared below.
  pack->BetUpSprites.pop_back();
  EXPECT_FALSE(pack->HasBetUpIcons());
  EXPECT_TRUE(pack->Validate());
  pack->BetUpSprites.clear();
  EXPECT_FALSE(pack->Validate());
}

TEST_F(LibrariesTest, AnIdBeyondTheListBesideItIsUnknown) {
  // Four ids against three tiles, with "a" at positions 0 and 2.
  const auto tiles = Read<AnimatedGameTiles>(R"({"class": "AnimatedGameTiles",
      "_gameIds": ["a", "b", "a", "c"], "_gameTiles": ["A.prefab", "B.prefab", "C.prefab"]})");
  // The first "a" counts, otherwise this would be C.
  EXPECT_EQ(NameOf(tiles->GetTile("a")), "A");
  EXPECT_EQ(NameOf(tiles->GetTile("B")), "none");
  // "c" is known, but at position 3, past the last tile.
  EXPECT_EQ(NameOf(tiles->GetTile("c")), "none");

  const auto jackpots = Read<Types::Jackpot>(R"({"class": "Types.Jackpot",
      "_uniqueIds": ["a", "b", "c"], "_uniqueJackpots": ["A.prefab", "B.prefab"]})");
  std::int32_t index = 0;
  EXPECT_TRUE(jackpots->TryGetUniqueJackpotIndex("b", index));
  EXPECT_EQ(index, 1);
  EXPECT_EQ(NameOf(jackpots->GetUniqueJackpot("b")), "B");
  // "c" is at position 2 and there are two jackpots, so the lookup fails and the index goes from 1
  // to -1.
  EXPECT_FALSE(jackpots->TryGetUniqueJackpotIndex("c", index));
  EXPECT_EQ(index, -1);
  EXPECT_EQ(NameOf(jackpots->GetUniqueJackpot("c")), "none");

  // The lists differ in length on purpose: id 3, at position 1, has a width but neither a picture
  // nor a glow.
  const auto icons = Read<BalanceLevelIconLibrary>(R"({"class": "BalanceLevelIconLibrary",
      "_iconId": [7, 3], "_iconImage": ["P.png"], "_iconWidth": [40, 50], "_backingGlowWidth": [60]})");
  EXPECT_TRUE(icons->GetIcon(7));
  EXPECT_FALSE(icons->GetIcon(3));
  EXPECT_EQ(icons->GetIconWidth(3), 50);
  // The id 0 isn't in the list, so this is the default, not a width from the data.
  EXPECT_EQ(icons->GetIconWidth(0), 100);
  EXPECT_EQ(icons->GetBackgroundGlowWidth(7), 60);
  // Here the id is known and only its glow width is missing, with the same result.
  EXPECT_EQ(icons->GetBackgroundGlowWidth(3), 100);
}

TEST_F(LibrariesTest, TheFirstRowOfALinkTypeCounts) {
  const auto jackpots = Read<Types::Jackpot>(R"({"class": "Types.Jackpot", "Links": [
      {"LinkType": "Ossory", "Prefab": "A.prefab"}, {"LinkType": "Ossory", "Prefab": "B.prefab"}]})");
  // Both rows are for Ossory, and the second one is never reached.
  EXPECT_EQ(NameOf(jackpots->GetLinkedJackpot(LinkType::Ossory)), "A");
  EXPECT_EQ(NameOf(jackpots->GetLinkedJackpot(LinkType::Tellow)), "none");

  const auto buttons = Read<GameInfoButtonLibrary>(R"({"class": "GameInfoButtonLibrary", "LinkJackpots": [
      {"LinkType": "Ossory", "Prefabs": ["A.prefab", "B.prefab"]}]})");
  EXPECT_EQ(NameOf(buttons->GetLinkedJackpot(LinkType::Ossory, 1)), "B");
  // Position 2 is one past the two templates of the row; in the next check the row itself is
  // missing.
  EXPECT_EQ(NameOf(buttons->GetLinkedJackpot(LinkType::Ossory, 2)), "none");
  EXPECT_EQ(NameOf(buttons->GetLinkedJackpot(LinkType::Tellow, 0)), "none");

  const auto borders = Read<TileBorderLibrary>(R"({"class": "TileBorderLibrary", "TallInset": [1, 2, 3, 4],
      "LinkTileBorders": [{"LinkType": "Ossory", "Tall": "P.png"}],
      "LinkTileInsets": [{"LinkType": "Ossory", "Inset": [5, 6, 7, 8]}],
      "HighRollerLinkTileInsets": [{"LinkType": "Tellow", "Inset": [9, 9, 9, 9]}]})");
  EXPECT_TRUE(borders->GetLinkTileBorder(LinkType::Ossory));
  EXPECT_FALSE(borders->GetLinkTileBorder(LinkType::Tellow));
  EXPECT_EQ(borders->GetLinkTileInset(LinkType::Ossory, false), (Lumen::Vector4{5, 6, 7, 8}));
  // Ossory has an inset in the ordinary list only, so the high roller gets TallInset.
  EXPECT_EQ(borders->GetLinkTileInset(LinkType::Ossory, true), (Lumen::Vector4{1, 2, 3, 4}));
  EXPECT_EQ(borders->GetLinkTileInset(LinkType::Tellow, true), (Lumen::Vector4{9, 9, 9, 9}));
  // None of the misses so far counts as a mistake in the data.
  EXPECT_THAT(log, IsEmpty());

  // The name lacks an "s". The result is dropped, as only the message matters, which must lead to
  // the very field.
  Read<Types::Jackpot>(R"({"class": "Types.Jackpot", "Links": [{"LinkType": "Osory"}]})");
  EXPECT_THAT(log, ElementsAre(HasSubstr(R"(Links[0].LinkType: there is no link type "Osory")")));
}

TEST_F(LibrariesTest, UnknownNotificationsAreLogged) {
  // "LevelUp" is written with capitals on purpose, and there is one object fewer than there are
  // ids.
  const auto notifications = Read<NotificationsLibrary>(R"({"class": "NotificationsLibrary",
      "_notificationIds": ["scalablejackpot", "LevelUp", "coinsawarded"],
      "_notificationGameObjects": ["A.prefab", "B.prefab"]})");
  EXPECT_EQ(NameOf(notifications->ScalableJackpot()), "A");
  // The id is found at position 2, but there are only two objects. That gives none without a
  // warning, as the next check shows.
  EXPECT_EQ(NameOf(notifications->CoinsAwarded()), "none");
  EXPECT_THAT(log, IsEmpty());
  // Looked up as "levelup", which doesn't equal the stored "LevelUp".
  EXPECT_EQ(NameOf(notifications->LevelUp()), "none");
  // With no ids at all the same question gets the other warning, and only that one.
  notifications->_notificationIds.clear();
  EXPECT_EQ(NameOf(notifications->ScalableJackpot()), "none");
  EXPECT_THAT(log, ElementsAre(HasSubstr("Library (NotificationsLibrary) - No valid id levelup found!"),
                               HasSubstr("Library (NotificationsLibrary) - No notification Ids defined!")));
}

}  // namespace
}  // namespace Veltro
