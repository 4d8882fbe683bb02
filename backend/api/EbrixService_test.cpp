/*
 * Runs the service against a local HTTP server, with the real client, router and user service, and
 * with test versions of the application, the device and monitoring. The fixture loads a sample
 * session start, points it at the server and notes published records in events, in their order. A
 * test sets the server's answers, makes a call and lets Await step until it has ended; "done" or
 * "failed" then closes the list. The expected lists thus check which records are published and
 * that they come before the caller's handlers.
 */
#include "backend/api/EbrixService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>
#include <future>

#include "backend/api/Ebrix.h"
#include "backend/api/EbrixRequestFactory.h"
#include "backend/api/EbrixResponseException.h"
#include "backend/api/RequestRecords.h"
#include "backend/routing/PaymentInDoubt.h"
#include "backend/routing/UserService.h"
#include "backend/transport/RestConnectionFactory.h"
#include "bridges/telemetry/TestMonitoring.h"
#include "contracts/bonuses/Vault.h"
#include "contracts/campaigns/PromotionCrm.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/games/SelectedGame.h"
#include "contracts/session/GameUpdate.h"
#include "contracts/session/InitData.h"
#include "core/log/LogTargets.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Time.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/IApplicationContext.h"
#include "platform/device/facts/ILanguageUtils.h"
#include "platform/device/facts/TestDevice.h"
#include "platform/files/TestStore.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;
using testing::StartsWith;

// What a restart leaves.
struct Application final : IApplicationContext {
  Application() {
    device->Id = "d1";
    device->Idfv = "v1";
    device->Facts = {{"device_id", "d1"}, {"system_language", "de"}};
  }

  Veltro::Platform Platform() override { return Veltro::Platform::Android; }
  EnvironmentType Environment() const override { return environment; }
  void SetEnvironment(EnvironmentType value) override { environment = value; }
  // Throwing here acts as a store that fails on reading, which lets a test break Start from
  // within.
  Text ApiToken() override {
    if (isLocked) throw Exception("The store can't be read");
    return token;
  }
  void SetApiToken(Text value) override { token = std::move(value); }
  bool HasInstallCookie() override { return hasCookie; }
  Ref<IDeviceDataProvider> Device() const override { return device; }
  bool IsFacebookLogoutRequired() override { return hasLoggedOut; }
  void SetFacebookLogoutRequired(bool required) override { hasLoggedOut = required; }
  Ref<IPersistentStore> PersistentStore() override { return store; }

  const Ref<IPersistentStore> store = MakeRef<TestStore>();
  const Ref<TestDevice> device = MakeRef<TestDevice>();
  EnvironmentType environment = EnvironmentType::Invalid;
  Text token;
  bool hasCookie = true;
  bool hasLoggedOut = false;
  bool isLocked = false;
};

struct Requests final : EbrixRequestFactory {
  explicit Requests(Ref<Application> app)
      : EbrixRequestFactory(Platform::Android, "1.2", {}, "d1"), application(std::move(app)) {}
  // Reads the token when it is asked for, so one set just before client_->Init gets into that
  // request.
  Text GetApiToken() const override { return application->token; }
  const Ref<Application> application;
};

struct German final : ILanguageUtils {
  std::string GetIETFSystemLanguage() const override { return "de"; }
};

class EbrixServiceTest : public testing::Test {
 protected:
  EbrixServiceTest() {
    BufferedLogTarget::SetCapacity(1000);
    Logger::Instance().AddLogTarget(BufferedLogTarget::Instance());
    service->SetVersion("1.2");

    // The path is relative, so the tests have to run from the folder that holds contracts.
    std::ifstream file("contracts/session/session_start.json");
    const std::string text(std::istreambuf_iterator<char>(file), {});
    sessionStart = Replace(text, "https://backend.example", server.Url());
    // The new fields go right behind the opening brace of pavex; their trailing comma joins them
    // to what the sample already has there.
    sessionStart = Replace(sessionStart, R"("pavex": {)",
                           R"("pavex": {"process_spin_url": "/api/process_spin",
                              "pavex_recovery_log_enabled": true, "pavex_recovery_log_url": "/api/recovery_log",)");
    Answer("/api/install", R"({"user": {"api_token": "tell-nobody", "balance": 1000}})");
    Answer("/api/init", sessionStart);

    Note<IInstallData>();
    Note<IInitData>();
    Note<IPlayer>();
    Note<std::exception>();
    Note<Http::HttpException>();
    Note<EbrixException>();
    Note<VersionRequiredException>();
  }

