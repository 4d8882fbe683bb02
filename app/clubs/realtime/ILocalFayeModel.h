#pragma once

#include "backend/realtime/IFayeService.h"
#include "framework/mvp/IModelLocator.h"

namespace Veltro {

// A channel of pushes for one feature of the clubs.
class ILocalFayeModel : public virtual IModel {
 public:
  Event<> Connected;  // and subscribed

  virtual bool IsConnected() const = 0;
  virtual Ref<Norvik::Faye::IFayeService> Service() const = 0;
  virtual void StartFaye() = 0;
  virtual void StopFaye() = 0;
};

class IClubsFayeModel : public virtual ILocalFayeModel {};
class ILeaguesFayeModel : public virtual ILocalFayeModel {};

}  // namespace Veltro
