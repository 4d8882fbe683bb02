#pragma once

#include "app/economy/UserModel.h"
#include "app/economy/WalletModel.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "framework/mvp/ModelLocator.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {

// The models that follow the player's record, for tests that publish it.
class TestEconomy final : public ModelLocator {
 public:
  const Ref<DataRouterService> Router = MakeRef<DataRouterService>();
  const Ref<TestEbrix> Ebrix = MakeRef<TestEbrix>();
  const Ref<TestUser> User = MakeRef<TestUser>();

 private:
  void CreateModels() override {
    const auto context = MakeRef<VeltroContext>();
    context->Register<IDataRouterService>(ServiceType::Public, Router);
    context->Register<IEbrixService>(ServiceType::Public, Ebrix);
    context->Register<IUserService>(ServiceType::Public, User);
    SetVeltroContext(context);
    AddModel<UserModel>();
    AddModel<WalletModel>();
  }
};

}  // namespace Veltro
