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
#endif

namespace Lumen {
namespace {

std::atomic<bool> counts = false;
std::atomic<std::int64_t> used = 0;  // of the heap, while it is counted

const Veltro::ProcessState freshMemory(Memory::StopCounting);

// What belongs to the process alone: heap, stacks and variables. Whatever else it has mapped is files, or
// addresses without memory, such as most of each thread's stack.
std::int64_t PrivateMemory() {
  static const int file = open("/proc/self/statm", O_RDONLY | O_CLOEXEC);
  std::array<char, 256> text;
  const ssize_t length = pread(file, text.data(), text.size() - 1, 0);
  text[static_cast<std::size_t>(std::max<ssize_t>(length, 0))] = 0;
  std::int64_t resident = 0;
  std::int64_t shared = 0;
  std::sscanf(text.data(), "%*s %" SCNd64 " %" SCNd64, &resident, &shared);
  return (resident - shared) * sysconf(_SC_PAGESIZE);
}

// What is allocated need not have been used yet, and only then the system reserves it.
Memory::Figures Measured(std::int64_t usedHeap, std::int64_t reservedHeap, std::int64_t reserved) {
  reservedHeap = std::max(reservedHeap, usedHeap);
  return {.UsedHeap = usedHeap, .ReservedHeap = reservedHeap, .Reserved = std::max(reserved, reservedHeap)};
}

}  // namespace

#ifdef __SANITIZE_ADDRESS__

Memory::Figures Memory::Now() {
  return Measured(static_cast<std::int64_t>(__sanitizer_get_current_allocated_bytes()),
                  static_cast<std::int64_t>(__sanitizer_get_heap_size()), PrivateMemory());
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
  return Measured(used, reserved - apartFromHeap, reserved);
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
  void* block = nullptr;
  while (!(block = std::malloc(std::max<std::size_t>(size, 1)))) {
    const std::new_handler handler = std::get_new_handler();
    if (!handler) throw std::bad_alloc();
    handler();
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
