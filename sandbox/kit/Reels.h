#pragma once

#include <map>
#include <set>
#include <utility>
#include <vector>

#include "sandbox/kit/Moment.h"
#include "sandbox/kit/Picture.h"

namespace Ferrowane {

// Neighbouring lines differ clearly.
std::uint32_t ColourOfLine(int line);

// The window of a machine: its reels, turning or not, and the light of its wins.
class Reels {
 public:
  // "wild" lies over each symbol that is. Throws when a picture is missing.
  Reels(const Game& game, const std::filesystem::path& pictures, const Picture& halo, const Picture& wild,
        const SDL_Rect& window);

  void Draw(const Moment& moment, const Picture& on);
  // A symbol's picture of that size.
  const Picture& SymbolOf(int symbol, int side);
  SDL_Point CentreOf(Place place) const;

 private:
  void DrawReel(const Moment& moment, int reel, const Picture& on) const;
  void DrawLines(const Moment& moment, const Picture& on);
  void DrawGlowing(const Moment& moment, const std::set<Place>& places, const Picture& on);

  const SDL_Rect window_;
  const int width_;              // of a reel
  const int height_;             // of a row
  std::vector<int> shade_;       // the brightness of each row of pixels, up to 256
  std::vector<Picture> strips_;  // each with one more window at its end, so that it can turn
  std::vector<Picture> blurred_;

  std::vector<Picture> drawings_;  // of the symbols, in their full size
  std::map<std::pair<int, int>, Picture> symbols_;
  const Picture halo_;
  std::vector<int> litLines_;
  Picture lit_;
};

}  // namespace Ferrowane
