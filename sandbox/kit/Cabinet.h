#pragma once

#include <optional>
#include <string>
#include <vector>

#include "lumen/drawing/LumenFrame.h"
#include "sandbox/kit/CabinetLayout.h"
#include "sandbox/kit/CabinetRules.h"
#include "sandbox/kit/CabinetStage.h"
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

  // Places are pixels of the screen that the machine was started for, from the top left. A button counts when
  // the finger leaves it where it went down.
  void Touch(float x, float y);
  std::optional<Button> Release(float x, float y);

 private:
  struct Banner {
    std::string Text;
    std::string Sum = {};  // below it
    double ShownFor = 1;
    float Down = .5f;  // in the window
    std::uint32_t Colour = 0xff5a50;
  };

  std::optional<Button> Find(float x, float y) const;
  Picture Read(const std::string& name, float width, float height) const;
  bool IsUpright() const { return area_.h > area_.w; }
  void BuildBackground();
  void PlaceLamps(float windowWidth);
  Picture DrawWild() const;
  Picture DrawSign(const Game::Jackpots::Label& label) const;

  void DrawLamps(const Moment& moment);
  void DrawAmount(const Win& win, const Moment& moment);
  void DrawName(const Moment& moment);
  void DrawConsole(const Machine& machine, const Moment& moment);
  void DrawKnobs(const Machine& machine);
  void DrawJackpots(const Machine& machine);
  void DrawNews(const Machine& machine, const Moment& moment);
  void DrawCoins(double time);
  void DrawBanner(const Banner& banner);

  const std::filesystem::path gameFolder_;
  const std::filesystem::path commonFolder_;
  const Words words_;

  const SDL_Point screen_;  // which the backdrop fills
  const SDL_Point firstScreen_;
  const SDL_Rect area_;  // of it, where the cabinet stands
  const CabinetLayout& layout_;
  CabinetStage stage_;

  std::optional<Reels> reels_;
  Picture background_;
  Picture board_;
  Picture banner_;
  Picture ribbon_;  // of the banner, white
  Picture meter_;
  Picture coin_;
  Picture lamp_;
  std::vector<SDL_Point> lamps_;
  std::vector<Picture> knobs_;
  Picture stop_;                // the knob that ends automatic play
  std::vector<Picture> signs_;  // with the names of the jackpots

  std::optional<Button> held_;
  bool looksHeld_ = false;
  // What the screen shows already.
  std::vector<std::int64_t> shown_;
  const void* pixels_ = nullptr;
  int width_ = 0;
  int height_ = 0;
};

}  // namespace Ferrowane
