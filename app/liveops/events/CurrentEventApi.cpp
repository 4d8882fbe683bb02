/*
 * Asks the live-operations server for the player's current events with one GET request, whose
 * answer is read into a record.
 */
#include "app/liveops/events/CurrentEventApi.h"

namespace Veltro {

Ref<Promise<Ref<LiveOps::ICurrentEvent>>> CurrentEventApi::GetCurrentEvent(const Text& token,
                                                                           const Text& gameAccountId,
                                                                           const Text& version,
                                                                           const List<std::string>& tags) {
  const auto without = [](std::string_view parameter) {
    return Rest::WithoutParameter<Ref<LiveOps::ICurrentEvent>>(parameter, "GetCurrentEvent");
  };
  // Checked in this order, so with several missing the first is named, and nothing is sent.
  if (!token) return without("token");
  if (!gameAccountId) return without("gameAccountId");
  if (!version) return without("version");
  // The path brings its own slash: a host ending in /liveops/ is cut to /liveops, which gives
  // /liveops/events/current. Host itself is changed and stays so.
  if (Host && Host->ends_with('/')) Host->pop_back();
  return requestFactory_->Create<LiveOps::CurrentEvent, LiveOps::ICurrentEvent>(UrlOf("/events/current", ""))
      ->WithHttpMethod("GET")
      ->WithQueryParam("token", token)
      ->WithQueryParam("game_account_id", gameAccountId)
      ->WithQueryParam("version", version)
      ->WithQueryParam("tags", tags)
      ->Execute();
}

}  // namespace Veltro
