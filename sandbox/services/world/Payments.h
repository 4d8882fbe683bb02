#pragma once

#include <map>

#include "sandbox/services/world/BackendWorld.h"

namespace Veltro {

// All that players have ever paid for, by the ids of the store's transactions.
struct PaymentsBook {
  struct Payment {
    std::string Player;  // the id of their platform account
    std::string StoreProductId;
    std::string CatalogId;
    std::string ProductId;
    std::string ProductType;
    std::string Currency;
    std::string MultiplierId = {};  // of the wheel's segment, if the product turns one
    std::int64_t Coins = 0;         // that the player got
  };
  std::map<std::string, Payment> Payments;
  std::int32_t Intents = 0;  // that players have announced so far
};
BOOST_DESCRIBE_STRUCT(PaymentsBook::Payment, (),
                      (Player, StoreProductId, CatalogId, ProductId, ProductType, Currency, MultiplierId,
                       Coins))
BOOST_DESCRIBE_STRUCT(PaymentsBook, (), (Payments, Intents))

// What a payment has to bring: the coins of its product, times the segment's multiplier.
std::int64_t CoinsFor(BackendWorld& world, const PaymentsBook::Payment& payment);

}  // namespace Veltro
