/*
 * Sends pushes from a server within the test through a real channel and the dispatcher, and checks
 * which of them arrive as records. It also destroys the models from within a push, to show that
 * the channel bears it.
 */
#include "app/clubs/realtime/FayeDispatcherModel.h"

#include <gtest/gtest.h>

#include "app/clubs/realtime/LocalFayeModel.h"
#include "backend/api/TestAnalyticsEvents.h"
#include "contracts/clubs/Club.h"
#include "contracts/pushes/Updates.h"
#include "core/threads/Scheduler.h"
#include "framework/app/TestModels.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/services/PushServer.h"

namespace Veltro {
namespace {

class ClubModels final : public TestModels {
 protected:
  void CreateModels() override {
    // Registered before the models are created, because a channel hands this service to its
    // FayeService when it is initialized.
    Context->Register<IAnalyticsEventService>(ServiceType::Public, MakeRef<TestAnalyticsEvents>());
    TestModels::CreateModels();
    AddModel<ClubsFayeModel>();
    AddModel<LeaguesFayeModel>();
    AddModel<FayeDispatcherModel>();
  }
};

TEST(FayeDispatcherModelTest, BringsTheRecordsOfTheClubsChannel) {
  Scheduler::Instance();
  // The channel connects by the secure address, so the test server's certificate authority has to
  // be trusted first.
  Lumen::Tls::Trust(Server::Authority());
  Server server;
  PushServer pushes(server);
  const auto models = Lumen::Object::Make("Models")->Add<ClubModels>();
  const auto channel = models->Get<IClubsFayeModel>();
  std::vector<std::int32_t> points;
  models->Get<IFayeDispatcherModel>()->Subscribe<IIntraGroupTournamentUpdate>(
      [&](const Ref<IIntraGroupTournamentUpdate>& update) { points.push_back(update->Points); });

  const auto config = MakeRef<Faye>();
  config->SecureUrl = server.SecureUrl("/faye");
  config->Channel = "/club";
  channel->Service()->SetConfig(config);
  // A push sent before the channel has subscribed might find nobody there.
  Lumen::StepUntil([&] { return channel->IsConnected(); });
  pushes.Push("/club", *KeptJson::Parse(R"({"event": "season_unlocked"})"));  // no business of the clubs
  pushes.Push("/club", *KeptJson::Parse(R"({"event": "intra_group_tournament_update", "user_id": 7,
                                            "user_rank": 2, "user_points": 120})"));
  Lumen::StepUntil([&] { return !points.empty(); });
  // Exactly one entry, so the push with the unlisted name has left no record.
  EXPECT_EQ(points, std::vector<std::int32_t>{120});

  // Whoever is told may destroy the models, and with them the channel.
  channel->Service()->MessageReceived.Add([&](const auto&, const auto&) { models->Owner().Destroy(); });
  // The name is in no table, but MessageReceived is raised all the same. The first push destroys
  // the models, and the second may arrive while that happens.
  for (int i = 0; i < 2; ++i) pushes.Push("/club", *KeptJson::Parse(R"({"event": "any"})"));
  Lumen::StepUntil([&] { return !models; });
}

}  // namespace
}  // namespace Veltro
