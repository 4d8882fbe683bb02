#pragma once

#include <functional>
#include <vector>

#include "base/TextMap.h"
#include "core/promises/Promise.h"

namespace Veltro {

class IDataRouterService;
struct MobilePayloadSentData;

// Tells the backend of the links and pushes that have opened the app, for which it may give something. So
// each is told until the backend has answered.
class PromotionClaims final : public Tracked {
 public:
  using Sender = std::function<Ref<Promise<Ref<const MobilePayloadSentData>>>(Ref<TextMap>)>;

  PromotionClaims(Ref<IDataRouterService> router, Sender send)
      : router_(std::move(router)), send_(std::move(send)) {}

  void Send(const Ref<const TextMap>& parameters);
  void SendAgain();  // with each session start: what has failed

 private:
  const Ref<IDataRouterService> router_;
  const Sender send_;
  std::vector<Ref<const TextMap>> failed_;
};

}  // namespace Veltro
