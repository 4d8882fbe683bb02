/*
 * Tests the sign-in model together with the real account service and REST client, against a local
 * server and a device that the test controls. AccountModels sets up the app's models, and the
 * fixture adds a person, a Google config and an empty list, which the tests replace as they need.
 * Several tests hold an answer back, change something and then release it, to show what late
 * answers may and may not do. Waiting goes through Settled and StepUntil, since answers arrive
 * asynchronously.
 */
#include "app/accounts/signin/SocialSignInModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/accounts/signin/ConnectedFacebookModel.h"
#include "app/accounts/signin/SocialAccountService.h"
#include "app/accounts/signin/SocialNetworkApi.h"
#include "app/accounts/signin/SocialSignInAnalyticsModel.h"
#include "app/economy/profile/UserAvatarModel.h"
#include "app/rest/TestServices.h"
#include "backend/transport/RestConnectionFactory.h"
#include "core/promises/PromiseFactory.h"
#include "core/threads/Scheduler.h"

namespace Veltro {
namespace {

// The base path "/api/" ends with a slash and the API's paths begin with one, hence the two in a
// row.
constexpr const char* List = "/api//social_networks/list";
constexpr const char* Connect = "/api//social_networks/connect";
constexpr const char* Migrate = "/api//social_networks/migrate";
constexpr const char* Logout = "/api//social_networks/logout";

// A device on which the same person signs in everywhere.
class TestDevice final : public ISocialAccountClient {
 public:
  // Null stands for a sign-in that ends without an account.
  Ref<NativeSocialAccount> Person;
  // What the service passed to Init, kept so that a test can look at it.
  Ref<ISocialAccountConfigs> Configs;
  bool IsDialogueOpen = false;  // then the test answers
  Ref<Promise<Ref<INativeSocialAccount>>> Answer;

  void Init(AccountType, const Ref<ISocialAccountConfigs>& configs) override { Configs = configs; }
  Ref<Promise<Ref<INativeSocialAccount>>> SignIn(AccountType type) override {
    // One person serves for all networks, so the type is stamped on at each sign-in.
    if (Person) Person->Type = type;
    Answer = MakeRef<Promise<Ref<INativeSocialAccount>>>();
    // Without an open dialogue the promise is settled before the caller gets it. With one it stays
    // pending until the test dispatches Answer.
    if (!IsDialogueOpen) Answer->Dispatch(Person);
    return Answer;
  }
  Ref<Promise<>> SignOut(AccountType) override { return PromiseFactory::CreateFulfilledPromise(); }
  // Leaving one type out shows that the plug-in's word counts as well as the platform's.
  bool IsAccountTypeSupported(AccountType type) override { return type != AccountType::Apple; }
  bool IsSignedIn(AccountType) override { return false; }
  Veltro::LogLevel LogLevel() const override { return LogLevel::Debug; }
};

// The backend is a server, and the device the test's.
class TestAccountServices final : public ISocialAccountServiceFactory {
 public:
  const Ref<TestDevice> Device = MakeRef<TestDevice>();
  // Counts the services made, which should stay at one however many sessions start.
  int Made = 0;

  Ref<ISocialAccountService> CreateService(const Text& apiToken, const std::string& backendHost,
                                           const Ref<IVeltroContext>& context, bool) override {
    ++Made;
    // The same construction as in the real factory, so that requests, parsing and errors run
    // through the real code and just the device is replaced.
    const auto api = MakeRef<SocialNetworkApi>(
        MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance())));
    api->Host = backendHost;
    api->OverrideBasePath = "/api/";
    const auto service = SocialAccount::SocialAccountServiceFactory::Create(Device, api, context->User());
    service->SetApiToken(apiToken);
    return service;
  }
};

class AccountModels final : public TestServices {
 public:
  const Ref<TestAccountServices> Services = MakeRef<TestAccountServices>();

  // The new player's record comes before the rest of the session's start.
  void ChangeUser(const char* token) {
    // Token and id are in place before the events, so that their handlers already see the new
    // player.
    Context->App()->SetApiToken(token);
    User->AccountId = token;
    // Null will do for the record, as SocialSignInModel ignores the argument and reads the user
    // from the context.
    User->UserChanged.Raise(nullptr);
    User->ApiTokenRefreshed.Raise(token);
  }

