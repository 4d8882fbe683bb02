/*
 * Holds two command classes of the same name, kept apart by the namespaces Framework and Norvik.
 * The first works on the console itself: it closes it, clears its recent commands, switches engine
 * logging, lists the commands and saves the session. The second shows and hides on-screen tools
 * and queries or leaves a club. Its tools live in two handles at namespace scope, and while it
 * listens to the state machine it passes the name of the current state to DataExchange.
 */
#include "app/clubs/IClubsModel.h"
#include "base/Clock.h"
#include "base/ProcessState.h"
#include "contracts/clubs/Club.h"
#include "debug/console/DebugCommand.h"
#include "debug/console/DebugConsole.h"
#include "debug/profiling/DataExchange.h"
#include "debug/profiling/FileOutputService.h"
#include "framework/app/ApplicationConfigurationStorage.h"
#include "framework/statemachine/IStateMachine.h"
#include "lumen/assets/Resources.h"
#include "lumen/assets/Template.h"
#include "lumen/device/App.h"
#include "lumen/device/EngineLog.h"
#include "lumen/scene/World.h"
#include "platform/context/IApplicationContext.h"
#include "platform/context/IVeltroContext.h"

namespace Veltro {
namespace Framework {
namespace {

// Covers ASCII letters only, whatever the locale, and unlike std::isupper needs no cast for
// negative chars.
bool IsUpper(char letter) { return letter >= 'A' && letter <= 'Z'; }

// "PrintABTestValue" becomes "Print AB Test Value".
std::string AddSpacesToSentence(std::string_view text) {
  std::string spaced;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // After a letter that isn't a capital, a capital begins a word; within a run of capitals only
    // one followed by a non-capital does. In "PrintABTestValue", A follows t and gets a space, B
    // sits between capitals and gets none, T is followed by e and gets one, and so does V after t.
    // A run at the very end stays whole: "PrintUI" becomes "Print UI". The test for i > 0 keeps a
    // space off the front.
    const bool beginsWord =
        i > 0 && IsUpper(text[i]) &&
        (IsUpper(text[i - 1]) ? i + 1 < text.size() && !IsUpper(text[i + 1]) : text[i - 1] != ' ');
    if (beginsWord) spaced += ' ';
    spaced += text[i];
  }
  return spaced;
}

class DebugConsoleDebugCommand final : public DebugCommand {
 public:
  void CloseDebugConsole() { DebugConsole::Instance()->SetVisible(false); }
  // Whatever the console throws ends here as a warning, and the success line is logged only if
  // clearing returned normally.
  void ClearRecentConsoleCommands() {
    try {
      DebugConsole::Instance()->ClearRecentCommands();
      Log::Info(this, "ClearRecentConsoleCommands Complete");
    } catch (...) {
      Log::Warn(this, "Unable to run ClearRecentConsoleCommands");
    }
  }
  void ToggleLogging() {
    Lumen::EngineLog::SetPlainLines(!Lumen::EngineLog::PlainLines());
    Log::Info(this, "LumenEngine.Debug.lumenLogger.logEnabled: {0}", Lumen::EngineLog::PlainLines());
  }
  // Walks through the registered command classes, so the list follows their tables without upkeep
  // here. It is written in one call and arrives as a single piece of text.
  void DocumentCommands() {
    std::string table = "||Group||Name||Description||\n";
    for (const CommandClass* commands : CommandClass::All()) {
      for (const CommandInfo& command : commands->Commands()) {
        // The blank before the last bar keeps an empty description from producing "||", which
        // marks header cells. LeaveClub, for instance, gives "|Clubs|Leave Club| |".
        table +=
            Format("|{0}|{1}|{2} |\n", command.Group, AddSpacesToSentence(command.Name), command.Description);
      }
    }
    Lumen::EngineLog::Information(table);
  }
  // A null or empty name is replaced by the local time. The suffix is added before the folder is
  // joined on, so "crash" ends up as "crash-log.html" in the persistent folder.
  void SaveToFile(const Text& name) {
    const std::string given = name.value_or("");
    const std::string file = Lumen::App::Paths().Persistent /
                             ((given.empty() ? FileTime(Clock::Current().LocalNow()) : given) + "-log.html");
    DebugConsole::Instance()->Export(file, true);
    Log::Info(this, "Saved Log: {0}", file);
  }
};

const CommandsOf<DebugConsoleDebugCommand> consoleCommands{
    {"CloseDebugConsole", DebugGroups::Console, "Closes the Debug Console",
     &DebugConsoleDebugCommand::CloseDebugConsole},
    {"ClearRecentConsoleCommands", DebugGroups::Console, "Clears the recent commands in the Debug Console",
     &DebugConsoleDebugCommand::ClearRecentConsoleCommands},
    {"ToggleLogging", DebugGroups::Settings, "Toggles logs being recorded",
     &DebugConsoleDebugCommand::ToggleLogging},
    {"DocumentCommands", DebugGroups::Console,
     "Outputs a list of all possible commands in wiki markup formatting",
     &DebugConsoleDebugCommand::DocumentCommands},
    {"SaveToFile", DebugGroups::Console, "Saves the current session to a file in the app data directory",
     &DebugConsoleDebugCommand::SaveToFile}};

}  // namespace
}  // namespace Framework

