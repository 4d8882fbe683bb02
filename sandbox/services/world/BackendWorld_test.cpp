/*
 * Sends whole calls through a world and checks answers, stored text and messages. The fixture adds
 * one account and two handlers, and Ask serves them a request with a small sample. The gift
 * handler changes everything a call can touch before it may fail, so a rollback that misses
 * something shows up. Each test gets a fixture, and so a world, of its own.
 */
#include "sandbox/services/world/BackendWorld.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Format.h"

namespace Veltro {
namespace {

using testing::HasSubstr;

struct GiftsCorner {
  // The default isn't empty, so a restored list shows whether reading replaces it or adds to it.
  std::vector<std::string> Taken = {"card"};
  std::map<std::string, std::int32_t> Counts;
};
BOOST_DESCRIBE_STRUCT(GiftsCorner, (), (Taken, Counts))

class BackendWorldTest : public testing::Test {
 protected:
  BackendWorldTest() {
    world.Change([](BackendWorld& world) { world.AddAccount("ann"); });
    world.Answer("/gift", [](BackendCall& call) {
      const std::string name = call.Request.Field("name").value();
      call.Account.Balance.Add(5, "gift");
      call.World.Push("/gifts", Format(R"({"name":"{0}"})", name));
      call.Account.Keep<GiftsCorner>().Taken.push_back(name);
      // Both failures come after the balance, the message and the account's corner have changed,
      // so that there is something to undo.
      if (name == "stolen") BackendCall::Refuse(7, "No");
      if (name == "broken") throw Exception("The gift is broken");
      // This reference is still used after the next call of Member, which works because members
      // stay in place while others are added.
      JsonWriter& gift = call.Member("gift").BeginObject();
      call.Member("count").Value(++call.World.Keep<GiftsCorner>().Counts[name]);
      gift.Key("name").Value(name).EndObject();
    });
    world.Answer("/pay", [](BackendCall& call) {
      call.Once(call.Request.Field("id").value());
      call.Account.Balance.Add(-10, "fee");
    });
  }

  ServerAnswer Ask(const std::string& target) {
    const KeptJson sample = KeptJson::Parse(R"({"gift": 1, "user": "$player", "rest": [2]})");
    ServerRequest request;
    // The token is appended with an ampersand, so a target needs a query of its own already.
    request.Target = target + "&api_token=ann";
    return world.Serve(request, *sample);
  }

  BackendWorld world;
};

TEST_F(BackendWorldTest, AnswersWhatItsCornersWriteAndElseTheSample) {
  const std::string answer = Ask("/gift?name=book").Body;
  EXPECT_THAT(answer, HasSubstr(R"("gift":{"name":"book"})"));
  EXPECT_THAT(answer, HasSubstr(R"("rest":[2])"));
  EXPECT_THAT(answer, HasSubstr(R"("balance":100005,"update_version":2)"));
}

TEST_F(BackendWorldTest, ACallThatFailsLeavesNoTrace) {
  Ask("/gift?name=book");
  const std::string before = world.Text();
  // Taking the message also empties the queue, so the last check sees only what the failed calls
  // left.
  EXPECT_EQ(world.TakeMessages().size(), 1);
  EXPECT_EQ(Ask("/gift?name=stolen").Headers.at(0).second, "7");
  EXPECT_THROW(Ask("/gift?name=broken"), Exception);
  EXPECT_EQ(world.Text(), before);
  EXPECT_EQ(world.Accounts[0].Balance, 100'005);
  // These are "card" and "book"; a third would be a gift from a failed call or a default added
  // twice.
  EXPECT_EQ(world.Accounts[0].Keep<GiftsCorner>().Taken.size(), 2);
  EXPECT_TRUE(world.TakeMessages().empty());
}

TEST_F(BackendWorldTest, APaymentHappensOnce) {
  const std::string first = Ask("/pay?id=1").Body;
  EXPECT_THAT(first, HasSubstr(R"("balance":99990)"));
  EXPECT_THAT(Ask("/pay?id=2").Body, HasSubstr(R"("balance":99980)"));
  // The repeated answer still says 99990 although the balance is 99980 by now.
  EXPECT_EQ(Ask("/pay?id=1").Body, first);
  EXPECT_EQ(world.Accounts[0].Balance, 99'980);
}

TEST_F(BackendWorldTest, KeepsWhatIsStoredOfFeaturesThatItDoesNotKnow) {
  Ask("/gift?name=book");
  // The new name matches no corner in the code, as if the feature had been removed.
  world.Read(Replace(world.Text(), "GiftsCorner", "LostCorner"));
  Ask("/gift?name=pen");
  EXPECT_THAT(world.Text(), HasSubstr(R"("LostCorner":{"Taken":["card","book"],"Counts":{}})"));
  EXPECT_THAT(world.Text(), HasSubstr(R"("GiftsCorner":{"Taken":["card","pen"],"Counts":{}})"));
}

TEST_F(BackendWorldTest, ReadsTheListOfPlayersThatItWasOnce) {
  world.Read(R"([{"player": {"api_token": "t", "platform_account_id": "11", "game_account_id": "21",
                  "name": "Player 1", "balance": 930, "xp": 0, "level": 1, "update_version": 2}, "booked": {}}])");
  EXPECT_EQ(world.Accounts.at(0).Balance, 930);
  for (const char* other : {"null", "[null]", "{"}) EXPECT_THROW(world.Read(other), Exception) << other;
  // The failed reads before this must leave the account as it was.
  EXPECT_EQ(world.Accounts.at(0).ApiToken, "t");
}

}  // namespace
}  // namespace Veltro
