/*
 * Tests the Ebrix client against a local server: which address each call asks for, how it takes
 * the answer, and what it keeps from one session to the next. A test lays down answers with Serve,
 * starts a session through Start or Init, makes its calls and usually turns each promise into a
 * word with Outcome. One table of calls serves two tests, first with bare canned answers and then
 * with the sandbox backend. The session has to come first, since it brings the addresses.
 */
#include "backend/api/Ebrix.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "backend/api/EbrixRequestFactory.h"
#include "backend/api/GameUpdateResponse.h"
#include "backend/api/RequestRecords.h"
#include "backend/transport/RestConnectionFactory.h"
#include "contracts/analytics/EventData.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/session/InitData.h"
#include "contracts/store/Catalog.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/TestFolders.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/services/BackendServer.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using Call = std::function<Ref<BasePromise>(Ebrix&)>;

// All calls, with the address that each has. The game kit's name the player.
std::vector<std::pair<std::string, Call>> AllCalls(const Text& player = "u1") {
  // The lambdas capture these by value, so they stay valid after the function has returned. Of the
  // requests only the spin is built here and shared between runs; the others are built anew
  // whenever their lambda is called.
  const Text text = "x";
  const auto texts = MakeList<std::string>({"x"});
  const auto game = MakeRef<GameConfiguration>();
  const auto spin = MakeRef<ProcessSpinRequest>();
  spin->UserId = player;
  // A vector and not a map, because payments_catalogs and pavex_recovery_log occur twice and
  // because the order matters: a bet is placed before it is settled, and the account is closed
  // last.
  return {
      {"select_game", [=](Ebrix& e) { return e.SelectGame(7); }},
      {"track", [=](Ebrix& e) { return e.CallGeotracking(); }},
      {"tutorial_seen", [=](Ebrix& e) { return e.CallTutorialSeen(); }},
      {"create_payment", [=](Ebrix& e) { return e.CreatePayment(MakeRef<CreatePaymentRequest>()); }},
      {"payments_catalogs", [=](Ebrix& e) { return e.LoadCatalog(text, text); }},
      {"payments_catalogs", [=](Ebrix& e) { return e.LoadCatalogs(text, {CatalogType::Vip}, texts); }},
      {"process_unconsumed_payments",
       [=](Ebrix& e) { return e.ProcessUnconsumedPayment(MakeRef<ConsumePaymentRequest>()); }},
      {"log_events", [=](Ebrix& e) { return e.LogEvent(MakeRef<EventData>()); }},
      {"process_spin", [=](Ebrix& e) { return e.ProcessSpin(spin); }},
      {"api_device", [=](Ebrix& e) { return e.SaveDeviceInfo(MakeRef<SaveDeviceInfoRequest>()); }},
      {"mobile_payload", [=](Ebrix& e) { return e.SendMobilePayload(MakeRef<TextMap>()); }},
      {"crm_action", [=](Ebrix& e) { return e.LogCrmAction(text, text, text, text); }},
      {"place_bet", [=](Ebrix& e) { return e.PlaceBet(MakeRef<PlaceBetRequest>(player, "{}")); }},
      {"settle_bet", [=](Ebrix& e) { return e.SettleBet(MakeRef<SettleBetRequest>(player, "{}")); }},
      {"jackpots_collect_call", [=](Ebrix& e) { return e.CollectJackpotWin(7); }},
      {"jackpot_win", [=](Ebrix& e) { return e.JackpotsWinCall(MakeRef<JackpotsWinRequest>(player, "{}")); }},
      {"game_updates", [=](Ebrix& e) { return e.GameUpdateCall(MakeRef<GameUpdateRequest>()); }},
      {"missions/list", [=](Ebrix& e) { return e.GetMissions(7); }},
      {"feature_win",
       [=](Ebrix& e) { return e.FeatureWin(MakeRef<FeatureTotalWinChangedRequest>(player, "{}")); }},
      {"pavex_recovery_log", [=](Ebrix& e) { return e.SendPavexRecoveryLog(Bytes{"x"}, game); }},
      {"pavex_recovery_log", [=](Ebrix& e) { return e.SendPavexRecoveryLog(text, game); }},
      {"tournament_updates",
       [=](Ebrix& e) { return e.TournamentUpdateCall(MakeRef<TournamentUpdateRequest>()); }},
      {"rewards_collect_call", [=](Ebrix& e) { return e.CollectRewards(MakeList<std::int64_t>({7})); }},
      {"rewards_list", [=](Ebrix& e) { return e.GetUncollectedRewards(texts); }},
      {"get_consent_status", [=](Ebrix& e) { return e.CheckGDPRConsent(); }},
      {"contact_us", [=](Ebrix& e) { return e.ContactUs(text, text, text, text, text, text, text); }},
      {"after_spin_update", [=](Ebrix& e) { return e.AfterSpinUpdate(); }},
      {"collect_bonuses", [=](Ebrix& e) { return e.CollectBonuses(texts); }},
      {"bonuses_status", [=](Ebrix& e) { return e.LoadBonusesStatus(texts); }},
      {"toggle_sound", [=](Ebrix& e) { return e.ToggleSound(); }},
      {"leaderboard", [=](Ebrix& e) { return e.LoadLeaderboard(texts); }},
      {"facebook_api_connect",
       [=](Ebrix& e) { return e.ConnectFacebook(MakeRef<ConnectFacebookRequest>()); }},
      {"set_favourite_game", [=](Ebrix& e) { return e.AddFavouriteGame(text); }},
      {"remove_favourite_game", [=](Ebrix& e) { return e.RemoveFavouriteGame(text); }},
      {"permissions_update", [=](Ebrix& e) { return e.UpdatePermissions(text); }},
      {"log_errors", [=](Ebrix& e) { return e.LogError(text, text, nullptr); }},
      {"promotion", [=](Ebrix& e) { return e.TriggerPromotion(text); }},
      {"load_jackpots", [=](Ebrix& e) { return e.LoadJackpots(7); }},
      {"tournament_win_collect", [=](Ebrix& e) { return e.CollectTournamentWin(7); }},
      {"get_player_profile", [=](Ebrix& e) { return e.GetPlayerProfile(true, true, true); }},
      {"set_profile_name", [=](Ebrix& e) { return e.SetPlayerProfileName(text); }},
      {"missions/opt_in",
       [=](Ebrix& e) { return e.ObjectivesOptIn(text, 7, MakeList<Ref<IOptInObjective>>({})); }},
      {"facebook_logout", [=](Ebrix& e) { return e.FacebookLogout(); }},
      {"att_facebook_logout", [=](Ebrix& e) { return e.AttFacebookLogout(); }},
      {"collect_meter_reward", [=](Ebrix& e) { return e.CollectProgressionMeter(7); }},
      {"season", [=](Ebrix& e) { return e.SeasonUpdate(); }},
      {"season_info_seen", [=](Ebrix& e) { return e.SetSeasonInfoPopUpSeen(true); }},
      {"validate_age", [=](Ebrix& e) { return e.ValidateAge(30); }},
      {"recurring_rewards_updates", [=](Ebrix& e) { return e.RecurringRewardsUpdate(text, true); }},
      {"tournament_instances", [=](Ebrix& e) { return e.GetPreviousTournament(7); }},
      // The player is gone then.
      {"deactivate_platform_account", [=](Ebrix& e) { return e.DeactivatePlatformAccount(); }}};
}

