#pragma once

#include "backend/transport/IHttpRequestFactory.h"
#include "backend/transport/RestConnectionFactory.h"
#include "backend/transport/ServiceAddress.h"
#include "core/threads/Scheduler.h"
#include "framework/mvp/Model.h"

namespace Veltro {

struct InitData;

// Keeps the address of a model's client: the service answers at the backend's host, which is known once a
// session has started.
class ModelClientAddress : public Tracked {
 public:
  void Connect(const Model& owner);  // when the owner is initialised
  Text Token() const;                // of the running app

 private:
  virtual ServiceAddress& Address() = 0;
  void OnSessionStart(const Ref<const InitData>&);

  Lumen::Handle<const Model> owner_;
};

// A model's own client of a small service.
//
//   ModelClient<ThermometerApi> api_;
//   api_.Connect(*this);
//   api_->ThermometerGet(api_.Token())->Then(this, &ThermometerModel::TakeConfiguration);
template <class Api>
class ModelClient final : public ModelClientAddress {
 public:
  Api* operator->() { return &api_; }

 private:
  ServiceAddress& Address() override { return api_; }

  Api api_{MakeRef<RestRequestFactory>(MakeRef<RestConnectionFactory>(Scheduler::Instance()))};
};

}  // namespace Veltro
