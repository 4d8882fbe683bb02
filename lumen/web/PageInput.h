#pragma once

#include <map>
#include <optional>
#include <vector>

#include "lumen/device/Input.h"
#include "lumen/web/DevTools.h"

namespace Lumen {

// Turns what happens to a page into the browser's commands.
class PageInput {
 public:
  // Positions are pixels of the page, from its bottom left. None for what pages don't know.
  std::optional<Command> Take(const Input::Happening& happening, int height);
  // The page gets no more. What is held presses nothing.
  std::vector<Command> LetGo();

 private:
  Command Touch(const Input::Happening& happening);
  Command MoveMouse(const Input::Happening& happening);

  std::map<int, Vector2> fingers_;  // those on the page
  bool mouseIsDown_ = false;
};

}  // namespace Lumen
