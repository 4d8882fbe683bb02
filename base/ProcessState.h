#pragma once

namespace Veltro {

// Whatever lives as long as the process says here how it returns to its first state, once, beside its
// definition. Tests start from there.
class ProcessState {
 public:
  enum class Order { Objects, Services };  // objects go first, since they may still use the services

  explicit ProcessState(void (*reset)(), Order order = Order::Services);

 private:
  friend void ResetForTests();

  void (*reset_)();
  Order order_;
  ProcessState* next_;
};

void ResetForTests();

}  // namespace Veltro