  // Replaces the earlier answer of a path. Inside the fixture this name hides the Answer template,
  // so a test that declares a call has to spell out its Ref and Promise.
  void Answer(const std::string& path, std::string body) {
    server.Serve(path, [body](const ServerRequest&) { return ServerAnswer{.Body = body}; });
  }

  // What starts the session of that account.
  std::string StartOf(const std::string& account, const std::string& token) const {
    // Doubled braces give one brace in Format. For "bob" and "bobs" the user record begins with
    // these two fields, and the sample's own follow.
    return Replace(sessionStart, R"("user": {)",
                   Format(R"("user": {{"game_account_id": "{0}", "api_token": "{1}", )", account, token));
  }

  // From now on the events tell of these records.
  template <class T>
  void Note() {
    router->Subscribe<T>([this](const Ref<const T>&) { events.push_back(TypeName<T>()); });
  }

  // Runs until the call has ended, which is the last event.
  template <class T>
  void Await(const Ref<Promise<T>>& call) {
    // The closing event is added by handlers on the call's promise, so it comes after what the
    // call publishes. The failure member keeps the latest error and isn't reset by a success.
    call->Then([this](const T&) { events.push_back("done"); })->Fail([this](const Failure& why) {
      events.push_back("failed");
      failure = why;
    });
    Lumen::StepUntil([&] { return call->State() != PromiseState::Pending; }, 0.25);
  }
  std::vector<std::string> Start(Text token = {}, bool supportReinstall = false, Ref<TextMap> payload = {}) {
    events.clear();
    Await(service->Init(EnvironmentType::Staging, server.Url(), {}, std::move(token), supportReinstall,
                        std::move(payload)));
    return events;
  }

  std::vector<std::string> Log() const {
    auto lines = BufferedLogTarget::Buffer();
    std::ranges::reverse(lines);
    return lines;
  }

  // Members are built in this order and destroyed in reverse. The user service needs the router
  // and the application, and the service needs the five members before it, so none of these can
  // move below their users.
  TestClock clock;
  Server server;
  std::string sessionStart;
  Ref<Application> application = MakeRef<Application>();
  Ref<TestMonitoring> monitoring = MakeRef<TestMonitoring>();
  Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  Ref<IUserService> user =
      MakeRef<UserService>(MakeRef<UserManager>(), router, application->store, MakeRef<German>());
  Ref<Ebrix> client = MakeRef<Ebrix>(MakeRef<Requests>(application),
                                     MakeRef<RestConnectionFactory>(Scheduler::Instance()), MakeRef<Time>());
  Ref<EbrixService> service = MakeRef<EbrixService>(client, router, monitoring, application, user);
  std::vector<std::string> events;
  Failure failure;
};

// An unknown player takes two calls. The install answer brings the first IPlayer and IInstallData,
// the init answer the second IPlayer and IInitData. The next start finds the stored token and goes
// straight to init.
TEST_F(EbrixServiceTest, TheFirstStartInstallsAndTheNextKeepsThePlayer) {
  EXPECT_THAT(Start(), ElementsAre("IPlayer", "IInstallData", "IPlayer", "IInitData", "done"));
  const auto install = server.Requests("/api/install");
  ASSERT_THAT(install, SizeIs(1));
  EXPECT_THAT(install[0].Body,
              AllOf(StartsWith("device_id=d1&client=Android&version=1.2"), Not(HasSubstr("api_token"))));
  EXPECT_EQ(server.Requests("/api/init").at(0).Body,
            "api_token=tell-nobody&client=Android&version=1.2&api_version=2&language=de");

  EXPECT_THAT(Start(), ElementsAre("IPlayer", "IInitData", "done"));
  EXPECT_THAT(server.Requests("/api/install"), SizeIs(1));
  EXPECT_THAT(Log(), Contains(HasSubstr("Installing...")));
  EXPECT_THAT(Log(), Contains(HasSubstr("Reinitializing...")));
}

