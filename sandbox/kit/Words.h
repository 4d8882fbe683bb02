#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "sandbox/rules/Game.h"

namespace Ferrowane {

// The machines' texts in the player's language, from "words.json" in the folder of what they share.
class Words {
 public:
  // Throws when there are none.
  Words(const std::filesystem::path& folder, std::string_view locale);

  const std::string& Of(const Title& title) const { return isFrench_ ? title.French : title.English; }
  std::string Text(const std::string& word, std::string_view first = {}, std::string_view second = {}) const;
  std::string Number(std::int64_t number) const;

 private:
  const bool isFrench_;
  std::map<std::string, std::string> texts_;
};

}  // namespace Ferrowane
