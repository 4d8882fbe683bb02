/*
 * Checks what AnalyticsModel sends, using a locator whose event service records events instead of
 * delivering them. One test compares the written JSON of sample events, covering plain events,
 * ids, a hash and extra arguments. The other follows the flag of the lobby download through
 * repeated calls and a reset. Both call the model directly and then look at Events.
 */
#include "bridges/analytics/AnalyticsModel.h"

#include <gmock/gmock.h>

#include "framework/app/TestModels.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Analytics::AnalyticsModel;
using testing::ElementsAre;

// Supplies what the model looks up while logging: the event service and the network from the
// context, and the wallet from the locator.
class AnalyticsModels final : public ModelLocator {
 public:
  // Kept here as well as registered, so that tests can read what was sent.
  const Ref<TestAnalyticsEvents> Events = MakeRef<TestAnalyticsEvents>();

 private:
  void CreateModels() override {
    const auto context = MakeRef<Veltro::VeltroContext>();
    context->Register<IAnalyticsEventService>(ServiceType::Public, Events);
    // The false comes back in the dropped connection's row as arg_is_network_reachable.
    context->Register<INetworkReachability>(ServiceType::Public, MakeRef<TestNetwork>(false));
    SetVeltroContext(context);
    AddModel<AnalyticsModel>();
    AddModel<TestWallet>();
  }
};

class AnalyticsModelTest : public testing::Test {
 protected:
  const Lumen::Handle<AnalyticsModels> models = Lumen::Object::Make("Models")->Add<AnalyticsModels>();
  // Declared after models because members are initialized in that order and this one is fetched
  // from it.
  const Lumen::Handle<AnalyticsModel> analytics = models->Get<AnalyticsModel>();
};

TEST_F(AnalyticsModelTest, TellsWhatTheBackendKnowsEventsBy) {
  // Becomes argument_new_value in every row, as the default event reads the server's balance.
  models->Get<TestWallet>()->Server.SetValue(5000);
  const struct {
    std::function<void(AnalyticsModel&)> log;
    // The text before and after the balance: first the action and item, then the extra arguments
    // with their leading comma, or nothing. The rows include a 64-bit profile id and the known
    // SHA-256 of "abc".
    const char *about, *more;
  } rows[] = {
      {[](auto& a) { a.LogLobbyLoaded(); }, R"("action_type":"lobby_loaded")", ""},
      {[](auto& a) { a.LogFacebookShare("level"); }, R"("action_type":"fb_share","item_type":"level")", ""},
      {[](auto& a) { a.LogEnterYourProfileScreen(12345678901); },
       R"("action_type":"own_profile_screen","item_type":"Profile","item_id":"12345678901")", ""},
      {[](auto& a) { a.LogUserAccountDuplicated("abc"); },
       R"("action_type":"lumen_account_dupe","item_type":"air_api_token",)"
       R"("item_id":"ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad")",
       ""},
      {[](auto& a) { a.LogHaldenConnectionDropped(3, 1.5); },
       R"("action_type":"halden_connection_dropped","item_type":"halden")",
       R"(,"arg_consecutive_event_count":3,"arg_time_since_halden_connection_recovered":1.5,)"
       R"("arg_is_network_reachable":false)"},
      {[](auto& a) { a.LogHaldenRecoveryEnded(12, "s1", false); },
       R"("action_type":"halden_recovery_ended","item_type":"halden","item_id":"12")",
       R"(,"arg_session_id":"s1","arg_success":false)"},
  };
  for (const auto& [log, about, more] : rows) {
    log(*analytics);
    JsonWriter json;
    models->Events->Latest->Write(json.BeginObject());
    // In the expected text doubled braces stand for single ones, {0} is about and {1} is more. The
    // order of the keys counts, since whole strings are compared.
    EXPECT_EQ(std::move(json.EndObject()).Text(),
              Format(R"({{{0},"argument_type":"balance","argument_new_value":5000{1}}})", about, more));
  }

  // The server still says 5000, so 5250 in the event shows that the given balance replaced the
  // default.
  analytics->LogBalanceLevelChanged(4, 250, 5250);  // the balance that the player sees
  const EventData& event = *models->Events->Latest;
  EXPECT_EQ(event.ItemId, "4");
  EXPECT_EQ(event.ArgumentChange, 250);
  EXPECT_EQ(event.ArgumentNewValue, 5250);
}

TEST_F(AnalyticsModelTest, ADownloadOfTheLobbyBeginsAndEndsOnce) {
  // Nothing is open yet, so this logs nothing. Of the seven calls, the second start and the second
  // failure are dropped too, which leaves four events.
  analytics->LogAssetsLobbyCompleted();
  analytics->LogAssetsLobbyStarted();
  analytics->LogAssetsLobbyStarted();
  analytics->LogAssetsLobbyFailed("404");
  analytics->LogAssetsLobbyFailed("404");
  analytics->LogAssetsLobbyStarted();
  analytics->LogAssetsLobbyCompleted();
  // Takes the list and leaves it empty, so the check after the reset sees only later events.
  EXPECT_THAT(std::exchange(models->Events->Sent, {}),
              ElementsAre("assets_lobby_started", "assets_lobby_failed error 404", "assets_lobby_started",
                          "assets_lobby_completed"));

  analytics->LogAssetsLobbyStarted();
  // Clears the flag while a download is open, so the completion that follows logs nothing and only
  // the start remains.
  models->ResetModels();
  analytics->LogAssetsLobbyCompleted();
  EXPECT_THAT(models->Events->Sent, ElementsAre("assets_lobby_started"));
}

}  // namespace
}  // namespace Veltro
