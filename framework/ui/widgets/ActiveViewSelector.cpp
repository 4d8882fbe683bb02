/*
 * Switches between the children that were recorded at creation. Both ways of choosing end in the
 * overload that takes an index, which alone changes selected_ and the active states.
 */
#include "framework/ui/widgets/ActiveViewSelector.h"

#include <algorithm>
#include <stdexcept>

#include "base/Classes.h"

namespace Veltro {

DESCRIBE(ActiveViewSelector, (Lumen::Component), ())

Lumen::Handle<Lumen::Object> ActiveViewSelector::SelectViewGameObject(std::int32_t index) {
  if (index < 0 || index >= std::ssize(children_)) return nullptr;
  // Also kept for WhenStarted, which selects this index again; an earlier choice therefore
  // survives the start.
  selected_ = index;
  for (std::int32_t i = 0; i < std::ssize(children_); ++i) children_[i]->SetActive(i == index);
  return children_[index];
}

Lumen::Handle<Lumen::Object> ActiveViewSelector::SelectViewGameObject(
    const Lumen::Handle<Lumen::Object>& child) {
  const auto found = std::ranges::find(children_, child);
  if (found == children_.end()) throw std::out_of_range("The object is no child of the selector");
  return SelectViewGameObject(static_cast<std::int32_t>(found - children_.begin()));
}

Lumen::Handle<Lumen::Object> ActiveViewSelector::CurrentActiveGameObject() const {
  // Without children selected_ is still 0, which would be no valid index.
  return children_.empty() ? nullptr : children_[selected_];
}

}  // namespace Veltro
