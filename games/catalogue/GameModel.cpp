/*
 * Turns each games configuration from the backend into the lists that the lobby reads. Games are
 * filtered first, then each category's tiles are decorated with the games that remain, and a tile
 * that cannot be shown is dropped. The lists are replaced as a whole by the next configuration,
 * while the current category is carried over by its name. Lookups search these lists and report a
 * miss with null, -1 or Unknown.
 */
#include "games/catalogue/GameModel.h"

#include <algorithm>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro::BrumFixed {
namespace {

// A game without coin denominations could not take a bet, and one without an internal name is
// treated as missing too.
bool IsValidGame(const Ref<IGameConfiguration>& game) {
  return game && game->CoinDenominations && !game->CoinDenominations->empty() &&
         !game->InternalName.value_or("").empty();
}

// A null game is in no category. The tiles' own games are dereferenced unchecked, which relies on
// DecorateGameTile having let through valid tiles only.
bool Contains(const ICategory& category, const Ref<IGameConfiguration>& game) {
  return game && std::ranges::any_of(*category.Tiles, [&](const auto& tile) {
           const auto gameTile = dynamic_pointer_cast<IGameTile>(tile);
           return gameTile && GameConfigurationExtension::Compare(*gameTile->Game, *game);
         });
}

// Compares the given member of each entry and returns the first match, or null. The list itself
// must not be null, which is why the fields start as empty lists.
template <class T, class Member>
Ref<T> FindIn(const List<Ref<T>>& list, Member member, std::int32_t id) {
  const auto found = std::ranges::find(*list, id, [member](const auto& one) { return (*one).*member; });
  return found == list->end() ? nullptr : *found;
}

}  // namespace

void GameModel::Initialize() {
  VeltroContext()->Router()->Subscribe<IGamesConfiguration>(this, &GameModel::OnGamesConfigurationData);
  // Only the choice of category is dropped. The lists stay until the next configuration, which
  // then finds no category to reopen.
  VeltroContext()->User()->UserChanged.Add(
      this, [this](const Ref<IPlayer>&) { currentCategory_.SetValue(nullptr); });
}

// Leaves the current category alone on purpose: its name is needed after a rebuild to find the
// successor.
void GameModel::Reset() {
  games_ = EmptyList();
  categories_ = EmptyList();
  gameTiles_ = EmptyList();
  crmTiles_.clear();
  unlockedGames_.clear();
}

// ---- The configuration

void GameModel::OnGamesConfigurationData(const Ref<IGamesConfiguration>& configuration) {
  Reset();
  std::vector<Ref<IGameConfiguration>> games;
  std::ranges::copy_if(*configuration->Games, std::back_inserter(games), IsValidGame);
  // Has to be stored before the loop below, since Decorate finds a tile's game through games_.
  games_ = MakeList(std::move(games));

  std::vector<Ref<ICategory>> categories;
  std::vector<Ref<IGameTile>> gameTiles;
  for (const auto& [name, sent] : configuration->GameCategories) {
    std::vector<Ref<ITileConfiguration>> tiles;
    for (const auto& one : *sent) {
      const auto tile = Decorate(one);
      // Null stands for a tile that is not shown, such as a placeholder or one whose game was
      // filtered out.
      if (!tile) continue;
      tiles.push_back(tile);
      if (const auto campaign = dynamic_pointer_cast<ICrmTileConfiguration>(tile)) {
        crmTiles_[campaign->CrmTileId] = campaign;
      } else if (const auto game = dynamic_pointer_cast<IGameTile>(tile)) {
        // Of an id that stands twice, the first place and the last tile count.
        const auto known =
            std::ranges::find(gameTiles, game->TileId, [](const auto& t) { return t->TileId; });
        if (known == gameTiles.end()) {
          gameTiles.push_back(game);
        } else {
          *known = game;
        }
      }
    }
    // A category stays in the list even if none of its tiles did, so its index follows the order
    // in which the backend sent it.
    categories.push_back(MakeRef<ICategory>(name, MakeList(std::move(tiles))));
  }
  categories_ = MakeList(std::move(categories));
  gameTiles_ = MakeList(std::move(gameTiles));

  // The old category object still holds the old tiles, so the one of the same name is fetched from
  // the new list. If there is none, the current category becomes null.
  if (const auto current = currentCategory_.Value()) ChangeCurrentCategory(current->Name);
}

