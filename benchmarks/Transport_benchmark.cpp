/*
 * Sends requests through the real connection code to a local server that answers well, late,
 * brokenly or not at all. It checks that each promise is settled once and that memory doesn't
 * grow, and it times the traffic. Backend owns the servers and the counters, SendAll keeps a
 * limited number of requests under way, and the world's steps move everything forward. A second
 * benchmark times single good requests, one after the other.
 */
#include <benchmark/benchmark.h>
#include <malloc.h>

#include "backend/transport/JsonResponse.h"
#include "backend/transport/PingConnectivity.h"
#include "backend/transport/RestConnectionFactory.h"
#include "backend/transport/UrlVariables.h"
#include "base/Clock.h"
#include "core/threads/Scheduler.h"
#include "lumen/scene/World.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

enum class Fate { Fine, Cut, Delayed, Refused, Broken };

// The parameter only makes five distinct types of one answer, because connections are cached and
// looked up by the type of the answer.
template <Fate>
struct Answer : JsonResponseOf<Text> {
  Answer() {
    this->Parser = [](const std::optional<JsonValue>& json) { return (*json)["name"].AsText(); };
  }
};

// The backend on its worst day.
struct Backend {
  Backend() {
    const auto answer = [](const ServerRequest&) { return ServerAnswer{.Body = R"({"name":"Ann"})"}; };
    server.Serve("/fine", answer);
    server.Serve("/cut", answer);
    server.Serve("/delayed", [](const ServerRequest&, const Server::Reply& reply) {
      // The handler returns without an answer. The timer keeps its own copy of reply and uses it 5
      // ms later.
      Clock::Current().StartTimer(TimeSpan::FromMilliseconds(5),
                                  [reply] { reply({.Body = R"({"name":"Ann"})"}); });
    });
    server.Serve("/broken", [](const ServerRequest&) { return ServerAnswer{.Body = R"({"name":)"}; });
    server.Serve("/ping", [](const ServerRequest&) { return ServerAnswer{.Body = "OK"}; });
    // Its address is still used below for /refused, where nobody listens any more.
    closed.Stop();
    PingConnectivity::Instance().Scheduler = Scheduler::Instance();
    PingConnectivity::Instance().PingUrl = server.Url("/ping");
    connections.Cache<Answer<Fate::Fine>>(server.Url("/fine"));
    connections.Cache<Answer<Fate::Cut>>(server.Url("/cut"));
    connections.Cache<Answer<Fate::Delayed>>(server.Url("/delayed"));
    connections.Cache<Answer<Fate::Refused>>(closed.Url("/refused"));
    connections.Cache<Answer<Fate::Broken>>(server.Url("/broken"));
  }

  // The ping singleton outlives this object, whose server it has been pointed at.
  ~Backend() { PingConnectivity::Instance().Shutdown(); }

  template <Fate fate>
  void Send() {
    const auto request = MakeRef<HttpFormDataRequest>();
    request->FormData.Add("name", "Ann");
    connections.Post<Answer<fate>>(request)
        ->Then([this](const Ref<Answer<fate>>&) { ++good; })
        ->Fail([this](const Failure&) { ++bad; });
  }

  // Every second request has bad luck.
  void Send(int number) {
    // Even numbers are fine. Of the odd ones 1 is cut, 3 delayed, 5 refused and 7 broken, and 9
    // starts over with cut.
    if (number % 2 == 0) return Send<Fate::Fine>();
    switch (number / 2 % 4) {
      case 0:
        server.CutNext("/cut");
        return Send<Fate::Cut>();
      case 1:
        return Send<Fate::Delayed>();
      case 2:
        return Send<Fate::Refused>();
      default:
        return Send<Fate::Broken>();
    }
  }

  void SendAll(int first, int last) {
    constexpr int AtOnce = 50;
    while (good + bad < last) {
      while (first < last && first - good - bad < AtOnce) Send(first++);
      Lumen::World::Step(1);  // so that waits for another attempt are short
    }
  }

  Server server;
  Server closed;
  RestConnectionFactory connections{Scheduler::Instance()};
  int good = 0;
  int bad = 0;
};

void SendThroughABadNetwork(benchmark::State& state) {
  constexpr int WarmUp = 2000;  // the server keeps some requests
  constexpr int Last = WarmUp + 10'000;
  // 1,048,576 bytes, or about 105 for each of the 10,000 requests after the warm-up.
  constexpr std::size_t Noise = 1 << 20;
  for (auto _ : state) {
    Backend backend;
    backend.SendAll(0, WarmUp);
    const std::size_t before = mallinfo2().uordblks;
    backend.SendAll(WarmUp, Last);
    for (int i = 0; i < 100; ++i) Lumen::World::Step(1);  // whatever settles twice does it now
    if (mallinfo2().uordblks > before + Noise) state.SkipWithError("Requests leave something behind");
    // Of eight requests in a row six must succeed: the four fine ones, the delayed one and the cut
    // one, which gets through on another attempt. For 12,000 that makes 9,000 good and 3,000 bad.
    if (backend.good != Last * 3 / 4 || backend.bad != Last / 4) {
      state.SkipWithError("Not every promise was settled once, and as it should");
    }
  }
  state.SetItemsProcessed(state.iterations() * Last);
}
BENCHMARK(SendThroughABadNetwork)->Unit(benchmark::kMillisecond)->UseRealTime();

void SendOneByOne(benchmark::State& state) {
  Backend backend;
  for (auto _ : state) {
    backend.Send<Fate::Fine>();
    // Watches only the good ones, so it ends when this request has succeeded.
    for (const int before = backend.good; backend.good == before;) Lumen::World::Step(1);
  }
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(SendOneByOne)->UseRealTime();

}  // namespace
}  // namespace Veltro
