/*
 * Tests both lists against a backend in known states. The first two tests write payments and
 * balances by hand, so each mismatch is known to the coin; the third goes through the backend's
 * own calls and sees debts come and go. The audit itself runs inside Change, which hands the
 * helpers the world.
 */
#include "startup/Audit.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/world/Payments.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

class AuditTest : public BackendTest {
 protected:
  std::vector<std::string> Differences(const std::vector<Store::Order>& orders) {
    return backend->Change([&](BackendWorld& world) { return Audit(world, orders); });
  }
  // Asks for the first account only.
  std::vector<std::string> Debts(const std::vector<Store::Order>& orders = {}) {
    return backend->Change(
        [&](BackendWorld& world) { return Outstanding(world, world.Accounts[0], orders); });
  }
};

TEST_F(AuditTest, NamesEachDifference) {
  Ask("/api/install", Install);
  Ask("/api/install", InstallAnother);
  // G3 is unfinished and has no payment, which is allowed.
  const std::vector<Store::Order> orders = {{"G1", "com.veltro.coins_small", 1'990'000, "USD", true},
                                            {"G2", "com.veltro.wheel_large", 2'990'000, "USD", true},
                                            {"G3", "com.veltro.coins_small", 1'990'000, "USD", false}};
  backend->Change([](BackendWorld& world) {
    auto& payments = world.Keep<PaymentsBook>().Payments;
    payments["G1"] = {"11", "com.veltro.coins_small", "event", "event_coins", "coins", "USD", "", 150'000};
    payments["G2"] = {"11",     "com.veltro.wheel_large", "wheel", "wheel_large", "upsale_wheel", "USD", "2",
                      2'500'000};
    // The sum of the two payments, 150'000 and 2'500'000.
    world.Accounts[0].Balance.Add(2'650'000, Purse::Payment);
  });
  // Play changes the balance too, but not under Purse::Payment, so the audit still finds nothing.
  Spin(1, 500, 70);
  EXPECT_THAT(Differences(orders), IsEmpty());

  // G1 stands here twice, G2 has another product, and G3 is finished but unpaid.
  EXPECT_THAT(Differences({orders[0], orders[0], {"G2", "com.veltro.coins_small"}, {"G3", "", 0, "", true}}),
              ElementsAre("Order G3 is finished without a payment", "Payment G1 has 2 orders",
                          "Payment G2 is for com.veltro.wheel_large, its order for com.veltro.coins_small"));
  backend->Change([](BackendWorld& world) {
    // The player was given 2'650'000, while the payments now come to 100'000 + 2'500'000 =
    // 2'600'000.
    world.Keep<PaymentsBook>().Payments["G1"].Coins = 100'000;
    world.Accounts[1].Balance.Add(5, Purse::Payment);
  });
  EXPECT_THAT(Differences(orders), ElementsAre("Payment G1 has brought 100000 coins instead of 150000",
                                               "Player 1 has got 2650000 coins for payments of 2600000",
                                               "Player 2 has got 5 coins for payments of 0"));
}

TEST_F(AuditTest, TakesPlayersAsTheyWereBeforeBalancesWereNoted) {
  Ask("/api/install", Install);
  const std::vector<Store::Order> orders = {{"G1", "com.veltro.coins_small", 1'990'000, "USD", true}};
  backend->Change([](BackendWorld& world) {
    world.Keep<PaymentsBook>().Payments["G1"] = {
        "11", "com.veltro.coins_small", "event", "event_coins", "coins", "USD", "", 150'000};
    world.Accounts[0].Balance = 250'000;
  });
  // Renaming the key makes the world read itself as if balances had never been noted. The player
  // then has 0 coins from payments against 150'000 due, which Purse::Earlier excuses.
  backend->Change([](BackendWorld& world) { world.Read(Replace(world.Text(), "balance_notes", "lost")); });
  EXPECT_EQ(Account(0).Balance, 250'000);
  EXPECT_THAT(Differences(orders), IsEmpty());
}

TEST_F(AuditTest, NamesWhatPlayersHaveNotGotYet) {
  Ask("/api/install", Install);
  EXPECT_THAT(Debts({{"G1", "com.veltro.coins_small", 1'990'000, "USD", true}}), IsEmpty());
  EXPECT_THAT(Debts({{"G1", "com.veltro.coins_small"}}),
              ElementsAre("Unfinished order: G1 for com.veltro.coins_small"));

  const auto report = [&](const char* path, int token) {
    Ask(path,
        Format(R"({"pavex_params": {"pavex_session_id": "s", "token": {0}, "wager": 1000, "win": 5},
                   "game_id": 107, "user_id": "11"})",
               token),
        "application/json");
  };
  // An opened round counts as a debt until it is settled.
  report("/api/place_bet", 1);
  EXPECT_THAT(Debts(), ElementsAre("Open wager: 1000 in session s"));
  report("/api/settle_bet", 2);
  // The wager is closed; what remains is a reward to collect.
  EXPECT_THAT(Debts(), ElementsAre("Uncollected levels: 1000 coins"));
  Call("POST", "bonuses/collect");
  EXPECT_THAT(Debts(), IsEmpty());
  // This token was used before, so the repeated bet opens no second round.
  report("/api/place_bet", 1);  // again, since its answer got lost
  EXPECT_THAT(Debts(), IsEmpty());

  BeLucky();
  SpinAt(109, 2, 500);
  // Only the start of the line is checked; collecting win 1 clears the debt.
  EXPECT_THAT(Debts(), ElementsAre(StartsWith("Uncollected jackpot: {\"win_id\":1,")));
  Collect(1);
  EXPECT_THAT(Debts(), IsEmpty());
}

}  // namespace
}  // namespace Veltro