 protected:
  void CreateModels() override {
    TestServices::CreateModels();
    // Replaces the default factory by the test's, while the models below are made as in the app.
    AddModel(MakeRef<SocialSignInModel>(Services));
    AddModel<UserAvatarModel>();
    AddModel<ConnectedFacebookModel>();
    AddModel<SocialSignInAnalyticsModel>();
  }
};

class SocialSignInModelTest : public testing::Test {
 protected:
  SocialSignInModelTest() {
    // There is no answer for a connect among these defaults, so a test that gets that far has to
    // give one.
    auto& person = *(models->Services->Device->Person = MakeRef<NativeSocialAccount>());
    person.Id = "1";
    person.Token = "secret";
    person.FirstName = "Ada";
    person.LastName = "Quay";
    person.PhotoUrl = "p";
    models->Answer("/api//social_networks/configs", R"({"google":{"client_id":"sandbox"}})");
    models->Answer(List, R"({"networks":[]})");
  }

  void StartSession() {
    models->StartSession();
    // Waits for the first list, so that it can't arrive in the middle of a test.
    EXPECT_EQ(Settled(accounts->Listed()), PromiseState::Fulfilled);
  }

  Ref<SocialSignIn::ISignInResponse> SignIn(AccountType type = AccountType::Google) {
    // Stays null when the sign-in fails, which is how tests tell failure from an answer.
    Ref<SocialSignIn::ISignInResponse> response;
    const auto answer = accounts->SignIn(type);
    answer->Then([&](const auto& told) { response = told; });
    // The callback writes to a local by reference, so the promise has to be settled before this
    // returns.
    Settled(answer);
    return response;
  }

  // Whose token names whom: "google of T".
  void NameNetworksByToken() {
    models->Backend.Serve(List, [](const ServerRequest& request) {
      // The token is the list's single parameter, so it is what follows the first "=":
      // "?api_token=T2" gives "T2".
      const std::string token = request.Target.substr(request.Target.find('=') + 1);
      return ServerAnswer{200, R"({"networks":[{"network":"google","name":"google of )" + token + R"("}]})"};
    });
  }
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    // Needs a name on each account, as the value is read without a check.
    for (const auto& account : *accounts->ConnectedAccounts()) names.push_back(*account->Name);
    return names;
  }

  const Lumen::Handle<AccountModels> models = Lumen::Object::Make("Models")->Add<AccountModels>();
  const Lumen::Handle<SocialSignInModel> accounts = models->Get<SocialSignInModel>();
};

TEST_F(SocialSignInModelTest, AConnectedAccountIsTheBackendsFromThenOn) {
  EXPECT_FALSE(accounts->IsAccountSupported(AccountType::Google)) << "No session has started";
  // No service exists yet, so the promise fails at once and the response stays null.
  EXPECT_FALSE(SignIn());
  StartSession();
  EXPECT_TRUE(accounts->IsAccountSupported(AccountType::Google));
  EXPECT_FALSE(accounts->IsAnyAccountConnected());

  models->Answer(Connect, R"({"connection_status":"added","bonus":{"amount":10000}})");
  models->Answer(List, R"({"networks":[{"network":"google","name":"Ada Quay"}]})");
  // A connect has to survive the resending, and the bonus must still come through.
  models->Backend.CutNext(Connect);  // its answer is lost, so it is sent again
  EXPECT_EQ(SignIn()->BonusAmount, 10000);
  // The client id has come from the backend's config through the service to the device.
  EXPECT_EQ(models->Services->Device->Configs->Google->ClientId, "sandbox");
  EXPECT_EQ(models->Last("/api//social_networks/configs"),
            "GET /api//social_networks/configs?api_token=T&network=google");
  EXPECT_EQ(models->Last(Connect),
            R"(POST /api//social_networks/connect?api_token=T&network=google {"google":{"id":"1",)"
            R"("name":"Ada Quay","id_token":"secret","photo_url":"p"}})");
  // True as soon as the sign-in is answered, without waiting for the list that follows.
  EXPECT_TRUE(accounts->IsAnyAccountConnected());
  Lumen::StepUntil([&] { return accounts->IsConnected(AccountType::Google); });

  // An answer without networks means that nothing is connected any more.
  models->Answer(Logout, "{}");
  EXPECT_EQ(Settled(accounts->SignOut(AccountType::Google)), PromiseState::Fulfilled);
  EXPECT_FALSE(accounts->IsAnyAccountConnected());
  EXPECT_EQ(models->Services->Made, 1);
}

