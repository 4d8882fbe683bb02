#pragma once

#include <optional>
#include <string>

namespace Veltro {

// What the sandbox's store confirms to have sold. Only store and backend can sign it.
//
//   const auto receipt = StoreReceipt::Read(form.Value("receipt_data"), form.Value("receipt_signature"));
//   if (!receipt || receipt->TransactionId != id || receipt->StoreProductId != product) Refuse();
struct StoreReceipt {
  std::string TransactionId;
  std::string StoreProductId;

  // Google's store hands over both.
  std::string Data() const;
  std::string Signature() const;

  // Amazon's has nothing but the transaction's id, so that is the receipt. It is made of an order's id.
  static std::string AmazonId(const std::string& order, const std::string& storeProductId);

  // As the app sends it, of either store. None if the signature is wrong.
  static std::optional<StoreReceipt> Read(const std::string& data, const std::string& signature);
};

}  // namespace Veltro
