#pragma once

#include <string>
#include <utility>
#include <vector>

#include "backend/transport/UrlVariables.h"

namespace Veltro {

// Parameters as the small services read them: a list gives one "name[]" for each item, a map one "name[key]"
// for each entry. What is absent is left out.
class RestParameters {
 public:
  using Pairs = std::vector<std::pair<std::string, std::string>>;

  void Add(const std::string& name, const UrlVariables::Value& value);

  const Pairs& All() const { return pairs_; }
  std::string AppendTo(std::string url) const;  // as its query

 private:
  Pairs pairs_;
};

}  // namespace Veltro
