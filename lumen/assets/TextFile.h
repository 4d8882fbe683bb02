#pragma once

#include <string>

#include "lumen/assets/Asset.h"

namespace Lumen {

// A plain text, such as a table that somebody reads line by line.
class TextFile : public Asset {
 public:
  explicit TextFile(std::string content) : content_(std::move(content)) {}

  const std::string& Content() const { return content_; }

 private:
  std::string content_;
};

}  // namespace Lumen
