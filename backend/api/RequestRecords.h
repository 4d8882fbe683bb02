#pragma once

#include <optional>

#include "base/TextMap.h"
#include "core/promises/Tuple.h"

namespace Veltro {

// What callers tell the backend, call by call. Whatever nobody sets keeps its default.

// The store that a payment went through; its number is sent.
enum class PaymentsProvider : std::int32_t { Unknown = 0, AppStore = 1, GooglePlay = 2, Amazon = 5 };

// What is absent is filled in before it is sent.
struct InstallRequest {
  Text Client;
  Text Version;
  Text DeviceId;
  Text DeviceIdThree;
  Ref<TextMap> DeviceInfo;
  Text DeviceOs;
  Text DeviceHighLevel;
  Text ApiToken;  // of a player who is installed again
  Text Language;
};

struct SaveDeviceInfoRequest {
  Text DeviceOs;
  Text DeviceHighLevel;
  Text DeviceId;
  Text DeviceIdThree;
  Text ScreenSize;
  Text FbAttributionId;
  Text Board;
  Text Brand;
  Text CpuAbi;
  Text Device;
  Text Manufacturer;
  Text Model;
  Text Product;
  Text TelephonyId;
  Text AndroidId;
  Text MacAddress;
  Text SystemLanguage;  // isn't sent
};

struct CreatePaymentRequest {
  PaymentsProvider Provider = PaymentsProvider::Unknown;
  Text ProductId;
  Text CatalogId;
  float Amount = 0;
  Text Currency;
  Text TransactionId;
  Text PurchasedAt;
  Text ReceiptData;
  Text ReceiptSignature;
  Text Ref;  // the offer
  Text IntentId;
};

struct ConsumePaymentRequest {
  PaymentsProvider Provider = PaymentsProvider::Unknown;
  Text ReceiptData;
  Text ProductId;
  Text TransactionId;
  Text PurchasedAt;
  Text ReceiptSignature;
  Text CurrencyCode;
  Text OfferId;
  Text CatalogId;
  Text IntentId;
};

struct ConnectFacebookRequest {
  Text NetworkUserId;
  Text FirstName;
  Text LastName;
  Text Name;
  Text Email;
  Text Gender;
  Text Locale;
  Text Country;
  Text State;
  Text City;
  Text Birthday;
  Text Photo;
  Text Currency;
  std::optional<std::int32_t> Timezone;
  Text TrackingMode;
};

// Which parts of the player's game state are asked for.
struct GameUpdateRequest {
  bool GlobalVault = false;
  bool User = false;
  bool Bonuses = false;
  bool Jackpots = false;
  bool GameCategories = false;
  List<std::string> BonusTypes;
  bool ProgressionMeter = false;
  bool Levels = false;
  std::optional<std::int32_t> GameId;
  bool UncollectedRewards = false;
  bool AllocatedItems = false;
  bool PiggyBank = false;
};

struct TournamentUpdateRequest {
  std::optional<std::int32_t> UserId;
  std::optional<float> TierValue;
  List<std::int32_t> TemplateIds;
  bool IncludeWins = false;
};

// What the game kit tells of a round. Its signed payload travels as it is; the other values stand in for one
// that is missing.
struct PavexRequest {
  PavexRequest() = default;
  PavexRequest(Text userId, Text jsonPayload)
      : UserId(std::move(userId)), JsonPayload(std::move(jsonPayload)) {}

  Text UserId;
  Text JsonPayload;
  std::optional<std::int32_t> GameId;
  std::int64_t Wager = 0;
  std::int64_t Token = 0;
  Text SessionId;
  Text GameSignature;
  List<std::int64_t> WagerPerLevel;
};

struct PlaceBetRequest : PavexRequest {
  PlaceBetRequest(Text userId, Text jsonPayload) : PavexRequest(std::move(userId), std::move(jsonPayload)) {}

  bool UseFreeSpins = false;
};

struct SettleBetRequest : PavexRequest {
  SettleBetRequest(Text userId, Text jsonPayload) : PavexRequest(std::move(userId), std::move(jsonPayload)) {}

  std::optional<std::int64_t> Win;
  Text MissionResults;
};

struct ProcessSpinRequest : PavexRequest {
  std::optional<std::int64_t> Win;
  Text MissionResults;
  Ref<ITuple<Ref<PlaceBetRequest>, Ref<SettleBetRequest>>> Components;
  bool UseFreeSpins = false;
};

// What is absent of the first three is filled in before it is sent.
struct JackpotsWinRequest : PavexRequest {
  JackpotsWinRequest(Text userId, Text jsonPayload)
      : PavexRequest(std::move(userId), std::move(jsonPayload)) {}

  Text ApiToken;
  Text Client;
  Text Version;
  std::int32_t TierPosition = 0;
  std::optional<std::int64_t> BonusWin;
  std::optional<std::int32_t> WinMultiplier;
};

struct FeatureTotalWinChangedRequest : PavexRequest {
  FeatureTotalWinChangedRequest(Text userId, Text jsonPayload)
      : PavexRequest(std::move(userId), std::move(jsonPayload)) {}

  std::optional<std::int64_t> Win;
  Ref<ITuple<Text, std::int32_t>> FeatureNameAndWinChangedCount;
  std::optional<std::int64_t> AccumulatedWin;
  Text MissionResults;
};

}  // namespace Veltro
