#pragma once

#include "contracts/registry/Writing.h"

namespace Veltro {

// What the player is about to buy. The backend hears of it before the platform's store asks for money.
struct IntentMetadata : WritableRecord {
  Text StoreProductId;
  Text ProductId;
  Text CatalogId;
  Text OfferId;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

struct UpsaleIntentMetadata : WritableRecord {
  Text StoreProductId;
  std::optional<std::int64_t> UpsaleSetPackId;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};

struct RegisterIntentResponse : IJsonReadable {
  Text IntentId;

  void Read(const JsonValue& json) override;
};
using IRegisterIntentResponse = const RegisterIntentResponse;

enum class IncompletePurchaseReason : std::int32_t { Cancelled, Failed };

inline constexpr auto IncompletePurchaseReasons = NamesOf<IncompletePurchaseReason>(
    {{IncompletePurchaseReason::Cancelled, "CANCELLED"}, {IncompletePurchaseReason::Failed, "FAILED"}});

}  // namespace Veltro