class EbrixTest : public testing::Test {
 protected:
  // Starts a session whose configuration says this besides the least. The later word counts.
  void Start(const std::string& settings) {
    // The path is relative, so the tests have to run from the folder that holds contracts.
    std::ifstream file("contracts/session/session_start.json");
    const std::string least(std::istreambuf_iterator<char>(file), {});
    // The file must hold this exact text, for the settings are put in right behind it. With
    // "season_url": "/season" the body reads "loyalty": {"show": false}, "season_url": "/season"
    // at that place.
    const std::string last = R"("loyalty": {"show": false})";
    // The inner Replace runs first, so the example host is swapped inside the settings too. That
    // is how the absolute track_url of the first test ends up at the local server.
    const std::string start =
        Replace(Replace(least, last, last + ", " + settings), "https://backend.example", server.Url());
    server.Serve("/api/init", [start](const ServerRequest&) { return ServerAnswer{.Body = start}; });
    // ASSERT_EQ returns from the function it stands in, which is why Start has to be void.
    ASSERT_EQ(Outcome(client->Init(server.Url(), "t1")), "fine");
  }

  // Waits for the promise and gives "fine" or the text of the failure, so one comparison covers
  // both ends.
  std::string Outcome(const Ref<BasePromise>& call) {
    std::string outcome = "fine";
    call->Fail([&](const Failure& why) { outcome = why->what(); });
    Lumen::StepUntil([&] { return call->State() != PromiseState::Pending; }, 0.25);
    // The listener writes to the local outcome by reference, so it has to go before the function
    // returns.
    call->RemoveAllListeners();
    return outcome;
  }

