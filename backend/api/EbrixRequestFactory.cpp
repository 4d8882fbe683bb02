#include "backend/api/EbrixRequestFactory.h"

#include <random>

#include "backend/api/PavexHttpRequest.h"
#include "backend/api/RequestRecords.h"
#include "base/Clock.h"
#include "base/Format.h"
#include "contracts/analytics/EventData.h"
#include "contracts/missions/OptInObjective.h"
#include "contracts/store/Catalog.h"
#include "core/utilities/Time.h"

namespace Veltro {
namespace {

using Request = IRequestFactory::Request;

std::string MadeUpDeviceId() {
  std::random_device random;
  return Format("{0}-{1}", Clock::Current().UtcNow().Ticks(), random() >> 1);
}

Text Joined(const auto& list) {
  if (!list) return {};
  std::string joined;
  for (const auto& item : *list) {
    if (!joined.empty()) joined += ',';
    joined += ToText(item);
  }
  return joined;
}

Text FilledOnly(const Text& text) { return text.value_or("").empty() ? Text() : text; }

std::string Bracketed(const std::string& name, const std::string& key) { return name + "[" + key + "]"; }

// A form without the fields that nearly all requests share.
template <class... Field>
Request Form(const Field&... fields) {
  const auto request = MakeRef<HttpFormDataRequest>();
  (request->FormData.Add(fields.first, fields.second), ...);
  return request;
}

std::pair<const char*, UrlVariables::Value> Field(const char* name, UrlVariables::Value value) {
  return {name, std::move(value)};
}

UrlVariables& FieldsOf(const Request& request) {
  return static_cast<HttpFormDataRequest&>(*request).FormData;
}

}  // namespace

EbrixRequestFactory::EbrixRequestFactory(Veltro::Platform platform, std::string version, Text apiToken,
                                         Text deviceId)
    : client_(PlatformExtensions::AsString(platform)),
      version_(std::move(version)),
      apiToken_(std::move(apiToken)),
      deviceId_(deviceId ? std::move(deviceId) : MadeUpDeviceId()) {}

Request EbrixRequestFactory::Common(Fields fields) const {
  const auto request = MakeRef<HttpFormDataRequest>();
  request->FormData.Add("api_token", GetApiToken()).Add("client", client_).Add("version", version_);
  for (const auto& [name, value] : fields) request->FormData.Add(name, value);
  return request;
}

Request EbrixRequestFactory::CreateMobilePayloadRequest(Ref<TextMap> payload, Text name, Ref<ITime> clock) {
  if (!payload->Has("utcOffset")) {
    const TimeSpan offset = clock ? clock->GetUtcOffset() : Time().GetUtcOffset();
    payload->Set("utcOffset", ToText(offset.Hours()));
  }
  const Request request = Common({});
  for (const auto& [key, value] : *payload) {
    FieldsOf(request).Add(Bracketed(name.value_or("payload"), key), value);
  }
  return request;
}

Request EbrixRequestFactory::CreatePavexRecoveryLogRequest(Text internalName, Bytes recoveryData) {
  return Form(Field("api_token", GetApiToken()), Field("internal_name", internalName),
              Field("file", recoveryData));
}

Request EbrixRequestFactory::CreatePavexRecoveryLogRequest(Text internalName, Text recoveryData) {
  return Form(Field("api_token", GetApiToken()), Field("internal_name", internalName),
              Field("data", recoveryData));
}

Request EbrixRequestFactory::CreateInstallRequest(Ref<TextMap> optional, Text language) {
  const Request request = Form(Field("device_id", GetDeviceId()), Field("client", client_),
                               Field("version", version_), Field("language", language));
  if (!optional) return request;
  for (const auto& [key, value] : *optional) FieldsOf(request).Add(key, value);
  return request;
}

Request EbrixRequestFactory::CreateInstallRequest(Ref<InstallRequest> request) {
  if (!request) request = MakeRef<InstallRequest>();
  if (!request->Version) request->Version = version_;
  if (!request->Client) request->Client = client_;
  if (!request->DeviceId) request->DeviceId = GetDeviceId();
  return Form(Field("device_id", request->DeviceId), Field("client", request->Client),
              Field("version", request->Version), Field("language", request->Language),
              Field("device_id_three", request->DeviceIdThree), Field("device_info", request->DeviceInfo),
              Field("device_os", request->DeviceOs), Field("device_high_level", request->DeviceHighLevel),
              Field("api_token", FilledOnly(request->ApiToken)));
}

Request EbrixRequestFactory::CreateContactUsRequest(Text userId, Text sessionId, Text email, Text name,
                                                    Text subject, Text message, Text location) {
  return Common({{"email_address", email},
                 {"name", name},
                 {"subject", subject},
                 {"original_message", message},
                 {"user_id", userId},
                 {"session_token", sessionId},
                 {"message", Format("User Platform ID : {0}\nApp version number: {1}\nLocation: {2} {3} ",
                                    userId, version_, location, message)}});
}

Request EbrixRequestFactory::CreateDefaultRequest(Ref<TextMap> optional) {
  const Request request = Common({});
  if (!optional) return request;
  for (const auto& [key, value] : *optional) FieldsOf(request).Add(key, value);
  return request;
}

Request EbrixRequestFactory::CreateSelectGameRequest(std::int32_t gameId) { return Common({{"id", gameId}}); }

Request EbrixRequestFactory::CreateGeotrackingRequest() { return Common({}); }

Request EbrixRequestFactory::CreatePaymentRequest(Ref<Veltro::CreatePaymentRequest> request) {
  return Common({{"provider_id", static_cast<std::int32_t>(request->Provider)},
                 {"product_id", request->ProductId},
                 {"catalog_id", request->CatalogId},
                 {"amount", request->Amount},
                 {"currency", request->Currency},
                 {"transaction_id", request->TransactionId},
                 {"purchased_at", request->PurchasedAt},
                 {"receipt_data", request->ReceiptData},
                 {"receipt_signature", request->ReceiptSignature},
                 {"offer_id", request->Ref},
                 {"intent_id", request->IntentId}});
}

Request EbrixRequestFactory::CreateLoadCatalogRequest(Text location, Text type) {
  return Common({{"location", location}, {"type", type}});
}

Request EbrixRequestFactory::CreateLoadCatalogRequest(Text location, std::vector<CatalogType> types,
                                                      List<std::string> tags) {
  std::vector<std::string> texts;
  for (const CatalogType type : types) texts.push_back(CatalogTypeExtensions::AsString(type));
  return Common({{"location", location}, {"types[]", MakeList(texts)}, {"tags[]", tags}});
}

Request EbrixRequestFactory::CreateConsumePaymentRequest(Ref<ConsumePaymentRequest> request) {
  return Common({{"provider_id", static_cast<std::int32_t>(request->Provider)},
                 {"receipt_data", request->ReceiptData},
                 {"product_id", request->ProductId},
                 {"transaction_id", request->TransactionId},
                 {"purchased_at", request->PurchasedAt},
                 {"receipt_signature", request->ReceiptSignature},
                 {"currency", request->CurrencyCode},
                 {"offer_id", FilledOnly(request->OfferId)},
                 {"catalog_id", FilledOnly(request->CatalogId)},
                 {"intent_id", request->IntentId}});
}

Request EbrixRequestFactory::CreateLogEventsRequest(Ref<EventData> event) {
  JsonWriter json(JsonWriter::Style::Spaced);
  json.BeginObject();
  event->Write(json);
  json.EndObject();
  return Form(Field("events", json.Text()), Field("api_token", GetApiToken()));
}

Request EbrixRequestFactory::CreateCollectBonusesRequest(List<std::string> types) {
  return Common({{"bonus_type[]", types}});
}

Request EbrixRequestFactory::CreateLoadBonusesStatus(List<std::string> types) {
  return Common({{"bonus_types", Joined(types)}});
}

Request EbrixRequestFactory::CreateLoadLeaderboardRequest(List<std::string> ids) {
  return Common({{"ids[]", ids}});
}

Request EbrixRequestFactory::CreateProcessSpinRequest(Ref<ProcessSpinRequest> request) {
  return MakeRef<PavexHttpRequest>(request);
}

Request EbrixRequestFactory::CreateConnectFacebookRequest(Ref<ConnectFacebookRequest> request) {
  const Text timezone = request->Timezone ? Text(ToText(*request->Timezone)) : Text();
  return Common({{"network_user_id", request->NetworkUserId},
                 {"first_name", request->FirstName},
                 {"last_name", request->LastName},
                 {"name", request->Name},
                 {"email", request->Email},
                 {"gender", request->Gender},
                 {"locale", request->Locale},
                 {"country", request->Country},
                 {"state", request->State},
                 {"city", request->City},
                 {"birthday", request->Birthday},
                 {"photo", request->Photo},
                 {"currency", request->Currency},
                 {"timezone", timezone},
                 {"tracking_mode", request->TrackingMode}});
}

Request EbrixRequestFactory::CreateSaveDeviceInfoRequest(Ref<SaveDeviceInfoRequest> request) {
  return Common({{"device_os", request->DeviceOs},
                 {"device_high_level", request->DeviceHighLevel},
                 {"device_id", request->DeviceId},
                 {"screen_size", request->ScreenSize},
                 {"fb_attribution_id", request->FbAttributionId},
                 {"device_info[board]", request->Board},
                 {"device_info[brand]", request->Brand},
                 {"device_info[cpu_abi]", request->CpuAbi},
                 {"device_info[device]", request->Device},
                 {"device_info[manufacturer]", request->Manufacturer},
                 {"device_info[model]", request->Model},
                 {"device_info[product]", request->Product},
                 {"device_info[telephony_id]", request->TelephonyId},
                 {"device_info[android_id]", request->AndroidId},
                 {"device_info[mac_address]", request->MacAddress},
                 {"device_id_three", request->DeviceIdThree},
                 {"device_info[device_id_three]", request->DeviceIdThree}});
}

Request EbrixRequestFactory::CreateAddFavouriteGameRequest(Text gameConfigurationId) {
  return Common({{"game_configuration_id", gameConfigurationId}});
}

Request EbrixRequestFactory::CreateRemoveFavouriteGameRequest(Text gameConfigurationId) {
  return Common({{"game_configuration_id", gameConfigurationId}});
}

Request EbrixRequestFactory::CreateLogCrmActionRequest(Text eventType, Text offerId, Text data, Text token) {
  return Common({{"event_type", eventType}, {"offer_id", offerId}, {"data", data}, {"token", token}});
}

Request EbrixRequestFactory::CreateTriggerPromotionRequest(Text promotionCode) {
  return Common({{"promotion_code", promotionCode}});
}

Request EbrixRequestFactory::CreatePlaceBetRequest(Ref<PlaceBetRequest> request) {
  return MakeRef<PavexHttpRequest>(request);
}

Request EbrixRequestFactory::CreateSettleBetRequest(Ref<SettleBetRequest> request) {
  return MakeRef<PavexHttpRequest>(request);
}

Request EbrixRequestFactory::CreateLoadJackpotsRequest(std::optional<std::int32_t> gameId) {
  return gameId ? Common({{"game_id", *gameId}}) : Common({});
}

Request EbrixRequestFactory::CreateCollectJackpotWinRequest(std::int32_t uncollectedWinId) {
  return Common({{"uncollected_win_id", uncollectedWinId}});
}

Request EbrixRequestFactory::CreateJackpotsWinRequest(Ref<JackpotsWinRequest> request) {
  if (!request->ApiToken) request->ApiToken = GetApiToken();
  if (!request->Client) request->Client = client_;
  if (!request->Version) request->Version = version_;
  return MakeRef<PavexHttpRequest>(request);
}

Request EbrixRequestFactory::CreateCollectTournamentWinRequest(std::int32_t uncollectedWinId) {
  return Common({{"uncollected_win_id", uncollectedWinId}});
}

Request EbrixRequestFactory::CreateGameUpdateRequest(Ref<GameUpdateRequest> request) {
  const Request form = Common({{"global_vault", request->GlobalVault},
                               {"user_info", request->User},
                               {"bonuses", request->Bonuses},
                               {"jackpots", request->Jackpots},
                               {"game_categories", request->GameCategories},
                               {"levels", request->Levels},
                               {"uncollected_rewards", request->UncollectedRewards},
                               {"allocated_items", request->AllocatedItems},
                               {"piggy_bank", request->PiggyBank}});
  if (request->GameId) FieldsOf(form).Add("game_id", *request->GameId);
  if (request->BonusTypes) FieldsOf(form).Add("bonus_types", Joined(request->BonusTypes));
  if (request->ProgressionMeter) FieldsOf(form).Add("progression_meter", true);
  return form;
}

Request EbrixRequestFactory::CreatePlayerProfileRequest(bool badges, bool stats, bool name) {
  return Common({{"profile_name", name}, {"badges", badges}, {"stats", stats}});
}

Request EbrixRequestFactory::CreatePlayerProfileRequest(Text name) { return Common({{"name", name}}); }

Request EbrixRequestFactory::CreateGetMissionsRequest(std::optional<std::int32_t> gameId) {
  return gameId ? Common({{"game_id", *gameId}}) : Common({});
}

Request EbrixRequestFactory::CreateObjectivesOptInHttpRequest(Text missionInstanceId, std::int32_t templateId,
                                                              List<Ref<IOptInObjective>> objectives) {
  JsonWriter json(JsonWriter::Style::Spaced);
  json.BeginObject().Key("api_token").Value(GetApiToken());
  json.Key("mission_instance_id").Value(missionInstanceId).Key("template_id").Value(templateId);
  json.Key("objectives").BeginArray();
  for (const auto& objective : *objectives) {
    json.BeginObject();
    objective->Write(json);
    json.EndObject();
  }
  json.EndArray().EndObject();
  const auto request = MakeRef<JsonTextRequest>();
  request->Body = json.Text();
  return request;
}

Request EbrixRequestFactory::CreateFeatureTotalWinChangedRequest(Ref<FeatureTotalWinChangedRequest> request) {
  return MakeRef<PavexHttpRequest>(request);
}

Request EbrixRequestFactory::CreateCollectProgressionMeterRequest(std::int32_t uncollectedRewardId) {
  return Common({{"uncollected_reward_id", uncollectedRewardId}});
}

Request EbrixRequestFactory::CreateSetSeasonInfoPopUpSeenRequest(bool seen) {
  return Common({{"season_info_popup_seen", seen}});
}

Request EbrixRequestFactory::CreateTournamentUpdateRequest(Ref<TournamentUpdateRequest> request) {
  const Request form = Common({});
  if (request->UserId) FieldsOf(form).Add("user_id", *request->UserId);
  FieldsOf(form).Add("template_ids", Joined(request->TemplateIds));
  if (request->TierValue) FieldsOf(form).Add("tier_value", *request->TierValue);
  FieldsOf(form).Add("tournament_wins", request->IncludeWins);
  return form;
}

Request EbrixRequestFactory::CreateCollectRewardsRequest(List<std::int64_t> uncollectedRewardIds) {
  return Common({{"uncollected_reward_ids[]", uncollectedRewardIds}});
}

Request EbrixRequestFactory::CreateUpdatePermissionsRequest(Text permissions) {
  return Common({{"permissions", permissions}});
}

Request EbrixRequestFactory::CreateLogErrorRequest(Text type, Text message, Ref<TextMap> customParameters) {
  const Request request = Common({{"error[type]", type}, {"error[message]", message}});
  if (!customParameters) return request;
  for (const auto& [key, value] : *customParameters) {
    FieldsOf(request).Add(Bracketed("error[custom_params]", key), value);
  }
  return request;
}

Request EbrixRequestFactory::CreateGetUncollectedRewardsRequest(List<std::string> sourceTypes) {
  return Common({{"source_types[]", sourceTypes}});
}

Request EbrixRequestFactory::CreateValidateAgeRequest(std::int32_t age) { return Common({{"age", age}}); }

Request EbrixRequestFactory::CreateRecurringRewardsUpdatesRequest(Text option, bool includeRewards) {
  return Common({{"recurring_reward_option", option}, {"include_rewards", includeRewards}});
}

Request EbrixRequestFactory::CreatePreviousTournamentRequest(std::int32_t instanceId) {
  return Common({{"instance_id", instanceId}});
}

}  // namespace Veltro
