#pragma once

#include "contracts/session/ServerConfiguration.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// The app's connection for pushes.
class IFayeModel : public virtual IModel {
 public:
  Event<> Connected;

  virtual bool IsConnected() const = 0;
  virtual Ref<IFayeConfiguration> FayeConfiguration() const = 0;
  virtual void SetFayeConfiguration(Ref<IFayeConfiguration> configuration) = 0;

  virtual void TryConnectFaye() = 0;  // unless it is connected
  virtual void StartFaye() = 0;
  virtual void StopFaye() = 0;
};

}  // namespace Veltro
