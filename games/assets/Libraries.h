/*
 * Declares the asset classes that carry a game's art and layout values, with lookups for those
 * that need them. Their public fields are filled from data by name, so a change to one also
 * concerns its description and the files that use it. Lookups take the first match, by id in one
 * list with the value at the same position in another, or by link type in a list of rows. Sprites
 * derived from textures are made on demand, which is why some getters aren't const.
 */
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/FieldsFwd.h"
#include "contracts/games/GameTypes.h"
#include "lumen/assets/Asset.h"
#include "lumen/scene/Values.h"

namespace Lumen {
// Declared but not included, as references are all that is needed here. Code that looks inside
// such an object includes its header itself.
class Material;
class Sprite;
class Template;
class Texture;
}  // namespace Lumen

// Collections of pictures, templates and values that designers make and screens refer to. Whatever a
// collection doesn't know is none, unless it says otherwise. Lists of ids belong to the lists beside them,
// item by item.
namespace Veltro {

// Throws a JsonException for a name that is no link type.
void ReadField(LinkType& value, JsonValue json, FieldContext& context);  // by the member's name

// Where a game's own collections are, by its SpritesheetName.
class LibraryPaths {
 public:
  // Only builds the path from the name as given; whether there is such an asset shows when it is
  // loaded.
  static std::string GetGameTilePath(std::string_view name);
  static std::string GetGamePackPath(std::string_view name);
  static std::string GetAnimatedGameTilesPath();
};

// A game's tiles in the lobby.
class Game : public Lumen::Asset {
 public:
  Ref<Lumen::Texture> SmallTile, TallTile, HugeTile;

  // The first call for a size makes the sprite and later ones return the same object, so tiles can
  // be compared by identity.
  Ref<Lumen::Sprite> GetTile(TileSize size);
  bool Validate() const;  // whether there is any

 private:
  // Filled by GetTile, each from its texture at that moment; replacing the texture later has no
  // effect on it.
  Ref<Lumen::Sprite> small_, tall_, huge_;
};

// What tells the player about a game.
class GamePack : public Lumen::Asset {
 public:
  Ref<Lumen::Sprite> BetUpHeader;
  // BetUpSprites may have empty entries, and these count for the index: in [null, P] the picture
  // is at 1.
  std::vector<Ref<Lumen::Sprite>> BetUpSprites, PreloaderSymbols;
  Ref<Lumen::Texture> _gameImageTexture2D;

  Ref<Lumen::Sprite> GameImage();
  Ref<Lumen::Sprite> GetBetUpSprite(std::int32_t index) const;
  // False for a list with nothing but empty entries, too.
  bool HasBetUpIcons() const;
  bool Validate();  // whether nothing is missing

 private:
  Ref<Lumen::Sprite> gameImage_;
};

// Holds the tiles of several games in one asset: the tile at a position belongs to the game id at
// the same position.
class AnimatedGameTiles : public Lumen::Asset {
 public:
  std::vector<std::string> _gameIds;
  std::vector<Ref<Lumen::Template>> _gameTiles;

  // The name must match in letter case, unlike the ids of NotificationsLibrary.
  Ref<Lumen::Template> GetTile(std::string_view gameName) const;
};

namespace Types {

// How jackpots are shown.
class Jackpot : public Lumen::Asset {
 public:
  struct LinkJackpot {
    // The type is qualified because the member takes over its name inside the struct.
    Veltro::LinkType LinkType = {};
    Ref<Lumen::Template> Prefab;
  };

  Ref<Lumen::Template> Default, Single, Super, MultiTier, SAP, WAP;
  std::vector<LinkJackpot> Links;
  std::vector<std::string> _uniqueIds;
  std::vector<Ref<Lumen::Template>> _uniqueJackpots;

  Ref<Lumen::Template> GetLinkedJackpot(LinkType type) const;
  Ref<Lumen::Template> GetUniqueJackpot(std::string_view name) const;
  // Also false for a known id that has no jackpot beside it. The index is written either way.
  bool TryGetUniqueJackpotIndex(std::string_view name, std::int32_t& index) const;  // -1 when unknown
};

}  // namespace Types

class GameInfoButtonLibrary : public Lumen::Asset {
 public:
  // Has a list of templates for its type, where the struct of the same name in Types::Jackpot has
  // just one.
  struct LinkJackpot {
    Veltro::LinkType LinkType = {};
    std::vector<Ref<Lumen::Template>> Prefabs;
  };

  Ref<Lumen::Template> Default;
  std::vector<Ref<Lumen::Template>> DefaultBetButtons;
  Ref<Lumen::Template> SingleJackpot;
  std::vector<Ref<Lumen::Template>> SingleJackpotButtons;
  Ref<Lumen::Template> SuperJackpot;
  std::vector<Ref<Lumen::Template>> MultiTierJackpot;
  Ref<Lumen::Template> SAPJackpot, WAPJackpot;
  std::vector<LinkJackpot> LinkJackpots;