  // Declared before the client, so the fixture lets go of the client first and of the server after
  // it.
  Server server;
  Ref<Ebrix> client = MakeRef<Ebrix>(MakeRef<EbrixRequestFactory>(Platform::Android, "1.2", "t1", "d1"),
                                     MakeRef<RestConnectionFactory>(Scheduler::Instance()));
};

// Runs the table twice: without a session, where each call must fail and send nothing, and then
// within one.
TEST_F(EbrixTest, EachCallHasItsAddressAndTakesItsAnswer) {
  const auto calls = AllCalls();
  const std::map<std::string, std::string, std::less<>> answers{
      {"get_player_profile", R"({"badges": {}, "stats": {}})"},
      {"leaderboard", "[]"},
      {"facebook_logout", R"({"user": {"balance": 5}})"},
      {"att_facebook_logout", R"({"user": {"balance": 5}})"},
      {"rewards_collect_call", R"({"user": {"balance": 5}})"},
      {"tournament_win_collect", R"({"user": {"balance": 5}})"},
      {"collect_meter_reward", R"({"balance": 5})"},
  };
  std::string asked;
  server.Serve("/api/*", [&](const ServerRequest& request) {
    // Cuts off the five characters of /api/, so /api/missions/list becomes missions/list, as the
    // table has it.
    const std::string name = request.Path().substr(std::string("/api/").size());
    // Holds just the latest request, so each call is waited for and checked before the next one is
    // made.
    asked = request.Method + " " + name;
    const auto answer = answers.find(name);
    return ServerAnswer{.Body = answer == answers.end() ? "{}" : answer->second};
  });

  for (const auto& [path, call] : calls) EXPECT_NE(Outcome(call(*client)), "fine") << path;
  // Still empty, so the failures came from the client itself and not from an answer.
  EXPECT_EQ(asked, "");

  // The switches don't hold these calls back: geotracking has enabled set to false, and
  // CallGeotracking must reach track all the same.
  Start(R"(
    "process_unconsumed_payments": "/api/process_unconsumed_payments",
    "facebook_logout_url": "/api/facebook_logout",
    "att_facebook_logout_url": "/api/att_facebook_logout",
    "collect_meter_reward_url": "/api/collect_meter_reward",
    "season_info_seen_url": "/api/season_info_seen",
    "get_consent_status_url": "/api/get_consent_status",
    "deactivate_platform_account_url": "/api/deactivate_platform_account",
    "recurring_rewards_updates_url": "/api/recurring_rewards_updates",
    "season_url": "/api/season",
    "geotracking": {"enabled": false, "track_url": "https://backend.example/api/track"},
    "game_updates": {"url": "/api/game_updates", "interval": 0},
    "missions": {"list_url": "/api/missions/list"},
    "age_validation": {"validate_age_url": "/api/validate_age"},
    "rewards": {"rewards_collect_call_url": "/api/rewards_collect_call", "rewards_list_url": "/api/rewards_list"},
    "player_profile": {"get_player_profile_url": "/api/get_player_profile",
                       "set_profile_name_url": "/api/set_profile_name"},
    "jackpots": {"load_jackpots_url": "/api/load_jackpots", "jackpot_win_url": "/api/jackpot_win",
                 "jackpots_collect_call_url": "/api/jackpots_collect_call"},
    "tournaments": {"enabled": true, "test_mode": false, "tournament_updates_url": "/api/tournament_updates",
                    "tournament_win_collect_url": "/api/tournament_win_collect",
                    "tournament_instances_url": "/api/tournament_instances"},
    "pavex": {"full_logging_enabled": false, "place_bet_url": "/api/place_bet", "settle_bet_url": "/api/settle_bet",
              "process_spin_url": "/api/process_spin", "feature_win_url": "/api/feature_win",
              "pavex_recovery_log_enabled": true, "pavex_recovery_log_url": "/api/pavex_recovery_log"})");
  for (const auto& [path, call] : calls) {
    EXPECT_EQ(Outcome(call(*client)), "fine") << path;
    // SeasonUpdate has to give "POST season", for example; the previous tournament is the one call
    // made with GET.
    EXPECT_EQ(asked, (path == "tournament_instances" ? "GET " : "POST ") + path);
  }
}

