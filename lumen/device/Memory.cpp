#include "lumen/device/Memory.h"

#include <fcntl.h>
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cinttypes>
#include <cstdio>
#include <cstdlib>
#include <new>

#include "base/ProcessState.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
extern "C" std::size_t __sanitizer_get_heap_size();
constexpr bool IsSanitized = true;
#else
constexpr bool IsSanitized = false;
#endif

namespace Lumen {
namespace {

std::atomic<bool> counts = false;
std::atomic<std::int64_t> used = 0;  // of the heap, while it is counted

const Veltro::ProcessState freshMemory(Memory::StopCounting);

// What belongs to the process alone: heap, stacks and variables. Whatever else it has mapped is files, or
// addresses without memory. With the sanitizers, only what it has used counts: they reserve terabytes.
std::int64_t PrivateMemory() {
  static const int file = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
  std::array<char, 256> text;
  const ssize_t length = pread(file, text.data(), text.size() - 1, 0);
  text[static_cast<std::size_t>(std::max<ssize_t>(length, 0))] = 0;
  std::int64_t resident = 0;
  std::int64_t shared = 0;
  std::int64_t data = 0;
  std::sscanf(text.data(), "%*s %" SCNd64 " %" SCNd64 " %*s %*s %" SCNd64, &resident, &shared, &data);
  return (IsSanitized ? resident - shared : data) * sysconf(_SC_PAGESIZE);
}

}  // namespace

#ifdef __SANITIZE_ADDRESS__

// Not all of the reserved heap need be in use.
Memory::Figures Memory::Now() {
  const auto heap = static_cast<std::int64_t>(__sanitizer_get_heap_size());
  return {.UsedHeap = static_cast<std::int64_t>(__sanitizer_get_current_allocated_bytes()),
          .ReservedHeap = heap,
          .Reserved = std::max(PrivateMemory(), heap)};
}

#else

// The allocator walks all its free blocks for an answer, so it is asked only once.
Memory::Figures Memory::Now() {
  static std::int64_t apartFromHeap = 0;  // what else the process had when the counting began
  const std::int64_t reserved = PrivateMemory();
  if (!counts) {
    const struct mallinfo2 heap = mallinfo2();
    used = static_cast<std::int64_t>(heap.uordblks + heap.hblkhd);
    apartFromHeap = reserved - static_cast<std::int64_t>(heap.arena + heap.hblkhd);
    counts = true;
  }
  return {.UsedHeap = used, .ReservedHeap = reserved - apartFromHeap, .Reserved = reserved};
}

#endif

void Memory::StopCounting() { counts = false; }

}  // namespace Lumen

#ifndef __SANITIZE_ADDRESS__

namespace {

void Count(void* block, std::int64_t sign) {
  if (Lumen::counts.load(std::memory_order_relaxed))
    Lumen::used.fetch_add(sign * static_cast<std::int64_t>(malloc_usable_size(block)),
                          std::memory_order_relaxed);
}

}  // namespace

// All other forms but those for unusual alignments come here, too.
void* operator new(std::size_t size) {
  void* block = std::malloc(std::max<std::size_t>(size, 1));
  while (!block) {
    const std::new_handler handler = std::get_new_handler();
    if (!handler) throw std::bad_alloc();
    handler();
    block = std::malloc(size);
  }
  Count(block, 1);
  return block;
}

void operator delete(void* block) noexcept {
  Count(block, -1);
  std::free(block);
}
void operator delete(void* block, std::size_t) noexcept { operator delete(block); }

#endif
