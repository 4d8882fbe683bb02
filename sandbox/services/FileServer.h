#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>

#include "sandbox/server/Server.h"

namespace Veltro {

// A folder's files, below "/files/". It can misbehave like other file servers do.
class FileServer {
 public:
  FileServer(Server& server, std::filesystem::path folder);

  void IgnoreRanges(bool on = true);                    // always sends the whole file
  void HideLengths(bool on = true);                     // nobody knows how much will come
  void StallAfter(std::optional<std::uint64_t> bytes);  // of each answer, which then never ends

 private:
  struct State;
  std::shared_ptr<State> state_;
};

}  // namespace Veltro
