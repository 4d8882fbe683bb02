#pragma once

#include <boost/json.hpp>
#include <cstdint>
#include <deque>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "sandbox/kit/Feature.h"
#include "sandbox/kit/Round.h"
#include "sandbox/rules/Chance.h"

namespace Ferrowane {

enum class Button { Spin, BetDown, BetUp, MaxBet, AutoPlay, Wins };

// One machine from "createGame" to "destroyGame": bets, rounds, and what the lobby hears of them. Time passes
// only in Advance.
class Machine {
 public:
  static constexpr double Never = std::numeric_limits<double>::infinity();
  static constexpr double NoticeTime = 2;
  static constexpr double JackpotWait = 5;  // for the lobby to tell what a jackpot pays

  // The parameters of "createGame". Throws when the game can't be read.
  explicit Machine(const boost::json::object& configuration);

  // Finishes the round of an earlier process, or reports that there is none.
  void Load();
  // Takes the place of a machine that has played, with its lights and switches.
  void Replace(const Machine& old);

  // The answer's "r".
  boost::json::value Call(std::string_view method, const boost::json::array& arguments);
  void Press(Button button);
  bool CanPress(Button button) const;  // with a finger: the lobby plays by itself all the same
  // Any other press of a finger: shows at once what the round shows next, up to its jackpot.
  void Hurry();
  bool CanHurry() const;

  void Advance(double seconds);
  double NextMoment() const;  // seconds until Advance has something to do

  // Oldest first; whoever delivers them takes them out.
  std::deque<Event> Events;

  const Game& Rules() const { return game_; }
  const boost::json::object& Configuration() const { return configuration_; }
  std::int64_t Balance() const { return balance_; }
  std::int64_t Stake() const { return bets_[level_] * game_.Multiplier; }
  std::int64_t BestWin() const { return bestWin_; }
  std::vector<std::int64_t> Jackpots() const;  // as its signs show them
  bool IsEnabled() const { return isEnabled_; }
  bool IsPaused() const { return isPaused_; }
  bool IsPlaying() const { return isPlaying_; }
  bool IsAutoPlaying() const { return isAutoPlaying_; }
  bool ShowsWins() const { return showsWins_; }
  bool LacksCoins() const { return time_ < noticeEnds_; }
  bool IsMuted() const { return isMuted_; }
  float Volume() const { return volume_; }  // up to 1

  // What stands on the reels, and how long ago its round began.
  const Round& Shown() const { return round_; }
  const Schedule& Plan() const { return plan_; }
  double RoundTime() const { return roundTime_; }
  std::int64_t JackpotWin() const { return jackpotWin_; }  // of the round, once it is known
  // Where the reels stood before the round.
  const Stops& StopsBefore() const { return before_; }

 private:
  struct Planned {
    double Time;  // in the round
    Event What;
  };

  // Plays a round with it. False: there is none now.
  bool Trigger(Feature feature);
  void Spin();
  Round Draw();
  void Show(Round round);
  void TakeJackpots(std::vector<std::int64_t> levels);
  void TakeJackpot(std::int64_t id, std::int64_t win);
  void EndRecovery();
  void Finish();
  void SetVolume(const boost::json::value& volume);
  void SetLimits(std::int64_t lowest, std::int64_t highest);
  void SetLevel(std::int64_t level);
  void ShowWins(bool on);
  Event Sign(std::string_view name, boost::json::object values);
  void Report(std::string_view event, const boost::json::object& values);

  const boost::json::object configuration_;
  const Game game_;
  const SavedRound saved_;
  const std::string session_;
  std::vector<std::int64_t> bets_;
  std::int64_t lowest_ = 0;
  std::int64_t highest_ = 0;
  std::int64_t level_ = 0;
  std::int64_t balance_ = 0;
  std::int64_t token_ = 0;
  std::int64_t bestWin_ = 0;
  std::vector<std::int64_t> jackpots_;        // as the lobby has told them
  std::vector<std::int64_t> jackpotsBefore_;  // as they were shown then
  const double jackpotsCount_;                // for so many seconds, from the ones to the others
  double jackpotsTaken_ = 0;
  std::vector<std::int64_t> jackpotsAfterwards_;  // told while a round that wins one is shown

  bool isEnabled_ = false;
  bool isPaused_ = false;
  bool isAutoPlaying_ = false;
  bool showsWins_ = false;
  bool isMuted_ = false;
  float volume_ = 1;
  bool isPlaying_ = false;
  bool isRecovered_ = false;  // the lobby keeps the balance itself
  bool isWaiting_ = false;    // a recovered round is shown once the player can see it

  double time_ = 0;
  double noticeEnds_ = 0;
  Round round_;
  Schedule plan_;
  Stops before_;
  double roundTime_ = 0;
  bool awaitsJackpot_ = false;
  double waited_ = 0;
  std::int64_t jackpotWin_ = 0;
  std::deque<Planned> planned_;
  std::vector<Event> recovery_;  // what ends it, once a jackpot has been collected

  Chance chance_;
};

}  // namespace Ferrowane
