#pragma once

#include <cstdint>
#include <vector>

struct SDL_Rect;

namespace Lumen {

// Finds out where two frames differ. Each cell of a grid knows by a number all that has been drawn on it, in
// its order.
class ChangedCells {
 public:
  ChangedCells(int width, int height);

  // The number tells what is drawn and where.
  void Add(const SDL_Rect& area, std::uint64_t number);
  // Ends a frame. The areas hold all cells that aren't as they were in the last one, and a few others where
  // that makes less of them.
  std::vector<SDL_Rect> Take();

  static std::uint64_t Mix(std::uint64_t number, std::uint64_t next) {
    number = (number ^ next) * 0x9e3779b97f4a7c15;
    return number ^ number >> 32;
  }

 private:
  SDL_Rect AreaOf(int left, int top, int right, int bottom) const;

  int width_;
  int height_;
  int columns_;
  int rows_;
  std::vector<std::uint64_t> cells_;
  std::vector<std::uint64_t> last_;
};

}  // namespace Lumen
