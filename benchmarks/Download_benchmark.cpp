/*
 * Measures how fast a package of 256 MB arrives from a server in the same process. GamePackage
 * fills and serves the contents; ReceiveAPackage merely counts the bytes of a plain web request,
 * while DownloadAPackage runs the app's own download into a file that may hold the beginning
 * already. Both step the world until the transfer is over and then check the result, so a broken
 * transfer can't pass for a fast one.
 */
#include <benchmark/benchmark.h>

#include "backend/transport/PingConnectivity.h"
#include "core/threads/Scheduler.h"
#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/scene/World.h"
#include "platform/downloads/DownloadBuilder.h"
#include "platform/downloads/DownloadHandlerStream.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using Lumen::FileStream;

constexpr std::size_t Size = 256 << 20;

// Always sends everything, whatever part it is asked for.
struct GamePackage {
  GamePackage() {
    // Marks every 64th byte with the number of its block. The low byte of i >> 6 repeats after 16
    // KB, so the higher shifts are mixed in: offset 0 gives 0, but offset 16,384 gives 0 ^ 1 = 1.
    // A piece written 16 KB off its place is therefore noticed.
    for (std::size_t i = 0; i < Size; i += 64) contents[i] = static_cast<char>(i >> 6 ^ i >> 14 ^ i >> 22);
    server.Serve("/package", [this](const ServerRequest&) { return ServerAnswer{.Body = contents}; });
    server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Body = "OK"}; });
    PingConnectivity::Instance().Scheduler = Scheduler::Instance();
    PingConnectivity::Instance().PingUrl = server.Url("/ping");
    PingConnectivity::Instance().SetNetworkReachableStatus(NetworkReachabilityState::Reachable);
  }

  std::string contents = std::string(Size, '.');
  // Declared after the contents and so destroyed before them, since its answers read them through
  // this.
  Server server;
};

// The measure for the others, which should take at most 1.5 times and twice as long.
void ReceiveAPackage(benchmark::State& state) {
  struct Counter : Lumen::DownloadHandler {
    bool WhenReceived(std::string_view bytes) override {
      // Drops the bytes once they are counted, so that no writing to disk is in the measure.
      received += bytes.size();
      return true;
    }
    std::size_t received = 0;
  };
  GamePackage package;
  for (auto _ : state) {
    const auto counter = MakeRef<Counter>();
    const auto request = Lumen::WebRequest::Make("GET", package.server.Url("/package"), {}, counter)->Send();
    while (!request->Done()) Lumen::World::Step(0.02);
    if (counter->received != Size) state.SkipWithError("Something got lost");
  }
  state.SetBytesProcessed(state.iterations() * Size);
}
BENCHMARK(ReceiveAPackage)->Unit(benchmark::kMillisecond)->UseRealTime();

void DownloadAPackage(benchmark::State& state) {
  const std::size_t already = static_cast<std::size_t>(state.range(0)) << 20;
  GamePackage package;
  const Lumen::TestFolders folders;
  const auto file = folders.Root() / "package";
  const DownloadBuilder settings{
      .Url = package.server.Url("/package"), .HandlerFactory = [&] {
        return MakeRef<DownloadHandlerStream>(
            MakeRef<FileStream>(file, FileStream::Mode::OpenOrCreate, FileStream::Access::ReadWrite), true);
      }};
  for (auto _ : state) {
    state.PauseTiming();
    // Each iteration starts from the first part of the package again, or from an empty file for 0.
    // Otherwise the second would find the whole package there.
    Lumen::Files::Write(file, std::string_view(package.contents).substr(0, already));
    state.ResumeTiming();
    const auto download = settings.Build(Scheduler::Instance());
    Scheduler::Instance()->SubmitCoroutine(download->Execute());
    while (download->Outcome()->State() == PromiseState::Pending) Lumen::World::Step(0.02);
    state.PauseTiming();
    // The loop above also ends when the download fails, and this comparison then reports it.
    if (Lumen::Files::Read(file) != package.contents) state.SkipWithError("The file isn't the package");
    state.ResumeTiming();
  }
  state.SetBytesProcessed(state.iterations() * Size);
}
BENCHMARK(DownloadAPackage)
    ->ArgName("MB there")
    ->Arg(0)
    ->Arg(200)
    ->Unit(benchmark::kMillisecond)
    ->UseRealTime();

}  // namespace
}  // namespace Veltro
