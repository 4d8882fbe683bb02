#pragma once

#include <functional>

#include "base/Classes.h"
#include "base/Event.h"
#include "framework/statemachine/IStateComponent.h"

namespace Veltro {

class StateMachineDriver;
class TransitionInfo;

// Hands a trigger's payload to a component, if that takes it. Empty for a trigger without one.
using PayloadCarrier = std::function<void(IStateComponent&)>;

// What the state machine attaches to a trigger: it runs one transition. Once it is gone, the trigger does
// nothing again.
class TransitionHandler : public Tracked {
 public:
  TransitionHandler(Ref<StateMachineDriver> driver, Ref<TransitionInfo> transition)
      : driver_(std::move(driver)), transition_(std::move(transition)) {}

  void HandleTransition() { Run({}); }

  template <class TPayload>
  void HandleTransitionWithPayload(Passed<TPayload> payload) {
    Run([payload = TPayload(payload)](IStateComponent& component) {
      if (auto* taker = dynamic_cast<IStateComponentWithPayload<TPayload>*>(&component)) {
        taker->SetPayload(payload);
      }
    });
  }

 private:
  void Run(const PayloadCarrier& payload);

  Ref<StateMachineDriver> driver_;
  Ref<TransitionInfo> transition_;
};

class AnyTrigger {
 public:
  virtual ~AnyTrigger() = default;
  virtual void Attach(TransitionHandler& handler) = 0;
};

// A presenter's way out of its state. Screens know nothing of each other: the state graph says where each
// trigger leads, and only while its state is entered does firing it do anything.
//
//   Trigger<> Closed;
//   Trigger<Ref<IProduct>> Chosen;
//   ...
//   Closed.Fire();
template <class... Payload>
class Trigger : public AnyTrigger, public Event<Payload...> {
  static_assert(sizeof...(Payload) <= 1, "A trigger hands over one value at most");

 public:
  void Fire(Passed<Payload>... payload) const { this->Raise(payload...); }

  void Attach(TransitionHandler& handler) override {
    if constexpr (sizeof...(Payload) == 0) {
      this->Add(&handler, &TransitionHandler::HandleTransition);
    } else {
      this->Add(&handler, &TransitionHandler::HandleTransitionWithPayload<Payload...>);
    }
  }
};

template <>
struct TriggerTrait<Trigger<>> {
  static constexpr bool Is = true;
  using Payload = void;
  using Base = AnyTrigger;
};
template <class TPayload>
struct TriggerTrait<Trigger<TPayload>> {
  static constexpr bool Is = true;
  using Payload = TPayload;
  using Base = AnyTrigger;
};

}  // namespace Veltro