// The install answer is held back, so the second Init finds newcomer_ pending and joins it. Both
// sessions then run an init of their own, but just one player is made.
TEST_F(EbrixServiceTest, ARestartBeforeTheFirstAnswerMakesNoSecondPlayer) {
  server.Hold("/api/install");
  const auto first = service->Init(EnvironmentType::Staging, server.Url());
  const auto second = service->Init(EnvironmentType::Staging, server.Url());
  server.Requests("/api/install", 1);
  server.Release("/api/install");
  Await(first);
  Await(second);
  EXPECT_THAT(server.Requests("/api/install"), SizeIs(1));
  EXPECT_EQ(second->State(), PromiseState::Fulfilled);
}

TEST_F(EbrixServiceTest, TheAnswerToAnEarlierStartChangesNothing) {
  std::promise<Server::Reply> asked;
  // The handler keeps the reply instead of answering, which leaves the first start open. A
  // std::promise can be set just once, so the next Answer has to replace this handler before
  // another init arrives.
  server.Serve("/api/init",
               [&](const ServerRequest&, const Server::Reply& reply) { asked.set_value(reply); });
  application->token = "anns";
  const auto early = service->Init(EnvironmentType::Staging, server.Url());
  const Server::Reply late = asked.get_future().get();
  Answer("/api/init", StartOf("bob", "bobs"));
  EXPECT_EQ(Start().back(), "done");
  // The answer for "ann" now comes after the session of "bob" has begun. Her start fails, and
  // neither the player nor the token goes back to hers.
  late({.Body = StartOf("ann", "anns")});
  Await(early);
  EXPECT_EQ(events.back(), "failed");
  EXPECT_EQ(user->Player()->GameAccountId, "bob");
  EXPECT_EQ(application->token, "bobs");
}

TEST_F(EbrixServiceTest, AKnownTokenGoesBeforeAGivenOne) {
  const auto tokens = [&](Text known, bool supportReinstall, bool hasCookie) {
    // Counting the installs before the start tells whether this start has made a new one, as the
    // server's list keeps earlier requests.
    const std::size_t installs = server.Requests("/api/install").size();
    application->token = std::move(known);
    application->hasCookie = hasCookie;
    Start("given", supportReinstall);
    std::string all;
    if (const auto install = server.Requests("/api/install"); install.size() > installs) {
      all = "install " + install.back().Field("api_token").value_or("") + ", ";
    }
    return all + "init " + *server.Requests("/api/init").back().Field("api_token");
  };
  // Without a known token the given one is used, even when reinstalling is supported and the
  // cookie is missing.
  EXPECT_EQ(tokens({}, true, false), "init given");
  EXPECT_EQ(tokens("known", false, false), "init known");
  EXPECT_EQ(tokens("known", true, true), "init known");
  // The reinstall sends the known token, but init then uses the one that the install answer has
  // brought.
  EXPECT_EQ(tokens("known", true, false), "install known, init tell-nobody");
}

TEST_F(EbrixServiceTest, OnlyANewTokenOfThePlayerTakesTheKnownOnesPlace) {
  const auto afterRecord = [&](Text known, Text brought) {
    application->token = std::move(known);
    const auto player = MakeRef<Player>();
    player->ApiToken = std::move(brought);
    router->Publish<IPlayer>(player);
    return application->token;
  };
  EXPECT_EQ(afterRecord({}, "first"), "first");
  // A record without a token brings nothing new, so what the application holds stays. After that,
  // "second" differs from the last one seen and takes its place.
  EXPECT_EQ(afterRecord("installed since", {}), "installed since");
  EXPECT_EQ(afterRecord("installed since", "second"), "second");
  EXPECT_EQ(afterRecord({}, {}), Text());  // wiped since
}

