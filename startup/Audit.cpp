/*
 * Compares three records of the same purchases: the store's orders, the backend's payments and the
 * players' balance changes. Audit goes from orders to payments, then from payments to orders, and
 * last from the sums by player to the balances. Outstanding lists unfinished orders first and then
 * lets the listeners of ListingDebts add theirs to the same list.
 */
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

  // An unfinished order without a payment is no difference, since it may still be credited.
  for (const Store::Order& order : orders) {
    if (order.Finished && !payments.contains(order.Id))
      note("Order {0} is finished without a payment", order.Id);
  }
  std::map<std::string, std::int64_t> paid;  // coins, by player
  for (const auto& [id, payment] : payments) {
    // Both a payment without an order and one with several are named.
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
    // Adds what was credited, not what was due, so a wrong amount is named once above and not
    // again for the player.
    paid[payment.Player] += payment.Coins;
  }

  for (const BackendWorld::Account& account : world.Accounts) {
    const auto& changes = account.Balance.Changes();
    const auto found = changes.find(Purse::Payment);
    const std::int64_t got = found == changes.end() ? 0 : found->second;
    // A player without payments gets 0 here, so any coins booked as payment stand out.
    const std::int64_t due = paid[account.PlatformAccountId];
    // Whoever has played before balances were noted may also have paid before.
    if (got > due || (got < due && !changes.contains(Purse::Earlier))) {
      note("{0} has got {1} coins for payments of {2}", account.Name, got, due);
    }
  }
  return differences;
}

std::vector<std::string> Outstanding(BackendWorld& world, BackendWorld::Account& player,
                                     const std::vector<Store::Order>& orders) {
  std::vector<std::string> debts;
  for (const Store::Order& order : orders) {
    if (!order.Finished) debts.push_back(Format("Unfinished order: {0} for {1}", order.Id, order.Sku));
  }
  world.ListingDebts.Raise(player, debts);
  return debts;
}

}  // namespace Veltro
