#pragma once

#include "framework/statemachine/ICanvasManager.h"

namespace Veltro {

class IAssetManagerComponent;
class IMessageBus;

// What a state machine is built from.
struct StateMachineConfiguration {
  Lumen::Handle<IAssetManagerComponent> AssetManagerComponent;
  Lumen::Handle<ICanvasManager> CanvasManager;
  Ref<Veltro::StateMachineInfo> StateMachineInfo;
  Ref<StateInfo> InitialStateInfo;  // entered on start
  Ref<IMessageBus> MessageBus;
};
using IStateMachineConfiguration = const StateMachineConfiguration;

}  // namespace Veltro
