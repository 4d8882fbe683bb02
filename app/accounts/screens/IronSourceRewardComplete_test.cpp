/*
 * Opens the reward popup with two transactions and checks its amounts, its way out and the call to
 * the wallet. Afterwards it asks the same presenter directly about an amount far too large for an
 * integer.
 */
#include "app/accounts/screens/IronSourceRewardComplete.h"

#include "app/economy/bonuses/TestBonusScreens.h"

namespace Veltro {
namespace {

class RewardedAdvertTest : public BonusScreenTest {};

TEST_F(RewardedAdvertTest, OnlyWholeCoinsAreAwarded) {
  // The labels and the button are named like the fields of the properties. LoyaltyPoints has no
  // child here, and the view doesn't touch it.
  const auto popup = Make(R"({"name": "Reward",
      "components": [{"class": "Prefabs.Lobby.IronSourceRewardCompleteProperties"}], "children": [
        {"name": "Heading", "components": [{"class": "Lumen.Label"}]},
        {"name": "Subheading", "components": [{"class": "Lumen.Label"}]},
        {"name": "CoinsAwardedTitle", "components": [{"class": "Lumen.Label"}]},
        {"name": "CoinsAwardedAmount", "components": [{"class": "Lumen.Label"}]},
        {"name": "NewBalanceTitle", "components": [{"class": "Lumen.Label"}]},
        {"name": "NewBalanceAmount", "components": [{"class": "Lumen.Label"}]},
        {"name": "ButtonText", "components": [{"class": "Lumen.Label"}]},
        {"name": "Button", "components": [{"class": "Lumen.Button"}]}]})");
  std::vector<Ref<IPaymentTransaction>> transactions;
  // Fractions that add up to more than one coin: cut one by one they give 350, cut after the sum
  // 351.
  for (const double amount : {250.7, 100.9}) {
    const auto transaction = MakeRef<DataContracts::PaymentTransaction>();
    transaction->Amount = amount;
    transactions.push_back(transaction);
  }
  // The balance includes the 350 already, so the popup has to show it unchanged.
  models->Get<TestWallet>()->Server.SetValue(10'350);
  const auto presenter = popup->Get<IronSourceRewardCompletePresenter>();
  int completed = 0;
  presenter->Completed.Add([&] { ++completed; });
  // Has to come before OpenScreen(), since the view reads the transactions when it is initialised.
  presenter->SetPayload(MakeList(std::move(transactions)));
  OpenScreen(popup);
  EXPECT_EQ(TextOf(popup, "CoinsAwardedAmount"), "350 won");
  EXPECT_EQ(TextOf(popup, "NewBalanceAmount"), "10,350 coins");
  Tap(popup, "Button");
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(models->Get<TestWallet>()->Calls, "synchronise ");

  const auto huge = MakeRef<DataContracts::PaymentTransaction>();
  // Beyond any std::int64_t. The clamp makes it 1e18, so the result stays positive.
  huge->Amount = 1e300;
  presenter->SetPayload(MakeList<Ref<IPaymentTransaction>>({huge}));
  EXPECT_GT(presenter->AwardedCoins(), 0);
}

}  // namespace
}  // namespace Veltro
