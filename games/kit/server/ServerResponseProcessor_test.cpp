/*
 * Sends raw page answers through the processor into a router and checks what its subscribers get.
 * Note writes down the type name of each published record, which shows both the kind and the
 * order. The player test also feeds the published user into a UserManager, so that it sees what
 * becomes of the account in the end.
 */
#include "games/kit/server/ServerResponseProcessor.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/UserManager.h"
#include "contracts/jackpots/JackpotStatus.h"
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

  void Process(IServerResponsePayload response, IPlayer& player = {}) {
    ServerResponseProcessor::Process(response, player, router);
  }

  DataRouterService router;
  std::vector<std::string> published;
};

TEST_F(ServerResponseTest, PublishesTheRecordOfEachCall) {
  Note<IBetPlacedData, IBetSettledData, IProcessedSpinData, IFeatureTotalWinChangedData, IJackpotsWinData,
       IJackpotsUpdate>();
  for (const char* api :
       {"place_bet", "settle_bet", "process_spin", "feature_win", "jackpot_win", "increment_jackpots"}) {
    // All the calls get the same body, so only the call's name decides which record comes out.
    Process({api, R"({"body": {"user": {"balance": 5}, "jackpots": []}})"});
  }
  EXPECT_THAT(published, ElementsAre("IBetPlacedData", "IBetSettledData", "IProcessedSpinData",
                                     "IFeatureTotalWinChangedData", "IJackpotsWinData", "IJackpotsUpdate"));
}

TEST_F(ServerResponseTest, OfThePlayerAPageTellsOnlyWhatTheRoundHasChanged) {
  UserManager user;
  const Ref<IPlayer> player = user.GameAccount();
  // For an outdated page spin->User is null, and Update gets that null.
  router.Subscribe<IProcessedSpinData>([&](const auto& spin) { user.Update(spin->User); });
  const auto hear = [&](const std::string& record) {
    user.Update(ToObject<Player>(*KeptJson::Parse(record)));
    return player->Balance;
  };
  const auto hearFromPage = [&](const std::string& record) {
    Process({"process_spin", R"({"body": {"user": )" + record + "}}"}, *player);
    return player->Balance;
  };
  hear(R"({"balance": 100, "update_version": 7, "name": "Ann", "game_account_id": "ann",
           "api_token": "anns"})");
  // Version 6 is behind the 7 heard before, so the 90 is dropped and 100 stays.
  EXPECT_EQ(hearFromPage(R"({"balance": 90, "update_version": 6})"), 100);
  // This version passes the comparison with 7, yet only the balance and the experience may come
  // through. The backend's version 8 below must still be taken after it.
  EXPECT_EQ(hearFromPage(R"({"balance": 350, "xp": 5, "level": 2, "update_version": 2000000000,
                             "game_account_id": "bob", "api_token": "bobs", "name": "Bob"})"),
            350);
  EXPECT_EQ(player->Experience->Level, 2);
  EXPECT_EQ(player->GameAccountId, "ann");
  EXPECT_EQ(player->ApiToken, "anns");
  EXPECT_EQ(player->Name, "Ann");
  EXPECT_EQ(hear(R"({"balance": 850, "update_version": 8})"), 850);
}

TEST_F(ServerResponseTest, DropsWhatCantBeRead) {
  Note<IBetPlacedData>();
  // No text, torn text, an array, an object without a body and a null body: none may publish or
  // throw.
  for (const char* data : {"", "torn {", "[]", "{}", R"({"body": null})"}) {
    Process({"place_bet", data});
  }
  EXPECT_THAT(published, IsEmpty());
  // Calls are matched with their case, so this one is unknown and throws, although "{}" alone
  // would only be logged.
  EXPECT_THROW(Process({"PLACE_BET", "{}"}), HaldenException);
}

}  // namespace
}  // namespace Veltro
