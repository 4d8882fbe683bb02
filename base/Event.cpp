/*
 * Keeps a list of listeners that is replaced as a whole: Change copies the current one, edits the
 * copy and swaps it in, so a reader's snapshot stays as it was.
 */
#include "base/Event.h"

#include <algorithm>

namespace Veltro {

template <class Edit>
void EventListeners::Change(Edit edit) {
  List old = all_.load();
  for (;;) {
    auto changed =
        old ? std::make_shared<std::vector<AnyListener>>(*old) : std::make_shared<std::vector<AnyListener>>();
    edit(*changed);
    // On failure old now holds the list that another thread stored, and the edit runs again on a
    // fresh copy. It must therefore leave its captures unchanged.
    if (all_.compare_exchange_strong(old, std::move(changed))) return;
  }
}

void EventListeners::Add(AnyListener listener) {
  if (!listener) return;
  Change([&](auto& all) {
    std::erase_if(all, [](const AnyListener& one) { return one.Silent(); });
    all.push_back(listener);
  });
}

void EventListeners::Remove(const AnyListener& listener) {
  Change([&](auto& all) {
    const auto latest = std::find(all.rbegin(), all.rend(), listener);
    if (latest != all.rend()) all.erase(std::next(latest).base());
  });
}

std::size_t EventListeners::Count() const {
  const List all = Now();
  return all ? std::ranges::count_if(*all, [](const AnyListener& one) { return !one.Silent(); }) : 0;
}

}  // namespace Veltro
