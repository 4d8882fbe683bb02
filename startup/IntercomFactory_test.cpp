/*
 * Follows one messenger through its life: a player before the configuration, the configuration, a
 * second player, the log levels and the configuration's withdrawal. A test messenger records the
 * calls it gets as text, which is compared after each step.
 */
#include "startup/IntercomFactory.h"

#include <gtest/gtest.h>

#include "backend/routing/DataRouterService.h"
#include "backend/routing/TestUser.h"
#include "bridges/support/TestMessenger.h"
#include "contracts/session/ServerConfiguration.h"
#include "core/threads/LumenHelper.h"
#include "platform/context/VeltroContext.h"

namespace Veltro {
namespace {

TEST(IntercomFactoryTest, EachPlayerHasConversationsOfTheirOwn) {
  const auto user = MakeRef<TestUser>("42");
  const auto lifecycle = MakeRef<Infrastructure::ILumenLifecycle>();
  VeltroContext context;
  // The factory asks the context for these three services in Create, so they are registered first.
  context.Register<IDataRouterService>(ServiceType::Public, MakeRef<DataRouterService>());
  context.Register<IUserService>(ServiceType::Public, user);
  context.Register(ServiceType::Internal, lifecycle);
  const auto vendor = MakeRef<TestMessenger>();
  IntercomFactory factory(context, vendor);
  const auto messenger = factory.Create();

  user->UserChanged.Raise(user->Player());
  EXPECT_EQ(vendor->TakeCalls(), "");
  const auto configuration = MakeRef<IntercomIoConfiguration>();
  configuration->ApiKey = "k";
  configuration->AppId = "a";
  context.Router()->Publish<IIntercomIoConfiguration>(configuration);
  // TakeCalls also empties the record, so each comparison covers only what came since the last
  // one.
  EXPECT_EQ(vendor->TakeCalls(), "open k/a register 42//0 hide ");
  // The new id is set before the event, as the handlers read the player when it is raised.
  user->AccountId = "43";
  user->UserChanged.Raise(user->Player());
  EXPECT_EQ(vendor->TakeCalls(), "close open k/a register 43//0 hide ");
  context.SetLogLevel(LogLevel::Info);
  EXPECT_TRUE(messenger->DebugLogs());
  context.SetLogLevel(LogLevel::None);
  EXPECT_FALSE(messenger->DebugLogs());

  context.Router()->Publish<IIntercomIoConfiguration>(nullptr);
  user->UserChanged.Raise(user->Player());
  // One close only: the player's change after the withdrawal adds nothing.
  EXPECT_EQ(vendor->TakeCalls(), "close ");
}

}  // namespace
}  // namespace Veltro
