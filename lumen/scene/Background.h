#pragma once

#include <functional>

namespace Lumen {

// Work that takes longer than a frame may.
class Background {
 public:
  using Answer = std::function<void()>;

  // Does the work on a thread of its own. What it returns runs on the main thread, at the start of a later
  // frame; so does what it throws.
  //
  // What only the main thread may release has to move on into the answer.
  static void Run(std::function<Answer()> work);
};

}  // namespace Lumen