TEST_F(EbrixServiceTest, WhoeverHearsOfTheSessionCanUseIt) {
  Answer("/api/select_game", "{}");
  Ref<Promise<Ref<ISelectedGameConfiguration>>> call;
  DateTime now;
  // The calls are made inside the listener, before Init's own promise is fulfilled. The client
  // must be able to build requests and tell the server time by then.
  router->Subscribe<IInitData>([&](const Ref<IInitData>&) {
    call = service->SelectGame(7);
    now = service->ServerTime()->Now();
  });
  Start();
  Await(call);
  EXPECT_EQ(events.back(), "done");
  EXPECT_EQ(now, DateTime::Of(2021, 3, 4, 5, 6, 7));
}

TEST_F(EbrixServiceTest, AStartThatFailsCanBeTriedAgain) {
  std::vector<std::string> hosts;
  service->HostChanged.Add([&](const std::string& host) { hosts.push_back(host); });
  application->hasLoggedOut = true;
  // Renaming the key makes the answer lack its user or its settings, and either start fails. The
  // first one has already stored the token of its install, so later starts don't install again.
  for (const char* missing : {"user", "settings"}) {
    Answer("/api/init", Replace(sessionStart, Format("\"{0}\":", missing), "\"other\":"));
    Start();
    EXPECT_EQ(events.back(), "failed");
  }
  // Start throws while it reads the token, yet Init returns a failed promise instead of throwing.
  application->isLocked = true;
  Start();
  EXPECT_EQ(failure->what(), std::string("The store can't be read"));
  application->isLocked = false;
  EXPECT_TRUE(application->hasLoggedOut);

  Answer("/api/init", sessionStart);
  // Init overwrites the given api_version and keeps the language. The logout is still told, since
  // the earlier starts failed and left the flag set.
  Start({}, false, TextMap::Of({{"api_version", "7"}, {"language", "fr"}}));
  EXPECT_EQ(events.back(), "done");
  EXPECT_FALSE(application->hasLoggedOut);
  EXPECT_THAT(server.Requests("/api/init").back().Body,
              EndsWith("&api_version=2&language=fr&facebook_logged_out=true"));
  EXPECT_THAT(server.Requests("/api/install"), SizeIs(1));
  EXPECT_THAT(hosts, ElementsAre(server.Url()));

  // An invalid environment is thrown at once and doesn't come through the promise.
  EXPECT_THROW(service->Init(EnvironmentType::Invalid, server.Url()), ArgumentException);
}

TEST_F(EbrixServiceTest, FailuresArePublishedByTheirKind) {
  Start();
  const auto select = [&](ServerAnswer answer) {
    // Serves this answer once. The events are cleared before the call, so the result holds just
    // what it has published and how it ended.
    server.AnswerNext("/api/select_game", std::move(answer));
    events.clear();
    Await(service->SelectGame(7));
    return events;
  };
  // One failure is published as one kind: the error headers make it an EbrixException, a required
  // version a VersionRequiredException, and a plain 422 stays an HttpException.
  EXPECT_THAT(select({.Status = 503, .Headers = {{"kvn_error_code", "42"}, {"kvn_error_message", "x"}}}),
              ElementsAre("EbrixException", "failed"));
  EXPECT_THAT(select({.Body = R"({"version": {"required": {"version": "9.1"}}})"}),
              ElementsAre("VersionRequiredException", "failed"));
  EXPECT_THAT(select({.Status = 422, .Body = "no such game"}), ElementsAre("Http.HttpException", "failed"));
  EXPECT_THAT(Log(), Contains(HasSubstr("HttpException 422: Http Status: 422\nno such game")));
  EXPECT_THAT(server.Requests("/api/select_game"), SizeIs(3));

  events.clear();
  Await(service->GetMissions({}));  // the session has no missions
  EXPECT_THAT(events, ElementsAre(TypeName<std::exception>(), "failed"));

  events.clear();
  const auto call = service->SelectGame(7);
  // Aborting the outcome aborts the client's call through AbortionOf. ReportFailureOf just logs
  // that, and since Await isn't used here, the list stays empty.
  call->Abort();
  EXPECT_THAT(events, IsEmpty());
  EXPECT_THAT(Log(), Contains(HasSubstr("ISelectedGameConfiguration Aborted")));
}

