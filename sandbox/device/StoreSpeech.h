#pragma once

#include "sandbox/device/Store.h"

namespace Veltro {

struct StoreOffer {
  std::string Sku;
  std::string Name;
  std::int64_t Micros;
  std::string Currency;

  std::string Price() const;  // as players read it
};

struct StoreRefusal {
  int Google;
  const char* Amazon;
  const char* Message;

  static const StoreRefusal Cancelled, Failed, Owed, UnknownProduct, UnknownOrder;
};

// The two plug-ins do the same, and say it differently.
struct StoreSpeech {
  const char* Replies[5];  // by Store::Reply, the methods of the app's callback
  std::string (*Products)(const std::vector<StoreOffer>& offers);
  std::string (*Payment)(const Store::Order& order);  // one without an id tells only its product
  std::string (*Error)(const StoreRefusal& refusal);
  std::string (*NewId)(const std::string& sku);  // that no order ever had

  static const StoreSpeech Google, Amazon;
};

}  // namespace Veltro
