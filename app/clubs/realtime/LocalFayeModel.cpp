/*
 * Wraps a FayeService as a model: it creates the service, lets it work on each update of the
 * locator, and keeps track of whether it is connected. Its errors go to the telemetry model.
 */
#include "app/clubs/realtime/LocalFayeModel.h"

#include "backend/realtime/LocalFayeService.h"
#include "base/Clock.h"
#include "bridges/telemetry/INewRelicModel.h"
#include "core/log/Log.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

using Norvik::Faye::Impl::FayeService;

void LocalFayeModel::Initialize() {
  Log::Debug(this, "{0} Initialize", DebugKey());
  service_ = MakeRef<FayeService>(VeltroContext()->AnalyticsEvents());
  service_->ConnectedAndSubscribed.Add(this, &LocalFayeModel::OnConnectedAndSubscribed);
  service_->Disconnected.Add(this, &LocalFayeModel::OnDisconnected);
  service_->InternalError.Add(this, &LocalFayeModel::OnInternalError);
  // The service does its waiting work here, in step with the models' updates.
  ModelLocator().OnUpdate.Add(service_.Get(), &FayeLink::RunActions);
}

void LocalFayeModel::Dispose() {
  // Has to come before the service is let go, since the event is bound to that very object.
  ModelLocator().OnUpdate.Remove(service_.Get(), &FayeLink::RunActions);
  service_ = nullptr;
}

Ref<Norvik::Faye::IFayeService> LocalFayeModel::Service() const { return service_; }

void LocalFayeModel::StartFaye() {
  Log::Debug(this, "{0}: StartFaye", DebugKey());
  service_->StartFaye();
}

void LocalFayeModel::StopFaye() {
  Log::Debug(this, "{0} StopFaye: {1}", DebugKey(), Clock::Current().LocalNow().TimeText());
  service_->StopFaye(false);
}

void LocalFayeModel::OnConnectedAndSubscribed() {
  Log::Debug(this, "{0} OnConnectedAndSubscribed", DebugKey());
  // Set before the event, so a listener that asks IsConnected() gets true.
  isConnected_ = true;
  Connected.Raise();
}

void LocalFayeModel::OnInternalError(const Failure& exception) {
  Get<INewRelicModel>()->ReportException(exception->what(), FullText(exception));
}

}  // namespace Veltro