TEST_F(SocialSignInModelTest, AConnectedAccountStaysThoughTheListFails) {
  StartSession();
  models->Answer(Connect, R"({"connection_status":"added","google":{"name":"Ada Quay"}})");
  // From here on lists are refused, while the connect still succeeds.
  models->Backend.Serve(List, [](const ServerRequest&) { return ServerAnswer{422, "{}"}; });
  int failures = 0;
  // Counts just the updates that report a failed list.
  accounts->OnConnectedAccountsUpdated.Add([&](bool areKnown) { failures += areKnown ? 0 : 1; });
  EXPECT_TRUE(SignIn());
  // The list that follows the connect has to fail first, or the next check would prove nothing.
  Lumen::StepUntil([&] { return failures == 1; });
  EXPECT_TRUE(accounts->IsConnected(AccountType::Google));
  // The list fails again here, and yet Listed is fulfilled and the account is still there.
  StartSession();  // as after each connect
  EXPECT_THAT(Names(), testing::ElementsAre("Ada Quay"));
  EXPECT_TRUE(accounts->IsAnyAccountConnected());
}

TEST_F(SocialSignInModelTest, AListFromBeforeTheConnectionTakesNothingAway) {
  StartSession();
  // Holds back answers, not requests: the lists below reach the server and wait there.
  models->Backend.Hold(List);
  accounts->SignOutOnDevice(AccountType::Google);  // lists them again
  // Waits for the second request, after that of the session's start, so that it is certain to have
  // been sent before the connect.
  models->Backend.Requests(List, 2);
  models->Answer(List, R"({"networks":[{"network":"google","name":"Ada Quay"}]})");
  models->Answer(Connect, R"({"connection_status":"added"})");
  SignIn();
  std::vector<bool> isConnected;
  // Added after the sign-in, whose own update isn't to be counted.
  accounts->OnConnectedAccountsUpdated.Add(
      [&](bool) { isConnected.push_back(accounts->IsConnected(AccountType::Google)); });
  models->Backend.Release(List);
  // Two lists are outstanding, one from before the connect and one from after it. The account has
  // to be there after either of them.
  Lumen::StepUntil([&] { return isConnected.size() == 2; });
  EXPECT_THAT(isConnected, testing::Each(true));
}

