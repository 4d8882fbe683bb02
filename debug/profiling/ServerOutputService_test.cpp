#include "debug/profiling/ServerOutputService.h"

#include "debug/profiling/CounterService.h"
#include "debug/profiling/SamplingServiceTest.h"
#include "lumen/net/WebRequest.h"
#include "lumen/scene/TestFrames.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* Path = "/logger/logger.php";

struct OwnServer {
  Server server;
};

class ServerOutputServiceTest : OwnServer, public SamplingServiceTest {
 protected:
  ServerOutputServiceTest() {
    server.Serve(Path, [](const ServerRequest&) { return ServerAnswer{.Body = "Thanks"}; });
    ServerOutputService::SetDefaultServerUrl(server.Url(Path));
  }

  static void Test() {
    ServerOutputService::TestConnection();
    Lumen::StepUntil(&ServerOutputService::IsTested);
  }
  static void WaitForEnd() {
    Lumen::StepUntil(
        [] { return ServerOutputService::LastServerWriteState != ServerWriteState::InProgress; });
  }

  using OwnServer::server;
};

TEST_F(ServerOutputServiceTest, OnlyATestedServerGetsTexts) {
  CounterService::Decrement("Example1");
  CounterService::PrintCountersToServer(ServerSuccessAction::PrintUrl);
  EXPECT_THAT(ServerOutputService::ServiceCallLogs(), IsEmpty());
  Test();
  CounterService::PrintCountersToServer(ServerSuccessAction::PrintUrlAndStatusCode);
  WaitForEnd();

  const auto requests = server.Requests(Path);
  ASSERT_EQ(requests.size(), 2);  // the test, and the one text behind it
  EXPECT_EQ(requests[1].Method, "POST");
  EXPECT_EQ(requests[1].Target, "/logger/logger.php?title=Counters");
  EXPECT_EQ(requests[1].Header("Content-Type"), "application/json");
  EXPECT_EQ(requests[1].Body, "Counter\tValue\nExample1\t-1\n");
  const std::string url = server.Url(Path) + "?title=Counters";
  EXPECT_THAT(log, ElementsAre("Sending message 1 to " + url, "Result for message 1: OK"));
  const auto& [title, call] = ServerOutputService::ServiceCallLogs().at(0);
  EXPECT_EQ(std::tie(title, call.Url), std::make_tuple("Counters", url));
  EXPECT_EQ(call.Status, ServerCallStatus::Success);

  ServerOutputService::ResetServerUrl();
  EXPECT_FALSE(ServerOutputService::IsTested());
}

TEST_F(ServerOutputServiceTest, WhatTheServerRefusesCostsAWarning) {
  Test();
  server.AnswerNext(Path, {.Status = 500});
  ServerOutputService::SendMessage("First", "text", ServerSuccessAction::None);
  ServerOutputService::SendMessage("Second", "text", ServerSuccessAction::None);  // one at a time
  WaitForEnd();
  EXPECT_EQ(ServerOutputService::LastServerWriteState, ServerWriteState::Failure);
  EXPECT_THAT(log, ElementsAre(HasSubstr("500")));

  ServerOutputService::SendMessage("First", "text", ServerSuccessAction::PrintUrlAndResponse);
  WaitForEnd();
  EXPECT_EQ(log.back(), "Result for message 2: Thanks");
  EXPECT_EQ(ServerOutputService::ServiceCallLogs().size(), 1);
  EXPECT_EQ(server.Requests(Path).size(), 3);

  ServerOutputService::SendMessage("Bets & wins", "text", ServerSuccessAction::None);
  WaitForEnd();
  EXPECT_EQ(server.Requests(Path).back().Field("title"), "Bets & wins");
}

TEST_F(ServerOutputServiceTest, AnAddressThatHasChangedMeanwhileIsNotTested) {
  server.Hold(Path);
  ServerOutputService::TestConnection();
  server.Requests(Path, 1);
  ServerOutputService::SetServerUrl(server.Url("/nobody"));
  server.Release(Path);
  for (int other = 0; other < 5; ++other) {  // until the answer must be there
    Lumen::WebRequest::Get(server.Url())->Finish();
    Lumen::World::Step(0.02);
  }
  EXPECT_FALSE(ServerOutputService::IsTested());
}

}  // namespace
}  // namespace Veltro
