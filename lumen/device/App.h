#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "base/Event.h"

namespace Lumen {

enum class SystemLanguage : std::int32_t;

BOOST_DEFINE_FIXED_ENUM_CLASS(RuntimePlatform, std::int32_t, Android, IPhone, MacEditor, WindowsEditor, Other)

// The app as the device sees it.
class App {
 public:
  // Android, unless a test sets another. The one source for everything that depends on the platform.
  static RuntimePlatform Platform();
  static void SetPlatform(RuntimePlatform platform);
  static bool IsEditor() { return false; }

  struct Product {
    std::string Name;
    std::string Version;
    std::string PackageId;
    bool DevelopmentBuild = false;  // measures nothing that counts, since it checks itself all the time
  };
  static const Product& About();
  static void SetAbout(Product product);

  struct Folders {
    std::filesystem::path Data;        // of the installed app
    std::filesystem::path Packaged;    // files that came with it; read only
    std::filesystem::path Libraries;   // native ones
    std::filesystem::path Persistent;  // also the working folder
    std::filesystem::path Cache;
  };
  // Those of the user's account, until others are set. Only setting them makes the last two, which nobody
  // else may look into, and goes into the persistent one. Throws for a folder of somebody else.
  static const Folders& Paths();
  static void SetPaths(Folders folders);

  // The one that the locale names, unless a test sets another.
  static SystemLanguage Language();
  static void SetLanguage(SystemLanguage language);

  // Raised on real changes only. The app starts with the focus and not paused.
  static Veltro::Event<bool> Paused;
  static Veltro::Event<bool> Focused;
  static Veltro::Event<> Quitting;
  static Veltro::Event<> MemoryLow;
  static Veltro::Event<std::string> UrlOpened;  // its address

  // What the window system reports; tests call them too. They also tell every running component.
  static void SetPaused(bool paused);
  static void SetFocused(bool focused);
  static bool InBackground();
  static bool HasFocus();

  // In the background there are no frames, unless this is on.
  static bool RunsInBackground();
  static void SetRunsInBackground(bool on);

  // Gives memory that is free back to the system.
  static void ReleaseUnused();

  // Ends the loop after this frame. Components are then destroyed, persistent ones last. The code is that of
  // the process; once a failure, it stays one.
  static void Quit(int code = 0);
  static int ExitCode();

  // Hands http, https and store addresses to the system's opener, as one argument and without a shell.
  // Refuses all others with an error line. The app counts as paused while the player is there: until its
  // window has the focus again, or without a window until the next look for input. The listener hears whether
  // it worked: at once if the opener can't start, else when that has ended.
  static void OpenUrl(std::string_view address, const Veltro::Listener<bool>& ended = {});
  static void SetOpener(std::string program);  // xdg-open, unless a test sets another
};

}  // namespace Lumen
