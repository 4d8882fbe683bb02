/*
 * Inspects and steers the running Pavex game from the debug console. Settings such as speed,
 * logger output and the debug flags go through the host model, while playing and autospinning
 * belong to the state of the current game, which State() fetches. Two further commands damage a
 * persistent data file on disk, so that the handling of bad data can be tried out. Apart from
 * these, the commands need a running game only where they use State().
 */
#include "debug/console/DebugCommand.h"
#include "games/kit/game/IPavexGame.h"
#include "games/kit/host/IPavexModel.h"
#include "games/kit/host/IPavexPersistentData.h"
#include "games/packages/IGameAssetsModel.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

class PavexModelDebugCommand final : public DebugCommand {
 public:
  // Logged before the call, as an attempt; the command doesn't report how it ended.
  void ReconnectSocket() {
    Log::Info(this, "Trying to reconnect Halden game to socket");
    Model().ReconnectSocket();
  }

  void PrintPavexIsWaitingForLobby() {
    Log::Info(this, "IsWaitingForLobby: {0}", Model().IsWaitingForLobby());
  }
  void PrintPavexIsAutospinning() { Log::Info(this, "IsAutospinning: {0}", State()->IsAutoPlaying()); }
  void PrintPavexIsPlaying() { Log::Info(this, "IsPlaying: {0}", State()->IsPlaying()); }
  void PrintPavexLoggerOutputEnabled() {
    Log::Info(this, "IsPavexLoggerOutputEnabled: {0}", Model().IsPavexLoggerOutputEnabled());
  }
  void PrintPavexIsDebuggingEnabled() {
    Log::Info(this, "IsDebugEnabled: {0}", Model().IsDebugEnabled().ToString());
  }
  void PrintPavexIsAdvancedDebuggingEnabled() {
    Log::Info(this, "IsAdvancedDebugEnabled: {0}", Model().IsAdvancedDebugEnabled().Value());
  }
  void PrintPavexIsJackpotDebuggingEnabled() {
    Log::Info(this, "IsJackpotDebugEnabled: {0}", Model().IsJackpotDebugEnabled().Value());
  }

  // Only sets the running state back to Loaded. It doesn't turn autoplay on, so after
  // DisableAutoSpinning the game accepts play again but doesn't spin by itself.
  void EnableAutoSpinning() { State()->SetPavexGameRunningState(PavexGameLoadedState::Loaded); }
  // Stops autoplay and then disables the game's UI through the running state. The state is fetched
  // once, so both changes reach the same game, and with no game State() throws before either is
  // made.
  void DisableAutoSpinning() {
    const auto state = State();
    state->SetIsAutoPlaying(false);
    state->SetPavexGameRunningState(PavexGameLoadedState::LoadedButUiDisabled);
  }
  // The speed is handed on as given, and the log repeats the argument rather than a value read
  // from the model.
  void ChangeGameSpeed(float speed) {
    Model().SetGameSpeed(speed);
    Log::Info(this, "Game speed: {0}", speed);
  }

  // As in the other three toggles, the present flag picks the call and the print method then reads
  // the flag again. One reference to the model serves both the test and the call.
  void ToggleInGameDebugging() {
    auto& model = Model();
    model.IsDebugEnabled().Value() ? model.DisableInGameDebugging() : model.EnableInGameDebugging();
    PrintPavexIsDebuggingEnabled();
  }
  void TogglePavexLoggerOutput() {
    auto& model = Model();
    model.IsPavexLoggerOutputEnabled() ? model.DisablePavexLoggerOutput() : model.EnablePavexLoggerOutput();
    PrintPavexLoggerOutputEnabled();
  }
  void ToggleAdvancedInGameDebugging() {
    auto& model = Model();
    model.IsAdvancedDebugEnabled().Value() ? model.DisableAdvancedInGameDebugger()
                                           : model.EnableAdvancedInGameDebugger();
    PrintPavexIsAdvancedDebuggingEnabled();
  }
  void ToggleJackpotInGameDebugging() {
    auto& model = Model();
    model.IsJackpotDebugEnabled().Value() ? model.DisableJackpotInGameDebugger()
                                          : model.EnableJackpotInGameDebugger();
    PrintPavexIsJackpotDebuggingEnabled();
  }

  // The member pointer is all that differs between the two commands: it selects which file name
  // Corrupt asks for.
  void CorruptGamePersistentData() { Corrupt(&IPavexPersistentData::GamePersistentDataFilename); }
  void CorruptGlobalPersistentData() { Corrupt(&IPavexPersistentData::GlobalPersistentDataFilename); }

