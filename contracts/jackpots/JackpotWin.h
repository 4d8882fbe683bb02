/*
 * Describes jackpots that a player has won, in a hierarchy that parallels the templates.
 * JackpotWin holds the shared fields, JackpotMultiTierWin adds the possible and actual wins, and
 * InGameProgressiveJackpotWin serves the sap, wap and fixed kinds. Wins are made through
 * JackpotWin::Create, which returns them as const. TemplateId is the only tie to the jackpot's
 * template, so the template itself must be looked up elsewhere.
 */
#pragma once

#include "contracts/jackpots/JackpotTemplate.h"

namespace Veltro {

struct AllocatedItem;

enum class JackpotWinType : std::int32_t { Default, Single, Multi, Sap, Wap, Fixed };

// A jackpot that the player has won.
struct JackpotWin : IJsonReadable {
  explicit JackpotWin(JackpotWinType type = JackpotWinType::Default) : Type(type) {}

  std::int32_t Id = 0;
  // Set by the constructor and left alone by Read, which stores the sent text in RawType. A
  // JackpotWin that is read directly, not through Create, therefore stays Default.
  JackpotWinType Type;
  std::int32_t TemplateId = 0;
  std::int64_t Value = 0;
  Text RawType;
  bool IsCollected = false;

  void Read(const JsonValue& json) override;

  static Ref<const JackpotWin> Create(const JsonValue& json);  // none for an absent or unknown type
};
using IJackpotWin = const JackpotWin;

struct JackpotSingleWin : JackpotWin {
  JackpotSingleWin() : JackpotWin(JackpotWinType::Single) {}
};
using IJackpotSingleWin = const JackpotSingleWin;

struct PossibleTierWin : IJsonReadable {
  std::int64_t Value = 0;
  bool IsQualified = false;
  // Qualified because the member hides the enum of the same name.
  Veltro::MultiTierType MultiTierType = Veltro::MultiTierType::Unknown;
  std::int32_t Position = 0;

  void Read(const JsonValue& json) override;
};
using IPossibleTierWin = const PossibleTierWin;

struct PossibleFixedWin : IJsonReadable {
  std::int64_t Value = 0;
  Text Type;
  bool IsQualified = false;
  Ref<const Veltro::AllocatedItem> AllocatedItem;

  void Read(const JsonValue& json) override;
};
using IPossibleFixedWin = const PossibleFixedWin;

struct JackpotMultiTierWin : JackpotWin {
  JackpotMultiTierWin() : JackpotWin(JackpotWinType::Multi) {}

  std::int32_t MaxNumberOfWins = 0;
  List<Ref<IPossibleTierWin>> PossibleTierWins;
  // Holds tiers by their enum, whereas PossibleTierWins holds full records with value and
  // position.
  List<MultiTierType> TierWins;
  List<Ref<IPossibleFixedWin>> PossibleFixedWins;
  List<std::int32_t> FixedWins;

  void Read(const JsonValue& json) override;
};
using IJackpotMultiTierWin = const JackpotMultiTierWin;

struct InGameProgressiveJackpotWin : JackpotWin {
  using JackpotWin::JackpotWin;

  std::int32_t TierPosition = 0;
  std::int32_t GameId = 0;
  // Starts at 1, the neutral factor, unlike the other numbers here, which start at 0.
  std::int32_t Multiplier = 1;
  Text PavexSessionId;  // in which it was won

  void Read(const JsonValue& json) override;
};
using IInGameProgressiveJackpotWin = const InGameProgressiveJackpotWin;

// This class and the two after it only fix the type, so that each kind can be made without
// arguments from the table in JackpotWin::Create.
struct JackpotSapWin : InGameProgressiveJackpotWin {
  JackpotSapWin() : InGameProgressiveJackpotWin(JackpotWinType::Sap) {}
};
struct JackpotWapWin : InGameProgressiveJackpotWin {
  JackpotWapWin() : InGameProgressiveJackpotWin(JackpotWinType::Wap) {}
};
struct JackpotFixedWin : InGameProgressiveJackpotWin {
  JackpotFixedWin() : InGameProgressiveJackpotWin(JackpotWinType::Fixed) {}
};

}  // namespace Veltro
