#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <optional>
#include <string>

#include "base/Exception.h"
#include "base/Text.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/Notifications.h"
#include "sandbox/device/ServiceLog.h"
#include "startup/ConnectionMonitor.h"
#include "startup/FolderOwner.h"
#include "startup/Sandbox.h"

namespace {

constexpr const char* Help = R"(Usage: ./run [options]
  --headless       no window: draws into memory (also when there is no display)
  --seconds N      quits by itself after N seconds
  --capture FILE   writes the last frame as PNG
  --size WxH       size of the window in pixels, 1280x720 by default
  --outage FROM-TO the sandbox's servers are gone from one second to another
  --expel N        after N seconds the club removes the player
  --round N        clubs compete in rounds of N seconds, by default of a day
  --link QUERY     as when a link has opened the app, such as promo=WELCOME500
  --notification DATA
                   as when a push with these data has opened it, such as promo=WELCOME500
  --remind N       reminders are due after N seconds
  --consent        the player is asked for her consent to adverts
  --notices        the house has one notice of each kind for the player
  --lucky          each round that can win a jackpot does
  --monitor        a panel tells player, payments, connections and log
  --help           this text
)";

struct Options {
  bool Headless = false;
  std::optional<double> Seconds;
  std::string Capture;
  int Width = 1280;
  int Height = 720;
  std::optional<std::pair<double, double>> Outage;
  std::optional<double> Expel;
  std::optional<std::int64_t> Round;
  std::string Link;
  std::string Notification;
  std::optional<double> Remind;
  bool Consent = false;
  bool Notices = false;
  bool Lucky = false;
  bool Monitor = false;
};

class UsageError : public Veltro::Exception {
 public:
  using Exception::Exception;
};

Options Read(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string option = words[i];
    const auto value = [&]() -> std::string {
      if (++i == count) throw UsageError(option + " needs a value");
      return words[i];
    };
    const auto seconds = [&] {
      const auto number = Veltro::ParseReal(value());
      if (!number || *number < 0) throw UsageError(option + " needs a number of seconds");
      return *number;
    };
    if (option == "--headless") {
      options.Headless = true;
    } else if (option == "--seconds") {
      options.Seconds = seconds();
    } else if (option == "--capture") {
      options.Capture = std::filesystem::absolute(value());
    } else if (option == "--size") {
      const std::string size = value();
      const std::size_t by = size.find('x');
      const auto width = Veltro::ParseInteger(size.substr(0, by));
      const auto height = by == std::string::npos ? std::nullopt : Veltro::ParseInteger(size.substr(by + 1));
      if (!width || !height || *width < 1 || *height < 1 || *width > 8192 || *height > 8192) {
        throw UsageError("--size needs a width and a height, such as 1280x720");
      }
      options.Width = static_cast<int>(*width);
      options.Height = static_cast<int>(*height);
    } else if (option == "--expel") {
      options.Expel = seconds();
    } else if (option == "--round") {
      options.Round = Veltro::ParseInteger(value());
      if (!options.Round || *options.Round < 1) throw UsageError("--round needs a whole number of seconds");
    } else if (option == "--link") {
      options.Link = value();
    } else if (option == "--notification") {
      options.Notification = value();
    } else if (option == "--remind") {
      options.Remind = seconds();
    } else if (option == "--monitor") {
      options.Monitor = true;
    } else if (option == "--consent") {
      options.Consent = true;
    } else if (option == "--notices") {
      options.Notices = true;
    } else if (option == "--lucky") {
      options.Lucky = true;
    } else if (option == "--outage") {
      const std::string times = value();
      const std::size_t to = times.find('-');
      const auto from = Veltro::ParseReal(times.substr(0, to));
      const auto until = to == std::string::npos ? std::nullopt : Veltro::ParseReal(times.substr(to + 1));
      if (!from || !until || *until < *from) {
        throw UsageError("--outage needs two times in seconds, such as 10-25");
      }
      options.Outage = {*from, *until};
    } else {
      throw UsageError("There is no option " + option);
    }
  }
  return options;
}

Lumen::Routine QuitAfter(double seconds) {
  co_yield Lumen::Seconds{seconds};
  Lumen::App::Quit();
}

Lumen::Routine BreakOff(Veltro::Sandbox& sandbox, std::pair<double, double> outage) {
  co_yield Lumen::Seconds{outage.first};
  sandbox.BreakOff();
  co_yield Lumen::Seconds{outage.second - outage.first};
  sandbox.Return();
}

Lumen::Routine ExpelAfter(Veltro::Sandbox& sandbox, double seconds) {
  co_yield Lumen::Seconds{seconds};
  sandbox.ExpelPlayers();
}

// Carries out the options that take time, in every scene.
class Director : public Lumen::Component {
 public:
  void Follow(const Options& options, Veltro::Sandbox& sandbox) {
    if (options.Seconds) StartRoutine(QuitAfter(*options.Seconds));
    if (options.Outage) StartRoutine(BreakOff(sandbox, *options.Outage));
    if (options.Expel) StartRoutine(ExpelAfter(sandbox, *options.Expel));
  }
};

}  // namespace

int main(int count, char** words) {
  try {
    if (count > 1 && words[1] == std::string("--help")) {
      std::cout << Help;
      return EXIT_SUCCESS;
    }
    const Options options = Read(count, words);
    Lumen::App::SetPaths(Lumen::App::Paths());
    const Veltro::FolderOwner owner(Lumen::App::Paths().Persistent);
    Lumen::Java::SetHost(Veltro::MakeRef<Veltro::AndroidHost>(Lumen::App::Paths().Persistent / "system.log"));
    Veltro::ServiceLog::SetFile(Lumen::App::Paths().Persistent / "services.log");

    const bool display = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    Lumen::Screen::Open(options.Width, options.Height, display && !options.Headless, "Veltro");
    if (Lumen::Screen::HasWindow()) {
      Veltro::NotificationsPlugin::SetProgram("notify-send");
    } else {
      Lumen::App::SetOpener("true");  // nobody would see a browser
    }
    if (options.Remind) Veltro::NotificationsPlugin::SetDelay(Veltro::TimeSpan::FromSeconds(*options.Remind));
    Veltro::NotificationsPlugin::OpenNext(options.Notification);
    Veltro::Sandbox sandbox(Veltro::ApplicationConfigurationStorage::Instance());
    sandbox.AskForConsent(options.Consent);
    sandbox.ShowNotices(options.Notices);
    sandbox.BringLuck(options.Lucky);
    sandbox.SetRoundLength(options.Round);
    if (options.Monitor) Veltro::ConnectionMonitor::Show([&sandbox] { return sandbox.Audit(); });
    if (!options.Link.empty()) Lumen::Preferences::SetText("launchUrl", options.Link);
    Lumen::World::Load(0);
    const auto director = Lumen::Object::Make("Director");
    director->Persist();
    director->Add<Director>()->Follow(options, sandbox);
    Lumen::World::Run();
    if (!options.Capture.empty()) Lumen::Screen::Capture()->SavePng(options.Capture);
    Lumen::Screen::Close();
    return Lumen::App::ExitCode();
  } catch (const UsageError& error) {
    std::cerr << error.what() << "\n" << Help;
  } catch (const std::exception& error) {
    std::cerr << Veltro::FullText(error) << "\n";
  }
  return EXIT_FAILURE;
}
