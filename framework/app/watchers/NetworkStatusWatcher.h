#pragma once

#include "framework/app/watchers/WatcherBehaviour.h"
#include "lumen/assets/Template.h"

namespace Veltro {

class IErrorModel;
class INetworkReachability;

// Tells the player while there is no connection.
class NetworkStatusWatcher : public WatcherBehaviour {
 public:
  Ref<Lumen::Template> Prefab;  // what tells her
  Lumen::Handle<Lumen::Object> Parent;

 protected:
  void Initialize() override;
  void Dispose() override;

 private:
  void WhenReachabilityChanged(bool isReachable);
  void ShowLoss();
  void HideLoss();

  Lumen::Handle<IErrorModel> errors_;
  Ref<INetworkReachability> network_;
  Lumen::Handle<Lumen::Object> view_;
};

}  // namespace Veltro
