/*
 * Gives a Tracked object a flag on first demand and marks it ended when the object's life ends, so
 * that a Lifeline can still ask afterwards.
 */
#include "base/Tracked.h"

namespace Veltro {

Tracked::~Tracked() {
  if (Lifeline::Flag* flag = flag_.load(std::memory_order_acquire)) {
    flag->ended.store(true, std::memory_order_release);
    Lifeline::Release(flag);
  }
}

Lifeline Tracked::Life() const {
  Lifeline::Flag* flag = Flag();
  flag->references.fetch_add(1, std::memory_order_relaxed);
  return Lifeline(flag);
}

void Tracked::EndLife() const { Flag()->ended.store(true, std::memory_order_release); }

Lifeline::Flag* Tracked::Flag() const {
  Lifeline::Flag* flag = flag_.load(std::memory_order_acquire);
  if (flag) return flag;
  auto* made = new Lifeline::Flag;
  // If another thread was faster, the exchange fails and loads that thread's flag into flag; our
  // own is dropped, so all share one.
  if (flag_.compare_exchange_strong(flag, made, std::memory_order_acq_rel)) return made;
  delete made;
  return flag;
}

}  // namespace Veltro
