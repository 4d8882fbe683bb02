#pragma once

#include "app/competitions/tournaments/Tournament.h"
#include "app/competitions/tournaments/WinCollection.h"

namespace Veltro {

struct GamesConfiguration;
struct Player;

// Every slot tournament, and what the player has won in them.
class TournamentsManager final : public ITournamentsReader {
 public:
  TournamentsManager(Ref<ITime> time, Ref<IDeferredCallFactory> calls)
      : time_(std::move(time)), calls_(std::move(calls)) {}

  Event<std::vector<Ref<ITournament>>> TournamentsRemoved;
  Event<std::vector<Ref<ITournament>>> Updated;

  std::vector<Ref<ITournament>> Items() const override { return {tournaments_.begin(), tournaments_.end()}; }
  std::int32_t GetId(const ITournament& tournament) const;
  const Ref<Veltro::WinCollection>& WinCollection() const { return wins_; }

  // Tournaments that were there before keep what they hold.
  void Init(const List<Ref<ITournamentTemplate>>& templates, const Ref<const GamesConfiguration>& games,
            const Ref<const Player>& user);
  // Which tournaments run in which games.
  void Update(const Ref<const GamesConfiguration>& games);
  // Disqualifies what is missing, of that game and these templates alone if they are given.
  void Update(const List<Ref<ITournamentData>>& updates, std::optional<std::int32_t> currentGameId = {},
              const List<std::int32_t>& templateIds = {});
  void UpdateSingle(const List<Ref<ITournamentData>>& updates, std::int32_t templateId);
  void UpdateGroups(std::int32_t templateId, const List<Ref<IGroup>>& groups);
  void ForgetPlayer();  // what she has won, and her places

 private:
  Ref<Tournament> Find(std::int32_t templateId) const;

  const Ref<ITime> time_;
  const Ref<IDeferredCallFactory> calls_;
  const Ref<Veltro::WinCollection> wins_ = MakeRef<Veltro::WinCollection>();
  std::vector<Ref<Tournament>> tournaments_;
  std::vector<Ref<ITournament>> updated_;  // of which the next catalogue will tell
};

}  // namespace Veltro
