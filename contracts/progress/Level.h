/*
 * Level data in three forms: the level itself, the bonus for reaching it and the pushed
 * notification, which carries the bets per line.
 */
#pragma once

#include "contracts/bonuses/Bonus.h"

namespace Veltro {

struct Level : IJsonReadable {
  std::int64_t Number = 0;
  std::int64_t Xp = 0;
  std::int64_t Reward = 0;
  bool ShouldShowLevelUpPopUp = false;

  void Read(const JsonValue& json) override;
};
using ILevel = const Level;

struct LevelUpBonus : Bonus {
  // No value means that no delta was read, which differs from a delta of 0.
  std::optional<std::int32_t> LevelDelta;

  void Read(const JsonValue& json) override;
};

struct BetsPerLine : IJsonReadable {
  std::int32_t id = 0;
  List<std::int32_t> Bets;

  void Read(const JsonValue& json) override;
};
using IBetsPerLine = const BetsPerLine;

// Unknown comes first and is therefore 0.
enum class NotificationMode : std::int32_t { Unknown, Toast, Popup };

// Pushed when the player reaches a level.
struct LevelUpBonusNotification : IJsonReadable {
  Text Timestamp;  // as it was sent
  Text PlatformAccountId;
  // Narrower than Level::Number, which has 64 bits. The name also hides the struct Level inside
  // this one.
  std::int32_t Level = 0;
  std::int64_t Reward = 0;
  List<Ref<IBetsPerLine>> BetsPerLine;
  bool IsCollected = false;
  NotificationMode Mode = NotificationMode::Unknown;

  void Read(const JsonValue& json) override;
};
using ILevelUpBonusNotification = const LevelUpBonusNotification;

}  // namespace Veltro
