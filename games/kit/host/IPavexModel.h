#pragma once

#include "framework/mvp/BindableProperty.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

class IBetConfiguration;
class IGameSession;
class IPavexGame;
class IPavexGameState;
struct DestroyedPayload;
using IDestroyedPayload = const DestroyedPayload;

// Hosts the slot game of the moment. Without one, its values are absent.
class IPavexModel : public virtual IModel {
 public:
  Event<Ref<IDestroyedPayload>> Destroyed;

  virtual void EndGame(bool immediate) = 0;
  virtual void Pause(bool paused) = 0;
  virtual void StopAutospins() = 0;

  virtual Ref<IBetConfiguration> CurrentBet() const = 0;
  virtual Ref<IPavexGame> CurrentGame() const = 0;
  virtual Ref<IPavexGameState> CurrentGameState() const = 0;
  virtual Ref<IGameSession> CurrentGameSession() const = 0;
  virtual IMutableBindableProperty<bool>& SceneLoaded() = 0;
};

}  // namespace Veltro
