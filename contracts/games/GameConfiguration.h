#pragma once

#include "contracts/games/Tile.h"

namespace Veltro {

struct CommonAsset;
struct GameJackpotTemplate;
namespace Configuration {
struct Provider;
}

// One bet step of a game, open to the levels from AvailableFrom to AvailableTo.
struct CoinDenominationMembers : IJsonReadable {
  std::int32_t Amount = 0;
  std::int32_t AvailableFrom = 0;
  std::int32_t AvailableTo = 0;
  bool IsVisble = false;
  std::optional<float> BetMultiplier;
  std::optional<std::int32_t> BetUpIndex;
};
using ICoinDenomination = const CoinDenominationMembers;

// Sent as an array of the values.
struct CoinDenomination : CoinDenominationMembers {
  void Read(const JsonValue& json) override;
};

// Sent as an object, in which "bet_multiplier" is the amount and "min_bet" the multiplier.
struct CoinDenominationInfo : CoinDenominationMembers {
  void Read(const JsonValue& json) override;
};

struct GameFeature : IJsonReadable {
  Text IconName;
  Text Description;
  Text Title;
  Text LocalisedDescription;

  void Read(const JsonValue& json) override;
};
using IGameFeature = const GameFeature;

// A game of the catalogue.
struct GameConfiguration : IJsonReadable {
  std::int32_t GameId = 0;
  Text InternalName;
  Text DisplayName;
  List<Ref<ICoinDenomination>> CoinDenominations;
  std::optional<std::int32_t> BetMultiplier;
  Text SpritesheetName;
  List<std::int32_t> JackpotTemplateIds;
  List<Ref<const GameJackpotTemplate>> GameJackpotTemplates;
  bool DownloadOnDemand = false;
  Veltro::LinkType LinkType = Veltro::LinkType::None;
  Ref<const CommonAsset> Asset;
  GameDisplayMode DisplayMode = GameDisplayMode::Unknown;
  List<Ref<IGameFeature>> GameFeatures;
  Text Description;
  Text LocalisedDescription;
  Text Variation;
  List<Ref<const CommonAsset>> RequiredAssets;
  List<std::int32_t> TournamentsTemplateId;
  Text LocalisedDisplayName;
  Ref<const Configuration::Provider> Provider;
  std::optional<std::int32_t> LinesNumber;
  Text ReelType;
  std::optional<std::int32_t> NumberOfLines;
  Text LinkTypeName;
  bool ShowSizeWarning = false;
  float QuickPlayBalancePercentage = 0;
  Text Theme;
  Text FamilyName;
  bool UseForDevelopmentEnvironment = false;
  bool LinkTopper = false;

  void Read(const JsonValue& json) override;
};
using IGameConfiguration = const GameConfiguration;

// The categories of the lobby, and the games that their tiles show.
struct GamesConfiguration : IJsonReadable {
  std::vector<std::pair<GameCategory, List<Ref<ITileConfiguration>>>> GameCategories;  // each category once
  List<Ref<IGameConfiguration>> Games;  // each once, in the order in which the tiles first show them
  List<std::int32_t> FavouriteGames;
  List<std::int32_t> GamesHistory;

  void Read(const JsonValue& json) override;

 private:
  void ReadCategories(const JsonValue& categories);
};
using IGamesConfiguration = const GamesConfiguration;

}  // namespace Veltro
