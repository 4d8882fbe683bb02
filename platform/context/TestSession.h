/*
 * Sets up a session with a local test server and waits until its start is settled. The context
 * must already have a router, since both the user service and the backend service are built on it.
 * Both are registered before Init, so whatever runs during the session start can find them.
 */
#pragma once

#include "backend/api/Ebrix.h"
#include "backend/api/EbrixRequestFactory.h"
#include "backend/api/EbrixService.h"
#include "backend/routing/UserService.h"
#include "backend/transport/PingConnectivity.h"
#include "backend/transport/RestConnectionFactory.h"
#include "bridges/telemetry/TestMonitoring.h"
#include "contracts/session/InitData.h"
#include "core/threads/Scheduler.h"
#include "core/utilities/Time.h"
#include "lumen/net/Tls.h"
#include "lumen/scene/TestFrames.h"
#include "platform/context/ApplicationContext.h"
#include "platform/context/VeltroContext.h"
#include "platform/device/facts/LanguageUtil.h"
#include "sandbox/server/Server.h"

namespace Veltro {

// Gives the context, which has a router, a new player and the way to that server's backend. For tests that
// want real answers.
inline void OpenSession(VeltroContext& context, const Server& server, TestClock& clock) {
  // The server's authority and the ping address are in place before the first request goes out.
  Lumen::Tls::Trust(Server::Authority());
  PingConnectivity& network = PingConnectivity::Instance();
  network.Scheduler = Scheduler::Instance();
  network.PingUrl = server.Url("/ping");

  // Shared by the two services but not registered, so App() on the context is unaffected.
  const auto app = MakeRef<ApplicationContext>();
  const auto user = MakeRef<UserService>(MakeRef<UserManager>(), context.Router(), app->PersistentStore(),
                                         MakeRef<LanguageUtils>());
  const auto client = MakeRef<Ebrix>(MakeRef<EbrixRequestFactory>(Platform::Android, "1.2", "t1", "d1"),
                                     MakeRef<RestConnectionFactory>(Scheduler::Instance()), MakeRef<Time>());
  const auto ebrix = MakeRef<EbrixService>(client, context.Router(), MakeRef<TestMonitoring>(), app, user);
  context.Register<IUserService>(ServiceType::Public, user);
  context.Register<IEbrixService>(ServiceType::Public, ebrix);
  // The token is the one the request factory above was given.
  const auto session = ebrix->Init(EnvironmentType::Staging, server.Url(), {}, "t1");
  // Steps the test clock until the promise leaves Pending. A failed start ends the wait as well,
  // so success is for the test to check.
  Lumen::StepInTime(clock, [&] { return session->State() != PromiseState::Pending; });
}

}  // namespace Veltro
