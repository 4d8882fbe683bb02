#pragma once

#include "base/Event.h"
#include "contracts/jackpots/JackpotWin.h"

namespace Veltro {

class IJackpotWinCollection;
class JackpotGame;
struct AssetPackManifest;
struct GameConfiguration;
struct JackpotWinInfo;
namespace Jackpots {
class ITier;
}

// Another player's win in a game that has the same jackpot.
struct WinInfoNotification {
  Ref<const JackpotWinInfo> WinInfo;
  JackpotTemplateType Type = JackpotTemplateType::Unknown;
  Ref<Jackpots::ITier> Tier;
  JackpotDisplayType DisplayType = JackpotDisplayType::Unknown;
};

// All jackpots as the backend has told them.
class IJackpotsService {
 public:
  using Tiers = std::vector<Ref<Jackpots::ITier>>;

  virtual ~IJackpotsService() = default;

  Event<Ref<const JackpotGame>> JackpotGameRemoved;
  Event<Tiers> JackpotsUpdated;
  Event<WinInfoNotification> OtherPlayerJackpotWinsReceived;

  virtual Ref<const JackpotGame> TryGetJackpotGame(const GameConfiguration& game) const = 0;  // none: null
  virtual Ref<IJackpotWinCollection> UserWins() const = 0;
  // The game that is played; null in the lobby.
  virtual void SetCurrentGame(Ref<const GameConfiguration> game) = 0;
  virtual Tiers GetAllTiers() const = 0;
  virtual Ref<const AssetPackManifest> GetAssetPackManifest(const JackpotWin& win) const = 0;  // none: null
  virtual std::int32_t JackpotInitialAmountPercents() const = 0;  // where a value starts to count
};

}  // namespace Veltro
