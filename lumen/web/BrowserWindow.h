#pragma once

#include <atomic>
#include <cstdint>
#include <mutex>
#include <vector>

#include "base/Ref.h"
#include "lumen/drawing/Texture.h"

namespace Lumen {

// The pictures of one of the browser's windows, on their way from its thread to the main thread.
class BrowserWindow {
 public:
  // ARGB, the top row first.
  struct Picture {
    std::vector<std::uint32_t> Pixels;
    int Width = 0;
    int Height = 0;
  };

  bool IsOpen() const { return open_; }
  void SetOpen() { open_ = true; }

  // The one that is given is filled anew next time.
  void Put(Picture& picture);
  // Gives the texture the latest picture, if there is a new one, and makes it before the first.
  void Take(Veltro::Ref<Texture>& texture);

 private:
  std::atomic<bool> open_ = false;
  std::mutex mutex_;
  Picture latest_;
  bool isNew_ = false;
};

}  // namespace Lumen
