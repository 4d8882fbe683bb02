#pragma once

#include "contracts/registry/Errors.h"

namespace Veltro {

struct CommonAsset;

namespace DataContracts {

struct Provider;

// How the game kit reaches its server.
struct PavexConfiguration : IJsonReadable {
  Text PlaceBetUrl;
  Text SettleBetUrl;
  Text ProcessSpinUrl;
  Text FeatureWinUrl;
  bool PavexRecoveryLogEnabled = false;
  Text PavexRecoveryLogUrl;
  bool FullLoggingEnabled = false;
  bool JackpotValueModifierEnabled = false;
  double JackpotValueModifer = 0;

  void Read(const JsonValue& json) override;
};
using IPavexConfiguration = const PavexConfiguration;

}  // namespace DataContracts

// The answer to an uploaded recovery log. Its dates are in the device's time, unlike those of all other
// records.
struct PavexRecoveryLogResponse : IJsonReadable {
  std::int32_t GameAccountId = 0;
  Text GameName;
  Text LogFilePath;
  DateTime CreatedAt;
  DateTime UpdatedAt;
  std::int32_t PlatformAccountId = 0;
  Text ClientId;
  std::int32_t VersionId = 0;
  std::int32_t Id = 0;

  void Read(const JsonValue& json) override;
};
using IPavexRecoveryLogResponse = const PavexRecoveryLogResponse;

// Where the engine of a web-hosted game is found.
struct HaldenData : IJsonReadable {
  Text HaldenUrl;
  Text ServerHost;
  Text PlatformAccountId;
  Text GameId;
  Text GameSessionId;
  Text Variation;

  void Read(const JsonValue& json) override;
};
using IHaldenData = const HaldenData;

// The answer to selecting a game: the session that starts with it.
struct SelectedGameConfiguration : ErrorableData {
  Text Id;
  Text GameId;
  Text SwfRoot;
  Text SwfFile;
  Text GameSession;
  Text GameSessionToken;
  Text LoadingAssets;
  std::int32_t Width = 0;
  std::int32_t Height = 0;
  Text LineOptions;
  Text RtpVariant;
  std::int32_t Token = 0;
  std::int32_t RecoveryRetries = 0;
  Ref<const DataContracts::Provider> Provider;
  bool ApplyRecover = false;
  List<Ref<const CommonAsset>> RequiredAssets;
  Ref<IHaldenData> HaldenData;

  void Read(const JsonValue& json) override;
};
using ISelectedGameConfiguration = const SelectedGameConfiguration;

}  // namespace Veltro
