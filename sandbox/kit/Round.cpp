/*
 * Works out when the parts of a round are seen, and keeps the round as JSON on the disk so that it
 * can be loaded again. A Schedule lays the spins one behind the other, each as long as its reels
 * and the size of its win need. A SavedRound has two files: Write stores the round and drops the
 * count of attempts, Load raises that count before it reads, and Delete removes both.
 */
#include "sandbox/kit/Round.h"

#include <algorithm>
#include <boost/json.hpp>
#include <stdexcept>

#include "sandbox/rules/Files.h"

namespace Ferrowane {
namespace {

namespace json = boost::json;

constexpr double Announcement = 2;  // of free spins, and of what they have won
constexpr double SumTime = .5;      // for which a free spin's win stands before the next one begins

// Larger wins are counted for longer. At a stake of 20, a win of 10 takes .4 seconds, 20 to 199
// take 1.2, and 200 or more take 4.
double CountingTime(std::int64_t win, std::int64_t stake) {
  if (win == 0) return .1;
  if (win < stake) return .4;
  return win < Schedule::BigWin * stake ? 1.2 : 4;
}

json::value ToJson(const Event& event) { return {{"name", event.Name}, {"values", event.Values}}; }

Event ReadEvent(const json::value& event) {
  return {json::value_to<std::string>(event.at("name")), json::value_to<std::string>(event.at("values"))};
}

Round ReadRound(const std::string& text, const Game& game) {
  const json::value saved = json::parse(text);
  const json::value* jackpot = saved.as_object().if_contains("jackpot");
  Round round{saved.at("stake").to_number<std::int64_t>(),
              json::value_to<std::vector<Stops>>(saved.at("spins")), ReadEvent(saved.at("started")),
              jackpot ? std::optional(ReadEvent(*jackpot)) : std::nullopt, ReadEvent(saved.at("ended"))};
  const auto fits = [&](const Stops& stops) {
    return stops.size() == game.Reels.size() &&
           std::ranges::all_of(stops, [](int stop) { return stop >= 0; });
  };
  // FeatureBegins and FeatureEnds take the first and the last spin of a schedule, so a round
  // without spins must not get that far.
  if (round.Spins.empty() || !std::ranges::all_of(round.Spins, fits)) {
    throw std::runtime_error("this is no round of the game");
  }
  return round;
}

// A full disk costs the count, not the round.
int CountAttempt(const std::filesystem::path& file) {
  // This attempt is included: with "2" in the file it becomes 3. An unreadable number leaves it at
  // 1.
  int attempts = 1;
  try {
    if (exists(file)) attempts += std::stoi(ReadFile(file));
    WriteFile(file, std::to_string(attempts));
  } catch (const std::exception&) {
  }
  return attempts;
}

}  // namespace

// With five reels the last one stops at 1 + .2 * 4 = 1.8 and rests at 2.05, and without a win the
// spin is counted at 2.15. If free spins follow, their announcement puts the second spin at 4.15.
Schedule::Schedule(const Game& game, const Round& round) {
  for (std::size_t i = 0; i < round.Spins.size(); ++i) {
    const double begins = end_;
    const double lastStop = begins + StopOf(static_cast<int>(game.Reels.size()) - 1);
    const double stopped = lastStop + Bounce;
    const std::int64_t win = round.WinOf(game, i);
    const double counted = stopped + CountingTime(win, round.Stake);
    spins_.push_back({begins, lastStop, stopped, counted});
    end_ = counted;
    if (round.Spins.size() == 1) continue;
    const bool isAnnounced = i == 0 || i + 1 == round.Spins.size();
    end_ += isAnnounced ? Announcement : win > 0 ? SumTime : 0;
  }
  jackpotBegins_ = end_;
  if (round.Jackpot) end_ += Jackpot;
}

double Schedule::After(double time) const {
  for (const Spin& spin : spins_) {
    // The times ascend, so the first one beyond "time" is the next. It has to be greater, or a
    // call at a stop would not lead on.
    for (const double next : {spin.Begins, spin.LastStop, spin.Counted}) {
      if (next > time) return next;
    }
  }
  return jackpotBegins_;
}

SavedRound::SavedRound(const std::filesystem::path& folder, const std::string& game,
                       const std::string& player)
    : file_(folder / (game + "_" + player + ".json")), attempts_(file_.native() + ".retries") {}

void SavedRound::Write(const Round& round) const {
  json::object saved{{"stake", round.Stake},
                     {"spins", json::value_from(round.Spins)},
                     {"started", ToJson(round.Started)},
                     {"ended", ToJson(round.Ended)}};
  if (round.Jackpot) saved["jackpot"] = ToJson(*round.Jackpot);
  WriteFile(file_, json::serialize(saved));
  // The new round must not inherit the attempts of the one before.
  remove(attempts_);
}

void SavedRound::Delete() const {
  std::error_code ignored;  // what can't be deleted is shown again, and not booked again
  remove(file_, ignored);
  remove(attempts_, ignored);
}

SavedRound::State SavedRound::Load(const Game& game, int retries, Round& round) const {
  if (!exists(file_)) return State::None;
  // Counted before reading, so that a crash while loading counts too. With 3 retries, the fourth
  // attempt is refused.
  if (const int attempts = CountAttempt(attempts_); retries >= 0 && attempts > retries) {
    return State::TriedTooOften;
  }
  try {
    round = ReadRound(ReadFile(file_), game);
    return State::Found;
  } catch (const std::exception&) {
    return State::Damaged;
  }
}

}  // namespace Ferrowane
