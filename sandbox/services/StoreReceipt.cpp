#include "sandbox/services/StoreReceipt.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "base/Format.h"
#include "base/Json.h"

namespace Veltro {
namespace {

constexpr std::string_view StoreKey = "the sandbox's store and backend know this";

std::string SignatureOf(std::string_view text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  HMAC(EVP_sha256(), StoreKey.data(), static_cast<int>(StoreKey.size()),
       reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest, &size);
  return HexText({reinterpret_cast<const char*>(digest), size});
}

bool IsSigned(std::string_view text, std::string_view signature) {
  const std::string right = SignatureOf(text);
  return signature.size() == right.size() && CRYPTO_memcmp(signature.data(), right.data(), right.size()) == 0;
}

}  // namespace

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
      if (parts.size() != 3 || !IsSigned(Format("{0}/{1}", parts[0], parts[1]), parts[2])) return {};
      return StoreReceipt{text, std::string(parts[1])};
    }
    if (!IsSigned(data, signature)) return {};
    return StoreReceipt{(*json)["orderId"].AsString(), (*json)["productId"].AsString()};
  } catch (const JsonException&) {
    return {};
  }
}

}  // namespace Veltro
