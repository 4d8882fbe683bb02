#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// The tiers of the loyalty programme, and what each of them brings. Every member is required.

struct LoyaltyLevel : IJsonReadable {
  std::int64_t Id = 0;
  Text Name;
  std::int64_t PointsToUnlock = 0;
  void Read(const JsonValue& json) override;
};
using ILoyaltyLevel = const LoyaltyLevel;

// How the value of a benefit is shown.
enum class LoyaltyBonusCellType : std::int32_t { Unknown, X, Tick, Star, Percent, String };

inline constexpr auto LoyaltyBonusCellTypes =
    NamesOf<LoyaltyBonusCellType>({{LoyaltyBonusCellType::X, "X"},
                                   {LoyaltyBonusCellType::Tick, "Tick"},
                                   {LoyaltyBonusCellType::Star, "Star"},
                                   {LoyaltyBonusCellType::Percent, "Percent"},
                                   {LoyaltyBonusCellType::String, "String"}});

// A benefit at one tier.
struct LoyaltyBonusCell : IJsonReadable {
  std::int64_t LoyaltyLevelId = 0;
  Text Value;
  Text Type;  // of LoyaltyBonusCellTypes
  void Read(const JsonValue& json) override;
};
using ILoyaltyBonusCell = const LoyaltyBonusCell;

namespace DataContracts {

struct LoyaltyBonus : IJsonReadable {
  Text BonusName;
  Text BonusId;
  List<Ref<ILoyaltyBonusCell>> Cells;
  void Read(const JsonValue& json) override;
};

}  // namespace DataContracts

using ILoyaltyBonus = const DataContracts::LoyaltyBonus;

struct LoyaltyResponse : IJsonReadable {
  bool Status = false;
  List<Ref<ILoyaltyLevel>> LoyaltyLevels;
  List<Ref<ILoyaltyBonus>> LoyaltyBonusTable;
  void Read(const JsonValue& json) override;
};
using ILoyaltyResponse = const LoyaltyResponse;

}  // namespace Veltro