  // The position counts from 0 within the first row of that type. Negative ones and those past the
  // end give none.
  Ref<Lumen::Template> GetLinkedJackpot(LinkType type, std::int32_t position) const;
};

struct LinkTileBorder {
  Veltro::LinkType LinkType = {};
  Ref<Lumen::Sprite> Tall;
};

struct LinkTileInset {
  Veltro::LinkType LinkType = {};
  Lumen::Vector4 Inset;
};

// Only the link tiles have lookups, as their number is open; the other borders and insets are
// plain fields to be read directly.
class TileBorderLibrary : public Lumen::Asset {
 public:
  Ref<Lumen::Sprite> Small, Tall, Huge, JackpotSmall, JackpotHuge, JackpotTall, HighRoller;
  std::vector<LinkTileBorder> LinkTileBorders;
  Lumen::Vector4 SmallInset, TallInset, HugeInset, JackpotSmallInset, JackpotHugeInset, JackpotTallInset,
      HighRollerInset;
  std::vector<LinkTileInset> LinkTileInsets, HighRollerLinkTileInsets;

  Ref<Lumen::Sprite> GetLinkTileBorder(LinkType type) const;
  // The flag decides which of the two lists is searched, and the other one isn't tried.
  Lumen::Vector4 GetLinkTileInset(LinkType type, bool isHighRoller) const;  // TallInset when unknown
};

class NotificationsLibrary : public Lumen::Asset {
 public:
  // An entry with a capital letter is never found, because lookups lower the id they are given and
  // compare exactly.
  std::vector<std::string> _notificationIds;  // in lower case
  std::vector<Ref<Lumen::Template>> _notificationGameObjects;

  // By id in letters of any case. An unknown one is logged.
  Ref<Lumen::Template> GetGameObject(std::string_view id) const;

  // This and the following spare callers the spelling of the ids. They search anew and may log on
  // each call; "ScalableJackpot" is looked up as "scalablejackpot".
  Ref<Lumen::Template> ScalableJackpot() const { return GetGameObject("ScalableJackpot"); }
  Ref<Lumen::Template> JackpotDisabled() const { return GetGameObject("JackpotDisabled"); }
  Ref<Lumen::Template> CoinsAwarded() const { return GetGameObject("CoinsAwarded"); }
  Ref<Lumen::Template> LoyaltyPointsAwarded() const { return GetGameObject("LoyaltyPointsAwarded"); }
  Ref<Lumen::Template> LevelUp() const { return GetGameObject("LevelUp"); }
  Ref<Lumen::Template> ClubMemberOvertake() const { return GetGameObject("ClubMemberOvertake"); }
  Ref<Lumen::Template> ClubOvertake() const { return GetGameObject("ClubOvertake"); }
  Ref<Lumen::Template> MissionReward() const { return GetGameObject("MissionReward"); }
};

// Four lists that belong together by position. The widths may be shorter than the ids, and the
// missing ones take the defaults.
class BalanceLevelIconLibrary : public Lumen::Asset {
 public:
  static constexpr float DefaultIconWidth = 100;
  static constexpr float DefaultBackingGlowWidth = 100;

  // These are ids, not positions: in [7, 3] the icon 3 is at position 1.
  std::vector<std::int32_t> _iconId;
  std::vector<Ref<Lumen::Sprite>> _iconImage;
  std::vector<float> _iconWidth, _backingGlowWidth;

  Ref<Lumen::Sprite> GetIcon(std::int32_t iconId) const;
  float GetIconWidth(std::int32_t iconId) const;  // the default one when unknown, as the next
  float GetBackgroundGlowWidth(std::int32_t iconId) const;
  float GetDefaultIconWidth() const { return DefaultIconWidth; }
  float GetDefaultBackingGlowWidth() const { return DefaultBackingGlowWidth; }
};

class BetUpContainerLibrary : public Lumen::Asset {
 public:
  Ref<Lumen::Template> NormalBetUpContainer;
  Ref<Lumen::Template> TarnwickBetUpContainer;  // of linked games
};

// Has no lookups, so whoever indexes these lists must check the range, as with the wheel segments
// below.
class LoyaltyLibrary : public Lumen::Asset {
 public:
  std::vector<Ref<Lumen::Sprite>> Symbols, Names;
  std::vector<Ref<Lumen::Material>> Materials;
  std::vector<Ref<Lumen::Sprite>> BonusStars;
  Ref<Lumen::Sprite> BonusTick;
};

class LanternsLibrary : public Lumen::Asset {
 public:
  std::vector<Lumen::Color> ColorSelectionContainer;
};

class WheelSegmentLibrary : public Lumen::Asset {
 public:
  std::vector<Ref<Lumen::Template>> Segments;
};

class MultiTierWheelSegmentLibrary : public Lumen::Asset {
 public:
  // Three separate lists, not parallel ones: no code here relates their positions.
  std::vector<Ref<Lumen::Template>> QualifyingJackpotSegments, NonQualifyingJackpotSegments, CoinsSegments;
};

class MultiTierJackpotWinLibrary : public Lumen::Asset {
 public:
  Ref<Lumen::Sprite> GrandJackpot, MegaJackpot, MiniJackpot;
};

class MtjVariant : public Lumen::Asset {
 public:
  Ref<Lumen::Template> WheelView, TapToSpinPopup, JackpotWinPopup, TotalWinPopup;
};

}  // namespace Veltro
