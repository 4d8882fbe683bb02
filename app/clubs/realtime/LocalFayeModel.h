/*
 * Shares one push channel implementation among the features of the clubs; the two final classes
 * add an interface to be found by and a prefix for the log.
 */
#pragma once

#include "app/clubs/realtime/ILocalFayeModel.h"
#include "framework/mvp/Model.h"

namespace Veltro {

namespace Norvik::Faye::Impl {
class FayeService;
}

class LocalFayeModel : public Model, public virtual ILocalFayeModel {
 public:
  void Initialize() override;
  void Dispose() override;

  bool IsConnected() const override { return isConnected_; }
  // Null before Initialize and after Dispose.
  Ref<Norvik::Faye::IFayeService> Service() const override;
  void StartFaye() override;
  void StopFaye() override;

 protected:
  virtual const char* DebugKey() const { return "PALLOW FAYE:"; }

 private:
  void OnConnectedAndSubscribed();
  void OnDisconnected() { isConnected_ = false; }
  void OnInternalError(const Failure& exception);

  // Callers may hold on to it through Service() beyond the life of this model.
  Ref<Norvik::Faye::Impl::FayeService> service_;
  bool isConnected_ = false;
};

class ClubsFayeModel final : public LocalFayeModel, public virtual IClubsFayeModel {
 protected:
  const char* DebugKey() const override { return "CLUBS FAYE:"; }
};

class LeaguesFayeModel final : public LocalFayeModel, public virtual ILeaguesFayeModel {
 protected:
  const char* DebugKey() const override { return "LEAGUES FAYE:"; }
};

}  // namespace Veltro
