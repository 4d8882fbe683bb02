/*
 * Draws 16 random bytes and spells them in hex, with hyphens between the groups.
 */
#include "base/Guid.h"

#include <random>

#include "base/Text.h"

namespace Veltro {

std::string NewGuid() {
  std::random_device random;
  std::string bytes(16, '\0');
  for (char& byte : bytes) byte = static_cast<char>(random());
  bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);  // marks it as random
  bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);
  std::string text = HexText(bytes);
  // Ascending, since each place already counts the hyphens inserted before it.
  for (const std::size_t hyphen : {8, 13, 18, 23}) text.insert(hyphen, 1, '-');
  return text;
}

}  // namespace Veltro
