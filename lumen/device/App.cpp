/*
 * Holds the process-wide state that the device reports or a test sets, and passes changes on. A
 * new pause or focus state is stored first, then told to the world's components, then raised as an
 * event; a repeated one stops at once. Opening an address ties these together: OpenUrl starts the
 * opener and marks the page as shown, and the pause that belongs to it ends when the focus returns
 * or, without a window, in the next input phase. SetPaths prepares the folders and moves the
 * process into the persistent one.
 */
#include "lumen/device/App.h"

#include <malloc.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <optional>
#include <system_error>
#include <vector>

#include "base/Format.h"
#include "base/ProcessState.h"
#include "base/Text.h"
#include "lumen/device/EngineLog.h"
#include "lumen/device/Program.h"
#include "lumen/device/Screen.h"
#include "lumen/device/SystemLanguage.h"
#include "lumen/scene/Frames.h"
#include "lumen/scene/World.h"

namespace Lumen {
namespace {

#ifdef __SANITIZE_ADDRESS__
constexpr bool IsDevelopmentBuild = true;
#else
constexpr bool IsDevelopmentBuild = false;
#endif

// The initial values are those of a fresh start, since a reset assigns an empty AppState. An empty
// Paths or Language means that the account or the environment is asked instead.
struct AppState {
  RuntimePlatform Platform = RuntimePlatform::Android;
  App::Product About{"Veltro", "1.0.0", "com.kelvane.veltro", IsDevelopmentBuild};
  std::optional<App::Folders> Paths;
  std::optional<SystemLanguage> Language;
  bool Paused = false;
  bool Focused = true;
  bool ShowsPage = false;  // an opened address, for which the player leaves the app
  bool RunsInBackground = false;
  std::string Opener = "xdg-open";
  int ExitCode = 0;
};

AppState app;

const std::filesystem::path& FirstWorkingFolder() {
  static const std::filesystem::path folder = std::filesystem::current_path();
  return folder;
}

const Veltro::ProcessState freshApp([] {
  // Must come before the state is cleared, because Paths tells whether SetPaths has moved the
  // process.
  if (app.Paths) std::filesystem::current_path(FirstWorkingFolder());
  app = {};
  App::Paused.RemoveAll();
  App::Focused.RemoveAll();
  App::Quitting.RemoveAll();
  App::MemoryLow.RemoveAll();
  App::UrlOpened.RemoveAll();
});

std::filesystem::path HomeFolder() {
  const char* home = std::getenv("HOME");
  if (home && *home) return home;
  // Reached when HOME is unset or empty; an account without an entry ends up with the root folder.
  const passwd* account = getpwuid(geteuid());
  return account ? account->pw_dir : "/";
}

// The user's folder of one kind: where the variable says, else below the home folder.
std::filesystem::path UserFolder(const char* variable, const char* belowHome) {
  const char* folder = std::getenv(variable);
  if (folder && *folder == '/') return std::filesystem::path(folder) / "veltro";  // others are to be ignored
  return HomeFolder() / belowHome / "veltro";
}

// Its owner could read what lies there, or put something else in its place.
void RefuseIfForeign(const std::filesystem::path& folder) {
  struct stat facts {};
  // A folder that can't be looked at passes, so one that could not be made ends in the warning of
  // SetPaths and not in an exception.
  if (stat(folder.c_str(), &facts) != 0 || facts.st_uid == geteuid()) return;
  throw Veltro::Exception(Veltro::Format("The folder {0} belongs to somebody else", folder.native()));
}

App::Folders UsualFolders() {
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  std::filesystem::path packaged = program / "packaged";
  // Climbs until a folder holds "packaged". For a program in /opt/veltro/bin it tries that folder,
  // then /opt/veltro, and so on. The root is its own parent, which ends the search; the path
  // beside the program then stays, although nothing is there.
  for (auto above = program; !is_directory(packaged) && above != above.parent_path();) {
    above = above.parent_path();
    if (is_directory(above / "packaged")) packaged = above / "packaged";
  }
  return {.Data = program,
          .Packaged = packaged,
          .Libraries = packaged.parent_path() / "libraries",
          .Persistent = UserFolder("XDG_DATA_HOME", ".local/share"),
          .Cache = UserFolder("XDG_CACHE_HOME", ".cache")};
}

SystemLanguage LanguageOfEnvironment() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    // The first variable that isn't empty decides, even if its language is unknown: LC_ALL=C.UTF-8
    // hides LANG=de_AT.UTF-8.
    if (const char* locale = std::getenv(variable); locale && *locale) return LanguageOfLocale(locale);
  }
  return SystemLanguage::Unknown;
}

bool MayOpen(std::string_view address) {
  // The bytes are taken as unsigned, or those of UTF-8 text could count as negative and be refused
  // as control characters.
  const bool readable = std::ranges::none_of(address, [](unsigned char c) { return c < 0x20 || c == 0x7f; });
  // Lower case serves the comparison alone; the opener gets the address as it was. The longest
  // start has 20 characters, so 24 are enough.
  const std::string start = Veltro::ToLower(address.substr(0, 24));
  return readable && (start.starts_with("http://") || start.starts_with("https://") ||
                      start.starts_with("market://details?id="));
}

