#pragma once

#include "contracts/rewards/Award.h"

// What awards are worth. Those that grant no number count as 0.
namespace Veltro::AwardExtensions {

std::int64_t GetAmount(const Ref<IAward>& award);
std::int64_t GetAmount(const Ref<IAward>& award, AwardType type);  // 0 for one of another type

// Sums. One beyond 64 bits throws.
std::int64_t GetAmount(const List<Ref<IAward>>& awards);
std::int64_t GetAmount(const List<Ref<IAward>>& awards, AwardType type);

}  // namespace Veltro::AwardExtensions
