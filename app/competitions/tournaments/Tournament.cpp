/*
 * Works out the state of one tournament from the moments in its latest record and tells listeners
 * when it changes. A record stored by Update also sets the timetable, which calls RefreshState
 * again as those moments come. Disqualify and Dispose clear the timetable, so after them the state
 * stays put until another record arrives. Groups and assigned games change on their own paths,
 * each with its own events.
 */
#include "app/competitions/tournaments/Tournament.h"

#include <ranges>

#include "contracts/games/GameConfiguration.h"
#include "contracts/tournaments/Tournament.h"
#include "core/utilities/Given.h"
#include "core/utilities/Time.h"

namespace Veltro {

const std::string& TournamentStateExtensions::AsString(TournamentState state) {
  // The order must follow the enum, since the value is the index. A value outside it makes at()
  // throw.
  static const std::array<std::string, 6> names{"Disabled", "Running", "Grace",
                                                "Pending",  "Limbo",   "Disqualified"};
  return names.at(static_cast<std::size_t>(state));
}

// The timetable gets the member time_, because the parameter has been moved from by then. This
// relies on time_ being declared before changes_.
Tournament::Tournament(Ref<ITime> time, Ref<ITournamentTemplate> definition, Ref<IDeferredCallFactory> calls)
    : time_(Given(std::move(time), "time")),
      template_(Given(std::move(definition), "template")),
      changes_(time_, Given(std::move(calls), "deferredCallFactory"), [this] { RefreshState(); }) {}

std::int32_t Tournament::TemplateId() const { return template_->TemplateId; }

std::vector<Ref<IGameConfiguration>> Tournament::AssignedGames() const {
  const auto games = std::views::values(assignedGames_);
  return {games.begin(), games.end()};
}

TimeSpan Tournament::UntilStart() const { return time_->GetTimeOffset(data_->StartTime); }
TimeSpan Tournament::UntilEnd() const { return time_->GetTimeOffset(data_->EndTime); }
TimeSpan Tournament::UntilGracePeriodEnd() const { return time_->GetTimeOffset(data_->GracePeriodEnd); }
std::optional<TimeSpan> Tournament::UntilNextStart() const {
  const auto next = data_->NextStartTime;
  return next ? std::optional(time_->GetTimeOffset(*next)) : std::nullopt;
}

void Tournament::Update(const Ref<ITournamentData>& data) {
  if (!data) return;
  hasQualified_ = true;
  // Must be stored before RefreshState, which reads the moments from it.
  data_ = data;
  std::vector moments{data->StartTime, data->EndTime, data->GracePeriodEnd};
  if (data->NextStartTime) moments.push_back(*data->NextStartTime);
  changes_.Set(std::move(moments));
  // Comes before the state is refreshed, so whoever hears of a new state already finds the new
  // groups.
  UpdateGroups(data->Groups);
  RefreshState();
  Updated.Raise();
}

void Tournament::UpdateGroups(const List<Ref<IGroup>>& groups) {
  if (groups_.TryUpdateGroups(groups)) GroupsUpdated.Raise(groups);
}

void Tournament::AssignToGame(const Ref<IGameConfiguration>& game) {
  // A game already known by its id gets its newer configuration without an event.
  if (assignedGames_.insert_or_assign(game->GameId, game).second) GameAdded.Raise(game);
}

void Tournament::RemoveFromGame(std::int32_t gameId) {
  if (const auto removed = assignedGames_.extract(gameId)) GameRemoved.Raise(removed.mapped());
}

void Tournament::Disqualify() {
  // Otherwise a moment set earlier would call RefreshState and overwrite the disqualification.
  changes_.Clear();
  hasQualified_ = false;
  SetState(TournamentState::Disqualified);
}

void Tournament::Dispose() {
  changes_.Clear();
  groups_.Clear();
}

// The first moment still ahead decides, so the order of the checks matters. If the end was 2 s ago
// and grace lasts 3 s more, the result is Grace.
void Tournament::RefreshState() {
  using enum TournamentState;
  const auto isAhead = [](TimeSpan rest) { return rest > TimeSpan(); };
  if (isAhead(UntilStart())) return SetState(Pending);
  if (isAhead(UntilEnd())) return SetState(Running);
  if (isAhead(UntilGracePeriodEnd())) return SetState(Grace);
  const auto next = UntilNextStart();
  SetState(!next ? Disabled : isAhead(*next) ? Pending : Limbo);
}

void Tournament::SetState(TournamentState state) {
  // The new state is stored before the event, so a listener that asks for it gets the same one it
  // was told.
  if (std::exchange(state_, state) != state) StateChanged.Raise(state);
}

}  // namespace Veltro
