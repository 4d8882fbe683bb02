/*
 * Settles a group from listeners on its members. Each member that ends triggers a check of them
 * all, the first failure ends the group, and a progress report averages the members anew. Later
 * attempts to settle the group change nothing.
 */
#include "core/promises/PromiseGroup.h"

#include <algorithm>

namespace Veltro {
namespace {

using Members = List<Ref<BasePromise>>;

void FulfilWhenAllAre(const Ref<Promise<Members>>& group, const Members& members) {
  const auto fulfilled = [](const auto& member) { return member->State() == PromiseState::Fulfilled; };
  if (std::ranges::all_of(*members, fulfilled)) group->Dispatch(members);
}

void Gather(const Ref<Promise<Members>>& group, const Members& members) {
  for (const auto& member : *members) {
    member->Finally([group, members] { FulfilWhenAllAre(group, members); });
    member->Fail([group](const Failure& failure) { group->ReportFail(failure); });
    member->Progress([group, members](float) {
      float sum = 0;
      for (const auto& one : *members) sum += one->CurrentProgress();
      group->ReportProgress(sum / static_cast<float>(members->size()));
    });
  }
}

}  // namespace

Ref<PromiseGroup> PromiseGroup::Make(std::vector<Ref<BasePromise>> promises) {
  const auto group = MakeRef<PromiseGroup>();
  const Members members = MakeList(std::move(promises));
  Gather(group, members);
  // Without members no listener ever runs, so this check fulfils the group: all_of is true for an
  // empty list.
  FulfilWhenAllAre(group, members);
  return group;
}

Ref<Promise<Members>> PromiseExtension::All(const Members& promises) {
  const auto group = MakeRef<Promise<Members>>();
  Gather(group, promises);
  return group;
}

}  // namespace Veltro
