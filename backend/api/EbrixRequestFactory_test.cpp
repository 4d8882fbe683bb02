#include "backend/api/EbrixRequestFactory.h"

#include <gtest/gtest.h>

#include "backend/api/RequestRecords.h"
#include "base/Format.h"
#include "contracts/missions/OptInObjective.h"
#include "contracts/store/Catalog.h"

namespace Veltro {
namespace {

using Request = IRequestFactory::Request;

class EbrixRequestFactoryTest : public testing::Test {
 protected:
  static std::string Sent(const Request& request) {
    if (const auto json = dynamic_pointer_cast<HttpJsonRequest>(request)) return json->GetData();
    std::string form = static_cast<HttpFormDataRequest&>(*request).FormData.ToString();
    form = Replace(Replace(form, "%5B", "["), "%5D", "]");
    // Nearly all begin like this.
    return form.starts_with(Everybody) ? form.substr(Everybody.size()) : "only " + form;
  }

  static constexpr std::string_view Everybody = "api_token=t1&client=Android&version=1.2";
  EbrixRequestFactory factory{Platform::Android, "1.2", "t1", "d1"};
};

TEST_F(EbrixRequestFactoryTest, SendsWhatIsSetInTheOrderOfTheFields) {
  const auto payment = MakeRef<CreatePaymentRequest>();
  payment->Provider = PaymentsProvider::GooglePlay;
  payment->Amount = 4.99f;
  const auto consumed = MakeRef<ConsumePaymentRequest>();
  consumed->OfferId = "";
  consumed->IntentId = "";
  const auto device = MakeRef<SaveDeviceInfoRequest>();
  device->DeviceIdThree = "d3";
  const auto update = MakeRef<GameUpdateRequest>();
  update->User = true;
  const auto wholeUpdate = MakeRef<GameUpdateRequest>();
  wholeUpdate->GameId = 7;
  wholeUpdate->BonusTypes = MakeList<std::string>({"a", "b"});
  wholeUpdate->ProgressionMeter = true;
  const auto tournaments = MakeRef<TournamentUpdateRequest>();
  tournaments->TemplateIds = MakeList<std::int32_t>({3, 5, 8});
  const auto install = MakeRef<InstallRequest>();
  install->Client = "Other";
  install->ApiToken = "";
  constexpr std::string_view flags =
      "&bonuses=false&jackpots=false&game_categories=false&levels=false"
      "&uncollected_rewards=false&allocated_items=false&piggy_bank=false";

  const std::pair<Request, std::string> cases[] = {
      {factory.CreateDefaultRequest(TextMap::Of({{"api_version", "2"}})), "&api_version=2"},
      {factory.CreateDefaultRequest(TextMap::Of({{"version", "9"}, {"x", "1"}})),
       "only api_token=t1&client=Android&version=9&x=1"},
      {factory.CreateInstallRequest(install), "only device_id=d1&client=Other&version=1.2"},
      {factory.CreateInstallRequest(nullptr, "de"),
       "only device_id=d1&client=Android&version=1.2&language=de"},
      {factory.CreatePaymentRequest(payment), "&provider_id=2&amount=4.99"},
      {factory.CreateConsumePaymentRequest(consumed), "&provider_id=0&intent_id="},
      {factory.CreateSaveDeviceInfoRequest(device), "&device_id_three=d3&device_info[device_id_three]=d3"},
      {factory.CreateLoadBonusesStatus(MakeList<std::string>({"a", "b"})), "&bonus_types=a%2Cb"},
      {factory.CreateLoadBonusesStatus(MakeList<std::string>({})), "&bonus_types="},
      {factory.CreateLoadBonusesStatus({}), ""},
      {factory.CreateLoadCatalogRequest("shop", {CatalogType::Vip}, MakeList<std::string>({"x", "y"})),
       "&location=shop&types[]=vip&tags[]=x&tags[]=y"},
      {factory.CreateGameUpdateRequest(update), "&global_vault=false&user_info=true" + std::string(flags)},
      {factory.CreateGameUpdateRequest(wholeUpdate),
       "&global_vault=false&user_info=false" + std::string(flags) +
           "&game_id=7&bonus_types=a%2Cb&progression_meter=true"},
      {factory.CreateTournamentUpdateRequest(tournaments), "&template_ids=3%2C5%2C8&tournament_wins=false"},
      {factory.CreateLogErrorRequest("t", "m", TextMap::Of({{"screen", "lobby"}})),
       "&error[type]=t&error[message]=m&error[custom_params][screen]=lobby"},
      {factory.CreateGetUncollectedRewardsRequest({}), ""},
  };
  for (const auto& [request, sent] : cases) EXPECT_EQ(Sent(request), sent);
  EXPECT_EQ(install->Version, "1.2");
}

TEST_F(EbrixRequestFactoryTest, APayloadTellsTheTimeZone) {
  const auto payload = TextMap::Of({{"k", "v"}});
  factory.CreateMobilePayloadRequest(payload, {}, {});
  EXPECT_TRUE(payload->Has("utcOffset"));
  payload->Set("utcOffset", "-3");
  EXPECT_EQ(Sent(factory.CreateMobilePayloadRequest(payload, {}, {})), "&payload[k]=v&payload[utcOffset]=-3");
  EXPECT_EQ(Sent(factory.CreateMobilePayloadRequest(payload, "ad", {})), "&ad[k]=v&ad[utcOffset]=-3");
}

TEST_F(EbrixRequestFactoryTest, OnlyAKnownPlatformHasRequests) {
  EXPECT_ANY_THROW(EbrixRequestFactory(Platform::Invalid, "1.2"));
  const EbrixRequestFactory nameless(Platform::Android, "1.2");
  EXPECT_EQ(nameless.GetDeviceId(), nameless.GetDeviceId());
  EXPECT_NE(nameless.GetDeviceId(), EbrixRequestFactory(Platform::Android, "1.2").GetDeviceId());
}

TEST_F(EbrixRequestFactoryTest, TheGameKitsMembersAreInOrderAtEveryDepth) {
  const auto sent = [&](const char* payload) {
    const auto bet = MakeRef<PlaceBetRequest>("u1", payload);
    bet->GameId = 7;
    return Sent(factory.CreatePlaceBetRequest(bet));
  };
  const std::pair<const char*, const char*> cases[] = {
      {R"({"b": 1.50, "a": {"d": [{"z": 1, "y": 2}, 3, 1], "c": "x"}})",
       R"({"a": {"c": "x", "d": [{"y": 2, "z": 1}, 3, 1]}, "b": 1.50})"},
      {R"({"Key": 1, "key": 2, "x1": 3, "x_1": 4})", R"({"key": 2, "Key": 1, "x_1": 4, "x1": 3})"},
      {R"({"a": "\u0001\"", "B": null})", R"({"a": "\u0001\"", "B": null})"},
      {"", R"({"game_signature": null, "pavex_session_id": null, "token": 0, "wager": 0})"},
  };
  for (const auto& [payload, params] : cases) {
    EXPECT_EQ(sent(payload),
              Format(R"({"game_id": 7, "pavex_params": {0}, "use_free_spin_items": false, "user_id": "u1"})",
                     params));
  }
}

TEST_F(EbrixRequestFactoryTest, EveryAttemptOfAKitCallSendsTheSame) {
  const auto win = MakeRef<JackpotsWinRequest>("u1", "{}");
  const Request request = factory.CreateJackpotsWinRequest(win);
  const std::string first = Sent(request);
  EXPECT_EQ(
      first,
      R"({"api_token": "t1", "client": "Android", "pavex_params": {}, "user_id": "u1", "version": "1.2"})");
  win->GameId = 7;
  EXPECT_EQ(Sent(request), first);
}

TEST_F(EbrixRequestFactoryTest, ASpinMayConsistOfABetAndItsSettlement) {
  const auto settlement = MakeRef<SettleBetRequest>("u1", "");
  settlement->Win = 5;
  settlement->MissionResults = "m";
  const auto spin = MakeRef<ProcessSpinRequest>();
  spin->UserId = "u1";
  spin->Components = Tuple::Create(MakeRef<PlaceBetRequest>("u1", R"({"b": 1})"), settlement);
  EXPECT_EQ(Sent(factory.CreateProcessSpinRequest(spin)),
            R"({"place_bet_pavex_params": {"b": 1}, "settle_bet_pavex_params": {"game_signature": null, )"
            R"("mission_results": "m", "pavex_session_id": null, "token": 0, "wager": 0, "win": 5}, )"
            R"("use_free_spin_items": false, "user_id": "u1"})");
}

}  // namespace
}  // namespace Veltro