namespace Norvik {
namespace {

constexpr const char* Clubs = "Clubs";
constexpr const char* Vitalwatch = "Vitalwatch";

// Both are made once, and from then on only shown and hidden. They end with their scene.
Lumen::Handle<Lumen::Object> fpsCounter;
Lumen::Handle<Lumen::Object> vitalwatch;
// Hands ProcessState a reset that empties both handles; once it has run, Show loads the tools
// anew.
const ProcessState noTools([] { fpsCounter = vitalwatch = nullptr; }, ProcessState::Order::Objects);

class DebugConsoleDebugCommand final : public DebugCommand {
 public:
  // Only an empty handle goes through Show, which creates the counter already visible; after that
  // each call flips it.
  void ToggleSimpleFPSCounter() {
    if (fpsCounter) {
      fpsCounter->SetActive(!fpsCounter->Active());
    } else {
      Show(fpsCounter, "SimpleFPSCounter");
    }
  }

  // Throws before anything is asked of the model if there is no club. The outcome is logged by
  // whichever handler runs.
  void LeaveClub() {
    const auto clubs = Get<IClubsModel>();
    if (!clubs->IsInClub()) throw InvalidOperationException("There is no club to leave");
    clubs->LeaveClub()
        ->Then(this,
               [this](const Ref<IClubObject>& left) { Log::Debug(this, "Left club: {0}", left->Club->Name); })
        ->Fail(this,
               [this](const Failure& why) { Log::Warn(this, "Failed to leave club: {0}", why->what()); });
  }
  // Despite the plural, asks for the one club that GetClub delivers and logs its name.
  void GetClubs() {
    Get<IClubsModel>()
        ->GetClub()
        ->Then(this, [this](const Ref<IClubObject>& own) { Log::Debug(this, "{0}", own->Club->Name); })
        ->Fail(this, [this](const Failure& why) { Log::Warn(this, "{0}", why->what()); });
  }

  void EnableVitalwatch() {
    const auto machine = FindStateMachine();
    // TransitionEnded reports only later changes, so the present state is passed on by hand;
    // otherwise CurrentGameState would stay outdated until the next transition.
    TellState(machine->CurrentState().Value(), nullptr);
    machine->TransitionEnded.Add(this, &DebugConsoleDebugCommand::TellState);
    // In production the tool is shown only if the configuration enables the debug console; other
    // environments skip that condition.
    if (GetVeltroContext()->App()->Environment() == EnvironmentType::Production &&
        !ApplicationConfigurationStorage::Instance().DebugConsoleEnabled) {
      return;
    }
    Show(vitalwatch, "Vitalwatch");
  }
  void DisableVitalwatch() {
    // Tested before the state machine is looked up, so that with nothing on show the command ends
    // quietly instead of throwing when no machine is loaded.
    if (!vitalwatch || !vitalwatch->Active()) return;
    FindStateMachine()->TransitionEnded.Remove(this, &DebugConsoleDebugCommand::TellState);
    vitalwatch->SetActive(false);
  }

 private:
  // Takes the handle by reference, so the new object lands in the variable that the other commands
  // test. If the template is missing, the handle stays empty and the next call tries to load it
  // again.
  void Show(Lumen::Handle<Lumen::Object>& tool, const char* name) {
    if (!tool) {
      const auto original = Lumen::Resources::Load<Lumen::Template>(name);
      if (!original) return Log::Warn(this, "Missing Resources/{0}", name);
      tool = Lumen::Instantiate(original);
    }
    tool->SetActive(true);
  }

  // Throws rather than returning an empty handle, so callers use the result without a test.
  static Lumen::Handle<IStateMachine> FindStateMachine() {
    const auto machine = Lumen::World::Find<IStateMachine>();
    if (!machine) throw InvalidOperationException("There is no state machine in the loaded scenes");
    return machine;
  }
  // Serves both as event handler and as a direct call, hence the unused second parameter, which
  // the direct call fills with nullptr. No state is passed on as an empty name.
  void TellState(const Ref<StateInfo>& state, const Ref<StateMachineInfo>&) {
    DataExchange::CurrentGameState = state ? state->Name() : "";
  }
};

const CommandsOf<DebugConsoleDebugCommand> toolCommands{
    {"ToggleSimpleFPSCounter", DebugGroups::Console, "", &DebugConsoleDebugCommand::ToggleSimpleFPSCounter},
    {"LeaveClub", Clubs, "", &DebugConsoleDebugCommand::LeaveClub},
    {"GetClubs", Clubs, "", &DebugConsoleDebugCommand::GetClubs},
    {"EnableVitalwatch", Vitalwatch, "Enables Vitalwatch", &DebugConsoleDebugCommand::EnableVitalwatch},
    {"DisableVitalwatch", Vitalwatch, "Disables Vitalwatch", &DebugConsoleDebugCommand::DisableVitalwatch}};

}  // namespace
}  // namespace Norvik
}  // namespace Veltro
