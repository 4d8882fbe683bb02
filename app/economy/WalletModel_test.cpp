#include <gtest/gtest.h>

#include "app/economy/TestEconomy.h"
#include "lumen/scene/Object.h"

namespace Veltro {
namespace {

TEST(WalletModelTest, OnlyANewerRecordChangesTheBalance) {
  const auto models = Lumen::Object::Make("Models")->Add<TestEconomy>();
  const auto wallet = models->Get<IWalletModel>();
  const auto publish = [&](std::optional<std::int32_t> version, std::int64_t balance) {
    const auto player = MakeRef<Player>();
    player->UpdateVersion = version;
    player->Balance = balance;
    models->Router->Publish<IPlayer>(player);
  };

  const struct {
    std::optional<std::int32_t> Version;
    std::int64_t Balance, Expected;
  } records[] = {{0, 10, 10}, {0, 20, 10}, {7, 30, 30}, {5, 40, 30}, {{}, 50, 50}, {7, 60, 50}, {8, 70, 70}};
  for (const auto& [version, balance, expected] : records) {
    publish(version, balance);
    EXPECT_EQ(wallet->ServerBalance().Value(), expected);
  }
  EXPECT_EQ(wallet->DisplayBalance().Value(), 0);

  models->User->UserChanged.Raise(nullptr);
  publish(1, 1000);
  wallet->SynchronizeDisplayBalance();
  wallet->DecrementDisplayBalance(100);
  publish(2, 1150);
  EXPECT_EQ(wallet->DisplayBalance().Value(), 900);
  EXPECT_EQ(wallet->ServerBalance().Value(), 1150);
}

}  // namespace
}  // namespace Veltro
