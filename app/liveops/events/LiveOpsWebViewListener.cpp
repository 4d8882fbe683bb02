/*
 * Turns messages from the events page into actions. Purchases and catalog reloads go to the
 * payments service, and their results return to the page as calls of its JavaScript functions, one
 * name for success and one for failure. Loaded assets and collected rewards are raised as events,
 * and a close request closes the web view, none of them with an answer to the page.
 */
#include "app/liveops/events/LiveOpsWebViewListener.h"

#include <algorithm>

#include "app/liveops/events/JsonExtensions.h"
#include "app/liveops/events/LiveOpsException.h"
#include "bridges/webview/WebViewMessage.h"
#include "core/log/Log.h"

namespace Veltro {
namespace {

constexpr const char* PaymentSuccessMethod = "paymentSuccess";
constexpr const char* PaymentFailedMethod = "paymentFailed";
constexpr const char* CatalogSuccess = "catalogSuccess";
constexpr const char* CatalogFailed = "catalogFailed";

struct AskedProduct {
  std::string CatalogId;
  std::string ProductId;
  std::string StoreProductId;
};

// Gives a product only if the three ids are present and not empty. With
// {"catalog_id":"event","product_id":""} it logs the missing store_product_id; if the key were
// there, the empty product_id would still give nothing, but without a warning.
std::optional<AskedProduct> ReadProduct(const LogSource& source, const TextMap& payload) {
  const Text text = payload.Get("product");
  if (!text) {
    Log::Warn(source, "payloadMap does not contains key:{0}", "product");
    return {};
  }
  try {
    const KeptJson json = KeptJson::Parse(*text, KeptJson::AnswerDepth);
    const bool hasProduct = json->Has("product_id");
    const bool hasStoreProduct = json->Has("store_product_id");
    const bool hasCatalog = json->Has("catalog_id");
    if (!hasProduct || !hasStoreProduct || !hasCatalog) {
      Log::Warn(
          source,
          "Wrong json format: json:{0} HasProductIdKey:{1} HasStoreProductIdKey:{2} HasCatalogIdKey:{3}",
          text, hasProduct, hasStoreProduct, hasCatalog);
      return {};
    }
    AskedProduct product{json->TextOf("catalog_id"), json->TextOf("product_id"),
                         json->TextOf("store_product_id")};
    const bool isWhole =
        !product.CatalogId.empty() && !product.ProductId.empty() && !product.StoreProductId.empty();
    return isWhole ? std::optional(std::move(product)) : std::nullopt;
  } catch (const JsonException& exception) {
    Log::Warn(source, "Failed to parse product from LiveOps with exception:{0}", exception.what());
    return {};
  }
}

// A reward that cannot be read becomes null, so the exception does not end the reading of the
// list.
Ref<IReward> ReadReward(const JsonValue& json) {
  try {
    return Reward::Create(json);
  } catch (const std::exception&) {
    return nullptr;
  }
}

std::string Refusal(const char* message) {
  return LiveOpsException(LiveOpsErrorCode::Unknown, message).ToJson();
}

}  // namespace

void LiveOpsWebViewListener::OnMessage(const std::string& path, const TextMap& payload) {
  Log::Debug(this, "LiveOps message received path:{0} payload:{1}", path, payload);
  // A path that matches none of these is logged above and otherwise ignored.
  if (path == "event_assets_loaded") return OnAssetsLoadedEvent.Raise();
  if (path == "reward_collected") return TakeRewards(payload);
  if (path == "purchase") return Purchase(payload);
  if (path == "close") return webViews_->Close();
  if (path == "catalogs") return ReloadCatalog(payload);
}

void LiveOpsWebViewListener::TakeRewards(const TextMap& payload) {
  KeptJson json;
  try {
    json = KeptJson::Parse(payload.Get("collected_rewards").value_or(""), KeptJson::AnswerDepth);
  } catch (const JsonException&) {
    return;
  }
  const auto rewards = json->Find("rewards");
  // Without an array of rewards nothing is raised, not even an empty collection.
  if (!rewards || !rewards->IsArray()) return;
  const auto collected = MakeRef<LiveOpsCollectedRewards>();
  if (json->Has("eventID")) collected->EventId = ParseValueToIntByKey(*json, "eventID");
  EachItemBy(*json, "rewards", collected->Rewards, &ReadReward);
  OnCollectedRewards.Raise(collected);
}

void LiveOpsWebViewListener::Purchase(const TextMap& payload) {
  const auto product = ReadProduct(this, payload);
  // The page still gets its failure call, in the same JSON form as a failed payment.
  if (!product) return Call(PaymentFailedMethod, Refusal("Failed to parse purchase payload"));
  const auto answer = payments_->Purchase(product->CatalogId, product->ProductId, product->StoreProductId);
  // Tells the app of the purchase apart from the answer to the page, so it is raised even if the
  // page lacks the success function.
  answer->Then(this, [this](const std::string&) { OnPurchaseEvent.Raise(); });
  AnswerLater(answer, PaymentSuccessMethod, PaymentFailedMethod);
}

void LiveOpsWebViewListener::ReloadCatalog(const TextMap& payload) {
  const Text text = payload.Get("tags");
  if (!text) return Call(CatalogFailed, Refusal("Failed to parse catalog payload"));
  const auto tags = Split(*text, ',');
  // The tags are passed on in reverse: "a,b,c" becomes c, b, a.
  AnswerLater(payments_->ReloadCatalog(MakeList(std::vector<std::string>(tags.rbegin(), tags.rend()))),
              CatalogSuccess, CatalogFailed);
}

void LiveOpsWebViewListener::AnswerLater(const Ref<Promise<std::string>>& answer, const std::string& success,
                                         const std::string& failure) {
  answer->Then(this, [this, success](const std::string& json) { Call(success, json); });
  answer->Fail(this, [this, failure](const Failure& why) {
    // A LiveOpsException keeps its own content; another failure is wrapped in one, so the page
    // gets the same JSON form.
    const auto known = dynamic_pointer_cast<const LiveOpsException>(why);
    Call(failure, known ? known->ToJson() : LiveOpsException(why).ToJson());
  });
}

void LiveOpsWebViewListener::Call(const std::string& function, const std::string& argument) {
  // The function runs only after the page is found to have it. Name and argument are captured by
  // copy, as the check may finish after this call has returned.
  webViews_->VerifyJavascriptFunctions({function})
      ->Then(this, [=, this] { webViews_->ExecuteJsMethod(function, {argument}); })
      ->Fail(this, [=, this](const Failure&) {
        Log::Warn(this, "Javascript API call not verified: {0}", function);
      });
}

}  // namespace Veltro
