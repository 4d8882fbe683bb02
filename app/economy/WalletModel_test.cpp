#include <gmock/gmock.h>

#include "app/economy/TestEconomy.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

using testing::IsEmpty;
using Bought = Ref<IPaymentTransaction>;

struct TestProduct final : IStoreProduct {
  bool Available = true;
  Ref<IStoreProduct> Upsale;

  bool IsProductAvailable() const override { return Available; }
  Ref<IStoreProduct> UpsaleProduct() const override { return Upsale; }
};

// Sells one product. Purchases stay open until the test settles them.
class TestShop final : public ClosedShop, public IStoreReader, public std::enable_shared_from_this<TestShop> {
 public:
  const Ref<TestProduct> Coins = MakeRef<TestProduct>();
  std::vector<Ref<Promise<Bought>>> Purchases;
  std::vector<CatalogType> Reloaded;
  std::function<void()> WhenAsked = [] {};

  Ref<IStoreReader> StoreReader() const override {
    return std::const_pointer_cast<TestShop>(shared_from_this());
  }
  Ref<IStoreProduct> GetProductWithStoreAndCatalogId(const Text& id, const Text& catalog) const override {
    return id == "store.coins" && (!catalog || catalog == "general") ? Coins : nullptr;
  }
  Ref<IStoreProduct> GetProduct(const Text& id) const override { return id == "coins" ? Coins : nullptr; }
  std::vector<Ref<IStoreProduct>> GetProductsFromCatalog(CatalogType) const override { return {Coins}; }

  Ref<Promise<>> ReloadCatalogs(const Text&, const std::vector<CatalogType>& types,
                                const List<std::string>&) override {
    Reloaded = types;
    return Initialize();
  }
  Ref<Promise<Bought>> Purchase(const Ref<IStoreProduct>&) override {
    WhenAsked();
    return Purchases.emplace_back(MakeRef<Promise<Bought>>());
  }
  Ref<Promise<Bought>> Purchase(const Ref<IProduct>&, const Ref<ICatalog>&, const Ref<ICatalog>&,
                                const Text&) override {
    return Purchase(Coins);
  }
};

class WalletModelTest : public testing::Test {
 protected:
  void Publish(std::optional<std::int32_t> version, std::int64_t balance) const {
    const auto player = MakeRef<Player>();
    player->UpdateVersion = version;
    player->Balance = balance;
    models->Router->Publish<IPlayer>(player);
  }
  Ref<TestShop> OpenShop() const {
    const auto shop = MakeRef<TestShop>();
    models->Context->Register<IPaymentsService>(ServiceType::Public, shop);
    return shop;
  }

  const Lumen::Handle<TestEconomy> models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  const Lumen::Handle<IWalletModel> wallet = models->Get<IWalletModel>();
};

TEST_F(WalletModelTest, OnlyANewerRecordChangesTheBalance) {
  const struct {
    std::optional<std::int32_t> Version;
    std::int64_t Balance, Expected;
  } records[] = {{0, 10, 10}, {0, 20, 10}, {7, 30, 30}, {5, 40, 30}, {{}, 50, 50}, {7, 60, 50}, {8, 70, 70}};
  for (const auto& [version, balance, expected] : records) {
    Publish(version, balance);
    EXPECT_EQ(wallet->ServerBalance().Value(), expected);
  }
  EXPECT_EQ(wallet->DisplayBalance().Value(), 0);

  models->User->UserChanged.Raise(nullptr);
  Publish(1, 1000);
  wallet->SynchronizeDisplayBalance();
  wallet->DecrementDisplayBalance(100);
  Publish(2, 1150);
  EXPECT_EQ(wallet->DisplayBalance().Value(), 900);
  EXPECT_EQ(wallet->ServerBalance().Value(), 1150);
}

