#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro {

struct Player;

enum class BlockReason : std::int32_t { Unknown, AgeVerificationFailed, UserRequest };

// Whether the account may play.
struct AccountStatus : IJsonReadable {
  bool Blocked = false;
  Text DisplayText;  // for a blocked player
  BlockReason Reason = BlockReason::Unknown;
  DateTime UnblockBy;

  void Read(const JsonValue& json) override;
};
using IAccountStatus = const AccountStatus;

struct FacebookConnectedData : ErrorableData {
  bool AccountsMerged = false;
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IFacebookConnectedData = const FacebookConnectedData;

struct FacebookLogout : ErrorableData {
  Ref<const Player> User;

  void Read(const JsonValue& json) override;
};
using IFacebookLogout = const FacebookLogout;

// Answers the logout that follows a change of the consent to tracking.
struct AttFacebookLogout : FacebookLogout {};
using IAttFacebookLogout = const AttFacebookLogout;

struct GDPRConsentData : ErrorableData {
  Text PromptText;
  bool ShouldAsk = false;
  Text Url;  // may lack its scheme
  std::optional<bool> OptionalConsent;

  void Read(const JsonValue& json) override;
};
using IGDPRConsentData = const GDPRConsentData;

struct AgeValidationData : ErrorableData {
  Text Status;
  std::optional<DateTime> UnblockBy;

  void Read(const JsonValue& json) override;
};
using IAgeValidationData = const AgeValidationData;

struct PlatformAccountDeactivatedData : ErrorableData {
  bool Deactivated = false;

  void Read(const JsonValue& json) override;
};
using IPlatformAccountDeactivatedData = const PlatformAccountDeactivatedData;

namespace DataContracts {

// Answers what the device tells about itself.
struct DeviceData : IJsonReadable {
  Text LiveOpsResolution;

  void Read(const JsonValue& json) override;
};

}  // namespace DataContracts

using IDeviceData = const DataContracts::DeviceData;

}  // namespace Veltro
