/*
 * Checks what AppsFlyer is told, by reading the calls that the sandbox has written to the service
 * log. The first two tests play in the whole app, buying coins and changing the player; the last
 * builds a context by hand with a test shop and publishes sessions to the router itself. The log's
 * lines add up over a test, so the counts are totals and not what the latest step has added.
 */
#include "startup/AppsFlyerFactory.h"

#include "app/payments/TestShop.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "contracts/session/InitData.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/log/LogTargets.h"
#include "platform/context/VeltroContext.h"
#include "sandbox/device/Attribution.h"
#include "sandbox/device/ServiceLog.h"
#include "sandbox/device/ThirdParty.h"
#include "startup/MachineTest.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// The bracket keeps longer call names that begin alike out of the result.
std::vector<std::string> ToldAppsFlyer(const std::string& call) {
  auto lines = ServiceLog::Lines("AppsFlyer");
  std::erase_if(lines, [&](const std::string& line) { return !line.starts_with(call + "("); });
  return lines;
}

class AppsFlyerFactoryTest : public MachineTest {
 protected:
  // How often the backend has heard where the player came from.
  std::size_t Conversions() {
    return std::ranges::count_if(sandbox->Network().Requests("/api/mobile_payload"), [](const auto& call) {
      return call.Field("payload[is_conversion_data]") == "true" &&
             call.Field("payload[af_status]") == "Organic";
    });
  }
  void BuyCoins() {
    Press("Screen/View_TopBar/Balance", "Buy");
    Buy("40,000", "Buy");
    Press("Alert/Popup_PaymentCompleteRegular", "Button");
    Press("Popup/Popup_Shop", "CloseButton");
    Lumen::StepUntil(&IsInLobby);
  }
};

TEST_F(AppsFlyerFactoryTest, HearsWhoPlaysAndWhatSheBuys) {
  BuyCoins();
  // One purchase makes exactly one event; the revenue is the price of a single item, as the
  // factory passes a quantity of 1.
  EXPECT_THAT(ToldAppsFlyer("sendEvent"), ElementsAre(R"(sendEvent("af_purchase", {"af_currency": "USD", )"
                                                      R"("af_revenue": "0.99", "af_quantity": "1"}))"));

  SignInBySettings("Facebook", "Ben Pier");
  WatchStates();
  Press("Popup/Popup_AccountConflict/Stage/Other", "Button");
  WaitForReturn();
  const auto user = Lumen::World::Find<IModelLocator>()->GetVeltroContext()->User();
  const auto players = ToldAppsFlyer("setCustomerUserId");
  // One call for the player at the start and one for the account chosen in the conflict, which
  // must be the current user's.
  EXPECT_EQ(players.size(), 2);
  EXPECT_EQ(players.back(), Format(R"(setCustomerUserId("{0}"))", user->PlatformAccountId()));
  EXPECT_NE(players.back(), players.front());
  Lumen::StepUntil([this] { return Conversions() == 2; });  // for each of them
}

TEST_F(AppsFlyerFactoryTest, NobodyWaitsForIt) {
  StartAgain([] { ThirdParty::Break("AppsFlyer", ThirdParty::Outage::Throws); });
  BuyCoins();
  // The coins arrive though AppsFlyer throws: 100'000 at the start and 40'000 bought.
  EXPECT_EQ(Shown(), 140'000);
  EXPECT_EQ(Find("Errors")->ChildCount(), 0);
  EXPECT_EQ(Conversions(), 0);
}

TEST(AppsFlyerSettingsTest, TheFirstThatAreWholeStartItAndNoLogHasTheKey) {
  const Lumen::TestFolders folders;
  const TestClock clock;
  const Lumen::TestLog log;
  Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
  // The factory takes its services from the context when it is made, so they are registered before
  // it.
  VeltroContext context;
  const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
  context.Register(ServiceType::Public, router);
  context.Register<IEbrixService>(ServiceType::Public, MakeRef<TestEbrix>());
  context.Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
  const auto shop = MakeRef<TestShop>();
  context.Register<IPaymentsService>(ServiceType::Public, shop);
  const auto factory = MakeRef<AppsFlyerFactory>(context, MakeRef<Attribution>());
  const auto service = factory->Create();

  // Publishes one session with these settings and returns how often the SDK has been initialised
  // so far.
  const auto startSession = [&](const char* key, const char* appId) {
    const auto appsFlyer = MakeRef<AppsflyerConfiguration>();
    appsFlyer->DeveloperKey = key;
    appsFlyer->AppId = appId;
    const auto settings = MakeRef<ServerConfiguration>();
    settings->AppsFlyer = appsFlyer;
    const auto session = MakeRef<InitData>();
    session->User = MakeRef<Player>();
    session->Settings = settings;
    router->Publish<IInitData>(session);
    return ToldAppsFlyer("initSDK").size();
  };
  EXPECT_EQ(startSession("", "veltro"), 0);
  EXPECT_EQ(startSession("k1", ""), 0);
  // The first whole settings start it once. The next session has whole ones too, but the factory
  // no longer listens, so the count stays 1.
  EXPECT_EQ(startSession("k2", "veltro"), 1);
  EXPECT_EQ(startSession("k3", "veltro"), 1);
  // This also shows that lines reach the log, as Each would pass on an empty one.
  EXPECT_THAT(log, Contains(HasSubstr("Appsflyer settings: with key True, with app id False")));
  EXPECT_THAT(log, Each(Not(HasSubstr("k2"))));

  shop->CurrencyCodeUpdated.Raise();
  EXPECT_THAT(ToldAppsFlyer("setCurrencyCode"), ElementsAre(R"(setCurrencyCode("USD"))"));
}

}  // namespace
}  // namespace Veltro
