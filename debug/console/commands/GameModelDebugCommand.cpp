/*
 * Lists the games that the model knows and unlocks one of them by its id.
 */
#include "debug/console/DebugCommand.h"
#include "games/catalogue/IGameModel.h"

namespace Veltro {
namespace {

class GameModelDebugCommand final : public DebugCommand {
 public:
  void PrintGames() {
    std::string names;
    // The separator follows the last name too: two games give "A, B, ". A game without a name adds
    // only the separator.
    for (const auto& game : *Get<IGameModel>()->Games()) names += game->DisplayName.value_or("") + ", ";
    Log::Info(this, "Games: {0}", names);
  }
  void UnlockGame(std::int32_t gameId) {
    const auto games = Get<IGameModel>();
    const auto game = games->GetGame(gameId);
    // An unknown id ends in a warning, before anything is unlocked or the name is read.
    if (!game) return Log::Warn(this, "Unable to unlock game, gameId is wrong!");
    games->UnlockGame(game);
    Log::Info(this, "GameUnlocked: {0}", game->DisplayName);
  }
};

const CommandsOf<GameModelDebugCommand> gameCommands{
    {"PrintGames", DebugGroups::Game, "Lists all games sent to the client",
     &GameModelDebugCommand::PrintGames},
    {"UnlockGame", DebugGroups::Game, "Unlocks a locked game until the next init call, requires the gameId",
     &GameModelDebugCommand::UnlockGame}};

}  // namespace
}  // namespace Veltro
