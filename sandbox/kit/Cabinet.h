#pragma once

#include <optional>
#include <string>
#include <vector>

#include "lumen/drawing/LumenFrame.h"
#include "sandbox/kit/CabinetLayout.h"
#include "sandbox/kit/Machine.h"
#include "sandbox/kit/Moment.h"
#include "sandbox/kit/Picture.h"
#include "sandbox/kit/Reels.h"
#include "sandbox/kit/Words.h"

namespace Ferrowane {

// What the player sees and touches of a machine.
class Cabinet {
 public:
  // On a screen of that size. Throws when a picture is missing.
  Cabinet(const Machine& machine, SDL_Point screen);
  // On the screen that the machine was started for.
  explicit Cabinet(const Machine& machine);

  // Whether it is still as large as the screen. One that has been turned is about to be turned back.
  bool Fits(int width, int height) const {
    return (width == screen_.x && height == screen_.y) || (width > height) != (screen_.x > screen_.y);
  }

  void Draw(const Machine& machine, const LumenFrame& frame);

  // Places are pixels of the screen, from the top left. A button counts when the finger leaves it where it
  // went down.
  void Touch(float x, float y) { held_ = Find(x, y); }
  std::optional<Button> Release(float x, float y);

 private:
  // From the cabinet's units to pixels.
  int Across(float length) const { return static_cast<int>(length * scale_ + .5f); }
  int X(float x) const { return static_cast<int>(left_ + x * scale_ + .5f); }
  int Y(float y) const { return static_cast<int>(top_ + y * scale_ + .5f); }

  std::optional<Button> Find(float x, float y) const;
  Picture Read(const std::string& name, float width, float height) const;
  bool IsUpright() const { return area_.h > area_.w; }
  void BuildBackground(const Game& game);
  void PlaceLamps(float windowWidth);

  void DrawLamps(const Moment& moment);
  void DrawAmount(const Win& win, const Moment& moment);
  void DrawConsole(const Machine& machine, const Moment& moment);
  void DrawJackpots(const Machine& machine);
  void DrawNews(const Machine& machine, const Moment& moment);
  void DrawCoins(double time);
  void DrawBanner(const std::string& text, double shownFor, float down = .5f);
  void DrawPays(const Machine& machine);
  void Write(const std::string& text, float x, float y, float size, const Ink& ink, float width = 0);

  const std::filesystem::path gameFolder_;
  const std::filesystem::path commonFolder_;
  const Words words_;
  Letters letters_;

  const SDL_Point screen_;  // which the backdrop fills
  const SDL_Rect area_;     // of it, where the cabinet stands
  const CabinetLayout& layout_;
  float scale_ = 1;
  float left_ = 0;
  float top_ = 0;

  std::optional<Reels> reels_;
  Picture background_;
  Picture banner_;
  Picture board_;
  Picture meter_;
  Picture coin_;
  Picture lamp_;
  std::vector<SDL_Point> lamps_;
  std::vector<Picture> knobs_;

  Picture stage_;  // where a frame is drawn first
  std::optional<Button> held_;
  // What the screen shows already.
  std::vector<std::int64_t> shown_;
  const void* pixels_ = nullptr;
  int width_ = 0;
  int height_ = 0;
};

}  // namespace Ferrowane
