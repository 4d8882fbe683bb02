#pragma once

#include "base/Event.h"
#include "base/Json.h"
#include "games/kit/native/PavexEvent.h"
#include "games/kit/native/PavexMethod.h"

namespace Veltro {

// The narrow channel between the lobby and a running game: names and JSON, whatever they mean.
class IPavexNative {
 public:
  virtual ~IPavexNative() = default;

  // Both give the game's answer as it stands.
  virtual Text Publish(const PavexMethod& method, const Text& parameters) = 0;
  virtual Text Publish(const PavexTestMethod& method, const Text& parameters) = 0;

  // The handler gets an object, on the thread that the engine tells the event on.
  virtual void Subscribe(const PavexEvent& event, Listener<KeptJson> handler) = 0;
  virtual void Unsubscribe(const PavexEvent& event) = 0;  // all its handlers
  virtual void UnsubscribeAll() = 0;

  virtual void Render() = 0;

  // Ends the channel. What the engine still tells reaches nobody.
  virtual void Dispose() = 0;
};

}  // namespace Veltro
