/*
 * Draws the reels of a Moment and the glow of what it wins. The constructor lays each reel out as
 * a long strip, sharp and blurred, so that drawing a reel is one copy of rows from the right
 * height. Draw copies the reels first, which covers the window's last picture, and then paints
 * lines, halos and enlarged symbols on top. Symbols in each size and the picture of the lit lines
 * are kept between calls.
 */
#include "sandbox/kit/Reels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Ferrowane {
namespace {

struct Point {
  float X;
  float Y;
};

// Distance to a piece of a line, not to the endless line: "along" is held between 0 and 1, which
// gives round ends. From (0, 0) to (10, 0), the point (13, 4) is 5 away. The two ends must differ,
// or the division is by 0.
float DistanceTo(Point from, Point to, float x, float y) {
  const float dx = to.X - from.X;
  const float dy = to.Y - from.Y;
  const float along = std::clamp(((x - from.X) * dx + (y - from.Y) * dy) / (dx * dx + dy * dy), 0.f, 1.f);
  return std::hypot(x - from.X - along * dx, y - from.Y - along * dy);
}

// A line of light: white in its middle, then its colour, which fades out.
void DrawGlow(const Picture& on, Point from, Point to, float reach, std::uint32_t colour) {
  const int left = std::max(static_cast<int>(std::min(from.X, to.X) - reach), 0);
  const int right = std::min(static_cast<int>(std::max(from.X, to.X) + reach) + 1, on->w);
  const int top = std::max(static_cast<int>(std::min(from.Y, to.Y) - reach), 0);
  const int bottom = std::min(static_cast<int>(std::max(from.Y, to.Y) + reach) + 1, on->h);
  for (int y = top; y < bottom; ++y) {
    std::uint32_t* row = RowOf(on, y);
    for (int x = left; x < right; ++x) {
      // 1 on the line itself and 0 at "reach". The core begins at .72 and is full at .845; outside
      // it the alpha falls with the square, to about 51 at .5.
      const float near = 1 - DistanceTo(from, to, static_cast<float>(x), static_cast<float>(y)) / reach;
      if (near <= 0) continue;
      const float core = std::clamp((near - .72f) * 8, 0.f, 1.f);
      const auto alpha = static_cast<std::uint32_t>(255 * std::max(near * near * .8f, core));
      // The stronger light stays instead of adding up, so the joints of a line and the crossings
      // of two don't turn into bright spots.
      if (alpha <= row[x] >> 24) continue;
      std::uint32_t pixel = alpha << 24;
      for (const int shift : {0, 8, 16}) {
        const float part = static_cast<float>(colour >> shift & 0xff);
        pixel |= static_cast<std::uint32_t>(part + (255 - part) * core * .85f) << shift;
      }
      row[x] = pixel;
    }
  }
}

// Copies rows, each as bright as the drum is there.
void CopyLit(const Picture& from, int top, const Picture& to, const SDL_Rect& area,
             const std::vector<int>& shade, int light) {
  // Writes straight into the pixels, without SDL's clipping: the area must lie within the target,
  // and the source needs area.h rows from "top" on.
  for (int y = 0; y < area.h; ++y) {
    const std::uint32_t* source = RowOf(from, top + y);
    std::uint32_t* target = RowOf(to, area.y + y) + area.x;
    const auto factor = static_cast<std::uint32_t>(shade[y] * light / 256);
    for (int x = 0; x < area.w; ++x) {
      const std::uint32_t pixel = source[x];
      // Red and blue are multiplied in one go. That works as long as the factor is at most 256,
      // which leaves a colour as it is: then no product reaches into its neighbour's bits.
      target[x] = 0xff000000 | ((pixel & 0xff00ff) * factor >> 8 & 0xff00ff) |
                  ((pixel & 0xff00) * factor >> 8 & 0xff00);
    }
  }
}

}  // namespace

std::uint32_t ColourOfLine(int line) {
  const auto part = [&](double shift) {
    const double wave = std::abs(std::fmod(line * .382 + shift, 1) * 6 - 3) - 1;
    return static_cast<std::uint32_t>(90 + 165 * std::clamp(wave, 0., 1.));
  };
  return part(0) << 16 | part(2 / 3.) << 8 | part(1 / 3.);
}

