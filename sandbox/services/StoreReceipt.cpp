/*
 * Writes and reads signed receipts in two forms: JSON with a separate signature, or a single id
 * that carries its own. Read tells them apart by the key "receipt_id".
 */
#include "sandbox/services/StoreReceipt.h"

#include "base/Format.h"
#include "base/Json.h"
#include "sandbox/services/Signature.h"

namespace Veltro {

// The signature covers this exact text, so changing the order of the keys changes it too.
std::string StoreReceipt::Data() const {
  JsonWriter json;
  json.BeginObject().Key("orderId").Value(TransactionId).Key("productId").Value(StoreProductId).EndObject();
  return std::move(json).Text();
}

std::string StoreReceipt::Signature() const { return SignatureOf(Data()); }

// "A1/com.veltro.coins_small/0f3a…"
std::string StoreReceipt::AmazonId(const std::string& order, const std::string& storeProductId) {
  const std::string sold = Format("{0}/{1}", order, storeProductId);
  return Format("{0}/{1}", sold, SignatureOf(sold));
}

std::optional<StoreReceipt> StoreReceipt::Read(const std::string& data, const std::string& signature) {
  try {
    const auto json = KeptJson::Parse(data);
    if (const auto id = json->Find("receipt_id")) {
      const std::string text = id->AsString();
      const auto parts = Split(text, '/');
      // Neither the order nor the product may contain a slash, or there would be more than three
      // parts.
      if (parts.size() != 3 || !IsSigned(Format("{0}/{1}", parts[0], parts[1]), parts[2])) return {};
      // The whole id, signature included, serves as the transaction's, and the separate signature
      // isn't looked at.
      return StoreReceipt{text, std::string(parts[1])};
    }
    // Checked on the text as it came, so even another space makes it fail.
    if (!IsSigned(data, signature)) return {};
    return StoreReceipt{(*json)["orderId"].AsString(), (*json)["productId"].AsString()};
  } catch (const JsonException&) {
    return {};
  }
}

}  // namespace Veltro