TEST_F(SocialSignInModelTest, EitherAccountOfAConflictCanBeKept) {
  const auto account = [](int id) {
    // The braces are doubled because Format reads single ones as placeholders.
    return Format(R"({{"game_account_id":{0},"user_summary":{{"experience":{{"xp":1,"level":1}},)"
                  R"("loyalty_level_position":0,"loyalty_points":0,"created_at":0,"last_visit_at":0}}}})",
                  id);
  };
  models->Answer(Connect, R"({"connection_status":"conflict","current_account_info":)" + account(21) +
                              R"(,"other_account_info":)" + account(22) + "}");
  StartSession();
  // One round keeps the local account, the other the one from elsewhere. Each begins with a new
  // conflict, since a successful migration uses up the choice.
  for (const int kept : {21, 22}) {
    EXPECT_TRUE(SignIn(AccountType::Facebook)->IsConflicted);
    // The list is held here because chosen refers into it, and the model drops its own after the
    // migration.
    const auto both = accounts->AccountsToMigrate();
    ASSERT_EQ(both->size(), 2);
    EXPECT_EQ(both->front()->AccountInfo->GameAccountId, 21);
    EXPECT_TRUE(both->front()->IsLocalAccount);
    const auto& chosen = kept == 21 ? both->front() : both->back();

    // Refuses one migration, after which the same choice has to work without signing in again.
    models->Backend.AnswerNext(Migrate, {422, R"({"code":1017,"message":"No"})"});
    EXPECT_EQ(Settled(accounts->Migrate(chosen)), PromiseState::Failed);
    models->Answer(Migrate, R"({"connection_status":"added"})");
    EXPECT_EQ(Settled(accounts->Migrate(chosen)), PromiseState::Fulfilled) << "The choice stays open";
    // The device isn't asked again: the body is made of the details kept from the connect.
    // Facebook's has the first name by itself, where Google's has the full name.
    EXPECT_THAT(models->Last(Migrate),
                testing::StartsWith(Format("POST {0}?api_token=T&network=facebook&game_account_id={1} "
                                           R"({{"facebook":{{"id":"1","first_name":"Ada")",
                                           Migrate, kept)));
    EXPECT_TRUE(accounts->AccountsToMigrate()->empty());
    // The kept details are gone after a success, so the same account can't be migrated to twice.
    EXPECT_EQ(Settled(accounts->Migrate(chosen)), PromiseState::Failed) << "It is made once";
  }

  // Makes one more conflict and leaves it open for the change of player.
  SignIn();
  const auto chosen = accounts->AccountsToMigrate()->front();
  models->ChangeUser("T2");
  EXPECT_TRUE(accounts->AccountsToMigrate()->empty());
  // The account is still in the test's hands, but its details went with the player.
  EXPECT_EQ(Settled(accounts->Migrate(chosen)), PromiseState::Failed) << "It was another player's";
}

TEST_F(SocialSignInModelTest, TheNextPlayerHasHerOwnAccounts) {
  NameNetworksByToken();
  StartSession();
  EXPECT_THAT(Names(), testing::ElementsAre("google of T"));
  // Keeps a list of the first player on its way while the second one arrives.
  models->Backend.Hold(List);
  accounts->SignOutOnDevice(AccountType::Google);  // lists them again
  EXPECT_EQ(models->Backend.Requests(List, 2).size(), 2);

  models->ChangeUser("T2");
  // The names go at once, before the new player's list has come.
  EXPECT_THAT(Names(), testing::IsEmpty());
  EXPECT_FALSE(accounts->IsAnyAccountConnected());
  // The list that was asked for with the token T is let through after the change. If it were
  // taken, the names would read "google of T".
  models->Backend.Release(List);
  Lumen::StepUntil([&] { return accounts->IsAnyAccountConnected(); });
  EXPECT_THAT(Names(), testing::ElementsAre("google of T2"));

  // A new session must neither bring back the first player's accounts nor add the same one twice.
  models->StartSession();
  EXPECT_EQ(Settled(accounts->Listed()), PromiseState::Fulfilled);
  EXPECT_THAT(Names(), testing::ElementsAre("google of T2"));
}

TEST_F(SocialSignInModelTest, WhatOnePlayerBeganConnectsNoOther) {
  StartSession();
  auto& device = *models->Services->Device;
  device.IsDialogueOpen = true;
  const auto answer = accounts->SignIn(AccountType::Google);
  // The configs are fetched before the device is asked, so its Answer is null for a while.
  Lumen::StepUntil([&] { return static_cast<bool>(device.Answer); });
  models->ChangeUser("T2");
  // The first player finishes her dialogue after T2 has taken over. The sign-in has to fail then,
  // and nothing may be sent with T2's token.
  device.Answer->Dispatch(device.Person);
  EXPECT_EQ(answer->State(), PromiseState::Failed);
  EXPECT_TRUE(models->Backend.Requests(Connect).empty());
}

TEST_F(SocialSignInModelTest, PressingAgainConnectsOnce) {
  StartSession();
  models->Answer(Connect, R"({"connection_status":"added"})");
  models->Backend.Hold(Connect);
  const auto answer = accounts->SignIn(AccountType::Google);
  // Makes certain that the first connect is under way when the button is pressed again.
  Lumen::StepUntil([&] { return !models->Backend.Requests(Connect).empty(); });
  // The same promise, so both presses share one connect.
  EXPECT_EQ(accounts->SignIn(AccountType::Google), answer);
  models->Backend.Release(Connect);
  EXPECT_EQ(Settled(answer), PromiseState::Fulfilled);
  // Once it is settled, a new press starts a new sign-in.
  EXPECT_NE(accounts->SignIn(AccountType::Facebook), answer);
}

