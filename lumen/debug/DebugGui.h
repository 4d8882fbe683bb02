#pragma once

#include <functional>
#include <string_view>

#include "lumen/scene/Values.h"
#include "lumen/ui/Alignment.h"

namespace Lumen {

// Plain controls for developers' tools. A component draws them in WhenDebugGui, once a frame, over everything
// else; nothing is kept of them but where they were. Pixels count from the top left. Where two overlap, the
// later one lies on top and takes the press, and the app below gets none of it.
class DebugGui {
 public:
  // True in one frame after it was pressed.
  static bool Button(const Rect& area, std::string_view text);
  static void Label(const Rect& area, std::string_view text);
  static void Box(const Rect& area, std::string_view text);

  // Lays its contents out from top to bottom and is as large as they need, but not smaller than the area. It
  // can be dragged. Returns where it is now; whoever draws it gives that back in the next frame.
  static Rect Window(int id, const Rect& area, std::string_view title, const std::function<void()>& contents);
  // In a window or row, which has a place for it.
  static bool Button(std::string_view text);
  static void Label(std::string_view text);
  static void Box(std::string_view text);
  static void Row(const std::function<void()>& contents);  // side by side

  // Both hold until the component's WhenDebugGui ends.
  using Alignment = Lumen::Alignment;
  static void SetFontSize(int pixels);  // 0: the usual one
  static void SetAlignment(Alignment alignment);
};

}  // namespace Lumen
