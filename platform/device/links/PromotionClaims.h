#pragma once

#include <functional>
#include <vector>

#include "base/TextMap.h"
#include "core/promises/Promise.h"

namespace Veltro {

class IDataRouterService;
class IUserService;
struct MobilePayloadSentData;

// Tells the backend of the links and pushes that have opened the app, for which it may give something. So
// each is told until the backend has answered.
class PromotionClaims final : public Tracked {
 public:
  using Sender = std::function<Ref<Promise<Ref<const MobilePayloadSentData>>>(Ref<TextMap>)>;

  PromotionClaims(Ref<IDataRouterService> router, Ref<IUserService> user, Sender send)
      : router_(std::move(router)), user_(std::move(user)), send_(std::move(send)) {}

  void Send(const Ref<const TextMap>& parameters);
  void SendAgain();  // with each session start: what has failed for the same player

 private:
  const Ref<IDataRouterService> router_;
  const Ref<IUserService> user_;
  const Sender send_;
  std::vector<std::function<void()>> failed_;  // each sends one again
};

}  // namespace Veltro
