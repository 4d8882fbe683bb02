#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Text.h"

namespace Lumen {

using HeaderList = std::vector<std::pair<std::string, std::string>>;

// Finds headers by name, in whatever case.
inline auto IsNamed(std::string_view name) {
  return [name](const auto& header) { return Veltro::EqualsIgnoringCase(header.first, name); };
}

// What brings a request its answer: the network or a file. The main thread is told whenever there is news,
// and takes it when it likes; what it doesn't take holds up the rest.
class Transfer {
 public:
  static constexpr std::size_t MostWaiting = 1 << 20;  // bytes

  struct AnswerHead {
    std::int64_t Status = 0;
    std::string StatusLine = {};
    std::string Url;  // that answered, after the redirects
    HeaderList Headers = {};
    std::uint64_t Length = 0;  // 0 when it isn't known
  };
  struct News {
    std::optional<AnswerHead> Head;  // comes once, before all else
    std::string Bytes;
    std::optional<std::string> End;  // the last news: what went wrong, or an empty text
  };

  virtual ~Transfer() = default;
  virtual News Take() = 0;
  virtual void Wait() = 0;  // until there is news
};

}  // namespace Lumen
