/*
 * Sets the host of a model's client each time the router delivers session data, and asks the
 * running app for its token at each call. Connect must come first, because both steps go through
 * the owner that it stores.
 */
#include "framework/app/ModelClient.h"

#include "backend/routing/DataRouterService.h"
#include "contracts/session/InitData.h"
#include "framework/app/IApplicationConfigurationModel.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {

void ModelClientAddress::Connect(const Model& owner) {
  owner_ = &owner;
  owner.VeltroContext()->Router()->Subscribe<IInitData>(this, &ModelClientAddress::OnSessionStart);
}

Text ModelClientAddress::Token() const {
  const auto app = owner_->VeltroContext()->App();
  return app ? app->ApiToken() : Text();
}

void ModelClientAddress::OnSessionStart(const Ref<const InitData>&) {
  Address().Host = owner_->Get<IApplicationConfigurationModel>()->EbrixHost();
}

}  // namespace Veltro
