/*
 * Runs the app's jackpot model and service against a sandbox backend and checks that single wins
 * are paid exactly once. StartApp builds a new context, router, service and model and opens a
 * session, while the server, the backend and the clock stay. Calling it again therefore acts as a
 * restart, after which the model has to learn of open wins from the backend again.
 */
#include "sandbox/services/world/Jackpots.h"

#include <gmock/gmock.h>

#include "app/ingame/jackpots/JackpotsModel.h"
#include "app/ingame/jackpots/JackpotsService.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/TestUser.h"
#include "contracts/player/Player.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/Object.h"
#include "platform/context/TestSession.h"
#include "sandbox/services/BackendServer.h"

namespace Veltro {
namespace {

constexpr const char* CollectPath = "/api/jackpots_collect_call";
// Made absolute before any fixture exists, so a later change of the working directory doesn't
// matter.
const auto JackpotAnswers = std::filesystem::absolute("sandbox/content/backend");

// The app's side of the jackpots in one run of the app, with a backend that outlives it.
class JackpotWinsTest : public Tracked, public testing::Test {
 protected:
  class Models final : public ModelLocator {
    void CreateModels() override { AddModel<JackpotsModel>(); }
  };

  JackpotWinsTest() {
    StartApp();
    // The wins are put in after the first start, so each test starts the app once more to get a
    // session that knows of them.
    backend.Change([](BackendWorld& world) {
      world.Accounts[0].Balance = 100;
      auto& wins = world.Accounts[0].Keep<JackpotWinsCorner>().Uncollected;
      wins.push_back({R"({"win_id": 1, "type": "single", "template_id": 8, "value": 1000})", ""});
      wins.push_back({R"({"win_id": 2, "type": "single", "template_id": 8, "value": 2500})", ""});
    });
  }

  void StartApp() {
    const auto context = MakeRef<VeltroContext>();
    const Ref<IDataRouterService> router = MakeRef<DataRouterService>();
    // Subscribed before the session opens, so the balance that comes with the start is caught.
    router->Subscribe<IPlayer>(this, [this](const Ref<IPlayer>& player) { balance = player->Balance; });
    context->Register<IDataRouterService>(ServiceType::Public, router);
    context->Register<IJackpotsService>(
        ServiceType::Public, MakeRef<JackpotsService>(MakeRef<JackpotManager>(), MakeRef<TestEbrix>(), router,
                                                      MakeRef<TestUser>("me")));
    const auto models = Lumen::Object::Make("Models")->Add<Models>();
    models->SetVeltroContext(context);
    model = models->Get<IJackpotsModel>();
    OpenSession(*context, server, clock);
  }
  PromiseState Collect() {
    const auto collected = model->CollectAndConsumeJackpotWins<IJackpotSingleWin>();
    Lumen::StepInTime(clock, [&] { return collected->State() != PromiseState::Pending; });
    return collected->State();
  }

  const Lumen::TestFolders folders;
  TestClock clock;
  Server server;
  BackendServer backend{server, JackpotAnswers, folders.Root() / "players.json"};
  Lumen::Handle<IJackpotsModel> model;
  std::int64_t balance = 0;
};

TEST_F(JackpotWinsTest, AWinWhoseAnswerIsLostIsPaidOnce) {
  StartApp();
  EXPECT_EQ(model->GetJackpotWinsTotal<IJackpotSingleWin>(), 3500);
  server.CutNext(CollectPath);
  EXPECT_EQ(Collect(), PromiseState::Fulfilled);
  // One call for each of the two wins, and one more to repeat the call whose answer was cut.
  EXPECT_EQ(server.Requests(CollectPath).size(), 3);
  // This is 100 + 1,000 + 2,500. Paying the repeated call again would give more.
  EXPECT_EQ(balance, 3600);
}

TEST_F(JackpotWinsTest, AWinThatWasNotCollectedComesBackWithTheNextStart) {
  StartApp();
  EXPECT_EQ(balance, 100);
  StartApp();
  EXPECT_EQ(model->GetJackpotWinsTotal<IJackpotSingleWin>(), 3500);
  EXPECT_EQ(Collect(), PromiseState::Fulfilled);
  EXPECT_EQ(balance, 3600);
  StartApp();
  // What was collected must not be told again by the next session.
  EXPECT_FALSE(model->HasJackpotWins<IJackpotSingleWin>());
  EXPECT_EQ(balance, 3600);
}

}  // namespace
}  // namespace Veltro
