/*
 * Checks that Read yields a receipt only when the signature fits the data, both for receipts with
 * a separate signature and for those whose id is the receipt.
 */
#include "sandbox/services/StoreReceipt.h"

#include <gtest/gtest.h>

#include "base/Text.h"

namespace Veltro {
namespace {

// What it says, or nothing.
std::string Said(const std::string& data, const std::string& signature) {
  const auto receipt = StoreReceipt::Read(data, signature);
  return receipt ? receipt->TransactionId + " " + receipt->StoreProductId : "";
}

TEST(StoreReceiptTest, OnlyWhatTheStoreHasSignedCounts) {
  const StoreReceipt sold{"G1", "com.veltro.coins_small"};
  const std::string data = sold.Data();
  EXPECT_EQ(Said(data, sold.Signature()), "G1 com.veltro.coins_small");
  // Neither other data under this signature nor this data under the signature of G2 counts.
  EXPECT_EQ(Said(Replace(data, "small", "vault"), sold.Signature()), "");
  EXPECT_EQ(Said(data, StoreReceipt{"G2", "com.veltro.coins_small"}.Signature()), "");
  EXPECT_EQ(Said(data, ""), "");
  EXPECT_EQ(Said("{", ""), "");

  // No signature is passed from here on: a change of product or order within the id is enough to
  // make it void.
  const std::string id = StoreReceipt::AmazonId("A1", "com.veltro.coins_small");
  const std::string amazon = R"({"user_id":"sandbox","receipt_id":")" + id + "\"}";
  EXPECT_EQ(Said(amazon, ""), id + " com.veltro.coins_small");
  EXPECT_EQ(Said(Replace(amazon, "small", "vault"), ""), "");
  EXPECT_EQ(Said(Replace(amazon, "A1", "A2"), ""), "");
}

}  // namespace
}  // namespace Veltro
