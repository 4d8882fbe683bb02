/*
 * Declares the bonus records that are answered or pushed, and the details of a win. BonusesStatus
 * and BonusesCollectedData extend ErrorableData; the rest are plain readable records.
 * RewardBonusWinInfo joins the prizes with the user who won them, and both notifications refer to
 * it.
 */
#pragma once

#include "contracts/bonuses/Bonus.h"
#include "contracts/registry/Errors.h"

namespace Veltro {

struct CoinRewardPrizeValue;
struct Player;
struct VaultInstance;

struct BonusesStatus : ErrorableData {
  List<Ref<IBonus>> Bonuses;

  void Read(const JsonValue& json) override;
};
using IBonusesStatus = const BonusesStatus;

struct BonusesCollectedData : ErrorableData {
  Ref<const Player> User;
  List<Ref<IBonus>> Bonuses;

  void Read(const JsonValue& json) override;
};
using IBonusesCollectedData = const BonusesCollectedData;

struct RewardBonusWinningUser : IJsonReadable {
  Text Name;
  Text Image;
  Text GameAccountId;

  void Read(const JsonValue& json) override;
};
using IRewardBonusWinningUser = const RewardBonusWinningUser;

struct RewardBonusWinInfo : IJsonReadable {
  // Stays UnknownBonus when bonus_type is not sent.
  BonusType Type = BonusType::UnknownBonus;
  List<Ref<const CoinRewardPrizeValue>> Prizes;
  Ref<IRewardBonusWinningUser> User;

  void Read(const JsonValue& json) override;
};
using IRewardBonusWinInfo = const RewardBonusWinInfo;

// Pushed when bonuses change.
struct BonusUpdateNotification : IJsonReadable {
  // Filled from the notification's own top level, not from a nested member. The field hides the
  // type of the same name, so code in this struct has to write Veltro::BonusesStatus for the type.
  Ref<IBonusesStatus> BonusesStatus;
  List<Ref<const VaultInstance>> VaultInstances;
  Ref<IRewardBonusWinInfo> WinInfo;

  void Read(const JsonValue& json) override;
};
using IBonusUpdateNotification = const BonusUpdateNotification;

// Pushed when somebody wins a reward bonus.
struct RewardBonusInfoNotification : IJsonReadable {
  List<Ref<const VaultInstance>> VaultInstances;
  Ref<IRewardBonusWinInfo> WinInfo;

  void Read(const JsonValue& json) override;
};
using IRewardBonusInfoNotification = const RewardBonusInfoNotification;

}  // namespace Veltro