// Runs the same table against the sandbox backend, for a player that an install has created there.
TEST_F(EbrixTest, TheSandboxAnswersEachCall) {
  const auto answers = std::filesystem::absolute("sandbox/content/backend");
  // Made before the backend and so destroyed after it, since the path of players.json lies in this
  // folder.
  const Lumen::TestFolders folders;
  Lumen::Tls::Trust(Server::Authority());
  BackendServer backend(server, answers, folders.Root() / "players.json");
  ASSERT_EQ(Outcome(client->Install(server.Url(), MakeRef<InstallRequest>())), "fine");
  // The install has to come first, as at(0) throws when there is no account. The lambda returns a
  // copy, which can be read without going back to the world.
  const auto player = backend.Change([](BackendWorld& world) { return world.Accounts.at(0); });
  // A second client, because the request factory is given the token when it is built, and the
  // fixture's was given t1.
  const auto ours =
      MakeRef<Ebrix>(MakeRef<EbrixRequestFactory>(Platform::Android, "1.2", player.ApiToken, "d1"),
                     MakeRef<RestConnectionFactory>(Scheduler::Instance()));
  ASSERT_EQ(Outcome(ours->Init(server.Url(), player.ApiToken)), "fine");
  // There is no jackpot to be had, and nothing has been bought.
  const std::map<std::string, std::string> refused{
      {"jackpot_win", "This game has no such jackpot for this wager"},
      {"jackpots_collect_call", "There is no such win to collect"},
      {"create_payment", "The store has confirmed no such transaction"},
      {"process_unconsumed_payments", "The store has confirmed no such transaction"}};
  // The requests that name a player need the id of the installed one here, in place of the default
  // u1.
  for (const auto& [path, call] : AllCalls(player.PlatformAccountId)) {
    const auto why = refused.find(path);
    EXPECT_EQ(Outcome(call(*ours)), why == refused.end() ? "fine" : why->second) << path;
  }
}

// Whatever the next session doesn't name.
TEST_F(EbrixTest, SomeAddressesOutliveTheirSession) {
  std::vector<std::string> asked;
  server.Serve("/*", [&](const ServerRequest& request) {
    asked.push_back(request.Path());
    return ServerAnswer{.Body = "{}"};
  });
  Start(R"("season_url": "/first", "select_game_url": "/first", "missions": {"list_url": "/first"})");
  // Only select_game_url is named again, as null. Season and missions keep /first, while the null
  // takes the old address away, and SelectGame then asks for the bare host, which the server sees
  // as /.
  Start(R"("select_game_url": null)");
  EXPECT_EQ(Outcome(client->SeasonUpdate()), "fine");
  EXPECT_EQ(Outcome(client->GetMissions({})), "fine");
  EXPECT_EQ(Outcome(client->SelectGame(7)), "fine");
  // The two init requests are not in the list, since the handler that Start lays down took them.
  EXPECT_THAT(asked, ElementsAre("/first", "/first", "/"));
}

TEST_F(EbrixTest, AGameUpdateTellsWhatWasAskedFor) {
  // The answer carries an error, yet the promise is kept: at this level the error is handed over
  // inside the record.
  server.Serve("/updates",
               [](const ServerRequest&) { return ServerAnswer{.Body = R"({"error": {"code": 5}})"}; });
  Start(R"("game_updates": {"url": "/updates", "interval": 0})");
  const auto request = MakeRef<GameUpdateRequest>();
  request->Jackpots = true;
  request->GameId = 7;
  Ref<IGameUpdateResponse> update;
  const auto call = client->GameUpdateCall(request);
  // The promise is typed as the plain update, so the cast finds out whether the record also knows
  // its request. With any other type update would stay null.
  call->Then(
      [&](const Ref<IGameUpdate>& answer) { update = dynamic_pointer_cast<IGameUpdateResponse>(answer); });
  Lumen::StepUntil([&] { return static_cast<bool>(update); });
  EXPECT_TRUE(update->IsJackpotsRequest);
  EXPECT_FALSE(update->IsLevelsRequest);
  EXPECT_EQ(update->RequestGameId, 7);
  EXPECT_EQ(update->Error->Code, 5);
}

TEST_F(EbrixTest, KeepsTheLatestToken) {
  Start(R"("season_url": "/season")");  // whose player has none
  // A session whose player brings no token leaves the known one in place.
  EXPECT_EQ(client->ApiToken(), "t1");
  server.Serve("/api/install", [](const ServerRequest&) {
    return ServerAnswer{.Body = R"({"user": {"balance": 5, "api_token": "t2"}})"};
  });
  EXPECT_EQ(Outcome(client->Install(server.Url(), MakeRef<InstallRequest>())), "fine");
  EXPECT_EQ(client->ApiToken(), "t2");
}

}  // namespace
}  // namespace Veltro
