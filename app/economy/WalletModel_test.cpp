/*
 * Checks the wallet against a test economy with a shop, a user and a router of its own. Records
 * are published through the router as the server's would be, and the tests read what the two
 * balances show afterwards. Purchases are settled by hand through the shop's list of promises,
 * which lets a test look at the wallet between two answers. Two further kinds of wallet, one with
 * an editor's flags and a fake one, are started beside the fixture's own.
 */
#include <gtest/gtest.h>

#include "app/economy/FakeWalletModel.h"
#include "app/economy/TestEconomy.h"
#include "app/payments/store/AppStoreFake.h"
#include "lumen/scene/Object.h"
#include "lumen/scene/World.h"

namespace Veltro {
namespace {

using Bought = TestShop::Bought;

class WalletModelTest : public testing::Test {
 protected:
  // An empty version is allowed and stands for a record that doesn't tell its age.
  void Publish(std::optional<std::int32_t> version, std::int64_t balance) const {
    const auto player = MakeRef<Player>();
    player->UpdateVersion = version;
    player->Balance = balance;
    models->Router->Publish<IPlayer>(player);
  }

  // One that takes no model's place.
  template <class Wallet>
  void Start(Wallet& another) const {
    // The base class has to be named, since the wallet's own Initialize without arguments hides
    // this one. It comes first, because it hands over the models and the context.
    another.Model::Initialize(*models, models->Context);
    another.Initialize();
  }

