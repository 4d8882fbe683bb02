#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "app/ingame/jackpots/JackpotView.h"

namespace Veltro {

namespace Norvik {
class ILocaleModel;
}

// What costs time only while players see it. The strip tells when its place comes into sight and leaves it.
class ISeen {
 public:
  virtual ~ISeen() = default;
  virtual void SetSeen(bool seen) = 0;
};

// The jackpots on a tile. Their blocks are made when the tile is first seen, and count only while it is.
class TileJackpots final {
 public:
  struct Block {
    Lumen::Handle<Lumen::Object> Original;
    Lumen::Handle<Lumen::Object> Place;
    Ref<IJackpotGameDecorator> Jackpot;
    std::int64_t LineBet = 0;
    JackpotView::TierNames Tiers{};                // all
    Lumen::Handle<Norvik::ILocaleModel> Locale{};  // translates its labels; without one they stay
  };

  // The block is asked for when it is made.
  void Add(std::function<Block()> describe);
  void SetSeen(bool seen);
  void End();  // the blocks stay, with the values that they have

 private:
  struct Shown {
    std::function<TileJackpots::Block()> Describe;  // none once it is made, or has ended before
    std::optional<TileJackpots::Block> Block;
    Lumen::Handle<Prefabs::Components::Jackpots::JackpotProperties> Holder;
    JackpotView View;
  };
  static void Make(Shown& shown);
  static void Count(Shown& shown);

  std::deque<Shown> all_;
  bool seen_ = false;
};

}  // namespace Veltro
