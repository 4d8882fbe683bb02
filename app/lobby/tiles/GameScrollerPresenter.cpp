/*
 * Gives the lobby its list of tiles and fires the trigger that opens a game's page, be it for a
 * pressed tile, an end location or a payload. The base class holds the two models, which
 * Initialize must fetch before the other calls use them, and passes on the category's tiles as
 * configured. The derived class overrides CurrentTiles: it wraps the configured tiles in
 * decorators, adds those of the rooms and hands out places in columns and link frames.
 * HandleGameEndLocation goes through that override too, so it searches the tiles the lobby can
 * show, not those configured.
 */
#include "app/lobby/tiles/GameScrollerPresenter.h"

#include "app/ingame/jackpots/IJackpotGameDecorator.h"
#include "app/ingame/jackpots/IJackpotsModel.h"
#include "app/liveops/ILiveOpsEndLocationModel.h"
#include "framework/app/IApplicationModel.h"
#include "framework/app/ILinkModel.h"
#include "framework/errors/Error.h"
#include "games/assets/Libraries.h"
#include "games/catalogue/GameConfigurationExtension.h"
#include "games/catalogue/IGameModel.h"
#include "games/locale/ILocaleModel.h"
#include "games/locale/LocaleAssets.h"
#include "lumen/assets/Template.h"
#include "lumen/drawing/Sprite.h"

namespace Veltro {

namespace Framework {

DESCRIBE(GameScrollerPresenter, (PresenterBehaviour), (GameSelected))

void GameScrollerPresenter::Initialize() {
  gameModel_ = Get<IGameModel>();
  applicationModel_ = Get<IApplicationModel>();
  gameModel_->GameUnlocked.Add(this, &GameScrollerPresenter::OnGameUnlocked);
}

IBindableProperty<bool>& GameScrollerPresenter::UIEnabled() { return applicationModel_->UIEnabled(); }

IBindableProperty<Ref<ICategory>>& GameScrollerPresenter::CurrentCategory() {
  return gameModel_->CurrentCategory();
}

bool GameScrollerPresenter::CurrentCategoryHasTiles() {
  const auto& category = CurrentCategory().Value();
  // The category and its list may each be null, so the order of these tests matters.
  return category && category->Tiles && !category->Tiles->empty();
}

std::vector<Ref<ITileConfiguration>> GameScrollerPresenter::CurrentTiles() {
  return *gameModel_->CurrentCategoryTiles();
}

void GameScrollerPresenter::HandleGameEndLocation() {
  const auto endLocations = Get<ILiveOpsEndLocationModel>();
  if (!endLocations->HasReadyEndLocation()) return;
  const auto location = dynamic_pointer_cast<ILiveOpsGameEndLocation>(endLocations->EndLocation());
  // A location for a game of another category returns before Execute and so stays ready for a
  // later call. After Execute it is used up, even if the search below finds no tile.
  if (!location || !gameModel_->CurrentCategoryContainsGame(location->Game)) return;
  location->Execute();
  SelectedGame = location->Game;
  for (const auto& tile : CurrentTiles()) {
    const auto game = dynamic_pointer_cast<IGameTile>(tile);
    if (game && GameConfigurationExtension::Compare(*game->Game, *location->Game)) {
      return TriggerGameSelected(game);
    }
  }
  // Reached when the category has the game but CurrentTiles left it out, for example for lack of
  // pictures. The error carries the way out, a restart.
  ThrowError(Error::GenericError, {this, &GameScrollerPresenter::RestartApplication});
}

void GameScrollerPresenter::RestartApplication() { applicationModel_->RestartApplication(); }

}  // namespace Framework

namespace Norvik {

DESCRIBE(GameScrollerPresenter, (Framework::GameScrollerPresenter),
         (SwitchRoom, ShowHallOfFame, TransitionToHallOfFame))

namespace {

constexpr std::size_t TilesBeforeHallOfFame = 3;

// Whatever belongs to a pair is its first part or its second one. All else ends a pair that was begun.
template <class Position>
class Pairs {
 public:
  Pairs(Position first, Position second) : first_(first), second_(second) {}

  std::optional<Position> Next(bool belongs) {
    // Fed with true, true, true, false, true it answers first, second, first, nothing, first. So a
    // first part may stay alone.
    isBegun_ = belongs && !isBegun_;
    if (!belongs) return {};
    return isBegun_ ? first_ : second_;
  }

