#pragma once

#include "bridges/realtime/IFayeModel.h"
#include "core/threads/IDeferredCall.h"
#include "framework/mvp/Model.h"

namespace Veltro {

namespace Integration::Faye {
class IFayeService;
}

// Ends the connection when the player stays away for long, and brings it back when she returns.
class FayeModel : public Model, public virtual IFayeModel {
 public:
  void Initialize() override;
  void Dispose() override { StopTimer(stop_); }

  bool IsConnected() const override { return isConnected_; }
  Ref<IFayeConfiguration> FayeConfiguration() const override { return configuration_; }
  void SetFayeConfiguration(Ref<IFayeConfiguration> configuration) override {
    configuration_ = std::move(configuration);
  }

  void TryConnectFaye() override;
  void StartFaye() override;
  void StopFaye() override;

 protected:
  virtual void OnConnectedAndSubscribed();

 private:
  void WhenDisconnected();
  void WhenPaused(bool paused);
  void StopInBackground();

  Ref<Integration::Faye::IFayeService> pushes_;  // none where the feature is off
  Ref<IFayeConfiguration> configuration_;
  Ref<IDeferredCall> stop_;
  bool isWanted_ = false;  // somebody has started it
  bool isConnecting_ = false;
  bool isConnected_ = false;
  bool startsAgain_ = false;  // when it is disconnected
};

}  // namespace Veltro
