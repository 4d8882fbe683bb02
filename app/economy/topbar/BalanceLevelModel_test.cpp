/*
 * Runs the model against a local HTTP server that serves the lists and a test wallet that supplies
 * the balances. Load puts a list on the server and steps frames until the model has it; BadgeAt
 * sets a balance and reads the resulting id. The test telemetry keeps each report as a line of
 * text, which the tests compare.
 */
#include "app/economy/topbar/BalanceLevelModel.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/app/ApplicationConfigurationModel.h"
#include "framework/app/TestModels.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ServiceHost final : public ApplicationConfigurationModel {
 public:
  Server Backend;
  // Leads the model's requests to the test's own server.
  std::string EbrixHost() const override { return Backend.Url(); }

 private:
  void WhenCreated() override {}  // there is no canvas
};

class BalanceLevelModels final : public ModelLocator {
  void CreateModels() override {
    const auto context = MakeRef<Veltro::VeltroContext>();
    const auto app = MakeRef<ApplicationContext>();
    app->SetApiToken("T");
    context->Register<IApplicationContext>(ServiceType::Public, app);
    context->Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
    context->Register<IUserService>(ServiceType::Public, MakeRef<TestUser>());
    // The context has to be set with its services, because BalanceLevelModel asks it for the user
    // service when it initialises.
    SetVeltroContext(context);
    AddModel<TestTelemetry>();
    AddModel<TestWallet>();
    AddModel<BalanceLevelModel>();
  }
};

class BalanceLevelModelTest : public testing::Test {
 protected:
  BalanceLevelModelTest() {
    host = object->Add<ServiceHost>();
    models = object->Add<BalanceLevelModels>();
    model = models->Get<BalanceLevelModel>();
    balance = &models->Get<TestWallet>()->Display;
    models->GetVeltroContext()->Router()->Publish<IInitData>(MakeRef<InitData>());
  }

  void Load(const std::string& levels) {
    // The list is captured by value, since the handler stays with the server after Load has
    // returned.
    host->Backend.Serve("/api/balance_levels/list", [levels](const ServerRequest&) {
      return ServerAnswer{200, R"({"balance_levels": )" + levels + "}"};
    });
    bool isLoaded = false;
    model->UpdateBalanceLevelList()->Then([&] { isLoaded = true; });
    Lumen::StepUntil([&] { return isLoaded; });
  }
  // The id can be read right after the balance is set, because the model's listener runs within
  // SetValue.
  std::int32_t BadgeAt(std::int64_t amount) {
    balance->SetValue(amount);
    return model->BalanceLevelIconId().Value();
  }

  // Declared first, the folders are destroyed last, after the other members.
  const Lumen::TestFolders folders;
  const Lumen::Handle<Lumen::Object> object = Lumen::Object::Make("Models");
  Lumen::Handle<ServiceHost> host;
  Lumen::Handle<BalanceLevelModels> models;
  Lumen::Handle<BalanceLevelModel> model;
  MutableBindableProperty<std::int64_t>* balance = nullptr;
};

constexpr auto ThreeBands =
    R"([{"id": 1, "name": "A", "up_to": 1000}, {"id": 2, "name": "B", "up_to": 5000}, {"id": 3, "name": "C"}])";

TEST_F(BalanceLevelModelTest, EachBandReachesUpToTheNext) {
  struct Case {
    const char* Levels;
    std::int64_t Balance;
    std::int32_t Badge;
  };
  // The cases cover both sides of a bound, a balance too large for 32 bits, one beyond a closed
  // last band, and an empty list. In the case with an open band in front, 100 passes over it, as
  // no bound precedes it, and lands in band 5.
  const Case cases[] = {
      {ThreeBands, 999, 1},
      {ThreeBands, 1000, 2},
      {ThreeBands, 4999, 2},
      {ThreeBands, 5000, 3},
      {ThreeBands, 5'000'000'000, 3},
      {R"([{"id": 1, "name": "A", "up_to": 1000}, {"id": 2, "name": "B", "up_to": 5000}])", 7000, 2},
      {R"([{"id": 4, "name": "Open"}])", 0, 4},
      {R"([{"id": 4, "name": "Open"}, {"id": 5, "name": "B", "up_to": 5000}])", 100, 5},
      {"[]", 100, -1}};
  for (const Case& band : cases) {
    Load(band.Levels);
    // A list alone moves no badge here, and the last two cases share the balance 100. Going by way
    // of -1 makes every balance a real change that is checked against the list just loaded.
    balance->SetValue(-1);
    EXPECT_EQ(BadgeAt(band.Balance), band.Badge) << band.Balance << " in " << band.Levels;
  }
}

TEST_F(BalanceLevelModelTest, ABadgeThatShowsBeforeTheListFollowsWithIt) {
  balance->SetValue(900);
  // Asking before there is a list makes the model wait for one, so the badge turns to 1 without
  // another change of balance.
  model->InitializeBalanceLevels();
  Load(ThreeBands);
  EXPECT_EQ(model->BalanceLevelIconId().Value(), 1);
}

TEST_F(BalanceLevelModelTest, ReportsWhenTheBalanceCrossesIntoAnotherBand) {
  EXPECT_EQ(BadgeAt(900), -1);
  Load(ThreeBands);
  EXPECT_EQ(model->BalanceLevelIconId().Value(), -1) << "It follows with the next balance";
  model->InitializeBalanceLevels();
  EXPECT_EQ(model->BalanceLevelIconId().Value(), 1);
  const auto& reports = models->Get<TestTelemetry>()->Sent;
  // Going from no level to the first one is not a move between bands, so it is not reported.
  EXPECT_THAT(reports, IsEmpty());
  BadgeAt(1200);
  BadgeAt(1300);
  BadgeAt(900);
  // The step to 1300 stays in band 2 and adds no report, but it is remembered: the fall to 900
  // counts as -400, not as -300 from 1200.
  EXPECT_THAT(reports, ElementsAre("balance level 2 by 300 at 1200", "balance level 1 by -400 at 900"));

  models->GetVeltroContext()->User()->UserChanged.Raise(nullptr);
  // The badge goes from band 1 to band 3, yet no report follows, since the change of user cleared
  // the remembered balance.
  EXPECT_EQ(BadgeAt(7000), 3);
  EXPECT_EQ(reports.size(), 2) << "The next player has never had the other's coins";
}

TEST_F(BalanceLevelModelTest, KeepsItsBandsWhenTheServiceFails) {
  Load(ThreeBands);
  host->Backend.AnswerNext("/api/balance_levels/list", {422, R"({"code": 1002, "message": "Who is that?"})"});
  bool hasFailed = false;
  model->UpdateBalanceLevelList()->Fail([&](const Failure&) { hasFailed = true; });
  Lumen::StepUntil([&] { return hasFailed; });
  // Only the bands from the first load can give 2 here; without them the id would be -1.
  EXPECT_EQ(BadgeAt(1000), 2);
}

}  // namespace
}  // namespace Veltro
