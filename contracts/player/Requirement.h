/*
 * Models conditions as a small class tree: Requirement holds the kind and the operator,
 * RequirementOf adds targets of a fitting type, and the leaves set the kind in their constructors.
 * A caller gets an IRequirement from RequirementsFactory, where the targets aren't visible. To
 * reach them it has to cast to the concrete class, with Type telling which one.
 */
#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

enum class RequirementType : std::int32_t {
  // No class below uses this value.
  Default,
  CorrimTier,
  Win,
  Wager,
  BigWinMultiplier,
  BoxTier,
  LiveOps
};

enum class RelationalOperator : std::int32_t {
  GreaterThanOrEquals,
  LessThanOrEquals,
  GreaterThan,
  LessThan,
  IsEquals,
  IsNotEquals,
  Between
};

// A condition of the backend. The device only carries it.
struct Requirement : IJsonReadable {
  // There is no default constructor, so a subclass has to state its kind. Read leaves Type alone.
  explicit Requirement(RequirementType type) : Type(type) {}

  RequirementType Type;
  // This value stands until Read finds an operator.
  Veltro::RelationalOperator RelationalOperator = Veltro::RelationalOperator::GreaterThanOrEquals;

  void Read(const JsonValue& json) override;
};
using IRequirement = const Requirement;

template <class T>
struct RequirementOf : Requirement {
  using Requirement::Requirement;

  // The braces give 0 for numbers and no text for Text, so a target that wasn't sent is still
  // defined.
  T Target{};
  T SecondTarget{};  // the upper end of a range
};

struct CorrimTierRequirement : RequirementOf<std::int32_t> {
  CorrimTierRequirement() : RequirementOf(RequirementType::CorrimTier) {}
  void Read(const JsonValue& json) override;
};

// Of an amount of coins.
struct ThresholdRequirement : RequirementOf<std::int64_t> {
  using RequirementOf::RequirementOf;
  void Read(const JsonValue& json) override;
};
// Adds no Read of its own, so its keys are those of ThresholdRequirement.
struct WinRequirement : ThresholdRequirement {
  WinRequirement() : ThresholdRequirement(RequirementType::Win) {}
};
struct WagerRequirement : ThresholdRequirement {
  WagerRequirement() : ThresholdRequirement(RequirementType::Wager) {}
};
struct BigWinMultiplierRequirement : ThresholdRequirement {
  BigWinMultiplierRequirement() : ThresholdRequirement(RequirementType::BigWinMultiplier) {}
};

struct BoxTierRequirement : RequirementOf<std::int32_t> {
  BoxTierRequirement() : RequirementOf(RequirementType::BoxTier) {}
  void Read(const JsonValue& json) override;
};

struct LiveOpsRequirement : RequirementOf<Text> {
  LiveOpsRequirement() : RequirementOf(RequirementType::LiveOps) {}
  void Read(const JsonValue& json) override;
};

struct RequirementsFactory {
  // The result can be null, so check it before use.
  static Ref<IRequirement> Create(const JsonValue& json);  // none for an unknown type
};

}  // namespace Veltro
