/*
 * Defines the words that game records use: enums for what a tile, a provider or a linked family
 * can be, with tables that pair the texts of a message with enum values. The readers of providers
 * and tiles hand such a table to a JSON helper together with the field to fill. Several texts may
 * lead to one value, and the spelling style differs from table to table. A new value therefore
 * needs an enumerator and a table entry before its text can be read. The table for categories is
 * kept inside its factory instead.
 */
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>

#include "base/WireNames.h"

namespace Veltro {

// The Boost macro defines an ordinary enum class and also describes its enumerators, so that code
// can list them or find their names at compile time. The values count up from zero: Unknown is 0,
// Default 1, HighRollerRoom 2. Inserting one in the middle renumbers those after it.
BOOST_DEFINE_FIXED_ENUM_CLASS(GameCategory, std::int32_t, Unknown, Default, HighRollerRoom, Jackpots,
                              Featured)

struct GameCategoryFactory {
  static GameCategory FromString(std::string_view text);  // in letters of any case
};

// None is a size that a message can name, while Unknown has no text in the table and is what a
// tile holds before it is read.
enum class TileSize : std::int32_t { Unknown, Small, Tall, Huge, Wide, None };

// Being inline, the table is one object for the whole program, however many source files include
// this header.
inline constexpr auto TileSizeNames = NamesOf<TileSize>({{TileSize::Small, "small"},
                                                         {TileSize::Tall, "tall"},
                                                         {TileSize::Huge, "huge"},
                                                         {TileSize::Wide, "wide"},
                                                         {TileSize::None, "none"}});

// Locked and LevelLocked are separate states with texts of their own, so a test for Locked alone
// misses a tile that is "level_locked".
enum class GameStatus : std::int32_t { Unknown, Enabled, Disabled, ComingSoon, Locked, LevelLocked, Secret };

// Nine texts lead to six statuses. "unlocked" is a second word for Enabled, and the two statuses
// of two words are listed in both camel case and snake case.
inline constexpr auto GameStatusNames = NamesOf<GameStatus>({{GameStatus::Enabled, "enabled"},
                                                             {GameStatus::Enabled, "unlocked"},
                                                             {GameStatus::Disabled, "disabled"},
                                                             {GameStatus::ComingSoon, "comingSoon"},
                                                             {GameStatus::ComingSoon, "coming_soon"},
                                                             {GameStatus::Locked, "locked"},
                                                             {GameStatus::LevelLocked, "level_locked"},
                                                             {GameStatus::LevelLocked, "levelLocked"},
                                                             {GameStatus::Secret, "secret"}});

// Shares some names with GameStatus but not their numbers: Secret is 1 here and 6 there. A cast
// would turn GameSubstatus::Secret into GameStatus::Enabled, so compare by name.
enum class GameSubstatus : std::int32_t { Unknown, Secret, EarlyAccess, ComingSoon };

// Lists snake case alone, unlike the status table: "coming_soon" stands here, "comingSoon" does
// not.
inline constexpr auto GameSubstatusNames =
    NamesOf<GameSubstatus>({{GameSubstatus::Secret, "secret"},
                            {GameSubstatus::EarlyAccess, "early_access"},
                            {GameSubstatus::ComingSoon, "coming_soon"}});

// Tressen is 2 and Amblin 3, although the table below lists Amblin first.
enum class GameCabinet : std::int32_t { Unknown, Pennock, Tressen, Amblin, Ormsby, Wrenfold };

// Each entry carries its own value, so the order of the table need not follow the order of the
// enum.
inline constexpr auto GameCabinetNames = NamesOf<GameCabinet>({{GameCabinet::Pennock, "pennock"},
                                                               {GameCabinet::Amblin, "amblin"},
                                                               {GameCabinet::Tressen, "tressen"},
                                                               {GameCabinet::Ormsby, "ormsby"},
                                                               {GameCabinet::Wrenfold, "wrenfold"}});

// Some toppers share their name with a LinkType but not its number: Tarnwick is 19 here and 1
// there, and 1 here is None. Go from one to the other by name, not by a cast. Some families, such
// as Fenmoor, have no topper of their name. FeaturedGame is the one whose text differs from its
// name by more than the first letter, since the message says "featured".
BOOST_DEFINE_FIXED_ENUM_CLASS(GameTopper, std::int32_t, Unknown, None, HighRoller, NewGame, Normal,
                              SneakPreview, FeaturedGame, VipExclusive, MapProgression, Bramcote, Dunlevy,
                              Hollins, Marrick, Yelverton, Ebbings, Quillby, Gallion, Kittering, Ossory,
                              Tarnwick, NormalYellow, Tellow)

inline constexpr auto GameTopperNames = NamesOf<GameTopper>({{GameTopper::None, "none"},
                                                             {GameTopper::HighRoller, "highRoller"},
                                                             {GameTopper::NewGame, "newGame"},
                                                             {GameTopper::Normal, "normal"},
                                                             {GameTopper::SneakPreview, "sneakPreview"},
                                                             {GameTopper::FeaturedGame, "featured"},
                                                             {GameTopper::VipExclusive, "vipExclusive"},
                                                             {GameTopper::MapProgression, "mapProgression"},
                                                             {GameTopper::Bramcote, "bramcote"},
                                                             {GameTopper::Dunlevy, "dunlevy"},
                                                             {GameTopper::Hollins, "hollins"},
                                                             {GameTopper::Marrick, "marrick"},
                                                             {GameTopper::Yelverton, "yelverton"},
                                                             {GameTopper::Ebbings, "ebbings"},
                                                             {GameTopper::Quillby, "quillby"},
                                                             {GameTopper::Gallion, "gallion"},
                                                             {GameTopper::Kittering, "kittering"},
                                                             {GameTopper::Ossory, "ossory"},
                                                             {GameTopper::Tarnwick, "tarnwick"},
                                                             {GameTopper::NormalYellow, "normalYellow"},
                                                             {GameTopper::Tellow, "tellow"}});

// Agrees with GameTopper in number up to NewGame, which is 3 in both, and then parts from it: 4 is
// EarlyAccess here and Normal there. The texts are in camel case, so early access is "earlyAccess"
// for a footer but "early_access" for a substatus.
BOOST_DEFINE_FIXED_ENUM_CLASS(GameFooter, std::int32_t, Unknown, None, HighRoller, NewGame, EarlyAccess,
                              SneakPreview, VipExclusive, ComingSoon, Tournament, Featured, MostPopular,
                              MissionGame, SocialMachine, TimeLimited, Hot, Cold)

inline constexpr auto GameFooterNames = NamesOf<GameFooter>({{GameFooter::None, "none"},
                                                             {GameFooter::HighRoller, "highRoller"},
                                                             {GameFooter::NewGame, "newGame"},
                                                             {GameFooter::EarlyAccess, "earlyAccess"},
                                                             {GameFooter::SneakPreview, "sneakPreview"},
                                                             {GameFooter::VipExclusive, "vipExclusive"},
                                                             {GameFooter::ComingSoon, "comingSoon"},
                                                             {GameFooter::Tournament, "tournament"},
                                                             {GameFooter::Featured, "featured"},
                                                             {GameFooter::MostPopular, "mostPopular"},
                                                             {GameFooter::MissionGame, "missionGame"},
                                                             {GameFooter::SocialMachine, "socialMachine"},
                                                             {GameFooter::TimeLimited, "timeLimited"},
                                                             {GameFooter::Hot, "hot"},
                                                             {GameFooter::Cold, "cold"}});

// Unknown comes first, so a zero-initialized mode does not pass for Landscape.
enum class GameDisplayMode : std::int32_t { Unknown, Landscape, Portrait };

// Unknown has no entry, so no text of a message stands for it here.
inline constexpr auto GameDisplayModeNames = NamesOf<GameDisplayMode>(
    {{GameDisplayMode::Landscape, "landscape"}, {GameDisplayMode::Portrait, "portrait"}});

// What runs a game: the native kit, or the engine on the web.
enum class ProviderType : std::int32_t { Unknown, Pavex, Halden };

// A table like the others despite its name; the catalogue's provider uses it to turn its "name"
// into a ProviderType.
inline constexpr auto ProviderTypeFactory =
    NamesOf<ProviderType>({{ProviderType::Pavex, "pavex"}, {ProviderType::Halden, "halden"}});

// The family of linked games that a game or jackpot belongs to.
enum class LinkType : std::int32_t {
  // Zero means no family here, while the other enums of this header begin with Unknown. A
  // zero-initialized link type thus cannot be told from one that was sent as "None".
  None,
  Tarnwick,
  Fenmoor,
  Quillby,
  Ravelin,
  // Also a topper and, unlike its neighbours, a name of two words; its text here is
  // "MapProgression", where the topper's is "mapProgression".
  MapProgression,
  Bramcote,
  Dunlevy,
  Ossory,
  Kittering,
  Wraxby,
  Pallow,
  Hollins,
  Sowerby,
  Clandon,
  Marrick,
  Yelverton,
  Ebbings,
  Norrow,
  Gallion,
  Tinsdale,
  Tellow,
  // The last value, 22. Adding new families after it keeps the numbers of the existing ones.
  Upwey
};

// The texts begin with a capital, exactly as the enumerators are spelled, whereas the topper table
// has "tarnwick" for "Tarnwick". The two tables cannot stand in for each other. All 23 values are
// listed, None included.
inline constexpr auto LinkTypeFactory =
    NamesOf<LinkType>({{LinkType::None, "None"},           {LinkType::Tarnwick, "Tarnwick"},
                       {LinkType::Fenmoor, "Fenmoor"},     {LinkType::Quillby, "Quillby"},
                       {LinkType::Ravelin, "Ravelin"},     {LinkType::MapProgression, "MapProgression"},
                       {LinkType::Bramcote, "Bramcote"},   {LinkType::Dunlevy, "Dunlevy"},
                       {LinkType::Ossory, "Ossory"},       {LinkType::Kittering, "Kittering"},
                       {LinkType::Wraxby, "Wraxby"},       {LinkType::Pallow, "Pallow"},
                       {LinkType::Hollins, "Hollins"},     {LinkType::Sowerby, "Sowerby"},
                       {LinkType::Clandon, "Clandon"},     {LinkType::Marrick, "Marrick"},
                       {LinkType::Yelverton, "Yelverton"}, {LinkType::Ebbings, "Ebbings"},
                       {LinkType::Norrow, "Norrow"},       {LinkType::Gallion, "Gallion"},
                       {LinkType::Tinsdale, "Tinsdale"},   {LinkType::Tellow, "Tellow"},
                       {LinkType::Upwey, "Upwey"}});

}  // namespace Veltro
