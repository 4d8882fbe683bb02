/*
 * Stands in for the platform's store in tests. An order to TestPlugin becomes a line of text for
 * WhenAsked, and the test replies through Answers, whose raw texts PlainTextFactory turns into
 * products, transactions and errors. Orders and answers aren't tied to each other here: the test
 * decides when an answer comes, and whether one comes at all.
 */
#pragma once

#include <functional>

#include "app/payments/store/AppStoreNativeCallbacks.h"
#include "app/payments/store/IPurchasingNativeBridge.h"

namespace Veltro {

// Reads "coins gems" as products, "G1 coins" as transaction and product, and "UserCancelled" as an error.
// Whatever has a brace can't be read.
class PlainTextFactory final : public IAppStoreObjectFactory {
 public:
  // Null gives a null list, but an empty text gives an empty list. Of each product only ProductId
  // is set, so its price stays 0.
  List<Ref<IAppStoreProduct>> CreateProducts(const Text& text) const override {
    if (!text) return nullptr;
    std::vector<Ref<IAppStoreProduct>> products;
    for (const auto& word : Words(text)) {
      if (!word.empty()) products.push_back(MakeRef<IAppStoreProduct>(word));
    }
    return MakeList(std::move(products));
  }
  // "G1 coins" gives transaction G1 for product coins, with "receipt of G1" and "signature of G1".
  // "G1" alone leaves ProductId unset, and an empty text means no transaction.
  Ref<IAppStoreTransaction> CreateTransaction(const Text& text) const override {
    const auto words = Words(text);
    if (words[0].empty()) return nullptr;
    AppStoreTransaction transaction;
    transaction.TransactionId = words[0];
    transaction.Receipt = "receipt of " + words[0];
    transaction.ReceiptSignature = "signature of " + words[0];
    transaction.ReceiptProvider = ReceiptProvider::GooglePlay;
    if (words.size() > 1) transaction.ProductId = words[1];
    return MakeRef<IAppStoreTransaction>(std::move(transaction));
  }
  // Only the first word counts, as message and as original text; an empty or null text means that
  // there was no error.
  Ref<IAppStoreError> CreateError(const Text& text) const override {
    const auto word = Words(text)[0];
    if (word.empty()) return nullptr;
    return Error(word, word == "UserCancelled" ? ErrorType::UserCancelled : ErrorType::ActionFailed, word);
  }

 private:
  static std::vector<std::string> Words(const Text& text) {
    if (text && text->find('{') != std::string::npos)
      throw *Error("Unable to parse json", ErrorType::ParsingException, text);
    const auto words = Split(text ? std::string_view(*text) : std::string_view(), ' ');
    return {words.begin(), words.end()};
  }
  static Ref<IAppStoreError> Error(const std::string& message, ErrorType type, const Text& json) {
    return MakeRef<IAppStoreError>(message, type, json, 0, ErrorContext::Bridge);
  }
};

// Tells its orders, such as "purchase coins". The test answers them, also inside the call.
class TestPlugin final : public IPurchasingNativeBridge {
 public:
  const Ref<AppStoreNativeCallbacks> Answers = MakeRef<AppStoreNativeCallbacks>(MakeRef<PlainTextFactory>());
  // Does nothing until a test sets it, because calling an empty std::function would throw.
  std::function<void(const std::string& order)> WhenAsked = [](const std::string&) {};

  void Init() override { WhenAsked("init"); }
  void Fetch(const std::vector<std::string>& productIds) override {
    WhenAsked("fetch " + Join(productIds, " "));
  }
  void Purchase(const Text& productId) override { WhenAsked("purchase " + productId.value()); }
  void Finish(const Text& transactionId) override { WhenAsked("finish " + transactionId.value()); }
  void Resync() override { WhenAsked("resync"); }

  Veltro::LogLevel LogLevel() const override { return level_; }
  void SetLogLevel(Veltro::LogLevel level) override { level_ = level; }

 private:
  Veltro::LogLevel level_ = LogLevel::Debug;
};

}  // namespace Veltro
