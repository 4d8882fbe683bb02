#pragma once

#include "base/Ref.h"
#include "base/Text.h"
#include "base/WireNames.h"
#include "games/kit/native/PavexRect.h"

namespace Veltro {

// All that a game has to know when it starts, in parts. Validate() gives the first mistake, or nothing.

struct PavexAssetConfiguration {
  Text GamePath;
  Text ProviderGamesPath;
  Text ProviderCommonPath;
  Text TextureFormat;

  std::string Validate() const { return {}; }
};
using IPavexAssetConfiguration = const PavexAssetConfiguration;

struct PavexSessionConfiguration {
  Text PlayerId;
  std::int64_t Balance = 0;
  Text SessionId;
  std::int64_t RoundToken = 0;
  bool ClearRecoveryData = false;
  std::int32_t RecoveryRetries = 0;  // -1 for any number
  Text RtpVariant;

  std::string Validate() const;
};
using IPavexSessionConfiguration = const PavexSessionConfiguration;

struct PavexSoundConfiguration {
  bool IsMuted = false;
  float Volume = 1;

  std::string Validate() const;
};
using IPavexSoundConfiguration = const PavexSoundConfiguration;

// Levels are places in the list of bets.
struct PavexBetConfiguration {
  std::uint32_t BetLevelIndex = 0;
  List<std::int64_t> AvailableBetLevels;
  std::uint32_t MinBetLevel = 0;
  std::uint32_t MaxBetLevel = 0;
  std::int32_t BetMultiplier = 1;

  std::string Validate() const;
};
using IPavexBetConfiguration = const PavexBetConfiguration;

struct PendingJackpotWin {
  Text SessionId;
  std::uint32_t WinId = 0;
  std::uint32_t Level = 0;
  double WinAmount = 0;
};
using IPendingJackpotWin = const PendingJackpotWin;

struct PavexJackpotConfiguration {
  List<std::int64_t> JackpotLevels;
  List<Text> JackpotLevelTypes;
  float JackpotUpdateInterval = 0;  // seconds
  List<PendingJackpotWin> PendingJackpotWins;
  List<std::int64_t> JackpotTickerLevels;
  List<std::int64_t> JackpotTickingIntervals;

  std::string Validate() const;
};
using IPavexJackpotConfiguration = const PavexJackpotConfiguration;

enum class HaldenClientType : std::int32_t { Standalone, Android, Iphone, Ipad };
inline constexpr auto HaldenClientTypeFactory =
    NamesOf<HaldenClientType>({{HaldenClientType::Standalone, "standalone"},
                               {HaldenClientType::Android, "android"},
                               {HaldenClientType::Iphone, "iphone"},
                               {HaldenClientType::Ipad, "ipad"}});

enum class HaldenEngineType : std::int32_t { V8, Jsc, Standalone };
inline constexpr auto HaldenEngineTypeFactory =
    NamesOf<HaldenEngineType>({{HaldenEngineType::V8, "v8"},
                               {HaldenEngineType::Jsc, "jsc"},
                               {HaldenEngineType::Standalone, "standalone"}});

// How the web-hosted engine reaches its game.
struct HaldenConfiguration {
  Text HaldenUrl;
  std::int32_t GameId = 0;
  Text GameSessionId;
  std::uint32_t PlayerId = 0;
  Text ServiceUrl;
  HaldenClientType Client = HaldenClientType::Standalone;
  HaldenEngineType EngineType = HaldenEngineType::V8;
  bool EnableClientCache = false;
  bool ClearClientCache = false;
  bool Debug = false;
  bool Pause = false;

  std::string Validate() const;
};
using IHaldenConfiguration = const HaldenConfiguration;

namespace Configuration {

struct PavexConfiguration {
  // Without a locale the game speaks English. What it kept the last time is read at once.
  PavexConfiguration(Text name, Text recoveryPath, const Text& locale, std::int32_t deviceWidth,
                     std::int32_t deviceHeight, const PavexRect& gameCanvas,
                     Ref<IPavexAssetConfiguration> asset, Ref<IPavexSessionConfiguration> session,
                     Ref<IPavexBetConfiguration> bet,
                     Ref<IPavexSoundConfiguration> sound = MakeRef<IPavexSoundConfiguration>(),
                     Ref<IHaldenConfiguration> halden = nullptr,
                     Ref<IPavexJackpotConfiguration> jackpot = nullptr);

  // With what the game has kept by now.
  Ref<PavexConfiguration> Clone() const;

  std::string Validate() const;

  // In the recovery path. The first is the game's own, the other of all games together.
  std::string GameDataFileName() const;
  std::string GlobalDataFileName() const;

  Text Name;
  Text RecoveryPath;
  std::string Locale;
  std::string GlobalPersistentData;
  std::string GamePersistentData;
  PavexRect GameCanvas;  // in pixels
  std::int32_t DeviceWidth;
  std::int32_t DeviceHeight;
  Ref<IPavexAssetConfiguration> AssetConfiguration;  // web-hosted games have none
  Ref<IPavexSessionConfiguration> SessionConfiguration;
  Ref<IPavexSoundConfiguration> SoundConfiguration;
  Ref<IPavexBetConfiguration> BetConfiguration;
  Ref<IPavexJackpotConfiguration> JackpotConfiguration;  // can be absent
  Ref<IHaldenConfiguration> HaldenConfiguration;         // only web-hosted games have one

 private:
  void LoadPersistentData();
};
using IPavexConfiguration = const PavexConfiguration;

}  // namespace Configuration
}  // namespace Veltro
