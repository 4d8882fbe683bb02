/*
 * Measures what a web page costs the main thread, once with a stream of messages in both
 * directions and once with moving pictures. Browsing serves the page from a local server, waits
 * until it is loaded and then paces the world at 60 frames a second. Its Step returns the length
 * of the world's step without the pause after it, and the benchmarks report that as their manual
 * time. Speed as the player sees it goes into the counters.
 */
#include "lumen/web/WebPage.h"

#include <benchmark/benchmark.h>

#include <algorithm>

#include "base/Clock.h"
#include "base/ProcessState.h"
#include "lumen/device/Screen.h"
#include "lumen/scene/FrameTime.h"
#include "lumen/scene/World.h"
#include "lumen/ui/Canvas.h"
#include "lumen/web/WebPageView.h"
#include "sandbox/server/Server.h"

namespace Veltro {
namespace {

using Lumen::WebPage;
using Lumen::World;

constexpr int Rate = 60;
// Five seconds, or 300 frames. The counters divide by this, so the benchmarks must run exactly so
// many iterations.
constexpr int Frames = 5 * Rate;

// A page in a loop of 60 frames a second, of which only the main thread's share is measured.
struct Browsing {
  explicit Browsing(const std::string& html) {
    server.Serve("/", [=](const ServerRequest&) {
      return ServerAnswer{.Body = html, .Headers = {{"Content-Type", "text/html"}}};
    });
    bool isLoaded = false;
    page->Loaded.Add([&](const std::string&, int) { isLoaded = true; });
    page->Load(server.Url("/"));
    while (!isLoaded) Step();
    // Another second, so that the work of starting up is over before anything is measured.
    for (int frame = 0; frame < Rate; ++frame) Step();
  }
  ~Browsing() {
    // The page has to go before the reset, not after it with the other members.
    page = nullptr;
    ResetForTests();
  }

  double Step() {
    Clock& clock = Clock::Current();
    const TimeSpan start = clock.Steady();
    World::Step(1.0 / Rate);
    const TimeSpan length = clock.Steady() - start;
    // Frames are due at fixed times, so a short delay is made up for by a shorter pause. After a
    // long one the rhythm starts anew: if 100 ms was the last due time and the step starts at 150,
    // the next is 150 and not 116.7, and no burst of frames follows.
    next_ = std::max(next_ + TimeSpan::FromSeconds(1.0 / Rate), start);
    clock.Sleep(next_ - clock.Steady());
    return length.TotalSeconds();
  }

  Server server;
  Ref<WebPage> page = WebPage::Open(1280, 720);

 private:
  TimeSpan next_ = Clock::Current().Steady();
};

// Goal: all are answered within two frames, for 1.5 ms a frame.
void Send5000MessagesASecondEachWay(benchmark::State& state) {
  // The division gives 83, and one more makes it 84, or 5040 messages a second.
  constexpr int AFrame = 5000 / Rate + 1;
  Browsing browsing("<script>app.onmessage = text => app.post(text)</script>");
  std::int64_t slowest = 0;
  int answers = 0;
  browsing.page->MessageReceived.Add([&](const std::string& text) {
    // stol reads the number in front and stops at the space. A message posted in frame 120 and
    // answered in frame 122 counts as 2.
    slowest = std::max(slowest, Lumen::FrameTime::Count() - std::stol(text));
    ++answers;
  });
  for (auto _ : state) {
    for (int i = 0; i < AFrame; ++i) {
      browsing.page->Post(std::to_string(Lumen::FrameTime::Count()) + " and what a move of the game needs");
    }
    // Only the step is counted, neither the posting above nor the pause.
    state.SetIterationTime(browsing.Step());
  }
  state.counters["frames"] = static_cast<double>(slowest);
  // 25,200 answers in 300 frames make 5040 a second.
  state.counters["answers/s"] = static_cast<double>(answers) * Rate / Frames;
}
BENCHMARK(Send5000MessagesASecondEachWay)->Iterations(Frames)->UseManualTime()->Unit(benchmark::kMillisecond);

// Goal: 50 new pictures a second, for 5 ms a frame.
void ShowAPageThatMoves(benchmark::State& state) {
  Lumen::Screen::Open(1280, 720, false);
  const auto canvas = Lumen::Object::Make("Canvas");
  canvas->Add<Lumen::Canvas>();
  const auto view = Lumen::Object::Make("View", canvas)->Add<Lumen::WebPageView>();
  Browsing browsing(R"(<body style="margin:0;overflow:hidden"><style>
    div { position: absolute; width: 200px; height: 200px; border-radius: 30px; box-shadow: 0 0 30px #0008;
          background: linear-gradient(45deg, #f40, #04f); animation: move 3s linear infinite alternate }
    @keyframes move { to { transform: translate(1000px, 450px) rotate(360deg) } }
    </style><div></div><div style="animation-duration:2s;top:100px"></div><i id="count"
      style="position:absolute;left:0;bottom:0;width:9px;height:9px"></i>
    <script>let n = 0;
    const draw = () => { count.style.background = `rgb(${++n % 256},0,0)`; requestAnimationFrame(draw) };
    draw()</script>)");
  view->SetPage(browsing.page);
  // Lets the view show the page for a second before pictures are counted.
  for (int frame = 0; frame < Rate; ++frame) browsing.Step();
  int pictures = 0;
  Lumen::Color last;
  for (auto _ : state) {
    state.SetIterationTime(browsing.Step());
    const Lumen::Color now = browsing.page->Picture()->PixelAt(4, 4);
    // The script gives the square in the corner another shade of red with each frame it draws, so
    // a changed pixel means a new picture. 250 changes in the five seconds make 50 a second.
    pictures += now != last;
    last = now;
  }
  state.counters["pictures/s"] = static_cast<double>(pictures) * Rate / Frames;
  Lumen::Screen::Close();
}
BENCHMARK(ShowAPageThatMoves)->Iterations(Frames)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Veltro
