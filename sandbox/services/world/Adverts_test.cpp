/*
 * Reports videos as the network would and checks both the balance and the events that reach the
 * app.
 */
#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/Signature.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class AdvertsTest : public BackendTest {
 protected:
  AdvertsTest() {
    Ask("/api/install", Install);
    // Other events are left out, so that the tests can compare the whole list.
    backend->Pushed().Add([this](const std::string& channel, const JsonValue& message) {
      if (message.TextOf("event") == "payment_received") pushed.push_back(channel + message.Compact());
    });
  }

  std::string Watch(const std::string& user, const std::string& id, const std::string& signature) {
    return Ask("/adverts/watched", Format("user={0}&id={1}&signature={2}", user, id, EscapeUrl(signature)));
  }
  // Signs as the network does, over "user/id"; the overload above takes any signature.
  std::string Watch(const std::string& user, const std::string& id) {
    return Watch(user, id, SignatureOf(user + "/" + id));
  }

  std::vector<std::string> pushed;
};

TEST_F(AdvertsTest, EachVideoIsPaidOnce) {
  // The second round repeats the same id: the balance stays at 100000 + 1500 and no second event
  // is pushed.
  for (int call = 0; call < 2; ++call) {
    Watch("11", "first");
    EXPECT_EQ(Account(0).Balance, 101'500);
    EXPECT_THAT(pushed,
                ElementsAre(HasSubstr(R"("payments":[{"transaction_id":"a1","product_id":"advert_coins",)"
                                      R"("product_type":"displayad","amount":1500}],"displayad":{})")));
    EXPECT_THAT(pushed, ElementsAre(HasSubstr(R"("balance":101500)")));
  }
  // Another id is another video, so 1500 more are due.
  Watch("11", "second");
  EXPECT_EQ(Account(0).Balance, 103'000);
}

TEST_F(AdvertsTest, OnlyTheNetworkCanTellOfThem) {
  EXPECT_THAT(Watch("11", "first", ""), HasSubstr("Only the advertising network"));
  // A genuine signature, but for player 12.
  EXPECT_THAT(Watch("11", "first", SignatureOf("12/first")), HasSubstr("Only the advertising network"));
  // This one is signed correctly for 99, so it passes the first check and fails at the search for
  // the player.
  EXPECT_THAT(Watch("99", "first"), HasSubstr("There is no player"));
  EXPECT_EQ(Account(0).Balance, 100'000);
  EXPECT_THAT(pushed, IsEmpty());
}

}  // namespace
}  // namespace Veltro
