/*
 * Runs one slot machine for the lobby: calls and buttons come in, and events are left in Events
 * for the owner to fetch. A spin draws the whole round at once, signs its events and plans them by
 * time; Advance then moves the clock, sends what is due and calls Finish with the last. The round
 * is saved before its first event goes out, so that Load can finish it after a crash. A jackpot
 * holds the clock until the lobby names its amount or the wait runs out. After each round the
 * machine stays disabled until it is enabled from outside.
 */
#include "sandbox/kit/Machine.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <stdexcept>
#include <utility>

namespace Ferrowane {
namespace {

namespace json = boost::json;

// The lobby receives these as plain numbers, so they can't be renumbered.
enum RecoveryStatus { InvalidBlob = -5, MaxRetriesReached = -3, Started = 1, Completed = 2 };

// Missing members and those of another type read as empty text, whereas NumberOf throws on a
// member that isn't a number.
std::string TextOf(const json::object& object, std::string_view member) {
  const json::value* value = object.if_contains(member);
  return value && value->is_string() ? json::value_to<std::string>(*value) : "";
}

std::int64_t ToNumber(const json::value& value) { return value.to_number<std::int64_t>(); }

std::int64_t NumberOf(const json::object& object, std::string_view member) {
  const json::value* value = object.if_contains(member);
  return value ? ToNumber(*value) : 0;
}

std::vector<std::int64_t> ToNumbers(const json::array& values) {
  std::vector<std::int64_t> numbers;
  for (const json::value& value : values) numbers.push_back(ToNumber(value));
  return numbers;
}

std::vector<std::int64_t> NumbersOf(const json::object& object, std::string_view member) {
  const json::value* values = object.if_contains(member);
  return values ? ToNumbers(values->as_array()) : std::vector<std::int64_t>();
}

// Jackpots that others fill, too, count from each update to the next.
double SecondsOfCount(const json::object& configuration) {
  const json::value* types = configuration.if_contains("jackpotTypes");
  const bool othersPlay = types && !types->as_array().empty() && types->at(0) == "WAP";
  // 0 means no counting: Jackpots then shows new levels at once.
  return othersPlay ? static_cast<double>(NumberOf(configuration, "jackpotUpdateInterval")) : 0;
}

// What an earlier version may have kept is no reason to refuse a game.
std::int64_t ReadBestWin(const std::string& kept) {
  // At most 18 digits fit into 64 bits, so stoll can't overflow. "320" gives 320, but "-5" gives
  // 0.
  return kept.empty() || kept.size() > 18 || kept.find_first_not_of("0123456789") != kept.npos
             ? 0
             : std::stoll(kept);
}

}  // namespace

Machine::Machine(const json::object& configuration)
    : configuration_(configuration),
      game_(Game::Read(json::value_to<std::string>(configuration.at("paths").at(0)) + "/game.json")),
      saved_(TextOf(configuration, "recoveryFileLocation"), TextOf(configuration, "gameName"),
             TextOf(configuration, "playerId")),
      session_(TextOf(configuration, "sessionId")),
      bets_(NumbersOf(configuration, "bets")),
      balance_(NumberOf(configuration, "balance")),
      token_(NumberOf(configuration, "initialRoundToken")),
      bestWin_(ReadBestWin(TextOf(configuration, "persistentGameData"))),
      jackpots_(NumbersOf(configuration, "jackpotLevels")),
      jackpotsBefore_(jackpots_),
      jackpotsCount_(SecondsOfCount(configuration)) {
  // SetLimits clamps to the last index, which would be -1 without bets, and clamp is undefined for
  // a range from 0 to -1.
  if (bets_.empty()) throw std::runtime_error("there are no bets");
  // Taken unchecked, since SetLimits pulls it into range and then reports the changed stake.
  level_ = NumberOf(configuration, "betIndex");
  SetLimits(NumberOf(configuration, "minBetLevel"), NumberOf(configuration, "maxBetLevel"));
  if (const json::value* muted = configuration.if_contains("muted")) isMuted_ = muted->as_bool();
  if (const json::value* volume = configuration.if_contains("volume")) SetVolume(*volume);
  before_.resize(game_.Reels.size());
  // There must be a spin from the start, because Show takes the last one of the round before.
  round_.Spins = {before_};
}

void Machine::Load() {
  const auto recovery = [](RecoveryStatus status) {
    const json::object values{{"status", static_cast<int>(status)}, {"data", ""}, {"flags", 0}};
    return Event{"recoveryStatus", json::serialize(values)};
  };
  for (const double progress : {.25, .5, 1.}) Report("loading", {{"percentage", progress}});

  const json::value* forgets = configuration_.if_contains("clearRecoveryData");
  // Deleted before Load looks for it, so a cleared round isn't even reported as started.
  if (forgets && forgets->as_bool()) saved_.Delete();
  Round round;
  const int retries = static_cast<int>(NumberOf(configuration_, "recoveryRetries"));
  const SavedRound::State state = saved_.Load(game_, retries, round);
  // The lobby first hears that there is a round, since it waits for that or for none at all.
  if (state != SavedRound::State::None) Events.push_back(recovery(Started));
  if (state == SavedRound::State::TriedTooOften) Events.push_back(recovery(MaxRetriesReached));
  if (state == SavedRound::State::Damaged) Events.push_back(recovery(InvalidBlob));
  Report("loaded", {{"success", true}});
  if (state != SavedRound::State::Found) return;

  Show(std::move(round));
  // Saved events are sent as they were signed, with their old session and tokens, and not signed
  // anew.
  Events.push_back(round_.Started);
  if (round_.Jackpot) Events.push_back(*round_.Jackpot);
  // The end is held back while a jackpot is open, since the win has to be collected first. Without
  // one it follows at once.
  recovery_ = {round_.Ended, recovery(Completed)};
  if (!round_.Jackpot) EndRecovery();
  planned_.push_back({plan_.End(), {"roundPresented", "{}"}});
  // Keeps Finish from paying the win into a balance from which this machine never took the stake.
  isRecovered_ = true;
  // The show begins only once the lobby has enabled the machine.
  isWaiting_ = true;
}

// Has to come before Load, which would otherwise find the round deleted here and play it again.
void Machine::Replace(const Machine& old) {
  isEnabled_ = old.isEnabled_;
  isPaused_ = old.isPaused_;
  isAutoPlaying_ = old.isAutoPlaying_;
  if (!old.isPlaying_) saved_.Delete();  // that round has been shown
  // The lobby may not have heard yet of one that has just begun.
  if (session_ == old.session_) token_ = std::max(token_, old.token_);
}

json::value Machine::Call(std::string_view method, const json::array& arguments) {
  using Arguments = const json::array&;
  // Arguments are read by position and at throws if one is missing. Lambdas without captures turn
  // into plain function pointers, so one table serves all machines.
  static const std::map<std::string_view, void (*)(Machine&, Arguments)> methods = {
      {"spin", [](Machine& m, Arguments) { m.Press(Button::Spin); }},
      {"incrementBet", [](Machine& m, Arguments) { m.SetLevel(m.level_ + 1); }},
      {"decrementBet", [](Machine& m, Arguments) { m.SetLevel(m.level_ - 1); }},
      {"maxBet", [](Machine& m, Arguments) { m.SetLevel(m.highest_); }},
      {"setBet", [](Machine& m, Arguments a) { m.SetLevel(ToNumber(a.at(0))); }},
      {"updateMinBetLevel", [](Machine& m, Arguments a) { m.SetLimits(ToNumber(a.at(0)), m.highest_); }},
      {"updateMaxBetLevel", [](Machine& m, Arguments a) { m.SetLimits(m.lowest_, ToNumber(a.at(0))); }},
      {"setBalance", [](Machine& m, Arguments a) { m.balance_ = ToNumber(a.at(0)); }},
      {"setEnabled", [](Machine& m, Arguments a) { m.isEnabled_ = a.at(0).as_bool(); }},
      {"setPaused", [](Machine& m, Arguments a) { m.isPaused_ = a.at(0).as_bool(); }},
      {"setMuted", [](Machine& m, Arguments a) { m.isMuted_ = a.at(0).as_bool(); }},
      {"setVolume", [](Machine& m, Arguments a) { m.SetVolume(a.at(0)); }},
      {"notifyAutoPlay", [](Machine& m, Arguments a) { m.isAutoPlaying_ = a.at(0).as_bool(); }},
      {"updateJackpotLevels", [](Machine& m, Arguments a) { m.TakeJackpots(ToNumbers(a)); }},
      {"jackpotWinAvailable",
       [](Machine& m, Arguments a) { m.TakeJackpot(ToNumber(a.at(0)), ToNumber(a.at(2))); }},
      {"clearRecoveryData", [](Machine& m, Arguments) { m.saved_.Delete(); }},
      {"setRandomNumbers",
       [](Machine& m, Arguments a) {
         // With true the new numbers replace those still waiting, with false they queue up behind
         // them.
         if (a.at(0).as_bool()) m.chance_.Next.clear();
         for (const std::int64_t next : ToNumbers(a.at(1).as_array())) m.chance_.Next.push_back(next);
       }},
      {"seed",
       [](Machine& m, Arguments a) {
         std::vector<std::size_t> seeds;
         // Seeds may be fractions, but seed_seq takes whole numbers, so each is hashed into one.
         for (const json::value& seed : a) seeds.push_back(std::hash<double>()(seed.to_number<double>()));
         std::seed_seq all(seeds.begin(), seeds.end());
         m.chance_.Seed(all);
       }},
  };
  // These two answer with more than a plain true and so stay out of the table. Unknown methods
  // fall through and are ignored.
  if (method == "getBetIndex") return level_;
  if (method == "trigger") return Trigger(Feature{ToNumber(arguments.at(0))});
  if (const auto found = methods.find(method); found != methods.end()) found->second(*this, arguments);
  return true;
}

bool Machine::Trigger(Feature feature) {
  const auto stops = StopsFor(feature, game_, Stake());
  // Checked before the numbers are touched, so a refused trigger leaves those of setRandomNumbers
  // in place.
  if (!stops || !isEnabled_ || isPlaying_) return false;
  chance_.Next.assign(stops->begin(), stops->end());
  Press(Button::Spin);
  chance_.Next.clear();  // the player may lack the coins
  return true;
}

void Machine::Press(Button button) {
  // While disabled, CanPress still allows one thing: to stop automatic play.
  if (!isEnabled_ && !CanPress(button)) return;
  if (showsWins_) {
    ShowWins(false);
    if (button != Button::Spin) return;
  }
  // Spin is let through, so that a spin during a round is answered with an error and not with
  // silence.
  if (button != Button::Spin && !CanPress(button)) return;
  switch (button) {
    case Button::Spin:
      return Spin();
    case Button::AutoPlay:
      // Only a wish: isAutoPlaying_ changes when the lobby answers with notifyAutoPlay.
      return Report("autoPlayToggled", {{"enabled", !isAutoPlaying_}});
    case Button::BetDown:
      return SetLevel(level_ - 1);
    case Button::BetUp:
      return SetLevel(level_ + 1);
    case Button::MaxBet:
      return SetLevel(highest_);
    case Button::Wins:
      return ShowWins(true);
  }
}

bool Machine::CanPress(Button button) const {
  if (button == Button::AutoPlay && isAutoPlaying_) return true;  // also while the lobby books a round
  // During a round or automatic play only the AutoPlay button is left.
  if (!isEnabled_ || ((isPlaying_ || isAutoPlaying_) && button != Button::AutoPlay)) return false;
  if (button == Button::BetDown) return level_ > lowest_;
  return (button != Button::BetUp && button != Button::MaxBet) || level_ < highest_;
}

bool Machine::CanHurry() const {
  // Up to the jackpot only, for there Advance decides whether the clock stands or jumps.
  return isEnabled_ && isPlaying_ && !isPaused_ && roundTime_ < plan_.JackpotBegins();
}

void Machine::Hurry() {
  if (!CanHurry()) return;
  roundTime_ = plan_.After(roundTime_);
  // Sends what the jump has made due; with 0 seconds neither the wait for a jackpot nor the
  // machine's own time moves on.
  Advance(0);
}

void Machine::SetVolume(const json::value& volume) {
  volume_ = std::clamp(volume.to_number<float>(), 0.f, 1.f);
}

void Machine::SetLimits(std::int64_t lowest, std::int64_t highest) {
  // With three bets, limits of 0 and 9 become 0 and 2. The lowest is then held at or below the
  // highest, as the clamp in SetLevel needs.
  highest_ = std::clamp<std::int64_t>(highest, 0, std::ssize(bets_) - 1);
  lowest_ = std::clamp<std::int64_t>(lowest, 0, highest_);
  if (level_ < lowest_ || level_ > highest_) SetLevel(level_);
}

void Machine::SetLevel(std::int64_t level) {
  level_ = std::clamp(level, lowest_, highest_);
  // Reported even if the level stayed the same, so each call that sets a bet gets an answer.
  Report("stakeChanged", {{"value", Stake()}});
}

void Machine::ShowWins(bool on) {
  showsWins_ = on;
  Report("notifyGameRulesActive", {{"activeState", on}});
}

void Machine::Spin() {
  if (isPlaying_) {
    return Report("error", {{"code", 5001}, {"message", "Game is already spinning"}, {"fatal", false}});
  }
  if (balance_ < Stake()) {
    noticeEnds_ = time_ + NoticeTime;
    return Report("balanceInsufficient", {{"balance", balance_}, {"stake", Stake()}});
  }
  noticeEnds_ = 0;
  // The stake goes now, the win comes in Finish.
  balance_ -= Stake();
  isRecovered_ = false;
  Show(Draw());
  try {
    // Stands between drawing and Advance, which sends roundStarted: once the lobby hears of a
    // round, it should be on disk.
    saved_.Write(round_);
  } catch (const std::exception& why) {  // it is played all the same: only a crash would lose it
    Report("error", {{"code", 5002}, {"message", why.what()}, {"fatal", false}});
  }
  Advance(0);
}

// The round's events are signed in the order in which they will be sent.
Round Machine::Draw() {
  Round round{Stake(), chance_.DrawSpins(game_), {}, {}, {}};
  // Spins[0] is the paid spin, the others are the free ones it brought.
  const int free = static_cast<int>(round.Spins.size()) - 1;
  const auto send = [&](Event event, double time) { planned_.push_back({time, std::move(event)}); };

  planned_.clear();
  round.Started = Sign("roundStarted", {{"wager", round.Stake}, {"wager_per_level", json::array()}});
  send(round.Started, 0);
  if (const int tier = game_.JackpotOf(round.Spins[0], round.Stake)) {
    round.Jackpot = Sign("triggerJackpotWin", {{"wager", round.Stake}, {"tier_position", tier}});
    send(*round.Jackpot, 0);
  }
  const Schedule plan(game_, round);
  if (free) send({"featureStarted", "{}"}, plan.FeatureBegins());
  std::int64_t win = round.WinOf(game_, 0);
  std::int64_t featureWin = 0;
  // If the paid spin wins 100 and the free ones 50, 0 and 200, win goes 50, 50, 250 and
  // accumulated_win 150, 150, 350.
  for (int i = 1; i <= free; ++i) {
    featureWin += round.WinOf(game_, i);
    send(Sign("featureTotalWinChanged", {{"feature_win_changed_count", i},
                                         {"wager", round.Stake},
                                         {"win", featureWin},
                                         {"accumulated_win", win + featureWin},
                                         {"feature_name", "free_spins"}}),
         plan.Spins()[i].Counted);
  }
  if (free) send({"featureEnded", "{}"}, plan.FeatureEnds());
  win += featureWin;

  // bestWin_ itself rises only in Finish, when the round has been shown.
  const bool isBest = win > bestWin_;
  json::object kept{{"updated", isBest}};
  if (isBest) kept["persistent_data"] = std::to_string(win);
  round.Ended = Sign("roundEnded", {{"wager", round.Stake}, {"win", win}, {"persistent_game_data", kept}});
  // Advance looks only at the front of planned_, so entries must be added in order of time. Where
  // both fall on the end, roundEnded goes in first and stays ahead of roundPresented.
  send(round.Ended, round.Jackpot ? plan.End() : free ? plan.FeatureEnds() : 0);
  send({"roundPresented", "{}"}, plan.End());
  return round;
}

void Machine::Show(Round round) {
  // Has to be taken before round_ is overwritten: it is what the reels showed last.
  before_ = round_.Spins.back();
  round_ = std::move(round);
  plan_ = Schedule(game_, round_);
  roundTime_ = 0;
  awaitsJackpot_ = round_.Jackpot.has_value();
  waited_ = 0;
  jackpotWin_ = 0;
  isPlaying_ = true;
}

void Machine::Advance(double seconds) {
  time_ += seconds;
  // Counts even while a recovered round waits to be enabled, so its end isn't held up by a hidden
  // machine.
  if (awaitsJackpot_ && (waited_ += seconds) >= JackpotWait) {
    awaitsJackpot_ = false;
    EndRecovery();
  }
  if (isWaiting_ && !isEnabled_) return;
  isWaiting_ = false;
  roundTime_ += seconds;
  // The round stands still where its jackpot is to be shown, or leaves it out if nothing is known of it.
  if (roundTime_ >= plan_.JackpotBegins() && jackpotWin_ == 0) {
    // Say the jackpot begins at 5 and the show ends at 8: a clock at 5.1 is set back to 5 while
    // the answer is awaited and jumps to 8 once the wait is over.
    roundTime_ = awaitsJackpot_ ? plan_.JackpotBegins() : std::max(roundTime_, plan_.End());
  }
  while (!planned_.empty() && planned_.front().Time <= roundTime_) {
    Events.push_back(std::move(planned_.front().What));
    planned_.pop_front();
    if (planned_.empty()) Finish();
  }
}

void Machine::TakeJackpots(std::vector<std::int64_t> levels) {
  if (isPlaying_ && round_.Jackpot) {  // a sign that falls would tell of it
    // A later update replaces this one; Finish takes over the last.
    jackpotsAfterwards_ = std::move(levels);
    return;
  }
  // Read before the levels and their time change, so that counting goes on from the figure now on
  // show.
  jackpotsBefore_ = Jackpots();
  jackpots_ = std::move(levels);
  jackpotsTaken_ = time_;
}

// They change once a second at most, since each change paints the whole machine.
std::vector<std::int64_t> Machine::Jackpots() const {
  std::vector<std::int64_t> shown = jackpots_;
  const double passed = std::floor(time_ - jackpotsTaken_);
  if (passed >= jackpotsCount_) return shown;
  for (std::size_t i = 0; i < std::min(shown.size(), jackpotsBefore_.size()); ++i) {
    // A level that has fallen is shown at once; only rises are counted.
    const std::int64_t before = std::min(jackpotsBefore_[i], shown[i]);
    // From 1000 to 1100 in 10 seconds, after 3.7 seconds: passed is 3, so 1030 is shown.
    shown[i] = before + std::llround(static_cast<double>(shown[i] - before) * passed / jackpotsCount_);
  }
  return shown;
}

// One that comes too late for its round is shown behind it: until then the lobby begins no other.
void Machine::TakeJackpot(std::int64_t id, std::int64_t win) {
  Event collect = Sign("collectJackpotWin", {{"winID", id}});
  awaitsJackpot_ = false;
  jackpotWin_ += win;
  if (isRecovered_) {
    // Collecting must come before the roundEnded that EndRecovery sends.
    Events.push_back(std::move(collect));
    return EndRecovery();
  }
  // If the round was over, only its jackpot is played. isRecovered_ then keeps Finish from adding
  // the round's win a second time.
  if (!std::exchange(isPlaying_, true)) {
    roundTime_ = plan_.JackpotBegins();
    isRecovered_ = true;
  }
  // The first event at the end is roundEnded, so collecting goes ahead of it. The times match
  // exactly only while Draw and Show work out the same plan.
  const auto end = std::ranges::find(planned_, plan_.End(), &Planned::Time);
  planned_.insert(end, {plan_.End(), std::move(collect)});
}

// The lobby shows the machine only afterwards.
void Machine::EndRecovery() {
  // Emptied as it is sent, so a second call, or one in a round that wasn't recovered, sends
  // nothing.
  for (Event& event : std::exchange(recovery_, {})) Events.push_back(std::move(event));
}

void Machine::Finish() {
  isPlaying_ = false;
  // Works only after isPlaying_ is false, or TakeJackpots would put the levels aside once more.
  if (!jackpotsAfterwards_.empty()) TakeJackpots(std::exchange(jackpotsAfterwards_, {}));
  isEnabled_ = false;  // until the lobby has settled the round: it may not have heard of its end yet
  std::int64_t win = 0;
  for (std::size_t i = 0; i < round_.Spins.size(); ++i) win += round_.WinOf(game_, i);
  bestWin_ = std::max(bestWin_, win);
  if (!isRecovered_) balance_ += win + jackpotWin_;
}

// Seconds until Advance has something to do, or Never. With the next event 3 seconds off and 2
// left of the wait for a jackpot, it gives 2.
double Machine::NextMoment() const {
  if (planned_.empty() || isPaused_) return Never;
  const double wait = awaitsJackpot_ ? std::max(JackpotWait - waited_, 0.) : Never;
  // The show stands still here, so only the wait can run out.
  if (isWaiting_ && !isEnabled_) return wait;
  return std::min(std::max(planned_.front().Time - roundTime_, 0.), wait);
}

Event Machine::Sign(std::string_view name, json::object values) {
  values["pavex_session_id"] = session_;
  values["token"] = ++token_;
  // The text is put together before the signature joins the values. The token in it makes even two
  // events with the same values differ.
  const std::string text = session_ + std::string(name) + json::serialize(values);
  values["signature"] = std::to_string(std::hash<std::string>()(text));
  return {std::string(name), json::serialize(values)};
}

// For what belongs to no round's plan: sent at once, unsigned and without using up a token.
void Machine::Report(std::string_view event, const json::object& values) {
  Events.push_back({std::string(event), json::serialize(values)});
}

}  // namespace Ferrowane