Reels::Reels(const Game& game, const std::filesystem::path& pictures, const Picture& halo,
             const Picture& wild, const SDL_Rect& window)
    : window_(window),
      width_(window.w / static_cast<int>(game.Reels.size())),
      height_(window.h / game.Rows),
      halo_(Resize(halo, height_ * 3 / 2, height_ * 3 / 2)) {
  for (int y = 0; y < window_.h; ++y) {
    // 256 in the middle of the window, falling to 140 at its top edge, slowly at first and then
    // steeply, as on a round drum.
    const double down = 2. * y / window_.h - 1;
    shade_.push_back(static_cast<int>(256 * (1 - .45 * std::pow(std::abs(down), 3.2))));
  }

  const Picture ground = Resize(ReadPicture(pictures / "reel.png"), width_, height_);
  std::vector<Picture> cells;
  for (const Symbol& symbol : game.Symbols) {
    drawings_.push_back(ReadPicture(pictures / symbol.Picture));
    // Painted into the full-size drawing before SymbolOf first scales it, so each size of the
    // symbol carries the mark.
    if (symbol.IsWild) Paint(wild, drawings_.back(), 0, 0);
    const Picture& cell = cells.emplace_back(MakePicture(width_, height_));
    Paint(ground, cell, 0, 0, {.Mode = SDL_BLENDMODE_NONE});
    const int side = std::min(width_, height_);
    PaintAround(SymbolOf(static_cast<int>(cells.size()) - 1, side), cell, width_ / 2, height_ / 2);
  }
  for (const std::vector<int>& reel : game.Reels) {
    const auto size = static_cast<int>(reel.size());
    // The first cells are repeated behind the last, so a window that begins near the end of the
    // reel is still one piece. A reel of 20 symbols with 3 rows makes 23 cells.
    const Picture& strip = strips_.emplace_back(MakePicture(width_, (size + game.Rows) * height_));
    for (int i = 0; i < size + game.Rows; ++i) {
      Paint(cells[reel[i % size]], strip, 0, i * height_, {.Mode = SDL_BLENDMODE_NONE});
    }
    // The period leaves out the repeated cells: the blur runs from the last symbol into the first,
    // without a seam.
    blurred_.push_back(BlurDown(strip, height_ / 5, size * height_));
  }
}

// Scales a symbol once for each side that is asked for. The pulse comes back to the same few
// sides, so this soon costs nothing.
const Picture& Reels::SymbolOf(int symbol, int side) {
  Picture& picture = symbols_[{symbol, side}];
  if (!picture) picture = Resize(drawings_[symbol], side, side);
  return picture;
}

SDL_Point Reels::CentreOf(Place place) const {
  return {window_.x + place.Reel * width_ + width_ / 2, window_.y + place.Row * height_ + height_ / 2};
}

void Reels::Draw(const Moment& moment, const Picture& on) {
  for (std::size_t reel = 0; reel < strips_.size(); ++reel) DrawReel(moment, static_cast<int>(reel), on);
  // Halos and enlarged symbols reach beyond their cells; the clip keeps them within the window and
  // is lifted again for whoever paints next.
  SDL_SetClipRect(on.get(), &window_);
  if (moment.IsLit) DrawLines(moment, on);
  // Once the first spin stands, the symbols that brought the free spins glow.
  if (moment.FreeSpins() && moment.Spin == 0 && !moment.IsTurning) {
    DrawGlowing(moment, moment.Rules.PlacesOf(moment.Rules.Free->Symbol, *moment.Stops), on);
  }
  if (moment.Jackpot) DrawGlowing(moment, moment.Rules.JackpotPlacesOf(moment.Round.Spins[0]), on);
  SDL_SetClipRect(on.get(), nullptr);
}

