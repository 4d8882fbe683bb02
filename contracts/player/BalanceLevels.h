#pragma once

#include "contracts/registry/Reading.h"

namespace Veltro {

// The bands into which balances are sorted. Each has a badge of its own.

struct LevelDetail : IJsonReadable {
  std::int32_t Id = 0;
  Text Name;
  std::optional<std::int32_t> UpTo;  // coins; the next band begins there
  void Read(const JsonValue& json) override;
};
using ILevelDetail = const LevelDetail;

struct BalanceLevelList : IJsonReadable {
  List<Ref<ILevelDetail>> BalanceLevels;
  void Read(const JsonValue& json) override;
};
using IBalanceLevelList = const BalanceLevelList;

}  // namespace Veltro
