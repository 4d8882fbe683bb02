#pragma once

#include <string>
#include <vector>

#include "base/TextMap.h"
#include "base/Tracked.h"

namespace Veltro {

class IDataRouterService;
class IDeepLinking;
class IEbrixService;
class IUserService;
class PromotionClaims;
struct InitData;

class IDeepLinkingService {
 public:
  virtual ~IDeepLinkingService() = default;
};

// Passes the link that has opened the app to the backend, and to whoever subscribes to it, once there is a
// session.
class DeepLinkingService final : public Tracked, public IDeepLinkingService {
 public:
  struct DeepLink {
    Ref<const TextMap> Parameters;
  };
  struct Answered {};  // by the backend, which may have given something for it

  DeepLinkingService(Ref<IDataRouterService> router, Ref<IEbrixService> ebrix, Ref<IUserService> user,
                     Ref<IDeepLinking> deepLinking);

  std::vector<std::string> Exclusions;  // links with one of these parameters stay here

  void WhenPaused(bool paused);
  void WhenDestroyed();

 private:
  void WhenSessionStarts(const Ref<const InitData>&);
  void CheckForDeepLink();

  const Ref<IDataRouterService> router_;
  const Ref<IDeepLinking> deepLinking_;
  const Ref<PromotionClaims> claims_;
  bool isInitialised_ = false;
};

}  // namespace Veltro
