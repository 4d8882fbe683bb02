/*
 * Runs both push services against a local server and checks which records, messages and analytics
 * events come out. A client works on its own thread and its events wait in the service's queue, so
 * the tests step the clock and run the actions until a condition holds. Where a push should be
 * dropped, a later one that does arrive ends the wait, because messages keep their order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/api/TestAnalyticsEvents.h"
#include "backend/api/TestReachability.h"
#include "backend/realtime/LocalFayeService.h"
#include "backend/realtime/PlatformFayeService.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "base/Clock.h"
#include "base/Format.h"
#include "contracts/clubs/Club.h"
#include "contracts/session/ServerConfiguration.h"
#include "contracts/store/Catalog.h"
#include "core/threads/Scheduler.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/services/PushServer.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

// Whoever changes the id must raise Updated as well: the service reads it at its construction and
// on that event, not for each message.
struct User final : IUserService {
  Ref<IPlayer> Player() const override { return nullptr; }
  std::string LanguageCode() const override { return "en"; }
  void SetLanguageCode(std::string) override {}
  Text ApiToken() const override { return "t1"; }
  Text PlatformAccountId() const override { return id; }

  Text id = "p1";
};

class FayeServiceTest : public testing::Test {
 protected:
  FayeServiceTest() {
    Scheduler::Instance();
    // The services connect to secure addresses of the local server, so its authority has to be
    // known first.
    Lumen::Tls::Trust(Server::Authority());
  }

  // The condition is read after RunActions, so it already sees what this step has delivered.
  void Until(FayeLink& service, const auto& condition) {
    Lumen::StepInTime(clock, [&] {
      service.RunActions();
      return condition();
    });
  }

  // Doesn't wait for the message to arrive. The text must be valid JSON, as the parsed result is
  // dereferenced at once.
  void Push(const std::string& channel, const char* message) {
    pushes.Push(channel, *KeptJson::Parse(message));
  }

  TestClock clock;
  // Declared before pushes, which is built on it.
  Server server;
  PushServer pushes{server};
  const Ref<TestAnalyticsEvents> events = MakeRef<TestAnalyticsEvents>();
};

class PlatformFayeServiceTest : public FayeServiceTest {
 protected:
  PlatformFayeServiceTest() {
    service->ConnectedAndSubscribed.Add([this] { ++ready; });
    service->Disconnected.Add([this] { ++disconnections; });
    service->Reconnected.Add([this] { ++reconnections; });
    router->Subscribe<IPiggyBankUpdate>(
        [this](const Ref<IPiggyBankUpdate>& update) { balances.push_back(update->CurrentBalance); });
  }

  void Configure(bool enabled, const Text& clientChannel = "/clients") {
    const auto configuration = MakeRef<FayeConfiguration>();
    // Leads nowhere, so a connection shows that SecureUrl was preferred.
    configuration->Url = "http://localhost:1/nobody";
    configuration->SecureUrl = server.SecureUrl("/faye");
    configuration->Channel = "/users";
    configuration->ClientChannel = clientChannel;
    configuration->Enabled = enabled;
    router->Publish<IFayeConfiguration>(configuration);
  }
  // Waits for one more balance, so it suits only a push that gets published; after a dropped one
  // the condition would never hold.
  void Bring(const std::string& channel, const char* message) {
    const std::size_t before = balances.size();
    Push(channel, message);
    Until(*service, [&] { return balances.size() > before; });
  }

  const Ref<User> user = MakeRef<User>();
  const Ref<TestReachability> network = MakeRef<TestReachability>();
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  const Ref<Integration::Faye::Impl::FayeService> service =
      MakeRef<Integration::Faye::Impl::FayeService>(router, events, user, network);
  int ready = 0;
  int disconnections = 0;
  int reconnections = 0;
  std::vector<std::int64_t> balances;
};

TEST_F(PlatformFayeServiceTest, PublishesThePlayersPushesOnTheMainThread) {
  service->StartFaye();  // before it knows where to
  Configure(true);
  Until(*service, [&] { return ready == 1; });

  // Messages are read in their order, so the first one waits when the second has been read.
  std::atomic<bool> isRead = false;
  // The call goes through the interface, which declares the template that takes a function.
  const Ref<Integration::Faye::IFayeService> pushService = service;
  pushService->RegisterEventParser<PiggyBankUpdate>("second", [&isRead](const JsonValue&) {
    isRead = true;
    // Without a record or a failure the handler only logs, so this event adds nothing to balances.
    return Ref<PiggyBankUpdate>();
  });
  Push("/clients", R"({"event": "piggy_bank_update", "current_balance": 5})");
  Push("/clients", R"({"event": "second"})");
  Lumen::StepUntil([&] { return isRead.load(); });
  EXPECT_THAT(balances, IsEmpty());  // nothing comes outside RunActions
  Until(*service, [&] { return !balances.empty(); });

  // The push for p2 is dropped and the unknown event only logged, so the balance that Bring waits
  // for is 7.
  Push("/users", R"({"event": "piggy_bank_update", "current_balance": 6, "platform_account_id": "p2"})");
  Push("/users", R"({"event": "unheard_of"})");
  Bring("/users", R"({"event": "piggy_bank_update", "current_balance": 7, "platform_account_id": "p1"})");
  // From here on p1 is somebody else: 8 is dropped, while 9 passes because a null id means
  // everybody.
  user->id = "p2";
  user->Updated.Raise();
  Push("/users", R"({"event": "piggy_bank_update", "current_balance": 8, "platform_account_id": "p1"})");
  Bring("/users", R"({"event": "piggy_bank_update", "current_balance": 9, "platform_account_id": null})");
  EXPECT_THAT(balances, ElementsAre(5, 7, 9));
}

TEST_F(PlatformFayeServiceTest, ComesBackAfterTheServerWasAway) {
  service->Connected.Add([] { throw Exception("I don't care"); });  // and costs nobody else
  Configure(true);
  service->StartFaye();
  Until(*service, [&] { return ready == 1; });
  server.Stop();
  Until(*service, [&] { return testing::Value(events->Sent, Contains(StartsWith("faye_disconnected"))); });
  EXPECT_TRUE(network->IsDown);
  server.Start();
  // The time nearly stands still while the client talks to the server, and goes on when it waits.
  std::size_t attempts = 0;
  int quiet = 0;
  Until(*service, [&] {
    const std::size_t now = server.Requests("/faye").size();
    // Counts steps in a row without a new request. The old value of attempts is compared while the
    // new one is stored: 3 requests before and 3 now add one to quiet, 4 now set it back to 0.
    quiet = std::exchange(attempts, now) == now ? quiet + 1 : 0;
    // From the 21st quiet step on, each step adds 2 ms, so that the client's waits between
    // attempts run out.
    if (quiet > 20) clock.Advance(TimeSpan::FromMilliseconds(2));
    return ready == 2;
  });
  // However many attempts fail while the server is away, only the lost connection counts.
  EXPECT_EQ(disconnections, 1);
  EXPECT_EQ(reconnections, 1);
  EXPECT_THAT(events->Sent,
              Contains(StartsWith("faye_connected faye_status Connected over websocket")).Times(2));
  // The test subscribes to nothing again, so this shows that the channel came back with the
  // connection.
  Bring("/clients", R"({"event": "piggy_bank_update", "current_balance": 5})");
}

TEST_F(PlatformFayeServiceTest, FollowsItsConfiguration) {
  Configure(true);
  service->StartFaye();
  Until(*service, [&] { return ready == 1; });

  // Only a channel changes, so the client stays, and ready rises when the server has answered the
  // change of subscriptions.
  Configure(true, "/others");
  Until(*service, [&] { return ready == 2; });
  Bring("/others", R"({"event": "piggy_bank_update", "current_balance": 5})");

  // Off and on again, with the same address.
  Configure(false);
  // StartFaye isn't called again: ready can reach 3 only if the client made here starts by itself.
  Configure(true);
  Until(*service, [&] { return ready == 3; });
  // Comes from switching off; the change of channel disconnected nobody.
  EXPECT_EQ(disconnections, 1);
  EXPECT_EQ(reconnections, 1);
  Bring("/clients", R"({"event": "piggy_bank_update", "current_balance": 6})");
  EXPECT_THAT(balances, ElementsAre(5, 6));
}

// Most of these messages are incomplete, but each event has its record.
TEST_F(PlatformFayeServiceTest, KnowsTheBackendsEvents) {
  std::vector<std::string> failures;
  // Collects what could not be read. A name that the dispatcher lacks is logged and publishes no
  // failure.
  router->Subscribe<ParseException>(
      [&](const Ref<const ParseException>& failure) { failures.emplace_back(failure->what()); });
  Configure(true);
  service->StartFaye();
  Until(*service, [&] { return ready == 1; });
  const std::vector<std::string> known{
      "show_crm",         "after_spin_update",      "level_up",
      "jackpot_win_info", "bonuses_updated",        "missions_progress",
      "coins_award",      "tournament_win",         "tournament_contribution_result",
      "payment_received", "season_unlocked",        "rewards_unlocked",
      "stashes_progress", "event_action_triggered", "battle_passes_progress"};
  for (const std::string& event : known) {
    pushes.Push("/clients", *KeptJson::Parse(Format(R"({"event": "{0}"})", event)));
  }
  // The one event of the service's table that the list leaves out. It is sent last, so its balance
  // tells that the others have been handled.
  Bring("/clients", R"({"event": "piggy_bank_update", "current_balance": 5})");
  EXPECT_THAT(failures, Not(Contains(HasSubstr("No parser registered"))));
  // Some incomplete messages must fail, which proves that failures reach this list and gives the
  // check above its meaning.
  EXPECT_THAT(failures, Not(IsEmpty()));
}

TEST_F(FayeServiceTest, AClubsChannelIsConnectedAsLongAsItIsSet) {
  using Norvik::Faye::Impl::FayeService;
  const auto service = MakeRef<FayeService>(events);
  std::vector<std::string> messages;
  int ready = 0;
  service->ConnectedAndSubscribed.Add([&] { ++ready; });
  service->MessageReceived.Add([&](const std::string& name, const KeptJson&) { messages.push_back(name); });

  // Makes a new object each time, so the service can recognise a repeated configuration only by
  // its values.
  const auto channel = [&](const char* name) {
    const auto config = MakeRef<Faye>();
    config->SecureUrl = server.SecureUrl("/faye");
    config->Channel = name;
    return config;
  };
  // Without a client there is nothing to drop, so this returns at once.
  service->SetConfig(nullptr);
  service->SetConfig(channel("/club"));
  Until(*service, [&] { return ready == 1; });
  service->SetConfig(channel("/club"));  // the same
  Push("/club", R"({"event": "chat_privilege_info"})");
  Until(*service, [&] { return messages.size() == 1; });

  // The stop doesn't outlast the next configuration: SetConfig starts the client of a new channel
  // itself.
  service->StopFaye(false);
  service->SetConfig(channel("/other"));
  Until(*service, [&] { return ready == 2; });
  // The client of the old channel has been dropped, so this reaches nobody and the second message
  // is the one from the new channel.
  Push("/club", R"({"event": "late"})");
  Push("/other", R"({"event": "intra_group_tournament_update"})");
  Until(*service, [&] { return messages.size() == 2; });
  EXPECT_THAT(messages, ElementsAre("chat_privilege_info", "intra_group_tournament_update"));
  // Once for each of the two clients; the repeated configuration made none.
  EXPECT_THAT(events->Sent, Contains(StartsWith("live_ops_faye_loaded")).Times(2));
  // Ends the connection while messages and ready still exist. The listeners refer to them, and
  // they are destroyed before the service.
  service->SetConfig(nullptr);
}

}  // namespace
}  // namespace Veltro