Ref<ITileConfiguration> GameModel::Decorate(const Ref<ITileConfiguration>& tile) const {
  if (const auto game = dynamic_pointer_cast<IGameTileConfiguration>(tile)) {
    return DecorateGameTile(*game, TryGetGameById(game->GameId));
  }
  return dynamic_pointer_cast<ICrmTileConfiguration>(tile) ? tile : nullptr;
}

Ref<ITileConfiguration> GameModel::DecorateGameTile(const IGameTileConfiguration& tile,
                                                    const Ref<IGameConfiguration>& game) const {
  // The game may be null here, when the lookup found none; IsValid then decides about the tile.
  const auto decorated = MakeRef<GameTile>(tile, game);
  return decorated->IsValid() ? decorated : nullptr;
}

// ---- Categories

std::int32_t GameModel::GetCategoryIndex(GameCategory name) const {
  const auto found = std::ranges::find(*categories_, name, [](const auto& one) { return one->Name; });
  return found == categories_->end() ? -1 : static_cast<std::int32_t>(found - categories_->begin());
}

Ref<ICategory> GameModel::GetCategory(GameCategory name) const {
  const std::int32_t index = GetCategoryIndex(name);
  // The sign is checked before the cast, as -1 would turn into a huge index.
  return index < 0 ? nullptr : (*categories_)[static_cast<std::size_t>(index)];
}

List<Ref<ITileConfiguration>> GameModel::CurrentCategoryTiles() const {
  const auto& current = currentCategory_.Value();
  // An empty list instead of null, so callers can loop without a check.
  return current ? current->Tiles : EmptyList();
}

void GameModel::ChangeCurrentCategory(GameCategory name) { currentCategory_.SetValue(GetCategory(name)); }

GameCategory GameModel::FindGameInAnyCategory(const Ref<IGameConfiguration>& game) const {
  // The first category in the backend's order wins: a game in both the lobby and the featured one
  // is reported for the lobby.
  const auto found =
      std::ranges::find_if(*categories_, [&](const auto& category) { return Contains(*category, game); });
  return found == categories_->end() ? GameCategory::Unknown : (*found)->Name;
}

bool GameModel::CurrentCategoryContainsGame(const Ref<IGameConfiguration>& game) const {
  const auto& current = currentCategory_.Value();
  return current && Contains(*current, game);
}

// ---- Games and tiles

List<Ref<IGameConfiguration>> GameModel::GetGamesToDownloadOnDemand() const {
  std::vector<Ref<IGameConfiguration>> games;
  std::ranges::copy_if(*games_, std::back_inserter(games), &IGameConfiguration::DownloadOnDemand);
  return MakeList(std::move(games));
}

Ref<IGameConfiguration> GameModel::TryGetGameById(std::int32_t gameId) const {
  return FindIn(games_, &IGameConfiguration::GameId, gameId);
}

Ref<IGameTile> GameModel::TryGetGameTileById(std::int32_t tileId) const {
  return FindIn(gameTiles_, &IGameTile::TileId, tileId);
}

Ref<ICrmTileConfiguration> GameModel::TryGetCrmTileById(const Text& tileId) const {
  const auto found = crmTiles_.find(tileId);
  return found == crmTiles_.end() ? nullptr : found->second;
}

void GameModel::UnlockGame(const Ref<IGameConfiguration>& game) {
  // Recorded before the event goes out, so a listener that asks IsUnlocked already hears yes. The
  // game must not be null.
  unlockedGames_.insert(game->GameId);
  GameUnlocked.Raise(game);
}

}  // namespace Veltro::BrumFixed
