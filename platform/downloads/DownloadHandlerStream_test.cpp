/*
 * Fetches one answer from a sandbox server into a real file, through a stream that can be written
 * and then through one that can't, and checks that the handler either stores the contents or keeps
 * the reason.
 */
#include "platform/downloads/DownloadHandlerStream.h"

#include <gtest/gtest.h>

#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/net/WebRequest.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using Lumen::FileStream;

TEST(DownloadHandlerStreamTest, WritesTheAnswerAndSaysWhyItCannot) {
  Server server;
  server.Serve("/file", [](const ServerRequest&) { return ServerAnswer{.Body = "contents"}; });
  const Lumen::TestFolders folders;
  const auto path = folders.Root() / "file";
  // The order matters: the first round creates the file that the second opens for reading only,
  // and whose contents must survive.
  for (const bool writable : {true, false}) {
    const auto mode = writable ? FileStream::Mode::Create : FileStream::Mode::Open;
    const auto access = writable ? FileStream::Access::Write : FileStream::Access::Read;
    const auto handler = MakeRef<DownloadHandlerStream>(MakeRef<FileStream>(path, mode, access));
    float progress = 0;
    // Both base classes have a Progress, so the name must be qualified.
    handler->IDownloadProgress::Progress.Add([&](float now) { progress = now; });
    const auto request = Lumen::WebRequest::Make("GET", server.Url("/file"), {}, handler)->Send();
    request->Finish();
    EXPECT_EQ(request->NetworkError(), !writable);
    EXPECT_EQ(handler->Exception() == nullptr, writable);
    EXPECT_EQ(Lumen::Files::Read(path), "contents");
    EXPECT_EQ(progress, writable ? 1 : 0);
  }
}

}  // namespace
}  // namespace Veltro
