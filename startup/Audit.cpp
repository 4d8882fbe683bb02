#include "startup/Audit.h"

#include <algorithm>

#include "base/Format.h"
#include "sandbox/services/world/Payments.h"

namespace Veltro {
std::vector<std::string> Audit(BackendWorld& world, const std::vector<Store::Order>& orders) {
  std::vector<std::string> differences;
  const auto note = [&](std::string_view what, const auto&... details) {
    differences.push_back(Format(what, details...));
  };
  const auto& payments = world.Keep<PaymentsBook>().Payments;

  for (const Store::Order& order : orders) {
    if (order.Finished && !payments.contains(order.Id))
      note("Order {0} is finished without a payment", order.Id);
  }
  for (const auto& [id, payment] : payments) {
    const auto sold = std::ranges::count(orders, id, &Store::Order::Id);
    if (sold != 1) note("Payment {0} has {1} orders", id, sold);
    for (const Store::Order& order : orders) {
      if (order.Id == id && order.Sku != payment.StoreProductId) {
        note("Payment {0} is for {1}, its order for {2}", id, payment.StoreProductId, order.Sku);
      }
    }
    const std::int64_t due = CoinsFor(world, payment);
    if (payment.Coins != due)
      note("Payment {0} has brought {1} coins instead of {2}", id, payment.Coins, due);
  }

  for (BackendWorld::Account& account : world.Accounts) {
    if (world.HasGivenCoins(account)) continue;
    std::int64_t due = BackendWorld::Account().Balance;
    for (const auto& [id, payment] : payments) {
      if (payment.Player == account.PlatformAccountId) due += payment.Coins;
    }
    if (account.Balance != due) {
      note("{0} has {1} coins instead of {2}", account.Name, account.Balance, due);
    }
  }
  return differences;
}

}  // namespace Veltro
