#include "games/kit/native/FakePavexPlatform.h"

#include <map>

#include "games/kit/native/PavexEvent.h"
#include "games/kit/native/PavexMethod.h"
#include "games/kit/payloads/PayloadJson.h"

namespace Veltro {

Text FakePavexPlatform::LumenHandleCall(const std::string& method, const std::string& parameters) {
  using Fake = FakePavexPlatform;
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

void FakePavexPlatform::CreateGame(const std::string& parameters) {
  const KeptJson game = KeptJson::Parse(parameters);
  const auto session = MakeRef<PavexSessionConfiguration>();
  session->PlayerId = ReadOr(*game, "playerId", Text());
  session->Balance = ReadOr(*game, "balance", std::int64_t());
  session->SessionId = ReadOr(*game, "sessionId", Text());
  session->RoundToken = ReadOr(*game, "initialRoundToken", std::int64_t());
  session->ClearRecoveryData = ReadOr(*game, "clearRecoveryData", false);
  const auto bets = MakeRef<PavexBetConfiguration>();
  bets->BetLevelIndex = ReadOr(*game, "betIndex", std::uint32_t());
  bets->AvailableBetLevels = ReadListOr<std::int64_t>(game->Find("bets").value_or(JsonValue()), EmptyList());
  bets->MinBetLevel = ReadOr(*game, "minBetLevel", std::uint32_t());
  bets->MaxBetLevel = ReadOr(*game, "maxBetLevel", std::uint32_t());

  configuration_ = MakeRef<Configuration::PavexConfiguration>(
      ReadOr(*game, "gameName", Text()), "", "en-US", 0, 0, PavexRect(),
      MakeRef<PavexAssetConfiguration>(PavexAssetConfiguration{"", "", "", {}}), session, bets);
  betLevel_ = bets->BetLevelIndex;
  roundToken_ = session->RoundToken;
  Raise(PavexEvent::Loaded, R"({"success": true})");
}

void FakePavexPlatform::Spin(const std::string&) {
  const std::int64_t* bet = Wager();
  if (!bet) return;
  const std::int64_t wager = *bet;
  const std::int64_t token = roundToken_++;
  const Text session = configuration_->SessionConfiguration->SessionId;
  const auto event = [&](const std::string& signature) {
    JsonWriter json;
    json.BeginObject().Key("pavex_session_id").Value(session).Key("signature").Value(signature);
    json.Key("token").Value(token).Key("wager").Value(wager);
    return json;
  };
  JsonWriter started = event(CalculateKey(session, token, wager));
  Raise(PavexEvent::RoundStarted, started.Key("wager_per_level").BeginArray().EndArray().EndObject().Text());
  JsonWriter ended = event(CalculateKey(session, token, wager, 0));
  Raise(PavexEvent::RoundEnded, ended.Key("win").Value(0).EndObject().Text());
  Raise(PavexEvent::RoundPresented, "");
}

void FakePavexPlatform::IncrementBet(const std::string&) {
  const bool isHighest = !configuration_ || betLevel_ >= configuration_->BetConfiguration->MaxBetLevel;
  SetBetLevel(isHighest ? betLevel_ : betLevel_ + 1);
}
void FakePavexPlatform::DecrementBet(const std::string&) {
  const bool isLowest = !configuration_ || betLevel_ <= configuration_->BetConfiguration->MinBetLevel;
  SetBetLevel(isLowest ? betLevel_ : betLevel_ - 1);
}
void FakePavexPlatform::MaxBet(const std::string&) {
  SetBetLevel(configuration_ ? configuration_->BetConfiguration->MaxBetLevel : 0);
}

void FakePavexPlatform::SetBetLevel(std::uint32_t level) {
  if (!Wager()) return;
  betLevel_ = level;
  Raise(PavexEvent::StakeChanged, Format(R"({"value": {0}})", level));
}

const std::int64_t* FakePavexPlatform::Wager() const {
  if (!configuration_) return nullptr;
  const auto& bets = *configuration_->BetConfiguration->AvailableBetLevels;
  return betLevel_ < bets.size() ? &bets[betLevel_] : nullptr;
}

void FakePavexPlatform::Raise(const PavexEvent& event, const std::string& values) const {
  if (callback_) callback_(std::string(event.Name).c_str(), values.c_str());
}

}  // namespace Veltro
