/*
 * Runs Download against a sandbox server, without the queue of DownloadScheduler. Run submits the
 * coroutine itself, steps frames until the outcome is settled, and returns the failure, while the
 * progress gathers in the fixture.
 */
#include "platform/downloads/Download.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "backend/transport/PingConnectivity.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/TestFrames.h"
#include "platform/downloads/DownloadException.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using testing::Contains;

class DownloadTest : public testing::Test {
 protected:
  // Empty when it was successful.
  Failure Run(const Ref<Lumen::DownloadHandler>& handler, TimeSpan progressUpdateInterval = {}) {
    const auto download =
        MakeRef<Download>(server.Url("/file"), handler, Scheduler::Instance(), progressUpdateInterval);
    Failure failure;
    const DownloadOutcome outcome = download->Outcome();
    outcome->Fail([&](const Failure& why) { failure = why; });
    // Listens before the coroutine is submitted, so that early progress isn't missed.
    outcome->Progress([this](float now) { progress.push_back(now); });
    Scheduler::Instance()->SubmitCoroutine(download->Execute());
    Lumen::StepUntil([&] { return outcome->State() != PromiseState::Pending; });
    return failure;
  }

  Server server;
  std::vector<float> progress;
};

TEST_F(DownloadTest, LooksTheProgressUpWhereTheHandlerDoesNotTellIt) {
  // 8 << 20 is 8 MiB, meant to take long enough for a look each millisecond to find a value
  // between 0 and 1.
  server.Serve("/file", [](const ServerRequest&) { return ServerAnswer{.Body = std::string(8 << 20, '.')}; });
  EXPECT_EQ(Run(MakeRef<Lumen::MemoryDownload>(), TimeSpan::FromMilliseconds(1)), nullptr);
  EXPECT_THAT(progress, Contains(testing::AllOf(testing::Gt(0), testing::Lt(1))));
}

TEST_F(DownloadTest, SaysWhatTheServerSays) {
  // Nothing is served at this address, hence the 404. The cast gives null for another kind of
  // failure, and the assertion stops before it is used.
  const auto error = dynamic_pointer_cast<const DownloadException>(Run(MakeRef<Lumen::MemoryDownload>()));
  ASSERT_TRUE(error);
  EXPECT_EQ(error->HttpStatusCode, 404);
  EXPECT_THAT(error->what(), testing::HasSubstr("404"));
}

TEST_F(DownloadTest, AClosedStreamCannotBeCompleted) {
  const auto output = MakeRef<Lumen::MemoryStream>();
  output->Close();
  // Since it may resume, Prepare looks at the stream and refuses a closed one before the request
  // is sent.
  const Failure failure = Run(MakeRef<DownloadHandlerStream>(output, true));
  EXPECT_TRUE(dynamic_pointer_cast<const OperationAbortedException>(failure));
  EXPECT_STREQ(failure->what(), "Download is cancelled due to closed stream");
}

}  // namespace
}  // namespace Veltro
