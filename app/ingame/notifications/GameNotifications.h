/*
 * Describes what can be announced to the player during a game, as plain data without any display
 * code. Each type carries what its card needs and tells by PolicyType() how it is to be queued.
 * The notification factories turn these objects into cards, picking the card by the type of the
 * notification.
 */
#pragma once

#include "app/ingame/INotificationsModel.h"
#include "app/ingame/jackpots/IJackpotsService.h"
#include "contracts/games/GameConfiguration.h"
#include "contracts/jackpots/JackpotStatus.h"

namespace Lumen {
class Texture;
}

namespace Veltro {

class IJackpotGameDecorator;

// The values are tier positions, and JackpotWinNotification::TierName() turns a position straight
// into one of them. Reordering or inserting names would change which tier is announced.
enum class TierName : std::int32_t { Unknown = -1, Grand, Major, Minor, Mini };

// Another player has won a jackpot.
struct JackpotWinNotification final : INotification {
  JackpotWinNotification(WinInfoNotification winInfo, Ref<Lumen::Texture> playerImage,
                         Ref<IGameConfiguration> game)
      : WinInfo(std::move(winInfo)), PlayerImage(std::move(playerImage)), Game(std::move(game)) {}
  std::optional<PolicyTypes> PolicyType() const override { return PolicyTypes::Queued; }

  // This and Win() read through the inner WinInfo without a check, so a notification must be made
  // with one. The name itself may be missing.
  Text PlayerName() const { return WinInfo.WinInfo->Name; }
  Ref<Jackpots::ITier> WinningTier() const { return WinInfo.Tier; }
  std::int64_t Win() const { return WinInfo.WinInfo->Value; }
  // Within this struct the method hides the enum of the same name, hence the qualified return
  // type.
  Veltro::TierName TierName() const;

  WinInfoNotification WinInfo;
  Ref<Lumen::Texture> PlayerImage;
  Ref<IGameConfiguration> Game;
};

// Shared by the notices about the state of a game's jackpot. It only sets the policy, so that
// derived types need no override.
struct UniqueNotification : INotification {
  std::optional<PolicyTypes> PolicyType() const override { return PolicyTypes::Unique; }
};

// The bet now reaches the game's jackpot, or no longer does.
struct JackpotQualifyingNotification final : UniqueNotification {
  JackpotQualifyingNotification(Ref<IJackpotGameDecorator> jackpot, std::int64_t totalBet, bool isQualifying,
                                Ref<IGameConfiguration> game)
      : Jackpot(std::move(jackpot)), TotalBet(totalBet), IsQualifying(isQualifying), Game(std::move(game)) {}

  // Derived from the total bet and the game's multiplier on each call, so Game must be set.
  std::int64_t LineBet() const;

  Ref<IJackpotGameDecorator> Jackpot;
  std::int64_t TotalBet;
  bool IsQualifying;
  Ref<IGameConfiguration> Game;
};

// The bet multiplies the game's jackpot otherwise than before.
struct JackpotScalableNotification final : UniqueNotification {
  // Takes the line bet ready made, whereas JackpotQualifyingNotification works it out from the
  // total.
  JackpotScalableNotification(Ref<IJackpotGameDecorator> jackpot, std::int64_t lineBet,
                              Ref<IGameConfiguration> game)
      : Jackpot(std::move(jackpot)), LineBet(lineBet), Game(std::move(game)) {}

  Ref<IJackpotGameDecorator> Jackpot;
  std::int64_t LineBet;
  Ref<IGameConfiguration> Game;
};

// The game has lost its jackpot.
struct JackpotDisabledNotification final : UniqueNotification {};

// Shared by the awards. Their policy is Queued1, a different value from the Queued of other
// players' wins.
struct AwardNotification : INotification {
  std::optional<PolicyTypes> PolicyType() const override { return PolicyTypes::Queued1; }
};

struct CoinsAwardedNotification final : AwardNotification {
  explicit CoinsAwardedNotification(std::int64_t coinsAwarded) : CoinsAwarded(coinsAwarded) {}

  std::int64_t CoinsAwarded;
};

struct LoyaltyPointsAwardedNotification final : AwardNotification {
  explicit LoyaltyPointsAwardedNotification(std::int64_t pointsAwarded) : PointsAwarded(pointsAwarded) {}

  std::int64_t PointsAwarded;
};

}  // namespace Veltro