TEST_F(EbrixServiceTest, APaymentMayHaveBeenBookedUnlessTheAnswerNamesThePlayer) {
  Start();
  Note<PaymentInDoubt>();
  const auto pay = [&](const char* path, ServerAnswer answer, const auto& call) {
    server.AnswerNext(path, std::move(answer));
    events.clear();
    Await(call());
    return std::ranges::count(events, TypeName<PaymentInDoubt>());
  };
  const auto buy = [&] { return service->CreatePayment(MakeRef<CreatePaymentRequest>()); };
  // A refused payment and an answer without a user both leave doubt; the user record with its
  // balance settles it.
  EXPECT_EQ(pay("/api/create_payment", {.Status = 422}, buy), 1);
  EXPECT_EQ(pay("/api/create_payment", {.Body = "{}"}, buy), 1);
  EXPECT_EQ(pay("/api/create_payment", {.Body = R"({"user": {"balance": 5}})"}, buy), 0);
  const auto follow = [&] { return service->SendDeeplinkMobilePayload(MakeRef<TextMap>()); };
  EXPECT_EQ(pay("/api/mobile_payload", {.Status = 422}, follow), 1);
  const auto tell = [&](const char* action) {
    // Both actions get the same empty answer, so the different counts come from the name of the
    // action alone.
    return pay("/api/crm_action", {.Body = "{}"}, [&] { return service->LogCrmAction(action, "7", {}, {}); });
  };
  EXPECT_EQ(tell("clicked"), 1);
  EXPECT_EQ(tell("shown"), 0);
}

TEST_F(EbrixServiceTest, AnAnswerWithAnErrorIsPublishedBeforeItFails) {
  Start();
  Note<IGlobalVault>();
  Note<IProcessedSpinData>();
  const auto spin = [&](const std::string& code) {
    Answer("/api/process_spin", R"({"error": {"code": )" + code +
                                    R"(, "message": "low"}, "user": {"balance": 5}, "global_vault": {}})");
    events.clear();
    Await(service->ProcessSpin(MakeRef<ProcessSpinRequest>()));
    // The refusal carries a balance and a vault, and both are published before the outcome fails.
    EXPECT_THAT(events, ElementsAre("IPlayer", "IGlobalVault", "IProcessedSpinData", "failed"));
    return dynamic_pointer_cast<const EbrixResponseException>(failure);
  };
  EXPECT_THAT(spin("4005")->what(), StartsWith("4005low : "));
  EXPECT_EQ(spin("4005")->Error, EbrixError::InsufficientBalance);
  // 4005 lies in a group of ErrorOf and keeps its name; 4011 lies in none.
  EXPECT_EQ(spin("4011")->Error, EbrixError::UnknownError);
}

TEST_F(EbrixServiceTest, AJackpotIsCollectedOnceTheAnswerNamesThePlayer) {
  // No comma follows the added url, which fits as long as the sample's jackpots object is empty.
  Answer("/api/init", Replace(sessionStart, R"("jackpots": {)",
                              R"("jackpots": {"jackpots_collect_call_url": "/api/jackpots_collect")"));
  Start();
  const auto collect = [&](const char* answer) {
    Answer("/api/jackpots_collect", answer);
    Await(service->CollectJackpotWin(7));
    return events.back();
  };
  // The error record is what comes out, though the player is missing too, because Checked runs
  // inside Booked.
  EXPECT_EQ(collect(R"({"error": {"code": 4005, "message": "low"}})"), "failed");
  const auto refusal = dynamic_pointer_cast<const EbrixResponseException>(failure);
  ASSERT_TRUE(refusal);
  EXPECT_EQ(refusal->Error, EbrixError::InsufficientBalance);
  // Coins alone don't do: without a user record the collection fails, and with one it is done.
  EXPECT_EQ(collect(R"({"collected_coins": 500})"), "failed");
  EXPECT_EQ(collect(R"({"user": {"balance": 5}})"), "done");
}

