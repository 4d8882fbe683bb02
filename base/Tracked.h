#pragma once

#include <atomic>
#include <cstdint>
#include <utility>

namespace Veltro {

class Tracked;

// Tells whether a Tracked object is still there, also after it has gone. Without an object it never ends.
class Lifeline {
 public:
  Lifeline() noexcept = default;
  Lifeline(const Lifeline& other) noexcept : flag_(other.flag_) {
    if (flag_) flag_->references.fetch_add(1, std::memory_order_relaxed);
  }
  Lifeline(Lifeline&& other) noexcept : flag_(std::exchange(other.flag_, nullptr)) {}
  Lifeline& operator=(Lifeline other) noexcept {
    std::swap(flag_, other.flag_);
    return *this;
  }
  ~Lifeline() { Release(flag_); }

  bool Ended() const noexcept { return flag_ && flag_->ended.load(std::memory_order_acquire); }

  // Whether both are of the same object. Its address can't tell: the next object may get it.
  bool operator==(const Lifeline& other) const noexcept { return flag_ == other.flag_; }

 private:
  friend class Tracked;

  struct Flag {
    std::atomic<std::uint32_t> references{1};
    std::atomic<bool> ended{false};
  };

  explicit Lifeline(Flag* flag) noexcept : flag_(flag) {}
  static void Release(Flag* flag) noexcept {
    if (flag && flag->references.fetch_sub(1, std::memory_order_acq_rel) == 1) delete flag;
  }

  Flag* flag_ = nullptr;
};

// The base of whatever listens or is referred to by handle. Once it is gone its listeners are silent and
// its handles read null. A copy is an object of its own: nothing that knows the original knows the copy.
class Tracked {
 public:
  Tracked() noexcept = default;
  Tracked(const Tracked&) noexcept {}
  Tracked& operator=(const Tracked&) noexcept { return *this; }
  virtual ~Tracked();

  Lifeline Life() const;

 protected:
  // Ends the object's life for everybody else, ahead of its destructor.
  void EndLife() const;

 private:
  Lifeline::Flag* Flag() const;

  mutable std::atomic<Lifeline::Flag*> flag_{nullptr};  // made when first asked for
};

}  // namespace Veltro
