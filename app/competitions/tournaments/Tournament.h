#pragma once

#include <map>

#include "app/competitions/Timetable.h"
#include "app/competitions/tournaments/GroupCollection.h"
#include "app/competitions/tournaments/ITournament.h"

namespace Veltro {

struct TournamentData;
struct TournamentTemplate;
using IGameConfiguration = const GameConfiguration;
using ITournamentData = const TournamentData;
using ITournamentTemplate = const TournamentTemplate;

// Changes its state by itself when the time has come.
class Tournament final : public ITournament {
 public:
  Tournament(Ref<ITime> time, Ref<ITournamentTemplate> definition, Ref<IDeferredCallFactory> calls);

  Event<> Updated;
  Event<List<Ref<IGroup>>> GroupsUpdated;
  Event<Ref<IGameConfiguration>> GameAdded;
  Event<Ref<IGameConfiguration>> GameRemoved;

  std::int32_t TemplateId() const;
  TournamentState State() const { return state_; }
  bool HasQualified() const { return hasQualified_; }
  const GroupCollection& Groups() const { return groups_; }
  std::vector<Ref<IGameConfiguration>> AssignedGames() const override;
  bool IsAssignedTo(std::int32_t gameId) const { return assignedGames_.contains(gameId); }

  // Not above zero once the moment has come. They throw as long as nothing is known of the times.
  TimeSpan UntilStart() const;
  TimeSpan UntilEnd() const;
  TimeSpan UntilGracePeriodEnd() const;
  std::optional<TimeSpan> UntilNextStart() const;

  void Update(const Ref<ITournamentData>& data);
  void UpdateTemplate(Ref<ITournamentTemplate> definition) { template_ = std::move(definition); }
  void UpdateGroups(const List<Ref<IGroup>>& groups);
  void AssignToGame(const Ref<IGameConfiguration>& game);
  void RemoveFromGame(std::int32_t gameId);
  void Disqualify();  // until the next update
  void Dispose();     // it changes no more by itself

  bool operator==(const Tournament& other) const { return TemplateId() == other.TemplateId(); }

 private:
  void RefreshState();
  void SetState(TournamentState state);

  const Ref<ITime> time_;
  Ref<ITournamentTemplate> template_;
  Ref<ITournamentData> data_;
  std::map<std::int32_t, Ref<IGameConfiguration>> assignedGames_;  // by id
  GroupCollection groups_;
  bool hasQualified_ = false;
  TournamentState state_ = TournamentState::Disabled;
  Timetable changes_;
};

}  // namespace Veltro