TEST_F(EbrixServiceTest, AnAnswerToAnEarlierAccountsCallIsNotPublished) {
  Answer("/api/init", StartOf("ann", "anns"));
  Start();
  Answer("/api/mobile_payload", R"({"user": {"game_account_id": "ann", "api_token": "anns", "balance": 5}})");
  server.Hold("/api/mobile_payload");
  const auto late = service->SendMobilePayload(MakeRef<TextMap>());
  const auto lateLink = service->SendDeeplinkMobilePayload(MakeRef<TextMap>());
  server.Requests("/api/mobile_payload", 2);
  Answer("/api/init", StartOf("bob", "bobs"));
  Start();
  EXPECT_EQ(application->token, "bobs");

  events.clear();
  server.Release("/api/mobile_payload");
  Await(late);
  Await(lateLink);
  // The calls end well for their caller, but nothing is published from the answers for "ann", so
  // her token can't replace the one of "bob".
  EXPECT_THAT(events, ElementsAre("done", "done"));
  EXPECT_EQ(application->token, "bobs");
}

TEST_F(EbrixServiceTest, TheCampaignOfAnOpenedLinkGoesBeforeOthers) {
  Start();
  Note<IMobilePayloadSentData>();
  Note<ICrm>();
  Note<IPromotionCrm>();
  Answer("/api/mobile_payload", R"({"user": {"balance": 5}, "crm": {"offer_id": "7", "priority": 1}})");
  const auto payload = MakeRef<TextMap>();

  events.clear();
  Await(service->SendDeeplinkMobilePayload(payload));
  // The answer as a whole isn't published here, and its campaign goes out as IPromotionCrm in
  // place of the plain ICrm of the second call.
  EXPECT_THAT(events, ElementsAre("IPlayer", "IPromotionCrm", "done"));
  EXPECT_FALSE(payload->Has("idfv"));

  events.clear();
  // The same map is used again, which shows that this call writes idfv into it and the one before
  // didn't.
  Await(service->SendMobilePayload(payload));
  EXPECT_THAT(events, ElementsAre("IPlayer", "DataContracts.ICrm", "IMobilePayloadSentData", "done"));
  EXPECT_EQ(payload->Get("idfv"), "v1");
}

TEST_F(EbrixServiceTest, MonitoringHearsOfRecoveryLogs) {
  Start();
  Answer("/api/recovery_log", R"({"game_name": "Reef", "log_file_path": "/logs/1",
                                  "created_at": "2021-03-04T05:06:07Z", "updated_at": "2021-03-04T05:06:08Z"})");
  // The url comes from what the fixture adds to pavex. The times reach monitoring as text in the
  // order month, day, year.
  Await(service->SendPavexRecoveryLog({"log"}, MakeRef<GameConfiguration>()));
  ASSERT_THAT(monitoring->Events, SizeIs(1));
  EXPECT_EQ(monitoring->Events[0].first, "PavexRecovery");
  EXPECT_EQ(monitoring->Events[0].second, (Attributes{{"GameName", "Reef"},
                                                      {"LogFilePath", "/logs/1"},
                                                      {"CreatedAt", "03/04/2021 05:06:07"},
                                                      {"UpdatedAt", "03/04/2021 05:06:08"}}));
}

TEST_F(EbrixServiceTest, NothingSecretIsLogged) {
  Start();
  // Different ways to fail with a token in the body: a bad status, a required version, missing
  // settings and JSON that breaks off.
  const ServerAnswer bad[] = {
      {.Status = 503,
       .Body = sessionStart,
       .Headers = {{"kvn_error_code", "42"}, {"kvn_error_message", "x"}}},
      {.Body = R"({"version": {"required": {"version": "9.1"}}, "user": {"api_token": "tell-nobody"}})"},
      {.Body = R"({"user": {"api_token": "tell-nobody"}})"},
      {.Body = R"({"user": {"api_token": "tell-nobody")"},
  };
  for (const ServerAnswer& answer : bad) {
    server.AnswerNext("/api/init", answer);
    Start();
    EXPECT_EQ(events.back(), "failed");
  }
  // Shows that failures were logged at all, which gives the absence checked next its meaning.
  EXPECT_THAT(Log(), Contains(HasSubstr("VersionRequiredException")));
  EXPECT_THAT(Log(), Not(Contains(HasSubstr("tell-nobody"))));
}

}  // namespace
}  // namespace Veltro
