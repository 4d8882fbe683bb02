/*
 * Defines contents that AwardOf and RecurringRewardOf hold by reference, each of which reads
 * itself from its JSON.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

enum class TokenType : std::int32_t { Unknown, Jackpot };

struct Tokens : IJsonReadable {
  TokenType Type = TokenType::Unknown;
  std::int32_t Amount = 0;  // the low 32 bits of what is sent
  DateTime TokenExpiration;
  // Kept as the number that was sent, while TokenExpiration is turned into a date.
  std::int64_t BenefitExpiration = 0;

  void Read(const JsonValue& json) override;

  static constexpr auto ConvertType = NamesOf<TokenType>({{TokenType::Jackpot, "jackpot"}});
};
using ITokens = const Tokens;

struct LiveOpsCollectible : IJsonReadable {
  Text EventInternalName;
  Text CollectibleInternalName;
  std::int32_t Quantity = 0;

  void Read(const JsonValue& json) override;
};
using ILiveOpsCollectible = const LiveOpsCollectible;

}  // namespace Veltro
