/*
 * Sets up the economy models on a context whose services are test doubles, except for the router,
 * which is the real one. Tests publish records on the router and read the models or the recorded
 * calls, so the services are public members.
 */
#pragma once

#include "app/economy/LevelModel.h"
#include "app/economy/LevelUpModel.h"
#include "app/economy/UserModel.h"
#include "app/economy/WalletModel.h"
#include "app/economy/bonuses/BonusModel.h"
#include "app/payments/TestShop.h"
#include "backend/api/TestEbrix.h"
#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "framework/mvp/ModelLocator.h"
#include "games/kit/host/TestPavexModel.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {

// The models that follow the player's record, for tests that publish it.
class TestEconomy final : public ModelLocator {
 public:
  const Ref<DataRouterService> Router = MakeRef<DataRouterService>();
  const Ref<TestEbrix> Ebrix = MakeRef<TestEbrix>();
  const Ref<TestUser> User = MakeRef<TestUser>();
  const Ref<TestShop> Shop = MakeRef<TestShop>();
  const Ref<Veltro::VeltroContext> Context = MakeRef<Veltro::VeltroContext>();

 private:
  void CreateModels() override {
    // The services are registered and the context is set before any model is added, because the
    // models subscribe to the router and the user service when they initialize. A model that uses
    // a further service needs it registered here too.
    Context->Register<IDataRouterService>(ServiceType::Public, Router);
    Context->Register<IEbrixService>(ServiceType::Public, Ebrix);
    Context->Register<IUserService>(ServiceType::Public, User);
    Context->Register<IPaymentsService>(ServiceType::Public, Shop);
    SetVeltroContext(Context);
    AddModel<TestPavexModel>();
    AddModel<BonusModel>();
    AddModel<LevelModel>();
    AddModel<UserModel>();
    AddModel<LevelUpModel>();
    AddModel<WalletModel>();
  }
};

}  // namespace Veltro
