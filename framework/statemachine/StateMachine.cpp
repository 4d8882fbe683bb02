/*
 * Ties a state machine to the life of a scene component: creation builds the configuration from
 * its fields, start enters the initial state, and destruction disposes of the machine. The public
 * Initialize and Dispose only warn, as these hooks do the work through StateMachineInternal.
 */
#include "framework/statemachine/StateMachine.h"

#include "framework/statemachine/IAssetsProvider.h"
#include "framework/statemachine/MessageBus.h"
#include "lumen/device/EngineLog.h"

namespace Veltro {

DESCRIBE(StateMachine, (Lumen::Component),
         (CanvasManager, StateMachineInfo, InitialStateInfo, AssetManagerComponent))

void StateMachine::Initialize(const Ref<IStateMachineConfiguration>&) {
  Lumen::EngineLog::Warning(
      "Initialize is called automatically when the component starts and should not be called directly", this);
}

void StateMachine::Dispose() {
  Lumen::EngineLog::Warning(
      "Dispose is called automatically when the component is destroyed and should not be called directly",
      this);
}

void StateMachine::WhenCreated() {
  const auto configuration = MakeRef<StateMachineConfiguration>();
  configuration->AssetManagerComponent = AssetManagerComponent;
  configuration->CanvasManager = CanvasManager;
  configuration->StateMachineInfo = StateMachineInfo;
  configuration->InitialStateInfo = InitialStateInfo;
  // Each machine makes its own bus, so its messages stay among its components.
  configuration->MessageBus = MakeRef<MessageBus>();
  // Qualified, because the plain name would reach the override above, which only warns.
  StateMachineInternal::Initialize(configuration);
}

}  // namespace Veltro
