/*
 * Describes the fields of the library classes, so that they can be filled from data, and
 * implements the lookups. Finding by id takes two steps: IndexOf gives the position or -1, and
 * ItemAt gives the value there or a default. An unknown id and a value list that is too short thus
 * end alike. Values that belong to link types are found row by row through OfLink. Sprites are
 * made from textures when first asked for and then kept.
 */
#include "games/assets/Libraries.h"

#include <algorithm>
#include <optional>

#include "base/Classes.h"
#include "lumen/assets/Template.h"
#include "lumen/device/EngineLog.h"
#include "lumen/drawing/Material.h"
#include "lumen/drawing/Sprite.h"

namespace Veltro {

// The data uses the names as listed, so renaming a field or dropping it from its list cuts it off
// from existing files. The kept sprites aren't listed, as they are derived from the textures.
DESCRIBE(Game, (Lumen::Asset), (SmallTile, TallTile, HugeTile))
DESCRIBE(GamePack, (Lumen::Asset), (BetUpHeader, BetUpSprites, PreloaderSymbols, _gameImageTexture2D))
DESCRIBE(AnimatedGameTiles, (Lumen::Asset), (_gameIds, _gameTiles))
DESCRIBE(GameInfoButtonLibrary::LinkJackpot, (), (LinkType, Prefabs))
DESCRIBE(GameInfoButtonLibrary, (Lumen::Asset),
         (Default, DefaultBetButtons, SingleJackpot, SingleJackpotButtons, SuperJackpot, MultiTierJackpot,
          SAPJackpot, WAPJackpot, LinkJackpots))
DESCRIBE(LinkTileBorder, (), (LinkType, Tall))
DESCRIBE(LinkTileInset, (), (LinkType, Inset))
DESCRIBE(TileBorderLibrary, (Lumen::Asset),
         (Small, Tall, Huge, JackpotSmall, JackpotHuge, JackpotTall, HighRoller, LinkTileBorders, SmallInset,
          TallInset, HugeInset, JackpotSmallInset, JackpotHugeInset, JackpotTallInset, HighRollerInset,
          LinkTileInsets, HighRollerLinkTileInsets))
DESCRIBE(NotificationsLibrary, (Lumen::Asset), (_notificationIds, _notificationGameObjects))
DESCRIBE(BalanceLevelIconLibrary, (Lumen::Asset), (_iconId, _iconImage, _iconWidth, _backingGlowWidth))
DESCRIBE(BetUpContainerLibrary, (Lumen::Asset), (NormalBetUpContainer, TarnwickBetUpContainer))
DESCRIBE(LoyaltyLibrary, (Lumen::Asset), (Symbols, Names, Materials, BonusStars, BonusTick))
DESCRIBE(LanternsLibrary, (Lumen::Asset), (ColorSelectionContainer))
DESCRIBE(WheelSegmentLibrary, (Lumen::Asset), (Segments))
DESCRIBE(MultiTierWheelSegmentLibrary, (Lumen::Asset),
         (QualifyingJackpotSegments, NonQualifyingJackpotSegments, CoinsSegments))
DESCRIBE(MultiTierJackpotWinLibrary, (Lumen::Asset), (GrandJackpot, MegaJackpot, MiniJackpot))
DESCRIBE(MtjVariant, (Lumen::Asset), (WheelView, TapToSpinPopup, JackpotWinPopup, TotalWinPopup))

namespace {

// Made once, since pictures are compared by identity.
Ref<Lumen::Sprite> SpriteOf(const Ref<Lumen::Texture>& texture, Ref<Lumen::Sprite>& kept) {
  // Without a texture nothing is kept, so a later call tries again. Once a sprite is kept, a
  // changed texture no longer matters.
  if (!kept && texture) kept = Lumen::Sprite::FromTexture(texture);
  return kept;
}

// The index is signed so that the -1 of IndexOf falls out of range here. The value is returned as
// a copy, since GetLinkedJackpot passes a temporary list.
template <class Value>
Value ItemAt(const std::vector<Value>& values, std::int64_t index, Value otherwise = {}) {
  return index >= 0 && index < std::ssize(values) ? values[static_cast<std::size_t>(index)] : otherwise;
}

// The first of that id, or -1.
template <class Id>
std::int32_t IndexOf(const std::vector<Id>& ids, const auto& id) {
  // Compares exactly, so letter case matters. In a, b, a, c the id "a" gives 0, and the second "a"
  // is never reached.
  const auto found = std::ranges::find(ids, id);
  return found == ids.end() ? -1 : static_cast<std::int32_t>(found - ids.begin());
}

// What the first row for that type has.
template <class Row, class Value>
Value OfLink(const std::vector<Row>& rows, LinkType type, Value Row::*value, Value otherwise = {}) {
  // The default stands for a missing row only: a row that is found counts even if its value is
  // empty.
  const auto found = std::ranges::find(rows, type, &Row::LinkType);
  return found == rows.end() ? otherwise : (*found).*value;
}

}  // namespace

void ReadField(LinkType& value, JsonValue json, FieldContext&) {
  const auto type = LinkTypeFactory.Find(json.StringView());
  // Throwing makes a misspelt name show up instead of passing for the default link type. The value
  // stays untouched.
  if (!type) throw JsonException(Format("there is no link type \"{0}\"", json.StringView()));
  value = *type;
}

std::string LibraryPaths::GetGameTilePath(std::string_view name) {
  return Format("Assets/AppAssets/GameTiles/Types/{0}.asset", name);
}
std::string LibraryPaths::GetGamePackPath(std::string_view name) {
  return Format("Assets/AppAssets/GamePacks/Types/{0}.asset", name);
}
// Lies in the same folder as the tiles of single games, as
// Assets/AppAssets/GameTiles/Types/animatedgametiles.asset.
std::string LibraryPaths::GetAnimatedGameTilesPath() { return GetGameTilePath("animatedgametiles"); }

Ref<Lumen::Sprite> Game::GetTile(TileSize size) {
  switch (size) {
    case TileSize::Small:
      return SpriteOf(SmallTile, small_);
    case TileSize::Tall:
      return SpriteOf(TallTile, tall_);
    case TileSize::Huge:
      return SpriteOf(HugeTile, huge_);
    // Wide, None and Unknown end here.
    default:
      return nullptr;
  }
}

// One size is enough, so GetTile may still give none for another size of a valid game.
bool Game::Validate() const { return SmallTile || TallTile || HugeTile; }

Ref<Lumen::Sprite> GamePack::GameImage() { return SpriteOf(_gameImageTexture2D, gameImage_); }

Ref<Lumen::Sprite> GamePack::GetBetUpSprite(std::int32_t index) const { return ItemAt(BetUpSprites, index); }

// Looks at the entries, since a list may consist of empty ones: [null] has no icons, yet it passes
// Validate().
bool GamePack::HasBetUpIcons() const {
  return std::ranges::any_of(BetUpSprites, [](const auto& sprite) { return bool(sprite); });
}

// Not const, because checking the game image also makes and keeps its sprite. Of the lists it asks
// only that they have entries, not that these are set.
bool GamePack::Validate() {
  return GameImage() && !PreloaderSymbols.empty() && BetUpHeader && !BetUpSprites.empty();
}

Ref<Lumen::Template> AnimatedGameTiles::GetTile(std::string_view gameName) const {
  return ItemAt(_gameTiles, IndexOf(_gameIds, gameName));
}

// An unknown type gives an empty list, in which every position is out of range, so both misses end
// as none.
Ref<Lumen::Template> GameInfoButtonLibrary::GetLinkedJackpot(LinkType type, std::int32_t position) const {
  return ItemAt(OfLink(LinkJackpots, type, &LinkJackpot::Prefabs), position);
}

Ref<Lumen::Sprite> TileBorderLibrary::GetLinkTileBorder(LinkType type) const {
  return OfLink(LinkTileBorders, type, &LinkTileBorder::Tall);
}

// The two lists don't back each other up: a type that only LinkTileInsets has gets TallInset when
// asked for as a high roller.
Lumen::Vector4 TileBorderLibrary::GetLinkTileInset(LinkType type, bool isHighRoller) const {
  return OfLink(isHighRoller ? HighRollerLinkTileInsets : LinkTileInsets, type, &LinkTileInset::Inset,
                TallInset);
}

Ref<Lumen::Template> NotificationsLibrary::GetGameObject(std::string_view id) const {
  // Only the id asked for is lowered, not the stored ones.
  const std::string known = ToLower(id);
  // Returns early so that an empty list gives its own warning and not a second one about the id.
  if (_notificationIds.empty()) {
    Lumen::EngineLog::Warning(Format("{0} - No notification Ids defined!", *this));
    return nullptr;
  }
  const std::int32_t index = IndexOf(_notificationIds, known);
  if (index < 0) Lumen::EngineLog::Warning(Format("{0} - No valid id {1} found!", *this, known));
  // Also takes the -1 of an unknown id. A known id beyond the end of the objects gives none
  // without a warning.
  return ItemAt(_notificationGameObjects, index);
}

Ref<Lumen::Sprite> BalanceLevelIconLibrary::GetIcon(std::int32_t iconId) const {
  return ItemAt(_iconImage, IndexOf(_iconId, iconId));
}
float BalanceLevelIconLibrary::GetIconWidth(std::int32_t iconId) const {
  return ItemAt(_iconWidth, IndexOf(_iconId, iconId), DefaultIconWidth);
}
// Each list falls back by itself. With ids 7, 3 and the single glow width 60, id 3 gets the
// default even if it has an icon width.
float BalanceLevelIconLibrary::GetBackgroundGlowWidth(std::int32_t iconId) const {
  return ItemAt(_backingGlowWidth, IndexOf(_iconId, iconId), DefaultBackingGlowWidth);
}

namespace Types {

// Named with its owner, because GameInfoButtonLibrary has a LinkJackpot of its own with other
// fields.
DESCRIBE(Jackpot::LinkJackpot, (), (LinkType, Prefab))
DESCRIBE(Jackpot, (Lumen::Asset),
         (Default, Single, Super, MultiTier, SAP, WAP, Links, _uniqueIds, _uniqueJackpots))

Ref<Lumen::Template> Jackpot::GetLinkedJackpot(LinkType type) const {
  return OfLink(Links, type, &LinkJackpot::Prefab);
}

Ref<Lumen::Template> Jackpot::GetUniqueJackpot(std::string_view name) const {
  std::int32_t index = -1;
  // Indexing directly is possible because the call before has ruled out positions beyond the list.
  return TryGetUniqueJackpotIndex(name, index) ? _uniqueJackpots[static_cast<std::size_t>(index)] : nullptr;
}

// Always writes the index, so after a miss the caller finds -1 and not an older value.
bool Jackpot::TryGetUniqueJackpotIndex(std::string_view name, std::int32_t& index) const {
  index = IndexOf(_uniqueIds, name);
  // An id without a jackpot beside it counts as unknown.
  if (index >= std::ssize(_uniqueJackpots)) index = -1;
  return index >= 0;
}

}  // namespace Types

}  // namespace Veltro
