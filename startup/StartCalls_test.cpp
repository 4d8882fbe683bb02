/*
 * Counts the backend calls that a start of the app makes and holds them against a table of
 * allowances. CallsTooMany names each recorded request through NameOf, counts by that name and
 * drops what stays within its allowance. What is left is the excess, so an empty map is a pass,
 * and a failure shows the names and counts at fault.
 */
#include <gmock/gmock.h>

#include <map>

#include "startup/AppTest.h"

namespace Veltro {
namespace {

using CallCounts = std::map<std::string, int>;  // by path and what tells its calls apart

// What the backend has to bear when all players come back at once. A new line here needs a good reason.
const CallCounts AllowedCalls = {{"/api//social_networks/list", 1},
                                 {"/api/api_device", 1},
                                 {"/api/balance_levels/list", 1},
                                 {"/api/club", 3},
                                 {"/api/clubs", 1},
                                 {"/api/get_consent_status", 1},
                                 {"/api/init", 1},
                                 {"/api/install", 1},
                                 {"/api/leagues", 1},
                                 {"/api/leagues/leaderboard", 2},
                                 {"/api/loyalty", 1},
                                 {"/api/missions/list", 1},
                                 {"/api/mobile_payload payload[advertising_id]", 1},
                                 {"/api/mobile_payload payload[app_instance_id]", 1},
                                 {"/api/mobile_payload payload[af_status]", 1},
                                 {"/api/mobile_payload payload[push_token]", 1},
                                 {"/api/notices/list", 1},
                                 {"/api/payments_catalogs all", 1},
                                 {"/api/payments_catalogs displayad", 2},
                                 {"/api/player_profile", 1},
                                 {"/api/rewards_list", 1},
                                 {"/api/thermometer", 1},
                                 {"/api/tournaments/intra_group/leaderboard", 1},
                                 {"/api/track", 1},
                                 {"/api/user_flags", 1},
                                 {"/liveops/events/current", 1}};

class StartCallsTest : public AppTest {
 protected:
  // Two paths serve several purposes and get a suffix: a catalogue request of type "displayad" is
  // counted apart from one without a type, which ends in "all", and a payload goes by its first
  // field that starts with "payload". The results have to match the keys of AllowedCalls exactly.
  static std::string NameOf(const ServerRequest& request) {
    const std::string path = request.Path();
    if (path == "/api/payments_catalogs") return path + " " + request.Field("type").value_or("all");
    if (path != "/api/mobile_payload") return path;
    // Kept in a local because find_if returns an iterator into it.
    const auto form = request.Form();
    const auto isPayload = [](const FormField& field) { return field.Name.starts_with("payload"); };
    return path + " " + std::ranges::find_if(form, isPayload)->Name;  // it always has one
  }

  // Analytics events and what is asked again and again don't count, nor do sockets and files.
  CallCounts CallsTooMany() {
    Wait(3);  // until the lobby has all it wants
    CallCounts calls;
    for (const auto& request : sandbox->Network().Requests("*")) {
      const std::string path = request.Path();
      const bool isCounted = path.starts_with("/api/") || path.starts_with("/liveops/");
      if (isCounted && path != "/api/log_events" && path != "/api/game_updates") ++calls[NameOf(request)];
    }
    // A name that isn't in the table stays whatever its count, so a new path fails at its first
    // call. "/api/club" is dropped with 3 calls and stays with 4.
    std::erase_if(calls, [](const auto& call) {
      const auto allowed = AllowedCalls.find(call.first);
      return allowed != AllowedCalls.end() && call.second <= allowed->second;
    });
    return calls;
  }
};

TEST_F(StartCallsTest, AStartAsksTheBackendForNoMoreThanItNeeds) {
  EXPECT_THAT(CallsTooMany(), testing::IsEmpty());
  // Allowances are for one start. "/api/init" called once in each of two starts would come to 2 if
  // counted together, so the second check needs a record that begins with the new start.
  StartAgain();
  EXPECT_THAT(CallsTooMany(), testing::IsEmpty());
}

}  // namespace
}  // namespace Veltro
