/*
 * Starts the app from the command line and runs it until it quits. main reads the options, claims
 * the data folder, opens the screen, sets up the sandbox and only then loads a scene, so that the
 * scene finds everything in place. Options that act after some time go to a Director, an object
 * that outlives scene changes and runs one routine for each. The sandbox lives in main and the
 * routines hold references to it, so it has to outlast World::Run.
 */
#include <cstdlib>
#include <iostream>
#include <string>

#include "base/Exception.h"
#include "base/Redact.h"
#include "core/log/LogTargets.h"
#include "debug/console/DebugCommand.h"
#include "debug/console/DebugConsole.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "games/engineclient/tools/TLXRecorder.h"
#include "lumen/assets/SceneList.h"
#include "lumen/device/App.h"
#include "lumen/device/Java.h"
#include "lumen/device/Preferences.h"
#include "lumen/device/Screen.h"
#include "lumen/drawing/Texture.h"
#include "lumen/scene/World.h"
#include "sandbox/device/AndroidHost.h"
#include "sandbox/device/Notifications.h"
#include "sandbox/device/ServiceLog.h"
#include "sandbox/server/Server.h"
#include "startup/ConnectionMonitor.h"
#include "startup/FakeModels.h"
#include "startup/FolderOwner.h"
#include "startup/Options.h"
#include "startup/Sandbox.h"
#include "startup/TestHarness.h"

namespace {

Lumen::Routine QuitAfter(double seconds) {
  co_yield Lumen::Seconds{seconds};
  Lumen::App::Quit();
}

// Both numbers count from the start of the routine, not from each other: an outage of {5, 8}
// breaks off after 5 seconds, waits 3 more and returns at 8.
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

// What a command refuses or warns of stands on standard output, too, where the rest of its lines are.
Lumen::Routine RunAfter(Veltro::Options::Command command) {
  co_yield Lumen::Seconds{command.Seconds};
  const std::string refusal = Veltro::DebugConsole::Run(command.Line);
  if (!refusal.empty()) std::cout << Veltro::Redact(refusal) << std::endl;
}

class CommandWarnings final : public Veltro::LogTarget {
  void InternalLog(const std::string& line, Veltro::LogLevel level,
                   const Lumen::Handle<const Veltro::Tracked>& source, Veltro::DateTime) override {
    // A line without a source is passed over as well, since dynamic_cast turns a null pointer into
    // null.
    const bool isFromCommand = dynamic_cast<const Veltro::DebugCommand*>(source.Get());
    if (isFromCommand && level >= Veltro::LogLevel::Warn) std::cout << line << std::endl;
  }
};

// Carries out the options that take time, in every scene.
class Director : public Lumen::Component {
 public:
  void Follow(const Veltro::Options& options, Veltro::Sandbox& sandbox) {
    if (options.Seconds) StartRoutine(QuitAfter(*options.Seconds));
    if (options.Outage) StartRoutine(BreakOff(sandbox, *options.Outage));
    if (options.Expel) StartRoutine(ExpelAfter(sandbox, *options.Expel));
    // Without commands no log target is added. Follow is meant to be called once, as a second
    // target would print each warning twice.
    if (options.Commands.empty()) return;
    Veltro::Logger::Instance().AddLogTarget(Veltro::MakeRef<CommandWarnings>());
    for (const auto& command : options.Commands) StartRoutine(RunAfter(command));
  }
};

}  // namespace

int main(int count, char** words) {
  try {
    // Answered before anything is opened or claimed. The std::string makes this compare the text
    // and not two pointers.
    if (count > 1 && words[1] == std::string("--help")) {
      std::cout << Veltro::Options::Help;
      return EXIT_SUCCESS;
    }
    const auto options = Veltro::Options::Read({words + 1, words + count});
    Lumen::App::SetPaths(Lumen::App::Paths());
    auto& configuration = Veltro::ApplicationConfigurationStorage::Instance();
    const bool hasSandbox = configuration.EbrixHost == "sandbox";
    if (!configuration.DebugConsoleEnabled) options.RefuseTools();
    // A named object, so that the folder stays claimed until main ends; it comes before the logs
    // below, which are kept in that folder.
    const Veltro::FolderOwner owner(Lumen::App::Paths().Persistent);
    Lumen::Java::SetHost(Veltro::MakeRef<Veltro::AndroidHost>(Lumen::App::Paths().Persistent / "system.log"));
    Veltro::ServiceLog::SetFile(Lumen::App::Paths().Persistent / "services.log");

    // Either variable tells of a desktop, X11 or Wayland. Without one the screen is opened with no
    // window, just as with the headless option.
    const bool display = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    Lumen::Screen::Open(options.Width, options.Height, display && !options.Headless, "Veltro");
    if (Lumen::Screen::HasWindow()) {
      Veltro::NotificationsPlugin::SetProgram("notify-send");
    } else {
      // The program true does nothing and reports success, so opening a link has no effect but
      // doesn't fail either.
      Lumen::App::SetOpener("true");  // nobody would see a browser
    }
    if (options.Remind) Veltro::NotificationsPlugin::SetDelay(Veltro::TimeSpan::FromSeconds(*options.Remind));
    Veltro::NotificationsPlugin::OpenNext(options.Notification);
    Veltro::Sandbox sandbox(configuration);
    sandbox.AskForConsent(options.Consent);
    sandbox.ShowNotices(options.Notices);
    sandbox.BringLuck(options.Lucky);
    sandbox.SetRoundLength(options.Round);
    // The monitor keeps a reference to the sandbox and asks it for a new audit at each call.
    if (options.Monitor) Veltro::ConnectionMonitor::Show([&sandbox] { return sandbox.Audit(); });
    if (!options.Link.empty()) Lumen::Preferences::SetText("launchUrl", options.Link);
    for (const std::string& model : options.Fakes) {
      // Thrown as an option error, so the message comes with the hint at --help.
      if (!Veltro::UseFakeModel(model)) throw Veltro::Options::Error("--fake needs wallet or facebook");
    }
    if (options.Record) Veltro::TLXRecorder::SwitchOn();
    if (options.Scene.empty()) {
      Lumen::World::Load(0);
    } else {
      // Checked before loading, so that a mistyped name ends with a clear message.
      if (!Lumen::SceneList::Find(options.Scene)) {
        throw Veltro::Options::Error("There is no scene " + options.Scene);
      }
      if (hasSandbox) Veltro::OfferHarness(sandbox.Network().Url());
      Lumen::World::Load(options.Scene);
    }
    const auto director = Lumen::Object::Make("Director");
    // Without this the object would go with the scene, and its waiting routines with it.
    director->Persist();
    director->Add<Director>()->Follow(options, sandbox);
    Lumen::World::Run();
    // Taken after the last step but before Close, while there is still a screen to read from.
    if (!options.Capture.empty()) Lumen::Screen::Capture()->SavePng(options.Capture);
    Lumen::Screen::Close();
    return Lumen::App::ExitCode();
  } catch (const Veltro::Options::Error& error) {
    std::cerr << error.what() << "\n./run --help lists the options.\n";
  } catch (const std::exception& error) {
    std::cerr << Veltro::FullText(error) << "\n";
  }
  // Reached only from the handlers above; a normal run returns the app's own exit code.
  return EXIT_FAILURE;
}
