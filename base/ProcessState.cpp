/*
 * Keeps the registered ProcessState objects in a linked list and runs their resets in two passes,
 * objects before services.
 */
#include "base/ProcessState.h"

#include <initializer_list>

namespace Veltro {
namespace {

// Constant-initialized, so it is ready before the constructor of any static object links itself
// in.
constinit ProcessState* firstState = nullptr;

}  // namespace

ProcessState::ProcessState(void (*reset)(), Order order) : reset_(reset), order_(order), next_(firstState) {
  firstState = this;
}

void ResetForTests() {
  for (const auto order : {ProcessState::Order::Objects, ProcessState::Order::Services}) {
    for (const ProcessState* state = firstState; state; state = state->next_) {
      if (state->order_ == order) state->reset_();
    }
  }
}

}  // namespace Veltro
