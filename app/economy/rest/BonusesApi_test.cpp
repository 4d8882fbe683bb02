/*
 * Checks the bonuses client from both ends: against a local server for the request it sends and
 * the answer it reads, and without a server for the calls it refuses. The refusals are compared by
 * code and message, which name the missing thing and the method.
 */
#include "app/economy/rest/BonusesApi.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

class BonusesApiTest : public testing::Test {
 protected:
  // The code and message of a call that isn't made.
  template <class Answer>
  static std::string Refusal(const Ref<IBonusesApi::Promise<Answer>>& call) {
    // The callback writes to this local, so it must run before the return. That works because a
    // refused call has already failed when it is returned; for a call still pending the result
    // would be "none".
    std::string refusal = "none";
    call->Fail([&](const Failure& why) {
      const auto exception = dynamic_pointer_cast<const Networking::ApiException>(why);
      refusal = Format("{0} {1}", exception->ErrorCode, exception->what());
    });
    return refusal;
  }

  BonusesApi api{MakeRef<Networking::LumenRequestExecutor>()};
  const Ref<BonusCollectRequestDataParams> body = MakeRef<BonusCollectRequestDataParams>();
};

TEST_F(BonusesApiTest, CollectsChosenPrizesAtTheServicesOwnAddress) {
  Server server;
  constexpr const char* Path = "/Kelvane/Bonuses/1.0.0/bonuses/collect";
  server.Serve(Path, [](const auto&) {
    // The first bonus has no id, and the list read from this answer is expected to hold one entry,
    // so an incomplete bonus is dropped without failing the rest.
    return ServerAnswer{200, R"({"bonuses": [{"type": "surprise"}, {"id": 1, "type": "level_up_bonus"}],
                                 "user": null})"};
  });
  api.Host = server.Url();
  const auto prize = MakeRef<CollectedBonus>();
  prize->BonusType = "turbo_reward_bonus";
  prize->Index = 2;
  // Has no index, and the expected body leaves the field out for it instead of writing 0 or null.
  const auto all = MakeRef<CollectedBonus>();
  all->BonusType = "daily_bonus";
  body->BonusesToCollect = MakeList<Ref<ICollectedBonus>>({prize, all});

  Ref<IBonusesCollectResponse> answer;
  // The ampersand has to arrive as %26, or it would end the token and begin another parameter. The
  // null list of types must leave no trace in the target.
  api.BonusCollect(body, "a&b", nullptr)->Then([&](const auto& collected) { answer = collected; });
  Lumen::StepUntil([&] { return static_cast<bool>(answer); }, 1);
  EXPECT_EQ(answer->Bonuses->size(), 1);
  EXPECT_FALSE(answer->User);
  const auto request = server.Requests(Path).back();
  EXPECT_EQ(request.Target, std::string(Path) + "?api_token=a%26b");
  EXPECT_EQ(
      request.Body,
      R"({"bonuses_to_collect":[{"bonus_type":"turbo_reward_bonus","index":2},{"bonus_type":"daily_bonus"}]})");
}

TEST_F(BonusesApiTest, SaysWhatACallLacks) {
  EXPECT_EQ(Refusal(api.BonusCollect(nullptr, {}, nullptr)), "400 Missing host when calling BonusCollect");
  EXPECT_EQ(Refusal(api.BonusStatus({})), "400 Missing host when calling BonusStatus");
  // With a host set, the checks get as far as the parameters. Each of the calls below still lacks
  // one, so nothing is sent there.
  api.Host = "http://127.0.0.1:9";
  EXPECT_EQ(Refusal(api.BonusCollect(nullptr, {}, nullptr)),
            "400 Missing required parameter 'body' when calling BonusCollect");
  EXPECT_EQ(Refusal(api.BonusCollect(body, {}, nullptr)),
            "400 Missing required parameter 'apiToken' when calling BonusCollect");
  EXPECT_EQ(Refusal(api.BonusStatus({})),
            "400 Missing required parameter 'apiToken' when calling BonusStatus");
}

}  // namespace
}  // namespace Veltro
