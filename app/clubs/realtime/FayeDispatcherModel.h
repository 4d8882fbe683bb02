/*
 * Declares the dispatcher that listens to the push channels and owns the routers through which
 * subscribers get their records.
 */
#pragma once

#include "app/clubs/realtime/IFayeDispatcherModel.h"
#include "base/Json.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class FayeDispatcherModel final : public Model, public virtual IFayeDispatcherModel {
 public:
  void Initialize() override;

 protected:
  RouterCollection& Routers() override { return routers_; }

 private:
  void OnMessageReceived(const std::string& name, const KeptJson& message);

  RouterCollection routers_;
};

}  // namespace Veltro