 private:
  const Position first_;
  const Position second_;
  bool isBegun_ = false;
};

}  // namespace

std::vector<Ref<ITileConfiguration>> GameScrollerPresenter::CurrentTiles() {
  const auto animated = AllowsAnimatedTiles()
                            ? LoadAssetFromCache<AnimatedGameTiles>(LibraryPaths::GetAnimatedGameTilesPath())
                            : nullptr;
  // Both live across the whole loop, since a pair spans several tiles. An animated tile, or a game
  // without pictures, doesn't ask them: small, small animated, small gives First, none, Second.
  Pairs columns(SmallTilePosition::First, SmallTilePosition::Second);
  Pairs links(LinkPosition::Left, LinkPosition::Right);
  std::vector<Ref<ITileConfiguration>> shown;
  if (!IsHighRollerRoom()) shown.push_back(MakeRef<RoomTileDecorator>(RoomType::HighRollerRoom));
  std::size_t place = 0;
  for (const auto& tile : *gameModel_->CurrentCategoryTiles()) {
    // Counts configured tiles, even those that come to nothing. The Hall of Fame goes in front of
    // the fourth, and a category of three or fewer has none.
    if (place++ == TilesBeforeHallOfFame) shown.push_back(MakeRef<RoomTileDecorator>(RoomType::HallOfFame));
    const bool isSmall = tile->TileSize == TileSize::Small;
    if (const auto game = dynamic_pointer_cast<IGameTile>(tile)) {
      if (const auto moving = animated ? DecorateAnimated(*game, *animated) : nullptr) {
        shown.push_back(moving);  // between the two parts of a pair, if need be
      } else if (const auto still = Decorate(*game)) {
        still->SmallTilePosition = columns.Next(isSmall);
        // Decorate has set IsLinkedGame by now. Campaign tiles don't ask for links, so linked,
        // news, linked still gives Left and Right.
        still->LinkPosition = links.Next(still->IsLinkedGame);
        shown.push_back(still);
      }
    } else if (const auto campaigns = dynamic_pointer_cast<ICrmTileConfiguration>(tile)) {
      const auto decorator = MakeRef<CrmTileDecorator>();
      decorator->TileSize = campaigns->TileSize;
      decorator->TileId = campaigns->CrmTileId;
      decorator->MaxCrms = campaigns->MaxCrms;
      decorator->ScrollInterval = campaigns->ScrollInterval;
      // A small one uses up a place though it joins no column: small, small news, small gives
      // First, Second, First. A larger one ends the pair.
      decorator->SmallTilePosition = columns.Next(isSmall);
      shown.push_back(decorator);
    }
  }
  return shown;
}

bool GameScrollerPresenter::IsHighRollerRoom() {
  const auto& category = CurrentCategory().Value();
  return category && category->Name == GameCategory::HighRollerRoom;
}

bool GameScrollerPresenter::AllowsAnimatedTiles() {
  const Text variant = applicationModel_->GetAbTestByKey("metamorphic_tiles_test");
  // Compared to the letter: "Meta_simple" gets still tiles.
  return variant == "meta_animated" || variant == "meta_simple";
}

Ref<AnimatedGameTileDecorator> GameScrollerPresenter::DecorateAnimated(IGameTile& tile,
                                                                       const AnimatedGameTiles& templates) {
  // Found by name alone, whatever the tile's size. A size that can't be built comes to light only
  // in the view.
  const auto found = templates.GetTile(tile.Game->SpritesheetName.value_or(""));
  if (!found) return nullptr;
  const auto decorator = MakeRef<AnimatedGameTileDecorator>(tile);
  decorator->AnimatedTile = found;
  Describe(*decorator);
  return decorator;
}

Ref<GameTileDecorator> GameScrollerPresenter::Decorate(IGameTile& tile) {
  const std::string name = tile.Game->SpritesheetName.value_or("");
  const auto logo = LoadAssetFromCache<Lumen::Sprite>(
      LocalisationPaths::GetLogoPath(name, Get<Norvik::ILocaleModel>()->Language()));
  const auto pictures = LoadAssetFromCache<Game>(LibraryPaths::GetGameTilePath(name));
  // It takes the logo in the player's language, the game's library and a picture of this very
  // size. Null makes CurrentTiles leave the tile out.
  const auto picture = logo && pictures ? pictures->GetTile(tile.TileSize) : nullptr;
  if (!picture) return nullptr;
  const auto decorator = MakeRef<GameTileDecorator>(tile);
  decorator->TileGraphic = picture;
  decorator->GameLogo = logo;
  Describe(*decorator);
  return decorator;
}

void GameScrollerPresenter::Describe(LobbyGameTile& tile) {
  tile.Jackpot = Get<IJackpotsModel>()->TryGetJackpotGame(tile.Game);
  // Invisible tiles stay in the list, so that the view only has to switch them on when their game
  // is unlocked.
  tile.IsVisible = gameModel_->IsEnabledOrUnlocked(tile);
  tile.IsHighRollerGame = IsHighRollerRoom();
  // Reads Jackpot, so it must come after it. Without a jackpot a game isn't linked, whatever its
  // LinkType says.
  tile.IsLinkedGame = tile.Jackpot && tile.Jackpot->IsLinked();
}

bool GameScrollerPresenter::IsLinkTypeSupported(LinkType type) {
  return Get<ILinkModel>()->IsLinkTypeSupported(type);
}

void GameScrollerPresenter::OnStartState() {
  // Emptied before the trigger fires, so a second start of the state opens nothing.
  if (const auto tile = std::exchange(payload_, nullptr)) TriggerGameSelected(tile);
}

}  // namespace Norvik
}  // namespace Veltro
