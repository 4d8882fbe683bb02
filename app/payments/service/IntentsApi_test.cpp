/*
 * Calls the API against a local HTTP server and checks both ends: what the caller is told and what
 * went over the wire. The fixture serves one changeable answer for the purchase intent paths,
 * Outcome waits for a call and turns its result into text, and Sent gives the last request as
 * text. A test therefore makes its call through Outcome first and looks at Sent afterwards.
 */
#include "app/payments/service/IntentsApi.h"

#include <gtest/gtest.h>

#include "backend/transport/RestConnectionFactory.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

class IntentsApiTest : public testing::Test {
 protected:
  IntentsApiTest() {
    api.Host = server.Url("/");
    server.Serve("/api/purchase_intent*", [this](const ServerRequest&) { return ServerAnswer{200, answer}; });
  }

  template <class... T>
  std::string Outcome(const Ref<Promise<T...>>& call) const {
    std::string outcome;
    call->Then([&](Passed<T>... response) {
          if constexpr (sizeof...(T) == 1) outcome = (response->IntentId.value_or("no id"), ...);
          // StepUntil takes an empty outcome for a call that is still open, so a promise without a
          // value, as of RemovePurchaseIntent, has to leave some text.
          if (outcome.empty()) outcome = "done";
        })
        ->Fail([&](const Failure& failure) { outcome = failure->what(); });
    Lumen::StepUntil([&] { return !outcome.empty(); });
    return outcome;
  }
  // Needs at least one earlier request, since back() has no value on an empty list.
  std::string Sent() const {
    const ServerRequest last = server.Requests("/api/purchase_intent*").back();
    return last.Method + " " + last.Target + " " + last.Body;
  }

  std::string answer = R"({"intent_id":"i1"})";
  Server server;
  IntentsApi api{MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance()))};
};

TEST_F(IntentsApiTest, TellsWhatIsBoughtAndTakesItBack) {
  const auto intent = MakeRef<IntentMetadata>();
  intent->StoreProductId = "com.veltro.coins_small";
  intent->ProductId = "coins_small";
  EXPECT_EQ(Outcome(api.RegisterPurchaseIntent(intent, "T")), "i1");
  // An unset catalog_id is sent as null, while an unset offer_id is left out.
  EXPECT_EQ(Sent(),
            "POST /api/purchase_intent?api_token=T "
            R"({"store_product_id":"com.veltro.coins_small","product_id":"coins_small","catalog_id":null})");
  intent->CatalogId = "general";
  intent->OfferId = "spring";
  answer = R"({"intent_id":null})";
  EXPECT_EQ(Outcome(api.RegisterPurchaseIntent(intent, "T")), "no id");
  EXPECT_TRUE(Sent().ends_with(R"("catalog_id":"general","offer_id":"spring"})"));

  const auto upsale = MakeRef<UpsaleIntentMetadata>();
  upsale->StoreProductId = "wheel";
  // More than 32 bits can hold (4294967295 at most), so a narrower field on the way would show.
  upsale->UpsaleSetPackId = 5'000'000'000;
  Outcome(api.PurchaseIntentUpsalePost(upsale, "T"));
  EXPECT_EQ(Sent(),
            "POST /api/purchase_intent/upsale?api_token=T "
            R"({"store_product_id":"wheel","upsale_set_pack_id":5000000000})");

  answer = "";
  EXPECT_EQ(Outcome(api.RemovePurchaseIntent("T", "i&1", IncompletePurchaseReason::Failed)), "done");
  // The ampersand in the id becomes %26, or the query would be split there.
  EXPECT_EQ(Sent(), "DELETE /api/purchase_intent?api_token=T&intent_id=i%261&reason=FAILED ");
  Outcome(api.RemovePurchaseIntent("T", "i1", {}));
  EXPECT_EQ(Sent(), "DELETE /api/purchase_intent?api_token=T&intent_id=i1 ");
}

TEST_F(IntentsApiTest, SendsNothingWithoutItsArguments) {
  const auto without = [](const std::string& parameter, const std::string& operation) {
    return "Missing required parameter '" + parameter + "' when calling " + operation;
  };
  // Body and token are both missing here and the body is named, so it is checked first. In the
  // same way the token comes before the intent id below.
  EXPECT_EQ(Outcome(api.RegisterPurchaseIntent(nullptr, {})), without("body", "RegisterPurchaseIntent"));
  EXPECT_EQ(Outcome(api.PurchaseIntentUpsalePost(MakeRef<UpsaleIntentMetadata>(), {})),
            without("apiToken", "PurchaseIntentUpsalePost"));
  EXPECT_EQ(Outcome(api.RemovePurchaseIntent({}, {}, {})), without("apiToken", "RemovePurchaseIntent"));
  EXPECT_EQ(Outcome(api.RemovePurchaseIntent("T", {}, {})), without("intentId", "RemovePurchaseIntent"));
  EXPECT_TRUE(server.Requests("/api/purchase_intent*").empty());
}

}  // namespace
}  // namespace Veltro