 private:
  IPavexModel& Model() { return *Get<IPavexModel>(); }
  // Throws if no game is running, so callers use the result without a test. It is fetched for each
  // command, as the current game can change between them.
  Ref<IPavexGameState> State() {
    const auto state = Model().CurrentGameState();
    if (!state) throw InvalidOperationException("No game is running");
    return state;
  }

  // Writes junk into one persistent data file of the current game. If a condition isn't met it
  // returns without a word, so the log line at the end is the only sign that something was
  // written.
  void Corrupt(Text (IPavexPersistentData::*fileName)() const) {
    // The outer parentheses are needed because a call binds tighter than .*; the star applies to
    // the result of Get, not to the member pointer.
    const Text name = (*Get<IPavexPersistentData>().*fileName)();
    const auto game = Model().CurrentGame();
    // Needs a game that isn't web-hosted and a file name; a null name must not reach the
    // dereference below.
    if (!game || IsWebHosted(game) || !name) return;
    // A location without text gives an empty path rather than a failure; joining a name to that
    // yields the bare name.
    const std::filesystem::path folder =
        Get<IGameAssetsModel>()->RecoveryFileLocation().ToString().value_or("");
    const std::filesystem::path file = folder / *name;
    // Only a file that is already there gets written to. Without this test the command would
    // create a bad file where the game had saved nothing.
    if (!exists(file)) return;
    Lumen::Files::Write(file, "Bad Data Written By Debug Command!");
    Log::Info(this, "{0} data has been corrupted!", file.string());
  }
};

// The descriptions tell more than some names do: EnableAutoSpinning is listed as enabling input,
// which matches what the method does.
const CommandsOf<PavexModelDebugCommand> pavexCommands{
    {"ReconnectSocket", DebugGroups::Game, "Reconnect the Halden game to the socket",
     &PavexModelDebugCommand::ReconnectSocket},
    {"PrintPavexIsWaitingForLobby", DebugGroups::Game, "Is the game waiting for the lobby",
     &PavexModelDebugCommand::PrintPavexIsWaitingForLobby},
    {"PrintPavexIsAutospinning", DebugGroups::Game, "Is the game autospinning",
     &PavexModelDebugCommand::PrintPavexIsAutospinning},
    {"PrintPavexIsPlaying", DebugGroups::Game, "Is the game playing",
     &PavexModelDebugCommand::PrintPavexIsPlaying},
    {"PrintPavexLoggerOutputEnabled", DebugGroups::Game, "Does the game write to the log",
     &PavexModelDebugCommand::PrintPavexLoggerOutputEnabled},
    {"PrintPavexIsDebuggingEnabled", DebugGroups::Game, "Is game debugging enabled",
     &PavexModelDebugCommand::PrintPavexIsDebuggingEnabled},
    {"PrintPavexIsAdvancedDebuggingEnabled", DebugGroups::Game, "Is advanced game debugging enabled",
     &PavexModelDebugCommand::PrintPavexIsAdvancedDebuggingEnabled},
    {"PrintPavexIsJackpotDebuggingEnabled", DebugGroups::Game, "Is jackpot debugging enabled",
     &PavexModelDebugCommand::PrintPavexIsJackpotDebuggingEnabled},
    {"EnableAutoSpinning", DebugGroups::Game, "Enable Pavex Input",
     &PavexModelDebugCommand::EnableAutoSpinning},
    {"DisableAutoSpinning", DebugGroups::Game, "Stop AutoSpinning And Disable Pavex Input",
     &PavexModelDebugCommand::DisableAutoSpinning},
    {"ToggleInGameDebugging", DebugGroups::Game, "Toggles in game debugging",
     &PavexModelDebugCommand::ToggleInGameDebugging},
    {"ChangeGameSpeed", DebugGroups::Game, "Set game speed modifier in game",
     &PavexModelDebugCommand::ChangeGameSpeed},
    {"TogglePavexLoggerOutput", DebugGroups::Game, "Toggles Pavex Logger Console Output",
     &PavexModelDebugCommand::TogglePavexLoggerOutput},
    {"ToggleAdvancedInGameDebugging", DebugGroups::Game, "Toggles additional debug controls in game",
     &PavexModelDebugCommand::ToggleAdvancedInGameDebugging},
    {"ToggleJackpotInGameDebugging", DebugGroups::Game, "Toggles jackpot debugging in game",
     &PavexModelDebugCommand::ToggleJackpotInGameDebugging},
    {"CorruptGamePersistentData", DebugGroups::Game, "Corrupt Game Persistent Data",
     &PavexModelDebugCommand::CorruptGamePersistentData},
    {"CorruptGlobalPersistentData", DebugGroups::Game, "Corrupt Global Persistent Data",
     &PavexModelDebugCommand::CorruptGlobalPersistentData}};

}  // namespace
}  // namespace Veltro
