#pragma once

#include <cstdint>

namespace Lumen {

// What the process has of the system's memory, in bytes.
class Memory {
 public:
  struct Figures {
    std::int64_t UsedHeap = 0;       // by live allocations
    std::int64_t ReservedHeap = 0;   // by the allocator, for these and others
    std::int64_t TempAllocator = 0;  // there is none
    std::int64_t Reserved = 0;       // by the whole process
  };

  // Begins to count with the first call, which takes some milliseconds. From then on a look is cheap, and
  // each allocation costs a little more.
  static Figures Now();
  // Nobody looks any more.
  static void StopCounting();
};

}  // namespace Lumen
