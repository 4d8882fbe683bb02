#include "games/kit/server/ServerResponseProcessor.h"

#include "backend/routing/DataRouterService.h"
#include "contracts/jackpots/JackpotStatus.h"
#include "contracts/registry/Registry.h"
#include "contracts/session/GameUpdate.h"
#include "core/log/Log.h"
#include "games/kit/payloads/GameLifePayloads.h"

namespace Veltro {
namespace {

template <class T>
void PublishBody(const JsonValue& body, IDataRouterService& router) {
  if (const auto record = Factory<T>::Parse(body)) router.Publish<T>(record);
}

struct ServerResponse {
  std::string_view Api;
  void (*Publish)(const JsonValue& body, IDataRouterService& router);
};
constexpr ServerResponse ServerResponses[] = {
    {"place_bet", PublishBody<IBetPlacedData>},
    {"settle_bet", PublishBody<IBetSettledData>},
    {"process_spin", PublishBody<IProcessedSpinData>},
    {"feature_win", PublishBody<IFeatureTotalWinChangedData>},
    {"jackpot_win", PublishBody<IJackpotsWinData>},
    {"increment_jackpots", PublishBody<IJackpotsUpdate>},
};

constexpr const char* Source = "ServerResponseProcessor";

// A page must not sign the player in as somebody else.
void WriteWithoutToken(JsonWriter& json, const JsonValue& value) {
  if (value.IsArray()) {
    json.BeginArray();
    for (const JsonValue item : value.EachItem()) WriteWithoutToken(json, item);
    json.EndArray();
  } else if (value.IsObject()) {
    json.BeginObject();
    for (const auto& [name, member] : value.EachMember()) {
      if (name != "api_token") WriteWithoutToken(json.Key(name), member);
    }
    json.EndObject();
  } else {
    json.Value(value);
  }
}

}  // namespace

void ServerResponseProcessor::Process(IServerResponsePayload& response, IDataRouterService& router) {
  const auto known = std::ranges::find(ServerResponses, response.Api, &ServerResponse::Api);
  if (known == std::end(ServerResponses))
    throw HaldenException(Format("Halden Unhandled Response: {0}", response));

  KeptJson data;
  try {
    data = KeptJson::Parse(response.Data, KeptJson::AnswerDepth);
    if (!data->IsObject()) throw JsonException("The answer is no object");
  } catch (const JsonException& exception) {
    Log::Warn(Source, "Exception: {0}", exception.what());
    Log::Warn(Source, "JSon Parsing Failure: {0}", response);
    return;
  }
  if (const auto body = data->Find("body")) {
    JsonWriter json;
    WriteWithoutToken(json, *body);
    known->Publish(*KeptJson::Parse(json.Text()), router);
  } else {
    Log::Warn(Source, "body parameter not found in: {0}", response);
  }
}

}  // namespace Veltro
