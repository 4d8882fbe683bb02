#pragma once

#include "contracts/accounts/AccountInfo.h"

// What the service says that ties accounts elsewhere to game accounts, and what it is told.
namespace Veltro {

// How players sign in to each network. Each may be absent.
struct AppleConfiguration : WritableRecord {
  Text AppId;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IAppleConfiguration = const AppleConfiguration;

struct GoogleConfiguration : WritableRecord {
  Text ClientId;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IGoogleConfiguration = const GoogleConfiguration;

struct FacebookConfiguration : WritableRecord {
  Text AppId;
  List<std::string> Permissions;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IFacebookConfiguration = const FacebookConfiguration;

struct NetworkConfigs : WritableRecord {
  Ref<IAppleConfiguration> Apple;
  Ref<IGoogleConfiguration> Google;
  Ref<IFacebookConfiguration> Facebook;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using INetworkConfigs = const NetworkConfigs;

// An account that the player is signed in to. Its token is a secret: what holds one is never logged.
struct AppleDetails : WritableRecord {
  Text Id;
  Text Name;
  Text Email;
  Text AuthorisationCode;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IAppleDetails = const AppleDetails;

struct GoogleDetails : WritableRecord {
  Text Id;
  Text Name;
  Text Email;
  Text IdToken;
  Text PhotoUrl;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IGoogleDetails = const GoogleDetails;

struct FacebookDetails : WritableRecord {
  Text Id;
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

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IFacebookDetails = const FacebookDetails;

// Those of one network.
struct NetworkDetails : WritableRecord {
  Ref<IAppleDetails> Apple;
  Ref<IGoogleDetails> Google;
  Ref<IFacebookDetails> Facebook;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using INetworkDetails = const NetworkDetails;

// A network that is tied to the player's game account.
struct NetworkDetail : WritableRecord {
  Text Network;  // "google", "apple" or "facebook"
  Text Name;
  Text Image;  // its address
  std::optional<bool> Enabled;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using INetworkDetail = const NetworkDetail;

struct NetworkList : WritableRecord {
  List<Ref<INetworkDetail>> Networks;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using INetworkList = const NetworkList;

namespace SocialAccounts {

struct Bonus : WritableRecord {
  std::optional<std::int64_t> Amount;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IBonus = const Bonus;

}  // namespace SocialAccounts

enum class ConnectionStatus : std::int32_t { ADDED, CONFLICT };

inline constexpr Converter ConnectionStatusConverter(NamesOf<ConnectionStatus>(
    {{ConnectionStatus::ADDED, "added"}, {ConnectionStatus::CONFLICT, "conflict"}}));

// The other account's presence tells a conflict: the network belongs to that one.
struct ConnectResponse : WritableRecord {
  Veltro::ConnectionStatus ConnectionStatus{};
  Ref<IAppleDetails> Apple;
  Ref<IGoogleDetails> Google;
  Ref<IFacebookDetails> Facebook;
  Ref<SocialAccounts::IBonus> Bonus;
  Ref<IPlayer> User;  // isn't written
  Ref<IAccountInfo> CurrentAccountInfo;
  Ref<IAccountInfo> OtherAccountInfo;

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IConnectResponse = const ConnectResponse;

struct MigrationResponse : WritableRecord {
  Veltro::ConnectionStatus ConnectionStatus{};
  Ref<SocialAccounts::IBonus> Bonus;
  Ref<IPlayer> User;  // isn't written

  void Read(const JsonValue& json) override;
  void Write(JsonWriter& json) const override;
};
using IMigrationResponse = const MigrationResponse;

}  // namespace Veltro
