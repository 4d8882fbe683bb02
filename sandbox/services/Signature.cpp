/*
 * Signs texts with HMAC-SHA256 under one shared key, as hexadecimal text, and checks such
 * signatures by computing them again.
 */
#include "sandbox/services/Signature.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include "base/Text.h"

namespace Veltro {
namespace {

constexpr std::string_view SharedKey = "the sandbox's store and backend know this";

}  // namespace

std::string SignatureOf(std::string_view text) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  HMAC(EVP_sha256(), SharedKey.data(), static_cast<int>(SharedKey.size()),
       reinterpret_cast<const unsigned char*>(text.data()), text.size(), digest, &size);
  return HexText({reinterpret_cast<const char*>(digest), size});
}

bool IsSigned(std::string_view text, std::string_view signature) {
  const std::string right = SignatureOf(text);
  // The sizes must be equal first, as the comparison reads that many bytes from both. Its time
  // doesn't depend on where they differ.
  return signature.size() == right.size() && CRYPTO_memcmp(signature.data(), right.data(), right.size()) == 0;
}

}  // namespace Veltro
