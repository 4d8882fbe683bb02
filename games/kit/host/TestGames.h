#pragma once

#include "games/catalogue/TestGameSession.h"
#include "games/kit/game/TestPavexGame.h"
#include "games/kit/host/TestPavexModel.h"

namespace Veltro {

// The host of a game that the test names, or of none. It writes down what it is told.
class TestGames final : public TestPavexModel {
 public:
  std::vector<std::string> Told;

  void Play(std::int32_t id, std::string name) {
    const auto game = MakeRef<GameConfiguration>();
    game->GameId = id;
    game->InternalName = std::move(name);
    Session = SessionOf(game);
  }

  void EndGame(bool immediate) override { Told.emplace_back(immediate ? "end now" : "end"); }
  void Pause(bool paused) override { Told.emplace_back(paused ? "pause" : "resume"); }
  Ref<IPavexGameState> CurrentGameState() const override { return Session ? TestPavexGame().State : nullptr; }
};

}  // namespace Veltro
