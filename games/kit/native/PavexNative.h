#pragma once

#include "games/kit/native/IPavexLogger.h"
#include "games/kit/native/IPavexNative.h"
#include "games/kit/native/IPavexPlatform.h"

namespace Veltro {

// The newest channel is the one that hears events.
class PavexNative final : public IPavexNative {
 public:
  PavexNative(Ref<IPavexPlatform> platform, Ref<IPavexRenderer> renderer, Ref<IPavexLogger> logger);
  PavexNative(const PavexNative&) = delete;
  ~PavexNative() override;

  Text Publish(const PavexMethod& method, const Text& parameters) override;
  Text Publish(const PavexTestMethod& method, const Text& parameters) override;
  void Subscribe(const PavexEvent& event, Listener<KeptJson> handler) override;
  void Unsubscribe(const PavexEvent& event) override;
  void UnsubscribeAll() override;
  void Render() override;
  void Dispose() override;

  // What engines call, on any thread and at any moment.
  static void EventCallbackHandler(const char* name, const char* values);

 private:
  class Subscriptions;

  Text Publish(std::string_view method, const Text& parameters, bool logs);
  void Leave();  // it is no longer the current one

  const Ref<IPavexPlatform> platform_;
  const Ref<IPavexRenderer> renderer_;
  const Ref<IPavexLogger> logger_;
  const std::shared_ptr<Subscriptions> subscriptions_;  // an event that is under way keeps them
};

}  // namespace Veltro