// A reel starts gently, runs evenly and stops hard, so that it swings a little.
void Reels::DrawReel(const Moment& moment, int reel, const Picture& on) const {
  constexpr double Ramp = .3;
  constexpr double Speed = 19;  // symbols a second, about
  const auto size = static_cast<double>(moment.Rules.Reels[reel].size());
  const double stopsAt = Schedule::StopOf(reel);
  double top = (*moment.Stops)[reel];
  bool isFast = false;
  if (moment.IsTurning && reel >= moment.Standing) {
    // The way is counted in symbols and leads back to where the reel stood: what lies between both
    // stops, plus whole turns, at least one. With 20 symbols, from 5 to 17 in 1 second, rest is 8
    // and way 28, and 17 + 28 is 5 again on the reel.
    const double rest = std::fmod((*moment.Before)[reel] - top + size, size);
    const double way = rest + size * std::max(std::round((Speed * stopsAt - rest) / size), 1.);
    // The start covers half of what full speed would in the same time. Taking half the ramp off
    // here makes the way end exactly at stopsAt, and both formulas below meet at .3 seconds.
    const double speed = way / (stopsAt - Ramp / 2);
    const double time = moment.Time;
    top += way - speed * (time < Ramp ? time * time / Ramp / 2 : time - Ramp / 2);
    isFast = time > Ramp * .6;
  } else if (moment.IsTurning) {
    // Runs from 0 to 1 after the reel's stop. The swing is 0 at both ends, so nothing jumps;
    // halfway it carries the reel .11 of a symbol past its stop.
    const double swung = std::min((moment.Time - stopsAt) / Schedule::Bounce, 1.);
    top -= .22 * std::sin(std::numbers::pi * swung) * (1 - swung);
  }
  // The swing can take "top" below 0 and the way beyond the reel; adding "size" first keeps the
  // remainder from being negative.
  top = std::fmod(top + size, size);

  const int last = static_cast<int>(size) * height_ - 1;
  // A win darkens all reels within a quarter of a second, to 121 of 256. The winning symbols are
  // painted over them later in full light.
  const double dimming = moment.IsLit ? std::min(moment.SinceStop / .25, 1.) : 0;
  CopyLit((isFast ? blurred_ : strips_)[reel], std::min(static_cast<int>(top * height_), last), on,
          {window_.x + reel * width_, window_.y, width_, window_.h}, shade_,
          static_cast<int>(256 - 135 * dimming));
}

void Reels::DrawLines(const Moment& moment, const Picture& on) {
  std::vector<int> lines;
  std::set<Place> places;
  for (const Win& win : moment.Lit) {
    lines.push_back(win.Line);
    for (int reel = 0; reel < win.Count; ++reel) {
      places.insert({reel, moment.Rules.Lines[win.Line][reel]});
    }
  }
  // Drawing the glow visits many pixels, so it is done just when other lines are lit; the pulse
  // merely changes the strength with which the picture is painted. A new picture is needed each
  // time, because DrawGlow doesn't erase.
  if (lines != litLines_) {
    litLines_ = lines;
    lit_ = MakePicture(window_.w, window_.h);
    for (const int line : lines) {
      std::vector<Point> points;
      for (int reel = 0; reel < std::ssize(strips_); ++reel) {
        const SDL_Point centre = CentreOf({reel, moment.Rules.Lines[line][reel]});
        points.push_back(
            {static_cast<float>(centre.x - window_.x), static_cast<float>(centre.y - window_.y)});
      }
      // The line is drawn on to both edges of the window at the height of its first and last
      // symbol: 5 reels make 7 points and 6 pieces.
      points.insert(points.begin(), {0, points.front().Y});
      points.push_back({static_cast<float>(window_.w), points.back().Y});
      for (std::size_t i = 1; i < points.size(); ++i) {
        DrawGlow(lit_, points[i - 1], points[i], static_cast<float>(window_.h) / 29, ColourOfLine(line));
      }
    }
  }
  Paint(lit_, on, window_.x, window_.y, {.Strength = static_cast<int>(215 + 40 * moment.Beat())});
  DrawGlowing(moment, places, on);
}

void Reels::DrawGlowing(const Moment& moment, const std::set<Place>& places, const Picture& on) {
  // All halos come before the first symbol, or the halo of one place would shine over the symbol
  // beside it.
  for (const Place place : places) {
    const SDL_Point centre = CentreOf(place);
    PaintAround(halo_, on, centre.x, centre.y,
                {.Strength = static_cast<int>(170 + 70 * moment.Beat()), .Mode = SDL_BLENDMODE_ADD});
  }
  // Between .99 and 1.09 of the cell's shorter side, in step with the halo's strength.
  const int side = static_cast<int>(std::min(width_, height_) * (1.04 + .05 * moment.Beat()));
  for (const Place place : places) {
    const SDL_Point centre = CentreOf(place);
    const int symbol = moment.Rules.SymbolAt(*moment.Stops, place.Reel, place.Row);
    PaintAround(SymbolOf(symbol, side), on, centre.x, centre.y);
  }
}

}  // namespace Ferrowane
