/*
 * Finds a response's call in a fixed table, parses its JSON text and hands the "body" member to
 * the publisher that the table names for the call. An unknown call throws before the data is
 * looked at, while unreadable data or a missing body is logged and dropped. A record with a User
 * gets that user rebuilt from the current player first, so that a page can change no more than
 * RoundProperties lists.
 */
#include "games/kit/server/ServerResponseProcessor.h"

#include <tuple>

#include "backend/routing/DataRouterService.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/player/Player.h"
#include "contracts/registry/Registry.h"
#include "contracts/session/GameUpdate.h"
#include "core/log/Log.h"
#include "games/kit/payloads/GameLifePayloads.h"

namespace Veltro {
namespace {

// What a round changes of the player.
constexpr std::tuple RoundProperties{
    &Player::Balance,          &Player::VaultBalance, &Player::CashbackBalance,      &Player::Currencies,
    &Player::Corrim,           &Player::Experience,   &Player::LoyaltyLevelPosition, &Player::LoyaltyPoints,
    &Player::RunningBetAverage};

// Who plays, and which record is the newest, the backend alone says: a page tells of the round, unless more
// has been heard since.
Ref<IPlayer> AfterRound(const IPlayer& player, const Ref<IPlayer>& told) {
  // With the player at version 7, a told 6 or 7 gives null and a told 8 goes on. A user told
  // without a version goes on too.
  if (!told || (told->UpdateVersion && told->UpdateVersion <= player.UpdateVersion)) return nullptr;
  const auto next = MakeRef<Player>(player);
  // The copy brought the player's version along and RoundProperties leaves out the page's, so the
  // record claims neither.
  next->UpdateVersion = {};
  std::apply([&](auto... property) { ((*next.*property = *told.*property), ...); }, RoundProperties);
  return next;
}

template <class T>
void PublishBody(const JsonValue& body, const IPlayer& player, IDataRouterService& router) {
  const auto record = Factory<T>::Parse(body);
  if (!record) return;
  // Records without a User skip this at compile time. A null from AfterRound drops only the user;
  // the record is still published.
  if constexpr (requires { record->User; }) record->User = AfterRound(player, record->User);
  router.Publish<T>(record);
}

struct ServerResponse {
  std::string_view Api;
  void (*Publish)(const JsonValue& body, const IPlayer& player, IDataRouterService& router);
};
constexpr ServerResponse ServerResponses[] = {
    {"place_bet", PublishBody<BetPlacedData>},
    {"settle_bet", PublishBody<BetSettledData>},
    {"process_spin", PublishBody<ProcessedSpinData>},
    {"feature_win", PublishBody<FeatureTotalWinChangedData>},
    {"jackpot_win", PublishBody<JackpotsWinData>},
    {"increment_jackpots", PublishBody<JackpotsUpdate>},
};

constexpr const char* Source = "ServerResponseProcessor";

}  // namespace

void ServerResponseProcessor::Process(IServerResponsePayload& response, const IPlayer& player,
                                      IDataRouterService& router) {
  const auto known = std::ranges::find(ServerResponses, response.Api, &ServerResponse::Api);
  if (known == std::end(ServerResponses))
    throw HaldenException(Format("Halden Unhandled Response: {0}", response));

  KeptJson data;
  try {
    data = KeptJson::Parse(response.Data, KeptJson::AnswerDepth);
    // An array such as "[]" parses well, so it is thrown into the same handling as torn text.
    if (!data->IsObject()) throw JsonException("The answer is no object");
  } catch (const JsonException& exception) {
    Log::Warn(Source, "Exception: {0}", exception.what());
    Log::Warn(Source, "JSon Parsing Failure: {0}", response);
    return;
  }
  if (const auto body = data->Find("body")) {
    known->Publish(*body, player, router);
  } else {
    Log::Warn(Source, "body parameter not found in: {0}", response);
  }
}

}  // namespace Veltro
