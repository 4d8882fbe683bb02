/*
 * Plays the host of a game without running one. Tile decides everything: while it is null there is
 * no session and no game state, and once Play has set it, both exist and the game counts as
 * loaded. Orders to end, pause or resume are only written into Told for the test to compare.
 */
#pragma once

#include "framework/mvp/Model.h"
#include "games/catalogue/IGameSession.h"
#include "games/kit/game/IPavexGameState.h"
#include "games/kit/host/IPavexModel.h"

namespace Veltro {

// The host of a game that the test names, or of none. It writes down what it is told.
class TestGames final : public Model, public virtual IPavexModel {
 public:
  Ref<IGameTile> Tile;
  std::vector<std::string> Told;

  void Play(std::int32_t id, std::string name) {
    const auto game = MakeRef<GameConfiguration>();
    game->GameId = id;
    game->InternalName = std::move(name);
    Tile = MakeRef<IGameTile>(GameTileConfiguration(), game);
  }

  // Tile stays as it is, so the session lasts until the test clears Tile itself.
  void EndGame(bool immediate) override { Told.emplace_back(immediate ? "end now" : "end"); }
  void Pause(bool paused) override { Told.emplace_back(paused ? "pause" : "resume"); }
  void StopAutospins() override {}
  Ref<IBetConfiguration> CurrentBet() const override { return nullptr; }
  Ref<IPavexGame> CurrentGame() const override { return nullptr; }
  Ref<IPavexGameState> CurrentGameState() const override { return Tile ? MakeRef<Loaded>() : nullptr; }
  // Each call makes a new session around the current tile, so sessions can't be compared by
  // identity. One handed out earlier keeps its own tile when Play sets another.
  Ref<IGameSession> CurrentGameSession() const override { return Tile ? MakeRef<Session>(Tile) : nullptr; }
  IMutableBindableProperty<bool>& SceneLoaded() override { return sceneLoaded_; }

 private:
  struct Loaded final : IPavexGameState {
    bool IsAutoPlaying() const override { return false; }
    bool IsLoaded() const override { return true; }
    bool IsPlaying() const override { return false; }
    bool IsPendingRestart() const override { return false; }
  };
  struct Session final : IGameSession {
    explicit Session(Ref<IGameTile> tile) : Tile(std::move(tile)) {}
    Ref<IGameTile> GameTile() const override { return Tile; }
    // Needs a tile, which holds because a session is only made when there is one.
    Ref<IGameConfiguration> Game() const override { return Tile->Game; }

    Ref<IGameTile> Tile;
  };

  MutableBindableProperty<bool> sceneLoaded_;
};

}  // namespace Veltro
