/*
 * Pays players for watched videos when the advertising network reports them. FindViewer checks the
 * signature and finds the player by the id in the request, in place of a token; PayForVideo then
 * adds the coins and tells the app.
 */
#include "base/Format.h"
#include "sandbox/services/Signature.h"
#include "sandbox/services/world/Payments.h"

namespace Veltro {
namespace {

constexpr const char* AdvertWatched = "/adverts/watched";
constexpr int StrangerRefused = 2011;
constexpr const char* AdvertCoins = "advert_coins";

struct AdvertsCorner {
  std::int64_t Paid = 0;  // videos
};
BOOST_DESCRIBE_STRUCT(AdvertsCorner, (), (Paid))

// The call comes from the advertising network, which alone can sign it.
BackendWorld::Account& FindViewer(BackendWorld& world, const ServerRequest& request) {
  // The signature covers player and showing together, as "11/first", so it fits neither another
  // player nor another video.
  const std::string user = request.Field("user").value_or("");
  const std::string showing = Format("{0}/{1}", user, request.Field("id").value_or(""));
  if (!IsSigned(showing, request.Field("signature").value_or(""))) {
    BackendCall::Refuse(StrangerRefused, "Only the advertising network can tell that");
  }
  BackendWorld::Account* viewer = world.FindAccount(&BackendWorld::Account::PlatformAccountId, user);
  if (!viewer) BackendCall::Refuse(BackendWorld::PlayerUnknown, "There is no player with this id");
  return *viewer;
}

void PayForVideo(BackendCall& call) {
  call.SaveAtOnce();
  // This comes before the payment: for an id that was answered already it throws, and the earlier
  // answer is given again.
  call.Once(call.Request.Field("id").value_or(""));
  PaymentsBook::Payment payment;
  payment.CatalogId = "adverts";
  payment.ProductId = AdvertCoins;
  const std::int64_t coins = CoinsFor(call.World, payment);
  call.Account.Balance.Add(coins, "advert");
  // Counted for each account, so its first video becomes "a1". Another account has an "a1" too.
  const std::int64_t number = ++call.Account.Keep<AdvertsCorner>().Paid;
  call.World.Tell(call.Account, "payment_received", [&](JsonWriter& json) {
    // The mark is replaced at the end of the call, so the event shows the balance with the coins.
    json.Key("user").Value("$player").Key("payments").BeginArray().BeginObject();
    json.Key("transaction_id").Value(Format("a{0}", number));
    json.Key("product_id").Value(AdvertCoins).Key("product_type").Value("displayad");
    json.Key("amount").Value(coins).EndObject().EndArray();
    json.Key("displayad").BeginObject().EndObject();
  });
}

const Row<BackendWorld> adverts(120, [](BackendWorld& world) {
  world.Admit(AdvertWatched, FindViewer);
  world.Answer(AdvertWatched, PayForVideo);
});

}  // namespace
}  // namespace Veltro
