#pragma once

#include <string>
#include <vector>

#include "base/Event.h"

namespace Veltro {

struct GameConfiguration;

enum class TournamentState : std::int32_t {
  Disabled,  // nothing is known of it, or it is over for good
  Running,
  Grace,  // it has ended, but late rounds still count
  Pending,
  Limbo,        // the next one should have begun, but nothing is known of it yet
  Disqualified  // the backend has left it out of an answer
};

namespace TournamentStateExtensions {

const std::string& AsString(TournamentState state);

}  // namespace TournamentStateExtensions

// A slot tournament that is held again and again in some games.
class ITournament {
 public:
  virtual ~ITournament() = default;

  Event<TournamentState> StateChanged;

  virtual std::vector<Ref<const GameConfiguration>> AssignedGames() const = 0;
};

class ITournamentsReader {
 public:
  virtual ~ITournamentsReader() = default;

  Event<std::vector<Ref<ITournament>>> TournamentsAdded;

  virtual std::vector<Ref<ITournament>> Items() const = 0;
};

}  // namespace Veltro
