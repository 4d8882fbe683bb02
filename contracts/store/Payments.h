#pragma once

#include "contracts/registry/Errors.h"
#include "contracts/store/Product.h"

namespace Veltro {

struct Player;

// One segment of the wheel that multiplies a purchase.
struct UpsaleWheelMultiplier : IJsonReadable {
  std::int32_t Id = 0;
  std::int32_t Multiplier = 0;
  Text Color;
  Text SegmentType = "";

  void Read(const JsonValue& json) override;
};
using IUpsaleWheelMultiplier = const UpsaleWheelMultiplier;

namespace DataContracts {

// A transaction of the platform's store, as the backend has processed it.
struct Transaction : IJsonReadable {
  bool Sandbox = false;
  Text TransactionId;
  Text ProductId;
  float AmountInCents = 0;
  Veltro::ProductType ProductType = Veltro::ProductType::Unknown;
  bool TransactionWas = false;  // it had been credited before

  void Read(const JsonValue& json) override;
};

struct PaymentTransaction : Transaction {
  double Amount = 0;  // of coins
  Text Currency;
  Text MultiplierId;
  List<Ref<const Award>> Awards;

  void Read(const JsonValue& json) override;

  // The transaction itself can be an award.
  static Ref<const Award> CreateAwardUsingEmbeddedInformation(const JsonValue& json);
};

}  // namespace DataContracts

using ITransaction = const DataContracts::Transaction;
using IPaymentTransaction = const DataContracts::PaymentTransaction;

// What an upsell purchase has granted.
struct UpsaleAwardsInfo : IJsonReadable {
  Ref<const Award> BaseAward;
  List<Ref<const Award>> FinalAwards;  // null where there is no such award
  Ref<const Enhancement> AppliedEnhancement;

  void Read(const JsonValue& json) override;
};
using IUpsaleAwardsInfo = const UpsaleAwardsInfo;

struct UpsalePaymentTransaction : DataContracts::Transaction {
  List<Ref<IUpsaleAwardsInfo>> AwardsInfo;

  void Read(const JsonValue& json) override;
};
using IUpsalePaymentTransaction = const UpsalePaymentTransaction;

// Answers a purchase.
struct PaymentCreatedData : ErrorableData {
  Ref<const Player> User;
  Ref<IPaymentTransaction> Payment;
  List<Ref<IUpsaleWheelMultiplier>> UpsaleWheelMultipliers;
  Ref<IUpsalePaymentTransaction> UpsalePayment;
  List<Ref<DataContracts::IUpsaleOffer>> UpsaleOffers;

  void Read(const JsonValue& json) override;
};
using IPaymentCreatedData = const PaymentCreatedData;

// Comes with payments that reward an advert.
struct DisplayAd : IJsonReadable {
  bool AdEnabled = false;

  void Read(const JsonValue& json) override;
};
using IDisplayAd = const DisplayAd;

// Payments that were left open and are now credited; also pushed.
struct PaymentsConsumedData : ErrorableData {
  Ref<const Player> User;
  List<Ref<IPaymentTransaction>> Payments;
  Ref<IDisplayAd> DisplayAd;
  List<Ref<IUpsalePaymentTransaction>> UpsalePayments;

  void Read(const JsonValue& json) override;
};
using IPaymentsConsumedData = const PaymentsConsumedData;

struct PaymentsConfiguration : IJsonReadable {
  bool ResumptionEnabled = false;
  Text ProductId;

  void Read(const JsonValue& json) override;
};
using IPaymentsConfiguration = const PaymentsConfiguration;

}  // namespace Veltro