TEST_F(SocialSignInModelTest, ThePictureWaitsForTheListButNotForLong) {
  models->Backend.Hold(List);
  models->Answer(List,
                 Format(R"({{"networks":[{{"network":"facebook","name":"Ada van Quay","image":"{0}"}}]}})",
                        models->Backend.Url("/ada.png")));
  // Asked for before there is a session, so it waits on the promise that Listed has from the
  // beginning.
  const auto preload = models->Get<UserAvatarModel>()->PreloadAvatar();
  // Called on models directly, as the fixture's own StartSession would wait for the list that is
  // being held.
  models->StartSession();
  models->Backend.Requests(List, 1);
  EXPECT_EQ(preload->State(), PromiseState::Pending);
  models->Backend.Release(List);
  Lumen::StepUntil([&] { return !models->Backend.Requests("/ada.png").empty(); });
  // The picture is asked for at 128 by 128, with the size added to the address from the list.
  EXPECT_EQ(models->Last("/ada.png"), "GET /ada.png?width=128&height=128");

  const auto facebook = models->Get<ConnectedFacebookModel>();
  EXPECT_TRUE(facebook->IsLoggedIn());
  // The name comes in one piece and is divided at the last space: "Ada van Quay" gives "Ada van"
  // and "Quay".
  EXPECT_EQ(facebook->User().Value()->FirstName, "Ada van");
  EXPECT_EQ(facebook->User().Value()->LastName, "Quay");

  TestClock clock;
  models->Backend.Hold(List);
  // The first promise is fulfilled by now, so this session makes a new one, which is pending while
  // the list is held.
  models->StartSession();
  const auto listed = accounts->Listed();
  EXPECT_EQ(listed->State(), PromiseState::Pending);
  // Exactly the limit set in the model. The list is still held, so it is the timer that fulfils
  // the promise.
  clock.Advance(TimeSpan::FromSeconds(3));
  EXPECT_EQ(Settled(listed), PromiseState::Fulfilled);
}

TEST_F(SocialSignInModelTest, WhoeverIsNobodyIsntConnected) {
  StartSession();
  // The device then fulfils its promise with null instead of failing it, and the service has to
  // notice.
  models->Services->Device->Person = nullptr;
  Failure failure;
  const auto answer = accounts->SignIn(AccountType::Google);
  answer->Fail([&](const Failure& why) { failure = why; });
  EXPECT_EQ(Settled(answer), PromiseState::Failed);
  // The failure is a native error, the kind that LogSocialConnectFailed takes.
  EXPECT_EQ(dynamic_pointer_cast<ISocialAccountNativeError>(failure)->Type, NativeErrorType::InternalError);
  EXPECT_TRUE(models->Backend.Requests(Connect).empty());
}

TEST_F(SocialSignInModelTest, AnalyticsKnowHowItWent) {
  // No session is started, as the events depend on none.
  const auto analytics = models->Get<ISocialSignInAnalyticsModel>();
  analytics->LogSocialConnectClicked(AccountType::Google);
  analytics->LogSocialConnectCancelled(AccountType::Apple);
  analytics->LogSocialConnectFailed(
      AccountType::Facebook, MakeRef<SocialAccountError>("No", 7, NativeErrorType::Unknown, R"({"code":7})"));
  analytics->LogSocialMigrationFailed(AccountType::Facebook);
  const auto events = dynamic_pointer_cast<TestAnalyticsEvents>(models->Context->AnalyticsEvents());
  EXPECT_THAT(
      events->Sent,
      testing::ElementsAre("social_connect_clicked network Google", "social_connect_cancelled network Apple",
                           R"(social_connect_failed failure_reason Facebook {"code":7})",
                           "social_migration_cancelled network Facebook"));
}

}  // namespace
}  // namespace Veltro
