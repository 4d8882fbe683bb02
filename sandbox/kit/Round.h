#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "sandbox/rules/Game.h"

namespace Ferrowane {

// What the lobby hears: a name and a JSON object.
struct Event {
  std::string Name;
  std::string Values;
};

// A bet with all its spins. Everything is decided when it begins; then it is only shown.
struct Round {
  std::int64_t Stake = 0;
  std::vector<Stops> Spins;  // the free ones behind the first
  Event Started;
  std::optional<Event> Jackpot;  // tells the lobby that the round has won one
  Event Ended;

  std::int64_t WinOf(const Game& game, std::size_t spin) const { return game.WinOf(Spins[spin], Stake); }
};

// When each spin of a round is seen, in seconds from the round's start.
class Schedule {
 public:
  static constexpr double Bounce = .25;  // of a reel that has stopped
  static constexpr int BigWin = 10;      // times the stake
  static constexpr double Jackpot = 4;   // for which its amount is seen

  struct Spin {
    double Begins;
    double LastStop;  // of a reel, which swings a little
    double Stopped;   // all reels
    double Counted;   // its win
  };

  Schedule() = default;
  Schedule(const Game& game, const Round& round);

  static constexpr double StopOf(int reel) { return 1 + .2 * reel; }  // since its spin began

  const std::vector<Spin>& Spins() const { return spins_; }
  // The next stop or sum, or the next spin where a sum stands. Never later than a jackpot.
  double After(double time) const;
  double FeatureBegins() const { return spins_.front().Counted; }
  double FeatureEnds() const { return spins_.back().Counted; }
  double JackpotBegins() const { return jackpotBegins_; }  // at the end of the round
  double End() const { return end_; }

 private:
  std::vector<Spin> spins_;
  double jackpotBegins_ = 0;
  double end_ = 0;
};

// The round that is being played, on the disk: it is shown to its end after the process was killed.
class SavedRound {
 public:
  enum class State { None, Found, Damaged, TriedTooOften };

  SavedRound(const std::filesystem::path& folder, const std::string& game, const std::string& player);

  void Write(const Round& round) const;
  void Delete() const;
  // Counts as an attempt; any number of them is allowed when "retries" is negative.
  State Load(const Game& game, int retries, Round& round) const;

 private:
  std::filesystem::path file_;
  std::filesystem::path attempts_;
};

}  // namespace Ferrowane
