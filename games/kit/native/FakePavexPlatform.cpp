/*
 * Answers the lobby's calls without an engine, by finding the method of the same name in a table
 * and running it. CreateGame fills the session, token, bets and limits that Spin and the bet
 * methods work on. What they have to tell goes through Raise to the callback, on the same call
 * stack, so a listener can call back in before the first call has returned. Without a valid bet,
 * rounds and bet changes are passed over in silence.
 */
#include "games/kit/native/FakePavexPlatform.h"

#include <map>

#include "base/Format.h"
#include "games/kit/native/PavexEvent.h"
#include "games/kit/native/PavexMethod.h"
#include "games/kit/payloads/PayloadJson.h"

namespace Veltro {

Text FakePavexPlatform::LumenHandleCall(const std::string& method, const std::string& parameters) {
  using Fake = FakePavexPlatform;
  // Built once, on the first call. The entries point to virtual methods, so an override in a
  // derived class is the one that runs. A new method needs its entry here, or calls to it are
  // answered but do nothing.
  static const std::map<std::string_view, void (Fake::*)(const std::string&)> calls{
      {PavexMethod::SetPaused.Name, &Fake::SetPaused},
      {PavexMethod::Spin.Name, &Fake::Spin},
      {PavexMethod::StartTouch.Name, &Fake::StartTouch},
      {PavexMethod::MoveTouch.Name, &Fake::MoveTouch},
      {PavexMethod::EndTouch.Name, &Fake::EndTouch},
      {PavexMethod::StartGameCoordinateTouch.Name, &Fake::StartGameCoordinateTouch},
      {PavexMethod::MoveGameCoordinateTouch.Name, &Fake::MoveGameCoordinateTouch},
      {PavexMethod::EndGameCoordinateTouch.Name, &Fake::EndGameCoordinateTouch},
      {PavexMethod::SetBalance.Name, &Fake::SetBalance},
      {PavexMethod::SetMuted.Name, &Fake::SetMuted},
      {PavexMethod::SetVolume.Name, &Fake::SetVolume},
      {PavexMethod::Trigger.Name, &Fake::Trigger},
      {PavexMethod::SetEnabled.Name, &Fake::SetEnabled},
      {PavexMethod::JackpotWinAvailable.Name, &Fake::JackpotWinAvailable},
      {PavexMethod::UpdateJackpotLevels.Name, &Fake::UpdateJackpotLevels},
      {PavexMethod::IncrementBet.Name, &Fake::IncrementBet},
      {PavexMethod::DecrementBet.Name, &Fake::DecrementBet},
      {PavexMethod::MaxBet.Name, &Fake::MaxBet},
      {PavexMethod::SetOptionalAssetsAvailable.Name, &Fake::SetOptionalAssetsAvailable},
      {PavexMethod::NotifyAutoPlay.Name, &Fake::NotifyAutoPlay},
      {PavexMethod::SetBet.Name, &Fake::SetBet},
      {PavexMethod::DestroyGame.Name, &Fake::DestroyGame},
      {PavexMethod::ClearRecoveryData.Name, &Fake::ClearRecoveryData},
      {PavexMethod::RecoverySaved.Name, &Fake::RecoverySaved},
      {PavexMethod::CreateGame.Name, &Fake::CreateGame},
      {PavexMethod::RestartGame.Name, &Fake::RestartGame},
      {PavexMethod::UpdateMinBetLevel.Name, &Fake::UpdateMinBetLevel},
      {PavexMethod::UpdateMaxBetLevel.Name, &Fake::UpdateMaxBetLevel}};
  if (const auto call = calls.find(method); call != calls.end()) (this->*call->second)(parameters);
  return R"({"r": true})";
}

// Replaces the whole game. Fields that are missing become an empty text, 0 or an empty list, so
// "{}" gives a game without bets.
void FakePavexPlatform::CreateGame(const std::string& parameters) {
  const KeptJson game = KeptJson::Parse(parameters);
  sessionId_ = ReadOr(*game, "sessionId", Text());
  roundToken_ = ReadOr(*game, "initialRoundToken", std::int64_t());
  betLevel_ = ReadOr(*game, "betIndex", std::uint32_t());
  minBetLevel_ = ReadOr(*game, "minBetLevel", std::uint32_t());
  maxBetLevel_ = ReadOr(*game, "maxBetLevel", std::uint32_t());
  bets_ = ReadListOr<std::int64_t>(game->Find("bets").value_or(JsonValue()), EmptyList());
  // Told last, when all fields are set, because a listener may spin right away.
  Raise(PavexEvent::Loaded, R"({"success": true})");
}

void FakePavexPlatform::Spin(const std::string&) {
  // With bets [10] and betIndex 1 there is no bet at that place, so no token is used up and
  // nothing is told.
  if (!HasBet()) return;
  const std::int64_t wager = (*bets_)[betLevel_];
  // Takes the token and moves on before anything is told: a first round with 7 is followed by 8,
  // also when a listener spins again from within an event.
  const std::int64_t token = roundToken_++;
  const Text session = sessionId_;  // whoever hears of the round may begin another game
  // Writes the fields that both events share and leaves the object open. The caller adds its own
  // and closes it.
  const auto event = [&](const std::string& signature) {
    JsonWriter json;
    json.BeginObject().Key("pavex_session_id").Value(session).Key("signature").Value(signature);
    json.Key("token").Value(token).Key("wager").Value(wager);
    return json;
  };
  JsonWriter started = event(CalculateKey(session, token, wager));
  Raise(PavexEvent::RoundStarted, started.Key("wager_per_level").BeginArray().EndArray().EndObject().Text());
  // The last 0 is the win, the same as in the event below.
  JsonWriter ended = event(CalculateKey(session, token, wager, 0));
  Raise(PavexEvent::RoundEnded, ended.Key("win").Value(0).EndObject().Text());
  Raise(PavexEvent::RoundPresented, "");
}

// At the limit the level stays, but stakeChanged is told all the same.
void FakePavexPlatform::IncrementBet(const std::string&) {
  SetBetLevel(betLevel_ < maxBetLevel_ ? betLevel_ + 1 : betLevel_);
}
// Level 0 is never above the lower limit, so the unsigned value can't wrap around.
void FakePavexPlatform::DecrementBet(const std::string&) {
  SetBetLevel(betLevel_ > minBetLevel_ ? betLevel_ - 1 : betLevel_);
}
void FakePavexPlatform::MaxBet(const std::string&) { SetBetLevel(maxBetLevel_); }

void FakePavexPlatform::SetBetLevel(std::uint32_t level) {
  if (!HasBet()) return;
  betLevel_ = level;
  // The value is the place in the list and not the amount: with bets of 10, 20, 30 and 40, level 2
  // stands for 30.
  Raise(PavexEvent::StakeChanged, Format(R"({"value": {0}})", level));
}

void FakePavexPlatform::Raise(const PavexEvent& event, const std::string& values) const {
  // Before a callback is set, events are dropped. Both texts are valid just during the call, so a
  // listener that needs them later must copy them.
  if (callback_) callback_(std::string(event.Name).c_str(), values.c_str());
}

}  // namespace Veltro