TEST_F(WalletModelTest, PurchasingLastsUntilEveryAnswerHasCome) {
  const auto shop = OpenShop();
  EXPECT_FALSE(wallet->IsPurchasing());
  shop->WhenAsked = [&] { EXPECT_TRUE(wallet->IsPurchasing()); };
  wallet->Purchase(shop->Coins);
  wallet->Purchase(shop->Coins, nullptr, nullptr, {});
  wallet->Purchase(shop->Coins);

  std::string why;
  shop->Purchases[0]->Fail([&](const Failure& failure) {
    why = failure->what();
    throw Exception("A screen has closed");
  });
  shop->Purchases[0]->ReportFail(MakeFailure<Exception>("No money"));
  EXPECT_EQ(why, "No money");
  shop->Purchases[1]->Abort();
  models->ResetModels();
  EXPECT_TRUE(wallet->IsPurchasing());  // the last one is still to be paid
  shop->Purchases[2]->Then([&](const Bought&) { EXPECT_FALSE(wallet->IsPurchasing()); });
  shop->Purchases[2]->Dispatch(nullptr);
  EXPECT_FALSE(wallet->IsPurchasing());

  shop->WhenAsked = [] { throw Exception("The store has crashed"); };
  EXPECT_THROW(wallet->Purchase(shop->Coins), Exception);
  EXPECT_FALSE(wallet->IsPurchasing());
}

TEST_F(WalletModelTest, ProductsThatCantBeBoughtNowAreStillFound) {
  const auto shop = OpenShop();
  Ref<IStoreProduct> found;
  EXPECT_TRUE(wallet->TryGetProduct("store.coins", {}, found));
  EXPECT_EQ(found, shop->Coins);
  EXPECT_FALSE(wallet->TryGetProduct("store.coins", "vip", found));
  EXPECT_FALSE(found);
  shop->Coins->Available = false;
  EXPECT_FALSE(wallet->TryGetProduct("store.coins", "general", found));
  EXPECT_EQ(found, shop->Coins);

  EXPECT_FALSE(wallet->TryGetUpsaleProduct("coins", found));
  EXPECT_FALSE(found);
  const auto upsale = MakeRef<TestProduct>();
  shop->Coins->Upsale = upsale;
  EXPECT_TRUE(wallet->TryGetUpsaleProduct("coins", found));
  upsale->Available = false;
  EXPECT_FALSE(wallet->TryGetUpsaleProduct("coins", found));
  EXPECT_EQ(found, upsale);
  EXPECT_FALSE(wallet->TryGetUpsaleProduct("gems", found));
  EXPECT_FALSE(found);

  wallet->ReloadCatalog(CatalogType::Vip);
  EXPECT_EQ(shop->Reloaded, std::vector{CatalogType::Vip});
}

TEST_F(WalletModelTest, MultipliersAreFoundById) {
  EXPECT_FALSE(wallet->GetUpsaleWheelMultiplierById("3"));
  const auto triple = MakeRef<UpsaleWheelMultiplier>();
  triple->Id = 3;
  models->Router->Publish<Sequence<IUpsaleWheelMultiplier>>(
      MakeList<Ref<IUpsaleWheelMultiplier>>({MakeRef<IUpsaleWheelMultiplier>(), triple}));
  models->Router->Publish<Sequence<IUpsaleWheelMultiplier>>(nullptr);
  EXPECT_EQ(wallet->GetUpsaleWheelMultiplierById("3"), triple);
  EXPECT_FALSE(wallet->GetUpsaleWheelMultiplierById("4"));
  EXPECT_THROW(wallet->GetUpsaleWheelMultiplierById("three"), FormatException);
}

TEST_F(WalletModelTest, WithoutAShopOnlyPurchasesFail) {
  EXPECT_EQ(wallet->InitializeWallet()->State(), PromiseState::Fulfilled);
  EXPECT_EQ(wallet->LoadCatalog(MakeRef<ICatalogData>(), {})->State(), PromiseState::Fulfilled);
  EXPECT_EQ(wallet->ReloadCatalog(CatalogType::General)->State(), PromiseState::Fulfilled);
  EXPECT_THAT(wallet->GetCatalogProducts(CatalogType::General), IsEmpty());
  EXPECT_FALSE(wallet->IsResumptionRequired());
  Failure why;
  wallet->Purchase(MakeRef<TestProduct>())->Fail([&](const Failure& failure) { why = failure; });
  EXPECT_TRUE(dynamic_pointer_cast<const InvalidOperationException>(why));
  EXPECT_FALSE(wallet->IsPurchasing());
}

}  // namespace
}  // namespace Veltro
