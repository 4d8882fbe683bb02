/*
 * Runs the store made by the factory against a sandboxed Android host, once for each of two
 * platforms, from the product request through a cancelled and a paid purchase to the finished
 * order. A second test leaves the host out to get the fake client, and the last one checks
 * AppStoreFake by publishing its answers through a router.
 */
#include "app/payments/store/AppStoreFactory.h"

#include <gmock/gmock.h>

#include "app/payments/store/AppStoreFake.h"
#include "backend/routing/DataRouterService.h"
#include "base/Clock.h"
#include "core/log/LogTargets.h"
#include "lumen/device/App.h"
#include "lumen/device/Files.h"
#include "lumen/device/Java.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/Store.h"
#include "sandbox/services/StoreReceipt.h"

namespace Veltro {
namespace {

using testing::Contains;
using testing::HasSubstr;

// Credits what the store has signed.
class Backend final : public IReceiptVerifier, public Tracked {
 public:
  Ref<Promise<Ref<IPaymentCreatedData>>> VerifyTransaction(const Ref<IAppStoreProduct>& product,
                                                           const Ref<IAppStoreTransaction>& transaction,
                                                           const Ref<IProductMetadata>&) override {
    // The receipt must be readable with its signature and name the same order and product as the
    // transaction, so a bridge that mixes up these fields fails here.
    const auto receipt =
        StoreReceipt::Read(transaction->Receipt.value(), transaction->ReceiptSignature.value_or(""));
    EXPECT_EQ(receipt->TransactionId, transaction->TransactionId);
    EXPECT_EQ(receipt->StoreProductId, product->ProductId);
    const auto outcome = MakeRef<Promise<Ref<IPaymentCreatedData>>>();
    outcome->Dispatch(MakeRef<IPaymentCreatedData>());
    return outcome;
  }
  Ref<Promise<Ref<IPaymentsConsumedData>>> VerifyResumedTransaction(const Ref<IAppStoreProduct>&,
                                                                    const Ref<IAppStoreTransaction>&,
                                                                    const Ref<IProductMetadata>&) override {
    // These tests resume nothing through this verifier, so the promise is left open.
    return MakeRef<Promise<Ref<IPaymentsConsumedData>>>();
  }
};

class AppStoreFactoryTest : public testing::TestWithParam<Platform> {
 protected:
  AppStoreFactoryTest() {
    Logger::Instance().AddLogTarget(MakeRef<ConsoleLogTarget>());
    const auto backend = Lumen::App::Paths().Packaged.parent_path() / "backend";
    create_directories(backend);
    // The price of 1.99 USD comes back as the localized text $1.99 in the sales test.
    Lumen::Files::Write(
        backend / "payments_catalogs.json",
        R"([{"name": "Bag", "store_product_id": "bag", "price": {"amount": 1.99, "currency": "USD"}}])");
  }

  void Pass() {
    // Ten steps of 0.02 give the world 0.2 seconds for pending work, while the test clock is
    // advanced by nothing.
    for (int frame = 0; frame < 10; ++frame) {
      clock.Advance(TimeSpan());
      Lumen::World::Step(0.02);
    }
  }

  const Lumen::TestFolders folders;
  TestClock clock;
  const Lumen::TestLog log;
  Backend verifier;
};

TEST_P(AppStoreFactoryTest, SellsThroughThePluginOfThePlatform) {
  // Has to come before Create, which makes the bridge at once.
  Lumen::Java::SetHost(MakeRef<AndroidHost>(folders.Root() / "system.log"));
  const auto store = AppStoreFactory().Create(GetParam(), &verifier, nullptr);
  EXPECT_THAT(log, Contains(HasSubstr("[Debug] Initialising")));
  Pass();
  std::string told;
  store->RequestProducts({"bag"})->Then([&](const List<Ref<IAppStoreProduct>>& products) {
    told = products->at(0)->LocalizedPriceString.value();
  });
  Pass();
  EXPECT_EQ(told, "$1.99");

  // Cancelling comes first, so the second round also proves that a cancelled purchase leaves the
  // store ready for the next one.
  for (const std::string button : {"Cancel", "Buy"}) {
    Store::PressNext(button);
    store->BuyProduct("bag", {})
        ->Then([&](const Ref<IPaymentCreatedData>&) { told = "credited"; })
        ->Fail([&](const Failure& why) { told = why->what(); });
    Pass();
    EXPECT_EQ(told, button == "Buy" ? "credited" : "The player has cancelled");
  }
  // Two attempts leave one order, since the cancelled one makes none. The assertion stops the test
  // before an empty list could be indexed.
  ASSERT_EQ(Store::Orders().size(), 1);
  EXPECT_TRUE(Store::Orders()[0].Finished);
}

INSTANTIATE_TEST_SUITE_P(Android, AppStoreFactoryTest, testing::Values(Platform::Android, Platform::Amazon));

TEST_F(AppStoreFactoryTest, WithoutAPluginTheStoreStaysClosed) {
  // No Java host is set here, so making the bridge throws and Create falls back to the fake
  // client. The request then stays pending rather than failing.
  const auto store = AppStoreFactory().Create(Platform::Android, &verifier, nullptr);
  EXPECT_THAT(log, Contains(HasSubstr("The store's plug-in can't be made")));
  const auto request = store->RequestProducts({"bag"});
  Pass();
  EXPECT_EQ(request->State(), PromiseState::Pending);
}

TEST(AppStoreFakeTest, AnswersWithWhatIsPublishedForIt) {
  const auto router = MakeRef<DataRouterService>();
  AppStoreFake store(router);
  const auto publish = [&](const char* channel) {
    using Products = List<Ref<IAppStoreProduct>>;
    router->Publish<ScriptedAsyncPayload<>>(
        MakeRef<ScriptedAsyncPayload<Products>>(Products(EmptyList()), channel));
  };
  // Adverts is published first: if the fake took it too, the second request below would be
  // fulfilled instead of failing for want of an answer.
  publish("Adverts");
  publish("Payments");
  EXPECT_EQ(store.RequestProducts({})->State(), PromiseState::Fulfilled);
  EXPECT_EQ(store.RequestProducts({})->State(), PromiseState::Failed);

  int changes = 0;
  store.DeferredPurchasesChanged.Add([&](bool isPending) {
    EXPECT_TRUE(isPending && store.HasPendingPurchases());
    ++changes;
  });
  // Both calls find no answer and fail, which counts as pending. The first turns false into true
  // and raises the event, the second changes nothing, so changes stays at 1.
  store.Resume();
  store.Resume();
  EXPECT_EQ(changes, 1);
}

}  // namespace
}  // namespace Veltro
