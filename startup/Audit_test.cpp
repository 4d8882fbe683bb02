#include "startup/Audit.h"

#include <gmock/gmock.h>

#include "sandbox/services/BackendTest.h"
#include "sandbox/services/world/Payments.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using AuditTest = BackendTest;

TEST_F(AuditTest, NamesEachDifference) {
  Ask("/api/install", Install);
  Ask("/api/install", InstallAnother);
  const std::vector<Store::Order> orders = {{"G1", "com.veltro.coins_small", 1'990'000, "USD", true},
                                            {"G2", "com.veltro.wheel_large", 2'990'000, "USD", true},
                                            {"G3", "com.veltro.coins_small", 1'990'000, "USD", false}};
  const auto audit = [&](const std::vector<Store::Order>& sold) {
    return backend->Change([&](BackendWorld& world) { return Audit(world, sold); });
  };
  backend->Change([](BackendWorld& world) {
    auto& payments = world.Keep<PaymentsBook>().Payments;
    payments["G1"] = {"11", "com.veltro.coins_small", "event", "event_coins", "coins", "USD", "", 150'000};
    payments["G2"] = {"11",     "com.veltro.wheel_large", "wheel", "wheel_large", "upsale_wheel", "USD", "2",
                      2'500'000};
    world.Accounts[0].Balance += 2'650'000;
  });
  EXPECT_THAT(audit(orders), IsEmpty());

  EXPECT_THAT(audit({orders[0], orders[0], {"G2", "com.veltro.coins_small"}, {"G3", "", 0, "", true}}),
              ElementsAre("Order G3 is finished without a payment", "Payment G1 has 2 orders",
                          "Payment G2 is for com.veltro.wheel_large, its order for com.veltro.coins_small"));
  backend->Change([](BackendWorld& world) {
    world.Keep<PaymentsBook>().Payments["G1"].Coins = 100'000;
    world.Accounts[1].Balance = 99'999;
  });
  EXPECT_THAT(audit(orders), ElementsAre("Payment G1 has brought 100000 coins instead of 150000",
                                         "Player 1 has 2750000 coins instead of 2700000",
                                         "Player 2 has 99999 coins instead of 100000"));
}

TEST_F(AuditTest, KnowsThatCoinsAlsoComeFromElsewhere) {
  Ask("/api/install", Install);
  Ask("/api/install", "device_id=d2&client=Android&version=1.2");
  Spin(1, 500, 0);
  EXPECT_EQ(Account(0).Balance, 99'500);
  Ask("/api/crm_action", Token(1) + "&event_type=clicked&offer_id=201");
  EXPECT_EQ(Account(1).Balance, 102'500);
  EXPECT_THAT(backend->Change([](BackendWorld& world) { return Audit(world, {}); }), IsEmpty());
}

}  // namespace
}  // namespace Veltro
