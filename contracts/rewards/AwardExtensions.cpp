/*
 * Takes the number out of awards whose content is a 64-bit integer, and adds such numbers up. Both
 * list forms share Sum, which passes the type on, if given, to the form for one award. The list
 * itself must be there; an empty one gives 0.
 */
#include "contracts/rewards/AwardExtensions.h"

namespace Veltro::AwardExtensions {
namespace {

template <class... Type>
std::int64_t Sum(const List<Ref<IAward>>& awards, Type... type) {
  std::int64_t sum = 0;
  for (const auto& award : *awards) {
    // The builtin tells when the sum doesn't fit, so it throws instead of wrapping round.
    if (__builtin_add_overflow(sum, GetAmount(award, type...), &sum)) throw Exception("Overflow");
  }
  return sum;
}

}  // namespace

std::int64_t GetAmount(const Ref<IAward>& award) {
  const auto number = dynamic_pointer_cast<IAwardOf<std::int64_t>>(award);
  return number ? number->AwardData : 0;
}
std::int64_t GetAmount(const Ref<IAward>& award, AwardType type) {
  return award->Type == type ? GetAmount(award) : 0;
}

std::int64_t GetAmount(const List<Ref<IAward>>& awards) { return Sum(awards); }
std::int64_t GetAmount(const List<Ref<IAward>>& awards, AwardType type) { return Sum(awards, type); }

}  // namespace Veltro::AwardExtensions
