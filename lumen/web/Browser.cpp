/*
 * Keeps at most one current browser for all tabs and drives it from two points of each frame. Open
 * makes it when the first tab needs it. In the input phase Receive takes in what the browser says,
 * passes it to the tabs and watches for silence, disuse and pauses; in the layout phase the tabs
 * send what they have. End takes the browser out of Life::Current before it tells the tabs, and
 * the destructor leaves the slow cleaning up to a thread.
 */
#include "lumen/web/Browser.h"

#include <algorithm>
#include <exception>
#include <thread>
#include <utility>

#include "base/ProcessState.h"
#include "lumen/device/App.h"
#include "lumen/scene/Background.h"
#include "lumen/scene/World.h"
#include "lumen/web/BrowserSettings.h"

namespace Lumen {
namespace {

using Veltro::TimeSpan;

// While the app itself stands still, nobody is waited for.
constexpr TimeSpan LongestFrame = TimeSpan::FromSeconds(0.5);
// Pages have so long to hear that the app is paused.
constexpr TimeSpan LastWords = TimeSpan::FromSeconds(1);

}  // namespace

struct Browser::Life {
  static const FrameWork Receiving;
  static const FrameWork Sending;
  static const Veltro::ProcessState Fresh;

  // A jthread that is assigned over joins first, so a second farewell waits until the first is
  // done.
  static inline std::jthread Farewell;  // of the last one
  static inline std::shared_ptr<Browser> Current;
};

const FrameWork Browser::Life::Receiving(Phase::Input, 5, [] {
  // The copy keeps the browser alive until Receive returns, even when End has cleared Current
  // meanwhile.
  if (const auto browser = Life::Current) browser->Receive();  // which may be its end
});
const FrameWork Browser::Life::Sending(Phase::Layout, -1, [] {
  if (Life::Current) Life::Current->SendMessages();
});
const Veltro::ProcessState Browser::Life::Fresh([] {
  // This order matters: letting go of the browser may start a farewell, and the next line then
  // waits for it.
  Life::Current = nullptr;
  Life::Farewell = {};
});

// The members are made in the order of their declaration: the folder first, then the screen's
// socket in it, then the process that connects to it. The thread starts last, so until then the
// constructors have the display to themselves.
Browser::Connection::Connection()
    : Screen(Thread, Folder.Path() / "screen", BrowserProcess::User()),
      Process(BrowserSettings::Current().Program, Folder.Path()),
      Tools(Thread, Process) {
  Thread.Start();
}

// The thread has to stand still before the members that it works with go, from Tools back to
// Folder.
Browser::Connection::~Connection() { Thread.Stop(); }

Browser::Browser() {
  Background::Run([] {
    BrowserFolder::RemoveLeftBehind();
    return [] {};
  });
  try {
    connection_ = std::make_shared<Connection>();
  } catch (const std::exception& exception) {
    // Nothing is thrown to the caller of Open. The next Receive ends the browser with this text,
    // and so the tabs hear of it in the usual way.
    failure_ = exception.what();
    return;
  }
  DevTools& tools = connection_->Tools;
  tools.Send(Command("Target.setDiscoverTargets").With("discover", true));
  tools.Send(Command("Browser.setDownloadBehavior").With("behavior", "deny"));
  Command geolocation("Browser.setPermission");
  geolocation.Add("permission").BeginObject().Key("name").Value("geolocation").EndObject();
  tools.Send(std::move(geolocation).With("setting", "denied"));
}

// What it leaves behind takes longer than a frame.
Browser::~Browser() {
  Life::Farewell = std::jthread([connection = std::move(connection_)]() mutable { connection = nullptr; });
}

void Browser::Open(const std::shared_ptr<Tab>& tab) {
  if (!Life::Current) Life::Current.reset(new Browser);
  Life::Current->tabs_.push_back(tab);
  // After a failed start there is nothing to begin with, but the tab is in the list already and
  // gets its End.
  if (Life::Current->connection_) tab->Begin(Life::Current->connection_);
}

void Browser::GiveUp(const std::string& why) {
  if (Life::Current) Life::Current->End(why);
}

void Browser::ClearData() {
  if (!Life::Current || !Life::Current->connection_) return;
  const auto tabs = Life::Current->Tabs();
  if (tabs.empty()) return Life::Current->End("");  // which takes all with it
  DevTools& tools = Life::Current->connection_->Tools;
  tools.Send(Command("Storage.clearCookies"));
  tools.Send(Command("Network.clearBrowserCache"), tabs.front()->Session());
}

void Browser::Receive() {
  if (failure_) return End(*failure_);
  const TimeSpan now = connection_->Thread.Running();
  // After a gap of 3 s only 0.5 s count, so a stalled app doesn't use up the browser's time to
  // answer.
  const TimeSpan passed = std::min(now - std::exchange(now_, now), LongestFrame);
  const bool isPaused = App::InBackground() && !App::RunsInBackground();
  FollowPause(isPaused, passed);
  if (isPaused) return SendMessages();

  for (const auto& tab : Tabs()) tab->TakePicture();
  // Asked before the last messages are taken, so what came in before the end is still heard.
  const bool hasEnded = connection_->Tools.Ended();
  connection_->Tools.Receive([this](const Veltro::JsonValue& event) { Hear(event); });
  if (hasEnded) return End("The browser has ended: " + connection_->Tools.LastComplaint());
  connection_->Screen.EachFrame();
  CheckPulse(passed);
  // It isn't the pages' fault when the browser keeps silent.
  const bool answers = pulse_.Silence() <= Pulse::Length + Pulse::Length;
  const auto tabs = Tabs();
  // Without an answer for more than two pulse lengths the tabs get no time, and their own waiting
  // stands still.
  for (const auto& tab : tabs) tab->EachFrame(answers ? passed : TimeSpan());
  unused_ = tabs.empty() ? unused_ + passed : TimeSpan();
  if (unused_ > BrowserSettings::Current().Rest) End("");
}

void Browser::Hear(const Veltro::JsonValue& event) {
  const std::string name = event.TextOf("method");
  const std::string session = event.TextOf("sessionId");
  const Veltro::JsonValue details = event["params"];
  if (name == "Target.targetCreated" && details["targetInfo"].Has("openerId")) {  // pages open no windows
    connection_->Tools.Send(
        Command("Target.closeTarget").With("targetId", details["targetInfo"].TextOf("targetId")));
  }
  if (session.empty()) return;
  for (const auto& tab : Tabs()) {
    if (tab->Session() == session) tab->Hear(name, details);
  }
}

void Browser::SendMessages() {
  for (const auto& tab : Tabs()) tab->AfterUpdates();
}

void Browser::FollowPause(bool paused, TimeSpan passed) {
  paused_ = paused ? paused_ + passed : TimeSpan();
  // With frames of 0.5 s the sum goes 0.5, 1, 1.5, and the third one stops the process. The first
  // frame after the pause sets it to zero, which wakes the process at once.
  const bool stops = paused_ > LastWords;
  if (std::exchange(stopped_, stops) != stops) connection_->Process.SetPaused(stops);
}

void Browser::CheckPulse(TimeSpan passed) {
  if (pulse_.Pass(passed)) {
    CheckFolder();
    connection_->Tools.Send(Command("Browser.getVersion"), {},
                            [this](const Veltro::JsonValue&, const Veltro::Text&) {
                              pulse_.Answered();
                              hasAnswered_ = true;
                            });
  }
  const BrowserSettings& settings = BrowserSettings::Current();
  // Until the first answer the browser is still loading and has the limit for that.
  if (pulse_.Silence() > (hasAnswered_ ? settings.LongestSilence : settings.LongestLoad)) {
    End("The browser doesn't answer");
  }
}

// A page could fill the disk, and then the app has no room for its own files.
void Browser::CheckFolder() {
  // The measuring may outlast the browser, so it holds only a weak pointer and a copy of the path.
  Background::Run([browser = std::weak_ptr(Life::Current), path = connection_->Folder.Path(),
                   most = BrowserSettings::Current().MostBytes] {
    const bool isFull = BrowserFolder::SizeOf(path) > most;
    return [browser, isFull] {
      const auto self = browser.lock();
      if (self && isFull) self->End("The browser's pages keep too much");
    };
  });
}

void Browser::End(const std::string& why) {
  if (Life::Current.get() != this) return;  // it has ended already
  // Current is empty before anybody is told, so a tab that opens another page from its End gets a
  // new browser, and a second End does nothing. The local pointer keeps this one alive to the last
  // line.
  const std::shared_ptr<Browser> self = std::exchange(Life::Current, nullptr);
  if (connection_) connection_->Tools.Fail(why);
  for (const auto& tab : Tabs()) tab->End(why);
}

std::vector<std::shared_ptr<Browser::Tab>> Browser::Tabs() {
  std::vector<std::shared_ptr<Tab>> tabs;
  // Drops the tabs that are gone or have ended. The caller gets owning pointers in a list of its
  // own, so tabs may go or be added while it loops.
  std::erase_if(tabs_, [&tabs](const std::weak_ptr<Tab>& one) {
    auto tab = one.lock();
    if (!tab || tab->Ended()) return true;
    tabs.push_back(std::move(tab));
    return false;
  });
  return tabs;
}

}  // namespace Lumen
