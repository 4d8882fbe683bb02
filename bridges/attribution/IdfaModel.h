/*
 * Declares the model that joins an experiment's answer, pushed to it by the router, with a
 * permission status that it pulls from the service whenever it is needed.
 */
#pragma once

#include "bridges/attribution/IIdfaModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

class IAppTrackingService;
class IDataRouterService;
struct AbTest;
struct InitData;

struct IdfaIABExperiments {
  static bool IsIdfaOnStartupEnabled(const List<Ref<const AbTest>>& abTests);
};

class IdfaModel final : public Model, public virtual IIdfaModel {
 public:
  IdfaModel(Ref<IDataRouterService> router, Ref<IAppTrackingService> appTrackingService);

  bool ShouldRequestIdfaOnStartup() const override;
  Veltro::AppTrackingStatus AppTrackingStatus() const override;
  Ref<Promise<>> RequestAppTrackingPermission() override;

 private:
  void WhenSessionStarts(const Ref<const InitData>& session);

  const Ref<IDataRouterService> router_;
  const Ref<IAppTrackingService> appTrackingService_;
  // Stays false until a session arrives, and each new session overwrites it.
  bool isWanted_ = false;
};

}  // namespace Veltro
