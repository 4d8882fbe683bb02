/*
 * Turns bytes into Base64 text and back with OpenSSL's block functions.
 */
#include "base/Base64.h"

#include <openssl/evp.h>

#include <cctype>

namespace Veltro {

std::string ToBase64(std::string_view bytes) {
  // For one byte that is (1 + 2) / 3 * 4 + 1 = 5: four letters and the zero.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // a zero is written behind it
  const int size =
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                      reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
  text.resize(static_cast<std::size_t>(size));
  return text;
}

Text FromBase64(std::string_view text) {
  std::string letters(text);
  std::erase_if(letters, [](unsigned char letter) { return std::isspace(letter) != 0; });
  const std::size_t padding = letters.size() - (letters.find_last_not_of('=') + 1);
  // Padding may stand only at the end, two signs at most.
  if (padding > 2 || letters.find('=') < letters.size() - padding) return {};
  std::string bytes(letters.size() / 4 * 3, '\0');
  const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                   reinterpret_cast<const unsigned char*>(letters.data()),
                                   static_cast<int>(letters.size()));
  if (size < 0) return {};
  // The decoder counts padding as zero bytes: "QQ==" gives three, of which two are cut off and "A"
  // remains.
  bytes.resize(bytes.size() - padding);
  return bytes;
}

}  // namespace Veltro
