#pragma once

#include <atomic>
#include <filesystem>
#include <map>
#include <memory>
#include <string>

#include "lumen/web/BrowserWindow.h"

struct wl_client;
struct wl_global;
struct wl_resource;

namespace Lumen {

class BrowserThread;

// A tiny Wayland server: the browser believes that it has a screen, and hands over its pictures in shared
// memory.
class BrowserScreen {
 public:
  // The thread must not run yet, and no longer when this ends. Throws a std::system_error.
  BrowserScreen(BrowserThread& thread, const std::filesystem::path& socket, uid_t user);
  BrowserScreen(const BrowserScreen&) = delete;
  ~BrowserScreen();

  // The window whose title this is, which the browser has yet to open.
  std::shared_ptr<BrowserWindow> Expect(const std::string& title, int width, int height);
  void Forget(const std::string& title);

  void SetSize(const std::string& title, int width, int height);
  void SetShown(const std::string& title, bool shown);  // only then pictures are taken

  // A frame of the app has begun: each window may draw its next picture.
  void EachFrame();

 private:
  class Surface;
  struct Protocol;

  // What the app wants of a window.
  struct Wish {
    std::shared_ptr<BrowserWindow> Window;
    int Width = 0;
    int Height = 0;
    bool Shown = false;
  };

  BrowserThread& thread_;
  std::map<std::string, Wish, std::less<>> wishes_;  // by title, on the thread like the surfaces
  std::vector<Surface*> surfaces_;
  std::atomic<bool> isBusy_ = false;  // with the last frame
};

}  // namespace Lumen
