#include "games/kit/server/ServerResponseProcessor.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/player/Player.h"
#include "contracts/session/GameUpdate.h"
#include "games/kit/payloads/GameLifePayloads.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class ServerResponseTest : public testing::Test {
 protected:
  template <class... T>
  void Note() {
    (router.Subscribe<T>([this](const Ref<T>&) { published.push_back(TypeName<T>()); }), ...);
  }

  DataRouterService router;
  std::vector<std::string> published;
};

TEST_F(ServerResponseTest, PublishesTheRecordOfEachCall) {
  Note<IBetPlacedData, IBetSettledData, IProcessedSpinData, IFeatureTotalWinChangedData, IJackpotsWinData,
       IJackpotsUpdate>();
  for (const char* api :
       {"place_bet", "settle_bet", "process_spin", "feature_win", "jackpot_win", "increment_jackpots"}) {
    ServerResponseProcessor::Process({api, R"({"body": {"user": {"balance": 5}, "jackpots": []}})"}, router);
  }
  EXPECT_THAT(published, ElementsAre("IBetPlacedData", "IBetSettledData", "IProcessedSpinData",
                                     "IFeatureTotalWinChangedData", "IJackpotsWinData", "IJackpotsUpdate"));
}

TEST_F(ServerResponseTest, APageCantSignInAnotherPlayer) {
  std::vector<Ref<const Player>> players;
  router.Subscribe<IProcessedSpinData>([&](const auto& data) { players.push_back(data->User); });
  ServerResponseProcessor::Process(
      {"process_spin", R"({"body": {"user": {"balance": 7, "api_token": "another"}}})"}, router);
  ASSERT_EQ(players.size(), 1);
  EXPECT_EQ(players[0]->Balance, 7);
  EXPECT_FALSE(players[0]->ApiToken);
}

TEST_F(ServerResponseTest, DropsWhatCantBeRead) {
  Note<IBetPlacedData>();
  for (const char* data : {"", "torn {", "[]", "{}", R"({"body": null})"}) {
    ServerResponseProcessor::Process({"place_bet", data}, router);
  }
  EXPECT_THAT(published, IsEmpty());
  EXPECT_THROW(ServerResponseProcessor::Process({"PLACE_BET", "{}"}, router), HaldenException);
}

}  // namespace
}  // namespace Veltro
