#pragma once

#include <filesystem>
#include <string>

#include "base/Text.h"

namespace Veltro {

// Keeps texts secret with a key of this device, which stands in a file of its own.
class StoreCipher {
 public:
  explicit StoreCipher(std::filesystem::path keyFile) : keyFile_(std::move(keyFile)) {}

  // Makes the key at first use. The same text gives another result each time.
  std::string Encrypt(std::string_view text) const;

  // Absent when the text was encrypted with another key or has been changed. One that was never encrypted is
  // given back as it is. A key that isn't whole is moved aside. One that the system holds back throws.
  Text Decrypt(std::string_view text) const;

 private:
  Text Key() const;

  const std::filesystem::path keyFile_;
};

}  // namespace Veltro