  const Lumen::Handle<TestEconomy> models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  // Taken from the models, so it has to be declared after them.
  const Lumen::Handle<IWalletModel> wallet = models->Get<IWalletModel>();
};

TEST_F(WalletModelTest, OnlyANewerRecordChangesTheBalance) {
  const struct {
    std::optional<std::int32_t> Version;
    // After version 7 the 5 is refused. The record without a version passes but leaves the gate at
    // 7, so another 7 is refused and 8 is the next to count.
    std::int64_t Balance, Expected;
  } records[] = {{0, 10, 10}, {0, 20, 10}, {7, 30, 30}, {5, 40, 30}, {{}, 50, 50}, {7, 60, 50}, {8, 70, 70}};
  for (const auto& [version, balance, expected] : records) {
    Publish(version, balance);
    EXPECT_EQ(wallet->ServerBalance().Value(), expected);
  }
  // Records alone don't move the display.
  EXPECT_EQ(wallet->DisplayBalance().Value(), 0);

  // After this version 1 counts again, though 8 was the last one seen. The display is set to 1000
  // and loses 100, and the record with 1150 changes nothing but the server's balance.
  models->User->UserChanged.Raise(nullptr);
  Publish(1, 1000);
  wallet->SynchronizeDisplayBalance();
  wallet->DecrementDisplayBalance(100);
  Publish(2, 1150);
  EXPECT_EQ(wallet->DisplayBalance().Value(), 900);
  EXPECT_EQ(wallet->ServerBalance().Value(), 1150);
}

TEST_F(WalletModelTest, NewCoinsDontTellHowARoundEnds) {
  Publish(1, 1'500);
  // No wager has been made, so the whole 1500 is shown and the 500 isn't added on top of it.
  wallet->ShowNewCoins(500);
  EXPECT_EQ(wallet->DisplayBalance().Value(), 1'500);
  // The wager begins a round at 1400. From here 500 is added once and then 0, which makes 1900,
  // while the 9900 stays hidden until the display is synchronised.
  wallet->DecrementDisplayBalance(100);
  Publish(2, 9'900);  // with the coins, and what the reels will win
  wallet->ShowNewCoins(500);
  wallet->ShowNewCoins();  // nobody knows how many
  EXPECT_EQ(wallet->DisplayBalance().Value(), 1'900);
  wallet->SynchronizeDisplayBalance();
  EXPECT_EQ(wallet->DisplayBalance().Value(), 9'900);
}

TEST_F(WalletModelTest, PurchasingLastsUntilEveryAnswerHasCome) {
  const auto shop = models->Shop;
  EXPECT_FALSE(wallet->IsPurchasing());
  // Runs while the shop is being asked, before the wallet has a promise to follow. The purchase
  // has to count by then.
  shop->WhenAsked = [&] { EXPECT_TRUE(wallet->IsPurchasing()); };
  wallet->Purchase(shop->Coins);
  wallet->Purchase(shop->Coins, nullptr, nullptr, {});
  wallet->Purchase(shop->Coins);

  std::string why;
  // The handler throws after it has noted the reason. The last check for purchases would fail if
  // that left the first one counted.
  shop->Purchases[0]->Fail([&](const Failure& failure) {
    why = failure->what();
    throw Exception("A screen has closed");
  });
  shop->Purchases[0]->ReportFail(MakeFailure<Exception>("No money"));
  EXPECT_EQ(why, "No money");
  shop->Purchases[1]->Abort();
  // Two of the three are settled by now, one by failure and one by being aborted.
  models->ResetModels();
  EXPECT_TRUE(wallet->IsPurchasing());  // the last one is still to be paid
  // Within the buyer's own handler the purchase is already over, so a screen may start the next
  // one from there.
  shop->Purchases[2]->Then([&](const Bought&) { EXPECT_FALSE(wallet->IsPurchasing()); });
  shop->Purchases[2]->Dispatch(nullptr);
  EXPECT_FALSE(wallet->IsPurchasing());

  // Here no promise ever comes back, so nothing could end the purchase later. The exception has to
  // reach the caller and leave no trace in the wallet.
  shop->WhenAsked = [] { throw Exception("The store has crashed"); };
  EXPECT_THROW(wallet->Purchase(shop->Coins), Exception);
  EXPECT_FALSE(wallet->IsPurchasing());
}

TEST_F(WalletModelTest, ProductsThatCantBeBoughtNowAreStillFound) {
  const auto shop = models->Shop;
  Ref<IStoreProduct> found;
  // Without a catalogue's id the product is found wherever it is. With the wrong one the result is
  // cleared, so nothing is left over from the search before.
  EXPECT_TRUE(wallet->TryGetProduct("store.coins", {}, found));
  EXPECT_EQ(found, shop->Coins);
  EXPECT_FALSE(wallet->TryGetProduct("store.coins", "vip", found));
  EXPECT_FALSE(found);
  // The answer is false but the product is still handed out, which lets a caller tell one that
  // can't be bought now from one that doesn't exist.
  shop->Coins->Available = false;
  EXPECT_FALSE(wallet->TryGetProduct("store.coins", "general", found));
  EXPECT_EQ(found, shop->Coins);

  // The product is there but has no upsale yet, which gives the same result as the unknown product
  // at the end.
  EXPECT_FALSE(wallet->TryGetUpsaleProduct("coins", found));
  EXPECT_FALSE(found);
  const auto upsale = MakeRef<TestShop::Offer>();
  shop->Coins->Upsale = upsale;
  EXPECT_TRUE(wallet->TryGetUpsaleProduct("coins", found));
  upsale->Available = false;
  EXPECT_FALSE(wallet->TryGetUpsaleProduct("coins", found));
  EXPECT_EQ(found, upsale);
  EXPECT_FALSE(wallet->TryGetUpsaleProduct("gems", found));
  EXPECT_FALSE(found);

  // A single catalogue reaches the shop as a list of one.
  wallet->ReloadCatalog(CatalogType::Vip);
  EXPECT_EQ(shop->Reloaded, std::vector{CatalogType::Vip});
}

TEST_F(WalletModelTest, MultipliersAreFoundById) {
  // Before a list has come the answer is null and not an exception.
  EXPECT_FALSE(wallet->GetUpsaleWheelMultiplierById("3"));
  const auto triple = MakeRef<UpsaleWheelMultiplier>();
  triple->Id = 3;
  models->Router->Publish<Sequence<IUpsaleWheelMultiplier>>(
      MakeList<Ref<IUpsaleWheelMultiplier>>({MakeRef<IUpsaleWheelMultiplier>(), triple}));
  // A null list leaves the multipliers as they were, so the triple one is still found below.
  models->Router->Publish<Sequence<IUpsaleWheelMultiplier>>(nullptr);
  EXPECT_EQ(wallet->GetUpsaleWheelMultiplierById("3"), triple);
  EXPECT_FALSE(wallet->GetUpsaleWheelMultiplierById("4"));
  // Ids are compared as numbers, so a text that isn't one throws instead of finding nothing.
  EXPECT_THROW(wallet->GetUpsaleWheelMultiplierById("three"), FormatException);
}

// An editor has a script in place of the platform's store.
TEST_F(WalletModelTest, InAnEditorTheStoreSellsWhatTheCataloguesHold) {
  struct Editor final : IEnvironmentFlags {
    bool LUMEN_EDITOR() const override { return true; }
    bool LUMEN_ANDROID() const override { return false; }
  };
  // Optional, so that this wallet can be destroyed halfway through the test.
  std::optional<WalletModel> inEditor(MakeRef<Editor>());
  Start(*inEditor);
  // The wallet and the store share nothing here but the router, so the store has to exist before
  // the shop's update is raised.
  AppStoreFake store(models->Router);
  models->Shop->ShopUpdated.Raise();
  Ref<IAppStoreProduct> product;
  store.RequestProducts({})->Then(
      [&](const List<Ref<IAppStoreProduct>>& products) { product = products->at(0); });
  EXPECT_EQ(product->ProductId, "store.coins");
  EXPECT_EQ(product->LocalizedDescription, "Description for product: store.coins");
  EXPECT_EQ(product->LocalizedPriceString, "£808");

  // Raising the update afterwards also shows that its subscription ended with it, since otherwise
  // a destroyed wallet would be called.
  inEditor.reset();
  models->Shop->ShopUpdated.Raise();  // a player's wallet says nothing
  EXPECT_EQ(store.RequestProducts({})->State(), PromiseState::Failed);
}

TEST_F(WalletModelTest, AFakePurchaseTakesTenSecondsAndNoCoins) {
  FakeWalletModel fake;
  Start(fake);
  const auto coins = models->Shop->Coins;
  // Each of these fails at once, without waiting, and so leaves no purchase under way.
  EXPECT_EQ(fake.Purchase(coins)->State(), PromiseState::Failed) << "there are no multipliers yet";
  EXPECT_EQ(fake.Purchase(coins, nullptr, nullptr, {})->State(), PromiseState::Failed);
  EXPECT_EQ(fake.Resume()->State(), PromiseState::Failed);
  EXPECT_FALSE(fake.IsPurchasing());

  const auto triple = MakeRef<UpsaleWheelMultiplier>();
  triple->Id = 3;
  models->Router->Publish<Sequence<IUpsaleWheelMultiplier>>(MakeList<Ref<IUpsaleWheelMultiplier>>({triple}));
  const auto price = MakeRef<DataContracts::Price>();
  price->Amount = 499;
  price->Currency = "EUR";
  coins->Price = price;
  coins->GameAmount = 1'000;
  Publish(1, 50);
  Ref<IPaymentTransaction> bought;
  // Bought at second 0, and the other at second 1. After 1 and 8 steps it is second 9 and neither
  // is done. The tenth step ends the first and the eleventh ends the second.
  fake.Purchase(coins)->Then([&](const Ref<IPaymentTransaction>& transaction) { bought = transaction; });
  Lumen::World::Step(1);
  const auto second = fake.Purchase(coins);
  for (int i = 0; i < 8; ++i) Lumen::World::Step(1);
  EXPECT_FALSE(bought);
  Lumen::World::Step(1);
  ASSERT_TRUE(bought);
  EXPECT_TRUE(fake.IsPurchasing()) << "the second one still takes a second";
  Lumen::World::Step(1);
  EXPECT_EQ(second->State(), PromiseState::Fulfilled);
  EXPECT_FALSE(fake.IsPurchasing());

  EXPECT_EQ(bought->TransactionId, "faketransaction1");
  EXPECT_EQ(bought->MultiplierId, "3");
  EXPECT_EQ(bought->Amount, 1'000);
  // The price's amount is taken over unchanged, 499 for 499, so it is in cents already.
  EXPECT_EQ(bought->AmountInCents, 499);
  EXPECT_EQ(bought->Currency, "EUR");
  // The 1000 coins are told in the transaction but not booked, and the real shop was never asked.
  EXPECT_EQ(fake.ServerBalance().Value(), 50);
  EXPECT_TRUE(models->Shop->Purchases.empty());
}

}  // namespace
}  // namespace Veltro
