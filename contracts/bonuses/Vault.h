#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// What has gathered in the vault that every spin feeds.
struct GlobalVault : IJsonReadable {
  std::int64_t Value = 0;
  std::int64_t LastSpin = 0;
  bool AwardCompensation = false;

  void Read(const JsonValue& json) override;
};
using IGlobalVault = const GlobalVault;

struct VaultInstance : IJsonReadable {
  std::int32_t Id = 0;
  std::int64_t Value = 0;

  void Read(const JsonValue& json) override;
};
using IVaultInstance = const VaultInstance;

enum class RewardPrizeType : std::int32_t { Unknown, Coins, Vault };

// A prize of a reward bonus.
struct CoinRewardPrizeValue : IJsonReadable {
  std::int64_t MultipliedValue = 0;
  std::int64_t Value = 0;
  bool ShowWinPopup = false;

  virtual RewardPrizeType Type() const { return RewardPrizeType::Coins; }
  void Read(const JsonValue& json) override;

  static Ref<const CoinRewardPrizeValue> Create(const JsonValue& json);  // none for an unknown type
};
using ICoinRewardPrizeValue = const CoinRewardPrizeValue;

// Pays what a vault holds, which grows until then.
struct VaultRewardPrizeValue : CoinRewardPrizeValue {
  std::int32_t Id = 0;
  std::int64_t IncrementPerMinuteMin = 0;
  std::int64_t MaxBalance = 0;
  DateTime ReceivedAt;  // UTC, by the device's clock

  RewardPrizeType Type() const override { return RewardPrizeType::Vault; }
  void Read(const JsonValue& json) override;
};
using IVaultRewardPrizeValue = const VaultRewardPrizeValue;

}  // namespace Veltro
