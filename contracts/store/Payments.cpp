/*
 * Reads the answers to purchases, down to the payments and awards in them. Both kinds of payment
 * begin with Transaction::Read and then add their own members. A missing required member, such as
 * the colour of a wheel segment, fails the whole answer, whereas a listed award of an unsupported
 * type does not.
 */
#include "contracts/store/Payments.h"

#include "contracts/player/Player.h"
#include "contracts/registry/Registry.h"
#include "contracts/rewards/Award.h"

namespace Veltro {
namespace {

// A list, and behind it the one that stands under a key of its own.
template <class T>
List<Ref<const T>> ReadAll(const JsonValue& json, std::string_view listKey, std::string_view oneKey) {
  List<Ref<const T>> list;
  // Without the key the list becomes empty, not null, which the dereference below relies on.
  EachItem<T>(json, listKey, list, Absent::Empties);
  const auto one = json.Find(oneKey);
  if (!one) return list;
  // The listed entries are copied so that the single one can go last: [a, b] and c give a, b, c.
  std::vector<Ref<const T>> all(*list);
  all.push_back(ToObject<T>(*one));
  return MakeList(std::move(all));
}

}  // namespace

void UpsaleWheelMultiplier::Read(const JsonValue& json) {
  Required(json, "id", Id);
  Required(json, "multiplier", Multiplier);
  Required(json, "color", Color);
  Optional(json, "segment_type", SegmentType);
}

void DataContracts::Transaction::Read(const JsonValue& json) {
  Optional(json, "sandbox", Sandbox);
  Optional(json, "transaction_id", TransactionId);
  Optional(json, "product_id", ProductId);
  Optional(json, "amount_in_cents", AmountInCents);
  if (const auto type = json.Find("product_type")) {
    ProductType = ProductTypeResolver::ToProductType(type->AsText());
  }
  Optional(json, "transaction_was", TransactionWas);
}

void DataContracts::PaymentTransaction::Read(const JsonValue& json) {
  // The base members come from the same JSON object, not from a nested one.
  Transaction::Read(json);
  Optional(json, "amount", Amount);
  Optional(json, "currency", Currency);
  Optional(json, "multiplier_id", MultiplierId);
  if (json.Has("type")) {
    const auto award = CreateAwardUsingEmbeddedInformation(json);
    // An award that can't be created gives an empty list, so a null list still means that no
    // "type" was sent.
    Awards = MakeList(award ? std::vector{award} : std::vector<Ref<IAward>>());
  }
  // This has to come after the embedded award: an array replaces it, while an absent key or a
  // value such as {} leaves it in place.
  EachKnownItem(json, "awards", Awards, &Award::Create, Absent::AlsoNoArray);
}

Ref<IAward> DataContracts::PaymentTransaction::CreateAwardUsingEmbeddedInformation(const JsonValue& json) {
  return Award::Create(json);
}

void UpsaleAwardsInfo::Read(const JsonValue& json) {
  if (const auto award = json.Find("base_award")) BaseAward = Award::Create(*award);
  // An award that can't be read must not cost the answer to a payment.
  EachItemBy(json, "final_awards", FinalAwards, &Manufactory::CreateFrom<IAward>, Absent::AlsoNoArray);
  // Null counts as absent here, so the reference stays null.
  Nested<Enhancement>(json, "applied_enhancement", AppliedEnhancement, Absent::AlsoNull);
}

void UpsalePaymentTransaction::Read(const JsonValue& json) {
  Transaction::Read(json);
  // Null entries are dropped, so AwardsInfo may be shorter than the array sent.
  Items<UpsaleAwardsInfo>(json, "awards_info", AwardsInfo);
}

void PaymentCreatedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  Nested<DataContracts::PaymentTransaction>(json, "payment", Payment);
  EachItem<UpsaleWheelMultiplier>(json, "upsale_wheel_multipliers", UpsaleWheelMultipliers);
  Nested<UpsalePaymentTransaction>(json, "upsale_payment", UpsalePayment);
  Items<DataContracts::UpsaleOffer>(json, "upsale_offers", UpsaleOffers);
}

void DisplayAd::Read(const JsonValue& json) { Optional(json, "displayad_ad_enabled", AdEnabled); }

void PaymentsConsumedData::Read(const JsonValue& json) {
  ErrorableData::Read(json);
  Nested<Player>(json, "user", User);
  Payments = ReadAll<DataContracts::PaymentTransaction>(json, "payments", "payment");
  // An empty object still creates a DisplayAd, with AdEnabled false; without the key the reference
  // is null.
  Nested<Veltro::DisplayAd>(json, "displayad", DisplayAd);
  UpsalePayments = ReadAll<UpsalePaymentTransaction>(json, "upsale_payments", "upsale_payment");
}

void PaymentsConfiguration::Read(const JsonValue& json) {
  Required(json, "resumption_enabled", ResumptionEnabled);
  Optional(json, "initialisation_product", ProductId);
}

}  // namespace Veltro
