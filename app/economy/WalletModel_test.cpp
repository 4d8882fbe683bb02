#include "app/economy/WalletModel.h"

#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/IUserService.h"
#include "contracts/player/Player.h"
#include "framework/mvp/ModelLocator.h"
#include "lumen/scene/Object.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

class WalletModels final : public ModelLocator {
  void CreateModels() override { AddModel<WalletModel>(); }
};

struct WalletOwner final : IUserService {
  Ref<IPlayer> Player() const override { return nullptr; }
  std::string LanguageCode() const override { return ""; }
  void SetLanguageCode(std::string) override {}
  Text ApiToken() const override { return {}; }
  Text PlatformAccountId() const override { return {}; }
};

TEST(WalletModelTest, OnlyANewerRecordChangesTheBalance) {
  const auto router = MakeRef<DataRouterService>();
  const auto user = MakeRef<WalletOwner>();
  const auto context = MakeRef<VeltroContext>();
  context->Register<IDataRouterService>(ServiceType::Public, router);
  context->Register<IUserService>(ServiceType::Public, user);
  const auto models = Lumen::Object::Make("Models")->Add<WalletModels>();
  models->SetVeltroContext(context);
  const auto wallet = models->Get<IWalletModel>();
  const auto publish = [&](std::optional<std::int32_t> version, std::int64_t balance) {
    const auto player = MakeRef<Player>();
    player->UpdateVersion = version;
    player->Balance = balance;
    router->Publish<IPlayer>(player);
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

  user->UserChanged.Raise(nullptr);
  publish(1, 1000);
  wallet->SynchronizeDisplayBalance();
  wallet->DecrementDisplayBalance(100);
  publish(2, 1150);
  EXPECT_EQ(wallet->DisplayBalance().Value(), 900);
  EXPECT_EQ(wallet->ServerBalance().Value(), 1150);
}

}  // namespace
}  // namespace Veltro