void TellEnd(const Veltro::Listener<bool>& ended, bool worked) {
  if (ended) Frames::Guard(nullptr, [&] { ended(worked); });
}

const FrameWork comeBack(Phase::Input, -1, [] {
  // Without a window no returning focus can end the pause, so the next input phase does. The mark
  // goes first, so that a listener of the resume may open another page and keep its new mark.
  if (app.ShowsPage && !Screen::HasWindow()) {
    app.ShowsPage = false;
    App::SetPaused(false);
  }
});

}  // namespace

Veltro::Event<bool> App::Paused;
Veltro::Event<bool> App::Focused;
Veltro::Event<> App::Quitting;
Veltro::Event<> App::MemoryLow;
Veltro::Event<std::string> App::UrlOpened;

RuntimePlatform App::Platform() { return app.Platform; }
void App::SetPlatform(RuntimePlatform platform) { app.Platform = platform; }

const App::Product& App::About() { return app.About; }
void App::SetAbout(Product product) { app.About = std::move(product); }

const App::Folders& App::Paths() {
  // Worked out once, at the first call; later changes to the environment don't move these folders.
  static const Folders usual = UsualFolders();
  return app.Paths ? *app.Paths : usual;
}

void App::SetPaths(Folders folders) {
  // Called for its side effect: it remembers the starting folder before current_path below changes
  // it.
  FirstWorkingFolder();
  for (auto* folder :
       {&folders.Data, &folders.Packaged, &folders.Libraries, &folders.Persistent, &folders.Cache}) {
    *folder = std::filesystem::absolute(*folder);  // it must mean the same from the new working folder
  }
  // Without room on the disk, whoever writes there makes the folder later.
  for (const auto* folder : {&folders.Cache, &folders.Persistent}) {
    std::error_code error;
    std::error_code ignored;
    // True only if the folder was made just now. One that was there already keeps its permissions.
    const bool isNew = create_directories(*folder, error);
    RefuseIfForeign(*folder);
    if (isNew) permissions(*folder, std::filesystem::perms::owner_all, ignored);
    if (!error && folder == &folders.Persistent) current_path(*folder, error);
    if (error)
      EngineLog::Warning(Veltro::Format("There is no folder {0}: {1}", folder->native(), error.message()));
  }
  // Stored last, so a refused folder leaves the former paths in force.
  app.Paths = std::move(folders);
}

SystemLanguage App::Language() { return app.Language ? *app.Language : LanguageOfEnvironment(); }
void App::SetLanguage(SystemLanguage language) { app.Language = language; }

void App::SetPaused(bool paused) {
  // The new state is in place before anybody hears of it, so a listener that asks InBackground
  // gets the new answer.
  if (std::exchange(app.Paused, paused) == paused) return;
  World::TellPaused(paused);
  Paused.Raise(paused);
}

void App::SetFocused(bool focused) {
  if (std::exchange(app.Focused, focused) == focused) return;
  // Losing the focus pauses only while a page is shown. Its return clears the mark and resumes, so
  // a later loss for another reason doesn't pause. The guard lets the focus be told even if a
  // pause listener throws.
  if (app.ShowsPage) {
    app.ShowsPage = !focused;
    Frames::Guard(nullptr, [focused] { SetPaused(!focused); });
  }
  World::TellFocused(focused);
  Focused.Raise(focused);
}

bool App::InBackground() { return app.Paused; }
bool App::HasFocus() { return app.Focused; }

bool App::RunsInBackground() { return app.RunsInBackground; }
void App::SetRunsInBackground(bool on) { app.RunsInBackground = on; }

void App::ReleaseUnused() { malloc_trim(0); }

void App::Quit(int code) {
  // Zero never replaces a failure, but a later failure does: Quit(3), Quit(4), Quit() leaves 4.
  if (code != 0) app.ExitCode = code;
  World::Stop();
}
int App::ExitCode() { return app.ExitCode; }

void App::OpenUrl(std::string_view address, const Veltro::Listener<bool>& ended) {
  if (!MayOpen(address)) {
    EngineLog::Warning("Only http, https and store addresses are opened");
    return TellEnd(ended, false);
  }
  const auto leave = [ended](bool worked, const std::string&) {
    if (!worked) {
      EngineLog::Warning("The system could not open an address");
      // No page will take the focus now, so its next loss must not pause. If the app is paused
      // already, the mark has to stay, because it is what ends that pause.
      if (!app.Paused) app.ShowsPage = false;
    }
    if (ended) ended(worked);
  };
  const std::string opened(address);
  if (const std::error_code problem = Program{.Words = {app.Opener, opened}, .Ended = leave}.Start()) {
    EngineLog::Warning(Veltro::Format("{0} can't open an address: {1}", app.Opener, problem.message()));
    return TellEnd(ended, false);
  }
  // Set only once the opener runs; a failed start must leave no mark behind.
  app.ShowsPage = true;
  Frames::Guard(nullptr, [&opened] { UrlOpened.Raise(opened); });
  // A focused window will report when it loses the focus, and the pause waits for that. Otherwise
  // no such report is to come, so it starts here.
  if (!Screen::HasWindow() || !app.Focused) Frames::Guard(nullptr, [] { SetPaused(true); });
}

void App::SetOpener(std::string program) { app.Opener = std::move(program); }

}  // namespace Lumen
