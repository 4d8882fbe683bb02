/*
 * Turns pushes of the clubs' and the leagues' channels into typed records: the push's name is
 * looked up in a table whose entry converts the JSON and publishes the result to the subscribers
 * of that type.
 */
#include "app/clubs/realtime/FayeDispatcherModel.h"

#include "app/clubs/realtime/ILocalFayeModel.h"
#include "contracts/pushes/Updates.h"

namespace Veltro {
namespace {

struct Push {
  std::string_view name;
  void (*publish)(IFayeDispatcherModel& dispatcher, const JsonValue& message);
};

template <class T>
constexpr Push PushOf(std::string_view name) {
  return {name, [](IFayeDispatcherModel& dispatcher, const JsonValue& message) {
            dispatcher.Publish<T>(ToObject<T>(message));
          }};
}

// A new kind of push needs no more than a line here.
constexpr std::array Pushes{
    PushOf<ChatPrivilegeUpdate>("chat_privilege_info"),
    PushOf<IntraGroupTournamentUpdate>("intra_group_tournament_update"),
    PushOf<ParticipantStatusUpdate>("leagues_participant_status"),
    PushOf<MissionProgressUpdate>("missions_progress"),
};

}  // namespace

void FayeDispatcherModel::Initialize() {
  // Service() gives nothing before the channel's own Initialize has run, so both channels have to
  // be initialized before this model.
  Get<IClubsFayeModel>()->Service()->MessageReceived.Add(this, &FayeDispatcherModel::OnMessageReceived);
  Get<ILeaguesFayeModel>()->Service()->MessageReceived.Add(this, &FayeDispatcherModel::OnMessageReceived);
}

void FayeDispatcherModel::OnMessageReceived(const std::string& name, const KeptJson& message) {
  const auto push = std::ranges::find(Pushes, name, &Push::name);
  // Names that the table lacks are passed over in silence.
  if (push != Pushes.end()) push->publish(*this, *message);
}

}  // namespace Veltro
