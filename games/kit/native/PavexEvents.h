/*
 * Declares the listener that raises a channel's events as typed payloads. Both forms of Hear serve
 * the constructor alone: one raises a given event, the other calls whatever it is handed.
 */
#pragma once

#include <optional>

#include "games/kit/native/IPavexEvents.h"
#include "games/kit/native/IPavexLogger.h"
#include "games/kit/native/IPavexNative.h"
#include "games/kit/payloads/PayloadTranslators.h"

namespace Veltro {

class PavexEvents final : public IPavexEvents {
 public:
  PavexEvents(Ref<IPavexNative> pavexNative, IPayloadTranslators& translators, Ref<IPavexLogger> logger);

  void Dispose() override;

 private:
  template <class Payload>
  void Hear(const PavexEvent& event, IPayloadReader<Payload> read, const Event<Ref<Payload>>& raised);
  template <class Payload, class Raise>
  void Hear(const PavexEvent& event, IPayloadReader<Payload> read, Raise raise);

  // Never null once constructed. Dispose clears its handlers but doesn't dispose the channel.
  const Ref<IPavexNative> native_;
  const Ref<IPavexLogger> logger_;
  // What still waits for the main thread when it ends concerns nobody.
  std::optional<Tracked> game_{std::in_place};
};

}  // namespace Veltro
